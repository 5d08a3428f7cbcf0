#include "engine/draw/Window.h"

#include <SDL2/SDL.h>

#include <algorithm>
#include <cmath>
#include <optional>
#include <stdexcept>

#include "engine/Application.h"
#include "engine/Scene.h"
#include "engine/Screen.h"
#include "engine/Settings.h"
#include "engine/draw/Display.h"

namespace engine {
namespace {

constexpr float kShape = 16 / 9.0f;  // of a phone held upright
constexpr int kLeastWidth = 360;

// As tall as the desktop allows.
SDL_Window* Open() {
    SDL_Rect desktop{0, 0, 720, 1280};
    SDL_GetDisplayUsableBounds(0, &desktop);
    constexpr int kTitleBar = 40;
    const int height = std::min({desktop.h - kTitleBar, int(float(desktop.w) * kShape), 1920});
    SDL_Window* window =
        SDL_CreateWindow("Client", SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, int(float(height) / kShape), height,
                         SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
    if (!window) throw std::runtime_error(SDL_GetError());
    SDL_SetWindowMinimumSize(window, kLeastWidth, int(kLeastWidth * kShape));
    return window;
}

}  // namespace

struct Window::Parts {
    SDL_Window* window = Open();
    std::unique_ptr<Display> display = std::make_unique<Display>(*window);
    std::optional<Painter> shown;  // none: the next frame is drawn whatever it holds

    ~Parts() {
        display = nullptr;
        SDL_DestroyWindow(window);
    }
    void Hear(const SDL_Event& event);
};

Window::Window() : mParts(std::make_unique<Parts>()) {}
Window::~Window() = default;

// Without a display SDL doesn't fail but draws where nobody looks.
bool Window::Possible() {
    const auto wish = Settings::Get<std::string>("display");
    if (wish == "terminal" || SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) return false;
    const std::string driver = SDL_GetCurrentVideoDriver();
    return wish == "window" || (driver != "offscreen" && driver != "dummy");
}

void Window::Listen() {
    for (SDL_Event event; SDL_PollEvent(&event);) mParts->Hear(event);
}

void Window::Parts::Hear(const SDL_Event& event) {
    switch (event.type) {
        case SDL_QUIT:
            return Application::Quit();
        case SDL_RENDER_DEVICE_RESET:
        case SDL_RENDER_TARGETS_RESET:
            display->Forget();
            shown.reset();
            break;
        case SDL_WINDOWEVENT:
            shown.reset();
            break;
    }
}

void Window::Show() {
    auto& [window, display, shown] = *mParts;
    if (SDL_GetWindowFlags(window) & (SDL_WINDOW_HIDDEN | SDL_WINDOW_MINIMIZED)) return;
    Painter painter(Screen::width, Screen::height, Screen::pixel);
    painter.Draw(Stage(Scene::Root()));
    if (shown && *shown == painter) return;
    shown.reset();
    if (display->Show(painter)) shown.emplace(std::move(painter));
}

}  // namespace engine
