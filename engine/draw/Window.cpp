/*
 * Runs the game's window: SDL events become touches, edits of the focused input field or a new
 * layout of the screen, and the scene becomes a picture that is drawn only if it differs from the
 * last one. Possible() must have answered true before a Window is made, as it starts SDL's video
 * part, which the destructor of Parts ends. In a frame Listen() comes first, then Show(), which
 * also works out for how long Rest() may sleep. Emptying `shown` is how the other methods ask for
 * a new drawing.
 */
#include "engine/draw/Window.h"

#include <SDL2/SDL.h>

#include <algorithm>
#include <limits>
#include <optional>
#include <stdexcept>
#include <string>

#include "engine/assets/Assets.h"
#include "engine/base/Time.h"
#include "engine/draw/Curtain.h"
#include "engine/draw/Display.h"
#include "engine/program/Application.h"
#include "engine/program/Log.h"
#include "engine/program/Settings.h"
#include "engine/scene/Scene.h"
#include "engine/stage/Canvas.h"
#include "engine/stage/Screen.h"
#include "engine/touch/Touch.h"
#include "engine/widgets/InputField.h"

namespace engine {
namespace {

constexpr float kShape = 16 / 9.0f;  // of a phone held upright
constexpr int kLeastWidth = 360;
constexpr double kLongestRest = 1 / 30.0;  // seconds

// As large as the settings wish, else as tall as the desktop allows.
SDL_Window* Open() {
    SDL_Rect desktop{0, 0, 720, 1280};
    SDL_GetDisplayUsableBounds(0, &desktop);
    constexpr int kTitleBar = 40;
    // A desktop of 1920 by 1080 gives 1040 in height and 1040 / (16 / 9) = 585 in width.
    int height = std::min({desktop.h - kTitleBar, int(float(desktop.w) * kShape), 1920});
    int width = int(float(height) / kShape);
    if (const int wish = Settings::Get<int>("width"); wish > 0) width = wish;
    if (const int wish = Settings::Get<int>("height"); wish > 0) height = wish;
    SDL_Window* window = SDL_CreateWindow("Client", SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, height,
                                          SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
    if (!window) throw std::runtime_error(SDL_GetError());
    SDL_SetWindowMinimumSize(window, kLeastWidth, int(kLeastWidth * kShape));
    return window;
}

}  // namespace

struct Window::Parts {
    SDL_Window* window = Open();
    std::unique_ptr<Surface> surface = Surface::Of(*window);
    std::unique_ptr<Display> display = std::make_unique<Display>(*surface);
    Curtain curtain;
    std::shared_ptr<const Sprite> beside = Assets::Named<Sprite>("window_sides");
    int width = 0;                       // in pixels, of which the screen takes those in the middle
    std::optional<Painter> shown;        // none: the next frame is drawn whatever it holds
    double rest = 0;                     // seconds for which what is shown will do
    SDL_FingerID finger = kMouse;        // that is down; others don't count
    const InputField* served = nullptr;  // by the keyboard or an input method

    Parts() {
        Fit();
        // SDL may start with text input switched on; here it waits for FollowEdit().
        SDL_StopTextInput();
    }
    ~Parts() {
        // Members would go only after this body, so what draws on the window is dropped by hand
        // before the window, the display before its surface.
        display = nullptr;
        surface = nullptr;
        SDL_DestroyWindow(window);
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
    }
    void Hear(const SDL_Event& event);
    void HearWindow(int what);
    void HearKey(const SDL_Keysym& key);
    void HearFinger(const SDL_TouchFingerEvent& event);
    void Press(Vector2 place) { Touch::Down(place, curtain.IsUp()); }
    void FollowEdit();
    void Fit();
    bool Show();
    Vector2 PlaceOf(float across, float down) const;  // of parts of the window, from its top left
    Vector2 PlaceOf(int x, int y) const;

