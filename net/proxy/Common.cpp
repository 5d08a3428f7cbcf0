// The start of the server API, errors, and the messages that no topic owns.
#include "core/EventManager.h"
#include "data/CfgData.h"
#include "data/events/MainEvents.h"
#include "data/events/PlayerEvents.h"
#include "data/events/ProgramEvents.h"
#include "data/popups/CommonPopups.h"
#include "data/popups/SettingsPopups.h"
#include "data/popups/VillagePopups.h"
#include "engine/program/Log.h"
#include "net/NetConst.h"
#include "net/Request.h"
#include "protocol/MessageText.h"
#include "ui/boxes/Confirm.h"
#include "ui/boxes/ToastManager.h"
#include "ui/rewards/Suspense.h"

namespace VX {
namespace {

// The announcement that is still to come; a newer push replaces it.
engine::RoutineHandle showing;

// A push may come before or after the reply that it belongs to. What that opens or plays out tells first what has
// changed.
engine::Routine ShowOwned(const PlayerData&) {
    constexpr double kBefore = 0.5, kAfter = 1;  // seconds in which that begins
    constexpr double kRead = 3;                  // by then all is told but rewards, which the player closes
    // Reaches back half a second, so that a popup that came just before the push counts as
    // belonging to it. For a push at second 10, begin is 9.5.
    const double begin = engine::Time::now - kBefore;
    co_await engine::Seconds(kAfter);
    // Waiting masks and suspense hold the news back in any case. Beyond that, it comes as soon as
    // no popup opened since begin is left, or after begin + 3 if no reward popup is open. For a
    // push at second 10, the first look is at 11, and from 12.5 on only a reward popup can still
    // delay it by being open.
    co_await engine::Until([begin] {
        const bool isRead =
            engine::Time::now > begin + kRead && !UIManager::ContainsOpenPopup(PopupConst::CommonRewardPopup);
        return !MaskManager::IsWaiting() && !Suspense::Reigns() && (isRead || !UIManager::HasOpenPopupSince(begin));
    });
    EventManager::Broadcast(EventIds::ForceUpdateInfo);
}

// The items are stored at once; only telling of them is put off. Each push stops the routine
// before it and starts the wait anew, so a quick series ends in one broadcast that covers all of
// its changes.
void UpdateItemChange(const Record<pb::STC_BELONGINGS_CHANGE_MSG>& push) {
    Global::playerData->UpdateItem(push);
    showing.Stop();
    showing = CoroutineRunner::instance().StartRoutine(ShowOwned(*Global::playerData));
}

// The share data is updated even if the reply brings no awards; then only the popup is left out.
void ResShareAward(const Record<pb::STC_SHARE_AWARD_MSG>& reply) {
    if (!IsFine(reply)) return;
    Global::playerData->UpdateShareData(RECORD(reply, share));
    if (reply->awards_size()) UIManager::ShowPopup(PopupConst::CommonRewardPopup, LIST(reply, awards));
}

// An error leaves the popup open and changes nothing. Otherwise it closes at once, while the
// update event follows a second later.
void ResDebugCtrl(const Record<pb::STC_GM_COMMAND_MSG>& reply) {
    if (reply->errorcode()) return;
    engine::Log::Info("gm success");
    CoroutineRunner::DelayCall(1, {engine::Process(), [] { EventManager::Broadcast(EventIds::ForceUpdateInfo); }});
    UIManager::ClosePopup(PopupConst::GmPopup);
}

void STCAsstesVersion(const Record<pb::STC_HOT_ASSETS_MSG>& reply) {
    engine::Log::Info("mesId:{0} res:{1}", "StcHotAssets", MessageText(*reply));
}

struct Listener : engine::Object {
    // Runs on NetIsReconnect, in spite of its name: a new connection needs a new login. The
    // waiting mask is raised first, so it covers the time until then.
    void NetIsClosed() {
        MaskManager::ShowNetWaiting();
        NetProxy::ReqLogin();
    }
    // Asks for the award only if the sharing succeeded, share data is there and no festivity is
    // using the share.
    void OnShareResultHandler(bool shared) {
        if (!NetConst::isFestivitiesActivity && shared && Global::playerData->ShareData) NetProxy::ReqShareAward();
    }
};

}  // namespace

// Sets up the handlers and listeners of each topic. Call it once, since another call would
// register them all again.
void NetProxy::Init() {
    RegisterPlayerServices();
    RegisterLoginEvent();
    RegisterSyncEvent();
    RegisterSlotMachineEvent();
    RegisterFriendsEvent();
    RegisterCivilizationEvent();
    RegisterCardsEvent();
    RegisterTechEvent();
    RegisterActivityEvent();
    RegisterQuestEvent();
    RegisterShopEvent();
    RegisterPetEvent();
    RegisterMessagEvent();
    RegisterAdsEvent();
    RegisterRankEvent();
    RegisterMailEvent();
    RegisterDailySignEvent();
    RegisterChallengeTowerEvent();
    RegisterGiftEvent();
    RegisterBountyEvent();
    RegisterTechAdventureEvent();
    RegisterCarnivalEvent();
    RegisterLotteryEvent();
    RegisterRazurEvent();
    RegisterMysteryMinerEvent();
    RegisterGoldHoleEvent();
    RegisterGlobalGiftEvent();
    RegisterUnionNewEvent();
    RegisterUnionEvent();
    RegisterShaderEvent();
    RegisterLuckyEvent();
    RegisterFriendCards();
    RegisterProfile();
    RegisterCommon();
}

void NetProxy::RegisterCommon() {
    static Listener listener;
    Register(STCAsstesVersion);
    Register(UpdateItemChange);
    Register(ResDebugCtrl);
    Register(ResShareAward);
    EventManager::Listen(EventIds::NetIsReconnect, engine::Call<&Listener::NetIsClosed>(listener));
    EventManager::Listen(EventIds::SDK_Share_Result, engine::Call<&Listener::OnShareResultHandler>(listener));
}

// Tells whether a refusal contradicts what is known here, which means that the local data is
// behind the server's and needs a sync. Before login there is nothing to compare, so the answer is
// no.
bool IsOutdated(int errorCode) {
    const PlayerData& player = *Global::playerData;
    const auto isAffordable = [&](const auto& building) { return player.Coin >= building.upgradecoin(); };
    if (!player.isLogin) return false;
    switch (errorCode) {
        case pb::SUCCESS:
        case pb::FAILURE:
            return false;
        case pb::SPIN_LIMIT:
            // With 10 spins and a bet of 5 the refusal makes no sense here, so the data is
            // outdated. With 3 spins it agrees with what is known.
            return player.Spins() >= Global::betData->CurBet();
        case pb::BUILDING_UPGRADE_COIN_LIMIT:
            // The code doesn't say which building was meant, so a single affordable one is enough.
            // With 500 coins and prices of 400 and 900, the data counts as outdated.
            return bool(LIST(player.CivilizationData, bulidings).Find(isAffordable));
        default:
            // Other refusals can't be checked against local data, so each of them leads to a sync.
            return true;
    }
}

// The sync is requested first and doesn't hold up the message to the player. Too few coins for a
// building lead to a question, whose acceptance closes the building shop and goes to the slot
// machine; other codes get a toast.
void NetProxy::ResolveErrorCode(int code) {
    if (code == pb::SUCCESS) return;
    if (IsOutdated(code)) ReqGetSyncData();
    if (code != pb::BUILDING_UPGRADE_COIN_LIMIT) return ToastManager::ShowErrorCodeTips(code);
    Confirm(CfgData::GetText("jinbibuzu_tips"), {engine::Process(), [] {
                                                     UIManager::ClosePopup(PopupConst::BuildingShopPopup);
                                                     EventManager::Broadcast(EventIds::Event_SkipToAnywhere,
                                                                             {MainWindowType::SlotMachine});
                                                 }});
}

void NetProxy::ReqShareAward() { Send(pb::CTS_SHARE_AWARD_MSG()); }

// Reports a failed update as well, with finished set to false.
void NetProxy::CTSSendAsstesVersion(const std::string& assetsVersion, bool hotSuccess) {
    pb::CTS_HOT_ASSETS_MSG request;
    request.set_assetsversion(assetsVersion);
    request.set_finished(hotSuccess);
    Send(request);
}

}  // namespace VX
