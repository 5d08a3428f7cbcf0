/*
 * Shows one activity box by its points and state, and takes a tap for its reward only while that
 * state is TASK_COMPLETE.
 */
#include "game/quests/QuestBox.h"

#include "net/NetProxy.h"

namespace VX {

COMPONENT(QuestBox);

void QuestBox::Start() {
    mButton.onClick += {*this, [this] { NetProxy::ReqQuestBoxReward(mBox->id()); }};
}

void QuestBox::SetData(const Record<pb::TaskBox>& box) {
    mBox = box;
    m_TextPoints.text->text = std::to_string(box->activenum());
    m_ImgDone.node->SetActive(box->state() == pb::TASK_COLLECT);
    const bool isReady = box->state() == pb::TASK_COMPLETE;
    m_Ready.node->SetActive(isReady);
    mButton.interactable = isReady;
}

}  // namespace VX
