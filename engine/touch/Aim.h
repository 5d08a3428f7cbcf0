#pragma once
#include <vector>

#include "engine/touch/Reach.h"

namespace engine {

// What a finger can mean as it comes down. Who is pressed by name (Touch::Press) is always meant.
//
// What has just come to light, on a new screen or where the finger came down before, takes no press until the player
// has had time to see it.
//
// What costs something, or decides what can't be taken back, also takes none of a finger that hammers: it must not have
// come down at or around there for half a second, whatever lay there then. The player must have been able to read as
// long what is at stake, and to see what the last press there has brought. Layouts mark such a button by the texts that
// tell it: "@stake": ["TextCoinCost"]. "@calm": 1 asks for a whole second.
class Aim {
public:
    bool CanMean(const Reach& reach, Vector2 place);

private:
    struct Tap {
        Vector2 place;
        double when;
        int on;  // the id of the node that took its press; 0: none
    };
    std::vector<Tap> mTaps;  // the latest ones, also those that weren't meant
};

}  // namespace engine
