/*
 * Runs the five pages and the bar of buttons below them. Open loads the pages first, then hooks up
 * the buttons, the pager and the events, and shows the slot machine. Taps and jumps to another
 * page go through TapToPage to TouchPage, which keeps mCurrentPage, moves the pager and has
 * SelectPage tell the pages which one is in front. mPages and mButtons share one index, the number
 * of the page as MainWindowType. Red dots are refreshed by events, except those of the home and
 * union pages, which TimeChange reads once a second.
 */
#include "game/main/MainWindow.h"

#include <algorithm>

#include "core/EventManager.h"
#include "core/ResourceManager.h"
#include "data/CfgData.h"
#include "data/Global.h"
#include "data/GuideConst.h"
#include "data/events/MainEvents.h"
#include "data/events/OfferEvents.h"
#include "data/events/QuestEvents.h"
#include "data/events/ShopEvents.h"
#include "data/events/TravelEvents.h"
#include "data/tables/PresentationTables.h"
#include "engine/base/Random.h"
#include "engine/program/Log.h"
#include "engine/program/Preferences.h"
#include "engine/tween/Tween.h"
#include "engine/widgets/Mask.h"
#include "game/main/EnterGamePopupLogicManager.h"
#include "game/main/Leaving.h"
#include "net/NetProxy.h"
#include "services/SdkPlugin.h"
#include "ui/effects/EffectUtils.h"
#include "ui/screens/ScreenSizeChecker.h"
#include "ui/screens/UIManager.h"
#include "ui/sound/SoundConst.h"
#include "ui/sound/SoundManager.h"
#include "ui/widgets/RedDot.h"

