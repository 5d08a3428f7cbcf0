/*
 * Reads typed values out of a row's text cells. The getters differ in parser and error wording;
 * they go through Read, which picks the text, parses it and wraps a std::exception from either
 * step in one runtime_error. data must point to the row's table, since defaults, array formats and
 * parts of the error text come from there.
 */
#include "core/SingleData.h"

#include <fmt/core.h>

#include <algorithm>
#include <stdexcept>

#include "core/DataTable.h"

namespace VX {
namespace {

constexpr const char* kMissing =
    "Don't Exist Value or DefaultValue by ->{0}<- TableName is : ->{1}<- singleDataName : ->{2}<-";
// The numbered places let this wording put the table before the key, while Read passes key, table
// and row in the same order for both.
constexpr const char* kMissingInt =
    "Don't Exist Value or DefaultValue TableName is :->{1}<- key : ->{0}<-  singleDataName : ->{2}<-";

}  // namespace

// How a getter words its errors.
struct SingleData::Getter {
    const char* name;
    const char* beforeKey = "<- key->";
    bool tellsContent = false;
    const char* missing = kMissing;
};

// Its return type is deduced from the parser, so this definition has to stand above the getters
// that call it.
template <class Parse>
auto SingleData::Read(const Getter& getter, const std::string& key, Parse parse) const {
    // Declared outside the try so that the error can quote it; it is still empty there when no
    // text was found.
    std::string text;
    try {
        const auto own = cells.find(key);
        const auto otherwise = data->m_defaultValue.find(key);
        // Thrown inside the try, so a missing value gets the same wrapping as a badly formed one.
        if (own == cells.end() && otherwise == data->m_defaultValue.end())
            throw std::out_of_range(fmt::format(fmt::runtime(getter.missing), key, data->m_tableName, m_SingleDataKey));
        // With an own cell "7" and a default "0" this takes "7"; without the cell, "0".
        text = own != cells.end() ? own->second : otherwise->second;
        return parse(text);
    } catch (const std::exception& inner) {
        throw std::runtime_error(
            fmt::format("SingleData {} Error TableName is :->{}{}{}<-  singleDataName : ->{}{}<- \n{}", getter.name,
                        data->m_tableName, getter.beforeKey, key, m_SingleDataKey,
                        getter.tellsContent ? "<- content: ->" + text : "", inner.what()));
    }
}

std::optional<std::string> SingleData::GetString(const std::string& key) const {
    return Read({"GetString"}, key, ParseTool::GetString);
}
int SingleData::GetInt(const std::string& key) const {
    return Read({"GetInt", "<- key : ->", true, kMissingInt}, key, ParseTool::GetInt);
}
std::vector<int> SingleData::GetIntArray(const std::string& key) const {
    return Read({"GetIntArray", "<- key : ->", true, kMissingInt}, key, ParseTool::String2IntArray);
}
float SingleData::GetFloat(const std::string& key) const {
    return Read({"GetFloat", "<- key :->"}, key, ParseTool::GetFloat);
}
std::vector<float> SingleData::GetFloatArray(const std::string& key) const {
    return Read({"GetFloatArray", "<- key :->"}, key, ParseTool::String2FloatArray);
}
bool SingleData::GetBool(const std::string& key) const {
    return Read({"GetBool", "<- key->", true}, key, ParseTool::GetBool);
}
std::vector<bool> SingleData::GetBoolArray(const std::string& key) const {
    return Read({"GetBoolArray", "<- key :->"}, key, ParseTool::String2BoolArray);
}
engine::Vector2 SingleData::GetVector2(const std::string& key) const {
    return Read({"GetVector2"}, key, ParseTool::String2Vector2);
}
std::vector<engine::Vector2> SingleData::GetVector2Array(const std::string& key) const {
    return Read({"GetVector2"}, key, ParseTool::String2Vector2Array);
}
engine::Vector3 SingleData::GetVector3(const std::string& key) const {
    return Read({"GetVector3"}, key, ParseTool::String2Vector3);
}
std::vector<engine::Vector3> SingleData::GetVector3Array(const std::string& key) const {
    return Read({"GetVector3Array"}, key, ParseTool::String2Vector3Array);
}
engine::Color SingleData::GetColor(const std::string& key) const {
    return Read({"GetColor"}, key, ParseTool::String2Color);
}
std::vector<std::string> SingleData::GetStringArray(const std::string& key) const {
    return Read({"GetStringArray"}, key, [](auto& text) { return ParseTool::String2StringArray(text); });
}
ParseTool::Array SingleData::GetArray(const std::string& key) const {
    return Read({"GetStringArray2"}, key, [&](auto& text) {
        // Type and split format are looked up within the parse step, so an error from either also
        // names table, column and row.
        return ParseTool::String2Array(data->GetFieldType(key), text, data->GetArraySplitFormat(key));
    });
}

std::optional<std::string> SingleData::StringFilter(const std::string& content) {
    // Compared whole and with case: "NULL" gives none, while "None" or "null " stays text.
    static constexpr const char* kNothing[] = {"", "Null", "null", "NULL", "nu11", "none", "nil"};
    return std::ranges::find(kNothing, content) != std::end(kNothing) ? std::nullopt : std::optional(content);
}

}  // namespace VX
