#include "app/AppOfVersionAndHotCheck.h"
#include "app/HotUpdateManager.h"
#include "app/LoadingWindow.h"
#include "core/EventManager.h"
#include "core/ResourceManager.h"
#include "data/Global.h"
#include "data/events/ProgramEvents.h"
#include "engine/scene/Node.h"
#include "net/NetManager.h"
#include "ui/screens/MaskManager.h"
#include "ui/screens/SwipeManager.h"
#include "ui/screens/UIManager.h"

namespace VX {

// Back to the login window, whenever a player is logged out or the connection is lost. What belongs to the
// whole process stays: the server API and its handlers, the language, the sound.
class Restart : public engine::Component {
public:
    using Component::Component;
    void Awake() override {
        EventManager::Listen(EventIds::Event_SDK_LogoutResult, engine::Call<&Restart::OnSdkLogout>(*this));
    }

private:
    void OnSdkLogout() {
        SwipeManager::ClearAll();
        NetManager::Instance()->CloseSocket();  // first: what a closing screen asks for would come unseen
        UIManager::CloseAll();
        Global::Reset();
        MaskManager::CloseNetWaiting();
        MaskManager::CloseAlhpaMask();
        ResourceManager::ClearCaches();
        HotUpdateManager::IsAlreadyHot = true;
        AppOfVersionAndHotCheck::InitializeAsync({*this, [] {
                                                      UIManager::ShowWindow(WindowConst::LoginWindow);
                                                      LoadingWindow::Close();
                                                  }});
    }
};

COMPONENT(Restart);

}  // namespace VX
