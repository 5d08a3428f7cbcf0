#include "core/GameUpdater.h"

#include <algorithm>

#include "engine/Log.h"
#include "engine/Scene.h"

namespace VX {

using namespace engine;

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
    if (!update || mUpdaters.contains(update)) return;
    auto* behaviour = ignoreBehaviour ? nullptr : dynamic_cast<Component*>(update.Owner());
    Updater& updater = mUpdaters[update] = {update, priority, unscaled, behaviour};
    if (mUpdating) {
        mToAddUpdaters.push_back(&updater);
    } else {
        mNewUpdaters.Enqueue(update, &updater, priority);
    }
    SetEnabled(true);
}

void GameUpdater::RemoveInternal(const UpdateDelegate& update) {
    const auto found = mUpdaters.find(update);
    if (found == mUpdaters.end()) return;
    if (!mNewUpdaters.RemoveFromQueue(update)) {
        std::erase(mToAddUpdaters, &found->second);
        std::ranges::replace(mSortedUpdaters, &found->second, nullptr);
    }
    mUpdaters.erase(found);
    if (mUpdaters.empty()) SetEnabled(false);
}

// Merges the new ones into the sorted list from its end, in place. Among equals they come last.
void GameUpdater::Join() {
    std::erase(mSortedUpdaters, nullptr);
    size_t from = mSortedUpdaters.size(), to = from + size_t(mNewUpdaters.Count());
    mSortedUpdaters.resize(to);
    while (from < to) {
        const bool isNext = from == 0 || mNewUpdaters.Peek()->priority < mSortedUpdaters[from - 1]->priority;
        mSortedUpdaters[--to] = isNext ? mNewUpdaters.Dequeue() : mSortedUpdaters[--from];
    }
}

void GameUpdater::Update() {
    Join();
    mUpdating = true;
    const float scaled = float(Time::delta), unscaled = float(Time::realDelta);
    for (size_t i = mSortedUpdaters.size(); i-- > 0;) {
        const Updater* updater = mSortedUpdaters[i];
        if (!updater) continue;
        if (!updater->update) {
            RemoveInternal(updater->update);
            continue;
        }
        if (updater->behaviour && !updater->behaviour->ActiveAndEnabled()) continue;
        Guarded("GameUpdater", [&] { updater->update(updater->unscaled ? unscaled : scaled); });
    }
    mUpdating = false;
    for (Updater* updater : mToAddUpdaters) mNewUpdaters.Enqueue(updater->update, updater, updater->priority);
    mToAddUpdaters.clear();
}

}  // namespace VX
