#include "engine/touch/Aim.h"

#include <algorithm>

#include "engine/scene/Frame.h"
#include "engine/touch/Raycaster.h"

namespace engine {
namespace {

constexpr double kSight = 0.35;  // seconds from a change to a finger that heeds it
constexpr float kSpread = 60;    // pixels between two presses that are meant for one place

const Node* PressedAt(const Reach& reach, Vector2 place) {
    const Node* taker = reach.At(place);
    return taker ? Reach::PressedAt(*taker) : nullptr;
}

int IdOf(const Node* node) { return node ? node->id : 0; }

bool IsRead(const Node& node) {
    return std::ranges::all_of(node.Components(), [](Component* component) {
        const auto* news = dynamic_cast<INews*>(component);
        return !news || news->IsRead();
    });
}

}  // namespace

bool Aim::CanMean(const Reach& reach, Vector2 place) {
    [[maybe_unused]] static const bool hooked =
        (Frame::OnEnd() += Callback<>(Process(), [this] { Look(Reach()); }), true);
    const Node* pressed = PressedAt(reach, place);
    if ((place - mPlace).Length() > kSpread) {
        const auto* screen = pressed ? pressed->GetAbove<Raycaster>() : nullptr;
        mPlace = place, mHere = IdOf(pressed), mSeen = 0, mSince = screen ? screen->since : 0;
    }
    Look(reach);
    if (mHere == mSeen) mPlace = place, mHere = mSeen = IdOf(pressed);
    return pressed && pressed->id == mSeen && IsRead(*pressed);
}

void Aim::Look(const Reach& reach) {
    const int id = IdOf(PressedAt(reach, mPlace));
    if (id && id != mHere) mHere = id, mSince = Time::real;  // nobody: the game may wait for the server, unseen
    if (Time::real >= mSince + kSight) mSeen = mHere;
}

}  // namespace engine
