/*
 * Turns times of day on the device's clock into delays and hands them to the platform's
 * notifications. Registering cancels everything first, so that doing it again leaves no
 * duplicates, and does nothing before the tables are loaded.
 */
#include "services/NotificationManager.h"

#include "data/CfgData.h"
#include "engine/base/Time.h"
#include "platform/LocalNotifications.h"

namespace VX {
namespace {

constexpr int64_t kMinute = 60'000, kDay = 24 * 60 * kMinute;

// UTC moved by the device's offset, so that whole days divide at local midnight.
int64_t Now() { return engine::Time::UtcMs() + engine::Time::UtcOffsetMinutes() * kMinute; }

}  // namespace

void NotificationManager::StartRegisterNotification() {
    if (!CfgData::IsInit) return;
    CleanNotification();
    const std::string title = CfgData::GetText("richling_text"), message = CfgData::GetText("tuisong_dingdian");
    NotificationMessage(TimeTargetNoon, title, message, 12, 0, true);
    NotificationMessage(TimeTargetNight, title, message, 19, 0, true);
}

void NotificationManager::NotificationMessage(int id, const std::string& title, const std::string& message, int hour,
                                              int minute, bool isRepeatDay) {
    const int64_t midnight = Now() / kDay * kDay;
    NotificationMessage(id, title, message, midnight + (hour * 60 + minute) * kMinute, isRepeatDay);
}

void NotificationManager::NotificationMessage(int id, const std::string& title, const std::string& message,
                                              int64_t newDate, bool isRepeatDay) {
    // The clock is cut to whole seconds, so the delay can be up to 999 ms longer. At 15:00 the
    // reminder for 19:00 gets 14,400,000 ms, while the one for 12:00 is past and isn't sent, even
    // if it repeats.
    const int64_t delay = newDate - Now() / 1000 * 1000;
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
