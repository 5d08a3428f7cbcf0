#include "engine/Screen.h"

#include <algorithm>
#include <charconv>

#include "engine/Canvas.h"
#include "engine/Scene.h"
#include "engine/Touch.h"
#include "engine/widgets/Text.h"

namespace engine {
namespace {

std::string_view Bare(std::string_view name) { return name.starts_with("m_") ? name.substr(2) : name; }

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
        if (!child->Active()) continue;
        const auto* text = child->Get<Text>();
        if (IsCalled(*child, wanted) || (text && text->Visible() && text->Shown() == wanted)) found.push_back(child);
        Collect(*child, wanted, found);
    }
}

int TakeNumber(std::string_view& wanted) {
    int number = 1;
    const auto hash = wanted.rfind('#');
    if (hash == wanted.npos) return number;
    const char* end = wanted.data() + wanted.size();
    if (std::from_chars(wanted.data() + hash + 1, end, number).ptr == end && number > 0)
        wanted = wanted.substr(0, hash);
    return std::max(number, 1);
}

}  // namespace

Node* Screen::Find(std::string_view wanted) {
    const auto number = size_t(TakeNumber(wanted));
    std::vector<Node*> found;
    Collect(Scene::Root(), wanted, found);
    if (found.size() < number) return nullptr;
    const auto lies = [](const Node* node) {
        return std::pair(!Touch::Obstacle(*node).empty(), -Canvas::OrderOf(*node));
    };
    std::vector<std::pair<std::pair<bool, int>, Node*>> ranked;
    for (Node* node : found) ranked.emplace_back(found.size() > 1 ? lies(node) : std::pair(false, 0), node);
    std::ranges::stable_sort(ranked, {}, [](auto& entry) { return entry.first; });
    return ranked[number - 1].second;
}

bool Screen::Shows(std::string_view text) {
    return std::ranges::any_of(Scene::Root().GetAll<Text>(false), [text](const Text* label) {
        return label->Visible() && label->Shown().find(text) != std::string::npos;
    });
}

}  // namespace engine
