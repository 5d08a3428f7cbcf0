/*
 * Keeps the current window, the one it replaces and the stack of popups in one shared state, and
 * takes each screen from request to closing. A request first records a Screen, then loads its
 * layout; the answer makes the node, hands over the parameter and sets its canvas order. Layout
 * code and callbacks may close or replace screens in the middle of this, so the code holds Refs
 * and tests them after such calls. Init must come first, since without its roots requests for
 * popups and windows are ignored. The loading mask is kept up by a set of keys.
 */
#include "ui/screens/UIManager.h"

#include <algorithm>
#include <memory>
#include <set>
#include <vector>

#include "core/CoroutineRunner.h"
#include "core/ResourceManager.h"
#include "core/tween/TweenComponent.h"
#include "engine/program/Log.h"
#include "engine/stage/Canvas.h"
#include "engine/touch/Raycaster.h"
#include "ui/screens/MaskManager.h"
#include "ui/screens/ScreenIsFree.h"
#include "ui/screens/SwipeManager.h"

namespace VX {
namespace {

using engine::Callback, engine::Canvas, engine::Raycaster, engine::Node, engine::Payload, engine::Ref,
    engine::ObjectTemplate;

constexpr int kOrderStep = 10;

// One requested window or popup, recorded before its node exists. It owns that node: dropping the
// Screen destroys what it shows. Being an engine::Object, it can be watched by a Ref, which tells
// whether it is still there.
struct Screen : engine::Object {
    ~Screen() override {
        if (instance) instance->Destroy();
    }
    std::string name;
    Payload parameter;
    Callback<> callback;  // of a popup: when it closes; of a window: when it has loaded
    Callback<> onFailed;  // of a window
    Ref<Node> instance;
    const double opened = engine::Time::now;
};

struct State : engine::Object {
    Ref<TweenComponent> maskTween;
    Ref<Node> windowRoot, popupRoot, toastRoot;
    std::unique_ptr<Screen> window, oldWindow;  // the old one shows until the new one has loaded
    std::vector<std::unique_ptr<Screen>> popups;
    double popupClosed = -1;  // when the last one did
    std::set<std::string> loadingKeys;

