/*
 * Fills in the player's picture and name, slides the panel in and only then connects the buttons
 * and red dots. Nearly every choice goes through Close, which disconnects the buttons, slides the
 * panel out, runs the chosen action and closes the popup, in that order. Slide announces both
 * movements by an event, so that the main window can move along. OnMessage takes the same way out
 * for entries that are chosen by name.
 */
#include "core/CoroutineRunner.h"
#include "core/EventManager.h"
#include "data/Global.h"
#include "data/events/MainEvents.h"
#include "data/events/MessageEvents.h"
#include "data/events/QuestEvents.h"
#include "data/popups/PetPopups.h"
#include "data/popups/ProfilePopups.h"
#include "data/popups/SettingsPopups.h"
#include "data/popups/VillagePopups.h"
#include "engine/tween/Tween.h"
#include "game/main/TopResBar.h"
#include "net/NetProxy.h"
#include "ui/boxes/ToastManager.h"
#include "ui/screens/PopupBase.h"
#include "ui/screens/UIManager.h"
#include "ui/widgets/ExButton.h"
#include "ui/widgets/RedDot.h"

namespace VX {

// The menu that slides in from the right, and pushes the main window aside. What is chosen happens once it has
// slid out again.
class ExtendMenuPopup : public PopupBase {
public:
    using PopupBase::PopupBase;
    void Start() override { StartRoutine(Open()); }
    void OnMessage(std::string_view method, const std::string&) override;

private:
    // In seconds. Open and Close wait for the same time that Slide gives the tween and the event,
    // so the three must not drift apart.
    static constexpr float animationTime = 0.4f;

    engine::Routine Open();
    void Slide(bool isIn);
    void Close(engine::Callback<> then);
    void OpenSettingUI();
    void OpenDailySign();
    // Without village data the level is 0, which leaves the daily sign locked.
    static int VillageLevel() {
        const auto& village = Global::playerData->CivilizationData;
        return village ? village->level() : 0;
    }
    void RefreshNews() { ShowRedDot(*m_BtnNews.node, Global::playerData->GetNewNews()); }
    void RefreshMail() { ShowRedDot(*m_BtnMail.node, Global::playerData->GetMailRed()); }
    void RefreshDailySign() { ShowRedDot(*m_BtnDailySign.node, HasDailyGift()); }

