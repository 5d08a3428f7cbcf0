/*
 * Fills the profile once in Start and then keeps only the name and the picture up to date. Those
 * two are redrawn from Global::playerData by ShowName and ShowHead, which run at the start and
 * again on their events. The popups opened from here therefore need no way back to this one. The
 * figures in ProfileValues are not refreshed while the popup is open.
 */
#include "core/EventManager.h"
#include "data/Global.h"
#include "data/events/PlayerEvents.h"
#include "data/popups/CommonPopups.h"
#include "data/popups/ProfilePopups.h"
#include "game/social/profile/ProfileValues.h"
#include "ui/screens/PopupBase.h"
#include "ui/screens/UIManager.h"
#include "ui/widgets/ExButton.h"

namespace VX {

using engine::Bound, engine::Call;

// The player's own profile, where the name and the picture can be changed.
class PlayerInfoPopup : public PopupBase {
public:
    using PopupBase::PopupBase;
    void Awake() override { ShowOpenEffect(); }
    void Start() override;

private:
    void ShowName() { m_NameText.text->text = Global::playerData->PlayerName; }
    void ShowHead() { Global::playerData->LoadMyHeadImg(m_HeadIcon.image); }

    Bound<engine::Image> m_HeadIcon{*this, "HeadIcon"};
    Bound<engine::Text> m_NameText{*this, "NameText"};
    engine::Part<ProfileValues> m_Values{*this, "ProfileValues"};
    CloseButton m_CloseBtn{*this, "CloseBtn"};
    Bound<ExButton> m_PropertyHelpBtn{*this, "PropertyHelpBtn"}, m_Icon{*this, "Icon"},
        m_BtnChangeName{*this, "BtnChangeName"};
};

COMPONENT(PlayerInfoPopup);

void PlayerInfoPopup::Start() {
    const auto player = Global::playerData->ToPlayerSimpleInfo();
    const auto& village = Global::playerData->CivilizationData;
    // The level shown is that of the village when there is one; without it the player's own level
    // stays. This has to happen before Show, which copies the figures into texts.
    if (village) player->set_level(village->level());
    // Show takes references, so a missing village is replaced by the empty default message and its
    // figures read as defaults.
    m_Values->Show(*player, village ? *village : pb::Civilization::default_instance());
    ShowName();
    ShowHead();

    m_PropertyHelpBtn.exButton->onClick += {*this, [] { UIManager::ShowPopup(PopupConst::PropertyHelpPopup); }};
    m_Icon.exButton->onClick += {*this, [] { UIManager::ShowPopup(PopupConst::RoleHeadChoicePopup); }};
    m_BtnChangeName.exButton->onClick +=
        {*this, [] { UIManager::ShowPopup(PopupConst::ChangePlayerNamePopup, ChangeNickNameType::ChangeNickname); }};
    EventManager::Listen(EventIds::Event_Name_Change_Update, Call<&PlayerInfoPopup::ShowName>(*this));
    EventManager::Listen(EventIds::RefreshHeadIcon, Call<&PlayerInfoPopup::ShowHead>(*this));
}

}  // namespace VX