    // Runs when the fade-out ends. A key may have been added during the fade, and then the mask
    // has to stay.
    void HideLoadingMaskEnd() {
        if (maskTween && loadingKeys.empty()) maskTween->node.SetActive(false);
    }
};

State& Here() {
    static State* const state = new State;
    return *state;
}

Canvas& CanvasOf(Node& node) {
    auto* canvas = node.Get<Canvas>();
    return canvas ? *canvas : node.Add<Canvas>();
}

// Null when its layout is missing or lacks something, or when it has closed itself as it was made.
Ref<Node> MakeScreen(Screen& screen, const std::shared_ptr<const ObjectTemplate>& asset, Node& root) {
    // Making the layout can run code that closes this very screen. After that `screen` no longer
    // exists and may not be touched; the Ref shows it, and the node just made is thrown away.
    const Ref<Screen> open = &screen;
    Ref<Node> instance;
    if (asset) engine::Guarded(asset->name, [&] { instance = &Node::Make(asset->layout, screen.name, root); });
    if (!instance) return nullptr;
    if (!open) return instance->Destroy(), nullptr;
    instance->transform.anchorMin = {0, 0}, instance->transform.anchorMax = {1, 1};
    instance->transform.SetOffsets({0, 0}, {0, 0});
    instance->transform.localRotation = {};
    instance->transform.localScale = {1, 1, 1};
    // For a popup this is the shield that held its place while it loaded.
    if (screen.instance) screen.instance->Destroy();
    return screen.instance = instance;
}

void GiveCanvas(Node& instance, int order) {
    Canvas& canvas = CanvasOf(instance);
    canvas.overrideSorting = true;
    canvas.sortingOrder = order;
    if (!instance.Get<Raycaster>()) instance.Add<Raycaster>();
}

// The popups' canvases lie apart, so that a popup's effects fit between it and the next.
void SortPopups() {
    // With the root's canvas at 100 the popups get 100, 110, 120. One without a node still takes
    // up its step, so those above it don't move when its node comes.
    int order = CanvasOf(*Here().popupRoot).sortingOrder;
    for (auto& popup : Here().popups) {
        if (popup->instance) CanvasOf(*popup->instance).sortingOrder = order;
        order += kOrderStep;
    }
}

// The order matters. The node hears OnClose while it still exists; the callback is moved out
// because the Screen dies next; and it runs last, when the popup is gone, so it can open another
// or ask what is open.
void Close(std::unique_ptr<Screen> popup) {
    if (popup->instance) popup->instance->OnClose();
    const Callback<> onClose = std::move(popup->callback);
    popup = nullptr;
    onClose();
}

template <class Matches>
void CloseUppermost(Matches matches) {
    auto& popups = Here().popups;
    // Searched from the end, where the newest popups are.
    const auto found = std::find_if(popups.rbegin(), popups.rend(), [&](auto& popup) { return matches(*popup); });
    if (found == popups.rend()) return;
    auto popup = std::move(*found);
    // Taken off the list before any closing code runs, so that a close called from there can't
    // find it again. The base of the next reverse iterator points at the found element itself.
    popups.erase(std::next(found).base());
    Here().popupClosed = engine::Time::now;
    Close(std::move(popup));
}

// Takes the touches in the place of a popup that still loads: a second press would open it twice, or pay twice.
void Shield(Screen& popup) {
    static const ObjectTemplate layout("Shield", R"({"@is": "Image"})");
    popup.instance = &Node::Make(layout.layout, layout.name, *Here().popupRoot);
    GiveCanvas(*popup.instance, 0);
    SortPopups();
}

void OnPopupLoaded(Screen& popup, const std::shared_ptr<const ObjectTemplate>& asset) {
    const Ref<Screen> open = &popup;
    const Ref<Node> instance = MakeScreen(popup, asset, *Here().popupRoot);
    bool hasParameter = false;
    if (instance) engine::Guarded(asset->name, [&] { instance->SetParameter(popup.parameter), hasParameter = true; });
    // A missing layout or a failed SetParameter closes the popup, which also runs its callback and
    // frees whoever waits. It is matched by identity, since another popup may bear the same name.
    // If it has already closed itself, the Ref is null and nothing matches.
    if (!hasParameter) return CloseUppermost([&open](const Screen& other) { return &other == open.Get(); });
    if (!open || !instance) return;  // it has closed itself
    instance->SetActive(true);
    GiveCanvas(*instance, 0);
    SortPopups();
}

void OnWindowLoaded(Screen& window, const std::shared_ptr<const ObjectTemplate>& asset) {
    State& state = Here();
    const Ref<Screen> open = &window;
    const Ref<Node> instance = MakeScreen(window, asset, *state.windowRoot);
    // Closed or replaced while it was being made, so there is nothing to bring back.
    if (!open) return;
    if (!instance) {
        // Moved out first, since the next assignment destroys `window`. The previous window, if
        // there is one, becomes the current one again, and the mask is released whatever keys it
        // had.
        const Callback<> onFailed = std::move(window.onFailed);
        state.window = std::move(state.oldWindow);
        state.loadingKeys.clear();
        state.HideLoadingMaskEnd();
        return onFailed();
    }
    // Runs before the parameter is handed over and may close the window or show another, hence the
    // tests that follow.
    engine::Guarded("window loaded", [&window] { window.callback(); });
    if (open && instance) instance->SetParameter(window.parameter);
    // If it called ShowWindow, it is now oldWindow itself; clearing that would remove it while its
    // successor still loads.
    if (!instance || state.window.get() != open.Get()) return;  // it has closed or replaced itself
    state.oldWindow = nullptr;
    GiveCanvas(*instance, CanvasOf(*state.windowRoot).sortingOrder);
}

}  // namespace

void UIManager::Init(TweenComponent& maskTween, Node& windowRoot, Node& popupRoot, Node& toastRoot) {
    State& state = Here();
    state.maskTween = &maskTween;
    state.windowRoot = &windowRoot, state.popupRoot = &popupRoot, state.toastRoot = &toastRoot;
    maskTween.node.SetActive(false);
}

void UIManager::ShowPopup(const std::string& name, Payload parameter, Callback<> onClose) {
    if (!Here().popupRoot) return;
    // Held by pointer, so the Screen stays in place when the vector grows and the references
    // captured below hold.
    Screen& popup = *Here().popups.emplace_back(std::make_unique<Screen>());
    popup.name = name;
    popup.parameter = std::move(parameter);
    popup.callback = std::move(onClose);
    const Ref<Screen> open = &popup;
    ResourceManager::LoadAssetAsync<ObjectTemplate>(
        name, {popup, [&popup](std::shared_ptr<const ObjectTemplate> asset) { OnPopupLoaded(popup, asset); }});
    // The answer may have come within the call. The shield is needed only if the popup is still
    // there and has no node yet.
    if (open && !popup.instance) Shield(popup);
}

void UIManager::ClosePopup(const std::string& name) {
    CloseUppermost([&name](const Screen& popup) { return popup.name == name; });
}

void UIManager::ClosePopup(const Node& node) {
    CloseUppermost([&node](const Screen& popup) { return popup.instance.Get() == &node; });
}

bool UIManager::ContainsOpenPopup(const std::string& name) {
    return std::ranges::any_of(Here().popups, [&name](auto& popup) { return popup->name == name; });
}

std::string UIManager::PopupInFront() { return Here().popups.empty() ? "" : Here().popups.back()->name; }

bool UIManager::HasOpenPopupSince(double time) {
    // Popups are added only at the end, so the last one has the latest opening time and the others
    // needn't be asked.
    return !Here().popups.empty() && Here().popups.back()->opened >= time;
}

// Goes on until the list is empty, so popups opened by a closing callback go too.
void UIManager::CloseAllPopup() {
    while (!Here().popups.empty()) CloseUppermost([](auto&) { return true; });
}

bool ScreenIsFree() { return Here().popups.empty() && Here().loadingKeys.empty(); }

engine::Until NothingElseComes() {
    constexpr double kMoment = 0.5;  // seconds in which an answer may open what follows a popup
    // popupClosed is -1 at first and after CloseAll. That puts the limit at -0.5, so there is no
    // pause to wait out.
    return engine::Until([] {
        return ScreenIsFree() && SwipeManager::IsActive() && !MaskManager::IsWaiting() &&
               engine::Time::now >= Here().popupClosed + kMoment;
    });
}

void UIManager::ShowWindow(ScreenName<> window, Callback<> onLoaded, Callback<> onFailed) {
    State& state = Here();
    if (!state.windowRoot) return;
    // Only a window that already shows is kept as the old one. If A shows while B loads and C is
    // asked for, B has no node and is dropped below, while A stays until C is ready.
    if (state.window && state.window->instance) state.oldWindow = std::move(state.window);
    state.window = std::make_unique<Screen>();
    state.window->name = window.name;
    state.window->callback = std::move(onLoaded);
    state.window->onFailed = std::move(onFailed);
    CoroutineRunner::DelayCall(0.01f, {*state.window, [&screen = *state.window] {
                                           ResourceManager::LoadAssetAsync<ObjectTemplate>(
                                               screen.name,
                                               {screen, [&screen](std::shared_ptr<const ObjectTemplate> asset) {
                                                    OnWindowLoaded(screen, asset);
                                                }});
                                       }});
}

void UIManager::CloseWindow() {
    Here().window = nullptr;
    Here().oldWindow = nullptr;
}

void UIManager::CloseAll() {
    CloseWindow();
    CloseAllPopup();
    // Must follow CloseAllPopup, as every popup closed there sets the time anew.
    Here().popupClosed = -1;  // nothing follows it
    Here().loadingKeys.clear();
    Here().HideLoadingMaskEnd();
}

void UIManager::ShowLoadingMask(const std::string& key) {
    State& state = Here();
    if (key.empty() || !state.maskTween) return;
    // Only the first key starts the fade; later ones just join. The keys are a set, so one shown
    // twice is released by a single hide.
    if (state.loadingKeys.empty()) {
        state.maskTween->node.SetActive(true);
        state.maskTween->PlayTween(0);
    }
    state.loadingKeys.insert(key);
}

void UIManager::HideLoadingMask(const std::string& key) {
    State& state = Here();
    // Unknown keys are ignored, and the fade-out starts only with the last key. The node is
    // switched off when the tween has ended.
    if (!state.loadingKeys.erase(key) || !state.loadingKeys.empty() || !state.maskTween) return;
    state.maskTween->PlayTween(1, engine::Call<&State::HideLoadingMaskEnd>(state));
}

Node* UIManager::ToastRoot() { return Here().toastRoot.Get(); }

}  // namespace VX
