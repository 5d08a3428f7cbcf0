// From the open socket to the game, the account's players, and the ways out again.
#include "core/EventManager.h"
#include "data/CfgData.h"
#include "data/LanguageData.h"
#include "data/events/ProgramEvents.h"
#include "data/popups/ProfilePopups.h"
#include "engine/base/Random.h"
#include "engine/program/Application.h"
#include "engine/program/Log.h"
#include "engine/program/Settings.h"
#include "net/Request.h"
#include "services/SdkPlugin.h"
#include "ui/boxes/ToastManager.h"
#include "ui/screens/UIManager.h"

namespace VX {
namespace {

using engine::Application, engine::Log;

// Set by ReqLogin and kept, because ReqCreateRole needs it again when the login reply shows that
// the account has no player.
std::string openId;  // of the account that logs in
// Raised by ResCreateRole and lowered by ReqLogin, so that ResGetPlayerInfo reports a new role
// only in the login that made it.
bool isCreateRole = false;

pb::ClientType ThisDevice() {
    switch (Application::platform) {
        case Application::Platform::Android:
            return pb::cli_android;
        case Application::Platform::IPhone:
            return pb::cli_ios;
        default:
            return pb::cli_default;
    }
}

// The login window sees the closed socket, and the player may try again.
void GiveUpLogin() {
    // Once the player is in the game, a failed step leaves the connection alone. That matters
    // because ResConfigBin sends ReqGetPlayerInfo again through Enter.
    if (!Global::playerData->isLogin) NetManager::Instance()->CloseSocket();
}

// A step after the account's login: role, gate or player.
template <class Message>
void Enter(const Message& request) {
    MaskManager::ShowNetWaiting();
    Send(request).OnNoAnswer([] {
        // A repeated step may go unanswered during the game, and then neither the toast nor the
        // closing is wanted.
        if (Global::playerData->isLogin) return;
        ToastManager::ShowToastWithTextKey("login_no_answer_text");
        GiveUpLogin();
    });
}

// Counterpart of Enter for the replies: it ends the wait and, on failure, gives up the login, so a
// handler has only to return.
template <class Message>
bool Enters(const Record<Message>& reply) {
    const bool fine = EndsWait(reply);
    if (!fine) GiveUpLogin();
    return fine;
}

// With a platform SDK the logout is left to the SDK. On other platforms the result event is
// broadcast right here, as nothing else is asked.
void LogOut() {
    if (Application::platform != Application::Platform::Other) return SdkPlugin::HavixLogout();
    EventManager::Broadcast(EventIds::Event_SDK_LogoutResult);
}

void ResLogin(const Record<pb::STC_LOGIN_MSG>& reply) {
    if (!Enters(reply)) return Log::Error("玩家登陆异常");
    CfgData::GatewayId = reply->gatewayid();
    // Has to come before the next request, since ReqGateLogin and ReqCreateRole take SessionId and
    // UserId from the player data.
    Global::playerData->SetPreLoginInfo(reply);
    // A player id of 0 means that the account has no player yet. One is then created under a
    // made-up name with five digits, such as player48213, and ResCreateRole leads back to the
    // gate.
    if (reply->playerid()) return NetProxy::ReqGateLogin();
    NetProxy::ReqCreateRole("player" + std::to_string(engine::Random::Between(10000, 99998)));
}

void ResCreateRole(const Record<pb::STC_LOGIN_CREATE_PLAYER_MSG>& reply) {
    if (!Enters(reply)) return;
    isCreateRole = true;
    Global::playerData->UpdatePlayerId(reply->playerid());
    // The gate login below sends this session, so it must be replaced first.
    Global::playerData->SessionId = reply->sessionid();
    Log::Info("成功创建角色");
    UIManager::ClosePopup(PopupConst::ChangePlayerNamePopup);
    NetProxy::ReqGateLogin();
}

void ResGateLogin(const Record<pb::STC_GATE_LOGIN_MSG>& reply) {
    if (!Enters(reply)) return;
    Log::Info("登陆成功");
    NetProxy::ReqGetPlayerInfo();
}

// An error with a player is no error.
void ResGetPlayerInfo(const Record<pb::STC_GET_PLAYER_INFOMATION_MSG>& reply) {
    // The wait is closed directly instead of through Enters, which would give up on the error code
    // before the player was looked at.
    MaskManager::CloseNetWaiting();
    const auto& language = LanguageData::Instance();
    // The server is told the language when a change is still to be sent or when its own value
    // differs from the one in use here.
    if (language.needSendLangSetting || reply->player().values().languagetype() != language.LangType)
        NetProxy::ReqLangSetting(language.LangType);
    Global::playerData->InitData(reply);
    // isLogin, read after InitData, decides about success, not the error code. When it is false
    // and the code is 0, FAILURE is reported so that the player still gets a message.
    if (!Global::playerData->isLogin) {
        NetProxy::ResolveErrorCode(reply->errorcode() ? reply->errorcode() : pb::FAILURE);
        return GiveUpLogin();
    }
    if (isCreateRole) SdkPlugin::HavixCreateRole();
    SdkPlugin::HavixEnterGame();
    // The order check waits five seconds and is tied to the player data that is current now.
    CoroutineRunner::DelayCall(5, {*Global::playerData, &SdkPlugin::HavixCheckOrder});
    // Stands after InitData because the request is dropped while isLogin is false.
    NetProxy::ReqSendFcmToken();
}

void ResConfigBin(const Record<pb::STC_CONFIG_BIN_MSG>& reply) {
    if (!EndsWait(reply)) return;
    // The new configuration is put in place first, then the player is loaded again, through the
    // same handler as at login.
    CfgData::InitServerGameConfig(reply->bytestring());
    NetProxy::ReqGetPlayerInfo();
}

void ResKickOut(const Record<pb::STC_KICK_OUT_MSG>&) { LogOut(); }

void ResSendFcmToken(const Record<pb::STC_FIREBASE_TOKEN_MSG>& reply) { CloseWait(reply); }

void ResGetPlayerRoleList(const Record<pb::STC_USER_ALL_PLAYER_MSG>& reply) {
    if (EndsWait(reply)) Open(PopupConst::ChangeRolePopup, reply);
}

// Changing to another player and creating one both end here. The player data is not swapped in
// place: the logout event is broadcast, as LogOut does on platforms without an SDK.
template <class Message>
void Restart(const Record<Message>& reply) {
    if (EndsWait(reply)) EventManager::Broadcast(EventIds::Event_SDK_LogoutResult);
}

struct Listener : engine::Object {
    void OnLoginTimeOut() { LogOut(); }
};

}  // namespace

void NetProxy::RegisterLoginEvent() {
    // Static because the event manager keeps a call bound to this object after the function has
    // returned.
    static Listener listener;
    Register(ResLogin);
    Register(ResCreateRole);
    Register(ResGateLogin);
    Register(ResGetPlayerInfo);
    Register(ResConfigBin);
    Register(ResKickOut);
    Register(ResSendFcmToken);
    Register(ResGetPlayerRoleList);
    Register(Restart<pb::STC_USER_CHANGE_PLAYER_MSG>);
    Register(Restart<pb::STC_USER_CREATE_PLAYER_MSG>);
    EventManager::Listen(EventIds::LoginTimeOut, engine::Call<&Listener::OnLoginTimeOut>(listener));
}

void NetProxy::ReqLogin() {
    // A second try after a role was made would otherwise report its creation again.
    isCreateRole = false;
    Asked().Clear();  // the steps of an earlier try
    // If this wait runs out, LoginTimeOut reaches Listener, which logs out. The later steps use
    // Enter and its own no-answer handler instead.
    MaskManager::ShowNetWaiting(12, EventIds::LoginTimeOut);
    const bool useSdk = CfgData::GameConfig.UseSdk;
    const PlatformData& account = *Global::platformData;
    // Without the SDK the device stands for the account: a device id of abc1 gives mobile-abc1,
    // and the same device finds the same account again.
    openId = useSdk ? account.PlatformUserId : "mobile-" + Application::DeviceId();
    pb::CTS_LOGIN_MSG request;
    request.set_platformtype(useSdk ? pb::PlatformVantorelPassport : pb::PlatformVantorelTest);
    if (useSdk) {
        request.set_nickname(account.Nickname);
        request.set_usertype(account.UserType());
        request.set_channeluserid(account.PlatformChannelUserId);
    }
    request.set_openid(openId);
    // Without the SDK the token comes from the local settings, so that entry has to be present for
    // a development login.
    request.set_token(useSdk ? account.PlatformToken : engine::Settings::Get<std::string>("developmentLoginToken"));
    request.set_clienttype(ThisDevice());
    Send(request);
}

// Relies on an earlier ReqLogin for openId and on its reply for UserId.
void NetProxy::ReqCreateRole(const std::string& nickname) {
    pb::CTS_LOGIN_CREATE_PLAYER_MSG request;
    request.set_userid(Global::playerData->UserId);
    request.set_playername(nickname);
    request.set_openid(openId);
    Enter(request);
}

void NetProxy::ReqGateLogin() {
    pb::CTS_GATE_LOGIN_MSG request;
    request.set_sessionid(Global::playerData->SessionId);
    Enter(request);
}

void NetProxy::ReqGetPlayerInfo() {
    pb::CTS_GET_PLAYER_INFOMATION_MSG request;
    request.set_version(CfgData::GameConfig.Version);
    request.set_systemversion(Application::SystemVersion());
    request.set_clienttype(ThisDevice());
    Enter(request);
}

void NetProxy::ReqConfigBin() {
    pb::CTS_CONFIG_BIN_MSG request;
    request.set_clienttype(pb::cli_android);
    SendAndWait(request);
}

void NetProxy::ReqSendFcmToken() {
    // Does nothing without a token or before the login, so a caller need not check either.
    if (CfgData::FcmToken.empty() || !Global::playerData->isLogin) return;
    pb::CTS_FIREBASE_TOKEN_MSG request;
    request.set_timezone(CfgData::GetUtcOffset());
    request.set_token(CfgData::FcmToken);
    SendAndWait(request);
}

void NetProxy::ReqGetPlayerRoleList() { SendAndWait(pb::CTS_USER_ALL_PLAYER_MSG()); }

// The reply is handled by Restart, so success leads out through the logout event.
void NetProxy::ReqChangePlayerRole(int64_t playerId) {
    pb::CTS_USER_CHANGE_PLAYER_MSG request;
    request.set_playerid(playerId);
    SendAndWait(request);
}

void NetProxy::ReqChangeNewPlayerRole() { SendAndWait(pb::CTS_USER_CREATE_PLAYER_MSG()); }

}  // namespace VX
