/*
 * Turns the game's wishes for login, payment and sharing into named calls of the account service,
 * and its answers into account data, toasts and events. InitHavix makes the object that Call
 * needs; before that Call does nothing. Answers come later through OnMessage, which finds the
 * handler by name. Login, binding and payment put up a waiting mask, which their handlers take
 * down. HavixPay, PurchaseArrived and onPayFinish share sHasArrived, because the purchase and the
 * answer to the payment can come in either order.
 */
#include "services/SdkPlugin.h"

#include <fmt/core.h>

#include <nlohmann/json.hpp>

#include "core/EventManager.h"
#include "core/UserData.h"
#include "data/CfgData.h"
#include "data/ControllerManager.h"
#include "data/Global.h"
#include "data/events/ProgramEvents.h"
#include "data/popups/CommonPopups.h"
#include "engine/program/Log.h"
#include "engine/program/Settings.h"
#include "ui/boxes/ToastManager.h"
#include "ui/screens/MaskManager.h"
#include "ui/screens/UIManager.h"

namespace VX {

COMPONENT(SdkPlugin);

using engine::Log;
using Json = nlohmann::ordered_json;  // the service reads members in their order

namespace {

constexpr const char* kAutoLogin = "autoLoginType";
constexpr int kDone = 1, kFailed = -1;
constexpr const char* kPurchase = "purchase";  // which the waiting mask waits for

// A parser's complaint would quote the text, and so perhaps the login token.
Json Parse(const std::string& text) {
    // Parsing without exceptions gives a discarded value for bad text, which is no object either,
    // so both cases end in the same plain message.
    Json answer = Json::parse(text, nullptr, false);
    if (!answer.is_object()) throw std::invalid_argument("no JSON object");
    return answer;
}

// An answer without a code counts as done. The handlers for binding, payment and sharing read the
// code with at instead, which throws when it is missing.
int GetResultCode(const Json& answer) { return answer.value("code", kDone); }

// Takes a copy, so the caller still has the token and ids after they are erased here for the log.
std::string WithoutSecrets(Json answer) {
    for (const char* secret : {"token", "userId", "channelUserId"}) answer.erase(secret);
    return answer.dump();
}

// Members that are missing become empty, so nothing of an earlier account stays behind in these
// fields.
void TakeAccount(const Json& answer) {
    PlatformData& account = *Global::platformData;
    account.PlatformUserId = answer.value("userId", "");
    account.PlatformChannelUserId = answer.value("channelUserId", "");
    account.UpdateUserType(answer.value("userType", ""));
    account.Nickname = answer.value("nickname", "");
    account.PlatformToken = answer.value("token", "");
}

// The player, with more members that the service asks for and the game has no use for.
std::string RoleWith(std::initializer_list<const char*> unused) {
    const PlayerData& player = *Global::playerData;
    Json role{{"userId", Global::platformData->PlatformUserId},
              {"channelUserId", Global::platformData->PlatformChannelUserId},
              {"roleId", player.UserId},
              {"roleName", player.PlayerName},
              {"roleLevel", "0"},
              {"serverId", std::to_string(CfgData::GatewayId)},
              {"serverName", "1"}};
    // Added behind the members above, in the order of the list, each with the text 0.
    for (const char* member : unused) role[member] = "0";
    return role.dump();
}

}  // namespace

bool SdkPlugin::Ready() { return Instance && CfgData::GameConfig.UseSdk; }

// An exception of the service ends here in the log, so callers go on as if the call had been made.
void SdkPlugin::Call(const std::string& method, const std::vector<std::string>& arguments) {
    if (!sSdk) return;
    try {
        sSdk->Call(method, arguments);
    } catch (const std::exception& failure) {
        Log::Error("{}-Exception is {}", method, failure.what());
    }
}

void SdkPlugin::InitHavix() {
    if (!Ready()) return;
    Log::Info("InitHavix");
    // Made once; a second call starts the service again with the same object.
    if (!sSdk) sSdk = std::make_unique<platform::AccountSdk>();
    Call("HavixInit", {Instance->node.name, Json{{"gameId", engine::Settings::Get<std::string>("gameId")}}.dump()});
}

void SdkPlugin::HavixLogin(const std::string& type, int autoLogin) {
    if (!Ready()) return;
    // Put up before the call, so that an answer finds a mask to close.
    MaskManager::ShowNetWaiting(10);
    const std::string text = Json{{"loginType", type}, {"autoLogin", autoLogin}}.dump();
    Log::Info("HavixLogin --> {}", text);
    Call("HavixLogin", {Instance->node.name, text});
}

void SdkPlugin::HavixBindAccount(const std::string& bindingType) {
    if (!Ready()) return;
    MaskManager::ShowNetWaiting(10);
    Call("HavixBindAccount", {Instance->node.name, Json{{"bindType", bindingType}}.dump()});
}

// The automatic login is forgotten first, and the event is sent without waiting for the service.
// So logging out works for the game even where the service isn't used; onLogoutFinish just logs.
void SdkPlugin::HavixLogout() {
    UserData::SetValue(kAutoLogin, SDKLoginType::None);
    if (Ready()) {
        Log::Info("HavixLogout");
        Call("HavixLogout", {Instance->node.name, ""});
    }
    EventManager::Broadcast(EventIds::Event_SDK_LogoutResult);
}

void SdkPlugin::HavixCreateRole() {
    if (!Ready()) return;
    Call("HavixCreateRole", {RoleWith({"createRoleTime", "roleCareer"})});
}

void SdkPlugin::HavixEnterGame() {
    if (!Ready()) return;
    Log::Info("HavixEnterGame");
    Call("HavixEnterGame", {RoleWith({"vipLevel", "roleUnion", "roleBalance", "createRoleTime", "roleCareer",
                                      "roleGender", "roleFaction"})});
}

// Goes through the reasons for refusing before anything changes: purchases that are closed, then
// guests who may not buy. The player's id is added to customInfo, so that x for player 42 becomes
// x,42.
void SdkPlugin::HavixPay(const std::string& amount, const std::string& customInfo, const std::string& productName,
                         const std::string& productId, const std::string& ext) {
    const std::string info = fmt::format("{},{}", customInfo, Global::playerData->PlayerId);
    Log::Info("amount:{} customInfo:{} productName:{} productId:{}", amount, info, productName, productId);
    if (!Ready()) return;
    if (!Global::isPurchaseOpen) return ToastManager::ShowToastWithTextKey("shop_tips_kaiqi");
    if (!Global::platformData->IsBinding && !Global::isGuestPurchaseOpen)
        return ToastManager::ShowToastWithTextKey("youke_goumai");
    if (ControllerManager::SlotMachineController)
        ControllerManager::SlotMachineController->DeactivateAutoSpin("pay");  // its next spin would end the waiting
    MaskManager::ShowNetWaiting(10);
    // Must be reset before the call, or the arrival of an earlier purchase would pass for this
    // one.
    sHasArrived = false;
    Call("HavixPay", {Instance->node.name, amount, info, productName, productId, ext});
}

// Called when the purchase has come. It closes the mask that waits for it, and the flag keeps
// onPayFinish from putting up another if the service answers later.
void SdkPlugin::PurchaseArrived() {
    sHasArrived = true;
    MaskManager::CloseNetWaiting(kPurchase);
}

void SdkPlugin::HavixCheckOrder() {
    if (!Ready()) return;
    Log::Info("HavixCheckOrder");
    Call("HavixCheckOrder", {Instance->node.name});
}

void SdkPlugin::HavixQueryProductList(const std::string& jsonStr) {
    if (Ready()) Call("HavixQueryProductList", {Instance->node.name, jsonStr});
}

void SdkPlugin::HavixConsumeOrder() {
    Log::Info("client --> CS_HavixConsumeOrder");
    // Uses an object of its own and not Call, so it needs neither Ready nor InitHavix, and an
    // exception reaches the caller.
    platform::AccountSdk().Call("consumeGoogleOrder", {});
}

void SdkPlugin::FacebookShare(const std::string& title, const std::string& description, const std::string& contentURL,
                              const std::string& imageURL) {
    if (!Ready()) return;
    const Json share{{"shareType", 1},
                     {"shareTitle", title},
                     {"shareContent", description},
                     {"imageUrl", imageURL},
                     {"linkUrl", contentURL}};
    Call("HavixFacebookShare", {Instance->node.name, share.dump()});
}

void SdkPlugin::FacebookFriendsShare(const std::string& url) {
    if (Ready()) Call("HavixInviteFriends", {Instance->node.name, "", url});
}

void SdkPlugin::HavixExit() {
    if (!Ready()) return;
    Log::Info("HavixExit");
    Call("HavixExit", {Instance->node.name});
}

// A name that isn't in the table is ignored. The handlers may throw on malformed answers and
// therefore run inside engine::Guarded.
void SdkPlugin::OnMessage(std::string_view method, const std::string& text) {
    static constexpr struct {
        std::string_view name;
        void (*handle)(const std::string&);
    } kAnswers[] = {{"onInitFinish", onInitFinish},
                    {"onLoginFinish", onLoginFinish},
                    {"onBindAccountFinish", onBindAccountFinish},
                    {"onPayFinish", onPayFinish},
                    {"onShareFinish", onShareFinish},
                    {"onExitFinish", onExitFinish},
                    {"onLogoutFinish", onLogoutFinish},
                    {"onCheckOrderFinish", onCheckOrderFinish},
                    {"onQueryProductFinish", onQueryProductFinish}};
    for (const auto& [name, handle] : kAnswers)
        if (name == method) engine::Guarded("answer of the account service", [&] { handle(text); });
}

void SdkPlugin::onInitFinish(const std::string& text) {
    Log::Info("onInitFinish0: {}", text);
    // Any code other than done sets the flag back to false.
    Global::IsSdkInitFinish = GetResultCode(Parse(text)) == kDone;
}

void SdkPlugin::onLoginFinish(const std::string& text) {
    // Comes before Parse, which may throw, so that a malformed answer doesn't leave the mask up.
    MaskManager::CloseNetWaiting();
    const Json answer = Parse(text);
    Log::Info("onLoginFinish --> {}", WithoutSecrets(answer));
    const int code = GetResultCode(answer);
    // The account is filled in before the events go out, so that listeners find the new data.
    TakeAccount(answer);
    Global::platformData->IsSdkLoginSuccess = code == kDone;
    if (code == kDone) {
        UserData::SetValue(kAutoLogin, Global::platformData->UserType());
        EventManager::Broadcast(EventIds::Event_SDK_LoginResult, true);
    } else if (code == kFailed) {
        UIManager::ShowPopup(PopupConst::ConnectionErrorPopup);
        EventManager::Broadcast(EventIds::Event_SDK_LoginResult, false);
    }
}

void SdkPlugin::onBindAccountFinish(const std::string& text) {
    MaskManager::CloseNetWaiting();
    const Json answer = Parse(text);
    Log::Info("onBindAccountFinish: {}", WithoutSecrets(answer));
    const int code = answer.at("code");
    if (code == kFailed) ToastManager::ShowToastWithTextKey("facebook_bangding_shibai");
    if (code == kDone) {
        // Replaced on success alone, so a failed binding leaves the account as it was.
        TakeAccount(answer);
        Global::platformData->IsSdkLoginSuccess = Global::platformData->IsBinding = true;
        ToastManager::ShowToastWithTextKey("facebook_bangding_chengong");
        UserData::SetValue(kAutoLogin, Global::platformData->UserType());
        EventManager::Broadcast(EventIds::Event_SDK_LogoutResult);
    }
    // Sent for every code, so listeners have to look at IsBinding to learn how it went.
    EventManager::Broadcast(EventIds::Event_Binding);
}

void SdkPlugin::onPayFinish(const std::string& text) {
    Log::Info("onPayFinish: {}", text);
    MaskManager::CloseNetWaiting();
    const int code = Parse(text).at("code");
    // Until the game server tells of the purchase, which it may have done already, it would be for sale once more.
    if (code != kFailed && !sHasArrived) MaskManager::ShowNetWaiting(10, EventIds::NetEvent_NoAnswer, kPurchase);
    // A code that is neither success nor failure leaves the order open, so the service is asked
    // about it. A 0, for instance, puts up the mask and checks the order, 1 just waits, and -1
    // does neither.
    if (code != kDone && code != kFailed) HavixCheckOrder();
}

void SdkPlugin::onShareFinish(const std::string& text) {
    Log::Info("onShareFinish: {}", text);
    // Any code but 1 counts as not shared, which covers both failing and giving up.
    const bool shared = Parse(text).at("code") == kDone;
    ToastManager::ShowToastWithTextKey(shared ? "fenxiang_chengong" : "fenxiang_shibai");
    EventManager::Broadcast(EventIds::SDK_Share_Result, shared);
}

void SdkPlugin::onExitFinish(const std::string& text) {
    Log::Info("onExitFinish: {}", text);
    // The answer alone is the signal to quit; its text is logged and not parsed.
    engine::Application::Quit();
}

void SdkPlugin::onLogoutFinish(const std::string& text) { Log::Info("onLogoutFinish: {}", text); }

void SdkPlugin::onCheckOrderFinish(const std::string& text) { Log::Info("onCheckOrderFinish: {}", text); }

void SdkPlugin::onQueryProductFinish(const std::string& text) { Log::Info("onQueryProductFinish: {}", text); }

}  // namespace VX
