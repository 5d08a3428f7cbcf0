/*
 * Leads from the login buttons to the main window. WaitSdkInit shows the buttons or logs in by
 * itself, OnLoginClick turns to the account service or passes it by, and OnSdkLoginResultNext
 * starts LoginWithServer, which connects and waits for the player. The routines learn how things
 * stand by polling flags in Global and the state of the socket, not from each other. Both are
 * stopped before they are started again, so neither runs twice at once.
 */
#include "app/LoginWindow.h"

#include "core/CoroutineRunner.h"
#include "core/EventManager.h"
#include "core/UserData.h"
#include "data/CfgData.h"
#include "data/Global.h"
#include "data/events/ProgramEvents.h"
#include "engine/program/Log.h"
#include "net/NetManager.h"
#include "net/NetProxy.h"
#include "services/SdkPlugin.h"
#include "ui/boxes/ToastManager.h"
#include "ui/screens/MaskManager.h"
#include "ui/screens/UIManager.h"

namespace VX {

COMPONENT(LoginWindow);

using engine::Routine, engine::Seconds, engine::Time, engine::Until;

void LoginWindow::Awake() {
    m_LoadBarGo.node->SetActive(false);
    // Hidden until WaitSdkInit knows whether a login without a click is possible.
    SetLoginBtns(false);
    m_loadBar.progressBar->SetProgressBarValue(0);
}

void LoginWindow::Start() {
    m_BtnFacebookLogin.exButton->onClick += {*this, [this] { OnLoginClick(SDKLoginType::Facebook, 0); }};
    m_BtnGuestLogin.exButton->onClick += {*this, [this] { OnLoginClick(SDKLoginType::Guest, 0); }};
    EventManager::Listen(EventIds::Event_Net_Retry, engine::Call<&LoginWindow::OnRelogin>(*this));
    EventManager::Listen(EventIds::Event_SDK_LoginResult, engine::Call<&LoginWindow::OnSdkLoginResultNext>(*this));
    // The first login takes the same way as a retry.
    OnRelogin();
}

void LoginWindow::SetLoginBtns(bool isActive) {
    m_BtnFacebookLogin.node->SetActive(isActive);
    m_BtnGuestLogin.node->SetActive(isActive);
}

void LoginWindow::OnRelogin() {
    // An earlier wait would otherwise run out in the middle of the new one and bring the buttons
    // back.
    mWaitSdk.Stop();
    mWaitSdk = StartRoutine(WaitSdkInit());
}

// Nobody waits for an account service that keeps silent: the buttons come at last.
Routine LoginWindow::WaitSdkInit() {
    constexpr double kPatience = 12;
    SetLoginBtns(false);
    m_LoadBarGo.node->SetActive(false);
    const bool phone = engine::Application::platform != engine::Application::Platform::Other;
    if (phone && CfgData::GameConfig.UseSdk) {
        // The end is worked out once, when the wait begins: from time 100 it lasts until 112 at
        // the latest.
        co_await Until([end = Time::now + kPatience] { return Global::IsSdkInitFinish || Time::now >= end; });
        const std::string type = UserData::GetValueStr("autoLoginType", "");
        // Logs in without a click only when the service is ready and a known type is stored; other
        // values lead to the buttons.
        if (Global::IsSdkInitFinish && (type == SDKLoginType::Facebook || type == SDKLoginType::Guest)) {
            OnLoginClick(type, 1);
            // The automatic login gets as long again, so in the slowest case the buttons come
            // after nearly 24 seconds.
            co_await Seconds(kPatience);
        }
    }
    if (!Global::platformData->IsSdkLoginSuccess) SetLoginBtns(true);
}

void LoginWindow::OnLoginClick(const std::string& loginType, int autoLogin) {
    // Without the account service its step counts as done, and the game server is next.
    if (!CfgData::GameConfig.UseSdk) return OnSdkLoginResultNext();
    MaskManager::ShowNetWaiting(10);
    SdkPlugin::HavixLogin(loginType, autoLogin);
}

void LoginWindow::OnSdkLoginResultNext() {
    const bool useSdk = CfgData::GameConfig.UseSdk, succeeded = Global::platformData->IsSdkLoginSuccess;
    SetLoginBtns(!succeeded);
    MaskManager::CloseNetWaiting();
    // Only a failure of an account service that is in use ends the login here; the buttons are
    // back by then.
    if (useSdk && !succeeded) return;
    // The old connection and the routine that watched it both go before a new login begins.
    NetManager::Instance()->CloseSocket();
    mServerLogin.Stop();
    mServerLogin = StartRoutine(LoginWithServer());
}

// Whoever gives the login up closes the socket, and the player may try again.
Routine LoginWindow::LoginWithServer() {
    // A closed socket alone is no refusal: while a restart is pending, or once the player is
    // logged in, the waits go on.
    const auto refused = [] {
        NetManager& net = *NetManager::Instance();
        return net.GetNetState() == SocketState::Closed && !net.IsRestartPending() && !Global::playerData->isLogin;
    };
    SetLoginBtns(false);
    MaskManager::ShowNetWaiting();  // for the connection, then for the reply
    NetManager::Instance()->Init(engine::Call<&LoginWindow::OnNetState>(*this));
    if (!NetManager::Instance()->isMayNetSend()) {
        MaskManager::CloseNetWaiting();
        ToastManager::ShowToastWithTextKey("login_no_address_text");
    }
    // A player id of 1 or more ends the wait with success, a refusal without it; the lines below
    // tell the two apart.
    co_await Until([refused] { return Global::playerData->PlayerId >= 1 || refused(); });

    m_LoadBarGo.node->SetActive(!refused());
    for (float progress = 0; progress < 1 && !refused();) {
        // Creeps by 0.001 a turn until the login is complete, then by about 0.05: a bar at 0.3
        // needs some 14 more turns instead of 700.
        const float step = Global::playerData->isLogin ? 0.049999997f : 0.001f;
        co_await Seconds(0.01);
        progress += step;
        m_loadBar.progressBar->SetProgressBarValue(progress);
    }
    // A full bar doesn't mean that the login is complete: after some 1000 slow turns it is full
    // anyway.
    co_await Until([refused] { return Global::playerData->isLogin || refused(); });
    if (refused()) {
        m_LoadBarGo.node->SetActive(false);
        co_return SetLoginBtns(true);
    }
    co_await Seconds(0.01);
    UIManager::ShowLoadingMask(WindowConst::MainWindow.name);
    UIManager::ShowWindow(WindowConst::MainWindow, {}, engine::Call<&LoginWindow::OnNoGame>(*this));
    CoroutineRunner::DelayFrameCall(15, {*Global::playerData, &NetProxy::Ask4OfflineReward});
}

void LoginWindow::OnNetState(SocketState state) {
    static constexpr const char* kNames[] = {"None", "Connecting", "Open", "Closing", "Closed"};
    // The waiting mask stays on here, as the reply to the login is still to come.
    if (state == SocketState::Open) return NetProxy::ReqLogin();
    MaskManager::CloseNetWaiting();
    // The states count from -1, hence the shift: -1 is None, and 1 is Open.
    engine::Log::Warning("state is error: {}", kNames[int(state) + 1]);
    const SocketFault fault = NetManager::Instance()->Fault();
    ToastManager::ShowToastWithTextKey(fault == SocketFault::Untrusted ? "login_untrusted_text"
                                       : fault == SocketFault::Dropped ? "login_dropped_text"
                                                                       : "login_no_answer_text");
}

// The main window can't be made. The player is logged out and may try again.
void LoginWindow::OnNoGame() {
    NetManager::Instance()->CloseSocket();
    // The next try polls Global for a player, and without this would go by the one from the failed
    // try.
    Global::Reset();
    m_LoadBarGo.node->SetActive(false);
    SetLoginBtns(true);
    ToastManager::ShowToastWithTextKey("login_no_game_text");
}

}  // namespace VX
