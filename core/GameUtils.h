#pragma once
#include <chrono>
#include <cstdint>
#include <functional>
#include <string>
#include <vector>

#include "engine/motion/Animator.h"
#include "engine/widgets/LayoutElement.h"
#include "engine/widgets/Text.h"

namespace VX {

// How numbers and times read, and how texts are made to fit.
class GameUtils {
public:
    static std::string ConvertNumberToString(int64_t number);  // 1,234,567
    static std::string ConvertDecimalToString(float number);   // 0.02
    static std::string GetFormatAmountString(int64_t amount);  // 1.2M
    static std::string intToRoman(int number);                 // from 4000 on in digits
    static std::string NicefyString(const std::string& text);  // Hello

    // Of milliseconds
    static std::string GetTimerString(int64_t remainingTime, bool showHour);  // 01:02:05, or 02:05 without the hours
    static std::string GetTimerString(std::chrono::milliseconds remainingTime, bool showHours) {
        return GetTimerString(remainingTime.count(), showHours);
    }
    static std::string GetNewsTimeString(int64_t passedTime);      // how long ago
    static std::string GetOfflineTimerString(int64_t passedTime);  // how long the player was away

    static std::chrono::local_time<std::chrono::milliseconds> DateTimeFromUnixMillisecondsTime(double unixTimeStamp) {
        return std::chrono::local_time(std::chrono::milliseconds(int64_t(unixTimeStamp)));
    }

    // Shortens what a label shows until it is no wider. A text from right to left loses its beginning.
    static void FitNameInCanvas(engine::Text& label, float maxWidth, bool resizeDelta = false);
    static void FitNameWithLayoutInCanvas(engine::Text& label, engine::LayoutElement& element, float maxWidth);
    // Shows a message with a name in the place of `placeholder`, which is shortened while the label is too high.
    static void FitMessageWithNameIntoText(engine::Text& label, const std::string& message, const std::string& name,
                                           const std::string& placeholder);

    static float GetAnimationLength(const engine::ClipPlayer* animator, const std::string& animationName) {
        return animator ? animator->Length(animationName) : 0;
    }
    static double getAnimationNormalizedTime(const engine::Animator& animator) { return animator.NormalizedTime(); }
    // After seconds of game time, unless the routine is stopped.
    static engine::RoutineHandle ActivateDelayedMethod(engine::Callback<> method, float waitTime);

    // The game's texts by their keys, set by the folder that has them.
    static inline std::function<std::string(std::string_view key, const std::vector<std::string>& arguments)> getText;

    // What stands between thousands and before decimals, set by the folder that knows the player's language
    struct NumberSigns {
        std::string_view thousands, decimals;
    };
    static inline std::function<NumberSigns()> getNumberSigns = [] { return NumberSigns{",", "."}; };
};

}  // namespace VX
