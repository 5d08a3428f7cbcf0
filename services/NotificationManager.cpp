#include "services/NotificationManager.h"

#include "data/CfgData.h"
#include "engine/Time.h"
#include "platform/LocalNotifications.h"

namespace VX {

void NotificationManager::StartRegisterNotification() {
    if (!CfgData::IsInit) return;
    CleanNotification();
    const std::string title = CfgData::GetText("richling_text"), message = CfgData::GetText("tuisong_dingdian");
    NotificationMessage(TimeTargetNoon, title, message, 12, 0, true);
    NotificationMessage(TimeTargetNight, title, message, 19, 0, true);
}

void NotificationManager::NotificationMessage(int id, const std::string& title, const std::string& message, int hour,
                                              int minute, bool isRepeatDay) {
    constexpr int64_t kMinute = 60'000, kDay = 24 * 60 * kMinute;
    const int64_t now = (engine::Time::UtcMs() + engine::Time::UtcOffsetMinutes() * kMinute) % kDay / 1000 * 1000;
    const int64_t delay = (hour * 60 + minute) * kMinute - now;
    if (delay <= 0) return;
    platform::LocalNotifications::Notification reminder;
    reminder.id = id;
    reminder.delayMs = delay;
    reminder.repeatMs = isRepeatDay ? kDay : 0;
    reminder.title = title;
    reminder.message = message;
    reminder.colour = engine::Color::Hex("#FF4444FF");
    reminder.largeIcon = "app_icon";
    reminder.channel = "default";
    platform::LocalNotifications::Send(reminder);
}

void NotificationManager::CleanNotification() { platform::LocalNotifications::CancelAll(); }

}  // namespace VX
