#pragma once
#include <functional>
#include <string>
#include <vector>

namespace VX {

// What somebody did, in the words of Phone, and what was wrong then.
struct Story {
    std::vector<std::string> words;
    std::string end;  // empty: all was well

    // Lets it happen in a copy of this process. So each story begins in the same state, and a crash ends only its own.
    using Tell = std::function<void(const std::string& words)>;
    static Story Of(const std::function<std::string(const Tell&)>& play);

    // The same end by fewer words.
    Story Shortened(const std::function<Story(const std::vector<std::string>& words)>& replay) const;

    std::string Kind() const;  // of its end, whatever the numbers are
};

}  // namespace VX
