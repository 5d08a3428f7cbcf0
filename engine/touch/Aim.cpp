#include "engine/touch/Aim.h"

#include <algorithm>

#include "engine/scene/Need.h"
#include "engine/stage/Screen.h"
#include "engine/touch/Raycaster.h"
#include "engine/tween/Tween.h"
#include "engine/widgets/Text.h"

namespace engine {
namespace {

constexpr double kSight = 0.35;  // seconds from a change to a finger that heeds it
constexpr double kRest = 0.5;    // seconds after which a finger doesn't tap on, but means something new

double RestFor(bool isMoney) { return isMoney ? 2 * kRest : kRest; }

// What lies at a place: each is null if there is none.
struct There {
    const Node* button = nullptr;
    const Raycaster* screen = nullptr;

    There(const Reach& reach, Vector2 place) {
        if (const Node* taker = reach.At(place))
            button = Reach::PressedAt(*taker), screen = taker->GetAbove<Raycaster>();
    }
    int ButtonId() const { return button ? button->id : 0; }
    int ScreenId() const { return screen ? screen->node.id : 0; }
};

// The texts that tell what is at stake now. They lie in the button or beside it.
std::vector<Text*> StakeOf(const Node& button) {
    std::vector<Text*> shown;
    for (const auto& name : button.Setting<std::vector<std::string>>("stake")) {
        const Node* around = &button;
        while (around->Parent() && !around->Find(name)) around = around->Parent();
        if (Text& text = Need<Text>(*around, name); text.ActiveAndEnabled()) shown.push_back(&text);
    }
    return shown;
}

// They grow for a moment from where they are aligned, into the room that they have.
void LetStandOut(const std::vector<Text*>& texts) {
    for (const Text* text : texts) {
        const Vector2 size = text->node.transform.Size();
        const float width = std::clamp(text->PreferredWidth(), 1.0f, std::max(size.x, 1.0f));
        const float more = std::clamp((size.x + 10) / width - 1, 0.08f, 0.3f);
        Tween::Complete(text->node);  // as they did for the last press
        Tween::PunchScale(text->node, {more, more}, 0.4, 0);
        const Vector2 way = size * (text->node.transform.pivot - text->align) * more;
        Tween::PunchPosition(text->node, {way.x, way.y}, 0.4, 0);
    }
}

}  // namespace

// On the same button, however large it is, or close by, however small the window is and however fine the phone's
// screen.
bool Aim::Tap::IsWith(const Tap& other) const {
    constexpr float kSlip = 64;  // pixels
    return (on && on == other.on) || (place - other.place).Length() * std::min(Screen::pixel, 1.0f) < kSlip;
}

// Whether something has come to light there since the last tap, but for what only a mask had covered.
bool Aim::IsNew(const Reach& reach, const Tap& tap) const {
    return std::ranges::any_of(mTaps, [&](const Tap& before) {
        if (!before.IsWith(tap) || tap.when >= before.when + kSight) return false;
        const There there(reach, before.place);
        return there.button && there.ButtonId() != before.on && (before.on || there.ScreenId() == before.screen);
    });
}

// A press of the same button that wasn't taken was answered, and whoever has seen that may press again.
bool Aim::IsHasty(const Tap& tap, Deed wanted) const {
    return std::ranges::any_of(mTaps, [&](const Tap& before) {
        return (before.IsWith(tap) || wanted == kMoney) &&
               tap.when < before.when + (before.on == tap.on ? kSight : kRest);
    });
}

// What the finger has done there, if it only taps on.
Aim::Deed Aim::DoneBefore(const Tap& tap) const {
    Deed done = kNothing;
    for (const Tap& before : mTaps) {
        const double rested = std::max(before.when + RestFor(before.deed == kMoney), Screen::free + kSight);
        if (before.IsWith(tap) && tap.when < rested) done = std::max(done, before.deed);
    }
    return done;
}

bool Aim::CanMean(const Reach& reach, Vector2 place) {
    constexpr double kMemory = 2;  // seconds, more than a good line takes to answer
    std::erase_if(mTaps, [](const Tap& tap) { return Time::real > tap.when + kMemory; });

    const There there(reach, place);
    const auto stake = there.button ? StakeOf(*there.button) : std::vector<Text*>();
    const Deed deed = !stake.empty() && there.button->Setting("money", false) ? kMoney : kSomething;
    Tap tap{place, Time::real, there.ButtonId(), there.ScreenId()};
    tap.deed = DoneBefore(tap);

    bool canMean = there.button && tap.when >= there.screen->since + kSight && !IsNew(reach, tap);
    if (!stake.empty() && (tap.deed || IsHasty(tap, deed))) canMean = false;
    for (const Text* text : stake) canMean = canMean && tap.when >= text->Since() + RestFor(deed == kMoney);
    if (canMean)
        tap.deed = std::max(tap.deed, deed);
    else
        LetStandOut(stake);
    mTaps.push_back(tap);
    return canMean;
}

}  // namespace engine
