#pragma once
#include <string>

#include "core/ScreenName.h"
#include "engine/scene/Node.h"

namespace VX {

class TweenComponent;

struct WindowConst {
    static constexpr ScreenName<> LoginWindow{"LoginWindow"}, MainWindow{"MainWindow"};
};

// Opens and closes screens by name: one full-screen window, and above it a stack of popups, each on a
// canvas of its own. A screen gets its parameter in the frame in which it is made, and hears of its
// close before it goes.
class UIManager {
public:
    static void Init(TweenComponent& maskTween, engine::Node& windowRoot, engine::Node& popupRoot,
                     engine::Node& toastRoot);

    // A popup whose asset can't be loaded closes itself, so whoever waits for onClose goes on.
    template <class T>
    static void ShowPopup(ScreenName<T> popup, const std::type_identity_t<T>& parameter,
                          engine::Callback<> onClose = {}) {
        ShowPopup(std::string(popup.name), engine::Payload(parameter), std::move(onClose));
    }
    static void ShowPopup(ScreenName<> popup, engine::Callback<> onClose = {}) {
        ShowPopup(std::string(popup.name), engine::Payload(), std::move(onClose));
    }
    static void ShowPopup(const std::string& name, engine::Payload parameter, engine::Callback<> onClose);
    template <class T>  // for routines: co_await goes on once it has closed
    static engine::Until ShowUntilClosed(ScreenName<T> popup, const std::type_identity_t<T>& parameter) {
        const auto closed = std::make_shared<bool>(false);
        ShowPopup(popup, parameter, {engine::Process(), [closed] { *closed = true; }});
        return engine::Until([closed] { return *closed; });
    }

    template <class T>
    static void ClosePopup(ScreenName<T> popup) {
        ClosePopup(std::string(popup.name));
    }
    static void ClosePopup(const std::string& name);  // the uppermost of that name
    static void ClosePopup(const engine::Node& popup);
    template <class T>
    static bool ContainsOpenPopup(ScreenName<T> popup) {  // also one that still loads
        return ContainsOpenPopup(std::string(popup.name));
    }
    static bool ContainsOpenPopup(const std::string& name);
    static std::string PopupInFront();           // by its name; empty: none is open
    static bool HasOpenPopupSince(double time);  // one that wasn't there before, by engine::Time::now
    static void CloseAllPopup();

    // In place of the current one, which stays when the new one can't be made.
    static void ShowWindow(ScreenName<> window, engine::Callback<> onLoaded = {}, engine::Callback<> onFailed = {});
    static void CloseWindow();
    static void CloseAll();

    // The mask over the change from one window to another stays up while it has a key.
    static void ShowLoadingMask(const std::string& key);
    static void HideLoadingMask(const std::string& key);

    static engine::Node* ToastRoot();
};

}  // namespace VX
