/*
 * Keeps the values in a map and mirrors it to a JSON file. Changes only set a mark; Save, hooked
 * to the end of the frame, writes the whole map when the mark is set, so many changes in a frame
 * cost one write.
 */
#include "engine/program/Preferences.h"

#include <nlohmann/json.hpp>

#include "engine/program/Application.h"
#include "engine/program/File.h"
#include "engine/program/Log.h"
#include "engine/scene/Frame.h"

namespace engine {
namespace {

std::filesystem::path FilePath() { return Application::persistentPath / "preferences.json"; }

Preferences::Value Read(const nlohmann::json& value) {
    // Asked first, as is_number holds for whole numbers too: 5 is read as int, 5.0 as float. A
    // value that is neither number nor text throws, and Load then treats the file as damaged.
    if (value.is_number_integer()) return value.get<int>();
    if (value.is_number()) return value.get<float>();
    return value.get<std::string>();
}

[[maybe_unused]] const bool hooked = (Frame::OnEnd() += Callback<>(Process(), Preferences::Save), true);

}  // namespace

void Preferences::Set(const std::string& key, Value value) {
    sValues[key] = std::move(value);
    sChanged = true;
}

void Preferences::Remove(const std::string& key) {
    // Removing an unknown key causes no write.
    if (sValues.erase(key)) sChanged = true;
}

void Preferences::Clear() {
    sValues.clear();
    sChanged = true;
}

void Preferences::Save() {
    if (!sChanged || Application::persistentPath.empty()) return;
    nlohmann::json values = nlohmann::json::object();
    for (auto& [key, value] : sValues) std::visit([&, &key = key](auto& each) { values[key] = each; }, value);
    static bool isTold = false;  // that it fails: it is tried again until there is room
    try {
        // A name from a server may hold broken UTF-8.
        File::Write(FilePath(), values.dump(1, ' ', false, nlohmann::json::error_handler_t::replace));
        // Reached only after a successful write; otherwise the mark stays and the next call tries
        // again.
        sChanged = isTold = false;
    } catch (const std::exception& failure) {
        // Logs just the first of a row of failures, not one for each frame.
        if (!std::exchange(isTold, true)) Log::Exception("preferences", failure);
    }
}

void Preferences::Load() {
    sValues.clear();
    sChanged = false;
    if (Application::persistentPath.empty() || !std::filesystem::exists(FilePath())) return;
    try {
        const auto values = nlohmann::json::parse(File::Read(FilePath()));
        for (auto& [key, value] : values.items()) sValues[key] = Read(value);
    } catch (const std::exception& failure) {  // put aside, since the next change would replace it
        Log::Exception("preferences", failure);
        std::filesystem::rename(FilePath(), FilePath().string() + ".damaged");
    }
}

}  // namespace engine
