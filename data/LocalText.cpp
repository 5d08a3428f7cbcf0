/*
 * Puts string arguments into a text whose placeholders are known only at run time; if fmt refuses
 * the text, the failure is logged and the text comes back unfilled.
 */
#include "data/LocalText.h"

#include <fmt/args.h>
#include <fmt/format.h>

#include "engine/program/Log.h"

namespace VX {

std::string FillText(std::string_view id, const std::string& text, const std::vector<std::string>& args) {
    fmt::dynamic_format_arg_store<fmt::format_context> store;
    // The store keeps references instead of copies, which holds because args outlives the vformat
    // call.
    for (const std::string& arg : args) store.push_back(std::cref(arg));
    try {
        return fmt::vformat(text, store);
    } catch (const fmt::format_error& failure) {
        engine::Log::Error("the text {} can't be filled with {} values: {}", id, args.size(), failure.what());
        return text;
    }
}

}  // namespace VX
