/*
 * Looks up catalogue entries and hands out their names and texts, from which assets are made, and
 * keeps work for the next frame. The ways to read differ in how they find an entry, but all those
 * that return a Source go through Open, which checks that it exists and is of the wanted kind.
 * TryAll goes through the whole catalogue and throws at the first failure.
 */
#include "engine/assets/Assets.h"

#include <nlohmann/json.hpp>
#include <stdexcept>
#include <utility>

#include "engine/assets/Content.h"
#include "engine/program/Log.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Node.h"

namespace engine {
namespace {

std::vector<std::function<void()>> asked;  // since the last frame began

void Answer() {
    // The list is emptied before anything runs, so work that asks for more puts it off to the next
    // frame and doesn't grow the list being walked.
    for (auto& run : std::exchange(asked, {})) Guarded("assets", run);
}
// Nobody reads this value: initialising it is what adds Answer to the frame's signal.
[[maybe_unused]] const bool hooked = (Frame::OnIncoming() += Callback<>(Process(), Answer), true);

}  // namespace

void Assets::NextFrame(std::function<void()> run) { asked.push_back(std::move(run)); }

Pending<std::vector<std::string>> Assets::Locate(const std::string& label) {
    // Holds a copy of the label, and asks for the catalogue when it runs, not when Locate is
    // called.
    return Later<std::vector<std::string>>([label] { return Content::InUse().Labelled(label); });
}

void Assets::TryAll() {
    const auto isForScreens = [](const std::string& key) { return key.ends_with(".prefab"); };
    const Catalogue& all = Content::InUse();
    // Each built-in screen must be in the catalogue in use as well.
    for (const std::string& key : Content::BuiltIn().Keys())
        if (isForScreens(key) && !all.Find(key)) throw std::runtime_error("there is no " + key);
    for (const std::string& key : all.Keys()) {
        const Catalogue::Entry& entry = *all.Find(key);
        try {
            Try<Sprite, AudioClip, AnimationClip, Material, SkeletonData>(key, entry.file->kind);
            if (!isForScreens(key)) continue;
            Node holder(entry.name);  // where nothing wakes
            Node::Make(Make<ObjectTemplate>(Read(key, ObjectTemplate::kKind))->layout, entry.name, holder);
        } catch (const std::exception& failure) {
            // Puts the name in front, since messages such as "is a sound, not a picture" don't say
            // what they are about.
            throw std::runtime_error(entry.name + ": " + failure.what());
        }
    }
}

Assets::Source Assets::Read(const std::string& key, const std::string& kind) {
    return Open(Content::InUse().Find(key), kind);
}

Assets::Source Assets::ReadNamed(const std::string& kind, const std::string& name) {
    return Open(Content::InUse().FindNamed(kind, name), kind);
}

Assets::Source Assets::ReadBuiltIn(const std::string& path, const std::string& kind) {
    return Open(Content::BuiltIn().FindByEnd(path), kind);
}

Assets::Source Assets::Open(const Catalogue::Entry* entry, const std::string& kind) {
    if (!entry) throw std::runtime_error("not in the catalogue");
    const Catalogue::File& file = *entry->file;
    if (file.kind != kind) throw std::runtime_error("is a " + file.kind + ", not a " + kind);
    // A list file holds many entries in one JSON object, so it is read once and only the piece
    // under the entry's name is turned back into text. Any other file is handed out whole.
    return {entry->name, file.list ? Content::ReadOnce(file).at(entry->name).dump() : Content::ReadText(file)};
}

std::string Assets::BuiltInText(const std::string& path) {
    const auto* entry = Content::BuiltIn().FindByEnd(path);
    // Unlike ReadBuiltIn, this answers a path that isn't found with an empty text and doesn't
    // throw.
    return entry ? Content::Read(*entry->file) : "";
}

}  // namespace engine
