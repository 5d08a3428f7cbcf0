/*
 * Shows one player's picture, name and values, and offers two more actions if that player is a
 * friend. The opener passes the player's record as the parameter, and Start fills the view from it
 * once. Sending cards and deleting are both handed on to other popups, so no request to the server
 * leaves from here.
 */
#include "data/FindFriend.h"
#include "data/popups/FriendPopups.h"
#include "game/social/profile/ProfileValues.h"
#include "ui/players/ShowPlayer.h"
#include "ui/screens/PopupBase.h"
#include "ui/screens/UIManager.h"
#include "ui/widgets/ExButton.h"

namespace VX {

using engine::Bound, engine::Call, engine::Image, engine::Text;

// Another player and their village. A friend can be given cards, and deleted.
class FriendInfoPopup : public PopupBase {
public:
    using PopupBase::PopupBase;
    void Awake() override { ShowOpenEffect(); }
    // Has to run before Start, which reads the record without a null check.
    void SetParameter(const engine::Payload& parameter) override {
        playerSimpleInfo = ParameterOf(PopupConst::FriendInfoPopup, parameter);
    }
    void Start() override;

private:
    void ShowFriendButtons();
    void SendCards() { UIManager::ShowPopup(PopupConst::FriendsSendCardGroupPopup, playerSimpleInfo->playerid()); }
    void Delete();

    Bound<> m_Background{*this, "Background"};
    Bound<Image> m_HeadIcon{*this, "HeadIcon"}, m_HeadBox{*this, "HeadBox"};
    Bound<Text> m_NameText{*this, "NameText"};
    engine::Part<ProfileValues> m_Values{*this, "ProfileValues"};
    CloseButton m_CloseBtn{*this, "CloseBtn"};
    Bound<ExButton> m_BtnSend{*this, "BtnSend"}, m_BtnDelete{*this, "BtnDelete"};

    Record<pb::PlayerSimpleInfo> playerSimpleInfo;
};

COMPONENT(FriendInfoPopup);

void FriendInfoPopup::Start() {
    m_BtnSend.exButton->onClick += Call<&FriendInfoPopup::SendCards>(*this);
    m_BtnDelete.exButton->onClick += Call<&FriendInfoPopup::Delete>(*this);
    ShowPlayer(playerSimpleInfo, m_HeadIcon.image, m_HeadBox.image, m_NameText.text);
    m_Values->Show(*playerSimpleInfo, playerSimpleInfo->civilization());  // all zeros for a player without a village
    ShowFriendButtons();
}

void FriendInfoPopup::ShowFriendButtons() {
    constexpr float kWidth = 635, kHeight = 790, kHeightWithButtons = 900;
    // Friendship is looked up by id in the player's own data, not taken from the record that was
    // passed.
    const bool isFriend = bool(FindFriend(playerSimpleInfo->playerid()));
    m_BtnSend.node->SetActive(isFriend);
    m_BtnDelete.node->SetActive(isFriend);
    // The background grows to make room for the buttons: 900 high for a friend, 790 for anyone
    // else.
    m_Background.node->transform.SetSize({kWidth, isFriend ? kHeightWithButtons : kHeight});
}

void FriendInfoPopup::Delete() {
    ClosePopup();
    // The record is read after ClosePopup, so this object must still exist then.
    UIManager::ShowPopup(PopupConst::FriendsDeletePopup, playerSimpleInfo);
}

}  // namespace VX
