#pragma once

namespace VX {

// Held while a draw is played out. What the player owns would tell what it has won: those numbers stand still until
// then, whoever wants them shown.
class Suspense {
public:
    Suspense() { ++held; }
    ~Suspense() { --held; }
    Suspense(const Suspense&) = delete;

    static bool Reigns() { return held > 0; }

private:
    static inline int held = 0;
};

}  // namespace VX
