/*
 * Takes the player from the login replies into the model and keeps who they are up to date.
 * SetPreLoginInfo stores the ids and installs the tick; InitData then checks the full reply and
 * spreads it over the model, mostly through UpdatePlayerData. Events go out after the values they
 * speak of are stored. The file also reports the inviter, resets the model and builds the player's
 * public record.
 */
#include "data/PlayerData.h"

#include <charconv>

#include "core/EventManager.h"
#include "core/GlobalUpdater.h"
#include "data/FunctionOpenManager.h"
#include "data/Global.h"
#include "data/IPlayerServices.h"
#include "data/events/PlayerEvents.h"
#include "engine/program/Log.h"

namespace VX {

using engine::Log;

void PlayerData::SetPreLoginInfo(const Record<pb::STC_LOGIN_MSG>& msg) {
    PlayerId = msg->playerid();
    SessionId = msg->sessionid();
    UserId = msg->userid();
    // The lambda captures no model but looks it up at each tick, so the hook can't hold on to one
    // that a later login has replaced.
    GlobalUpdater::updatePlayerData = [] { Global::playerData->Update(); };
    GlobalUpdater::Instance();  // from now on whichever model there is ticks
}

void PlayerData::InitData(const Record<pb::STC_GET_PLAYER_INFOMATION_MSG>& msg) {
    const auto player = RECORD(msg, player);
    // Checked before anything is stored: an incomplete reply leaves the model and isLogin as they
    // were.
    if (!player || !player->has_values() || !player->has_civilization()) {
        Log::Error("the player information lacks the player, their values or their village");
        return;
    }
    const auto shop = RECORD(msg, shop);
    // The subscriptions are in place before UpdatePlayerData sends its events.
    if (shop) SubscribeItems = LIST(shop, subscribes);
    UpdatePlayerData(player);
    // From here on the steps of the tick that ask for isLogin run too, such as the lottery and the
    // mine query.
    isLogin = true;
    cardGroupReawrds = LIST(msg, cardpackageawards);
    if (shop) UpdateShopData(shop);
    playerFriends = RECORD(msg, playerfriend);
    Global::questData->InitQuest(RECORD(msg, playertask));
    actRankAwards = LIST(msg, actrankawards);
    OpenNextCivilizationCheck();
    AdjustShare = RECORD(msg, adjustshare);
    FunctionOpenManager::Init();
    // Has to come after AdjustShare is set, since without that record nothing is sent.
    SendShaderInfo();
}

void PlayerData::UpdatePlayerData(const Record<pb::Player>& player) {
    const auto values = RECORD(player, values);
    const auto village = RECORD(player, civilization);
    // Checked again because this method is public and can be called without InitData.
    if (!values || !village) {
        Log::Error("a player's record lacks the values or the village");
        return;
    }
    PlayerId = player->id();
    PlayerCode = player->playercode();
    createTimeMs = player->createtimems();
    UpdateBag(RECORD(player, bag));
    PlayerIcon = values->playericon();
    UpdatePlayerName(values->playername());
    Coin = values->gold();
    UpdateSelfCivilizationData(village);
    InitCoinDurationMs(village->coindurationms(), village->maxcoindurationms());
    Star = values->star();
    Cup = values->cup();
    VIP = values->vip();
    UnionId = values->guildid();
    Diamond = values->diamond();
    UpdateKingPlayer(RECORD(values, richling));
    playerPet = RECORD(values, playerpet);
    UpdateSpins(village->spin());
    UpdateShopLottery(RECORD(values, shoplotto));
    UpdateShareData(RECORD(values, share));
    InitChallengeTowerData(RECORD(values, playerpata));
    PlayerGift = RECORD(values, playergift);
    PlayerSign = RECORD(values, playersign);
    InitPlayerTech(RECORD(RECORD(player, bag), playertechnology));
    GuideValues = LIST(values, guidevalues);
    MyAskCard = RECORD(values, askcard);
    AdCard = values->adcard();
    TravelCard = values->travelcard();
    MyRazur = RECORD(values, razur);
    RazurCard = values->razurcard();
    // True while there is time left; the tick sets it back to false when lefttime runs out.
    RazurReaBool = MyRazur && MyRazur->lefttime() != 0;
    UpdateHeadImg(RECORD(values, headimage));
    // Comes last, so that its listeners find all the fields above filled. The name and share
    // events went out earlier, while some of them still had old values.
    EventManager::Broadcast(EventIds::ForceUpdateInfo);
}

bool PlayerData::CanSign() const {
    const auto days = LIST(RECORD(PlayerSign, signweek), dayrewards);
    return bool(days.Find([](const auto& day) { return day.state() == pb::SIGN_CAN; }));
}

void PlayerData::UpdatePlayerName(const std::string& name) {
    PlayerName = name;
    EventManager::Broadcast(EventIds::Event_Name_Change_Update);
}

void PlayerData::UpdateShareData(const Record<pb::Share>& share) {
    ShareData = share;
    EventManager::Broadcast(EventIds::Event_ShareData_Update);
}

// Tells the server once who invited the player.
void PlayerData::SendShaderInfo() {
    Log::Info("Send shader info");
    const std::string& inviter = Global::ShaderId;
    // Nothing is sent without the share record, when it already names an inviter, or when no
    // inviter is known.
    if (!AdjustShare || AdjustShare->shardfromplayerid() > 0 || inviter.empty()) return;
    int64_t id = 0;
    const char* end = inviter.data() + inviter.size();
    // The whole string has to be a number that fits 64 bits. "123" passes; "123a" is refused
    // because reading stops before its end, and too large a number sets an error code.
    if (const auto read = std::from_chars(inviter.data(), end, id); read.ec != std::errc() || read.ptr != end) {
        Log::Info("ShaderId:{}", inviter);
        return;
    }
    Services().ReqShader(id);
}

void PlayerData::ClearAllData() {
    // Only what is listed here is reset. Other fields, such as Mails, playerPet or JoinUnion, keep
    // their values.
    isLogin = false;
    PlayerId = Coin = Diamond = 0;
    Level = ResultBet = Star = Cup = CivilizationId = 0;
    Bag = nullptr;
    RichlingData = nullptr;
    CivilizationData = TargetCivilizationData = nullptr;
    LastSlotResult = nullptr;
    mNoSpinGiftData = nullptr;
    PlayerCode.clear(), PlayerName.clear(), PlayerIcon.clear(), SessionId.clear();
    PlayerActivityList.Clear();
    // A spin flag left on would keep the refill countdown standing still.
    isActInfoDue = isActInfoRequesting = isSpinDataRequesting = false;
    Services().StopPlay();
}

// The player as others see them, to stand among friends in a ranking.
Record<pb::PlayerSimpleInfo> PlayerData::ToPlayerSimpleInfo() {
    auto info = NewRecord<pb::PlayerSimpleInfo>();
    info->set_playerid(PlayerId);
    info->set_playercode(PlayerCode);
    info->set_playername(PlayerName);
    info->set_playericon(PlayerIcon);
    info->set_cup(Cup);
    info->set_star(Star);
    // Power, card request and head picture are set only if present, so the has_ checks of a reader
    // stay truthful.
    if (CivilizationData) info->set_power(CivilizationData->power());
    // The level comes from GetCiviUpdateLv and not from the Level field.
    info->set_level(GetCiviUpdateLv());
    // Copied into the new message, so a countdown that goes on in MyAskCard doesn't change this
    // record.
    if (MyAskCard) *info->mutable_askcard() = *MyAskCard;
    if (HeadImage) *info->mutable_headimage() = *HeadImage;
    return info;
}

}  // namespace VX
