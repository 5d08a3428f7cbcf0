#pragma once
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "core/ParseTool.h"

namespace VX {

class DataTable;

// One row of a text table. Each getter takes the row's own cell, else the column's default; without
// either, or when the text has another form, it throws an error that names table, column and row.
class SingleData {
public:
    const DataTable* data = nullptr;
    std::string m_SingleDataKey;
    std::map<std::string, std::string> cells;  // by column; empty ones are left out

    std::optional<std::string> GetString(const std::string& key) const;  // none for a cell that reads null
    int GetInt(const std::string& key) const;
    std::vector<int> GetIntArray(const std::string& key) const;
    float GetFloat(const std::string& key) const;
    std::vector<float> GetFloatArray(const std::string& key) const;
    bool GetBool(const std::string& key) const;
    std::vector<bool> GetBoolArray(const std::string& key) const;
    engine::Vector2 GetVector2(const std::string& key) const;
    std::vector<engine::Vector2> GetVector2Array(const std::string& key) const;
    engine::Vector3 GetVector3(const std::string& key) const;
    std::vector<engine::Vector3> GetVector3Array(const std::string& key) const;
    engine::Color GetColor(const std::string& key) const;
    std::vector<std::string> GetStringArray(const std::string& key) const;
    ParseTool::Array GetArray(const std::string& key) const;  // of the column's type
    template <class T>
    std::vector<T> GetArray(const std::string& key) const {
        return std::get<std::vector<T>>(GetArray(key));
    }

    static std::optional<std::string> StringFilter(const std::string& content);  // none for the words for nothing

private:
    struct Getter;
    template <class Parse>
    auto Read(const Getter& getter, const std::string& key, Parse parse) const;
};

}  // namespace VX
