/*
 * Opens real SDL windows on SDL's dummy video driver, feeds them made-up SDL events and looks at
 * the touch position, the pixels drawn and the screen saver. The driver and the display settings
 * must be in place before a window is made, so the fixture sets them first and undoes them
 * afterwards. An event takes effect when it has been pushed and Window::Listen has been called.
 * Positions come back in canvas units, 720 across the screen, measured from its lower left corner.
 */
#include "engine/draw/Window.h"

#include <SDL2/SDL.h>

#include <cmath>

#include "engine/program/Settings.h"
#include "tests/World.h"

using namespace engine;

namespace {

// With a window that nobody sees.
class WindowTest : public World {
protected:
    WindowTest() {
        setenv("SDL_VIDEODRIVER", "dummy", 1);
        Settings::Set("display", "window");
    }
    // Environment and settings belong to the whole process, so later tests would otherwise inherit
    // them.
    ~WindowTest() override {
        unsetenv("SDL_VIDEODRIVER");
        for (const char* size : {"width", "height"}) Settings::Set(size, 0);
        Settings::Set("display", "");
    }

    // The size goes in through Settings, which has to happen before the window is made. Gives null
    // where no window is possible, so callers assert it first.
    static std::unique_ptr<Window> Open(int width, int height) {
        Settings::Set("width", width), Settings::Set("height", height);
        return Window::Possible() ? std::make_unique<Window>() : nullptr;
    }
    static Vector2 FingerAt(Window& window, int x, int y) {
        SDL_Event event{};
        event.type = SDL_MOUSEBUTTONDOWN;
        event.button.button = SDL_BUTTON_LEFT;
        event.button.x = x, event.button.y = y;
        SDL_PushEvent(&event);
        window.Listen();
        // Copied before Touch::Up, after which there may be no finger to ask. Lifting it lets the
        // next call start with a new touch.
        const Vector2 place = Touch::Finger()->position;
        Touch::Up();
        return place;
    }
    static uint32_t PixelAt(int x, int y) {
        // Window numbers move on with each window opened, so this takes the lowest that exists.
        // One must be open, or the search doesn't end.
        Uint32 id = 1;
        while (!SDL_GetWindowFromID(id)) ++id;
        const SDL_Surface* shown = SDL_GetWindowSurface(SDL_GetWindowFromID(id));
        // The pitch is the length of a row in bytes, hence the division by 4 for pixels of 32
        // bits. The mask drops the byte that isn't colour.
        return static_cast<uint32_t*>(shown->pixels)[y * shown->pitch / 4 + x] & 0xFFFFFF;
    }
};

TEST_F(WindowTest, TheScreenIsNoWiderThanATabletsInTheMiddleOfTheWindow) {
    const struct {
        int width, height, screen;
    } cases[] = {{360, 640, 360}, {600, 1300, 600}, {768, 1024, 768}, {1366, 768, 576}, {1367, 768, 575}};
    // Larger than any screen here, so whatever is red belongs to the screen and the rest to the
    // sides.
    Make(R"({"@is": "Image", "@sprite": "plain", "@color": "#FF0000", "@size": [5000, 5000]})");
    for (const auto& [width, height, screen] : cases) {
        SCOPED_TRACE(width);
        const auto window = Open(width, height);
        ASSERT_TRUE(window);
        Run(0.02);
        EXPECT_EQ(Screen::width, screen);
        const int left = (width - screen) / 2, right = left + screen - 1;
        // SDL counts y downwards, so the window's last row is the screen's bottom, where y is 0.
        const Vector2 middle = FingerAt(*window, width / 2, height / 2), corner = FingerAt(*window, left, height - 1);
        EXPECT_NEAR(middle.x, 360, 1.5);
        EXPECT_NEAR(middle.y, float(Screen::height) / Screen::pixel / 2, 1.5);
        EXPECT_NEAR(corner.Length(), 0, 1.5);

        while (PixelAt(left, 0) != 0xFF0000 || PixelAt(0, 0) == 0) window->Show(), Run(0.02);
        EXPECT_EQ(PixelAt(right, height - 1), 0xFF0000u);
        if (left == 0) continue;
        EXPECT_NE(PixelAt(left - 1, 0), 0xFF0000u);
        EXPECT_NE(PixelAt(right + 1, 0), 0xFF0000u);
        EXPECT_EQ(PixelAt(0, 20), PixelAt(width - 1, 20)) << "both sides are alike";
    }
}

TEST_F(WindowTest, OnATouchScreenTheFirstFingerCounts) {
    const auto window = Open(360, 640);
    ASSERT_TRUE(window);
    Run(0.02);
    // SDL gives finger positions as shares of the window, so 0.25 becomes 180 of 720. Returns -1
    // when no finger counts.
    const auto place = [&](Uint32 what, SDL_FingerID finger, float across) {  // where the one that counts then is
        SDL_Event event{};
        event.tfinger.type = what, event.tfinger.fingerId = finger;
        event.tfinger.x = across, event.tfinger.y = 0.5f;
        SDL_PushEvent(&event);
        window->Listen();
        return Touch::Finger() ? std::lround(Touch::Finger()->position.x) : -1;
    };
    EXPECT_EQ(place(SDL_FINGERDOWN, 1, 0.5f), 360);
    // A second finger may come, move and go without disturbing the first.
    for (const Uint32 what : {SDL_FINGERDOWN, SDL_FINGERMOTION, SDL_FINGERUP}) EXPECT_EQ(place(what, 2, 0.1f), 360);
    EXPECT_EQ(place(SDL_FINGERMOTION, 1, 0.25f), 180);
    EXPECT_EQ(place(SDL_FINGERUP, 1, 0.25f), -1);
    // Once the first is lifted, the next to come down counts, whatever its number.
    EXPECT_EQ(place(SDL_FINGERDOWN, 2, 0.75f), 540);
    Touch::Up();
}

TEST_F(WindowTest, TheScreenStaysAwakeWhileThereIsSomethingToSee) {
    const auto window = Open(360, 640);
    ASSERT_TRUE(window);
    // An open window keeps the screen on; minimizing it lets the screen sleep and restoring it
    // takes that back.
    EXPECT_FALSE(SDL_IsScreenSaverEnabled());
    for (const auto& [what, maySleep] :
         {std::pair(SDL_WINDOWEVENT_MINIMIZED, true), {SDL_WINDOWEVENT_RESTORED, false}}) {
        SDL_Event event{};
        event.type = SDL_WINDOWEVENT;
        event.window.event = Uint8(what);
        SDL_PushEvent(&event);
        window->Listen();
        EXPECT_EQ(SDL_IsScreenSaverEnabled(), maySleep);
    }
}

}  // namespace
