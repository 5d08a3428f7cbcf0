#include "core/EventManager.h"

#include <unordered_map>

namespace VX {

// Never freed: what ends with the program may still tell something.
std::any& EventManager::Entry(int event) {
    static auto& byEvent = *new std::unordered_map<int, std::any>;
    return byEvent[event];
}

}  // namespace VX
