#pragma once
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "core/Singleton.h"

namespace VX {

// Finds forbidden words in what players write. Nothing uses it yet.
class ForbiddentWordLibrary : public Singleton<ForbiddentWordLibrary> {
public:
    void Init(std::string_view words);                                            // separated by "、"
    std::vector<std::string> GetAllForbiddenWords(std::string_view input) const;  // in their order, without overlaps
    size_t SearchFW(std::string_view input, size_t beginIndex) const;  // how long the longest one is that begins there

private:
    struct Node {
        std::map<char, Node> next;
        bool isEnd = false;
    };
    Node mLib;
};

}  // namespace VX
