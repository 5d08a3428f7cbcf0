#pragma once
#include <limits>
#include <vector>

#include "core/KeyedPriorityQueue.h"
#include "engine/scene/Component.h"

namespace VX {

using UpdateDelegate = engine::Callback<float>;  // gets the seconds since the last frame

// Calls what is registered once a frame, the lowest priority first and before all components. A callback is
// registered once: another registration of it changes nothing. It is skipped while its owner is a component
// that is hidden or disabled, unless that is ignored, and forgotten when its owner is gone. Callbacks may add
// and remove others and themselves: one added is first called in the next frame.
class GameUpdater : public engine::Component {
public:
    using Component::Component;
    static constexpr int kLast = std::numeric_limits<int>::max();

    static GameUpdater& instance();
    static void Add(const UpdateDelegate& update, int priority = kLast) { Add(update, false, priority); }
    static void Add(const UpdateDelegate& update, bool ignoreBehaviour, int priority = kLast);
    static void AddUnScaled(const UpdateDelegate& update, int priority = kLast) {
        AddUnScaled(update, false, priority);
    }
    static void AddUnScaled(const UpdateDelegate& update, bool ignoreBehaviour, int priority = kLast);  // real time
    static void Remove(const UpdateDelegate& update);

    void Update() override;
    int UpdateOrder() const override { return -3; }

private:
    struct Updater {
        UpdateDelegate update;  // null: removed
        int priority = 0;
        bool unscaled = false;
        engine::Component* behaviour = nullptr;  // the owner, when it can be disabled
    };

    void AddInternal(const UpdateDelegate& update, bool ignoreBehaviour, int priority, bool unscaled);
    void RemoveInternal(const UpdateDelegate& update);
    void Join();
    void Tidy();

    std::vector<Updater> mSortedUpdaters;                           // the last runs first
    KeyedPriorityQueue<UpdateDelegate, Updater, int> mNewUpdaters;  // join in the next frame
    std::vector<Updater> mToAddUpdaters;                            // added by callbacks
    bool mUpdating = false;
};

}  // namespace VX
