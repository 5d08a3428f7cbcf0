/*
 * Makes up a player's next step as a line of text, by chance. The seed settles once what kind of
 * player it is, and Act then tries the rare events first and a touch last. Act reads the screen
 * anew on each call that gets as far as a touch, and only mLast is carried over between touches.
 */
#include "monkey/Monkey.h"

#include <fmt/format.h>

#include <algorithm>

#include "monkey/Sight.h"

namespace VX {

// Twelve seeds in a row give every mix once. Seed 9 has grown, has a bad line and hears late; seed
// 5 has grown and turns. A bad line and turning exclude each other.
Monkey::Monkey(unsigned seed)
    : mChance(seed),
      mGrown(seed % 2),
      mBadLine(seed / 2 % 3 == 1),
      mTurns(seed / 2 % 3 == 2),
      mHearsLate(seed / 6 % 2) {}

std::string Monkey::Begin() { return mGrown ? fmt::format("server grow {}", 2 + Below(40)) : "wait 0.1"; }

std::string Monkey::Act() {
    static constexpr const char* kMishaps[] = {"refuse", "lose", "late 3", "late 15", "cut"};
    static constexpr const char* kShapes[] = {"720 1280", "1080 2400", "1280 720", "1536 2048", "600 600"};
    static constexpr int kLateness[] = {0, 1, 300, 1500, 4000};  // ms
    if (mBadLine && OneIn(20)) return AnyOf(kMishaps);
    if (mHearsLate && OneIn(30)) return fmt::format("server late {}", AnyOf(kLateness));
    if (mTurns && OneIn(30)) return fmt::format("window {}", AnyOf(kShapes));
    if (OneIn(100)) return "characters";

    const auto pressable = Sight().pressable;
    // Target must not get an empty list, as AnyOf would divide by its size.
    if (pressable.empty()) return "wait 0.5";
    // One time in six it stays with the last target, provided that can still be pressed.
    if (!OneIn(6) || !std::ranges::count(pressable, mLast)) mLast = Target(pressable);  // else taps and taps
    if (OneIn(15)) return fmt::format("hold {} 1.2", mLast);
    if (OneIn(12)) return fmt::format("drag {} {} {}", mLast, Below(500) - 250, Below(800) - 400);
    if (OneIn(40)) return "type " + mLast;
    return "press " + mLast;
}

// Often what brings the game on, else one would mostly be reading help.
std::string Monkey::Target(const std::vector<std::string>& pressable) {
    static constexpr const char* kMain[] = {"SlotSpinButton", "SlotSpinButton", "BtnAutoBuy", "CloseBtn",
                                            "BtnAttack",      "StealTarget",    "BtnSure",    "ActiveButton"};
    const std::string wanted = AnyOf(kMain);
    const auto found = std::ranges::find_if(pressable, [&](auto& name) { return name.find(wanted) != name.npos; });
    // Even when the wanted button is there, half the picks are left to chance, which keeps the
    // rest of the screen in play.
    return found != pressable.end() && OneIn(2) ? *found : AnyOf(pressable);
}

std::string Monkey::Pause() {
    const int kind = Below(10);
    // Of ten pauses about two are none, four are under 0.5 s, three under 3 s and one under 20 s.
    const int tenths = kind < 2 ? 0 : kind < 6 ? Below(5) : kind < 9 ? Below(30) : Below(200);
    return fmt::format("wait {}", tenths / 10.0);
}

}  // namespace VX
