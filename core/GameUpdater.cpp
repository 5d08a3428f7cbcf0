/*
 * Runs registered callbacks from a list sorted by priority. A new one waits in mNewUpdaters, or in
 * mToAddUpdaters while callbacks run, and Join merges the queue into the list at the start of the
 * next Update. The component is enabled only while something is registered.
 */
#include "core/GameUpdater.h"

#include <algorithm>

#include "engine/program/Log.h"
#include "engine/scene/Scene.h"

namespace VX {

using namespace engine;

namespace {

auto Find(auto& updaters, const UpdateDelegate& update) {
    return std::ranges::find(updaters, update, [](auto& updater) -> auto& { return updater.update; });
}

}  // namespace

GameUpdater& GameUpdater::instance() {
    static Ref<GameUpdater> updater;
    if (!updater) {
        updater = &Scene::Kept().AddChild("GameUpdater").Add<GameUpdater>();
        updater->SetEnabled(false);  // while nothing is registered
    }
    return *updater;
}

void GameUpdater::Add(const UpdateDelegate& update, bool ignoreBehaviour, int priority) {
    instance().AddInternal(update, ignoreBehaviour, priority, false);
}
void GameUpdater::AddUnScaled(const UpdateDelegate& update, bool ignoreBehaviour, int priority) {
    instance().AddInternal(update, ignoreBehaviour, priority, true);
}
void GameUpdater::Remove(const UpdateDelegate& update) { instance().RemoveInternal(update); }

void GameUpdater::AddInternal(const UpdateDelegate& update, bool ignoreBehaviour, int priority, bool unscaled) {
    const auto has = [&update](auto& updaters) { return Find(updaters, update) != updaters.end(); };
    // This also keeps Enqueue from throwing on a key it already has. One removed during the update
    // is null in the list by now, so it can be added again at once.
    if (!update || mNewUpdaters.Contains(update) || has(mSortedUpdaters) || has(mToAddUpdaters)) return;
    auto* behaviour = ignoreBehaviour ? nullptr : dynamic_cast<Component*>(update.Owner());
    const Updater updater{update, priority, unscaled, behaviour};
    if (mUpdating) {
        mToAddUpdaters.push_back(updater);
    } else {
        mNewUpdaters.Enqueue(update, updater, priority);
    }
    SetEnabled(true);
}

void GameUpdater::RemoveInternal(const UpdateDelegate& update) {
    mNewUpdaters.RemoveFromQueue(update);
    std::erase_if(mToAddUpdaters, [&update](auto& updater) { return updater.update == update; });
    // Nulled and not erased, because Update may be walking the list by index and holding a
    // reference into it.
    if (const auto found = Find(mSortedUpdaters, update); found != mSortedUpdaters.end()) found->update = nullptr;
    if (!mUpdating) Tidy();
}

void GameUpdater::Tidy() {
    std::erase_if(mSortedUpdaters, [](auto& updater) { return !updater.update; });
    if (mSortedUpdaters.empty() && mNewUpdaters.Count() == 0) SetEnabled(false);
}

// Merges the new ones into the sorted list from its end, in place. Among equals they come last.
void GameUpdater::Join() {
    size_t from = mSortedUpdaters.size(), to = from + size_t(mNewUpdaters.Count());
    mSortedUpdaters.resize(to);
    // The list runs from high to low. With 5, 1 in it and 3 new, 1 moves to the end, 3 goes before
    // it and 5 stays: 5, 3, 1. Once from equals to, no new ones are left.
    while (from < to) {
        const bool isNext = from == 0 || mNewUpdaters.Peek().priority < mSortedUpdaters[from - 1].priority;
        mSortedUpdaters[--to] = isNext ? mNewUpdaters.Dequeue() : std::move(mSortedUpdaters[--from]);
    }
}

void GameUpdater::Update() {
    Join();
    mUpdating = true;
    bool stale = false;
    const float scaled = float(Time::delta), unscaled = float(Time::realDelta);
    for (size_t i = mSortedUpdaters.size(); i-- > 0;) {
        const Updater& updater = mSortedUpdaters[i];
        // A null callback isn't skipped, so that it reaches the check for stale ones. Testing it
        // first also keeps the pointer of an owner that is gone from being used.
        if (updater.behaviour && updater.update && !updater.behaviour->ActiveAndEnabled()) continue;
        Guarded("GameUpdater", [&] { updater.update(updater.unscaled ? unscaled : scaled); });
        stale |= !updater.update;
    }
    mUpdating = false;
    for (Updater& updater : mToAddUpdaters) mNewUpdaters.Enqueue(updater.update, updater, updater.priority);
    mToAddUpdaters.clear();
    // Has to come after the queue is filled, or Tidy could disable the component with callbacks
    // still waiting.
    if (stale) Tidy();
}

}  // namespace VX
