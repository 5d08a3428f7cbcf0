/*
 * Keeps a list of callbacks that can change while it is being called. During a round, removed
 * entries are only marked, so that the indices of the running loop stay right; Tidy erases them at
 * once when no round runs, or else as the outermost one ends.
 */
#include "engine/base/Signal.h"

#include <algorithm>

namespace engine {

void AnySignal::Add(AnyCallback callback) {
    Tidy();
    if (callback) mEntries.push_back({std::move(callback)});
}

void AnySignal::Remove(const AnyCallback& callback) {
    const auto found = std::ranges::find_if(
        mEntries, [&](const Entry& entry) { return !entry.removed && entry.callback == callback; });
    // One entry goes for each call, so a callback added twice stays once.
    if (found != mEntries.end()) found->removed = true;
    Tidy();
}

void AnySignal::Clear() {
    for (Entry& entry : mEntries) entry.removed = true;
    Tidy();
}

bool AnySignal::Contains(const AnyCallback& callback) const {
    return std::ranges::any_of(mEntries,
                               [&](const Entry& entry) { return !entry.removed && entry.callback == callback; });
}

bool AnySignal::Empty() const {
    return std::ranges::none_of(mEntries, [](const Entry& entry) { return !entry.removed && entry.callback; });
}

AnySignal::Round::~Round() {
    if (--signal.mRounds == 0 && signal.mStale) signal.Tidy();
}

void AnySignal::Tidy() {
    mStale = mRounds > 0;
    if (!mStale) std::erase_if(mEntries, [](const Entry& entry) { return entry.removed || !entry.callback; });
}

}  // namespace engine
