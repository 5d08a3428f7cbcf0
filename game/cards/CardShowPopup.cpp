/*
 * Shows one card enlarged and closes when the card or the mask behind it is pressed. The parameter
 * gives the group, the index and whether sharing is offered. Start builds the card from these, and
 * OfferSharing adds buttons, listeners and a timer only when sharing is on. From then on
 * ShowWhatCanBeDone decides which button is visible from the quality and count held by curItem.
 */
#include "core/EventManager.h"
#include "data/Global.h"
#include "data/GlobalParam.h"
#include "data/events/CardEvents.h"
#include "data/events/PlayerEvents.h"
#include "data/events/ShopEvents.h"
#include "data/events/UnionEvents.h"
#include "data/popups/CardPopups.h"
#include "data/popups/FriendPopups.h"
#include "game/cards/CardItem.h"
#include "net/NetProxy.h"
#include "ui/boxes/ToastManager.h"
#include "ui/screens/PopupBase.h"
#include "ui/screens/UIManager.h"

namespace VX {

using engine::Call;

// One card, large. From the album a spare copy can be given to a friend, and a card that is missing asked for.
class CardShowPopup : public PopupBase {
public:
    using PopupBase::PopupBase;
    void SetParameter(const engine::Payload& parameter) override {
        mCard = ParameterOf(PopupConst::CardShowPopup, parameter);
    }
    void Start() override;

private:
    void OfferSharing();
    void RefreshCard();
    void ShowWhatCanBeDone();
    // The loop checks at once and then every second, so the ask button follows leftms() as it runs
    // down even if no event arrives.
    engine::Routine AwaitAsking() {  // once the last card was waited for
        for (;; co_await engine::Seconds(1)) ShowWhatCanBeDone();
    }
    void DoSend();
    void DoAsk();
    void CloseButtonClicked() { ShowCloseEffect(Call<&CardShowPopup::ClosePopup>(*this)); }

    engine::Bound<ExButton> m_Mask{*this, "Mask"}, m_BtnSend{*this, "BtnSend"}, m_BtnAsk{*this, "BtnAsk"};
    engine::Bound<> m_CenterNode{*this, "CenterNode"}, mCardItem{*this, "CardItem"};
    CardShowParam mCard;
    // Null until Start has added the card. RefreshCard, ShowWhatCanBeDone and both button handlers
    // use it without a test.
    CardItem* curItem = nullptr;
};

COMPONENT(CardShowPopup);

void CardShowPopup::Start() {
    // The mask gets its handler in the callback of the opening effect, so a press before that
    // callback runs does not close the popup.
    ShowOpenEffect({*this, [this] { m_Mask.exButton->onClick += Call<&CardShowPopup::CloseButtonClicked>(*this); }});
    curItem = &CardItem::Add(*mCardItem.node, *m_CenterNode.node, *this);
    curItem->SetGroupCardView(mCard.groupId, mCard.index, mCard.canShare, false);
    curItem->AnimatedContainerNode().transform.localScale = engine::Vector3(1, 1, 1) * 2.5f;
    curItem->OnClickAction = Call<&CardShowPopup::ClosePopup>(*this);
    // This comes last because the routine and the listeners started there read the quality and
    // count of the filled card.
    if (mCard.canShare) OfferSharing();
}

void CardShowPopup::OfferSharing() {
    StartRoutine(AwaitAsking());
    m_BtnSend.exButton->onClick += Call<&CardShowPopup::DoSend>(*this);
    m_BtnAsk.exButton->onClick += Call<&CardShowPopup::DoAsk>(*this);
    EventManager::Listen(EventIds::RefreshSendCard, Call<&CardShowPopup::RefreshCard>(*this));
    EventManager::Listen(EventIds::PlayerRefreshed, Call<&CardShowPopup::RefreshCard>(*this));
    EventManager::Listen(EventIds::RefreshUnionChatMsg, Call<&CardShowPopup::RefreshCard>(*this));  // one has come
    EventManager::Listen(EventIds::RefreshAdsRed, Call<&CardShowPopup::ShowWhatCanBeDone>(*this));
    EventManager::Listen(EventIds::RefreshAskCard, Call<&CardShowPopup::ShowWhatCanBeDone>(*this));
}

void CardShowPopup::RefreshCard() {
    // The constant true agrees with mCard.canShare, as this handler is only registered when that
    // is set. The view is filled again first because the buttons depend on its new count.
    curItem->SetGroupCardView(mCard.groupId, mCard.index, true, false);
    ShowWhatCanBeDone();
}

void CardShowPopup::ShowWhatCanBeDone() {
    // For an Ordinary card, 3 copies show the send button, 0 copies the ask button, and exactly 1
    // shows neither, so the last copy is never offered. Other qualities show no button.
    const bool isOrdinary = curItem->cardQuality == CardItem::Ordinary;
    m_BtnSend.node->SetActive(isOrdinary && curItem->cardNum > 1);
    m_BtnAsk.node->SetActive(isOrdinary && curItem->cardNum == 0);
    const auto& ask = Global::playerData->MyAskCard;
    m_BtnAsk.exButton->SetObstacle(
        ask && ask->leftms() > 0 ? CfgData::GetText("suoyao_shijian", CfgData::GetParam(GlobalParam::CardAskHours))
                                 : "");
}

void CardShowPopup::DoSend() {
    const PlayerData& player = *Global::playerData;
    const auto& friends = player.playerFriends;
    // Reaching the limit is enough to refuse: 5 of 5 stops here, 4 of 5 goes on. Without a friends
    // record the limit is not tested.
    if (friends && friends->cardsendcount() >= friends->maxcardsendcount())
        return ToastManager::ShowToastWithTextKey("tips_zhuye_shangxian");
    if (curItem->cardQuality == CardItem::Personal)
        return ToastManager::ShowToastWithTextKey("zengka_zengsong_xianzhi");
    UIManager::ShowPopup(PopupConst::FriendsChoicePopup, player.GetCard(curItem->cardId));
}

void CardShowPopup::DoAsk() {
    if (curItem->cardQuality == CardItem::Personal) return ToastManager::ShowToastWithTextKey("zengka_suoyao_xianzhi");
    // Only the request goes out here. The button changes later, when RefreshAskCard or the next
    // tick of AwaitAsking runs ShowWhatCanBeDone.
    NetProxy::ReqFriendsAskCard(curItem->cardId);
}

}  // namespace VX
