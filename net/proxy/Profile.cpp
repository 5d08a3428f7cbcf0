// The player's profile, guide steps, lucky events, and other small requests.
#include "core/EventManager.h"
#include "data/PopupConst.h"
#include "net/Request.h"
#include "services/CoinAdjust.h"
#include "ui/UIManager.h"

namespace VX {
namespace {

constexpr int kCoins = 1;

Pending luckyEvent;

void ResAskForOfflineReward(const Record<pb::STC_OFFLINE_QUERY_AWARD_MSG>& reply) {
    if (!IsFine(reply) || (reply->candraw() && reply->coin() > 0)) return;
    Global::playerData->CheckCardGroupReward();
}

void ResGetOfflineReward(const Record<pb::STC_OFFLINE_DRAW_AWARD_MSG>& reply) {
    if (!IsFine(reply)) return;
    Global::playerData->UpdateCoin(reply->currentcoin());
    EventManager::Broadcast(EventIds::Event_TopResBar_Update_Coin);
}

void ResChangeName(const Record<pb::STC_MODIFY_PLAYER_INFOMATION_MSG>& reply) {
    if (!EndsWait(reply)) return;
    Global::playerData->UpdatePlayerName(reply->playername());
    UIManager::ClosePopup(PopupConst::ChangePlayerNamePopup);
}

void ResAddVipCoinTime(const Record<pb::STC_ADD_VIP_COIN_TIME_MSG>& reply) {
    enum { kVideo = 1, kDiamonds };
    if (!IsFine(reply)) return;
    if (const auto& village = Global::playerData->CivilizationData) {
        village->set_speedvipcoin(reply->speedvipcoin());
        village->set_vipcoincdtimems(reply->vipcoincdtimems());
        village->set_watchadtimes(reply->watchadtimes());
    }
    if (reply->type() == kDiamonds) {
        Global::playerData->UpdateDiamond(reply->currentdiamond());
        EventManager::Broadcast(EventIds::Event_TopResBar_Update_Diamond);
    }
    if (reply->type() == kVideo) CoinAdjust::TrackAdsProduceSpeed();
    EventManager::Broadcast(EventIds::AddVipCoin, reply);
}

void ResQueryCivi(const Record<pb::STC_QUERY_OWN_CIVILIZATION_MSG>& reply) {
    if (!EndsWait(reply)) return;
    Global::playerData->UpdateSelfCivilizationData(RECORD(reply, civilization));
    UIManager::ShowPopup(PopupConst::GoldProductPopup);
}

void EndLuckyEvent() {
    Global::playerData->IsOverRandomEvent = false;
    SpinComplete();
    EventManager::Broadcast(EventIds::ForceUpdateInfo);
}

void ResChoiceEvent(const Record<pb::STC_RANDOM_EVENT_MSG>& reply) {
    const bool fine = reply->errorcode() == pb::SUCCESS, coins = reply->item().id() == kCoins;
    if (fine && !coins && reply->has_civilization())
        Global::playerData->UpdateSelfCivilizationData(RECORD(reply, civilization));
    if (!luckyEvent.Arrived()) return;  // too late: the spin has ended
    if (!fine) return EndLuckyEvent();
    UIManager::ShowPopup(PopupConst::RewardEffectPopup, coins ? RewardEffectType::Coin : RewardEffectType::Leaf);
    CoroutineRunner::DelayCall(1, {*Global::playerData, EndLuckyEvent});
}

void ResQueryPlayerInfo(const Record<pb::STC_QUERY_PLAYER_INFO_MSG>& reply) {
    if (reply->errorcode() == pb::SUCCESS && reply->has_player())
        UIManager::ShowPopup(PopupConst::FriendInfoPopup, RECORD(reply, player));
}

void ResSaveGuide(const Record<pb::STC_GUIDE_UPDATE_MSG>&) {}
void ResLangSetting(const Record<pb::STC_RESET_LANGUAGE_MSG>&) {}

void ResSetHeadImage(const Record<pb::STC_SET_HEAD_IMAGE_MSG>& reply) {
    if (reply->errorcode()) return;
    Global::playerData->UpdateHeadImg(RECORD(reply, headimage));
    EventManager::Broadcast(EventIds::RefreshHeadIcon);
}

void ResStcDeleteAdCard(const Record<pb::STC_DELETE_AD_CARD_MSG>& reply) {
    if (reply->errorcode()) return;
    Global::playerData->UpdateAdCard(reply->currentvalue());
    std::exchange(Global::playerData->AdCardUseBack, {})(AdTicketUseType::UseTicket);
}

struct Listener : engine::Object {
    void OnPlayerLevelUp() {
        NetProxy::ReqShopQuery(pb::SHOP_UNDINE);
        NetProxy::ReqRazurQuery(2);
    }
};

}  // namespace

void NetProxy::RegisterProfile() {
    static Listener listener;
    Register(ResAskForOfflineReward);
    Register(ResGetOfflineReward);
    Register(ResChangeName);
    Register(ResAddVipCoinTime);
    Register(ResQueryCivi);
    Register(ResSaveGuide);
    Register(ResChoiceEvent);
    Register(ResQueryPlayerInfo);
    Register(ResLangSetting);
    Register(ResSetHeadImage);
    Register(ResStcDeleteAdCard);
    EventManager::Listen(EventIds::Player_LevelUp, engine::Call<&Listener::OnPlayerLevelUp>(listener));
}

void NetProxy::Ask4OfflineReward() { Send(pb::CTS_OFFLINE_QUERY_AWARD_MSG()); }

void NetProxy::ReqChangeName(const std::string& name) {
    MaskManager::ShowNetWaiting();
    pb::CTS_MODIFY_PLAYER_INFOMATION_MSG request;
    request.set_playername(name);
    Send(request);
}

void NetProxy::ReqSaveGuide(int key) {
    pb::GuideValue done;
    done.set_id(key);
    done.set_value(1);
    Global::playerData->GuideValues.Add(done);
    CoinAdjust::TrackGuide(key);
    pb::CTS_GUIDE_UPDATE_MSG request;
    request.set_id(key);
    request.set_value(1);
    Send(request);
}

void NetProxy::ReqChoiceEvent(int itemId) {
    luckyEvent.Await(EndLuckyEvent);
    pb::CTS_RANDOM_EVENT_MSG request;
    request.set_itemid(itemId);
    Send(request);
}

void NetProxy::ReqGetPlayerInfo(int64_t id) {
    pb::CTS_QUERY_PLAYER_INFO_MSG request;
    request.set_playerid(id);
    Send(request);
}

void NetProxy::ReqLangSetting(pb::LanguageType languageType) {
    pb::CTS_RESET_LANGUAGE_MSG request;
    request.set_languagetype(languageType);
    Send(request);
}

void NetProxy::ReqSetHeadImage(const pb::HeadImage& image) {
    pb::CTS_SET_HEAD_IMAGE_MSG request;
    request.set_type(image.type());
    request.set_headurl(image.headurl());
    Send(request);
}

void NetProxy::ReqCostAdCard(int ticketNum, ModuleId moduleId, int adid) {
    pb::CTS_DELETE_AD_CARD_MSG request;
    request.set_count(ticketNum);
    request.set_adid(adid);
    request.set_sceneid(int(moduleId));
    Send(request);
}

void NetProxy::ReqShopQuery(pb::ShopItemType itemType) {
    Global::playerData->ShopItemType = itemType;
    Send(pb::CTS_SHOP_QUERY_MSG());
}

void NetProxy::ReqRazurQuery(int sceneId) {
    MaskManager::ShowNetWaiting();
    pb::CTS_RAZUR_QUERY_MSG request;
    request.set_sceneid(sceneId);
    Send(request);
}

void NetProxy::GetOfflineReward(OfflineRewardType type) {
    pb::CTS_OFFLINE_DRAW_AWARD_MSG request;
    request.set_type(int(type));
    Send(request);
}

void NetProxy::ReqMyCivi() {
    MaskManager::ShowNetWaiting();
    Send(pb::CTS_QUERY_OWN_CIVILIZATION_MSG());
}

void NetProxy::ReqPromoteGoin(int type) {
    pb::CTS_ADD_VIP_COIN_TIME_MSG request;
    request.set_type(type);
    Send(request);
}

}  // namespace VX
