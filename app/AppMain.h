#pragma once
#include "engine/scene/Node.h"
#include "platform/PushMessaging.h"

namespace VX {

// The root of the main scene: puts the client together, brings it to the login window, and brings the
// player's model up to date after a long absence.
class AppMain : public engine::Component {
public:
    using Component::Component;
    void Awake() override;
    void Start() override;
    void OnApplicationFocus(bool focus) override;
    void OnApplicationQuit() override;

private:
    engine::Routine StartUp();
    engine::Routine StartGame();
    void InitPhoneServices();
    engine::Routine InitPushMessages();
    void OnMessageReceived(const platform::PushMessaging::Message& message);
    void OnTokenReceived(const std::string& token);

    int64_t mLeft = 0;  // in seconds since 1970
};

}  // namespace VX
