/*
 * Shows one mail with its text and attachments, and lets the player collect these or delete the
 * mail. SetParameter has to supply curMail before Start, which draws the mail and then reports it
 * as read. On each RefreshMail event, Refresh takes over the current record with the same id and
 * draws again, which brings gifts and buttons up to date. Deleting goes through the question in
 * MailDeletePopup.
 */
#include "core/EventManager.h"
#include "core/GameUtils.h"
#include "core/Tool.h"
#include "data/Global.h"
#include "data/LanguageData.h"
#include "data/events/MessageEvents.h"
#include "data/popups/MessagePopups.h"
#include "game/cards/CardItem.h"
#include "game/social/messages/MailTitle.h"
#include "net/NetProxy.h"
#include "ui/boxes/BoxTip.h"
#include "ui/lists/AddCell.h"
#include "ui/rewards/RewardItem.h"
#include "ui/screens/PopupBase.h"
#include "ui/screens/UIManager.h"
#include "ui/texts/NoBreakingSpace.h"

namespace VX {

using engine::Bound, engine::Call;

// A mail. What is attached to it can be collected once, and then it can be deleted.
class MailReadPopup : public PopupBase {
public:
    using PopupBase::PopupBase;
    void SetParameter(const engine::Payload& parameter) override {
        curMail = ParameterOf(PopupConst::MailReadPopup, parameter);
    }
    void Start() override;

private:
    bool IsReceived() const { return curMail->state() == int(MailType::Received); }
    void Refresh();
    void SetData();
    void AddCard(int cardId);
    void AddReward(const Record<pb::Item>& item);
    void Collect();
    void Delete() { UIManager::ShowPopup(PopupConst::MailDeletePopup, curMail); }

    CloseButton m_CloseBtn{*this, "CloseBtn"};
    Bound<ExButton> m_BtnGet{*this, "BtnGet"}, m_BtnDelete{*this, "BtnDelete"};
    Bound<engine::Text> m_TextTitle{*this, "TextTitle"}, m_TextContent{*this, "TextContent"},
        m_TextTime{*this, "TextTime"};
    Bound<> m_Letter{*this, "Letter"}, m_Gifts{*this, "Gifts"}, m_Content{*this, "Content"},
        mRewardItem{*this, "RewardItem"}, mCardItem{*this, "CardItem"};
    Bound<BoxTip> m_BoxTipNode{*this, "BoxTipNode"};
    Record<pb::Mail> curMail;
    // Read once during construction, because SetData changes the size later. It has to be declared
    // after m_Letter, since members are initialised in the order of their declaration.
    const engine::Vector2 mLetterSize = m_Letter.node->transform.Size();  // above gifts
};

COMPONENT(MailReadPopup);

void MailReadPopup::Start() {
    m_BtnGet.exButton->onClick += Call<&MailReadPopup::Collect>(*this);
    m_BtnDelete.exButton->onClick += Call<&MailReadPopup::Delete>(*this);
    EventManager::Listen(EventIds::RefreshMail, Call<&MailReadPopup::Refresh>(*this));
    SetData();
    NetProxy::ReqMailRead(curMail->mailid());
}

// The server may have sent the mail anew.
void MailReadPopup::Refresh() {
    const auto mail =
        Global::playerData->Mails.Find([this](const pb::Mail& each) { return each.mailid() == curMail->mailid(); });
    // A mail that is no longer in the list keeps its old record, so curMail does not become null
    // while the popup is open.
    if (mail) curMail = mail;
    SetData();
}

void MailReadPopup::SetData() {
    m_TextTitle.text->text = TitleOf(*curMail);
    m_TextContent.text->text =
        LanguageData::Instance().IsChinese() ? WithNoBreakingSpaces(curMail->content()) : curMail->content();
    m_TextTime.text->text = GameUtils::GetNewsTimeString(curMail->createpasstime());

    // Refresh draws into the same node again, so without this the attachments would appear twice.
    m_Content.node->DestroyChildren();
    for (const auto& item : LIST(curMail, items)) CfgData::IsCard(item->id()) ? AddCard(item->id()) : AddReward(item);
    // Just one of the two buttons shows. A mail with items has to be collected before it can be
    // deleted here.
    const bool canCollect = curMail->items_size() > 0 && !IsReceived();
    // This looks for items that RewardItem knows, whereas canCollect counts them all. A mail may
    // therefore be collectable even though the letter takes up the space of the gifts.
    const bool showsGifts = bool(LIST(curMail, items).Find([](auto& item) { return RewardItem::Knows(item.id()); }));
    // Starts from the stored size and not the present one, so repeated refreshes do not add up: a
    // letter 400 high with a gift area of 150 becomes 550 each time there are no gifts to show.
    m_Letter.node->transform.SetSize(mLetterSize +
                                     engine::Vector2{0, showsGifts ? 0 : m_Gifts.node->transform.Size().y});
    m_BtnGet.node->SetActive(canCollect);
    m_BtnDelete.node->SetActive(!canCollect);
}

void MailReadPopup::AddCard(int cardId) {
    constexpr float kSize = 0.4f;
    const CfgCardsItem& row = CfgData::CfgCards->Row(cardId);
    CardItem& card = CardItem::Add(*mCardItem.node, *m_Content.node, *this);
    card.node.transform.localScale = engine::Vector3(1, 1, 1) * kSize;
    card.SetGroupCardView(row.groupId(), row.index(), false, true);
    // The card is there to be looked at, so its click area is switched off. Gray is left for cards
    // already received, below.
    card.ClickableArea().SetEnableNoGray(false);
    if (!IsReceived()) return;
    card.ClickableArea().SetGray(true);
    card.CardArtImage().material = card.CardText().material = Tool::GrayMaterialMaterial();
}

void MailReadPopup::AddReward(const Record<pb::Item>& item) {
    auto& reward = AddCell<RewardItem>(*mRewardItem.node, *m_Content.node);
    reward.SetData(item, true, false);
    reward.SetMailReadData();
    auto& button = *reward.node.Get<ExButton>();
    button.SetGray(IsReceived());
    // An item that BoxTip does not know gets no click handler, and its button is switched off.
    if (!BoxTip::Knows(item->id())) return button.SetEnableNoGray(false);
    button.onClick += {*this, [this, &reward] {
                           // The position is read at the touch, because the cell may have been
                           // moved by layout or scrolling since it was added.
                           m_BoxTipNode.boxTip->Show({reward.node.transform.Position(), reward.ItemData()->id()});
                       }};
}

void MailReadPopup::Collect() {
    ClosePopup();
    NetProxy::ReqMailAward(curMail->mailid());
}

}  // namespace VX
