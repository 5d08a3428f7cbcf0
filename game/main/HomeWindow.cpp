/*
 * Ties the home page to the player's data: its buttons send requests or open popups, and events
 * from elsewhere redraw the part they concern. Start hooks up both and then fills the page once.
 * MainWindow calls MoveIn when the page comes to the front, and Invoke when a jump names something
 * to do here, often through the same methods as the buttons. The numbers are read from
 * Global::playerData and Global::questData at each refresh; mIsBountyOpen is an answer kept
 * between them.
 */
#include "core/EventManager.h"
#include "data/CfgData.h"
#include "data/FunctionOpenManager.h"
#include "data/Global.h"
#include "data/Villages.h"
#include "data/events/FightEvents.h"
#include "data/events/MainEvents.h"
#include "data/events/MessageEvents.h"
#include "data/events/MineEvents.h"
#include "data/events/OfferEvents.h"
#include "data/events/PlayerEvents.h"
#include "data/events/QuestEvents.h"
#include "data/events/ShopEvents.h"
#include "data/events/VillageEvents.h"
#include "data/popups/FriendPopups.h"
#include "data/popups/OfferPopups.h"
#include "data/popups/SettingsPopups.h"
#include "data/popups/TowerPopups.h"
#include "data/popups/VillagePopups.h"
#include "data/tables/GlobalTables.h"
#include "data/tables/ShopTables.h"
#include "engine/tween/Tween.h"
#include "game/main/Leaving.h"
#include "game/village/VillageBuildings.h"
#include "game/village/VillagePicture.h"
#include "net/NetConst.h"
#include "net/NetProxy.h"
#include "ui/boxes/ToastManager.h"
#include "ui/screens/MainWindowBase.h"
#include "ui/screens/PreloadManager.h"
#include "ui/screens/UIManager.h"
#include "ui/texts/StaticLabel.h"
#include "ui/widgets/ExButton.h"
#include "ui/widgets/RedDot.h"

namespace VX {

using engine::Call;

// The home page: the village's gate, and the ways to all that belongs to the village.
class HomeWindow : public MainWindowBase {
public:
    using MainWindowBase::MainWindowBase;

    void Awake() override { m_BtnAds.node->SetActive(!NetConst::isFestivitiesActivity); }
    void Start() override;
    // MainWindow calls this whenever it selects the page, also after a resize, so it has to bear
    // repetition.
    void MoveIn() override { UpdateGateLevel(); }
    void MoveOut() override {}
    void Invoke(const std::string& method, const std::string& argument) override;

private:
    void RegisterButtons();
    void RegisterEvents();

    void OnLevelUpClicked(int index);
    void OnOpenChallengeTower();
    void OpenBounty();
    // Static, since they touch no part of the window: they serve as plain functions for the
    // buttons and for Invoke alike.
    static void OpenMailUI() { NetProxy::ReqMailBox(QueryScene::OpenScreen); }
    static void OpenGoldProduct() { NetProxy::onPlayerMineQuery(QueryScene::OpenScreen); }

    void UpdateGateInfo();
    void UpdateGateLevel();
    void OnUpgrade();
    // Does what an upgrade does, and looks in addition whether a bounty is there now.
    void OnRefreshed() { OnUpgrade(), RefreshBounty(); }
    void RefreshBounty();
    void RefreshBountyRed() { ShowRedDot(*m_BtnBounty.node, Global::playerData->GetBountyRed()); }
    void RefreshQuest() { ShowRedDot(*m_BtnQuest.node, Global::questData->GetAllQuestRedDotNum()); }
    void RefreshNews() { ShowRedDot(*m_BtnNews.node, Global::playerData->GetNewNews()); }
    void RefreshMail() { ShowRedDot(*m_BtnMail.node, Global::playerData->GetMailRed()); }
    void RefreshGoldHole() { ShowRedDot(*m_BtnGoldHole.node, Global::playerData->GetGoldHoleExchangeNum()); }
    void RefreshAds() { ShowRedDot(*m_BtnAds.node, Global::playerData->GetAdvRedDot()); }
    void RefreshFriends();
    void RefreshFunctions();

