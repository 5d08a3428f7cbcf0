#pragma once
#include "net/Socket.h"
#include "ui/screens/MainWindowBase.h"
#include "ui/widgets/ExButton.h"
#include "ui/widgets/ProgressBar.h"

namespace VX {

// The first window: keeps the player at the door until account and game server have let them in.
class LoginWindow : public WindowBase {
public:
    using WindowBase::WindowBase;
    void Awake() override;
    void Start() override;

private:
    void SetLoginBtns(bool isActive);
    engine::Routine WaitSdkInit();
    void OnLoginClick(const std::string& loginType, int autoLogin);
    void OnRelogin();
    void OnSdkLoginResultNext();
    engine::Routine LoginWithServer();
    void OnNetState(SocketState state);
    void OnNoGame();

    engine::Bound<> m_LoadBarGo{*this, "LoadBarGo"};
    engine::Bound<ProgressBar> m_loadBar{*this, "loadBar"};
    engine::Bound<ExButton> m_BtnFacebookLogin{*this, "BtnFacebookLogin"};
    engine::Bound<ExButton> m_BtnGuestLogin{*this, "BtnGuestLogin"};
    engine::RoutineHandle mWaitSdk, mServerLogin;
};

}  // namespace VX
