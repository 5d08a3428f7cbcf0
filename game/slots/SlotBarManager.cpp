/*
 * Turns one reel and brings it to a stop at a wanted place. SetUpSymbols must come first, as it
 * makes a sharp and a blurred picture for each symbol; ActivateSpin then sets the reel going, and
 * Update moves it on each frame. EndSpin only names the goal and waits: Update keeps turning until
 * the goal comes by, then clears mEndSpinning, and the routine goes on with the stop animation and
 * its sound. The turn is kept as a fraction in mSpinAmount, while places are counted in cells.
 */
#include "game/slots/SlotBarManager.h"

#include <algorithm>
#include <cmath>

#include "core/CoroutineRunner.h"
#include "core/ResourceManager.h"
#include "core/Tool.h"
#include "data/CfgData.h"
#include "data/ControllerManager.h"
#include "engine/base/Random.h"
#include "engine/tween/Tween.h"
#include "ui/sound/SoundConst.h"
#include "ui/sound/SoundManager.h"

namespace VX {

COMPONENT(SlotBarManager);

using engine::Call, engine::Routine, engine::Seconds;

namespace {

constexpr float kTurnsPerSecond = 2.6f;

const char* NameOf(SlotSymbol symbol) {
    // The names stand in the order of the SlotSymbol values, which index them unchecked. They are
    // also picture names, so a new symbol needs its entry here and two pictures, the second ending
    // in "Blured".
    static constexpr const char* kNames[] = {"None",       "Coin",  "GoldSack", "Attack", "Steal",
                                             "LuckyEvent", "Spins", "Jackpot",  "Mine",   "Shield"};
    return kNames[int(symbol)];
}

engine::Image* AddCell(engine::Node& group, const std::string& picture) {
    // The cell exists at once and gets its sprite when that has loaded, so the order of loading
    // can't mix up the strip.
    auto& image = group.AddChild(picture).Add<engine::Image>();
    const auto show = [&image](std::shared_ptr<const engine::Sprite> sprite) {
        Tool::SetImage(image, sprite, CfgData::SlotBarSize);
    };
    ResourceManager::LoadAssetAsync<engine::Sprite>(picture, {image, show});
    return &image;
}

}  // namespace

int SlotBarManager::AnyPlaceOf(const std::function<bool(SlotSymbol)>& wanted) {
    const auto& strip = CfgDataEx::barSymbols;
    // The search starts anywhere and wraps: with 5 places and start 3 it tries 3, 4, 0, 1, 2. A
    // place that follows a long run of unwanted ones is found more often. The 0 returned for no
    // match looks like a real place, so callers can't tell the two apart.
    const int count = int(strip.size()), start = engine::Random::Below(count);
    for (int i = 0; i < count; ++i)
        if (const int place = (start + i) % count; wanted(strip[size_t(place)])) return place;
    return 0;
}

void SlotBarManager::SetUpSymbols(const std::vector<SlotSymbol>& strip) {
    for (const SlotSymbol symbol : strip) {
        const std::string name = NameOf(symbol);
        // Cells are appended in strip order, which makes a place on the strip also an index into
        // mCells. A second call would lengthen the reel.
        mCells.push_back({AddCell(*m_RegularGroup.node, name), AddCell(*m_BluredGroup.node, name + "Blured")});
    }
    SetBlurred(false);
}

void SlotBarManager::SetSymbolByIndex(int index) {
    mResultSymbolIndex = index;
    mSpinAmount = float(index) / float(mCells.size());
    Place(float(index));
}

void SlotBarManager::SetBlurred(bool blurred) {
    m_BluredGroup.node->SetActive(blurred);
    m_RegularGroup.node->SetActive(!blurred);
}

void SlotBarManager::LiftSymbol() {
    constexpr int kBeats = 3;
    mAnimator.Play("win");
    engine::Tween::Scale(CellAt(mResultSymbolIndex).regular->node, engine::Vector3(1, 1, 1) * 1.16f, 0.2)
        .BackAndForth(2 * kBeats);
}

void SlotBarManager::ActivateSpin() {
    // A symbol may still be pulsing from the last win; its tween is completed so that it doesn't
    // go on while the reel turns.
    engine::Tween::Complete(CellAt(mResultSymbolIndex).regular->node);
    mSpinning = true, mEndSpinning = false;
    SetBlurred(true);
}

// The animation's name is taken by value, since it is needed after the wait.
Routine SlotBarManager::EndSpin(int index, std::string animation) {
    mResultSymbolIndex = index;
    mSpinning = mReadyToStop = false, mEndSpinning = true;
    co_await engine::Until([this] { return !mEndSpinning; });
    const float length = mAnimator.Length(animation);
    mAnimator.Play(animation);
    SetBlurred(false);
    ScheduleStopSound(length);
    if (length > 0) co_await Seconds(length);
    mAnimator.Play("None");
}

void SlotBarManager::Update() {
    if (!mSpinning && !mEndSpinning) return;
    const float turned = mSpinAmount + kTurnsPerSecond * float(engine::Time::delta);
    mSpinAmount = turned - std::floor(turned);
    const float position = mSpinAmount * float(mCells.size()), goal = float(mResultSymbolIndex);
    // wentPast needs the old mReadyToStop, so it is computed before the next line changes that.
    // Take 10 cells, goal 9 and a ready reel at 8.8: a long frame of 1.4 cells leads to 0.2, which
    // is below the goal although the goal was passed.
    const bool wentRound = turned >= 1, wentPast = mReadyToStop && wentRound;  // in one long frame
    // A reel already beyond its goal has to go round first. With 10 cells, goal 4 and position 6
    // it runs on to the end, becomes ready when it wraps to, say, 0.2, and stops once it reaches
    // 4. Goal 0 is met in the very frame that wraps.
    mReadyToStop = mReadyToStop || (mEndSpinning && (wentRound || position < goal));
    if (!mReadyToStop || (position < goal && !wentPast)) return Place(position);
    mEndSpinning = mReadyToStop = false;
    // The last frame usually overshoots a little, so the reel is set exactly on its goal.
    SetSymbolByIndex(mResultSymbolIndex);
}

// The cell in the middle and its neighbours show; the others are parked outside the window.
void SlotBarManager::Place(float position) {
    constexpr float kCell = 110, kGap = 1.1f, kParked = 100;
    const float count = float(mCells.size());
    for (size_t i = 0; i < mCells.size(); ++i) {
        // Distances are taken round the ring, in cells stretched by the gap. With 10 cells and
        // position 9.5, cell 0 is at -10.45, gets 11 added and ends at 0.55, which is y 60.5, just
        // across the middle from cell 9 at -60.5.
        float away = std::fmod(float(i) - position, count) * kGap;
        if (away > count / 2.2f)
            away -= kGap * count;
        else if (away < -count / 2.2f)
            away += kGap * count;
        const float y = kCell * (std::abs(away) < 1.8f ? away : kParked);
        mCells[i].regular->node.transform.SetLocalPosition({0, y});
        // Both pictures move together, so that switching the blur never makes the strip jump.
        mCells[i].blurred->node.transform.SetLocalPosition({0, y});
    }
}

// It ends just before the stop animation does.
void SlotBarManager::ScheduleStopSound(float animationLength) {
    SoundManager::LoadAudioClip(SoundConst::ReelStop,
                                {*this, [this, animationLength](std::shared_ptr<const engine::AudioClip> clip) {
                                     // An animation of 1 second and a clip of 0.6 give a delay of
                                     // 0.3. A clip that didn't load counts as 0 long, and a clip
                                     // longer than the animation starts at once.
                                     const float delay = animationLength - (clip ? clip->length : 0) - 0.1f;
                                     CoroutineRunner::DelayCall(std::max(0.0f, delay),
                                                                Call<&SlotBarManager::PlayStopSound>(*this));
                                 }});
}

void SlotBarManager::PlayStopSound() {
    if (ControllerManager::SlotMachineController) ControllerManager::SlotMachineController->PlayNextSpinSound();
    SoundManager::PlayFx(SoundConst::ReelStop);
}

}  // namespace VX
