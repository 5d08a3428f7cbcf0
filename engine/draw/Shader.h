#pragma once
#include <map>
#include <string>

namespace engine {

struct Shader {
    static inline std::map<std::string, float> globals;  // what every shader can read
};

}  // namespace engine
