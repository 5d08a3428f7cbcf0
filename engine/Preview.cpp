#include "engine/Preview.h"

#include <nlohmann/json.hpp>
#include <sstream>

#include "engine/Asset.h"
#include "engine/Content.h"
#include "engine/Scene.h"

namespace engine {
namespace {

bool IsNumber(const std::string& name) {
    for (const char* part : {"Num", "Count", "num", "count", "Price", "Value", "Cost", "Lv"})
        if (name.find(part) != name.npos) return true;
    return false;
}

void Strip(Layout& node, const std::string& name) {
    if (node.is_string()) node = Layout{{"@is", node}};
    std::istringstream words(node.value("@is", ""));
    std::string kept;
    for (std::string kind; words >> kind;)
        if (!IsScreenClass(kind)) kept += kind + ' ';
    const bool writes = kept.find("Text ") != kept.npos && kept.find("StaticLabel") == kept.npos;
    if (writes && !node.contains("@text")) node["@text"] = IsNumber(name) ? "1,250" : "Some text";
    if (kept.find("RecyclingList") == kept.npos) node["@is"] = kept;
    for (auto& [key, below] : node.items())
        if (!key.starts_with('@')) Strip(below, key);
}

}  // namespace

Node& Preview(const std::string& layout) {
    const auto* entry = Content::InUse().FindLayout(layout);
    if (!entry) throw std::runtime_error("there is no layout " + layout);
    Layout shown = *ObjectTemplate(layout, Content::Read(*entry->file)).layout;
    Strip(shown, layout);
    shown["@active"] = true;
    auto stage = std::make_shared<Layout>(Layout{{"@is", "Canvas CanvasScaler"}, {"@overrideSorting", true},
                                                 {"@sortingOrder", 30000}});
    (*stage)["Ground"] = {{"@is", "Image"}, {"@sprite", "plain"}, {"@color", "#241046"}};
    (*stage)["Shown"] = std::move(shown);
    return Node::Make(stage, "Preview", Scene::Root());
}

}  // namespace engine
