/*
 * Fills the friends list with big rows, each with a chat button, and keeps its dots, counter and
 * gift button in step with the model. Start hooks the buttons and events and then draws once;
 * after that, events lead back to the same refresh methods. Those read everything anew from
 * Global::playerData, so the panel keeps no friend data of its own. Clicks open popups or send
 * requests, and do not change the list directly.
 */
#include <algorithm>

#include "core/EventManager.h"
#include "data/CfgData.h"
#include "data/FindFriend.h"
#include "data/Global.h"
#include "data/events/FriendEvents.h"
#include "data/events/PlayerEvents.h"
#include "data/popups/FriendPopups.h"
#include "data/popups/MessagePopups.h"
#include "game/social/friends/FriendsItem.h"
#include "net/NetProxy.h"
#include "ui/lists/RowList.h"
#include "ui/screens/UIManager.h"
#include "ui/widgets/RedDot.h"

namespace VX {

using engine::Call;

namespace {

// With the chat, and a dot while its last message is unread.
class FriendsItemBig : public FriendsItem {
public:
    using FriendsItem::FriendsItem;
    void Start() override;
    void SetFriendData(const Record<pb::Friend>& data) override;

private:
    void RefreshChatDot() { ShowRedDot(*m_BtnChat.node, Global::playerData->GetCurFriendChatNum(mPlayerId)); }
    void OpenChat();

    engine::Bound<ExButton> m_BtnChat{*this, "BtnChat"};
    // The base class keeps its player record private, so the row notes the id itself for the chat
    // and its dot.
    int64_t mPlayerId = 0;
};

COMPONENT(FriendsItemBig);

void FriendsItemBig::Start() {
    // The base hooks up the buttons that all rows share; without this call they would do nothing
    // here.
    FriendsItem::Start();
    m_BtnChat.exButton->onClick += Call<&FriendsItemBig::OpenChat>(*this);
    EventManager::Listen(EventIds::FriendsRedDotUpdaste, Call<&FriendsItemBig::RefreshChatDot>(*this));
}

void FriendsItemBig::SetFriendData(const Record<pb::Friend>& data) {
    FriendsItem::SetFriendData(data);
    mPlayerId = data->playerid();
    RefreshChatDot();
}

// With the friend as the model has them now: that record may be newer than the row.
void FriendsItemBig::OpenChat() {
    const auto own = FindFriend(mPlayerId);
    // The friend may be gone from the model since the row was filled; then there is nobody to chat
    // with.
    if (!own) return;
    NetProxy::ReqFriendChatState(mPlayerId);
    UIManager::ShowPopup(PopupConst::FriendChatPopup, own);
}

}  // namespace

// The friends tab of the union page.
class FriendPanelItem : public engine::Component {
public:
    using Component::Component;
    void Start() override;

private:
    void RefreshFriends();
    void RefreshRedDots();
    void ShowGifts();
    void SendAndCollectSpins();

    RowList<FriendsItemBig> mFriendItems{*this, "FriendsItemBig", "Content"};
    engine::Bound<ExButton> m_BtnManager{*this, "BtnManager"}, m_BtnSendCollect{*this, "BtnSendCollect"},
        m_Askfor{*this, "Askfor"};
    engine::Bound<engine::Text> m_TextFriendsNum{*this, "TextFriendsNum"};
    engine::Bound<> m_FriendsTips{*this, "FriendsTips"};
};

COMPONENT(FriendPanelItem);

void FriendPanelItem::Start() {
    m_BtnManager.exButton->onClick += {*this, [] { UIManager::ShowPopup(PopupConst::FriendsManagePopup); }};
    m_Askfor.exButton->onClick += {*this, [] { UIManager::ShowPopup(PopupConst::FriendsPopup); }};
    m_BtnSendCollect.exButton->onClick += Call<&FriendPanelItem::SendAndCollectSpins>(*this);
    EventManager::Listen(EventIds::RefreshFriendsList, Call<&FriendPanelItem::RefreshFriends>(*this));
    // The rows hold texts already looked up in the old language, so they have to be filled again.
    EventManager::Listen(EventIds::Event_Language_Change, Call<&FriendPanelItem::RefreshFriends>(*this));
    EventManager::Listen(EventIds::FriendsRedDotUpdaste, Call<&FriendPanelItem::RefreshRedDots>(*this));
    // Events only tell of later changes, so the first state is drawn by hand.
    RefreshFriends();
    RefreshRedDots();
}

// Who wrote comes first, then who was here last.
void FriendPanelItem::RefreshFriends() {
    const PlayerData& player = *Global::playerData;
    std::vector<Record<pb::Friend>> friends;
    for (const auto& each : LIST(player.playerFriends, friends)) friends.push_back(each);
    // The key is a pair, and false sorts before true. A friend with 2 unread messages and an
    // offlinems of 9000 gives (false, 9000) and comes before one with none and 0, (true, 0). Equal
    // keys keep the order of the model's list.
    std::ranges::stable_sort(friends, {}, [&player](const Record<pb::Friend>& each) {
        return std::pair(!player.GetCurFriendChatNum(each->playerid()), each->info().offlinems());
    });
    mFriendItems.Fill(friends, &FriendsItemBig::SetFriendData);

    ShowGifts();
    m_FriendsTips.node->SetActive(friends.empty());
    const int most = player.playerFriends ? player.playerFriends->maxfriendcount() : 0;
    m_TextFriendsNum.text->text = fmt::format("{}/{}", friends.size(), most);
}

void FriendPanelItem::RefreshRedDots() {
    ShowRedDot(*m_BtnManager.node, Global::playerData->GetFriendsRequestNum());
    ShowRedDot(*m_Askfor.node, Global::playerData->GetFriendsAskCardNum());
    ShowGifts();
}

void FriendPanelItem::ShowGifts() {
    // One friend who can be sent a gift, or whose gift can be collected, is enough to leave the
    // button free.
    const auto hasGift = [](const pb::Friend& each) {
        return each.giftsend().state() == pb::GIFT_CAN_SEND || each.giftcollect().state() == pb::GIFT_COLLECT;
    };
    const auto friends = LIST(Global::playerData->playerFriends, friends);
    // An empty text means no obstacle. Otherwise the reason differs: no friends at all, or friends
    // but no gift to send or collect.
    m_BtnSendCollect.exButton->SetObstacle(friends.Find(hasGift) ? ""
                                           : friends.Empty()     ? CfgData::GetText("haoyou_tips_meiyouhaoyou")
                                                                 : CfgData::GetText("friends_no_gifts_text"));
}

void FriendPanelItem::SendAndCollectSpins() {
    // Goes where a player id would, so two requests cover the whole list instead of two for each
    // friend.
    constexpr int kEveryFriend = -1;
    NetProxy::ReqFriendsSpinSend(kEveryFriend);
    NetProxy::ReqFriendsSpinCollect(kEveryFriend);
}

}  // namespace VX
