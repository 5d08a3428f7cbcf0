#pragma once
#include <memory>

#include "engine/base/Signal.h"

namespace engine {

// The game's window, with the screen in its middle. Its events reach the game before a frame; after it, Show() draws
// what has changed.
class Window {
public:
    Window();
    ~Window();
    void Listen();
    bool Show();  // answers whether it has waited for the screen, so that nobody else need
    void Rest();  // a little, unless there is much to see or the player does something

    bool Focused() const;  // the player is at it
    bool Hidden() const;   // nobody sees it

    static Signal<>& OnResize();  // the screen has another size from now on

    static bool Possible();  // there is a display, and no setting against it

private:
    struct Parts;
    std::unique_ptr<Parts> mParts;
};

}  // namespace engine
