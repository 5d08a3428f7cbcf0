/*
 * Holds all settings in one JSON object, filled with the built-in defaults on first use. Load puts
 * the user's file over them and then the arguments, so the arguments win; both go through Set,
 * which admits only known names and matching kinds. Nothing here locks the object, so changes
 * belong before other threads read it.
 */
#include "engine/program/Settings.h"

#include <fmt/core.h>

#include <nlohmann/json.hpp>
#include <stdexcept>

#include "engine/assets/Assets.h"
#include "engine/program/File.h"

namespace engine {
namespace {

std::string KindOf(const Layout& value) { return value.is_number() ? "number" : value.type_name(); }

}  // namespace

Layout& Settings::Values() {
    // Never destroyed: connections read them on threads of their own, which may outlast the rest.
    static Layout& values = *new Layout(Layout::parse(Assets::BuiltInText("Configs/Settings")));
    return values;
}

template <class T>
T Settings::Get(const std::string& name) {
    const auto known = Values().find(name);
    if (known == Values().end()) throw std::invalid_argument("Settings.json has no " + name);
    return known->get<T>();
}
// The template's body is only in this file, so a type not listed here doesn't link.
template int Settings::Get(const std::string&);
template double Settings::Get(const std::string&);
template bool Settings::Get(const std::string&);
template std::string Settings::Get(const std::string&);
template Layout Settings::Get(const std::string&);

void Settings::Set(const std::string& name, const Layout& value) {
    const auto known = Values().find(name);
    if (known == Values().end()) throw std::invalid_argument("there is no setting " + name);
    if (KindOf(*known) != KindOf(value))
        throw std::invalid_argument(fmt::format("{} is a {}, not {}", name, KindOf(*known), value.dump()));
    // {"b": 3} over {"a": 1, "b": 2} gives {"a": 1, "b": 3}; a null inside an object removes its
    // key.
    known->merge_patch(value);  // of an object only what is given
}

void Settings::Load(const std::filesystem::path& userFile, const std::vector<std::string>& arguments) {
    if (std::filesystem::exists(userFile)) {
        // Broken JSON gives a discarded value instead of an exception, which the next check turns
        // away as well.
        const Layout changes = Layout::parse(File::Read(userFile), nullptr, false);
        if (!changes.is_object()) throw std::invalid_argument("no JSON object: " + userFile.string());
        for (auto& [name, value] : changes.items()) Set(name, value);
    }
    for (const std::string& argument : arguments) {
        const size_t equals = argument.find('=');
        if (!argument.starts_with("--") || equals == argument.npos)
            throw std::invalid_argument("write --name=value, not " + argument);
        // Only the first equals sign divides: "--a=b=c" sets a to "b=c".
        const std::string name = argument.substr(2, equals - 2), value = argument.substr(equals + 1);
        // A text is taken as written, without quotes, so 5 stays "5"; other kinds are parsed as
        // JSON. The name is looked for first because [] would add a missing one.
        const bool text = Values().contains(name) && Values()[name].is_string();
        const Layout parsed = text ? Layout(value) : Layout::parse(value, nullptr, false);
        Set(name, parsed);
    }
}

}  // namespace engine
