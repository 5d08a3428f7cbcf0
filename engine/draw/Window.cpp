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
#include "engine/Touch.h"
#include "engine/draw/Display.h"
#include "engine/widgets/InputField.h"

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

    void Fit();
    void Hear(const SDL_Event& event);
    void HearKey(SDL_Keycode key);
    void HearWindow(const SDL_WindowEvent& event);
    Vector2 Place(int x, int y) const;  // from its top left to reference pixels from the screen's bottom left
};

Window::Window() : mParts(std::make_unique<Parts>()) {
    SDL_StopTextInput();  // until a field wants some
    mParts->Fit();
}
Window::~Window() = default;

// Without a display SDL doesn't fail but draws where nobody looks.
bool Window::Possible() {
    const auto wish = Settings::Get<std::string>("display");
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");  // else a finger is told of twice
    SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1");
    if (wish == "terminal" || SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) return false;
    const std::string driver = SDL_GetCurrentVideoDriver();
    return wish == "window" || (driver != "offscreen" && driver != "dummy");
}

void Window::Listen() {
    for (SDL_Event event; SDL_PollEvent(&event);) mParts->Hear(event);
    const bool types = InputField::Focused();
    if (types != bool(SDL_IsTextInputActive())) types ? SDL_StartTextInput() : SDL_StopTextInput();
}

void Window::Parts::Fit() {
    SDL_GetRendererOutputSize(SDL_GetRenderer(window), &Screen::width, &Screen::height);
    shown.reset();
}

Vector2 Window::Parts::Place(int x, int y) const {
    int width = 1, height = 1;
    SDL_GetWindowSize(window, &width, &height);
    const float across = float(Screen::width) / float(width), up = float(Screen::height) / float(height);
    return Vector2{float(x) * across, float(height - y) * up} * (1 / Screen::pixel);
}

void Window::Parts::Hear(const SDL_Event& event) {
    const auto finger = [&event] {
        return Vector2{event.tfinger.x * float(Screen::width), (1 - event.tfinger.y) * float(Screen::height)} *
               (1 / Screen::pixel);
    };
    InputField* field = InputField::Focused();
    switch (event.type) {
        case SDL_QUIT:
            return Application::Quit();
        case SDL_MOUSEBUTTONDOWN:
            if (event.button.button == SDL_BUTTON_LEFT) Touch::Down(Place(event.button.x, event.button.y));
            return;
        case SDL_MOUSEMOTION:
            return Touch::Move(Place(event.motion.x, event.motion.y));
        case SDL_MOUSEBUTTONUP:
            if (event.button.button == SDL_BUTTON_LEFT) Touch::Up();
            return;
        case SDL_MOUSEWHEEL: {
            constexpr float kStep = 90;
            int x = 0, y = 0;
            SDL_GetMouseState(&x, &y);
            return Touch::Wheel(Place(x, y), Vector2{event.wheel.preciseX, event.wheel.preciseY} * kStep);
        }
        case SDL_FINGERDOWN:
            return Touch::Down(finger());
        case SDL_FINGERMOTION:
            return Touch::Move(finger());
        case SDL_FINGERUP:
            return Touch::Up();
        case SDL_TEXTINPUT:
            return field ? field->Insert(event.text.text) : void();
        case SDL_TEXTEDITING:
            return field ? field->Compose(event.edit.text) : void();
        case SDL_KEYDOWN:
            return HearKey(event.key.keysym.sym);
        case SDL_RENDER_DEVICE_RESET:
        case SDL_RENDER_TARGETS_RESET:
            display->Forget();
            return shown.reset();
        case SDL_WINDOWEVENT:
            return HearWindow(event.window);
    }
}

void Window::Parts::HearKey(SDL_Keycode key) {
    InputField* field = InputField::Focused();
    if (!field) return;
    if (key == SDLK_BACKSPACE) field->Erase();
    if (key == SDLK_RETURN || key == SDLK_KP_ENTER || key == SDLK_ESCAPE) field->End();
}

void Window::Parts::HearWindow(const SDL_WindowEvent& event) {
    switch (event.event) {
        case SDL_WINDOWEVENT_SIZE_CHANGED:
            return Fit();
        case SDL_WINDOWEVENT_EXPOSED:
            return shown.reset();
        case SDL_WINDOWEVENT_FOCUS_LOST:
            return Application::SetFocus(false);
        case SDL_WINDOWEVENT_FOCUS_GAINED:
            return Application::SetFocus(true);
        case SDL_WINDOWEVENT_MINIMIZED:
            return Application::SetPause(true);
        case SDL_WINDOWEVENT_RESTORED:
            return Application::SetPause(false);
    }
}

// A frame in which nothing has changed is not drawn.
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
