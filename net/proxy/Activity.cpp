// Activities with their rewards and ranks, rewarded ads, and the growth plan.
#include "core/EventManager.h"
#include "data/CfgData.h"
#include "data/PopupConst.h"
#include "net/Request.h"
#include "services/CoinAdjust.h"
#include "ui/UIManager.h"

namespace VX {
namespace {

constexpr int kRankScene = 3, kScoreRankAct = 2;

// Tells those who sent one kind of request how it went, also when no reply comes. Replies keep the order.
class Outcomes {
public:
    void Await(engine::Callback<bool> onOutcome) {
        if (!mPlayer) mWaiting.clear();  // the player before has gone
        mPlayer = Global::playerData.get();
        mWaiting.emplace(++mLast, std::move(onOutcome));
        CoroutineRunner::DelayCall(12, {*mPlayer, [this, request = mLast] { Tell(mWaiting.find(request), false); }});
    }
    void Arrived(bool success) {
        if (mPlayer) Tell(mWaiting.begin(), success);
    }

private:
    using Waiting = std::map<int, engine::Callback<bool>>;
    void Tell(Waiting::iterator request, bool success) {
        if (request != mWaiting.end()) mWaiting.extract(request).mapped()(success);
    }

    Waiting mWaiting;
    int mLast = 0;
    engine::Ref<PlayerData> mPlayer;
};

Outcomes lists, rewards;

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
    if (!IsFine(reply)) return lists.Arrived(false);
    const auto activities = Record<pb::PlayerActivity>(reply, reply->mutable_playeractivity());
    Global::playerData->InitActivityData(LIST(activities, activities));
    BroadcastActivities(reply->sceneid());
    CoroutineRunner::DelayCall(1, {*Global::playerData, [team = activities->lastteamid()] {
                                       if (team) NetProxy::ReqRankActReward(team);
                                   }});
    lists.Arrived(true);
}

void ResActivityRewardInfo(const Record<pb::STC_ACTIVITY_DRAW_AWARD_MSG>& reply) {
    const bool fine = IsFine(reply);
    if (fine) EventManager::Broadcast(EventIds::ActivityRewardPush, reply);
    rewards.Arrived(fine);
}

void ResRankActTeamNotify(const Record<pb::STC_RANK_ACT_TEAM_NOTIFY_MSG>& push) {
    if (IsFine(push)) Global::playerData->ActRankTeams = LIST(push, teams);
}

void ResRankActTeam(const Record<pb::STC_RANK_ACT_TEAM_MSG>& reply) {
    if (!EndsWait(reply)) return;
    Global::playerData->ActRankTeams = LIST(reply, teams);
    const auto activity = Global::playerData->GetFullActivityData(kScoreRankAct);
    if (!activity || activity->items().empty()) return;
    const bool begun = activity->items(0).value() >= CfgData::CfgActivity->Row(activity->id()).startValue();
    UIManager::ShowPopup(begun ? PopupConst::RankActPopup : PopupConst::RankActClockPopup);
}

void ResRankActReward(const Record<pb::STC_RANK_ACT_AWARD_MSG>& reply) {
    if (reply->errorcode() != pb::AWARD_COLLECTED) NetProxy::ResolveErrorCode(reply->errorcode());
    if (reply->errorcode() == pb::SUCCESS && reply->awards_size())
        UIManager::ShowPopup(PopupConst::CommonRewardPopup, LIST(reply, awards));
}

void BroadcastAds() {
    EventManager::Broadcast(EventIds::Event_Update_AdsData);
    EventManager::Broadcast(EventIds::RefreshAdsRed);
}

void ResAdvertisementData(const Record<pb::STC_ADVERTISEMENT_DATA_MSG>& reply) {
    if (!EndsWait(reply)) return;
    Global::playerData->SetAdsData(RECORD(reply, playeradvertisement));
    BroadcastAds();
    if (reply->sceneid() == 1) UIManager::ShowPopup(PopupConst::AdsPopup);
}

void ResAdvertisementReward(const Record<pb::STC_ADVERTISEMENT_AWARD_MSG>& reply) {
    if (!EndsWait(reply)) return;
    Global::playerData->UpdateAdsData(RECORD(reply, playeradvertisement));
    if (reply->has_item()) {
        static constexpr void (*kTrack[])() = {&CoinAdjust::TrackAdsRewardSpins, &CoinAdjust::TrackAdsRewardDiamonds,
                                               &CoinAdjust::TrackAdsRewardPetFood, &CoinAdjust::TrackAdsRewardCoins};
        const int type = CfgData::CfgAdvertisement->Row(reply->adid()).type();
        if (type >= 1 && type <= int(std::size(kTrack))) kTrack[type - 1]();
        UIManager::ShowPopup(PopupConst::CommonRewardPopup, OneItem(reply->item()));
    }
    BroadcastAds();
}

void ResStcGrowthPlanAward(const Record<pb::STC_GROWTH_PLAN_AWARD_MSG>& reply) {
    if (!EndsWait(reply)) return;
    for (const auto& plan : LIST(Global::playerData->PlayerGift, plans))
        LIST(plan, planitems).ReplaceById(reply->planitem());
    UIManager::ShowPopup(PopupConst::CommonRewardPopup, LIST(reply, items));
    EventManager::Broadcast(EventIds::RefreshBounty);
}

}  // namespace

