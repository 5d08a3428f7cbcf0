/*
 * Makes nodes from a layout, looked up by name, that show its looks without its screen classes at
 * work. Preview resolves the layout, Strip thins out a copy of it node by node and fills in texts,
 * and the result goes over a plain ground into a canvas of its own. That canvas hangs below the
 * node of the CanvasScaler, or below the scene's root if there is none.
 */
#include "engine/Preview.h"

#include <algorithm>
#include <array>
#include <iterator>
#include <nlohmann/json.hpp>
#include <sstream>
#include <vector>

#include "engine/Asset.h"
#include "engine/CanvasScaler.h"
#include "engine/Content.h"
#include "engine/Scene.h"

namespace engine {
namespace {

constexpr std::array<std::string_view, 8> kLooks{"Image",    "RawImage",  "Canvas",      "Raycaster",
                                                 "ExButton", "Animation", "CanvasGroup", "FullScreenImage"};

bool IsNumber(const std::string& name) {
    for (const char* part : {"Num", "Count", "num", "count", "Price", "Value", "Cost", "Lv"})
        if (name.find(part) != name.npos) return true;
    return false;
}

void Strip(Layout& node, const std::string& name) {
    // Short form: "Image" becomes {"@is": "Image"}, so that the steps below can read and set keys.
    if (node.is_string()) node = Layout{{"@is", node}};
    std::istringstream words(node.value("@is", ""));
    const std::vector<std::string> kinds{std::istream_iterator<std::string>(words), {}};
    const bool isScreen = std::ranges::any_of(kinds, IsScreenClass);
    std::string kept;
    for (const std::string& kind : kinds)  // others beside a screen's class may look for that
        if (isScreen ? std::ranges::count(kLooks, kind) > 0 : !IsScreenClass(kind)) kept += kind + ' ';
    // Each kept kind ends in a space, so "Text " matches a kind that ends in Text but not one that
    // only starts with it.
    const bool writes = kept.find("Text ") != kept.npos && kept.find("StaticLabel") == kept.npos;
    if (writes && !node.contains("@text")) node["@text"] = IsNumber(name) ? "1,250" : "Some text";
    // A list keeps its "@is" as written, since only the other nodes get the shortened one.
    if (kept.find("RecyclingList") == kept.npos) node["@is"] = kept;
    for (auto& [key, below] : node.items())
        if (!key.starts_with('@')) Strip(below, key);
}

}  // namespace

Node& Preview(const std::string& layout) {
    const auto* entry = Content::InUse().FindLayout(layout);
    if (!entry) throw std::runtime_error("there is no layout " + layout);
    // ObjectTemplate has put in the parts taken from other layouts by now, so Strip reaches those
    // too. Its layout is const and shared, hence the copy.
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
