#pragma once
#include <string_view>

namespace engine {

// Throws when JSON from outside is larger or nested deeper than anything of ours: whoever walks through such a tree
// exhausts the memory or the stack. What has passed is still to be parsed.
void CheckJson(std::string_view text);

}  // namespace engine
