/*
 * Turns the text of table cells into typed values and throws on text that doesn't fit. Numbers go
 * through ParseNumber; vectors and colors go through Numbers, which cuts at commas. Arrays are cut
 * at their separators first, and Each then hands the parts to the parser for single values, so
 * "1,2|3,4" becomes two Vector2. One bad part makes the whole array fail.
 */
#include "core/ParseTool.h"

#include <fmt/core.h>

#include <algorithm>
#include <charconv>
#include <stdexcept>

namespace VX {
namespace {

// Changes ASCII letters only, whatever the locale, so the bytes of other UTF-8 characters stay
// whole.
std::string Lower(std::string text) {
    std::ranges::transform(text, text.begin(), [](char c) { return c >= 'A' && c <= 'Z' ? char(c - 'A' + 'a') : c; });
    return text;
}

// Each character of separators cuts by itself. Empty parts are kept: "a||b" gives three parts, and
// an empty text gives one empty part, so callers that want an empty list must test for it first.
std::vector<std::string> Split(const std::string& text, const std::string& separators) {
    std::vector<std::string> parts;
    for (size_t begin = 0;;) {
        const size_t end = text.find_first_of(separators, begin);
        // For the last part end is npos; the huge count then makes substr take the rest.
        parts.push_back(text.substr(begin, end - begin));
        if (end == text.npos) return parts;
        begin = end + 1;
    }
}

template <class Number>
Number ParseNumber(const std::string& text) {
    Number number{};
    const auto [end, failure] = std::from_chars(text.data(), text.data() + text.size(), number);
    // Both tests are needed: failure catches overflow and text without a number, while end catches
    // leftovers such as the "x" of "12x". from_chars skips no leading spaces and takes no plus
    // sign, so " 5" and "+5" throw too.
    if (failure != std::errc() || end != text.data() + text.size())
        throw std::invalid_argument("not a number: " + text);
    return number;
}

std::vector<float> Numbers(const std::string& text, size_t count, const char* failure) {
    try {
        std::vector<float> numbers;
        for (auto& part : Split(text, ",")) numbers.push_back(ParseTool::GetFloat(part));
        // Thrown inside the try on purpose: a wrong count is reported like a bad number, with the
        // caller's heading, the full text and the reason. "1,2,3" for a Vector2 ends in "3
        // numbers".
        if (numbers.size() != count) throw std::invalid_argument(fmt::format("{} numbers", numbers.size()));
        return numbers;
    } catch (const std::exception& inner) {
        throw std::invalid_argument(fmt::format("{}{}\n{}", failure, text, inner.what()));
    }
}

template <class T>
std::vector<T> Each(const std::vector<std::string>& parts, T (*parse)(const std::string&)) {
    std::vector<T> values;
    for (auto& part : parts) values.push_back(parse(part));
    return values;
}

}  // namespace

std::optional<std::string> ParseTool::GetString(const std::string& text) {
    // Lowered for the comparison only; the text comes back in its own letter case.
    return Lower(text) == "null" ? std::nullopt : std::optional(text);
}

int ParseTool::GetInt(const std::string& text) { return ParseNumber<int>(text); }
float ParseTool::GetFloat(const std::string& text) { return ParseNumber<float>(text); }

bool ParseTool::GetBool(const std::string& text) {
    const std::string lower = Lower(text);
    // Letter case is ignored, but "1", "0" and an empty cell throw.
    if (lower != "true" && lower != "false") throw std::invalid_argument("neither True nor False: " + text);
    return lower == "true";
}

engine::Vector2 ParseTool::String2Vector2(const std::string& text) {
    const auto numbers = Numbers(text, 2, "ParseVector2: Don't convert value to Vector2 value:");
    return {numbers[0], numbers[1]};
}
engine::Vector3 ParseTool::String2Vector3(const std::string& text) {
    const auto numbers = Numbers(text, 3, "ParseVector3: Don't convert value to Vector3 value:");
    return {numbers[0], numbers[1], numbers[2]};
}
engine::Color ParseTool::String2Color(const std::string& text) {
    const auto numbers = Numbers(text, 4, "ParseColor: Don't convert value to Color value:");
    return {numbers[0], numbers[1], numbers[2], numbers[3]};
}

std::vector<std::string> ParseTool::String2StringArray(const std::string& text, const std::string& separators) {
    // Only these exact spellings of the whole cell mean an empty list. "a|null" still gives two
    // strings, the second being "null".
    static constexpr const char* kNothing[] = {"", "null", "Null", "NULL", "None"};
    return std::ranges::find(kNothing, text) != std::end(kNothing) ? std::vector<std::string>()
                                                                   : Split(text, separators);
}

std::vector<int> ParseTool::String2IntArray(const std::string& text) {
    // Only an empty cell gives no numbers here; "null" goes on to GetInt and throws.
    return text.empty() ? std::vector<int>() : Each(Split(text, "|"), GetInt);
}
std::vector<float> ParseTool::String2FloatArray(const std::string& text) {
    return Each(String2StringArray(text), GetFloat);
}
std::vector<bool> ParseTool::String2BoolArray(const std::string& text) {
    return Each(String2StringArray(text), GetBool);
}
std::vector<engine::Vector2> ParseTool::String2Vector2Array(const std::string& text) {
    return Each(String2StringArray(text), String2Vector2);
}
std::vector<engine::Vector3> ParseTool::String2Vector3Array(const std::string& text) {
    return Each(String2StringArray(text), String2Vector3);
}

// A single type and its array type share a case, since the caller names the kind of element and
// gets a list either way. The separators mustn't hold a comma for vectors and colors, or their
// numbers would be torn apart before Numbers sees them.
ParseTool::Array ParseTool::String2Array(FieldType type, const std::string& text, const std::string& separators) {
    const auto parts = String2StringArray(text, separators.empty() ? "|" : separators);
    switch (type) {
        case FieldType::Int:
        case FieldType::IntArray:
            return Each(parts, GetInt);
        case FieldType::Float:
        case FieldType::FloatArray:
            return Each(parts, GetFloat);
        case FieldType::Bool:
        case FieldType::BoolArray:
            return Each(parts, GetBool);
        case FieldType::Vector2:
        case FieldType::Vector2Array:
            return Each(parts, String2Vector2);
        case FieldType::Vector3:
        case FieldType::Vector3Array:
            return Each(parts, String2Vector3);
        case FieldType::Color:
            return Each(parts, String2Color);
        // Types without a parser of their own keep their parts as strings.
        default:
            return parts;
    }
}

}  // namespace VX
