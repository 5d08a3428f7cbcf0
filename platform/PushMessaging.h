#pragma once
#include <map>
#include <string>

#include "engine/base/Signal.h"
#include "engine/scene/Pending.h"

namespace platform {

// Stands in for the phone's push messages. With the setting "pushToken" they are available.
class PushMessaging {
public:
    struct Message {
        std::string title, body, from, link;
        std::map<std::string, std::string> data;
    };
    static constexpr int kAvailable = 0;

    static engine::Pending<int> CheckDependencies();  // answers a status
    static engine::Pending<bool> Subscribe(const std::string& topic);
    static engine::Pending<bool> RequestPermission();
    static engine::Signal<const std::string&>& OnToken();
    static engine::Signal<const Message&>& OnMessage();
};

}  // namespace platform
