/*
 * Keeps the pages and their buttons in arrays of kPages entries and answers questions about the
 * present page from one index, mCurrentPage. MainWindowType is a plain cast of that index, so the
 * order of the enum and the order of mPages have to agree. Other code reaches the window through
 * the static Instance.
 */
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
    // While no page is chosen this is -1 cast to the enum, so a caller that may come that early
    // has to allow for it.
    MainWindowType CurrentPage() const { return MainWindowType(mCurrentPage); }
    // The sign is tested first, as -1 turned into size_t would index far outside mPages. Until a
    // page is chosen the answer is therefore false for every name.
    bool IsPage(std::string_view name) const { return mCurrentPage >= 0 && mPages[size_t(mCurrentPage)]->name == name; }
    engine::Node* ButtonOf(std::string_view page) const;
    ScrollRectBase& Pager() const { return *m_ScrollView.scrollRectBase; }  // for the pages' own lists
    void CountCash(int64_t currentCash, int64_t targetCash);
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

    // The number isn't tested: it has to be from 0 to kPages - 1, and that page's node must
    // already be in mPages.
    MainWindowBase* PageAt(int page) const { return mPages[size_t(page)]->Get<MainWindowBase>(); }  // or null
    void TouchPage(int page, bool isAnim, bool forceSet = false);
    void SelectPage();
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

    engine::Bound<> m_Offset{*this, "Offset"}, m_TopResNode{*this, "TopResNode"}, m_Down{*this, "Down"};
    engine::Bound<ScrollRectBase> m_ScrollView{*this, "ScrollView"};
    engine::Bound<engine::GridLayoutGroup> m_Content{*this, "Content"};
    std::array<engine::Node*, kPages> mPages{};
    std::array<PageButton, kPages> mButtons;
    engine::Ref<TopResBar> mTopResBar;
    int mCurrentPage = -1;
};

}  // namespace VX
