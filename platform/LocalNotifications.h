#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "engine/base/Math.h"

namespace platform {

// Stands in for the phone's reminders: it keeps what it is to show.
struct LocalNotifications {
    struct Notification {
        int id = 0;
        int64_t delayMs = 0, repeatMs = 0;  // 0: once
        std::string title, message;
        engine::Color colour;
        bool sound = true, vibration = true, light = true;
        std::string largeIcon, soundName, channel;
    };
    static inline std::vector<Notification> scheduled;
    static void Send(Notification notification) { scheduled.push_back(std::move(notification)); }
    static void CancelAll() { scheduled.clear(); }
};

}  // namespace platform
