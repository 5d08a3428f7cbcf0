#pragma once

namespace engine {

class Display;
class Painter;

// A page or a popup that comes is first seen whole: what was there before stays until nearly all of its pictures are
// here, or that takes too long. What it shows later waits for nothing.
class Curtain {
public:
    bool Hides(const Painter& next, Display& display);  // asked before each frame that would look different
    bool IsUp() const;  // and the player has had time to see what lay behind it: presses can be meant for that

private:
    double mSeen = -1;  // the newest screen that was, by when it came
    double mUp = 0;
};

}  // namespace engine
