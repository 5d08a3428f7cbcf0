#pragma once
#include "engine/scene/Bound.h"

namespace engine {

// What a layout must have below a node, where Node::Find leaves it to the caller. One that isn't there fails by its
// name:
//     Need(cell, "Glow").SetActive(true);    Need<Text>(cell, "Price").text = "5";
inline Node& Need(const Node& above, std::string_view path) {
    Node* found = above.Find(path);
    if (!found) Missing(above, path, "node");
    return *found;
}
template <class Kind>
Kind& Need(const Node& above, std::string_view path) {
    Kind* found = Need(above, path).Get<Kind>();
    if (!found) Missing(above, path, typeid(Kind).name());
    return *found;
}

}  // namespace engine
