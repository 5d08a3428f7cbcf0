/*
 * Builds trees of nodes from JSON layouts, with components made through a registry of class names,
 * and carries activity, moves and destruction through them. Making runs in two stages: the subtree
 * is built while still off, then Follow switches it on from the top down, which sets off the steps
 * of its components. Destruction marks the subtree as ending, runs the closing steps and leaves
 * the storage to Loop until the end of the frame. Until then dead nodes still stand in their
 * parent's list, which is why lookups pass over them.
 */
#include "engine/scene/Node.h"

#include <cxxabi.h>

#include <algorithm>
#include <cstdlib>
#include <deque>
#include <iterator>
#include <map>
#include <nlohmann/json.hpp>
#include <sstream>
#include <typeinfo>
#include <unordered_map>

#include "engine/program/Log.h"
#include "engine/scene/Bound.h"
#include "engine/scene/Loop.h"
#include "engine/terminal/Preview.h"

namespace engine {
namespace {

// Created on the first call, because Register runs from static initializers of other source files,
// whose order among each other isn't fixed.
std::unordered_map<std::string, Maker>& Makers() {
    static std::unordered_map<std::string, Maker> all;
    return all;
}

Vector2 Pair(const Layout& values, size_t from = 0) { return {values.at(from), values.at(from + 1)}; }

// Ties a node to an edge or a corner of its parent, within it, or lets it fill one way: "top left", "bottom across".
void PutAt(Transform& transform, const std::string& place) {
    // Offsets start from the position as set before, whichever order the words have. With size 100
    // x 40, pivot 0.5, 0.5 and position 0, 0, "top left" gives x = 100 * 0.5 = 50 and y = 40 *
    // (0.5 - 1) = -20, so the node touches both edges from within. A filling word spreads the
    // anchors from 0 to 1 and leaves the position alone.
    const Vector2 middle = transform.anchoredPosition;
    std::istringstream words(place);
    for (std::string word; words >> word;) {
        const bool across = word == "left" || word == "right" || word == "across";
        float Vector2::* const way = across ? &Vector2::x : &Vector2::y;
        const bool fills = word == "across" || word == "up", far = word == "right" || word == "top";
        transform.anchorMin.*way = far ? 1 : 0;
        transform.anchorMax.*way = far || fills ? 1 : 0;
        if (!fills)
            transform.anchoredPosition.*way =
                middle.*way + transform.sizeDelta.*way * (transform.pivot.*way - (far ? 1 : 0));
    }
}

// The order counts: "@size" centres the anchors, which "@anchors" may then replace, and "@at"
// works from the pivot, size and position set before it.
void Put(Transform& transform, const Layout& layout) {
    const auto set = [&layout](const char* key) { return layout.contains(key) ? &layout[key] : nullptr; };
    if (set("@size")) transform.anchorMin = transform.anchorMax = {0.5f, 0.5f};
    if (auto* anchors = set("@anchors")) transform.anchorMin = Pair(*anchors), transform.anchorMax = Pair(*anchors, 2);
    if (auto* pivot = set("@pivot")) transform.pivot = Pair(*pivot);
    if (auto* size = set("@size")) transform.sizeDelta = Pair(*size);
    if (auto* position = set("@pos")) transform.anchoredPosition = Pair(*position);
    if (auto* place = set("@at")) PutAt(transform, *place);
    if (auto* scale = set("@scale")) transform.localScale = Vector3(1, 1, 1) * scale->get<float>();
    if (auto* rotation = set("@rotation")) transform.localRotation = Quaternion::Euler({0, 0, rotation->get<float>()});
}

}  // namespace

// Returns true so that the REGISTER macro can call it as the initializer of a static constant.
bool Register(const char* type, Maker maker) {
    if (Makers().emplace(type, maker).second) return true;
    Log::Error("two component classes are named {}", type);
    std::abort();
}

// An unknown name counts as no screen here; Build reports it when it comes to make the component.
bool IsScreenClass(const std::string& kind) {
    const auto maker = Makers().find(kind);
    return maker != Makers().end() && maker->second.screen;
}

void Missing(const Node& above, std::string_view node, std::string_view what) {
    // Names the nearest screen or cell at or above the node, or else the root. For a plain node
    // Row in screen Shop the text reads "layout Shop: no node Price in Row".
    const Node* layout = &above;
    while (!layout->IsScreen() && layout->Parent()) layout = layout->Parent();
    const std::string place = layout == &above ? "" : " in " + above.name;
    // Type names come in mangled, plain words such as "node" don't. For those the demangler
    // returns null and the word is used as it is. The result is allocated with malloc, hence
    // std::free.
    const std::unique_ptr<char, void (*)(void*)> type(
        abi::__cxa_demangle(std::string(what).c_str(), nullptr, nullptr, nullptr), std::free);
    throw std::runtime_error(fmt::format("layout {}: no {} {}{}", layout->name, type ? type.get() : what, node, place));
}

// Also reached by nodes that didn't go through End, such as a half-built one when Build throws.
Node::~Node() {
    for (auto& component : mComponents) component->EndLife();
}

// Making

std::unique_ptr<Node> Node::Build(std::shared_ptr<const Layout> layout, std::string name, Node* parent) {
    auto node = std::make_unique<Node>(std::move(name));
    node->mParent = parent;
    node->transform.mParent = parent ? &parent->transform : nullptr;
    node->mLayout = layout;
    // What is built below an ending node is ending too, so Follow won't switch it on.
    node->mEnding = parent && parent->mEnding;
    if (!layout) return node;
    // A layout that is just a string is short for "@is": class names separated by blanks.
    std::istringstream words(layout->is_string() ? layout->get<std::string>() : layout->value("@is", ""));
    const std::vector<std::string> kinds{std::istream_iterator<std::string>(words), {}};
    node->mScreen = std::ranges::any_of(kinds, IsScreenClass);
    if (layout->is_object()) {
        node->mActive = layout->value("@active", true);
        Put(node->transform, *layout);
        // The child's pointer aims at its part of the layout but shares ownership of the whole, so
        // nothing is copied. TakeOver relies on these addresses to pair nodes.
        for (auto& [key, below] : layout->items())
            if (!key.starts_with('@')) node->mChildren.push_back(Build({layout, &below}, key, node.get()));
    }
    for (bool screen : {false, true}) {  // children and widgets first: a screen's bindings look for them
        for (const std::string& kind : kinds) {
            const auto maker = Makers().find(kind);
            if (maker == Makers().end()) Missing(*node, kind, "component class");
            if (maker->second.screen != screen) continue;
            node->mComponents.push_back(maker->second.make(*node));
        }
    }
    return node;
}

Node& Node::Make(std::shared_ptr<const Layout> layout, std::string name, Node& parent) {
    Node& made = *parent.mChildren.emplace_back(Build(std::move(layout), std::move(name), &parent));
    // Hung into the parent first, since the steps that run now may look for the node from above,
    // and Destroy would need the parent's list if one fails.
    made.Wake();
    return made;
}

Node& Node::Copy(const Node& original, Node& parent) {
    auto copy = Build(original.mLayout, original.name, &parent);
    // Before Wake, so that Awake and OnEnable already see the state taken over. Children and
    // components that code added to the original are not part of the copy, as Build knows the
    // layout alone.
    TakeOver(*copy, original);
    Node& made = *parent.mChildren.emplace_back(std::move(copy));
    made.Wake();
    return made;
}

// One that fails goes at once: half made, it would stand in the way.
void Node::Wake() {
    try {
        // Awake and OnEnable aren't guarded in Component::Follow, so what they throw arrives here.
        Follow();
    } catch (...) {
        Destroy();
        throw;
    }
}

void Node::TakeOver(Node& copy, const Node& original) {
    copy.mActive = original.mActive;
    // Assigning the transform also overwrites its parent pointer, which has to stay the copy's
    // own.
    const Transform* parent = copy.transform.mParent;
    copy.transform = original.transform;
    copy.transform.mParent = parent;
    // Components are paired by position. Where the classes differ, as they may after one was
    // removed or added, the pair is skipped.
    for (size_t i = 0; i < copy.mComponents.size() && i < original.mComponents.size(); ++i) {
        Component &to = *copy.mComponents[i], &from = *original.mComponents[i];
        if (typeid(to) != typeid(from)) continue;
        // Set directly, without SetEnabled: the copy isn't on yet, and Wake carries the flag to
        // its steps.
        to.mEnabled = from.mEnabled;
        to.CopyFrom(from);
    }
    for (auto& child : copy.mChildren) {  // the same piece of layout made both, and later ones like them
        const auto other = std::ranges::find_if(
            original.mChildren, [&child](auto& each) { return each->mLayout == child->mLayout && each->Alive(); });
        if (other != original.mChildren.end()) TakeOver(*child, **other);
    }
}

Node& Node::AddChild(std::string name) { return Make(nullptr, std::move(name), *this); }

Component& Node::Add(std::unique_ptr<Component> component) {
    Component& added = *mComponents.emplace_back(std::move(component));
    // Runs Awake and OnEnable at once if the node is on; otherwise they wait until it is.
    added.Follow();
    return added;
}

void Node::Remove(Component& component) {
    if (&component.node != this || !component.Alive()) return;
    component.SetEnabled(false);
    component.TellDestroyed();
    // OnDisable or OnDestroy may call Remove again. That inner call then went through to the end,
    // and going on would look for an entry that is gone.
    if (!component.Alive()) return;  // its own steps have removed it
    component.End();
    const auto place = std::ranges::find(mComponents, &component, &std::unique_ptr<Component>::get);
    // The object outlives its place in the list, as one of its own methods may be what called
    // this. Erasing the emptied place keeps null pointers out of mComponents.
    Loop::Bury(std::move(*place));
    mComponents.erase(place);
}

void Node::Destroy() {
    // A second call does nothing, so a node is buried once. A root has no parent whose list could
    // release it and is left alone.
    if (mEnding || !mParent) return;
    End();
    Loop::Bury(*this);
}

void Node::DestroyChildren() {
    for (Node* child : Children()) child->Destroy();
}

// Steps of components may add, hide, move and destroy anything. So they run over a copy of the list,
// whose members stand until the end of the frame, and stop when the state they carry has changed again.

std::vector<Component*> Node::Components() const {
    std::vector<Component*> components;
    for (auto& component : mComponents) components.push_back(component.get());
    return components;
}

void Node::Follow() {
    // A node without a parent depends on its own flag alone. Where the result is unchanged,
    // nothing below needs a visit either.
    const bool on = mActive && !mEnding && (!mParent || mParent->mOn);
    if (on == mOn) return;
    mOn = on;
    for (Component* component : Components()) {
        component->Follow();
        // A step may have switched this node meanwhile, say an OnEnable that hides it. The nested
        // Follow has then carried the newer state down, and going on would be out of date.
        if (mOn != on) return;
    }
    for (Node* child : Children()) {
        child->Follow();
        if (mOn != on) return;
    }
}

void Node::SetActive(bool active) {
    // Kept even while a parent is off; it takes effect once the parent comes on.
    mActive = active;
    Follow();
}

void Node::End() {
    std::vector<Node*> all;
    Visit([&all](const Node& node) {
        all.push_back(const_cast<Node*>(&node));
        return true;
    });
    // Marked throughout before the first step runs, so that no step can switch part of the subtree
    // on again.
    for (Node* node : all) node->mEnding = true, node->mOn = false;
    // One step for the whole subtree before the next: OnDisable everywhere, then OnDestroy, then
    // the end of the components. An OnDestroy thus still finds the components below it alive.
    for (auto step : {&Component::Follow, &Component::TellDestroyed, &Component::End})
        for (Node* node : all)
            for (Component* component : node->Components()) (component->*step)();
    // Nodes end their life last, because Find and Children pass over dead ones and the steps above
    // may still use them.
    for (Node* node : all) node->EndLife(), node->poses.clear();  // no clip that still plays takes them back
}

// Finding

Node* Node::Find(std::string_view path) const {
    // Each part is searched at any depth below the one before, so "A/B" also finds a B deeper
    // under A. Only the nearest A is tried: if it has no B, the result is null.
    if (const auto slash = path.find('/'); slash != path.npos) {
        Node* first = Find(path.substr(0, slash));
        return first ? first->Find(path.substr(slash + 1)) : nullptr;
    }
    // Breadth first, so a shallower node wins over a deeper one of the same name, and among
    // siblings the earlier. A screen or cell can itself be found, but the search doesn't enter it.
    for (std::deque<const Node*> near{this}; !near.empty(); near.pop_front())
        for (auto& child : near.front()->mChildren) {
            if (!child->Alive()) continue;
            if (child->name == path) return child.get();
            if (!child->mScreen) near.push_back(child.get());
        }
    return nullptr;
}

template <class T>
T Node::Setting(const std::string& key, T otherwise) const {
    // A string layout holds class names and no settings, and value() would throw on it.
    return mLayout && mLayout->is_object() ? mLayout->value("@" + key, otherwise) : otherwise;
}
// The template's body needs the whole JSON header and so stays in this source file. A further type
// needs a line here, or its callers won't link.
template int Node::Setting(const std::string&, int) const;
template float Node::Setting(const std::string&, float) const;
template double Node::Setting(const std::string&, double) const;
template bool Node::Setting(const std::string&, bool) const;
template std::string Node::Setting(const std::string&, std::string) const;
template std::vector<int> Node::Setting(const std::string&, std::vector<int>) const;
template std::vector<float> Node::Setting(const std::string&, std::vector<float>) const;
template std::vector<std::string> Node::Setting(const std::string&, std::vector<std::string>) const;
template std::map<std::string, float> Node::Setting(const std::string&, std::map<std::string, float>) const;
template Layout Node::Setting(const std::string&, Layout) const;

// The tree

std::string Node::Path() const { return mParent ? mParent->Path() + '/' + name : name; }

std::vector<Node*> Node::Children() const {
    std::vector<Node*> children;
    children.reserve(mChildren.size());
    for (auto& child : mChildren)
        if (child->Alive()) children.push_back(child.get());
    return children;
}

int Node::SiblingIndex() const {
    // Counts live siblings alone; a root gets 0.
    const auto siblings = mParent ? mParent->Children() : std::vector<Node*>();
    return int(std::ranges::find(siblings, this) - siblings.begin());
}

void Node::SetSiblingIndex(int index) {
    if (!mParent) return;
    auto& all = mParent->mChildren;
    auto self = std::ranges::find(all, this, &std::unique_ptr<Node>::get);
    auto taken = std::move(*self);
    // Has to go before Children() is called, which would follow the null pointer left by the move.
    all.erase(self);
    // The index counts live siblings, while the list may also hold dead ones. With A, a dead B, C
    // and D, moving D to 1 puts it before C: A, B, D, C. A negative index means first, one past
    // the end means last.
    const auto others = mParent->Children();
    const auto before = index < int(others.size())
                            ? std::ranges::find(all, others[size_t(std::max(index, 0))], &std::unique_ptr<Node>::get)
                            : all.end();
    all.insert(before, std::move(taken));
}

void Node::SetParent(Node& parent, bool keepWorldPlace) {
    if (!mParent || mParent == &parent || mEnding || parent.mEnding) return;
    // A node can't go below itself or one of its descendants: that would close the tree into a
    // ring and leave it owned by nobody.
    for (const Node* above = &parent; above; above = above->mParent)
        if (above == this) return;
    // Read before the move, as they depend on the chain of parents.
    const Vector3 position = transform.Position();
    const Quaternion rotation = transform.Rotation();
    const Vector3 scale = transform.Scale();
    auto& siblings = mParent->mChildren;
    const auto self = std::ranges::find(siblings, this, &std::unique_ptr<Node>::get);
    // Joins as the last child. The two lists differ, because the same parent was ruled out above,
    // so self stays valid through the push.
    parent.mChildren.push_back(std::move(*self));
    siblings.erase(self);
    mParent = &parent;
    transform.mParent = &parent.transform;
    if (keepWorldPlace) {
        const Vector3 above = parent.transform.Scale();
        // World scale 2 under a parent of scale 4 becomes a local 0.5. Under a parent of scale 0
        // the world value is kept, which avoids the division.
        const auto part = [](float whole, float of) { return of != 0 ? whole / of : whole; };
        transform.localScale = {part(scale.x, above.x), part(scale.y, above.y), part(scale.z, above.z)};
        transform.SetRotation(rotation);
        transform.SetPosition(position);
    }
    // The new parent may be on where the old one was off, or the reverse.
    Follow();
}

void Node::SetParameter(const Payload& parameter) {
    // Reaches disabled components too. Alive is asked in turn, since a component called earlier
    // may have removed a later one.
    for (Component* component : Components())
        if (component->Alive()) component->SetParameter(parameter);
}

void Node::OnClose() {
    for (Component* component : Components())
        if (component->Alive()) component->OnClose();
}

void Node::Send(std::string_view method, const std::string& text) {
    for (Component* component : Components())
        if (component->Alive()) component->OnMessage(method, text);
}

void Node::Tell(const std::function<void(Component&)>& tell) {
    // The list is complete before the first call, so what a call adds isn't told, and what it ends
    // or switches off is skipped.
    for (auto* component : GetAll<Component>(false))
        if (component->Alive() && component->ActiveAndEnabled()) tell(*component);
}

}  // namespace engine
