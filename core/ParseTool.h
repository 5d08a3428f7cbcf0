/*
 * Conversions without state, from the text of one cell to one value or a list. The list forms
 * build on the single ones, so both accept the same spelling of an element. String2Array chooses
 * the form at run time, and the FieldType alone decides which alternative of the variant is
 * filled.
 */
#pragma once
#include <optional>
#include <string>
#include <variant>
#include <vector>

#include "core/FieldType.h"
#include "engine/base/Math.h"

namespace VX {

// Reads the cells of text tables. Text outside a form throws.
class ParseTool {
public:
    using Array = std::variant<std::vector<std::string>, std::vector<int>, std::vector<float>, std::vector<bool>,
                               std::vector<engine::Vector2>, std::vector<engine::Vector3>, std::vector<engine::Color>>;

    static std::optional<std::string> GetString(const std::string& text);  // none for "null" in any letter case
    // The whole text must be the number, with no spaces around it.
    static int GetInt(const std::string& text);
    static float GetFloat(const std::string& text);
    static bool GetBool(const std::string& text);
    // Numbers stand between commas, as in "1.5,2"; their count must match exactly.
    static engine::Vector2 String2Vector2(const std::string& text);
    static engine::Vector3 String2Vector3(const std::string& text);
    static engine::Color String2Color(const std::string& text);

    static std::vector<std::string> String2StringArray(const std::string& text, const std::string& separators = "|");
    static std::vector<int> String2IntArray(const std::string& text);
    static std::vector<float> String2FloatArray(const std::string& text);
    static std::vector<bool> String2BoolArray(const std::string& text);
    static std::vector<engine::Vector2> String2Vector2Array(const std::string& text);
    static std::vector<engine::Vector3> String2Vector3Array(const std::string& text);
    // Empty separators mean "|".
    static Array String2Array(FieldType type, const std::string& text, const std::string& separators);
};

}  // namespace VX
