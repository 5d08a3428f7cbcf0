/*
 * Times frames with turning reels that are drawn in software. OwnWork runs the game and lists what
 * to draw; WholeFrame also brings that list into the raster, so the difference is the cost of the
 * pixels. Both start from the same fixture, which has already begun a spin.
 */
#include <benchmark/benchmark.h>

#include "engine/draw/Display.h"
#include "engine/draw/Raster.h"
#include "engine/program/Log.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Scene.h"
#include "tests/GameTest.h"
#include "ui/screens/SwipeManager.h"

using namespace VX;

namespace {

// What a player without a graphics card sees: reels turn, and a number counts.
struct Play : GameTest {
    Play() {
        engine::Log::level = engine::Log::kNone;
        player.NoShowGuide = true;
        Enter(9);
        Run(3);
        RunUntil(&SwipeManager::IsActive);
        Press("SlotSpinButton");
        Run(0.5);
        // Pictures are shown before the clock starts, so that work done only for the first ones
        // stays out of the times.
        Show();
        display.Settle();
        Show();
    }
    void TestBody() override {}
    static engine::Painter Paint() {
        engine::Painter painter;
        painter.Draw(engine::Stage(engine::Scene::Root()));
        return painter;
    }
    void Show() { display.Show(Paint()); }

    // Must stay above the display, which is built on it: members are made in this order and
    // destroyed in reverse.
    engine::Raster raster{720, 1280};
    engine::Display display{raster};
};

// Under 1 ms.
void OwnWork(benchmark::State& state) {
    const Play game;
    for (auto _ : state) {
        engine::Frame::Run(1 / 60.0);
        // Nobody reads this painter, so without the call the compiler might drop the work of
        // filling it.
        benchmark::DoNotOptimize(game.Paint());
    }
}
BENCHMARK(OwnWork)->Unit(benchmark::kMicrosecond)->Iterations(300);

// Under 8 ms, at 720 x 1280.
void WholeFrame(benchmark::State& state) {
    Play game;
    for (auto _ : state) {
        engine::Frame::Run(1 / 60.0);
        game.Show();
    }
}
// 300 frames are 5 s of play, so the reels are still turning at the end.
BENCHMARK(WholeFrame)->Unit(benchmark::kMicrosecond)->Iterations(300);

}  // namespace
