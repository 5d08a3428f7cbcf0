// What the player's model asks of the layers above it.
#include "data/IPlayerServices.h"
#include "data/popups/MainPopups.h"
#include "net/NetProxy.h"
#include "services/IronSourceBridge.h"
#include "ui/boxes/ToastManager.h"
#include "ui/screens/MaskManager.h"
#include "ui/screens/SwipeManager.h"
#include "ui/screens/UIManager.h"
#include "ui/sound/SoundManager.h"

namespace VX {
namespace {

// Each override hands its call straight on to a static method or singleton and keeps no state, so
// the model can start requests, popups, masks, sounds and ads while depending on the interface
// alone.
class PlayerServices : public IPlayerServices {
public:
    // The cast is unchecked: the model's plain numbers have to follow the order of
    // ActivityClientScene, where 1 is ReqInitAllActData and 4 is ActivityTimerCheck. A new scene
    // belongs at the end of that enum, or the numbers shift.
    void ReqActivityInfo(int sceneId) override { NetProxy::ReqActivityInfo(ActivityClientScene(sceneId)); }
    void ReqPlayerMineQuery(int sceneId) override { NetProxy::onPlayerMineQuery(sceneId); }
    void ReqGetCardGroupReward(int groupId) override { NetProxy::ReqGetCardGroupReward(groupId); }
    void ReqShader(int64_t inviterId) override { NetProxy::ReqShader(inviterId); }
    void ReqLangSetting(pb::LanguageType language) override { NetProxy::ReqLangSetting(language); }

    void ShowPopup(const char* name, engine::Payload parameter, engine::Callback<> onClose) override {
        UIManager::ShowPopup(name, std::move(parameter), std::move(onClose));
    }
    void ClosePopup(const char* name) override { UIManager::ClosePopup(name); }
    // The guide counts as showing for as long as its popup is among the open ones.
    bool IsGuideShowing() override { return UIManager::ContainsOpenPopup(PopupConst::NewPlayerGuidePopup); }
    void ShowNetWaiting() override { MaskManager::ShowNetWaiting(); }
    void CloseNetWaiting() override { MaskManager::CloseNetWaiting(); }
    void ShowToastWithTextKey(const std::string& key) override { ToastManager::ShowToastWithTextKey(key); }
    bool IsSwipeActive() override { return SwipeManager::IsActive(); }
    void ShowRewardedVideo(engine::Callback<> onRewarded) override {
        IronSourceBridge::Instance().ShowRewardedVideo(std::move(onRewarded));
    }
    void StopPlay() override {
        SoundManager::StopAll();
        SwipeManager::ClearAll();
        MaskManager::CloseAlhpaMask();
        MaskManager::CloseNetWaiting();
    }
};

}  // namespace

// The model owns the object from here on. Its class is local to this file, so nothing else can
// create one.
void NetProxy::RegisterPlayerServices() { SetServices(std::make_unique<PlayerServices>()); }

}  // namespace VX
