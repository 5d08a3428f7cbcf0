/*
 * Turns an enum name into mixed case: underscores are dropped, and letters are lowered except the
 * first of each part.
 */
#include "protocol/MessageName.h"

#include <cctype>

#include "protocol/Protocol.h"

namespace VX {

std::string MessageName(int id) {
    if (!COMMAND_ID_IsValid(id)) return std::to_string(id);
    std::string name;
    bool first = true;
    for (char letter : COMMAND_ID_Name(id)) {
        if (letter != '_') name += first ? letter : char(std::tolower(letter));
        first = letter == '_';
    }
    return name;
}

}  // namespace VX