namespace VX {

COMPONENT(MainWindow);

using engine::Call, engine::Node, engine::Routine;

void MainWindow::Awake() {
    Instance = this;
    // The bar arrives by callback, so mTopResBar can still be null for a while; CountCash checks
    // for that.
    TopResBar::AddToNew(*m_TopResNode.node, {*this, [this](TopResBar* bar) { mTopResBar = bar; }});
}

void MainWindow::Start() { StartRoutine(Open()); }

Routine MainWindow::Open() {
    co_await LoadPages();
    // In the order of MainWindowType, as the index is cast to it below.
    static constexpr const char* kButtons[] = {"BtnMainCity", "BtnTech", "BtnSlotMachine", "BtnUnion", "BtnShop"};
    for (int page = 0; page < kPages; ++page) {
        PageButton& button = mButtons[size_t(page)];
        button.node = m_Down.node->Find(kButtons[page]);
        button.active = button.node->Find("ActiveButton");
        button.passive = button.node->Find("PassiveButton");
        // The handler sits on the active button alone, which SelectPage hides for the page in
        // front.
        LeaveBy(*button.active->Get<ExButton>(), "main_bottom_button",
                [this, page] { TapToPage(MainWindowType(page), true); });
    }
    Pager().UseDrag = false;
    Pager().EndDragItem += {*this, [this](int page, bool isAnim) { TouchPage(page, isAnim); }};
    FitPager();
    ScreenSizeChecker::OnResizeEvent() += Call<&MainWindow::OnResize>(*this);
    // Not before the loop above has filled mButtons, whose nodes SelectPage switches. A jump needs
    // them too, so Register also comes later.
    TapToPage(MainWindowType::SlotMachine, false);
    SoundManager::PlayBackgroundMusic(SoundConst::VillageMusic);
    Register();
    NameNewPlayer();
    RefreshTechRedRed();
    RefreshSlotRed();
    RefreshShopRedRed();
    StartRoutine(TimeChange());
    node.Get<EnterGamePopupLogicManager>()->ReadyEnterGamePopupLogic();
    UIManager::HideLoadingMask(WindowConst::MainWindow.name);
}

// In the order of their pages. One that can't be loaded leaves its place empty.
Routine MainWindow::LoadPages() {
    static constexpr struct {
        MainWindowType page;
        const char* name;
    } kLoaded[] = {{MainWindowType::SlotMachine, "MysteryMachineWindow"},
                   {MainWindowType::Home, "HomeWindow"},
                   {MainWindowType::Tech, "TechAdventureWindow"},
                   {MainWindowType::Union, "UnionWindow"},
                   {MainWindowType::Shop, "ShopWindow"}};
    // The requests go out in this order, led by the page that Open shows first; the answers may
    // come in another.
    for (const auto& [page, name] : kLoaded) {
        const auto add = [this, page](std::shared_ptr<const engine::ObjectTemplate> asset) {
            Node*& made = mPages[size_t(page)];
            if (asset)
                engine::Guarded(asset->name, [&] { made = &Node::Make(asset->layout, asset->name, *m_Content.node); });
            // An empty node takes the place when the asset is missing or nothing could be made of
            // it. A null left here would keep the wait below from ending.
            if (!made) made = &m_Content.node->AddChild("");
        };
        ResourceManager::LoadAssetAsync<engine::ObjectTemplate>(name, {*this, add});
    }
    co_await engine::Until([this] { return std::ranges::find(mPages, nullptr) == mPages.end(); });
    for (Node* page : mPages) {
        // The nodes were made as the answers came in. Moving each to the end in turn brings them
        // into the order of mPages, by which the pages are numbered.
        page->SetAsLastSibling();
        page->Add<engine::Mask>();  // a background that is wider than the screen would lie on the next page
    }
}

// A cell is as large as the screen, so that one page fills it; this has to run again after a
// resize.
void MainWindow::FitPager() {
    m_Content.gridLayoutGroup->cellSize = ScreenSizeChecker::RealScreenSize;
    Pager().SetWhole(*m_Content.gridLayoutGroup, kPages);
}

void MainWindow::OnResize() {
    FitPager();
    // The page stays the same, so it takes forceSet to get past the early return and place the
    // pager anew.
    TouchPage(mCurrentPage, false, true);
}

void MainWindow::Register() {
    EventManager::Listen(EventIds::ExtendMenuPopupPlayAnim, Call<&MainWindow::OnPlayMoveAnimation>(*this));
    EventManager::Listen(EventIds::SkipShopAndScrollTo, Call<&MainWindow::OnSkipToShop>(*this));
    EventManager::Listen(EventIds::Event_SkipToAnywhere, Call<&MainWindow::OnSkipToAnywhere>(*this));
    EventManager::Listen(EventIds::Event_Quest_RedDot, Call<&MainWindow::RefreshSlotRed>(*this));
    EventManager::Listen(EventIds::RefreshAdventureTechRed, Call<&MainWindow::RefreshTechRedRed>(*this));
    EventManager::Listen(EventIds::RefreshAdventureShopRed, Call<&MainWindow::RefreshShopRedRed>(*this));
    EventManager::Listen(EventIds::RefreshRazurRed, Call<&MainWindow::RefreshShopRedRed>(*this));
}

void MainWindow::NameNewPlayer() {
    if (Global::playerData->CheckGuideOver(GuideConst::InitialPlot1) || Global::playerData->NoShowGuide) return;
    // The draw starts at 1, so id 0 is left out. An id without a row asks for no name, yet the
    // step is saved all the same.
    const int id = engine::Random::Between(1, int(CfgData::CfgRobot->items().size()) - 1);
    engine::Log::Info("cfgId {}", id);
    if (const auto* robot = CfgData::CfgRobot->Get(id)) NetProxy::ReqChangeName(robot->name());
    NetProxy::ReqSaveGuide(CfgData::CfgNewPlayerGuide->Row(GuideConst::InitialPlot1).node());
}

Routine MainWindow::TimeChange() {
    // The wait stands in the loop's step, so the first refresh comes at once and the next a second
    // later.
    for (;; co_await engine::Seconds(1)) {
        RefreshBtnMainRedPoint();
        RefreshBtnUnionRedPoint();
    }
}

void MainWindow::CountCash(int64_t currentCash, int64_t targetCash) {
    if (mTopResBar) mTopResBar->CountCash(currentCash, targetCash);
}

// ---- Pages ----

Node* MainWindow::ButtonOf(std::string_view page) const {
    // The place where the name is found is also the index of the button: a page at 1 gives
    // mButtons[1]. LoadPages has to be over, because the entries are read for their names.
    const auto found = std::ranges::find(mPages, page, [](const Node* each) { return each->name; });
    return found == mPages.end() ? nullptr : mButtons[size_t(found - mPages.begin())].node;
}

void MainWindow::TapToPage(MainWindowType page, bool isAnim) {
    // Told of a tap on the current page too, for which TouchPage returns early.
    onTap(page);
    Pager().SetPage(int(page), false);
    TouchPage(int(page), isAnim);
    if (page == MainWindowType::Shop) RefreshShopRedRed();
}

void MainWindow::TouchPage(int page, bool isAnim, bool forceSet) {
    // The new page is stored at once and the old one kept to tell the direction: from 1 to 3 plays
    // PageFromRight, from 3 to 1 PageFromLeft.
    const int before = std::exchange(mCurrentPage, page);
    if (before == page && !forceSet) return;
    Pager().SetPage(page, isAnim);
    if (auto* base = PageAt(page); base && isAnim && before != page)
        EffectUtils::PlayShared(base->node, page > before ? "PageFromRight" : "PageFromLeft");
    m_TopResNode.node->SetActive(CurrentPage() != MainWindowType::Union);
    SelectPage();
}

void MainWindow::SelectPage() {
    for (int page = 0; page < kPages; ++page) {
        const bool selected = page == mCurrentPage;
        const PageButton& button = mButtons[size_t(page)];
        button.active->SetActive(!selected);
        button.passive->SetActive(selected);
        if (selected) {
            // Ends a punch that is still running, so that the new one starts from the resting
            // scale and not from halfway.
            engine::Tween::Complete(*button.passive);
            engine::Tween::PunchScale(*button.passive, engine::Vector3(1, 1, 1) * 0.069f, 0.69, 2, 1);
        }
        // The others get MoveOut even if they weren't in front before, so a page has to bear it
        // repeatedly.
        if (auto* base = PageAt(page)) selected ? base->MoveIn() : base->MoveOut();
    }
}

void MainWindow::OnSkipToAnywhere(const PageJump& jump) {
    UIManager::CloseAllPopup();  // what lies over the pages would hide where it leads
    const bool toShop = jump.page == MainWindowType::Shop;
    // Set before the turn to the page, so that it is there by the time the shop's MoveIn runs.
    if (toShop && jump.shopItemType) Global::playerData->ShopItemType = jump.shopItemType;
    // Asked before TapToPage, which changes the current page.
    const bool isThere = jump.page == CurrentPage();
    if (!isThere) TapToPage(jump.page, false);
    auto* page = PageAt(mCurrentPage);
    if (page && isThere && toShop) page->Invoke("ScrollTo", "");
    // Comes last, when the page is in front: a jump to the union page with "ShowFriend" first
    // turns there and then calls it.
    if (page && !jump.method.empty()) page->Invoke(jump.method, jump.argument);
}

void MainWindow::OnSkipToShop(const pb::ShopItemType& shopItemType) {
    OnSkipToAnywhere({MainWindowType::Shop, shopItemType});
}

void MainWindow::OnPlayMoveAnimation(const MenuMove& move) {
    // The way is counted from where the node stands: with a width of 300, in leads from 0 to -300,
    // and out from -300 back to 0.
    const float x = m_Offset.node->transform.LocalPosition().x;
    engine::Tween::MoveX(*m_Offset.node, move.isIn ? x - move.width : x + move.width, move.duration);
}

// ---- Red dots ----

void MainWindow::ShowRed(MainWindowType page, int count) { ShowRedDot(*mButtons[size_t(page)].active, count); }

void MainWindow::RefreshTechRedRed() {
    int count = 0;
    for (const auto& [type, ready] : Global::playerData->UpPlayerTechRed()) count += ready;
    ShowRed(MainWindowType::Tech, count);
}

void MainWindow::RefreshSlotRed() { ShowRed(MainWindowType::SlotMachine, Global::questData->GetAllQuestRedDotNum()); }

void MainWindow::RefreshBtnMainRedPoint() {
    // The dot hangs on the active button, which is hidden while its page is in front, so the count
    // can wait until the player leaves.
    if (CurrentPage() == MainWindowType::Home) return;
    ShowRed(MainWindowType::Home, Global::playerData->GetMailRed() + Global::playerData->GetNewNews());
}

void MainWindow::RefreshBtnUnionRedPoint() {
    if (CurrentPage() == MainWindowType::Union) return;
    ShowRed(MainWindowType::Union, Global::playerData->FriendsRedDot() + Global::playerData->currUnionRedCount);
}

void MainWindow::RefreshShopRedRed() {
    // Asked once and kept, because IsVipRed may save the day: a second call could answer
    // differently.
    const bool vip = IsVipRed(), razur = Global::playerData->RazurReaBool;
    SdkPlugin::HavixCheckOrder();
    engine::Log::Info("act{}   RazurReaBool{}", vip, razur);
    ShowRed(MainWindowType::Shop, vip || razur);
}

// With a subscription while there is something to collect, without one once a day.
bool MainWindow::IsVipRed() {
    const PlayerData& player = *Global::playerData;
    auto item = player.SubscribeItem;
    if (!item) item = player.TryGetSubscribeItem(CfgData::GetConfigVIPId());
    // A paid subscription answers by itself and leaves the saved day alone.
    if (item && item->ispay()) return item->cancollect();
    // The user's id is part of the key, so several accounts on one device each have their own day.
    const std::string key = fmt::format("shopVIPRed{}", player.UserId);
    const int today = engine::Time::Local().tm_mday;
    // Days of the month run from 1 to 31, so the default 0 makes the first call new. With 13
    // saved, a call on the 14th gives true and saves 14; the next one that day gives false.
    const bool isNew = engine::Preferences::Get(key, 0) != today;
    engine::Preferences::Set(key, today);
    return isNew;
}

}  // namespace VX
