#pragma once
#include <chrono>
#include <ctime>

namespace engine {

// For std::chrono. It also runs while the machine sleeps, when the steady clock stands still.
struct BootClock {
    using duration = std::chrono::nanoseconds;
    using rep = duration::rep;
    using period = duration::period;
    using time_point = std::chrono::time_point<BootClock>;
    static constexpr bool is_steady = true;

    static time_point now() {
        timespec passed{};
        clock_gettime(CLOCK_BOOTTIME, &passed);
        return time_point(std::chrono::seconds(passed.tv_sec) + std::chrono::nanoseconds(passed.tv_nsec));
    }
};

}  // namespace engine
