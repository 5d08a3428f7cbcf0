#pragma once
#include <cstdint>
#include <functional>
#include <memory>

#include "core/ScreenName.h"
#include "engine/base/Callback.h"
#include "protocol/Protocol.h"

namespace VX {

// What the player's model asks of the layers above it: a few requests, screens, and what may hold the
// player up. The server API's folder fills it at start; tests fill it with a recorder.
class IPlayerServices {
public:
    virtual ~IPlayerServices() = default;

    virtual void ReqActivityInfo(int sceneId) = 0;
    virtual void ReqPlayerMineQuery(int sceneId) = 0;
    virtual void ReqGetCardGroupReward(int groupId) = 0;
    virtual void ReqShader(int64_t inviterId) = 0;
    virtual void ReqLangSetting(pb::LanguageType language) = 0;

    virtual void ShowPopup(const char* name, engine::Payload parameter, engine::Callback<> onClose) = 0;
    virtual void ClosePopup(const char* name) = 0;
    virtual bool IsGuideShowing() = 0;
    virtual void ShowNetWaiting() = 0;
    virtual void CloseNetWaiting() = 0;
    virtual void ShowToastWithTextKey(const std::string& key) = 0;
    virtual bool IsSwipeActive() = 0;  // nothing holds the swipe lock
    virtual void ShowRewardedVideo(engine::Callback<> onRewarded) = 0;
    virtual void StopPlay() = 0;  // sounds, activity icons, swipe locks and masks, when a player's data goes

    template <class T>
    void ShowPopup(ScreenName<T> screen, std::type_identity_t<T> parameter, engine::Callback<> onClose = {}) {
        ShowPopup(screen.name, engine::Payload(std::move(parameter)), std::move(onClose));
    }
    void ShowPopup(ScreenName<> screen, engine::Callback<> onClose = {}) {
        ShowPopup(screen.name, engine::Payload(), std::move(onClose));
    }
};

IPlayerServices& Services();
void SetServices(std::unique_ptr<IPlayerServices> services);

}  // namespace VX
