#pragma once
#include "engine/scene/Node.h"

namespace engine {

// All nodes there are. Scenes lie beside each other below the root; what is kept survives their change.
namespace Scene {

Node& Root();
Node& Kept();                                                        // for what serves as long as the program runs
Node& Open(std::shared_ptr<const Layout> layout, std::string name);  // beside the open ones
void Close(std::string_view name);
void Clear();  // destroys every node at once

Node* Find(std::string_view name);  // the first active one
template <class T>
T* FindComponent() {  // of an active node
    for (T* found : Root().GetAll<T>(false))
        if (found->node.ActiveInTree()) return found;
    return nullptr;
}

}  // namespace Scene
}  // namespace engine