    engine::Bound<ExButton> m_Mask{*this, "Mask"}, m_PlayerInfo{*this, "PlayerInfo"}, m_BtnPet{*this, "BtnPet"},
        m_BtnRank{*this, "BtnRank"}, m_BtnMap{*this, "BtnMap"}, m_BtnNews{*this, "BtnNews"},
        m_BtnMail{*this, "BtnMail"}, m_BtnDailySign{*this, "BtnDailySign"}, m_BtnSetting{*this, "BtnSetting"};
    engine::Bound<> m_Container{*this, "Container"};
    engine::Bound<engine::Image> m_HeadIcon{*this, "HeadIcon"};
    engine::Bound<engine::Text> m_TextPlayerName{*this, "TextPlayerName"};
};

COMPONENT(ExtendMenuPopup);

engine::Routine ExtendMenuPopup::Open() {
    Global::playerData->LoadMyHeadImg(m_HeadIcon.image);
    m_TextPlayerName.text->text = Global::playerData->PlayerName;
    Slide(true);
    // The buttons get their actions after this wait, so a tap on them while the panel is still
    // moving does nothing.
    co_await engine::Seconds(animationTime);

    const auto on = [this](ExButton* button, auto act) {
        // The action is tied to the player data and not to this popup, which is about to close.
        button->onClick += {*this, [this, act] { Close({*Global::playerData, act}); }};
    };
    m_Mask.exButton->onClick += {*this, [this] { Close({}); }};
    on(m_PlayerInfo.exButton, [] { UIManager::ShowPopup(PopupConst::PlayerInfoPopup); });
    on(m_BtnPet.exButton, [] { UIManager::ShowPopup(PopupConst::PetsPopup); });
    on(m_BtnRank.exButton, [] { NetProxy::ReqQueryRank(pb::RANK_LEVEL, QueryScene::OpenScreen, true); });
    on(m_BtnMap.exButton, [] { UIManager::ShowPopup(PopupConst::ChapterChoicePopup); });
    on(m_BtnNews.exButton, [] { NetProxy::ReqNewsData(QueryScene::OpenScreen); });
    on(m_BtnMail.exButton, [] { NetProxy::ReqMailBox(QueryScene::OpenScreen); });
    m_BtnSetting.exButton->onClick += engine::Call<&ExtendMenuPopup::OpenSettingUI>(*this);
    // Not connected through the helper above, because this choice can be refused, and then the
    // menu stays open.
    m_BtnDailySign.exButton->onClick += engine::Call<&ExtendMenuPopup::OpenDailySign>(*this);

    EventManager::Listen(EventIds::RefreshNews, engine::Call<&ExtendMenuPopup::RefreshNews>(*this));
    EventManager::Listen(EventIds::RefreshMail, engine::Call<&ExtendMenuPopup::RefreshMail>(*this));
    EventManager::Listen(EventIds::RefreshDailySign, engine::Call<&ExtendMenuPopup::RefreshDailySign>(*this));
    // The events tell of later changes; the present state has to be drawn once by hand.
    RefreshNews();
    RefreshMail();
    RefreshDailySign();
    // The gray look is set once, on opening; OpenDailySign tests the level again when it is
    // tapped.
    m_BtnDailySign.exButton->SetGray(VillageLevel() < kSignLevel);
}

void ExtendMenuPopup::Slide(bool isIn) {
    engine::Transform& panel = m_Container.node->transform;
    const float width = panel.Size().x;
    engine::Vector3 place = panel.LocalPosition();
    // Sliding in starts from a fixed place, wherever the layout has put the panel; sliding out
    // starts from where it stands. With a width of 600 it goes from 300 to -300, and later from
    // -300 back to 300.
    if (isIn) place.x = width / 2;
    panel.SetLocalPosition(place);
    engine::Tween::MoveX(*m_Container.node, isIn ? place.x - width : place.x + width, animationTime);
    // Carries the same direction, width and time as the tween, so that a listener can move in step
    // with the panel.
    EventManager::Broadcast(EventIds::ExtendMenuPopupPlayAnim, {isIn, width, animationTime});
}

void ExtendMenuPopup::Close(engine::Callback<> then) {
    // Clears every button below this node, so that a second tap during the slide can't start
    // another Close with its own action.
    for (ExButton* button : node.GetAll<ExButton>()) button->onClick.Clear();
    Slide(false);
    // The action runs after the slide and before ClosePopup, so what it opens is asked for while
    // this popup still exists.
    CoroutineRunner::DelayCall(animationTime, {*this, [this, then] {
                                                   then();
                                                   ClosePopup();
                                               }});
}

void ExtendMenuPopup::OpenSettingUI() {
    Close({*Global::playerData, [] { UIManager::ShowPopup(PopupConst::SettingPopup); }});
}

void ExtendMenuPopup::OpenDailySign() {
    // Returns before Close, so the player sees the level that is needed and the menu keeps
    // working.
    if (VillageLevel() < kSignLevel) return ToastManager::ShowUnlockLevel(kSignLevel);
    Close({*Global::playerData, &NetProxy::ReqDailySignQuery});
}

// The entries that have no button.
void ExtendMenuPopup::OnMessage(std::string_view method, const std::string&) {
    // A name that matches none of these is ignored. For the shop the menu merely slides out, as no
    // action is passed.
    if (method == "OpenFriendsUI") Close({*Global::playerData, [] { NetProxy::ReqFriendsData(0); }});
    if (method == "OpenQuestUI") Close({*Global::playerData, &NetProxy::ReqGetQuestData});
    if (method == "OpenShopUI") Close({});
}

}  // namespace VX
