#pragma once
#include <nlohmann/json_fwd.hpp>  // the whole header costs every file 2.5 s

namespace engine {

// What a node is made from: an object of child nodes by name, and of settings, whose names begin with "@".
// assets/README.md has the common ones.
using Layout = nlohmann::ordered_json;

}  // namespace engine