void NetProxy::RegisterActivityEvent() {
    Register(ResActivityInfo);
    Register(ResActivityRewardInfo);
    Register(ResRankActTeamNotify);
    Register(ResRankActTeam);
    Register(ResRankActReward);
}

void NetProxy::RegisterAdsEvent() {
    Register(ResAdvertisementData);
    Register(ResAdvertisementReward);
}

void NetProxy::RegisterBountyEvent() { Register(ResStcGrowthPlanAward); }

void NetProxy::ReqActivityInfo(ActivityClientScene sceneId, engine::Callback<bool> onOutcome) {
    lists.Await(std::move(onOutcome));
    pb::CTS_QUERY_PLAYER_ACTIVITY_MSG request;
    request.set_sceneid(int(sceneId));
    Send(request);
}

void NetProxy::ReqActivityReward(int actItemId, engine::Callback<bool> onOutcome) {
    rewards.Await(std::move(onOutcome));
    pb::CTS_ACTIVITY_DRAW_AWARD_MSG request;
    request.set_activityitemid(actItemId);
    Send(request);
}

void NetProxy::ReqRankActTeam() {
    MaskManager::ShowNetWaiting();
    pb::CTS_RANK_ACT_TEAM_MSG request;
    request.set_sceneid(kRankScene);
    Send(request);
}

void NetProxy::ReqRankActReward(int64_t teamId) {
    pb::CTS_RANK_ACT_AWARD_MSG request;
    request.set_teamid(teamId);
    request.set_sceneid(kRankScene);
    Send(request);
}

void NetProxy::ReqAdvertisementData(int sceneId) {
    MaskManager::ShowNetWaiting();
    pb::CTS_ADVERTISEMENT_DATA_MSG request;
    request.set_sceneid(sceneId);
    Send(request);
}

void NetProxy::ReqAdvertisementReward(int adId, AdTicketUseType adsType) {
    MaskManager::ShowNetWaiting();
    pb::CTS_ADVERTISEMENT_AWARD_MSG request;
    request.set_adid(adId);
    request.set_watchtype(int(adsType));
    Send(request);
}

void NetProxy::ReqGrowthPlanAward(int planItemId, int awardType) {
    MaskManager::ShowNetWaiting();
    pb::CTS_GROWTH_PLAN_AWARD_MSG request;
    request.set_planitemid(planItemId);
    request.set_awardtype(awardType);
    Send(request);
}

}  // namespace VX
