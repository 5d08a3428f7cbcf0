#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Layout.h"
#include "engine/scene/Transform.h"

namespace engine {

struct Pose;

// A part of a screen, with its components and the nodes below it, all of which it owns.
class Node final : public Object {
public:
    explicit Node(std::string name) : name(std::move(name)) {}
    ~Node() override;

    std::string name;
    Transform transform;
    std::vector<const Pose*> poses;  // that clips see it in
    const int id = ++sLastId;

    // Making
    static Node& Make(std::shared_ptr<const Layout> layout, std::string name, Node& parent);
    static Node& Copy(const Node& original, Node& parent);  // as its layout makes it, looking as it does now
    Node& AddChild(std::string name);
    template <class T>
    T& Add() {
        return static_cast<T&>(Add(std::make_unique<T>(*this)));
    }
    void Remove(Component& component);
    void Destroy();  // its life ends now, its storage goes at the end of the frame
    void DestroyChildren();

    // Finding
    Node* Find(std::string_view path) const;  // the nearest below, not inside another screen or cell
    template <class T>
    T* Get() const {
        for (auto& component : mComponents)
            if (auto* found = dynamic_cast<T*>(component.get()); found && component->Alive()) return found;
        return nullptr;
    }
    template <class T>
    T* GetAbove() const {  // of this node or the nearest above it
        for (auto* node = this; node; node = node->mParent)
            if (T* found = node->Get<T>()) return found;
        return nullptr;
    }
    template <class T>
    std::vector<T*> GetAll(bool inactiveToo = true) const {  // of this node and all below it, from the top down
        std::vector<T*> found;
        Visit([&](const Node& node) {
            if (!node.mActive && !inactiveToo && &node != this) return false;
            for (auto& component : node.mComponents)
                if (auto* part = dynamic_cast<T*>(component.get()); part && component->Alive()) found.push_back(part);
            return true;
        });
        return found;
    }
    std::vector<Component*> Components() const;
    template <class T>  // what the layout sets for a component: "@fontSize": 24
    T Setting(const std::string& key, T otherwise = {}) const;

    // The tree
    Node* Parent() const { return mParent; }
    std::string Path() const;  // from the root, for messages
    void SetParent(Node& parent, bool keepWorldPlace = true);
    std::vector<Node*> Children() const;
    int ChildCount() const { return int(Children().size()); }
    int SiblingIndex() const;
    void SetSiblingIndex(int index);
    void SetAsFirstSibling() { SetSiblingIndex(0); }
    void SetAsLastSibling() { SetSiblingIndex(1 << 30); }

    bool Active() const { return mActive; }
    bool ActiveInTree() const { return mOn; }
    void SetActive(bool active);
    bool IsScreen() const { return mScreen; }  // or a cell: carries a class that binds the names below it

    // To each of its components
    void SetParameter(const Payload& parameter);
    void OnClose();
    void Send(std::string_view method, const std::string& text);
    void Tell(const std::function<void(Component&)>& tell);  // all below it too

private:
    friend class Component;
    friend struct Loop;
    friend class Stage;
    static std::unique_ptr<Node> Build(std::shared_ptr<const Layout> layout, std::string name, Node* parent);
    static void TakeOver(Node& copy, const Node& original);
    Component& Add(std::unique_ptr<Component> component);
    void Wake();
    void Follow();  // carries a change of activity to all below
    void End();
    template <class Visitor>  // false: not what is below
    void Visit(const Visitor& visitor) const {
        if (!visitor(*this)) return;
        for (size_t i = 0; i < mChildren.size(); ++i)
            if (mChildren[i]->Alive()) mChildren[i]->Visit(visitor);
    }

    static inline int sLastId = 0;
    Node* mParent = nullptr;
    std::vector<std::unique_ptr<Node>> mChildren;
    std::vector<std::unique_ptr<Component>> mComponents;
    std::shared_ptr<const Layout> mLayout;
    bool mActive = true, mOn = false, mScreen = false, mEnding = false;
};

// Makes a component class known to layouts by its name. COMPONENT(GlobalGiftPopup) is for screens and
// cells, which bind the names below them, WIDGET(Image) for what they are made of.
struct Maker {
    std::unique_ptr<Component> (*make)(Node&);
    bool screen;
};
bool Register(const char* type, Maker maker);  // a second class of one name ends the program
#define COMPONENT(Type) REGISTER(Type, true)
#define WIDGET(Type) REGISTER(Type, false)
#define REGISTER(Type, screen)                                                                               \
    [[maybe_unused]] static const bool registered##Type =                                                    \
        engine::Register(#Type, engine::Maker{[](engine::Node& node) -> std::unique_ptr<engine::Component> { \
                                                  return std::make_unique<Type>(node);                       \
                                              },                                                             \
                                              screen})

}  // namespace engine
