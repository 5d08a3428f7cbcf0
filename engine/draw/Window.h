#pragma once
#include <memory>

namespace engine {

// The game's window, in a phone's shape. Its events reach the game before a frame; after it, Show() draws
// what has changed.
class Window {
public:
    Window();
    ~Window();
    void Listen();
    void Show();

    static bool Possible();  // there is a display, and no setting against it

private:
    struct Parts;
    std::unique_ptr<Parts> mParts;
};

}  // namespace engine
