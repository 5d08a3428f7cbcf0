#pragma once
#include <map>
#include <string>

namespace VX {

// Reads lines of the form key = value, up to the first empty line. Nothing uses it yet.
class KVReader {
public:
    explicit KVReader(const std::string& content);  // throws when a key comes twice
    std::string GetStringValue(const std::string& key, const std::string& defaultValue) const;
    int GetIntValue(const std::string& key, int defaultValue) const;
    float GetFloatValue(const std::string& key, float defaultValue) const;

private:
    std::map<std::string, std::string> mKVs;
};

}  // namespace VX
