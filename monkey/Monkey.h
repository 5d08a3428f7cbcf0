#pragma once
#include <random>
#include <string>
#include <vector>

namespace VX {

// Presses whatever a finger could reach, in the words of Phone. Every second one is new, the others have grown; some
// have a bad connection, some turn their phone, and to some the server pushes late.
class Monkey {
public:
    explicit Monkey(unsigned seed);

    std::string Begin();  // before the login
    std::string Act();
    std::string Pause();

private:
    int Below(int count) { return int(mChance() % unsigned(count)); }
    bool OneIn(int count) { return Below(count) == 0; }
    template <class List>
    auto AnyOf(const List& list) {
        return list[size_t(Below(int(std::size(list))))];
    }
    std::string Target(const std::vector<std::string>& pressable);

    std::mt19937 mChance;
    const bool mGrown, mBadLine, mTurns, mHearsLate;
    std::string mLast;  // that was pressed
};

}  // namespace VX
