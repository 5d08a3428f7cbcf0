#pragma once
#include <gtest/gtest.h>

#include <source_location>
#include <string>

#include "engine/assets/Asset.h"
#include "engine/base/Random.h"
#include "engine/program/Application.h"
#include "engine/program/Log.h"
#include "engine/program/Preferences.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Scene.h"
#include "engine/stage/Canvas.h"
#include "engine/stage/CanvasScaler.h"
#include "engine/stage/Screen.h"
#include "engine/touch/Touch.h"

// An empty game for each test, whose time runs only when the test says so, and a player to use it:
//     class PetsTest : public World {};
//     Make(R"({"@is": "PetsPopup", …})");    Run(0.1);    Press("BtnFeed");    EXPECT_TRUE(Shown("Level 2"));
class World : public testing::Test {
protected:
    World() {
        using namespace engine;
        Time::scale = 1;
        Time::startUtcMs = 1'700'000'000'000 - int64_t(Time::real * 1000);
        Random::Seed(1);
        Log::level = Log::kInfo;
        Screen::width = 720, Screen::height = 1280;
        CanvasScaler::matchWidthOrHeight = 0;
        Application::running = true;
        Preferences::Load();  // none: a test has no folder of its own
        canvas = &MakeNode(R"({"@is": "Canvas CanvasScaler Raycaster"})", "Canvas", Scene::Root());
    }
    ~World() override {
        engine::Touch::Up();
        engine::Scene::Clear();
        engine::Log::sink = nullptr;
    }

    engine::Node* canvas;  // below which screens stand

    // A screen, or any node, from the text of its layout. What it does first comes in the next frame.
    engine::Node& Make(const char* layout, const std::string& name = "screen") {
        return MakeNode(layout, name, *canvas);
    }

    static void Run(double seconds) {
        for (const double end = engine::Time::real + seconds - 1e-9; engine::Time::real < end;) Frame();
    }
    template <class Condition>
    static bool RunUntil(Condition condition, double most = 30) {
        for (const double end = engine::Time::real + most; !condition(); Frame())
            if (engine::Time::real > end) return false;
        return true;
    }

    // The player: by a node's name, its path or its text (see Screen::Find). What can't be touched fails the test.
    using Line = std::source_location;
    static void Press(const char* name, Line line = Line::current()) { Hold(name, 0, line); }
    static void Hold(const char* name, double seconds, Line line = Line::current()) {
        if (!Down(name, line)) return;
        Run(seconds);
        engine::Touch::Up();
    }
    static void Drag(const char* name, engine::Vector2 by, double seconds = 0.2, Line line = Line::current()) {
        if (!Down(name, line)) return;
        const int steps = std::max(1, int(seconds * 60));
        for (int i = 0; i < steps; ++i) {
            engine::Touch::MoveBy(by * (1 / float(steps)));
            Frame();
        }
        engine::Touch::Up();
    }
    static void Type(const char* name, std::string_view text, Line line = Line::current()) {
        engine::Node* node = engine::Screen::Find(name);
        Check(name, node ? engine::Touch::Type(*node, text) : kNone, line);
    }
    static bool Shown(std::string_view text) { return engine::Screen::Shows(text); }
    static std::string Obstacle(const char* name) {  // why a press of it would not get there
        const engine::Node* node = engine::Screen::Find(name);
        return node ? engine::Touch::Obstacle(*node) : kNone;
    }

private:
    static constexpr const char* kNone = "there is none";
    static void Frame() { engine::Frame::Run(1 / 60.0); }
    static engine::Node& MakeNode(const char* layout, const std::string& name, engine::Node& parent) {
        return engine::Node::Make(engine::ObjectTemplate(name, layout).layout, name, parent);
    }
    static bool Check(const char* name, const std::string& obstacle, Line line) {
        if (!obstacle.empty())
            ADD_FAILURE_AT(line.file_name(), int(line.line())) << name << ": " << obstacle << "\n"
                                                               << engine::Screen::Outline();
        return obstacle.empty();
    }
    static bool Down(const char* name, Line line) {
        engine::Node* node = engine::Screen::Find(name);
        return Check(name, node ? engine::Touch::Press(*node) : kNone, line);
    }
};
