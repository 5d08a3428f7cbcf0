#pragma once
#include <typeinfo>

#include "engine/scene/Node.h"

namespace engine {

[[noreturn]] void Missing(const Node& screen, std::string_view node, std::string_view what);

// A node of the screen's layout with the components that the code uses of it. What is missing fails by
// name when the screen is made:
//     Bound<Image, ExButton> m_BtnBuy{*this, "BtnBuy"};    m_BtnBuy.exButton->onClick = …
template <class... Kinds>
struct Bound : Kinds::Slot... {
    Node* node;
    Bound(const Component& screen, std::string_view name) : node(screen.node.Find(name)) {
        if (!node) Missing(screen.node, name, "node");
        (Fill<Kinds>(screen, name), ...);
    }

private:
    template <class Kind>
    void Fill(const Component& screen, std::string_view name) {
        auto* found = node->template Get<Kind>();
        if (!found) Missing(screen.node, name, typeid(Kind).name());
        static_cast<typename Kind::Slot&>(*this) = {found};
    }
};

// The one component that a screen uses of a node:    Part<SlotBarManager> slotBar1{*this, "SlotBar1"};
template <class Kind>
struct Part {
    Kind* component;
    Part(const Component& screen, std::string_view name) {
        Node* node = screen.node.Find(name);
        component = node ? node->Get<Kind>() : nullptr;
        if (!component) Missing(screen.node, name, typeid(Kind).name());
    }
    Kind* operator->() const { return component; }
    Kind& operator*() const { return *component; }
};

}  // namespace engine
