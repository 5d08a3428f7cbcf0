/*
 * Cuts the extension off a path; a dot in a folder's name, as in a.b/c, doesn't count.
 */
#pragma once
#include <string>

namespace VX {

class FileTool {
public:
    static std::string RemoveExpandName(const std::string& name) {  // its last extension
        const size_t dot = name.rfind('.');
        const size_t folder = name.rfind('/');
        return dot == name.npos || (folder != name.npos && dot < folder) ? name : name.substr(0, dot);
    }
};

}  // namespace VX
