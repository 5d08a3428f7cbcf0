#pragma once
#include <string>

#include "engine/widgets/Text.h"

namespace VX {

// Lets a number on a text run up or down.
class CountCashEffect : public engine::Component {
public:
    using Component::Component;
    // With `forceConvertNumber` the number has all its digits: 1,234. Replaces a count that runs there already.
    static void StartCountCashEffect(engine::Text& text, int64_t currentCash, int64_t targetCash,
                                     bool forceConvertNumber = false, const std::string& preFixStr = {});

    // In so many seconds, or in 0.3 to 0.8 by how far it is
    void CountCash(int64_t current, int64_t target, float duration, bool forceConvertNumber,
                   const std::string& preFixStr);
    void CountCash(int64_t current, int64_t target, bool forceConvertNumber, const std::string& preFixStr);
    bool IsCountingCoins() const { return mCount.Running(); }

private:
    engine::Routine Count(int64_t from, int64_t to, float duration, bool forceConvertNumber, std::string preFixStr);
    engine::RoutineHandle mCount;
};

}  // namespace VX
