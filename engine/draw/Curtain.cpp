#include "engine/draw/Curtain.h"

#include "engine/base/Time.h"
#include "engine/draw/Display.h"
#include "engine/stage/Screen.h"

namespace engine {

bool Curtain::Hides(const Painter& next, Display& display) {
    constexpr double kPatience = 1.5, kBlink = 0.1, kToLook = 0.3;
    constexpr double kArrival = 0.5;  // seconds in which a screen that was seen may still get parts
    const double age = Time::real - Screen::since;
    if (age >= (mSeen == Screen::since ? kArrival : kPatience)) return false;
    if (display.IsReady(next)) return mSeen = Screen::since, false;
    if (age > kBlink) mUp = Time::real + kToLook;
    return true;
}

bool Curtain::IsUp() const { return Time::real >= mUp; }

}  // namespace engine
