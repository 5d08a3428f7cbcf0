/*
 * Times what the engine adds to each frame: the walk over registered updaters, an event broadcast
 * and a frame of nodes that do nothing. A plain loop over virtual calls is the yardstick for the
 * first two. Workers and registrations are made before the timed loops, so only the calls
 * themselves are measured.
 */
#include <benchmark/benchmark.h>

#include <memory>
#include <vector>

#include "core/EventManager.h"
#include "core/GameUpdater.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Scene.h"

using namespace engine;
using namespace VX;

namespace {

constexpr EventId<int> kEvent{-1};

// Step is virtual so that the plain loop pays for an indirect call too. Tick and Hear are reached
// through Call and needn't be.
struct Work : Object {
    float sum = 0;
    virtual void Step(float seconds) { sum += seconds; }
    void Tick(float seconds) { sum += seconds; }
    void Hear(int value) { sum += float(value); }
};

// Each worker has its own allocation, so its address stays the same while the vector grows or
// moves, and calls bound to it stay valid.
std::vector<std::unique_ptr<Work>> Workers(int count) {
    std::vector<std::unique_ptr<Work>> workers;
    for (int i = 0; i < count; ++i) workers.push_back(std::make_unique<Work>());
    return workers;
}

// What the walk and the broadcast below may take at most three times as long as.
void PlainLoop(benchmark::State& state) {
    const auto workers = Workers(int(state.range()));
    for (auto _ : state) {
        for (auto& worker : workers) worker->Step(0.1f);
        // Makes the compiler assume that the sums are read in each round; otherwise it could merge
        // or drop the additions.
        benchmark::ClobberMemory();
    }
}
BENCHMARK(PlainLoop)->Arg(100)->Arg(1000);

void UpdaterWalk(benchmark::State& state) {
    const auto workers = Workers(int(state.range()));
    for (auto& worker : workers) GameUpdater::Add(Call<&Work::Tick>(*worker));
    auto& updater = GameUpdater::instance();
    for (auto _ : state) {
        updater.Update();
        // The same barrier as in the plain loop, so that the two times can be compared.
        benchmark::ClobberMemory();
    }
    Scene::Clear();
}
BENCHMARK(UpdaterWalk)->Arg(1000);

void Broadcast(benchmark::State& state) {
    const auto workers = Workers(int(state.range()));
    for (auto& worker : workers) EventManager::Register(kEvent, Call<&Work::Hear>(*worker));
    for (auto _ : state) {
        EventManager::Broadcast(kEvent, 1);
        benchmark::ClobberMemory();
    }
}
BENCHMARK(Broadcast)->Arg(100);

// Under 0.2 ms.
void FrameOfIdleNodes(benchmark::State& state) {
    class Idle : public Component {
    public:
        using Component::Component;
        // Empty, so that the time is what the frame needs to reach 2000 components, not what they
        // do.
        void Update() override {}
    };
    for (int i = 0; i < state.range(); ++i) Scene::Root().AddChild("idle").Add<Idle>();
    for (auto _ : state) Frame::Run(0.01);
    Scene::Clear();
}
BENCHMARK(FrameOfIdleNodes)->Arg(2000);

}  // namespace
