#include "platform/Analytics.h"

#include "engine/Settings.h"
#include "platform/Later.h"

namespace platform {

void Analytics::Start(const std::string&, int, std::function<void(const Attribution&)> onAttribution) {
    const auto label = engine::Settings::Get<std::string>("invitedBy");
    if (!label.empty()) Later([=] { onAttribution({"shared link", label}); });
}

void Analytics::Track(Event event) {
    constexpr size_t kKept = 100;
    if (events.size() == kKept) events.erase(events.begin());
    events.push_back(std::move(event));
}

}  // namespace platform
