/*
 * Times single frames of the main window, once at rest and once with turning reels. The fixture
 * enters the game and lets it settle before the clock starts, and both cases share one loop.
 */
#include <benchmark/benchmark.h>

#include "engine/program/Log.h"
#include "engine/scene/Frame.h"
#include "tests/GameTest.h"
#include "ui/screens/SwipeManager.h"

using namespace VX;

namespace {

struct Game : GameTest {
    Game() {
        engine::Log::level = engine::Log::kNone;
        player.NoShowGuide = true;
        Enter(9);
        Run(3);
    }
    // Empty because the fixture is made as a local object, not run as a test.
    void TestBody() override {}
    void Spin() {
        // The button is pressed only once swiping is active; the half second after it puts the
        // timed frames inside the spin.
        RunUntil(&SwipeManager::IsActive);
        Press("SlotSpinButton");
        Run(0.5);
    }
};

void Frames(benchmark::State& state) {
    for (auto _ : state) engine::Frame::Run(1 / 60.0);
}

// Under 0.1 ms.
void IdleMainWindow(benchmark::State& state) {
    const Game game;
    Frames(state);
}
BENCHMARK(IdleMainWindow)->Unit(benchmark::kMicrosecond);

// Under 0.3 ms. Nobody answers, so that they turn for 10 s.
void TurningReels(benchmark::State& state) {
    Game game;
    game.Spin();
    Frames(state);
}
// 500 frames are 8.3 s, and with the half second before them 8.8 s, so the reels turn to the end.
BENCHMARK(TurningReels)->Unit(benchmark::kMicrosecond)->Iterations(500);

}  // namespace
