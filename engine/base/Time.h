#pragma once
#include <cstdint>
#include <ctime>

namespace engine {

// One clock for all. Seconds, unless a name says otherwise.
struct Time {
    static inline double now = 0;   // game time, runs at `scale`
    static inline double real = 0;  // since the start
    static inline double scale = 1;
    static inline double delta = 0;      // of game time, this frame
    static inline double realDelta = 0;  // of real time, this frame
    static inline long frame = 0;

    static inline double pace = 0;  // seconds that each frame takes while the game is filmed; 0: as the clock says

    static int64_t UtcMs();         // since 1970
    static std::tm Local();         // the device's clock, now
    static int UtcOffsetMinutes();  // of that

    static void Step(double seconds) {
        realDelta = seconds, delta = seconds * scale;
        real += realDelta, now += delta;
        ++frame;
    }

    static inline int64_t startUtcMs = 0;  // what UtcMs was when `real` was 0; 0: the system's clock
};

}  // namespace engine
