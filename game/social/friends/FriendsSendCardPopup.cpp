/*
 * Lets the player mark cards of one set and sends a copy of each to a friend. SetParameter has to
 * come before Start, which builds the cards from mChoice.groupId. Each touch goes through Choose,
 * which keeps cardsDict in step with the isSelected flag of the card. Send turns the map into one
 * request and closes both this popup and the one in which the set was chosen.
 */
#include <map>

#include "data/popups/FriendPopups.h"
#include "game/cards/CardItem.h"
#include "game/social/friends/CardGifts.h"
#include "net/NetProxy.h"
#include "ui/boxes/ToastManager.h"
#include "ui/screens/PopupBase.h"
#include "ui/screens/UIManager.h"

namespace VX {

using engine::Bound, engine::Call;

// The cards of a set. A friend gets one copy of each that the player chooses and has twice.
class FriendsSendCardPopup : public PopupBase {
public:
    using PopupBase::PopupBase;
    void Awake() override { ShowOpenEffect(); }
    void SetParameter(const engine::Payload& parameter) override {
        mChoice = ParameterOf(PopupConst::FriendsSendCardPopup, parameter);
    }
    void Start() override;

private:
    static std::string ObstacleOf(const CardItem& card);
    void Choose(CardItem& card);
    void ShowButton() {
        // Depends on cardsDict, so it has to run again after each change of the map.
        m_BtnSend.exButton->SetObstacle(cardsDict.empty() ? CfgData::GetText("card_choose_text") : "");
    }
    void Send();

    CloseButton m_CloseBtn{*this, "CloseBtn"};
    Bound<ExButton> m_BtnSend{*this, "BtnSend"};
    Bound<StaticLabel> m_Tips{*this, "Tips"};
    Bound<> m_Content{*this, "Content"}, mCardItem{*this, "CardItem"};
    SendCardParam mChoice;
    // The key lets Choose take a card out by its id, and makes Send list the cards in ascending
    // order of id.
    std::map<int, Record<pb::Card>> cardsDict;  // what was chosen, by its id
};

COMPONENT(FriendsSendCardPopup);

void FriendsSendCardPopup::Start() {
    m_BtnSend.exButton->onClick += Call<&FriendsSendCardPopup::Send>(*this);
    for (const CardItem* card : CardItem::AddGroup(mChoice.groupId, *mCardItem.node, *m_Content.node, *this,
                                                   Call<&FriendsSendCardPopup::Choose>(*this)))
        card->ClickableArea().SetObstacle(ObstacleOf(*card));
    ShowCardGiftsLeft(*m_Tips.staticLabel);
    ShowButton();
}

std::string FriendsSendCardPopup::ObstacleOf(const CardItem& card) {
    // Tested before the number of copies, so a Personal card gets this text however many the
    // player holds.
    if (card.cardQuality == CardItem::Personal) return CfgData::GetText("zengka_zengsong_xianzhi");
    // One copy has to stay with the player: a cardNum of 1 is an obstacle, a cardNum of 2 is not.
    return card.cardNum < 2 ? CfgData::GetText("send_card_tips") : "";
}

void FriendsSendCardPopup::Choose(CardItem& card) {
    if (card.isSelected) {
        cardsDict.erase(card.cardId);
    } else {
        // Tested before the map grows. With 3 gifts left and 3 cards chosen, a fourth touch ends
        // here and its card stays unselected. Taking a card out is not subject to the limit.
        if (int(cardsDict.size()) >= CardGiftsLeft()) return ToastManager::ShowToastWithTextKey("tips_zhuye_shangxian");
        auto& chosen = cardsDict[card.cardId] = NewRecord<pb::Card>();
        chosen->set_id(card.cardId);
        chosen->set_star(CfgData::CfgCards->Row(card.cardId).star());
        chosen->set_count(1);
    }
    card.isSelected = !card.isSelected;
    card.SetSelected();
    ShowButton();
}

void FriendsSendCardPopup::Send() {
    std::vector<Record<pb::Card>> cards;
    for (const auto& [id, card] : cardsDict) cards.push_back(card);
    NetProxy::ReqFriendsCardSend(mChoice.playerId, cards);
    ClosePopup();
    UIManager::ClosePopup(PopupConst::FriendsSendCardGroupPopup);
}

}  // namespace VX
