#include "core/KVReader.h"

#include <sstream>
#include <stdexcept>

#include "core/ParseTool.h"

namespace VX {
namespace {

std::string Trim(const std::string& text) {
    static constexpr const char* kSpace = " \t\r\v\f";
    const size_t begin = text.find_first_not_of(kSpace);
    return begin == text.npos ? "" : text.substr(begin, text.find_last_not_of(kSpace) + 1 - begin);
}

}  // namespace

KVReader::KVReader(const std::string& content) {
    std::istringstream lines(content);
    for (std::string line; std::getline(lines, line) && !line.empty() && line != "\r";) {
        const size_t equals = line.find('=');
        if (equals == line.npos) continue;
        const std::string key = Trim(line.substr(0, equals));
        if (!key.empty() && !mKVs.emplace(key, Trim(line.substr(equals + 1))).second)
            throw std::invalid_argument("there already is a " + key);
    }
}

std::string KVReader::GetStringValue(const std::string& key, const std::string& defaultValue) const {
    const auto found = mKVs.find(key);
    return found == mKVs.end() ? defaultValue : found->second;
}

int KVReader::GetIntValue(const std::string& key, int defaultValue) const try {
    return ParseTool::GetInt(GetStringValue(key, ""));
} catch (const std::invalid_argument&) {
    return defaultValue;
}

float KVReader::GetFloatValue(const std::string& key, float defaultValue) const try {
    return ParseTool::GetFloat(GetStringValue(key, ""));
} catch (const std::invalid_argument&) {
    return defaultValue;
}

}  // namespace VX
