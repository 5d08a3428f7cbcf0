// The player's own mines.
#include "core/EventManager.h"
#include "data/Mines.h"
#include "data/events/MineEvents.h"
#include "data/events/PlayerEvents.h"
#include "data/popups/CommonPopups.h"
#include "data/popups/MinePopups.h"
#include "net/Request.h"
#include "ui/screens/UIManager.h"

namespace VX {
namespace {

// Copies the whole mine into the slot that its id names. An id outside these three changes
// nothing, and neither does a call without a village, yet the callers go on to broadcast in both
// cases.
void StoreMine(const pb::MineObject& mine) {
    const auto& village = Global::playerData->CivilizationData;
    if (!village) return;
    // The mutable accessor creates playermine when the village has none yet, so the first mine to
    // arrive has a place.
    pb::PlayerMine& mines = *village->mutable_playermine();
    if (mine.id() == GoldHoleType::Gold) *mines.mutable_coinmine() = mine;
    if (mine.id() == GoldHoleType::Water) *mines.mutable_holywathermine() = mine;
    if (mine.id() == GoldHoleType::crystal) *mines.mutable_crystalmine() = mine;
}

void onStcPlayerMineQuery(const Record<pb::STC_PLAYER_MINE_QUERY_MSG>& reply) {
    if (!EndsWait(reply, QueryScene::OpenScreen)) return;
    // Without a village or without mines in the reply the old state stays. The shield is taken
    // over regardless.
    if (const auto& village = Global::playerData->CivilizationData; village && reply->has_playermine())
        *village->mutable_playermine() = reply->playermine();
    Global::playerData->UpdateShieldData(reply->shield());
    // The mines are stored by now, so the popup opens on fresh data. The two events go out for
    // every scene, not just for a refresh.
    if (reply->sceneid() == QueryScene::OpenScreen) Open(PopupConst::GoldHolePopup);
    EventManager::Broadcast(EventIds::RefreshGoldHole);
    EventManager::Broadcast(EventIds::Event_Mine_RedDot_Update);
}

void onStcGoldHoleUpgrade(const Record<pb::STC_GOLD_HOLE_UPGRADE_MSG>& reply) {
    if (!EndsWait(reply)) return;
    // Must precede the event, which carries only the id: a listener that looks up the mine finds
    // the upgraded one.
    StoreMine(reply->mine());
    EventManager::Broadcast(EventIds::GoldHoleUpgradeSuc, reply->mine().id());
}

void onStcGoldHoleCombine(const Record<pb::STC_GOLD_HOLE_COMBINE_MSG>& reply) {
    if (!EndsWait(reply)) return;
    StoreMine(reply->mine());
    EventManager::Broadcast(EventIds::GoldHoleCombineSuc);
    EventManager::Broadcast(EventIds::Event_Mine_RedDot_Update);
    UIManager::ShowPopup(PopupConst::CommonRewardPopup, LIST(reply, items));
}

void onStcGoldHoleCollect(const Record<pb::STC_GOLD_HOLE_COLLECT_MSG>& reply) {
    if (!EndsWait(reply)) return;
    StoreMine(reply->mine());
    // The reply brings a bare amount, so it is wrapped as one gold coin item for the popup. The
    // lambda captures the items by value because it runs when the popup closes, long after this
    // function has returned.
    const auto items = OneItem(pb::BELONG_GOLD_COIN, reply->coin());
    UIManager::ShowPopup(
        PopupConst::CommonRewardPopup, items,
        {*Global::playerData, [items] { EventManager::Broadcast(EventIds::GoldHoleCollectSuc, items); }});
    // Goes out at once, whereas GoldHoleCollectSuc waits for the popup to close.
    EventManager::Broadcast(EventIds::ForceUpdateInfo);
}

void onStcGradeDraws(const Record<pb::STC_MINE_TASK_COLLECT_AWARD_MSG>& reply) {
    if (!EndsWait(reply)) return;
    UIManager::ShowPopup(PopupConst::CommonRewardPopup, LIST(reply, items));
    // This takes the task pack of the reply, while OnMineTaskNotify passes a bare list of tasks to
    // the same name.
    Global::playerData->UpdateMineTask(RECORD(reply, taskpack));
    EventManager::Broadcast(EventIds::GoldHoleRefreshTask);
}

void OnMineTaskNotify(const Record<pb::STC_MINE_TASK_NOTIFY_MSG>& push) {
    if (!EndsWait(push)) return;
    Global::playerData->UpdateMineTask(LIST(push, tasks));
    EventManager::Broadcast(EventIds::Event_MineTask_Update);
}

void StcMineCollectDiamond(const Record<pb::STC_MINE_COLLECT_DIAMOND_MSG>& reply) {
    if (!EndsWait(reply)) return;
    // With nothing collected there is no popup and no event, but the delayed update below still
    // runs.
    if (reply->collectdiamond() > 0) {
        // Diamonds are kept on the coin mine alone. With 30 collected and 5 left, its count
        // becomes 5 and the popup shows 30. If the village or the mine is absent, just the count
        // is skipped and the reward is still shown.
        if (const auto mine = RECORD(RECORD(Global::playerData->CivilizationData, playermine), coinmine))
            mine->set_diamond(reply->leftdiamond());
        UIManager::ShowPopup(PopupConst::CommonRewardPopup, OneItem(pb::BELONG_DIAMOND, reply->collectdiamond()));
        EventManager::Broadcast(EventIds::MineCollectDiamond);
    }
    CoroutineRunner::DelayCall(0.4f, {*Global::playerData, [] { EventManager::Broadcast(EventIds::ForceUpdateInfo); }});
}

}  // namespace

void NetProxy::RegisterGoldHoleEvent() {
    Register(onStcPlayerMineQuery);
    Register(onStcGoldHoleUpgrade);
    Register(onStcGoldHoleCombine);
    Register(onStcGoldHoleCollect);
    Register(onStcGradeDraws);
    Register(OnMineTaskNotify);
    Register(StcMineCollectDiamond);
}

// The scene comes back in the reply, where OpenScreen makes onStcPlayerMineQuery open the popup.
void NetProxy::onPlayerMineQuery(int sceneId) {
    pb::CTS_PLAYER_MINE_QUERY_MSG request;
    request.set_sceneid(sceneId);
    Send(request, QueryScene::OpenScreen);
}

void NetProxy::GoldHoleLvUp(int mineId) {
    pb::CTS_GOLD_HOLE_UPGRADE_MSG request;
    request.set_mineid(mineId);
    Spend(request);
}

// The reply is handled by onStcGoldHoleCombine, which stores the changed mine and shows the items
// gained.
void NetProxy::GoldHoleExchange(int mineId, int count) {
    pb::CTS_GOLD_HOLE_COMBINE_MSG request;
    request.set_mineid(mineId);
    request.set_count(count);
    Spend(request);
}

void NetProxy::GoldHoleCollect() { SendAndWait(pb::CTS_GOLD_HOLE_COLLECT_MSG()); }

void NetProxy::GetGradeDraws(int taskId) {
    pb::CTS_MINE_TASK_COLLECT_AWARD_MSG request;
    request.set_taskid(taskId);
    // When it is unclear whether the claim went through, the quests are fetched again to show
    // where the task stands.
    SendAndWait(request).InDoubt(&ReqFreshQuests);
}

void NetProxy::ReqCollectDiamond() { SendAndWait(pb::CTS_MINE_COLLECT_DIAMOND_MSG()); }

}  // namespace VX
