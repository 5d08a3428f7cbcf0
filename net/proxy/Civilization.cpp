// The village's buildings and chapters, and the daily sign-in.
#include "core/EventManager.h"
#include "data/CfgData.h"
#include "data/FunctionOpenManager.h"
#include "data/PopupConst.h"
#include "net/Request.h"
#include "services/CoinAdjust.h"
#include "ui/UIManager.h"

namespace VX {
namespace {

constexpr int kCoins = 1, kBetLevel = 39, kBetGuide = 32;

void ResBuildingUpgrade(const Record<pb::STC_BUILDING_UPGRADE_MSG>& reply) {
    if (!EndsWait(reply)) return;
    PlayerData& player = *Global::playerData;
    player.UpdateSelfCivilizationData(RECORD(reply, civilization));
    player.UpdateCoin(reply->currentcoin());
    player.UpdateBuildingInfo(LIST(reply, building));
    CoinAdjust::TrackLevel(player.CivilizationData.get());
    EventManager::Broadcast(EventIds::Event_TopResBar_Update_Coin);
    EventManager::Broadcast(EventIds::Event_Building_Upgrade, LIST(reply, building));
    if (CfgData::GetParamInt(kBetLevel) == player.GetCiviUpdateLv() && !player.CheckGuideOver(kBetGuide)) {
        UIManager::ClosePopup(PopupConst::BuildingShopPopup);
        EventManager::Broadcast(EventIds::ShowBet1);
    }
    FunctionOpenManager::Refresh();
}

void ResOpenNextCivilization(const Record<pb::STC_OPEN_CIVILIZATION_MSG>& reply) {
    if (!EndsWait(reply)) return;
    Global::playerData->UpdateSelfCivilizationData(RECORD(reply, civilization));
    EventManager::Broadcast(EventIds::CardsGroupInfoUpdate);
    EventManager::Broadcast(EventIds::Event_Civilization_Changed);
    UIManager::ShowPopup(PopupConst::ChapterChoicePopup);
}

void ResBuildingRewardCollect(const Record<pb::STC_GET_BUILDING_COIN_MSG>& reply) {
    if (!IsFine(reply)) return;
    Global::playerData->UpdateBuildingRewardTime(reply->coindurationms());
    Global::playerData->UpdateCoin(reply->currentcoin());
    EventManager::Broadcast(EventIds::Event_TopResBar_Update_Coin);
    UIManager::ShowPopup(PopupConst::CommonRewardPopup, OneItem(kCoins, reply->coin()));
}

void ResBuildingFix(const Record<pb::STC_FIX_BUILDING_MSG>&) {}

void ResDailySignQuery(const Record<pb::STC_SIGN_QUERY_MSG>& reply) {
    if (!IsFine(reply)) return;
    if (reply->has_playersign()) Global::playerData->PlayerSign = RECORD(reply, playersign);
    UIManager::ShowPopup(PopupConst::DailySignPopup);
}

void ResDailySignReward(const Record<pb::STC_SIGN_DAY_REWARD_MSG>& reply) {
    if (reply->errorcode()) return;
    UIManager::ShowPopup(PopupConst::CommonRewardPopup, LIST(RECORD(reply, dayreward), items));
    if (const auto& sign = Global::playerData->PlayerSign) {
        sign->mutable_signroundprogress()->set_value(reply->progressvalue());
        for (const auto& day : LIST(RECORD(sign, signweek), dayrewards))
            if (day->id() == reply->dayreward().id()) day->set_state(pb::SIGNED);
    }
    EventManager::Broadcast(EventIds::RefreshDailySign);
}

}  // namespace

void NetProxy::RegisterCivilizationEvent() {
    Register(ResBuildingUpgrade);
    Register(ResOpenNextCivilization);
    Register(ResBuildingRewardCollect);
    Register(ResBuildingFix);
}

void NetProxy::RegisterDailySignEvent() {
    Register(ResDailySignQuery);
    Register(ResDailySignReward);
}

void NetProxy::ReqBuildingUpgrade(int buildingId) {
    MaskManager::ShowNetWaiting();
    pb::CTS_BUILDING_UPGRADE_MSG request;
    request.set_id(buildingId);
    Send(request);
}

void NetProxy::ReqOpenNextCivilization() {
    MaskManager::ShowNetWaiting();
    Send(pb::CTS_OPEN_CIVILIZATION_MSG());
}

void NetProxy::ReqBuildingRewardCollect() { Send(pb::CTS_GET_BUILDING_COIN_MSG()); }

void NetProxy::ReqBuildingFix(int buildingId) {
    pb::CTS_FIX_BUILDING_MSG request;
    request.set_id(buildingId);
    Send(request);
}

void NetProxy::ReqDailySignQuery() { Send(pb::CTS_SIGN_QUERY_MSG()); }

void NetProxy::ReqDailySignReward(int id) {
    pb::CTS_SIGN_DAY_REWARD_MSG request;
    request.set_id(id);
    Send(request);
}

}  // namespace VX
