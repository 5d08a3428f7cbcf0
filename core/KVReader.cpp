/*
 * Splits the text into a map once, in the constructor. The getters look keys up there, and numbers
 * are parsed anew at each call.
 */
#include "core/KVReader.h"

#include <sstream>
#include <stdexcept>

#include "core/ParseTool.h"
#include "engine/base/Utf8.h"

namespace VX {

KVReader::KVReader(const std::string& content) {
    std::istringstream lines(content);
    // A lone \r counts as an empty line, so Windows line ends stop the reading at the same place.
    for (std::string line; std::getline(lines, line) && !line.empty() && line != "\r";) {
        // Only the first sign splits: a = b = c gives a the value b = c.
        const size_t equals = line.find('=');
        if (equals == line.npos) continue;
        const std::string key(engine::Trim(line.substr(0, equals)));
        if (!key.empty() && !mKVs.emplace(key, engine::Trim(line.substr(equals + 1))).second)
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
