#pragma once
#include <functional>
#include <string>
#include <vector>

namespace platform {

// Stands in for the phone's analytics library: it keeps what it was told.
class Analytics {
public:
    struct Event {
        std::string token;
        double revenue = 0;
        std::string currency;  // empty: no revenue
        bool operator==(const Event&) const = default;
    };
    struct Attribution {  // how the install came about
        std::string network, clickLabel;
    };

    static void Start(const std::string& applicationToken, int environment,
                      std::function<void(const Attribution&)> onAttribution);
    static void Track(Event event);
    static inline std::vector<Event> events;  // the last ones
};

}  // namespace platform
