#pragma once
#include <string>

#include "core/Singleton.h"

namespace VX {

// Reminds the player of the game twice a day. Nothing uses it yet.
class NotificationManager : public Singleton<NotificationManager> {
public:
    static constexpr int TimeTargetNoon = 2, TimeTargetNight = 3;
    void StartRegisterNotification();
    // Today at that time on the device's clock, unless it is past, and from then on perhaps every day.
    void NotificationMessage(int id, const std::string& title, const std::string& message, int hour, int minute,
                             bool isRepeatDay);
    void NotificationMessage(int id, const std::string& title, const std::string& message, int64_t newDate,
                             bool isRepeatDay);  // in ms of the device's clock since 1970
    void CleanNotification();
};

}  // namespace VX
