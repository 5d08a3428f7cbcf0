/*
 * Runs a number on a text from one value to another in a routine that writes it anew each frame.
 * The static entry finds or adds the component on the text's node, the shorter CountCash picks a
 * duration by distance, and the longer one starts the routine.
 */
#include "ui/texts/CountCashEffect.h"

#include <algorithm>

#include "core/GameUtils.h"
#include "data/CfgData.h"

namespace VX {
namespace {

// The limits are inclusive: 1000 takes 0.3 seconds, 1001 takes 0.4, and what is above 50000 takes
// 0.8.
float DurationOf(int64_t distance) {
    static constexpr struct {
        int64_t most;
        float seconds;
    } kDurations[] = {{1000, 0.3f}, {5000, 0.4f}, {10000, 0.5f}, {25000, 0.6f}, {50000, 0.7f}};
    for (const auto& [most, seconds] : kDurations)
        if (distance <= most) return seconds;
    return 0.8f;
}

}  // namespace

void CountCashEffect::StartCountCashEffect(engine::Text& text, int64_t currentCash, int64_t targetCash,
                                           bool forceConvertNumber, const std::string& preFixStr) {
    auto* effect = text.node.Get<CountCashEffect>();
    if (!effect) effect = &text.node.Add<CountCashEffect>();
    effect->CountCash(currentCash, targetCash, forceConvertNumber, preFixStr);
}

void CountCashEffect::CountCash(int64_t current, int64_t target, bool forceConvertNumber,
                                const std::string& preFixStr) {
    CountCash(current, target, DurationOf(std::abs(target - current)), forceConvertNumber, preFixStr);
}

void CountCashEffect::CountCash(int64_t current, int64_t target, float duration, bool forceConvertNumber,
                                const std::string& preFixStr) {
    // Otherwise two routines would write to the same text in turn.
    mCount.Stop();
    mCount = StartRoutine(Count(current, target, duration, forceConvertNumber, preFixStr));
}

engine::Routine CountCashEffect::Count(int64_t from, int64_t to, float duration, bool forceConvertNumber,
                                       std::string preFixStr) {
    for (const double start = engine::Time::now;; co_await engine::Frames(1)) {
        const double done = duration > 0 ? std::min((engine::Time::now - start) / duration, 1.0) : 1;
        // From 100 to 200, half way gives 0.5 * 100 + 100 = 150. The end is `to` itself, as large
        // numbers lose digits in a double.
        const int64_t value = done < 1 ? int64_t(done * double(to - from) + double(from)) : to;
        node.Get<engine::Text>()->text =
            value >= 0 && forceConvertNumber
                ? GameUtils::ConvertNumberToString(value)
                : (value < 0 ? "" : preFixStr) + CfgData::FormatNumberToString(pb::BELONG_GOLD_COIN, value);
        if (done >= 1) co_return;
    }
}

}  // namespace VX
