#pragma once
#include <array>
#include <memory>

#include "engine/widgets/Image.h"
#include "game/slots/SlotBarManager.h"

namespace VX {

// Shows a jackpot, which the strips of the reels don't hold: another symbol's place on the strip wears its
// picture, until a later result would stop there.
class JackpotSpecialEvent {
public:
    using Reels = std::array<SlotBarManager*, 3>;  // in the order of the symbols that they show
    explicit JackpotSpecialEvent(const Reels& reels) : mReels(reels) {}

    // Puts the stand-in into the result.
    void AdjustSpinResultsForJackpot(std::array<SlotSymbol, 3>& symbols);
    int StopOf(size_t reel, SlotSymbol symbol) const;  // any place of it, or the one that wears the picture

private:
    struct Painted {
        int index = -1;  // none
        std::shared_ptr<const engine::Sprite> regular, blurred;
    };
    void Paint(size_t reel, int index);
    void Restore(size_t reel);

    Reels mReels;
    std::array<Painted, 3> mPainted;
};

}  // namespace VX
