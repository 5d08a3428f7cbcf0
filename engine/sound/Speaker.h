#pragma once
#include <memory>

namespace engine {

// Lets sounds be heard. There is one beside the game's window; without it, or without a sound device, sources play in
// silence and take the same time.
class Speaker {
public:
    Speaker();
    ~Speaker();
    // After each frame: starts, ends and changes what is heard, as the sources have it. A hidden game is silent.
    void Follow(bool isHidden = false);

private:
    struct Parts;
    std::unique_ptr<Parts> mParts;  // null: there is no device
};

}  // namespace engine
