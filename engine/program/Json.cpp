/*
 * Scans the raw characters once, before any tree is built, and counts the brackets open outside of
 * strings.
 */
#include "engine/program/Json.h"

#include <stdexcept>

namespace engine {

void CheckJson(std::string_view text) {
    constexpr size_t kLargest = 32 << 20;
    constexpr int kDeepest = 32;
    if (text.size() > kLargest) throw std::runtime_error("JSON: too large");
    int depth = 0;
    bool isInText = false;
    for (size_t i = 0; i < text.size(); ++i) {
        const char c = text[i];
        if (c == '"') {
            isInText = !isInText;
        } else if (isInText) {
            // Skips the escaped character: in "a\"[" the inner quote doesn't end the text, so the
            // bracket isn't counted.
            if (c == '\\') ++i;
        } else if (c == '{' || c == '[') {
            if (++depth > kDeepest) throw std::runtime_error("JSON: too deep");
        } else if (c == '}' || c == ']') {
            --depth;
        }
    }
}

}  // namespace engine
