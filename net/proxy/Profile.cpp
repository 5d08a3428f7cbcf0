// The player's profile, guide steps, the village's coins, and other small requests.
#include "core/EventManager.h"
#include "data/PerLogin.h"
#include "data/events/MainEvents.h"
#include "data/events/PlayerEvents.h"
#include "data/events/VillageEvents.h"
#include "data/popups/FriendPopups.h"
#include "data/popups/ProfilePopups.h"
#include "data/popups/VillagePopups.h"
#include "net/Request.h"
#include "services/CoinAdjust.h"
#include "ui/screens/ScreenIsFree.h"
#include "ui/screens/SwipeManager.h"
#include "ui/screens/UIManager.h"

namespace VX {
namespace {

// The head picture that the server knows of, since the player has chosen another.
PerLogin<Record<pb::HeadImage>> saved;

void ResAskForOfflineReward(const Record<pb::STC_OFFLINE_QUERY_AWARD_MSG>& reply) {
    // The card group reward is looked at only when no offline coins are to be drawn. With candraw
    // set and 500 coins this returns; with candraw set and 0 coins, or without candraw, it goes
    // on. An error returns as well.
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
    // The popup closes only when the name was accepted, so after a refusal the player can try
    // another one at once.
    UIManager::ClosePopup(PopupConst::ChangePlayerNamePopup);
}

void ResAddVipCoinTime(const Record<pb::STC_ADD_VIP_COIN_TIME_MSG>& reply) {
    // These are the values of the reply's type, so kDiamonds is 2.
    enum { kVideo = 1, kDiamonds };
    if (!EndsWait(reply)) return;
    // The village may not have been loaded yet. Its three fields are then passed over, while the
    // payment and the event are still dealt with.
    if (const auto& village = Global::playerData->CivilizationData) {
        village->set_speedvipcoin(reply->speedvipcoin());
        village->set_vipcoincdtimems(reply->vipcoincdtimems());
        village->set_watchadtimes(reply->watchadtimes());
    }
    // The diamonds in the reply are used only when diamonds were the price. For a video they are
    // left alone, and the view is tracked instead.
    if (reply->type() == kDiamonds) {
        Global::playerData->UpdateDiamond(reply->currentdiamond());
        EventManager::Broadcast(EventIds::Event_TopResBar_Update_Diamond);
    }
    if (reply->type() == kVideo) CoinAdjust::TrackAdsProduceSpeed();
    EventManager::Broadcast(EventIds::AddVipCoin, reply);
}

// Kept so that ResQueryCivi can tell whether an earlier popup is still waiting or open.
engine::RoutineHandle villageCoins;

// They come unasked, also while much else greets the player: they wait for their turn, and lie there once.
engine::Routine ShowVillageCoins(const PlayerData&) {
    co_await NothingElseComes();
    Open(PopupConst::GoldProductPopup);
    // The routine lives on until the popup is closed. Ending it earlier would let the next reply
    // start another one while the popup is still there.
    co_await engine::Until([] { return !UIManager::ContainsOpenPopup(PopupConst::GoldProductPopup); });
}

void ResQueryCivi(const Record<pb::STC_QUERY_OWN_CIVILIZATION_MSG>& reply) {
    if (!EndsWait(reply)) return;
    Global::playerData->UpdateSelfCivilizationData(RECORD(reply, civilization));
    EventManager::Broadcast(EventIds::RefreshVipCoin);
    // Each reply stores its data above, but only one routine runs at a time. If two replies come
    // while the first is waiting for its turn, the popup opens once, after both were stored.
    if (!villageCoins.Running())
        villageCoins = CoroutineRunner::instance().StartRoutine(ShowVillageCoins(*Global::playerData));
}

void ResQueryPlayerInfo(const Record<pb::STC_QUERY_PLAYER_INFO_MSG>& reply) {
    if (reply->errorcode() == pb::SUCCESS && reply->has_player())
        Open(PopupConst::FriendInfoPopup, RECORD(reply, player));
}

// There is nothing left to do: ReqSaveGuide has stored the step before it was sent.
void ResSaveGuide(const Record<pb::STC_GUIDE_UPDATE_MSG>&) {}
void ResLangSetting(const Record<pb::STC_RESET_LANGUAGE_MSG>&) {}

void ResSetHeadImage(const Record<pb::STC_SET_HEAD_IMAGE_MSG>& reply) {
    PlayerData& player = *Global::playerData;
    // ReqSetHeadImage shows the new picture before the server has agreed. Say the player had A and
    // chose B: saved holds A. On success saved becomes B, or whatever picture the reply brings. On
    // an error saved is still A, and the line after this puts A back.
    if (reply->errorcode() == pb::SUCCESS)
        *saved = reply->has_headimage() ? RECORD(reply, headimage) : player.HeadImage;
    if (*saved) player.UpdateHeadImg(*saved);
    EventManager::Broadcast(EventIds::RefreshHeadIcon);
}

struct Listener : engine::Object {
    void OnPlayerLevelUp() {
        NetProxy::ReqShopQuery(pb::SHOP_UNDINE);
        // DataOnly keeps ResStcRazurQuery from opening the board over whatever the player is
        // doing.
        NetProxy::ReqRazurQuery(QueryScene::DataOnly);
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
    Register(ResQueryPlayerInfo);
    Register(ResLangSetting);
    Register(ResSetHeadImage);
    EventManager::Listen(EventIds::Player_LevelUp, engine::Call<&Listener::OnPlayerLevelUp>(listener));
}

void NetProxy::Ask4OfflineReward() { Send(pb::CTS_OFFLINE_QUERY_AWARD_MSG()); }

void NetProxy::ReqChangeName(const std::string& name) {
    pb::CTS_MODIFY_PLAYER_INFOMATION_MSG request;
    request.set_playername(name);
    SendAndWait(request);
}

void NetProxy::ReqSaveGuide(int key) {
    pb::GuideValue done;
    done.set_id(key);
    done.set_value(1);
    // The step counts as done on the phone at once, without waiting for the server. The request
    // then carries the same id and value.
    Global::playerData->GuideValues.Add(done);
    CoinAdjust::TrackGuide(key);
    pb::CTS_GUIDE_UPDATE_MSG request;
    request.set_id(key);
    request.set_value(1);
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

void NetProxy::ReqSetHeadImage(const Record<pb::HeadImage>& image) {
    PlayerData& player = *Global::playerData;
    // Only the first choice fills this in. If the player takes B and then quickly C while the
    // server still knows A, saved stays A and not B, which was never confirmed. The image passed
    // in must not be null, as its fields are read below.
    if (!*saved) *saved = player.HeadImage;
    player.UpdateHeadImg(image);
    pb::CTS_SET_HEAD_IMAGE_MSG request;
    request.set_type(image->type());
    request.set_headurl(image->headurl());
    Send(request);
}

void NetProxy::GetOfflineReward(OfflineRewardType type) {
    pb::CTS_OFFLINE_DRAW_AWARD_MSG request;
    request.set_type(int(type));
    Send(request);
}

void NetProxy::ReqMyCivi() { SendAndWait(pb::CTS_QUERY_OWN_CIVILIZATION_MSG()); }

void NetProxy::ReqPromoteGoin(int type) {
    pb::CTS_ADD_VIP_COIN_TIME_MSG request;
    request.set_type(type);
    Spend(request);
}

}  // namespace VX
