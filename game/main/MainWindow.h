#pragma once
#include <array>

#include "data/events/MainEvents.h"
#include "engine/widgets/GridLayoutGroup.h"
#include "game/main/TopResBar.h"
#include "ui/lists/ScrollRectBase.h"
#include "ui/screens/MainWindowBase.h"

namespace VX {

// The game once the player is logged in: five pages beside each other, with a button for each below them.
class MainWindow : public WindowBase {
public:
    using WindowBase::WindowBase;
    static inline engine::Ref<MainWindow> Instance;
    static constexpr int kPages = 5;

    void TapToPage(MainWindowType page, bool isAnim);
    MainWindowType CurrentPage() const { return MainWindowType(mCurrentPage); }
    ScrollRectBase& Pager() const { return *m_ScrollView.scrollRectBase; }  // for the pages' own lists
    void CountCash(int64_t currentCash, int64_t targetCash);
    static bool OffersPet();               // whether the player should be shown the way to the first pet
    engine::Signal<MainWindowType> onTap;  // a page was asked for

    void Awake() override;
    void Start() override;

private:
    struct PageButton {
        engine::Node *node = nullptr, *active = nullptr, *passive = nullptr;  // active: while its page isn't shown
    };

    engine::Routine Open();
    engine::Routine LoadPages();
    void FitPager();
    void Register();
    void NameNewPlayer();
    engine::Routine TimeChange();

    MainWindowBase* PageAt(int page) const { return mPages[size_t(page)]->Get<MainWindowBase>(); }  // or null
    void TouchPage(int page, bool isAnim, bool forceSet = false);
    void SelectPage();
    void OnButton(int page);
    void OnResize();
    void OnSkipToAnywhere(const PageJump& jump);
    void OnSkipToShop(const pb::ShopItemType& shopItemType);
    void OnPlayMoveAnimation(const MenuMove& move);

    // Red dots
    void ShowRed(MainWindowType page, int count);
    void RefreshTechRedRed();
    void RefreshSlotRed();
    void RefreshBtnMainRedPoint();
    void RefreshBtnUnionRedPoint();
    void RefreshShopRedRed();
    static bool IsVipRed();

    // Guide steps at the page buttons
    engine::Node* ButtonOf(MainWindowType page) const { return mButtons[size_t(page)].node; }
    void ShowGuideHome1() { StartRoutine(GuideToHome()); }
    engine::Routine GuideToHome();
    void ShowFind1() { StartRoutine(GuideToSlots()); }
    engine::Routine GuideToSlots();
    void ShowBet1();
    void ShowPetGuide();
    void OnMysteryGuide(const int& step);
    void ShowGuide22() { TapToPage(MainWindowType::SlotMachine, false); }
    void CheckBetGuide();
    void CheckPetGuide();

    engine::Bound<> m_Offset{*this, "Offset"}, m_TopResNode{*this, "TopResNode"}, m_Down{*this, "Down"};
    engine::Bound<ScrollRectBase> m_ScrollView{*this, "ScrollView"};
    engine::Bound<engine::GridLayoutGroup> m_Content{*this, "Content"};
    std::array<engine::Node*, kPages> mPages{};
    std::array<PageButton, kPages> mButtons;
    engine::Ref<TopResBar> mTopResBar;
    int mCurrentPage = -1;
};

}  // namespace VX
