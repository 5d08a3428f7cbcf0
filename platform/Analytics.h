#pragma once
#include <functional>
#include <string>
#include <vector>

namespace platform {

// Stands in for the phone's analytics library: it keeps what it was told. The setting "invitedBy" is the
// player whose shared link led to the install.
class Analytics {
public:
    struct Event {
        std::string token;
        double revenue = 0;
        std::string currency;  // empty: no revenue
        bool operator==(const Event&) const = default;
    };
    struct Attribution {  // how the install came about, as far as it is known
        std::string trackerName, trackerToken, network, campaign, adgroup, creative, clickLabel, adid;
    };
    struct Config {
        std::string applicationToken;
        bool production = false;
        std::function<void(const std::string& link)> onDeferredLink;  // which led to the store
        std::function<void(const Attribution&)> onAttribution;
    };

    static void Start(const Config& config);
    static void Track(Event event);
    static inline std::vector<Event> events;  // the last ones
};

}  // namespace platform
