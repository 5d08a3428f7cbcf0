#pragma once
#include <nlohmann/json_fwd.hpp>  // the whole header costs every file 2.5 s

namespace engine {

// What a node is made from: an object of child nodes by name, or just the component kinds of a node
// without children. Keys with "@" are the node's own: "@is" its component kinds, "@active", where it is
// ("@pos", "@size", "@at", "@anchors", "@pivot", "@scale", "@rotation"), and what its components read. With
// "@use" it begins as the layout of that name, and what stands beside it changes or adds to that: a new child
// lies behind those pieces that are named after it.
using Layout = nlohmann::ordered_json;

}  // namespace engine
