#pragma once
#include <functional>
#include <vector>

#include "data/CfgDataEx.h"
#include "engine/motion/Animator.h"
#include "engine/scene/Bound.h"
#include "engine/widgets/Image.h"

namespace VX {

// One reel: a strip of symbols that only ever turns forward. While it turns fast the pictures are blurred.
class SlotBarManager : public engine::Component {
public:
    using Component::Component;

    static int AnyPlaceOf(const std::function<bool(SlotSymbol)>& wanted);  // on the strip; 0 when there is none

    void SetUpSymbols(const std::vector<SlotSymbol>& strip);
    void SetSymbolByIndex(int index);  // at rest
    void ActivateSpin();

    // Goes on until it comes by this place of the strip, and ends when its stop animation has ended.
    engine::Routine EndSpin(int index, std::string animation);
    void LiftSymbol();                                            // has won
    void ShowHope(bool shows) { m_Wait.node->SetActive(shows); }  // the others match already
    int ResultSymbolIndex() const { return mResultSymbolIndex; }

    struct Cell {
        engine::Image *regular = nullptr, *blurred = nullptr;
    };
    const Cell& CellAt(int index) const { return mCells[size_t(index)]; }

    void Update() override;

private:
    void SetBlurred(bool blurred);
    void Place(float position);  // in cells, in the middle of the window
    void ScheduleStopSound(float animationLength);
    void PlayStopSound();

    engine::Bound<> m_RegularGroup{*this, "RegularGroup"}, m_BluredGroup{*this, "BluredGroup"}, m_Wait{*this, "Wait"};
    engine::Animator& mAnimator = *node.Get<engine::Animator>();
    std::vector<Cell> mCells;
    float mSpinAmount = 0;  // of a whole turn
    int mResultSymbolIndex = 0;
    bool mSpinning = false, mEndSpinning = false, mReadyToStop = false;
};

}  // namespace VX
