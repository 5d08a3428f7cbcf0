#include "engine/assets/Bundle.h"

#include <nlohmann/json.hpp>
#include <stdexcept>

namespace engine {
namespace {

constexpr size_t kLargest = 16 << 20;
constexpr int kDeepest = 16;  // nothing of ours is as deep, and reading far deeper would exhaust the stack

bool CheckDepth(int depth, nlohmann::json::parse_event_t, nlohmann::json&) {
    if (depth > kDeepest) throw std::runtime_error("bundle: too deep");
    return true;
}

}  // namespace

Bundle::Bundle(const std::string& content) {
    if (content.size() > kLargest) throw std::runtime_error("bundle: too large");
    const auto tables = nlohmann::json::parse(content, CheckDepth);
    if (!tables.is_object()) throw std::runtime_error("bundle: no object of tables");
    for (auto& [name, table] : tables.items()) mTexts[name] = table.dump();
}

}  // namespace engine
