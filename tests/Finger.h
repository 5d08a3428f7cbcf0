#pragma once
#include "engine/draw/Painter.h"
#include "engine/scene/Scene.h"
#include "engine/stage/Screen.h"
#include "engine/stage/Stage.h"
#include "engine/touch/Touch.h"

// A finger that comes down at a place, whatever lies there by now. What it can mean depends on what was seen before,
// and when (engine/touch/Aim.h); World::Press is always meant.
struct Finger {
    static void See() {
        using namespace engine;
        Painter().Draw(Stage(Scene::Root()));
    }
    static void Tap(engine::Vector2 at) {
        engine::Touch::Down(at);
        engine::Touch::Up();
    }
};
