/*
 * Builds the managers in Awake, then runs the start as two routines: StartUp sets up the phone
 * services and the server config and hands over to the version and content check, whose callback
 * begins StartGame, which opens the login window. Push messages are set up in a routine of their
 * own, so the start doesn't wait for them. The focus handler works apart from all this, with the
 * moment of leaving as its only state.
 */
#include "app/AppMain.h"

#include "app/AppOfVersionAndHotCheck.h"
#include "app/LoadingWindow.h"
#include "app/SplashPopup.h"
#include "core/CoroutineRunner.h"
#include "core/ResourceManager.h"
#include "core/Tool.h"
#include "core/UserData.h"
#include "core/tween/TweenComponent.h"
#include "data/CfgData.h"
#include "data/Global.h"
#include "engine/assets/Assets.h"
#include "engine/program/Log.h"
#include "engine/scene/Scene.h"
#include "net/NetProxy.h"
#include "services/SdkPlugin.h"
#include "services/SdkUtils.h"
#include "ui/boxes/ToastManager.h"
#include "ui/screens/PreloadManager.h"
#include "ui/screens/SwipeManager.h"
#include "ui/screens/UIManager.h"

namespace VX {

COMPONENT(AppMain);

using engine::Log, engine::Routine, engine::Time;

void AppMain::Awake() {
    SwipeManager::Instance();
    UserData::Instance();
    CoroutineRunner::instance();
    // The scene must already hold each node asked for here, as the pointer is dereferenced as it
    // comes.
    const auto find = [](const char* name) -> engine::Node& { return *engine::Scene::Find(name); };
    UIManager::Init(*find("LoadingMask").Get<TweenComponent>(), find("WindowRoot"), find("PopupRoot"),
                    find("ToastRoot"));
    // Has to come before StartUp, which takes NetType from this config and may turn UseSdk off in
    // it.
    CfgData::InitGameConfig(engine::Assets::BuiltInText("Configs/GameConfig"));
    ResourceManager::Initialize();
}

void AppMain::Start() { StartRoutine(StartUp()); }

void AppMain::InitPhoneServices() {
    SdkUtils::InitAdjust();
    SdkUtils::InitIronSources(node);
    SdkUtils::InitHavix();
    StartRoutine(InitPushMessages());
}

Routine AppMain::InitPushMessages() {
    using platform::PushMessaging;
    const auto status = PushMessaging::CheckDependencies();
    co_await status.Wait();
    if (status.Result() != PushMessaging::kAvailable)
        co_return Log::Error("push messages are not available: {}", status.Result());

    // The handlers are in place before the two requests below, so that what arrives while those
    // are pending finds them.
    PushMessaging::OnMessage() += engine::Call<&AppMain::OnMessageReceived>(*this);
    PushMessaging::OnToken() += engine::Call<&AppMain::OnTokenReceived>(*this);
    // A failure is only logged: when the subscription fails, the permission is asked for all the
    // same.
    const auto report = [](const char* task, const engine::Pending<bool>& outcome) {
        if (outcome.Succeeded()) return Log::Info("{} completed", task);
        Log::Info("{} encounted an error.", task);
        Log::Error("{}", outcome.Error());
    };
    const auto subscription = PushMessaging::Subscribe("coin");
    co_await subscription.Wait();
    report("SubscribeAsync", subscription);
    const auto permission = PushMessaging::RequestPermission();
    co_await permission.Wait();
    report("RequestPermissionAsync", permission);
}

void AppMain::OnMessageReceived(const platform::PushMessaging::Message& message) {
    Log::Info("Received a new message");
    const auto tell = [](const char* what, const std::string& text) {
        if (!text.empty()) Log::Info("{}: {}", what, text);
    };
    tell("title", message.title);
    tell("body", message.body);
    tell("from", message.from);
    tell("link", message.link);
    for (const auto& [key, value] : message.data) Log::Info("  {}: {}", key, value);
}

void AppMain::OnTokenReceived(const std::string& token) {
    // Stored first, as the request takes no argument.
    CfgData::FcmToken = token;
    NetProxy::ReqSendFcmToken();
}

Routine AppMain::StartUp() {
    Log::Info("AppMain Start 1 --> {}", Time::real);
    node.Parent()->SetParent(engine::Scene::Kept());
    if (engine::Application::platform != engine::Application::Platform::Other) {
        InitPhoneServices();
    } else {
        CfgData::GameConfig.UseSdk = false;  // which is on phones only: the device itself logs in
    }
    CfgData::InitServerConfig(CfgData::GameConfig.NetType);
    co_await engine::Frames(2);
    Log::Info("AppMain Start 2 --> {}", Time::real);
    // StartUp ends here while the check goes on in a routine on another runner. StartGame follows
    // only when the check gets to its end, which it doesn't when the player declines to try again.
    AppOfVersionAndHotCheck::InitializeAsync({*this, [this] { StartRoutine(StartGame()); }});
}

Routine AppMain::StartGame() {
    NetProxy::Init();
    Log::Info("AppMain StartGame --> {}", Time::real);
    Tool::Preload();
    ToastManager::Preload();
    co_await engine::Seconds(0.1);
    // Splash and loading window go in the callback rather than right after the call, so that they
    // cover the screen until then.
    UIManager::ShowWindow(WindowConst::LoginWindow, {*this, [] {
                                                         SplashPopup::Hide();
                                                         LoadingWindow::Close();
                                                     }});
    co_await engine::Seconds(0.1);
    PreloadManager::StartPreload();
}

void AppMain::OnApplicationFocus(bool focus) {
    constexpr int64_t kLongAbsence = 30;
    const int64_t now = Time::UtcMs() / 1000;
    if (!focus) {
        // A player who leaves at second 1000 and is back at 1030 has been away for 30, which isn't
        // more than the limit, so nothing is asked for; at 1031 both requests go out. Before the
        // first leave this is 0, and the login test alone holds them back.
        mLeft = now;
    } else if (Global::playerData->isLogin && now - mLeft > kLongAbsence) {
        NetProxy::ReqGetSyncData();
        NetProxy::ReqCarnivalQuery();
    }
}

void AppMain::OnApplicationQuit() { SdkPlugin::HavixExit(); }

}  // namespace VX