    engine::Bound<engine::RawImage> m_BtnGateBg{*this, "BtnGateBg"}, m_BtnGateIcon{*this, "BtnGateIcon"};
    engine::Bound<> m_SkeNode{*this, "SkeNode"};
    engine::Bound<VillageBuildings> m_VillageBuildings{*this, "VillageBuildings"};
    engine::Bound<StaticLabel> m_TextBtnLevelUp{*this, "TextBtnLevelUp"};
    engine::Bound<ExButton> m_BtnGate{*this, "BtnGate"}, m_BtnLevelUp{*this, "BtnLevelUp"},
        m_BtnChallengeTower{*this, "BtnChallengeTower"}, m_BtnGoldHole{*this, "BtnGoldHole"},
        m_BtnBounty{*this, "BtnBounty"}, m_BtnFriend{*this, "BtnFriend"}, m_BtnRank{*this, "BtnRank"},
        m_BtnQuest{*this, "BtnQuest"}, m_BtnAds{*this, "BtnAds"}, m_BtnShare{*this, "BtnShare"},
        m_BtnNews{*this, "BtnNews"}, m_BtnMail{*this, "BtnMail"}, m_BtnGameHelp{*this, "BtnGameHelp"},
        m_BtnMap{*this, "BtnMap"};
    engine::Bound<engine::Image> m_GoldHoleLight{*this, "GoldHoleLight"};
    // Set by RefreshBounty, so that the button's look and its tap agree. Until the first refresh
    // the bounty counts as closed.
    bool mIsBountyOpen = false;
};

COMPONENT(HomeWindow);

void HomeWindow::Start() {
    RegisterButtons();
    RegisterEvents();
    RefreshQuest();
    // Brings the level and the red dot of the bounty along, by way of UpdateGateLevel.
    UpdateGateInfo();
    RefreshNews();
    RefreshMail();
    RefreshGoldHole();
    RefreshFunctions();
    RefreshBounty();
    // Passes DataOnly where the buttons' requests pass OpenScreen, as nobody has asked for a
    // screen here.
    NetProxy::ReqGetCardRecycleInfo(QueryScene::DataOnly);
    // Fades to 0 within 2 seconds and back again, over and over.
    engine::Tween::Fade(*m_GoldHoleLight.image, 0, 2).SetEase(engine::Tween::InSine).BackAndForth();
}

void HomeWindow::RegisterButtons() {
    // act is generic, so that lambdas and plain functions both fit.
    const auto on = [this](ExButton* button, auto act) { button->onClick += {*this, act}; };
    // popup is captured by copy, because the handler runs long after this parameter is gone.
    const auto open = [on](ExButton* button, ScreenName<> popup) {
        on(button, [popup] { UIManager::ShowPopup(popup); });
    };
    on(m_BtnLevelUp.exButton, [this] { OnLevelUpClicked(0); });
    on(m_BtnQuest.exButton, &NetProxy::ReqGetQuestData);
    // Friends are shown on the union page: the jump closes the popups, turns to that page and
    // calls its Invoke with "ShowFriend".
    on(m_BtnFriend.exButton,
       [] { EventManager::Broadcast(EventIds::Event_SkipToAnywhere, {MainWindowType::Union, {}, "ShowFriend"}); });
    on(m_BtnRank.exButton, [] { NetProxy::ReqQueryRank(pb::RANK_LEVEL, QueryScene::OpenScreen, true); });
    on(m_BtnMail.exButton, &OpenMailUI);
    on(m_BtnNews.exButton, [] { NetProxy::ReqNewsData(QueryScene::OpenScreen); });
    on(m_BtnGoldHole.exButton, &OpenGoldProduct);
    on(m_BtnBounty.exButton, [this] { OpenBounty(); });
    // These two go through LeaveBy, which stops auto-spin and waits for the swipe lock; the
    // handlers above run straight from the click.
    LeaveBy(*m_BtnChallengeTower.exButton, "challengeTower_button", [this] { OnOpenChallengeTower(); });
    LeaveBy(*m_BtnAds.exButton, "open_ads_popup", [] { NetProxy::ReqAdvertisementData(QueryScene::OpenScreen); });
    open(m_BtnMap.exButton, PopupConst::ChapterChoicePopup);
    open(m_BtnGate.exButton, PopupConst::ChapterChoicePopup);
    open(m_BtnShare.exButton, PopupConst::InviteFriendsPopup);
    open(m_BtnGameHelp.exButton, PopupConst::GameHelpPopup);
}

// The handlers take nothing from their events and read the current state themselves, so after
// several events in a row the page shows what holds at the last one.
void HomeWindow::RegisterEvents() {
    EventManager::Listen(EventIds::Event_Quest_RedDot, Call<&HomeWindow::RefreshQuest>(*this));
    EventManager::Listen(EventIds::Event_Update_GateInfo, Call<&HomeWindow::UpdateGateInfo>(*this));
    EventManager::Listen(EventIds::Event_Building_Upgrade, Call<&HomeWindow::OnUpgrade>(*this));
    EventManager::Listen(EventIds::PlayerRefreshed, Call<&HomeWindow::OnRefreshed>(*this));
    EventManager::Listen(EventIds::RefreshNews, Call<&HomeWindow::RefreshNews>(*this));
    EventManager::Listen(EventIds::RefreshMail, Call<&HomeWindow::RefreshMail>(*this));
    EventManager::Listen(EventIds::RefreshAdsRed, Call<&HomeWindow::RefreshAds>(*this));
    EventManager::Listen(EventIds::RefreshFunctionOpen, Call<&HomeWindow::RefreshFunctions>(*this));
    EventManager::Listen(EventIds::RefreshBounty, Call<&HomeWindow::RefreshBounty>(*this));
    EventManager::Listen(EventIds::Event_Mine_RedDot_Update, Call<&HomeWindow::RefreshGoldHole>(*this));
}

// The names have to match those in the jumps letter for letter, FriendsRedDotUpdaste included. An
// unknown one does nothing, and the argument isn't read.
void HomeWindow::Invoke(const std::string& method, const std::string&) {
    if (method == "OnLevelUpClicked") OnLevelUpClicked(0);
    if (method == "OpenMailUI") OpenMailUI();
    if (method == "OnOpenChallengeTower") OnOpenChallengeTower();
    if (method == "OpenGoldProduct") OpenGoldProduct();
    if (method == "FriendsRedDotUpdaste") RefreshFriends();
}

// index goes to the shop as its argument; the button and the jump both pass 0.
void HomeWindow::OnLevelUpClicked(int index) { UIManager::ShowPopup(PopupConst::BuildingShopPopup, index); }

void HomeWindow::OnOpenChallengeTower() {
    // Checked here and not left to the gray button, since a jump gets here through Invoke without
    // any button.
    if (!FunctionOpenManager::IsOpen(FunctionType::ChallengeTower))
        return ToastManager::ShowUnlockLevel(CfgData::CfgFunctionOpen->Row(FunctionType::ChallengeTower).openLv());
    // The popup is shown by the callback of the preload and not right after the call, which may
    // return before the resources are there.
    PreloadManager::PreloadTowerRes({*this, [] { UIManager::ShowPopup(PopupConst::ChallengeTowerPopup); }});
}

void HomeWindow::OpenBounty() {
    constexpr int kFirstPlan = 101;
    // Returning ends the method here, so the hint below is for a closed bounty. The level in it is
    // the value() of one row in CfgGrowthPlan.
    if (mIsBountyOpen) return UIManager::ShowPopup(PopupConst::BountyPopup);
    ToastManager::ShowUnlockLevel(CfgData::CfgGrowthPlan->Row(kFirstPlan).value());
}

void HomeWindow::UpdateGateInfo() {
    // Without village data the picture of the chapter that ShownChapter gives still appears; just
    // the buildings are left out.
    const auto& village = Global::playerData->CivilizationData;
    const int chapter = ShownChapter(village);
    ShowVillage(CfgData::CfgCivilization->Row(chapter), *m_BtnGateBg.rawImage, *m_BtnGateIcon.rawImage,
                *m_SkeNode.node);
    if (village) m_VillageBuildings.villageBuildings->Show(chapter, *village);
    UpdateGateLevel();
}

void HomeWindow::UpdateGateLevel() {
    const int level = Global::playerData->GetCiviUpdateLv();
    // Only the exact maximum counts. If that is 25, level 25 gives the button build_done_text as
    // its obstacle, and 24 doesn't.
    const bool isAllBuilt = level == CfgData::GetMaxBuildingLv();
    m_TextBtnLevelUp.staticLabel->SetParameter(level);
    m_BtnLevelUp.exButton->SetObstacle(isAllBuilt ? CfgData::GetText("build_done_text") : "");
    RefreshBountyRed();
}

// Takes the buildings on from what they show with RiseTo, where UpdateGateInfo sets them for a
// chapter with Show. The level is refreshed even without village data.
void HomeWindow::OnUpgrade() {
    if (const auto& village = Global::playerData->CivilizationData)
        m_VillageBuildings.villageBuildings->RiseTo(*village);
    UpdateGateLevel();
}

// The flag is set first, because the button's look follows it. With no current bounty the button
// turns gray, and a tap tells the level instead of opening the popup.
void HomeWindow::RefreshBounty() {
    mIsBountyOpen = bool(Global::playerData->GetCurrentBounty());
    m_BtnBounty.exButton->SetGray(!mIsBountyOpen);
    RefreshBountyRed();
}

// Only when a jump asks for it.
void HomeWindow::RefreshFriends() {
    // One dot for four counts: 2 requests and 1 card to collect make 3.
    const PlayerData& player = *Global::playerData;
    ShowRedDot(*m_BtnFriend.node, player.GetFriendsRequestNum() + player.GetFriendsCollectCardNum() +
                                      player.GetFriendsCollectSpinNum() + player.GetFriendsAskCardNum());
}

// Sets the look alone: OnOpenChallengeTower asks IsOpen again, so a tap doesn't depend on when
// this last ran.
void HomeWindow::RefreshFunctions() {
    m_BtnChallengeTower.exButton->SetGray(!FunctionOpenManager::IsOpen(FunctionType::ChallengeTower));
}

}  // namespace VX
