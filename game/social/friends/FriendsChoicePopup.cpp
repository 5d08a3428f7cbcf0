/*
 * Lets the player pick one friend and sends them a single copy of the card passed as the
 * parameter. The choice lives in Global::playerData, not here: a tapped row changes it and
 * broadcasts RefreshChoiceFriend, upon which this popup fills its list anew. Send reads the choice
 * from there, and closing clears it.
 */
#include "core/EventManager.h"
#include "data/events/FriendEvents.h"
#include "data/popups/FriendPopups.h"
#include "game/social/friends/FriendCount.h"
#include "game/social/friends/FriendsItem.h"
#include "net/NetProxy.h"
#include "ui/lists/RowList.h"
#include "ui/screens/PopupBase.h"

namespace VX {

using engine::Bound, engine::Call;

// Which friend gets a copy of a card.
class FriendsChoicePopup : public PopupBase {
public:
    using PopupBase::PopupBase;
    void Awake() override { ShowOpenEffect(); }
    void SetParameter(const engine::Payload& parameter) override {
        mCard = ParameterOf(PopupConst::FriendsChoicePopup, parameter);
    }
    void Start() override;
    // Otherwise the next opening would start with this friend still chosen and the button free.
    void OnClose() override { Global::playerData->ChoiceFriendToSendCard = nullptr; }

private:
    void RefreshFriends();
    void Send();

    RowList<FriendsItem> mFriendItems{*this, "FriendsItem", "Content"};
    CloseButton m_CloseBtn{*this, "CloseBtn"};
    Bound<ExButton> m_BtnManager{*this, "BtnManager"};
    Bound<StaticLabel> m_TextFriendsNum{*this, "TextFriendsNum"};
    Bound<> m_FriendsTips{*this, "FriendsTips"};
    Record<pb::Card> mCard;
};

COMPONENT(FriendsChoicePopup);

void FriendsChoicePopup::Start() {
    m_BtnManager.exButton->onClick += Call<&FriendsChoicePopup::Send>(*this);
    EventManager::Listen(EventIds::RefreshChoiceFriend, Call<&FriendsChoicePopup::RefreshFriends>(*this));
    ShowFriendCount(*m_TextFriendsNum.staticLabel);
    RefreshFriends();
}

// Who was here last comes first.
void FriendsChoicePopup::RefreshFriends() {
    std::vector<Record<pb::Friend>> friends;
    for (const auto& each : LIST(Global::playerData->playerFriends, friends)) friends.push_back(each);
    std::ranges::stable_sort(friends, {}, [](const Record<pb::Friend>& each) { return each->info().offlinems(); });
    // Filling every row again also moves the mark, since each row compares itself with the chosen
    // player as it is filled.
    mFriendItems.Fill(friends, &FriendsItem::SetSendCardToFriData);
    m_FriendsTips.node->SetActive(friends.empty());
    const bool isChosen = bool(Global::playerData->ChoiceFriendToSendCard);
    m_BtnManager.exButton->SetObstacle(isChosen ? "" : CfgData::GetText("friend_choose_first_text"));
}

void FriendsChoicePopup::Send() {
    const auto& to = Global::playerData->ChoiceFriendToSendCard;
    // Without a card or a choice nothing is sent and the popup stays open.
    if (!mCard || !to) return;
    auto copy = NewRecord<pb::Card>();
    *copy = *mCard;
    // One card goes out however many the record counts. The count is set on a copy so that mCard
    // keeps its own.
    copy->set_count(1);
    // The reference points at the global choice, which OnClose empties, so the id must be read
    // before the popup closes.
    NetProxy::ReqFriendsCardSend(to->playerid(), {copy});
    ClosePopup();
}

}  // namespace VX
