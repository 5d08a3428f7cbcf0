/*
 * Shows one tab of quests at a time in a single content node, which is emptied and filled again
 * whenever a tab is switched on or Event_Quest_GetReward comes. OnTab remembers the tab, sorts its
 * quests, puts the boxes first and then adds a cell for each quest that IsListed lets through. The
 * quests are asked for again on each pass, so a refresh works on what questData holds by then.
 * Event_Quest_RedDot renews only the dots on the tabs.
 */
#include <algorithm>

#include "core/EventManager.h"
#include "data/Global.h"
#include "data/events/QuestEvents.h"
#include "engine/program/Log.h"
#include "engine/scene/Need.h"
#include "engine/widgets/Toggle.h"
#include "game/quests/QuestBox.h"
#include "game/quests/QuestMainItem.h"
#include "net/NetConst.h"
#include "ui/lists/AddCell.h"
#include "ui/screens/PopupBase.h"
#include "ui/widgets/RedDot.h"
#include "ui/widgets/ShowProgress.h"

namespace VX {

using engine::Bound, engine::Call;

namespace {

// Those that wait to be collected come first, collected ones last, and those of a state as the tables have it.
std::pair<std::ptrdiff_t, int> PlaceOf(const pb::Task& task) {
    // The place in this array is the first sort key: 0 for TASK_COMPLETE, 1 for TASK_CREATE, 2 for
    // TASK_COLLECT, and 3 for a state that is not in it. The sortId only decides within a state,
    // so {0, 40} comes before {1, 5}.
    static constexpr std::array kStates{pb::TASK_COMPLETE, pb::TASK_CREATE, pb::TASK_COLLECT};
    // Quests are sorted before IsListed drops the unknown ones, so the kind can be null here.
    const auto* kind = QuestMainItem::KindOf(task);
    return {std::ranges::find(kStates, task.state()) - kStates.begin(), kind ? kind->sortId() : 0};
}

bool IsListed(const pb::Task& quest) {
    const auto* kind = QuestMainItem::KindOf(quest);
    if (!kind) engine::Log::Error("error quest id is {}", quest.id());
    // Dropping quests without a kind here is what lets QuestMainItem::SetData read its table rows
    // unchecked.
    if (!kind || quest.hide() || kind->lv() > Global::playerData->Level) return false;
    return !(NetConst::isFestivitiesActivity && QuestMainItem::IsForVideos(Deed(kind->id())));
}

}  // namespace

// The player's daily, weekly and main quests, a tab each.
class QuestPopup : public PopupBase {
public:
    using PopupBase::PopupBase;
    void Awake() override { ShowOpenEffect(); }
    void Start() override;

private:
    struct Tab {
        engine::Toggle* toggle;
        QuestModuleType group;
        Record<pb::TaskPack> Quests() const { return Global::questData->GetQuestGroup(int(group)); }
    };
    void OnTab(const Tab& tab);
    void ShowList() { OnTab(*mCurToggle); }
    void AddBoxes(const Tab& tab);
    void ShowRedDots();

    Bound<engine::Toggle> m_ToggleDaily{*this, "ToggleDaily"}, m_ToggleWeekly{*this, "ToggleWeekly"},
        m_ToggleMain{*this, "ToggleMain"};
    Bound<> m_Content{*this, "Content"}, m_QuestMainItem{*this, "QuestMainItem"}, m_QuestBoxes{*this, "QuestBoxes"},
        m_QuestBox{*this, "QuestBox"}, m_Empty{*this, "Empty"};
    CloseButton m_CloseBtn{*this, "CloseBtn"};
    // This has to stay below the toggles: members are initialised in the order they are declared,
    // and the pointers are taken from the toggles here.
    const std::array<Tab, 3> mTabs{{{m_ToggleDaily.toggle, QuestModuleType::Daily},
                                    {m_ToggleWeekly.toggle, QuestModuleType::Weekly},
                                    {m_ToggleMain.toggle, QuestModuleType::Main}}};
    const Tab* mCurToggle = mTabs.data();
};

COMPONENT(QuestPopup);

void QuestPopup::Start() {
    EventManager::Listen(EventIds::Event_Quest_GetReward, Call<&QuestPopup::ShowList>(*this));
    EventManager::Listen(EventIds::Event_Quest_RedDot, Call<&QuestPopup::ShowRedDots>(*this));
    Global::questData->Tap2Reward = false;
    ShowRedDots();

    // The popup opens on the first tab that has red dots, or on the daily one if none has: counts
    // of 0, 2 and 1 open the weekly tab.
    const auto waits =
        std::ranges::find_if(mTabs, [](const Tab& tab) { return QuestData::GetRedDotNum(tab.Quests()) > 0; });
    const Tab& first = waits == mTabs.end() ? mTabs.front() : *waits;
    // The toggle is set before the handlers are added, so this cannot run OnTab as well; the call
    // at the end fills the list once.
    first.toggle->SetIsOn(true);
    for (const Tab& tab : mTabs) tab.toggle->onSwitchedOn += {*this, [this, &tab] { OnTab(tab); }};
    OnTab(first);
}

void QuestPopup::OnTab(const Tab& tab) {
    mCurToggle = &tab;
    auto quests = LIST(tab.Quests(), tasks);
    quests.Sort([](const pb::Task& a, const pb::Task& b) { return PlaceOf(a) < PlaceOf(b); });
    m_Content.node->DestroyChildren();
    AddBoxes(tab);
    // Shown until a quest gets through, so a tab whose quests are all filtered out counts as empty
    // too.
    m_Empty.node->SetActive(true);
    for (const auto& quest : quests) {
        if (!IsListed(*quest)) continue;
        AddCell<QuestMainItem>(*m_QuestMainItem.node, *m_Content.node).SetData(quest);
        m_Empty.node->SetActive(false);
    }
}

// Along the bar of the points that open them.
void QuestPopup::AddBoxes(const Tab& tab) {
    const auto quests = tab.Quests();
    const auto boxes = LIST(quests, taskboxes);
    if (boxes.Empty()) return;
    engine::Node& row = engine::Node::Copy(*m_QuestBoxes.node, *m_Content.node);
    row.SetActive(true);
    engine::Need<engine::Text>(row, "TextPoints").text = std::to_string(quests->activenum());
    auto& bar = engine::Need<engine::Slider>(row, "Bar");
    // At least 1, so that a maximum of 0 does not lead to a division by zero below.
    const float most = float(std::max(1, quests->maxaactivenum())), width = bar.node.transform.Size().x;
    ShowProgress(bar, quests->activenum(), quests->maxaactivenum());
    for (const auto& box : boxes) {
        auto& cell = AddCell<QuestBox>(*m_QuestBox.node, bar.node);
        cell.SetData(box);
        // Offsets count from the middle of the bar, from minus half its width to plus half. On a
        // bar 400 wide with a maximum of 100, a box at 25 points sits at 400 * (0.25 - 0.5) =
        // -100.
        cell.node.transform.anchoredPosition.x = width * (float(box->activenum()) / most - 0.5f);
    }
}

void QuestPopup::ShowRedDots() {
    for (const Tab& tab : mTabs) ShowRedDot(tab.toggle->node, QuestData::GetRedDotNum(tab.Quests()));
}

}  // namespace VX
