/*
 * Turns a layout into nodes after taking out the screen classes that bind the names below them.
 * Strip walks the layout, thins out the class lists and fills in sample texts; Preview then hangs
 * the result over a ground in a canvas of its own. What KeepInPreview adds counts only for
 * previews made after it.
 */
#include "engine/terminal/Preview.h"

#include <algorithm>
#include <iterator>
#include <nlohmann/json.hpp>
#include <set>
#include <sstream>
#include <vector>

#include "engine/assets/Asset.h"
#include "engine/assets/Content.h"
#include "engine/scene/Scene.h"
#include "engine/stage/CanvasScaler.h"

namespace engine {
namespace {

// What stands beside a screen's class and doesn't look for that.
std::set<std::string>& Looks() {
    // Made on first use, so KeepInPreview also works while other files' globals are being set up.
    static std::set<std::string> all{"Animation", "Canvas", "CanvasGroup", "Image", "RawImage", "Raycaster"};
    return all;
}

bool IsNumber(const std::string& name) {
    for (const char* part : {"Num", "Count", "num", "count", "Price", "Value", "Cost", "Lv"})
        if (name.find(part) != name.npos) return true;
    return false;
}

void Strip(Layout& node, const std::string& name) {
    // A node may be written as its class list alone; the code below needs an object.
    if (node.is_string()) node = Layout{{"@is", node}};
    std::istringstream words(node.value("@is", ""));
    const std::vector<std::string> kinds{std::istream_iterator<std::string>(words), {}};
    const bool isScreen = std::ranges::any_of(kinds, IsScreenClass);
    std::string kept;
    // Beside a screen class only the kinds in Looks stay; a node without one keeps all of its
    // kinds. Each gets a blank after it, which lets the search for "Text " match at the end too.
    for (const std::string& kind : kinds)
        if (isScreen ? Looks().contains(kind) : !IsScreenClass(kind)) kept += kind + ' ';
    if (kept.find("Text ") != kept.npos && !node.contains("@textId") && !node.contains("@text"))
        node["@text"] = IsNumber(name) ? "1,250" : "Some text";
    if (node.contains("@textId")) node["@values"] = {"5", "20", "100"};
    if (kept.find("RecyclingList") == kept.npos) node["@is"] = kept;
    // Keys with an @ are settings, the others are child nodes.
    for (auto& [key, below] : node.items())
        if (!key.starts_with('@')) Strip(below, key);
}

}  // namespace

bool KeepInPreview(const std::string& kind) { return Looks().insert(kind).second; }

Node& Preview(const std::string& layout) {
    const auto* entry = Content::InUse().FindNamed(ObjectTemplate::kKind, layout);
    if (!entry) throw std::runtime_error("there is no layout " + layout);
    // Copied, since Strip rewrites it.
    Layout shown = *ObjectTemplate(layout, Content::Read(*entry->file)).layout;
    Strip(shown, layout);
    shown["@active"] = true;
    auto stage =
        std::make_shared<Layout>(Layout{{"@is", "Canvas"}, {"@overrideSorting", true}, {"@sortingOrder", 30000}});
    (*stage)["Ground"] = {{"@is", "Image"}, {"@sprite", "plain"}, {"@color", "#241046"}};
    (*stage)["Shown"] = std::move(shown);
    auto* screen = Scene::FindComponent<CanvasScaler>();
    return Node::Make(stage, "Preview", screen ? screen->node : Scene::Root());
}

}  // namespace engine
