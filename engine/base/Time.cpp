/*
 * Computes the calendar time from a start moment plus `real`, so between two steps it stands
 * still.
 */
#include "engine/base/Time.h"

#include <chrono>
#include <ctime>

namespace engine {

int64_t Time::UtcMs() {
    if (!startUtcMs) {
        using namespace std::chrono;
        // With 5000 ms now and `real` at 2, the start is 3000.
        startUtcMs = duration_cast<milliseconds>(system_clock::now().time_since_epoch()).count() - int64_t(real * 1000);
    }
    return startUtcMs + int64_t(real * 1000);
}

std::tm Time::Local() {
    const std::time_t seconds = UtcMs() / 1000;
    std::tm local{};
    localtime_r(&seconds, &local);
    return local;
}

int Time::UtcOffsetMinutes() { return int(Local().tm_gmtoff / 60); }

}  // namespace engine
