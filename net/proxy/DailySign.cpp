/*
 * Fetches the daily sign-in, claims a day's reward and keeps the stored week in step with it. A
 * query stores the sign data and opens the popup; a claim shows the reward, then changes the
 * progress and the day's state in that same data before it broadcasts. A refresh broadcasts only
 * if it changed whether the player can sign.
 */
#include "core/EventManager.h"
#include "data/events/PlayerEvents.h"
#include "data/events/QuestEvents.h"
#include "data/popups/CommonPopups.h"
#include "data/popups/DailyPopups.h"
#include "net/Request.h"
#include "ui/screens/UIManager.h"

namespace VX {
namespace {

void ResDailySignQuery(const Record<pb::STC_SIGN_QUERY_MSG>& reply) {
    if (!IsFine(reply)) return;
    if (reply->has_playersign()) Global::playerData->PlayerSign = RECORD(reply, playersign);
    Open(PopupConst::DailySignPopup);
}

void ResDailySignReward(const Record<pb::STC_SIGN_DAY_REWARD_MSG>& reply) {
    if (!IsFineQuietly(reply)) return;
    UIManager::ShowPopup(PopupConst::CommonRewardPopup, LIST(RECORD(reply, dayreward), items));
    // Without stored sign data there is nothing to mark, yet the reward is still shown.
    if (const auto& sign = Global::playerData->PlayerSign) {
        sign->mutable_signroundprogress()->set_value(reply->progressvalue());
        // The reply names only the claimed day, so it is looked up by id.
        for (const auto& day : LIST(RECORD(sign, signweek), dayrewards))
            if (day->id() == reply->dayreward().id()) day->set_state(pb::SIGNED);
    }
    EventManager::Broadcast(EventIds::RefreshDailySign);
}

struct Listener : engine::Object {
    void OnRefreshed(const PlayerBefore& before) {  // maybe at midnight
        if (Global::playerData->CanSign() != before.hadDailyGift) EventManager::Broadcast(EventIds::RefreshDailySign);
    }
};

}  // namespace

void NetProxy::RegisterDailySignEvent() {
    static Listener listener;
    Register(ResDailySignQuery);
    Register(ResDailySignReward);
    EventManager::Listen(EventIds::PlayerRefreshed, engine::Call<&Listener::OnRefreshed>(listener));
}

void NetProxy::ReqDailySignQuery() { Send(pb::CTS_SIGN_QUERY_MSG()); }

void NetProxy::ReqDailySignReward(int id) {
    pb::CTS_SIGN_DAY_REWARD_MSG request;
    request.set_id(id);
    Send(request);
}

}  // namespace VX
