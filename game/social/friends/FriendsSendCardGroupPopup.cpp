/*
 * Lets the player pick one of the card sets in the bag, as the step before choosing cards for a
 * friend. The friend's id arrives through SetParameter and waits in playerId until a row is
 * touched. Choose then hands it on, together with the id of the set, to FriendsSendCardPopup.
 * Start builds one row for each set, or shows a hint when there are none.
 */
#include "data/popups/FriendPopups.h"
#include "game/cards/CardGroupItem.h"
#include "game/social/friends/CardGifts.h"
#include "ui/lists/AddCell.h"
#include "ui/screens/PopupBase.h"
#include "ui/screens/UIManager.h"

namespace VX {

using engine::Bound, engine::Call;

// The sets of which the player holds cards, to choose from for a friend.
class FriendsSendCardGroupPopup : public PopupBase {
public:
    using PopupBase::PopupBase;
    void Awake() override { ShowOpenEffect(); }
    void SetParameter(const engine::Payload& parameter) override {
        playerId = ParameterOf(PopupConst::FriendsSendCardGroupPopup, parameter);
    }
    void Start() override;

private:
    void Choose(CardGroupItem& group) {
        // This popup stays open here. FriendsSendCardPopup closes it after sending, so a player
        // who backs out there can still choose another set.
        UIManager::ShowPopup(PopupConst::FriendsSendCardPopup, {playerId, group.groupId});
    }

    CloseButton m_CloseBtn{*this, "CloseBtn"};
    Bound<StaticLabel> m_TextFriendsNum{*this, "TextFriendsNum"};
    Bound<> m_TextHasNoCard{*this, "TextHasNoCard"}, m_Content{*this, "Content"},
        mCardGroupItem{*this, "CardGroupItem"};
    int64_t playerId = 0;  // the friend
};

COMPONENT(FriendsSendCardGroupPopup);

void FriendsSendCardGroupPopup::Start() {
    ShowCardGiftsLeft(*m_TextFriendsNum.staticLabel);
    const auto groups = LIST(Global::playerData->Bag, cardpackages);
    m_TextHasNoCard.node->SetActive(groups.Empty());
    for (int index = 0; index < groups.Size(); ++index) {
        auto& row = AddCell<CardGroupItem>(*mCardGroupItem.node, *m_Content.node);
        row.OnClickAction = Call<&FriendsSendCardGroupPopup::Choose>(*this);
        row.SetData(groups[index]->id(), index);
    }
}

}  // namespace VX
