#pragma once
#include <random>

namespace engine {

// The one source of chance, so that a test can seed it.
class Random {
public:
    static void Seed(unsigned seed) { sSource.seed(seed); }
    static int Below(int count) { return Between(0, count - 1); }
    static int Between(int lowest, int highest) {  // both included
        return highest > lowest ? std::uniform_int_distribution<>(lowest, highest)(sSource) : lowest;
    }
    static float Between(float low, float high) { return low + (high - low) * Unit(); }
    static float Unit() { return std::uniform_real_distribution<float>(0, 1)(sSource); }

private:
    static inline std::mt19937 sSource{std::random_device()()};
};

}  // namespace engine