    static constexpr SDL_FingerID kMouse = -1;
};

Window::Window() : mParts(std::make_unique<Parts>()) {}
Window::~Window() = default;

// Without a display SDL doesn't fail but draws where nobody looks.
bool Window::Possible() {
    // The wish "terminal" keeps SDL's video from starting at all, and "window" accepts even a
    // driver that shows nothing. On success video stays on for the window to come.
    const auto wish = Settings::Get<std::string>("display");
    SDL_SetHint(SDL_HINT_APP_NAME, "Client");  // desktops tell who keeps the screen awake
    SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");  // else a finger is heard twice
    SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
    SDL_SetHint(SDL_HINT_IME_SUPPORT_EXTENDED_TEXT, "1");  // else what is composed is cut
    if (wish == "terminal" || SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) return false;
    const std::string driver = SDL_GetCurrentVideoDriver();
    if (wish == "window" || (driver != "offscreen" && driver != "dummy")) return true;
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
    return false;
}

void Window::Listen() {
    for (SDL_Event event; SDL_PollEvent(&event);) Guarded("input", [&] { mParts->Hear(event); });
    Guarded("keyboard", [this] { mParts->FollowEdit(); });
}

void Window::Parts::Hear(const SDL_Event& event) {
    switch (event.type) {
        case SDL_QUIT:
            return Application::Quit();
        case SDL_WINDOWEVENT:
            return HearWindow(event.window.event);
        case SDL_RENDER_DEVICE_RESET:
            // The card has lost its textures, so display and surface are made anew, in the order
            // of their dependence.
            display = nullptr;
            surface = nullptr;  // a window has one at a time
            surface = Surface::Of(*window);
            display = std::make_unique<Display>(*surface);
            return shown.reset();
        case SDL_RENDER_TARGETS_RESET:
            display->Forget();
            return shown.reset();

        case SDL_MOUSEBUTTONDOWN:
            if (event.button.button == SDL_BUTTON_LEFT) Press(PlaceOf(event.button.x, event.button.y));
            return;
        case SDL_MOUSEMOTION:
            // kMouse here means that no finger is followed; while one is, the mouse's moves are
            // ignored.
            if (finger == kMouse) Touch::Move(PlaceOf(event.motion.x, event.motion.y));
            return;
        case SDL_MOUSEBUTTONUP:
            if (event.button.button == SDL_BUTTON_LEFT && finger == kMouse) Touch::Up();
            return;
        case SDL_MOUSEWHEEL: {
            constexpr float kNotch = 120;
            int x = 0, y = 0;
            SDL_GetMouseState(&x, &y);
            return Touch::Wheel(PlaceOf(x, y), Vector2{event.wheel.preciseX, event.wheel.preciseY} * kNotch);
        }
        case SDL_FINGERDOWN:
        case SDL_FINGERMOTION:
        case SDL_FINGERUP:
            return HearFinger(event.tfinger);

        case SDL_KEYDOWN:
            return HearKey(event.key.keysym);
        case SDL_TEXTINPUT:
            if (auto* field = InputField::Focused()) field->Insert(event.text.text);
            return;
        case SDL_TEXTEDITING:
            if (auto* field = InputField::Focused()) field->Compose(event.edit.text);
            return;
        case SDL_TEXTEDITING_EXT:
            if (auto* field = InputField::Focused()) field->Compose(event.editExt.text);
            // This text belongs to the receiver, so it is freed even when no field has the focus.
            return SDL_free(event.editExt.text);
    }
}

void Window::Parts::HearFinger(const SDL_TouchFingerEvent& event) {
    const Vector2 place = PlaceOf(event.x, event.y);
    // A finger is taken up only while Touch has none, and is then followed until it is lifted;
    // others fail the comparison below and are ignored. Afterwards the mouse counts again.
    if (event.type == SDL_FINGERDOWN && !Touch::Finger()) {
        finger = event.fingerId;
        return Press(place);
    }
    if (event.fingerId != finger) return;
    if (event.type == SDL_FINGERMOTION) return Touch::Move(place);
    if (event.type != SDL_FINGERUP) return;
    Touch::Up();
    finger = kMouse;
}

void Window::Parts::HearWindow(int what) {
    switch (what) {
        case SDL_WINDOWEVENT_SIZE_CHANGED:
            Fit();
            break;
        case SDL_WINDOWEVENT_MINIMIZED:
            return SDL_EnableScreenSaver();  // there is nothing to see
        case SDL_WINDOWEVENT_RESTORED:
        case SDL_WINDOWEVENT_SHOWN:
            SDL_DisableScreenSaver();
            break;
        case SDL_WINDOWEVENT_EXPOSED:
            break;
        default:
            return;
    }
    // Whatever got here may have spoiled the picture in the window, so the next one is drawn even
    // if nothing moved.
    surface->Lost();
    shown.reset();
}

void Window::Parts::HearKey(const SDL_Keysym& key) {
    InputField* field = InputField::Focused();
    // While an input method composes, these keys are meant for it.
    if (!field || field->Composes()) return;
    switch (key.sym) {
        case SDLK_BACKSPACE:
            return field->Erase(-1);
        case SDLK_DELETE:
            return field->Erase(1);
        case SDLK_LEFT:
            return field->Step(-1);
        case SDLK_RIGHT:
            return field->Step(1);
        case SDLK_HOME:
            return field->Step(-InputField::kAll);
        case SDLK_END:
            return field->Step(InputField::kAll);
        case SDLK_UP:
            return field->StepLines(-1);
        case SDLK_DOWN:
            return field->StepLines(1);
        case SDLK_RETURN:
        case SDLK_KP_ENTER:
            return field->Submit();
        case SDLK_ESCAPE:
            return field->End();
        case SDLK_v:
            // A plain v arrives as SDL_TEXTINPUT instead.
            if (!(key.mod & (KMOD_CTRL | KMOD_GUI))) return;
            char* copied = SDL_GetClipboardText();
            field->Insert(copied);
            return SDL_free(copied);
    }
}

// Input methods are asked for while there is something to type into, and show what they offer beside it.
void Window::Parts::FollowEdit() {
    const InputField* field = InputField::Focused();
    // Acts only when the focus has changed, as stopping would break off what is being composed.
    if (std::exchange(served, field) == field) return;
    SDL_StopTextInput();  // who was composing begins anew
    if (!field) return;
    const Rect area = Placement::Of(field->node).Bounds();
    int across = 0, down = 0;
    SDL_GetWindowSize(window, &across, &down);
    // From world units to the window's own, of which there may be fewer than pixels: 600 across
    // for 1200 pixels halves the scale. The world has its origin in the middle with y upwards, SDL
    // at the top left with y downwards, hence the half sizes and the minus.
    const float point = Screen::pixel * float(across) / float(width) / kWorldUnit;
    const SDL_Rect place{int(float(across) / 2 + area.min.x * point), int(float(down) / 2 - area.max.y * point),
                         int(area.Size().x * point), int(area.Size().y * point)};
    SDL_SetTextInputRect(&place);
    SDL_StartTextInput();
}

// On sharp screens the window has more pixels than its size says.
void Window::Parts::Fit() {
    int height = 0;
    SDL_GetWindowSizeInPixels(window, &width, &height);
    const std::pair before(Screen::width, Screen::height);
    // A window without an area leaves the screen as it was, and listeners hear only of a real
    // change.
    if (width > 0 && height > 0) Screen::FitInto(width, height);
    if (before != std::pair(Screen::width, Screen::height)) OnResize()();
}

Vector2 Window::Parts::PlaceOf(float across, float down) const {
    // The screen lies in the middle: in a window of 1200 pixels with a screen of 600 the margin is
    // 300, so the window's middle is at 300. Places in the margins come out below 0 or beyond the
    // width.
    const float left = float(width - Screen::width) / 2;
    return Vector2{across * float(width) - left, (1 - down) * float(Screen::height)} * (1 / Screen::pixel);
}

Vector2 Window::Parts::PlaceOf(int x, int y) const {
    int across = 1, down = 1;
    SDL_GetWindowSize(window, &across, &down);
    return PlaceOf((float(x) + 0.5f) / float(across), (float(y) + 0.5f) / float(down));
}

Signal<>& Window::OnResize() {
    static Signal<> signal;
    return signal;
}

bool Window::Focused() const { return SDL_GetWindowFlags(mParts->window) & SDL_WINDOW_INPUT_FOCUS; }

bool Window::Hidden() const { return SDL_GetWindowFlags(mParts->window) & (SDL_WINDOW_HIDDEN | SDL_WINDOW_MINIMIZED); }

bool Window::Show() {
    mParts->rest = kLongestRest;
    return !Hidden() && mParts->Show();
}

bool Window::Parts::Show() {
    constexpr double kUnseen = 1.5;  // pixels that anything may leap
    Painter next(width);
    if (beside) next.ShowBeside(*beside);
    next.Draw(Stage(Scene::Root()));
    const float step = shown ? next.StepSince(*shown) : std::numeric_limits<float>::infinity();
    // The time in which things would move by 1.5 pixels, less one frame: a step of 1 pixel in 1/60
    // second gives 0.025 - 0.0167, about 0.008 seconds. Without a shown picture the step is
    // infinite and the rest 0.
    rest = std::clamp(kUnseen * Time::realDelta / std::max(step, 0.01f) - 1 / 60.0, 0.0, kLongestRest);
    // `shown` is kept here, so the next frame is still compared with the picture that was last
    // drawn.
    if (step == 0 || curtain.Hides(next, *display)) return false;
    // Emptied first: if drawing fails or throws, the next frame isn't taken for unchanged.
    shown.reset();
    if (display->Show(next)) shown.emplace(std::move(next));
    if (!surface->Changed()) rest = kLongestRest;  // it moved behind something
    return surface->Waits();
}

void Window::Rest() {
    // Without a place to put it, the event stays in the queue for Listen(). Less than a
    // millisecond counts as no rest.
    if (const int milliseconds = int(mParts->rest * 1000); milliseconds > 0)
        SDL_WaitEventTimeout(nullptr, milliseconds);
}

}  // namespace engine
