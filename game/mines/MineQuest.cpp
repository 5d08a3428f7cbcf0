/*
 * Shows the current mine quest with its progress, and lets the player claim its reward, preview it
 * or go and work on it. Start and two events lead to UpDateTaskData, which redraws everything from
 * the task held in the player data. The box and the text each have a click handler that asks for
 * the reward when the quest is done; they differ when it is not.
 */
#include "core/EventManager.h"
#include "core/Tool.h"
#include "data/CfgData.h"
#include "data/Global.h"
#include "data/events/MineEvents.h"
#include "data/tables/ActivityTables.h"
#include "engine/motion/Animation.h"
#include "net/NetProxy.h"
#include "ui/boxes/Tip.h"
#include "ui/effects/EffectUtils.h"
#include "ui/lists/AddCell.h"
#include "ui/rewards/RewardItem.h"
#include "ui/widgets/ExButton.h"

namespace VX {

using engine::Bound, engine::Call;

// On the player's mines: the quest that is to be done there, and its box.
class MineQuest : public engine::Component {
public:
    using Component::Component;
    void Start() override;

private:
    static const Record<pb::Task>& Task() { return Global::playerData->MineTask; }
    // Reads through the record, so callers must first make sure that there is a task.
    static bool IsDone() { return Task()->value() >= Task()->maxvalue(); }

    void UpDateTaskData();
    void GradeDraws();
    void DoQuest();
    void ShowPreview(const Record<pb::Item>& item);

    Bound<> m_GradeDraw{*this, "GradeDraw"}, m_GlowNode{*this, "GlowNode"}, m_TaskBoxTip{*this, "TaskBoxTip"},
        mRewardItem{*this, "RewardItem"};
    Bound<engine::Text, ExButton> m_GradeDrawText{*this, "GradeDrawText"};
    Bound<ExButton, engine::Animation> m_ImgRewardBox{*this, "ImgRewardBox"};
    Tip m_TaskImgTip{*this, "TaskImgTip"};
    Bound<ExButton> m_BtnUpgrade{*this, "BtnUpgrade"};
    // Null until the first preview; after that the same cell is filled again.
    RewardItem* mPreviewItem = nullptr;
};

COMPONENT(MineQuest);

void MineQuest::Start() {
    m_ImgRewardBox.exButton->onClick += Call<&MineQuest::GradeDraws>(*this);
    m_GradeDrawText.exButton->onClick += Call<&MineQuest::DoQuest>(*this);
    EventManager::Listen(EventIds::GoldHoleRefreshTask, Call<&MineQuest::UpDateTaskData>(*this));
    EventManager::Listen(EventIds::Event_MineTask_Update, Call<&MineQuest::UpDateTaskData>(*this));
    UpDateTaskData();
}

void MineQuest::UpDateTaskData() {
    m_TaskImgTip.node->SetActive(false);  // it may be another one now
    // Once none follows, the server leaves a claimed one.
    const bool isOpen = Task() && Task()->state() != pb::TASK_COLLECT;
    m_GradeDraw.node->SetActive(isOpen);
    // Everything below reads the task, so an absent one must not get past here.
    if (!isOpen) return;
    // Two steps lead to the wording: the task's id finds its detail row, and that names the row
    // with the text. The detail row's own number is put into it.
    const CfgTaskDetailItem& detail = CfgData::CfgTaskDetail->Row(Task()->id());
    const std::string task =
        CfgData::GetText(CfgData::CfgTask->Row(detail.taskDetailId()).taskDesc(), detail.taskValueN());
    // At 3 of 5 the 3 is coloured; at 5 of 5 the line is plain. The format is picked at run time,
    // so fmt::runtime is needed in place of its compile-time check.
    m_GradeDrawText.text->text =
        fmt::format(fmt::runtime(IsDone() ? "{} ({}/{})" : "{} (<color=#FF5B45>{}</color>/{})"), task, Task()->value(),
                    Task()->maxvalue());
    m_GlowNode.node->SetActive(IsDone());
    EffectUtils::SetPlaying(*m_ImgRewardBox.animation, IsDone());
}

void MineQuest::GradeDraws() {
    if (!Task()) return;
    if (IsDone()) return NetProxy::GetGradeDraws(Task()->id());
    // Of several rewards the first one alone is previewed.
    if (const auto first = LIST(Task(), items)[0]) ShowPreview(first);
}

void MineQuest::DoQuest() {
    if (!Task()) return;
    // An unfinished quest acts as a click on the upgrade button, so it runs whatever handlers are
    // attached there; GoldHolePopup attaches OpenUpgrade.
    IsDone() ? NetProxy::GetGradeDraws(Task()->id()) : m_BtnUpgrade.exButton->onClick();
}

void MineQuest::ShowPreview(const Record<pb::Item>& item) {
    // The cell is made on first use and kept, so repeated clicks do not pile up cells in the tip.
    if (!mPreviewItem) {
        mPreviewItem = &AddCell<RewardItem>(*mRewardItem.node, *m_TaskBoxTip.node);
        Tool::ResetLocalTrans(mPreviewItem->node);
    }
    mPreviewItem->SetData(item, true, false);
    m_TaskImgTip.node->SetActive(true);
}

}  // namespace VX
