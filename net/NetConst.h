#pragma once
#include <string>

namespace VX {

struct NetConst {
    static inline std::string ServerUrl;               // what the next connection goes to
    static inline bool isFestivitiesActivity = false;  // a client under review, newer than the server list says
};

}  // namespace VX
