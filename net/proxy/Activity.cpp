// Activities with their rewards and ranks.
#include <climits>

#include "core/EventManager.h"
#include "data/ActivityType.h"
#include "data/CfgData.h"
#include "data/events/ActivityEvents.h"
#include "data/popups/CommonPopups.h"
#include "data/popups/ShopPopups.h"
#include "data/tables/ActivityTables.h"
#include "net/Request.h"
#include "ui/players/ShowPlace.h"
#include "ui/screens/UIManager.h"

namespace VX {
namespace {

constexpr int kRankScene = 3;

// The scene is the one sent by ReqActivityInfo and repeated in the reply, so it picks the
// listeners that asked. None and unknown scenes update the model without an event.
void BroadcastActivities(int sceneId) {
    switch (ActivityClientScene(sceneId)) {
        case ActivityClientScene::ReqInitAllActData:
            return EventManager::Broadcast(EventIds::ActivityDataInit, false);
        case ActivityClientScene::UpdateAccumulationActData:
            return EventManager::Broadcast(EventIds::ActivityDataUpdate, true);
        case ActivityClientScene::UpdateScoreRankActData:
            return EventManager::Broadcast(EventIds::ActivityScoreRankDataUpdate, true);
        case ActivityClientScene::ActivityTimerCheck:
            return EventManager::Broadcast(EventIds::ActivityTimerUpdate, true);
        default:
            return;
    }
}

void ResActivityInfo(const Record<pb::STC_QUERY_PLAYER_ACTIVITY_MSG>& reply) {
    if (!IsFine(reply)) return;
    const auto activities = Record<pb::PlayerActivity>(reply, reply->mutable_playeractivity());
    Global::playerData->InitActivityData(LIST(activities, activities));
    BroadcastActivities(reply->sceneid());
    // A last team other than 0 has its award claimed one second after the activities were applied.
    // This happens on each such reply, so the same team may be claimed repeatedly;
    // ResRankActReward keeps quiet about that.
    CoroutineRunner::DelayCall(1, {*Global::playerData, [team = activities->lastteamid()] {
                                       if (team) NetProxy::ReqRankActReward(team);
                                   }});
}

void ResActivityRewardInfo(const Record<pb::STC_ACTIVITY_DRAW_AWARD_MSG>& reply) {
    if (!IsFine(reply)) return;
    EventManager::Broadcast(EventIds::ActivityRewardPush, reply);
    // The asker is told only after this handler, by TellAsker, and then deals with the reward
    // itself. A claim sent without a callback counts as not awaited too, and gets the popup here.
    if (IsAwaited()) return;
    // Whoever claimed it has closed or given up.
    NetProxy::ReqActivityInfo(ActivityClientScene::ReqInitAllActData);
    if (reply->awards_size()) UIManager::ShowPopup(PopupConst::CommonRewardPopup, LIST(reply, awards));
}

template <class Message>
void StoreTeams(const Record<Message>& message) {  // which may have their members in any order
    // Members without a place sort behind all others: ranks 2, none, 1 become 1, 2, none.
    const auto placeOf = [](const pb::RankMember& member) { return IsPlaced(member.rank()) ? member.rank() : INT_MAX; };
    for (const auto& team : LIST(message, teams))
        LIST(team, members).Sort([=](const auto& a, const auto& b) { return placeOf(a) < placeOf(b); });
    Global::playerData->ActRankTeams = LIST(message, teams);
}

// The server sends this unasked, so there is no mask to close and no screen to open; screens that
// are already up refresh by the event.
void ResRankActTeamNotify(const Record<pb::STC_RANK_ACT_TEAM_NOTIFY_MSG>& push) {
    if (!IsFine(push)) return;
    StoreTeams(push);
    EventManager::Broadcast(EventIds::ActivityScoreRankDataUpdate, true);
}

void ResRankActTeam(const Record<pb::STC_RANK_ACT_TEAM_MSG>& reply) {
    // The mask goes first, also on a refusal, or it would stay up until its time runs out.
    if (!EndsWait(reply)) return;
    StoreTeams(reply);
    const auto activity = Global::playerData->GetFullActivityData(ActivityType::ScoreRankAct);
    // Teams are stored even when the activity is missing or has no items, but then no popup opens.
    if (!activity || activity->items().empty()) return;
    // The first item's value decides: with a start value of 100, 99 opens the clock and 100 the
    // ranking.
    const bool begun = activity->items(0).value() >= CfgData::CfgActivity->Row(activity->id()).startValue();
    Open(begun ? PopupConst::RankActPopup : PopupConst::RankActClockPopup);
}

void ResRankActReward(const Record<pb::STC_RANK_ACT_AWARD_MSG>& reply) {
    // IsFine would show an award already collected as an error and ask for fresh data. Here that
    // code passes silently, and the popup below needs both success and at least one award.
    if (reply->errorcode() != pb::AWARD_COLLECTED) NetProxy::ResolveErrorCode(reply->errorcode());
    if (reply->errorcode() == pb::SUCCESS && reply->awards_size())
        UIManager::ShowPopup(PopupConst::CommonRewardPopup, LIST(reply, awards));
}

}  // namespace

// The parameter of each handler tells Register which message it is for, so a new message needs
// only its handler and a line here.
void NetProxy::RegisterActivityEvent() {
    Register(ResActivityInfo);
    Register(ResActivityRewardInfo);
    Register(ResRankActTeamNotify);
    Register(ResRankActTeam);
    Register(ResRankActReward);
}

void NetProxy::ReqActivityInfo(ActivityClientScene sceneId, engine::Callback<Outcome> onOutcome) {
    pb::CTS_QUERY_PLAYER_ACTIVITY_MSG request;
    request.set_sceneid(int(sceneId));
    Send(request).Then(std::move(onOutcome));
}

void NetProxy::ReqActivityReward(int actItemId, engine::Callback<Outcome> onOutcome) {
    pb::CTS_ACTIVITY_DRAW_AWARD_MSG request;
    request.set_activityitemid(actItemId);
    // If the same claim is still waiting, the new caller takes its place, the earlier one hears
    // NoAnswer and nothing is sent twice. A claim that was given up isn't taken over, but sent
    // again. The callback goes in by const reference, so it is still there for Then.
    if (Asked().TakeOver(FrameOf(request), onOutcome)) return;
    Send(request).Then(std::move(onOutcome));
}

void NetProxy::ReqRankActTeam() {
    pb::CTS_RANK_ACT_TEAM_MSG request;
    request.set_sceneid(kRankScene);
    // The mask is named after the topic that request and reply share, which is how ResRankActTeam
    // closes the right one.
    SendAndWait(request);
}

void NetProxy::ReqRankActReward(int64_t teamId) {
    pb::CTS_RANK_ACT_AWARD_MSG request;
    request.set_teamid(teamId);
    request.set_sceneid(kRankScene);
    Send(request);
}

}  // namespace VX
