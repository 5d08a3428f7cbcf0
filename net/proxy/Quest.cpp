/*
 * Keeps the quests in Global::questData in step with the server and claims the rewards of quests
 * and boxes. One message fetches the whole set in two ways: ReqGetQuestData is awaited and ends in
 * an open popup, while ReqFreshQuests refreshes quietly. Handlers store what came before they
 * broadcast, so that listeners read the new state. The claims also name ReqFreshQuests as what to
 * do when their outcome is in doubt.
 */
#include "core/EventManager.h"
#include "data/events/MineEvents.h"
#include "data/events/QuestEvents.h"
#include "data/popups/CommonPopups.h"
#include "data/popups/QuestPopups.h"
#include "engine/program/Log.h"
#include "net/Request.h"
#include "protocol/MessageText.h"
#include "ui/screens/UIManager.h"

namespace VX {
namespace {

void ResGetQuestData(const Record<pb::STC_TASK_GET_DATA_MSG>& reply) {
    if (!EndsWait(reply)) return;
    engine::Log::Info("{}", MessageText(*reply));
    Global::questData->InitQuest(RECORD(reply, playertask));
    // ReqGetQuestData attaches a failure handler, though an empty one, and that makes its reply
    // count as awaited. The popup then opens on the data just stored, and the events are left out.
    // After ReqFreshQuests only the events go out.
    if (IsAwaited()) return Open(PopupConst::QuestPopup);  // by the player
    EventManager::Broadcast(EventIds::Event_Quest_GetReward);
    EventManager::Broadcast(EventIds::Event_MineTask_Update);
}

void OnQuestChangeNotify(const Record<pb::STC_TASK_NOTIFY_MSG>& push) {
    if (!IsFine(push)) return;
    // The push goes to UpdateQuest and not to InitQuest, which takes the whole set.
    Global::questData->UpdateQuest(LIST(push, tasks));
    EventManager::Broadcast(EventIds::Event_Quest_GetReward);
}

void ResQuestReward(const Record<pb::STC_TASK_COLLECT_AWARD_MSG>& reply) {
    if (!EndsWait(reply)) return;
    // The quests are updated before the reward is shown, so what lies under the popup no longer
    // offers it.
    Global::questData->UpdateQuestGroup(RECORD(reply, taskpack));
    EventManager::Broadcast(EventIds::Event_Quest_GetReward);
    UIManager::ShowPopup(PopupConst::CommonRewardPopup, LIST(reply, items));
}

void ResQuestBoxReward(const Record<pb::STC_TASK_BOX_COLLECT_AWARD_MSG>& reply) {
    if (!EndsWait(reply)) return;
    Global::questData->UpdateQuestBox(RECORD(reply, taskbox));
    EventManager::Broadcast(EventIds::Event_Quest_GetReward);
    UIManager::ShowPopup(PopupConst::CommonRewardPopup, LIST(reply, items));
}

// The quest's new state comes with a push.
void ResWatchAds(const Record<pb::STC_TASK_WATCH_ADS_MSG>& reply) { EndsWait(reply); }

}  // namespace

void NetProxy::RegisterQuestEvent() {
    Register(ResGetQuestData);
    Register(OnQuestChangeNotify);
    Register(ResQuestReward);
    Register(ResQuestBoxReward);
    Register(ResWatchAds);
}

void NetProxy::ReqGetQuestData() {
    SendAndWait(pb::CTS_TASK_GET_DATA_MSG()).OnFailure([] {});  // awaited, unlike the next
}

void NetProxy::ReqFreshQuests() { Send(pb::CTS_TASK_GET_DATA_MSG()); }

void NetProxy::ReqQuestReward(int taskId) {
    pb::CTS_TASK_COLLECT_AWARD_MSG request;
    request.set_taskid(taskId);
    // The server may have paid the reward even though its reply was lost. Asking for the quests
    // again shows which it was, without claiming twice.
    SendAndWait(request).InDoubt(&ReqFreshQuests);
}

void NetProxy::ReqQuestBoxReward(int boxId) {
    pb::CTS_TASK_BOX_COLLECT_AWARD_MSG request;
    request.set_boxid(boxId);
    SendAndWait(request).InDoubt(&ReqFreshQuests);
}

void NetProxy::ReqWatchAds(int id) {
    pb::CTS_TASK_WATCH_ADS_MSG request;
    request.set_taskid(id);
    SendAndWait(request);
}

}  // namespace VX
