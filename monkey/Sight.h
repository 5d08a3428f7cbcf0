#pragma once
#include <string>
#include <vector>

namespace VX {

// What can be pressed now, by names that the terminal understands.
struct Sight {
    Sight();

    std::vector<std::string> pressable;  // also what nobody sees
    std::vector<std::string> seen;       // of these
    std::vector<std::string> popups;     // that are open
};

}  // namespace VX
