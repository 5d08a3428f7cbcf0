/*
 * Keeps the one tree in which scenes lie as children of the root, and opens, closes and searches
 * them by name.
 */
#include "engine/scene/Scene.h"

#include "engine/scene/Loop.h"

namespace engine::Scene {

Node& Root() {
    static Node* const root = [] {  // never freed: whatever ends with the program may still look for nodes
        auto* node = new Node("");
        node->SetActive(true);
        return node;
    }();
    return *root;
}

Node& Kept() {
    static Ref<Node> kept;
    // Tested at each call, as Clear destroys this node together with the scenes.
    if (!kept) kept = &Root().AddChild("DontDestroyOnLoad");
    return *kept;
}

Node& Open(std::shared_ptr<const Layout> layout, std::string name) {
    return Node::Make(std::move(layout), std::move(name), Root());
}

void Close(std::string_view name) {
    // Returns at the first match, so the loop doesn't go on over children that Destroy may have
    // changed.
    for (Node* scene : Root().Children())
        if (scene->name == name) return scene->Destroy();
}

void Clear() {
    Root().DestroyChildren();
    Loop::Free();
}

// Scenes and their direct children come first, so an active one there wins over a namesake deeper
// down.
Node* Find(std::string_view name) {
    for (Node* node : Root().Children()) {
        if (!node->ActiveInTree()) continue;
        if (node->name == name) return node;
        for (Node* below : node->Children())
            if (below->ActiveInTree() && below->name == name) return below;
    }
    Node* found = Root().Find(name);
    return found && found->ActiveInTree() ? found : nullptr;
}

}  // namespace engine::Scene
