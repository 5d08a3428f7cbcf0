/*
 * Lists the card requests of friends that are still open, then the player's own, and shows the
 * number of friends. Nothing is kept between events: each refresh reads Global::playerData again
 * and fills the rows anew. A changed friends list redraws both rows and count, while a donated
 * card or a forced update redraws the rows alone.
 */
#include "core/EventManager.h"
#include "data/events/FriendEvents.h"
#include "data/events/PlayerEvents.h"
#include "game/social/friends/FriendCount.h"
#include "game/social/friends/FriendsItem.h"
#include "ui/lists/RowList.h"
#include "ui/screens/PopupBase.h"

namespace VX {

using engine::Call;

namespace {

// Both conditions count: a request with 5000 ms left is closed once its state is AskAnswered, and
// an unanswered one is closed at 0 ms.
bool IsOpen(const pb::AskCard& ask) { return ask.leftms() > 0 && ask.state() != AskAnswered; }

}  // namespace

// The cards that friends ask for, and last the player's own ask.
class FriendsPopup : public PopupBase {
public:
    using PopupBase::PopupBase;
    void Awake() override { ShowOpenEffect(); }
    void Start() override;

private:
    void RefreshAsks();
    void RefreshFriends();

    RowList<FriendsItem> mFriendItems{*this, "FriendsItem", "Content"};
    CloseButton m_CloseBtn{*this, "CloseBtn"};
    engine::Bound<StaticLabel> m_TextFriendsNum{*this, "TextFriendsNum"};
    engine::Bound<> m_FriendsTips{*this, "FriendsTips"};
};

COMPONENT(FriendsPopup);

void FriendsPopup::Start() {
    EventManager::Listen(EventIds::RefreshFriendsList, Call<&FriendsPopup::RefreshFriends>(*this));
    EventManager::Listen(EventIds::FriendDonateCardSucc, Call<&FriendsPopup::RefreshAsks>(*this));
    EventManager::Listen(EventIds::ForceUpdateInfo, Call<&FriendsPopup::RefreshAsks>(*this));  // the player's own
    RefreshFriends();
}

void FriendsPopup::RefreshFriends() {
    // The rows are drawn from the friends' records, so a changed list affects them as well as the
    // count.
    RefreshAsks();
    ShowFriendCount(*m_TextFriendsNum.staticLabel);
}

void FriendsPopup::RefreshAsks() {
    PlayerData& player = *Global::playerData;
    std::vector<Record<pb::PlayerSimpleInfo>> asking;
    for (const auto& each : LIST(player.playerFriends, friends))
        if (IsOpen(each->info().askcard())) asking.push_back(RECORD(each, info));
    // MyAskCard can be null, so it is tested before it is dereferenced.
    if (player.MyAskCard && IsOpen(*player.MyAskCard)) asking.push_back(player.ToPlayerSimpleInfo());
    mFriendItems.Fill(asking, &FriendsItem::SetFriendAskCardData);
    m_FriendsTips.node->SetActive(asking.empty());
}

}  // namespace VX
