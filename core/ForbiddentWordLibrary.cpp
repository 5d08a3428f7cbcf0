/*
 * Builds a tree of bytes from a list of words and walks it to find the longest word at each place
 * of a text. Init adds to the tree, so a search before it finds nothing.
 */
#include "core/ForbiddentWordLibrary.h"

#include <algorithm>

namespace VX {

void ForbiddentWordLibrary::Init(std::string_view words) {
    constexpr std::string_view kSeparator = "、";
    while (!words.empty()) {
        const std::string_view word = words.substr(0, words.find(kSeparator));
        Node* node = &mLib;
        for (const char byte : word) node = &node->next[byte];
        // Two separators in a row give an empty word, which must not mark the root.
        node->isEnd = !word.empty();
        words.remove_prefix(std::min(word.size() + kSeparator.size(), words.size()));
    }
}

size_t ForbiddentWordLibrary::SearchFW(std::string_view input, size_t beginIndex) const {
    size_t longest = 0;
    const Node* node = &mLib;
    for (size_t at = beginIndex; at < input.size(); ++at) {
        const auto next = node->next.find(input[at]);
        if (next == node->next.end()) break;
        node = &next->second;
        // Goes on past a shorter word: with ab and abcd known, abcx gives 2.
        if (node->isEnd) longest = at + 1 - beginIndex;
    }
    return longest;
}

std::vector<std::string> ForbiddentWordLibrary::GetAllForbiddenWords(std::string_view input) const {
    std::vector<std::string> found;
    for (size_t at = 0; at < input.size();) {
        const size_t length = SearchFW(input, at);
        if (length) found.emplace_back(input.substr(at, length));
        at += std::max<size_t>(length, 1);
    }
    return found;
}

}  // namespace VX
