#pragma once
#include "engine/touch/Reach.h"

namespace engine {

// What a component implements whose button may say something so new that no finger can mean it yet.
class INews {
public:
    virtual bool IsRead() const = 0;

protected:
    ~INews() = default;
};

// What a finger can mean. What has just come to light under it, as a screen opened, closed or changed, takes no press
// until the player has had time to see it, nor does anything on a new screen. Who is pressed by name (Touch::Press)
// is always meant.
class Aim {
public:
    bool CanMean(const Reach& reach, Vector2 place);  // as the finger comes down

private:
    void Look(const Reach& reach);

    // Where the finger came down last: who takes its presses there, since when, and who did when the player could
    // last have seen it. Nodes by their ids, 0 for nobody.
    Vector2 mPlace;
    int mHere = 0, mSeen = 0;
    double mSince = 0;
};

}  // namespace engine
