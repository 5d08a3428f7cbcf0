/*
 * Draws one player in any of the friends lists and turns clicks on the row into requests. Each
 * public setter goes through SetPlayer, which stores the list type and the record, shows what is
 * common, and lets InitView switch on the parts that this type needs. Setters then add their own
 * details. The button handlers are hooked once in Start and read the stored record at the click,
 * so a row can be filled again with another player. The chosen friend is shared through
 * Global::playerData.
 */
#include "game/social/friends/FriendsItem.h"

#include "core/EventManager.h"
#include "core/GameUtils.h"
#include "data/CfgData.h"
#include "data/events/FriendEvents.h"
#include "data/popups/FriendPopups.h"
#include "data/tables/CardTables.h"
#include "game/social/friends/FriendCount.h"
#include "net/NetProxy.h"
#include "ui/boxes/ToastManager.h"
#include "ui/players/ShowPlayer.h"
#include "ui/screens/UIManager.h"

namespace VX {

COMPONENT(FriendsItem);

namespace {

const engine::Color mOnlineTextCol = engine::Color::Hex("#71F943"), mOfflineCol = engine::Color::Hex("#FFFFFF");

bool HasSpare(int cardId) {
    // A card counts as spare from the second copy on: with 1 the answer is no, with 2 it is yes,
    // so giving never takes the last one.
    const auto own = Global::playerData->GetCard(cardId);
    return own && own->count() > 1;
}

bool IsChosen(const pb::PlayerSimpleInfo& info) {
    const auto& chosen = Global::playerData->ChoiceFriendToSendCard;
    // Compares ids, not records, because the same player may come in a different record after a
    // refresh.
    return chosen && chosen->playerid() == info.playerid();
}

}  // namespace

void FriendsItem::Start() {
    const auto on = [this](const engine::Bound<ExButton>& button, auto act) {
        // The id is looked up at the click, not here, since the row may have no player yet and may
        // get another later.
        button.exButton->onClick += {*this, [this, act] { act(playerSimpleInfo->playerid()); }};
    };
    on(m_PlayerInfoSelf, [](int64_t id) { NetProxy::ReqGetPlayerInfo(id); });
    on(m_BtnAdd, [this](int64_t id) { NetProxy::ReqFriednsAdd(playerSimpleInfo->playercode(), id); });
    on(m_BtnAgree, &NetProxy::ReqFriednsAgree);
    on(m_BtnRefuse, &NetProxy::ReqFriednsRefuse);
    on(m_BtnSend, &NetProxy::ReqFriendsSpinSend);
    on(m_BtnCollect, &NetProxy::ReqFriendsSpinCollect);
    on(m_BtnSendCard, [](int64_t id) { UIManager::ShowPopup(PopupConst::FriendsSendCardGroupPopup, id); });
    on(m_BtnCollectCard, [this](int64_t id) { NetProxy::ReqfriendscardCollect(id, card->id()); });
    m_BtnChoice.exButton->onClick += engine::Call<&FriendsItem::Choose>(*this);
    m_BtnAskCard.exButton->onClick += engine::Call<&FriendsItem::DonateCard>(*this);
    EventManager::Listen(EventIds::Event_Update_FriendState, engine::Call<&FriendsItem::UpdateFriendState>(*this));
}

void FriendsItem::SetPlayer(FriendsItemType type, Record<pb::PlayerSimpleInfo> info) {
    if (!info) info = NewRecord<pb::PlayerSimpleInfo>();  // the server has told nothing about them
    mFriendsItemType = type;
    playerSimpleInfo = info;
    ShowPlayer(info, m_Icon.image, m_HeadBox.image, m_NameText.text);
    m_TextId.text->text = "ID:" + info->playercode();
    m_TextStarNum.text->text = std::to_string(info->star());
    // The mark is kept to these two lists, though the choice itself is global.
    m_ImgChoice.node->SetActive((type == SendCardToFri || type == AskCard) && IsChosen(*info));
    // Both calls read the type and the record stored above, so they have to come after them.
    InitView();
    InitFriendState();
}

void FriendsItem::InitView() {
    m_FriendData.node->SetActive(mFriendsItemType == FriendData);
    m_StrangerData.node->SetActive(IsStranger());
    m_RequestData.node->SetActive(mFriendsItemType == RequestData);
    m_AskCard.node->SetActive(mFriendsItemType == AskCard);
    m_BtnSendCard.node->SetActive(mFriendsItemType == SendData);
    m_BtnCollectCard.node->SetActive(mFriendsItemType == CollectCardData);
    m_BtnChoice.node->SetActive(mFriendsItemType == SendCardToFri);
    m_StarGo.node->SetActive(mFriendsItemType != CollectCardData && mFriendsItemType != AskCard);
    // Adding and agreeing both make a new friend, so a full list blocks both: with 50 friends of
    // at most 50 the text is set, with 49 it is empty.
    for (const auto* button : {&m_BtnAdd, &m_BtnAgree}) button->exButton->SetObstacle(FriendsObstacle());
}

void FriendsItem::SetFriendData(const Record<pb::Friend>& data) {
    SetPlayer(FriendData, RECORD(data, info));
    // Relies on SetPlayer having stored the record, which it replaces with an empty one if there
    // is none.
    ShowOnline(*playerSimpleInfo, *m_TextOnlineStatus.text, mOnlineTextCol, mOfflineCol);
    const bool canSend = data->giftsend().state() == pb::GIFT_CAN_SEND,
               canCollect = data->giftcollect().state() == pb::GIFT_COLLECT;
    m_BtnSend.exButton->SetObstacle(canSend ? "" : CfgData::GetText("spin_sent_text"));
    m_BtnCollect.exButton->SetObstacle(canCollect ? "" : CfgData::GetText("nothing_to_collect_text"));
}

void FriendsItem::SetCollectData(const Record<pb::Card>& sent, const Record<pb::PlayerSimpleInfo>& sender) {
    // The collect button's handler takes the card id from here, and InitView shows that button
    // only for this type of row.
    card = sent;
    SetPlayer(CollectCardData, sender);
}

// ---- Strangers, who can be asked to be friends ----

void FriendsItem::InitFriendState() {
    // These local names stand for the values 0, 1 and 2 of friendstate; None here hides the one of
    // FriendsItemType.
    enum { None, Requested, Friends };
    const int state = playerSimpleInfo->friendstate();
    m_BtnAdd.node->SetActive(state == None);
    m_TextFriend_Bg.node->SetActive(state != None);
    if (state == Requested) m_TextFriendTips.text->text = CfgData::GetText("already_applied");
    if (state == Friends) m_TextFriendTips.text->text = CfgData::GetText("already_friend");
}

void FriendsItem::UpdateFriendState(const Record<pb::PlayerSimpleInfo>& info) {
    // The event reaches every row that listens, so each picks out its own player, and rows of
    // other types ignore it.
    if (!IsStranger() || !info || info->playerid() != playerSimpleInfo->playerid()) return;
    playerSimpleInfo = info;
    InitFriendState();
}

// ---- Gifts of cards ----

void FriendsItem::Choose() {
    // Tapping the chosen friend again takes the choice back.
    const bool again = IsChosen(*playerSimpleInfo);
    Global::playerData->ChoiceFriendToSendCard = again ? nullptr : playerSimpleInfo;
    EventManager::Broadcast(EventIds::RefreshChoiceFriend);
}

void FriendsItem::SetFriendAskCardData(const Record<pb::PlayerSimpleInfo>& info) {
    SetPlayer(AskCard, info);
    // Unlike SetPlayer, this reads the record it was given, so a null one is not allowed here.
    const pb::AskCard& ask = info->askcard();
    const auto& row = CfgData::CfgCards->Row(ask.cardid());
    m_TextCardTips.text->text =
        CfgData::GetText("suoyao_xinxi", CfgData::GetText(CfgData::CfgCardGroup->Row(row.groupId()).name()),
                         CfgData::GetText(row.name()));
    const bool isOwn = info->playerid() == Global::playerData->PlayerId;
    // Grey for the player's own request, one whose time is up, one no longer open, or a card
    // without a spare. DonateCard checks ownership and the spare again at the click, as the cards
    // may have changed by then.
    m_BtnAskCard.exButton->SetGray(isOwn || ask.leftms() < 1 || ask.state() != AskOpen || !HasSpare(ask.cardid()));
    StartRoutine(CountdownTime());
}

// As the model has it now. Null once its time is over.
const pb::AskCard* FriendsItem::Ask() const {
    const PlayerData& player = *Global::playerData;
    // The player's own request is kept apart in the model, not in the record of this row.
    if (playerSimpleInfo->playerid() == player.PlayerId) return player.MyAskCard.get();
    return playerSimpleInfo->has_askcard() ? &playerSimpleInfo->askcard() : nullptr;
}

engine::Routine FriendsItem::CountdownTime() {
    // Asks again after every second's wait instead of keeping the pointer, because the request may
    // vanish in between. That is also what ends the loop.
    for (; const auto* ask = Ask(); co_await engine::Seconds(1))
        m_TextLastTime.text->text = GameUtils::GetTimerString(ask->leftms(), true);
    EventManager::Broadcast(EventIds::RefreshFriendsList);  // where it no longer is
}

void FriendsItem::DonateCard() {
    if (playerSimpleInfo->playerid() == Global::playerData->PlayerId)
        return ToastManager::ShowToastWithTextKey("zengka_chongfu");
    const auto* ask = Ask();
    if (!ask) return EventManager::Broadcast(EventIds::RefreshFriendsList);  // it has just run out
    const int cardId = ask->cardid();
    if (!HasSpare(cardId)) return ToastManager::ShowToastWithTextKey("no_card_send_text");
    NetProxy::ReqFriendsDonateCard(playerSimpleInfo->playerid(), cardId);
}

}  // namespace VX
