/*
 * Turns numbers and times into text for the player and cuts labels to the room they have. Numbers
 * go through Written, which puts in the signs from getNumberSigns, while the texts around times
 * come from getText. The fitting methods change the label first and then measure it, one character
 * less each time.
 */
#include "core/GameUtils.h"

#include <fmt/core.h>

#include <algorithm>
#include <cmath>

#include "core/CMUtils.h"
#include "core/CoroutineRunner.h"
#include "engine/base/Utf8.h"

namespace VX {
namespace {

// Digits with at most one point, as the player's language writes them
std::string Written(std::string digits) {
    const GameUtils::NumberSigns signs = GameUtils::getNumberSigns();
    // Without a point, the whole part ends where the text does.
    const size_t start = digits.starts_with('-'), point = std::min(digits.find('.'), digits.size());
    if (point < digits.size()) digits.replace(point, 1, signs.decimals);
    // Works from the right, so that places further left stay valid: -1234567 becomes -1234,567 and
    // then -1,234,567. The minus doesn't count as a digit, so -123 gets no sign.
    for (size_t at = point; at > start + 3;) digits.insert(at -= 3, signs.thousands);
    return digits;
}

// getText has to be set before this, since calling an empty std::function throws.
std::string Text(std::string_view key, int64_t count) { return GameUtils::getText(key, {std::to_string(count)}); }

void Shorten(engine::Text& label, float maxWidth) {
    // Asked once, before cutting, so that the side stays the same even when the last such
    // character is gone.
    const bool fromRight = CMUtils::HasRTL(label.text);
    while (!label.text.empty() && label.PreferredWidth() > maxWidth) {
        if (fromRight) {
            std::string_view rest = label.text;
            engine::TakeCharacter(rest);
            // The view points into the label's own text, so it is copied before that text is
            // replaced.
            label.text = std::string(rest);
        } else {
            label.text.erase(engine::LastCharacter(label.text));
        }
    }
}

}  // namespace

std::string GameUtils::ConvertNumberToString(int64_t number) { return Written(std::to_string(number)); }
std::string GameUtils::ConvertDecimalToString(float number) { return Written(fmt::format("{}", number)); }

std::string GameUtils::GetFormatAmountString(int64_t amount) {
    static constexpr struct {
        int64_t least;
        char suffix;
    } kUnits[] = {{1'000'000'000, 'B'}, {1'000'000, 'M'}, {1'000, 'K'}};
    for (const auto& [least, suffix] : kUnits) {
        // Amounts below 1,000, negative ones included, pass all units and are written in full.
        if (amount < least) continue;
        const double tenths = std::round(double(amount) / double(least) * 10);
        // 1,250,000 is 12.5 tenths, rounded to 13, and gives 1.3M. An exact multiple such as
        // 2,000,000 gives 2M without decimals.
        return (amount % least ? Written(fmt::format("{:.1f}", tenths / 10)) : ConvertNumberToString(amount / least)) +
               suffix;
    }
    return ConvertNumberToString(amount);
}

std::string GameUtils::intToRoman(int number) {
    static constexpr struct {
        int value;
        const char* numeral;
    } kNumerals[] = {{1000, "M"}, {900, "CM"}, {500, "D"}, {400, "CD"}, {100, "C"}, {90, "XC"}, {50, "L"},
                     {40, "XL"},  {10, "X"},   {9, "IX"},  {5, "V"},    {4, "IV"},  {1, "I"}};
    if (number >= 4000) return std::to_string(number);
    std::string roman;
    // Takes the largest value that still fits: 1994 gives M, CM, XC and IV. Zero and below give an
    // empty text.
    for (const auto& [value, numeral] : kNumerals)
        for (; number >= value; number -= value) roman += numeral;
    return roman;
}

std::string GameUtils::NicefyString(const std::string& text) {
    std::string nice = text;
    // Changes ASCII letters only, so the bytes of other UTF-8 characters stay whole.
    std::ranges::transform(nice, nice.begin(), [](char c) { return c >= 'A' && c <= 'Z' ? char(c + 32) : c; });
    if (!nice.empty() && nice[0] >= 'a' && nice[0] <= 'z') nice[0] = char(nice[0] - 32);
    return nice;
}

std::string GameUtils::GetTimerString(int64_t remainingTime, bool showHour) {
    // Cuts off what is less than a second, and shows a negative time as zero. Hours aren't split
    // into days, so 25 hours read 25:00:00.
    const int64_t seconds = std::max<int64_t>(remainingTime, 0) / 1000;
    const std::string rest = fmt::format("{:02}:{:02}", seconds / 60 % 60, seconds % 60);
    return showHour ? fmt::format("{:02}:{}", seconds / 3600, rest) : rest;
}

std::string GameUtils::GetNewsTimeString(int64_t passedTime) {
    const int64_t minutes = passedTime / 60'000;
    if (minutes < 1) return getText("xinwen_shijian_ganggang", {});
    if (minutes < 60) return Text("xinwen_shijian_fenzhong", minutes);
    if (minutes < 1440) return Text("xinwen_shijian_xiaoshi", minutes / 60);
    // Units are cut, not rounded: 2,879 minutes are still 1 day. From a week on it stays at 7.
    return Text("xinwen_shijian_tian", std::min<int64_t>(minutes / 1440, 7));
}

std::string GameUtils::GetOfflineTimerString(int64_t passedTime) {
    const int64_t minutes = passedTime / 60'000;
    if (minutes < 60) return Text("offline_minute_text", std::max<int64_t>(minutes, 1));
    if (minutes < 1440) return Text("offline_hour_text", minutes / 60);
    return Text("offline_day_text", std::min<int64_t>(minutes / 1440, 7));
}

void GameUtils::FitNameInCanvas(engine::Text& label, float maxWidth, bool resizeDelta) {
    Shorten(label, maxWidth);
    if (resizeDelta) label.node.transform.SetSize({label.PreferredWidth(), label.node.transform.Size().y});
}

void GameUtils::FitNameWithLayoutInCanvas(engine::Text& label, engine::LayoutElement& element, float maxWidth) {
    Shorten(label, maxWidth);
    element.minWidth = label.PreferredWidth();
}

void GameUtils::FitMessageWithNameIntoText(engine::Text& label, const std::string& message, const std::string& name,
                                           const std::string& placeholder) {
    constexpr size_t kShortest = 9;
    constexpr float kMargin = 50;
    // The label needs a parent, whose height sets the limit.
    const float room = label.node.Parent()->transform.Size().y - kMargin;
    for (std::string shown = name;; shown.erase(engine::LastCharacter(shown))) {
        // Each round starts again from the whole message, with the name one character shorter.
        label.text = message;
        // Steps over the inserted name, so that a placeholder inside it isn't replaced in turn. An
        // empty placeholder would be found everywhere and is left out.
        for (size_t at = 0; !placeholder.empty() && (at = label.text.find(placeholder, at)) != message.npos;
             at += shown.size())
            label.text.replace(at, placeholder.size(), shown);
        // A name of 12 characters is cut to 9 at most, even if the label is still too high then.
        if (engine::CountCharacters(shown) <= kShortest || label.PreferredHeight() <= room) return;
    }
}

engine::RoutineHandle GameUtils::ActivateDelayedMethod(engine::Callback<> method, float waitTime) {
    return method ? CoroutineRunner::DelayCall(waitTime, std::move(method)) : engine::RoutineHandle();
}

}  // namespace VX
