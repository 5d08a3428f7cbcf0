/*
 * Finds active nodes by name, path or shown text, and tells whether a text is in sight. A search
 * walks the tree from the root, parents before children, then sorts the matches so that those a
 * touch can reach come first. Find returns the front one, or the one whose number follows a '#'.
 */
#include "engine/Screen.h"

#include <algorithm>
#include <charconv>
#include <tuple>

#include "engine/Canvas.h"
#include "engine/Scene.h"
#include "engine/Touch.h"
#include "engine/widgets/ScrollRect.h"
#include "engine/widgets/Text.h"

namespace engine {
namespace {

std::string_view Bare(std::string_view name) { return name.starts_with("m_") ? name.substr(2) : name; }

// Matches from the last piece backwards. Each earlier piece may fit any node further up, so
// "Shop/BtnBuy" finds a BtnBuy however deep it lies below Shop.
bool IsCalled(const Node& node, std::string_view path) {
    const auto slash = path.rfind('/');
    if (Bare(node.name) != Bare(path.substr(slash + 1))) return false;  // npos + 1 is 0
    if (slash == path.npos) return true;
    for (const Node* above = node.Parent(); above; above = above->Parent())
        if (IsCalled(*above, path.substr(0, slash))) return true;
    return false;
}

void Collect(Node& node, std::string_view wanted, std::vector<Node*>& found) {
    for (Node* child : node.Children()) {
        // An inactive node hides all that is below it, so the walk doesn't go down there.
        if (!child->Active()) continue;
        const auto* text = child->Get<Text>();
        if (IsCalled(*child, wanted) || (text && text->Visible() && text->Shown() == wanted)) found.push_back(child);
        Collect(*child, wanted, found);
    }
}

// What lies on top first.
std::vector<Node*> FindAll(std::string_view wanted) {
    std::vector<Node*> found;
    Collect(Scene::Root(), wanted, found);
    if (found.size() < 2) return found;
    std::vector<std::tuple<bool, int, Node*>> places;
    // False sorts before true, so nodes without an obstacle lead; the negated order puts 5 before
    // 2. The sort is stable, which keeps equals in the order of the tree.
    for (Node* node : found) places.emplace_back(!Touch::Obstacle(*node).empty(), -Canvas::OrderOf(*node), node);
    std::ranges::stable_sort(places, {}, [](auto& place) { return std::pair(std::get<0>(place), std::get<1>(place)); });
    std::ranges::transform(places, found.begin(), [](auto& place) { return std::get<2>(place); });
    return found;
}

}  // namespace

Node* Screen::Find(std::string_view wanted) {
    // The whole text is tried first, so a name or label that contains a '#' itself is still found.
    if (const auto found = FindAll(wanted); !found.empty()) return found.front();
    const auto hash = wanted.rfind('#');
    size_t number = 0;
    if (hash == wanted.npos) return nullptr;
    // Without digits after the '#' the number stays 0, which gives null like one beyond the last
    // match. Counting starts at 1.
    std::from_chars(wanted.data() + hash + 1, wanted.data() + wanted.size(), number);
    const auto found = FindAll(wanted.substr(0, hash));
    return number > 0 && number <= found.size() ? found[number - 1] : nullptr;
}

bool Screen::Shows(std::string_view text) {
    return std::ranges::any_of(Scene::Root().GetAll<Text>(false), [text](const Text* label) {
        return label->Shown().find(text) != std::string::npos && label->Visible() && ScrollRect::AllShow(label->node);
    });
}

}  // namespace engine
