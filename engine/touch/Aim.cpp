#include "engine/touch/Aim.h"

#include <algorithm>

#include "engine/scene/Need.h"
#include "engine/stage/Screen.h"
#include "engine/touch/Raycaster.h"
#include "engine/widgets/Text.h"

namespace engine {
namespace {

constexpr double kSight = 0.35;  // seconds from a change to a finger that heeds it

const Node* PressedAt(const Reach& reach, Vector2 place) {
    const Node* taker = reach.At(place);
    return taker ? Reach::PressedAt(*taker) : nullptr;
}

// However small the window is, and however fine the phone's screen.
bool AreClose(Vector2 one, Vector2 other) {
    constexpr float kSlip = 64;  // pixels
    return (one - other).Length() * std::min(Screen::pixel, 1.0f) < kSlip;
}

// Of the texts that a button names. They lie in it or beside it.
double ReadableSince(const Node& button, const std::vector<std::string>& names) {
    double since = 0;
    for (const auto& name : names) {
        const Node* around = &button;
        while (around->Parent() && !around->Find(name)) around = around->Parent();
        const Text& text = Need<Text>(*around, name);
        if (text.ActiveAndEnabled()) since = std::max(since, text.Since());
    }
    return since;
}

}  // namespace

bool Aim::CanMean(const Reach& reach, Vector2 place) {
    constexpr double kMemory = 2;  // seconds, more than any button asks for
    const double now = Time::real;
    std::erase_if(mTaps, [now](const Tap& tap) { return tap.when < now - kMemory; });

    const Node* pressed = PressedAt(reach, place);
    const auto stake = pressed ? pressed->Setting<std::vector<std::string>>("stake") : std::vector<std::string>();
    const double calm = stake.empty() ? 0 : pressed->Setting("calm", 0.5);
    const auto* screen = pressed ? pressed->GetAbove<Raycaster>() : nullptr;
    bool canMean = screen && now >= screen->since + kSight && now >= ReadableSince(*pressed, stake) + calm;
    Tap tap{place, now, pressed ? pressed->id : 0};
    for (const Tap& before : mTaps) {
        if (!AreClose(before.place, place)) continue;
        const Node* there = PressedAt(reach, before.place);
        const bool isNew = there && there->id != before.on;
        if (now < before.when + std::max(calm, isNew ? kSight : 0)) canMean = false;
        if (!stake.empty() && now < Screen::free + kSight) canMean = false;
        if (!pressed) tap.on = before.on;  // the game may wait for the server, unseen
    }
    mTaps.push_back(tap);
    return canMean;
}

}  // namespace engine
