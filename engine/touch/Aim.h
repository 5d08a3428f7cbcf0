#pragma once
#include <vector>

#include "engine/touch/Reach.h"

namespace engine {

// What a finger can mean as it comes down. Who is pressed by name (Touch::Press) is always meant.
//
// What has just come to light, on a new screen or where the finger came down before, takes no press until the player
// has had time to see it.
//
// What costs something, or decides what can't be taken back, must be meant. Layouts mark such a button by the texts
// that tell what is at stake: "@stake": ["TextCoinCost"]. While any of them shows, the player must have been able to
// read them for half a second, and a finger that did something there and only taps on does no more before it has rested
// as long, not even on another screen, which its own tap may have opened. A press that comes too early lets the texts
// stand out, and doesn't begin that time anew.
//
// "@money": true, of what is paid with money, asks for a whole second, and for a finger that taps nowhere else.
class Aim {
public:
    bool CanMean(const Reach& reach, Vector2 place);
    void ForgetLast() {  // it has become a drag
        if (!mTaps.empty()) mTaps.pop_back();
    }

private:
    enum Deed { kNothing, kSomething, kMoney };
    struct Tap {
        Vector2 place;
        double when;
        int on, screen;        // the ids of the button that it came down on, 0: none, and of what that lies on
        Deed deed = kNothing;  // what the finger has done there, by this tap or by one after which it only tapped on
        bool IsWith(const Tap& other) const;
    };
    bool IsNew(const Reach& reach, const Tap& tap) const;
    bool IsHasty(const Tap& tap, Deed wanted) const;
    Deed DoneBefore(const Tap& tap) const;

    std::vector<Tap> mTaps;  // the latest ones
};

}  // namespace engine
