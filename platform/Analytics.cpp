/*
 * Plays back an install attribution from a setting and collects tracked events in a capped list.
 * Without an inviter, Start returns before queueing anything, so neither callback runs.
 */
#include "platform/Analytics.h"

#include "engine/program/Settings.h"
#include "platform/Later.h"

namespace platform {

void Analytics::Start(const Config& config) {
    const auto inviter = engine::Settings::Get<std::string>("invitedBy");
    if (inviter.empty()) return;
    Later([=] {
        Attribution attribution;
        attribution.network = "shared link";
        attribution.clickLabel = inviter;
        config.onDeferredLink("client://invitation?label=" + inviter);
        config.onAttribution(attribution);
    });
}

void Analytics::Track(Event event) {
    constexpr size_t kKept = 100;
    // The oldest event goes first, so the list stays at 100 or fewer.
    if (events.size() == kKept) events.erase(events.begin());
    events.push_back(std::move(event));
}

}  // namespace platform
