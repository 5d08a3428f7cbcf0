/*
 * Makes assets from their JSON text. A layout may take parts from others by "@use" and change
 * them: Resolve goes through the tree, Whole reads each part with its own parts resolved, and
 * Change lays the user's wishes over it. The other kinds pick out their keys, where a missing one
 * that is required throws. A skeleton also looks up the sprites and clips it names.
 */
#include "engine/assets/Asset.h"

#include <algorithm>
#include <nlohmann/json.hpp>
#include <stdexcept>
#include <utility>

#include "engine/assets/Assets.h"
#include "engine/assets/Content.h"
#include "engine/program/Log.h"

namespace engine {
namespace {

void MakeObject(Layout& node) {
    if (node.is_string()) node = {{"@is", node}};
}

// What it adds lies behind those pieces of the part that it names after that.
void Change(Layout& node, Layout changes) {
    MakeObject(node);
    MakeObject(changes);
    Layout changed = Layout::object();
    // Adds what the node doesn't have yet, up to the piece named. Each value taken leaves null
    // behind, so a later call passes over it. With A and B in the node and A, X, B, Y in the
    // changes, X is added before B and Y at the end: A, X, B, Y.
    const auto addUntil = [&](const std::string& piece) {
        for (auto& [key, value] : changes.items()) {
            if (key == piece) return;
            if (!value.is_null() && !node.contains(key)) changed[key] = std::exchange(value, nullptr);
        }
    };
    for (auto& [key, value] : node.items()) {
        const auto change = changes.find(key);
        if (change == changes.end()) {
            changed[key] = std::move(value);
        } else if (key.starts_with('@')) {
            // A setting is replaced as a whole, not merged, and null takes it away.
            if (!change->is_null()) changed[key] = std::move(*change);
        } else {
            // Comes before the check for null, so that additions keep their place even if the
            // piece they precede is dropped.
            addUntil(key);
            if (change->is_null()) continue;  // this user goes without it
            Change(value, std::move(*change));
            changed[key] = std::move(value);
        }
    }
    addUntil("");
    node = std::move(changed);
}

// Puts in the parts that a layout takes from others; `users` are the ones that are being read.
Layout Whole(const std::string& name, Layout layout, std::vector<std::string>& users);

// Goes through the pieces below first, so the changes that a node makes to its part are resolved
// themselves before they are applied.
void Resolve(Layout& node, std::vector<std::string>& users) {
    if (!node.is_object()) return;
    for (auto& [key, below] : node.items())
        if (!key.starts_with('@')) Resolve(below, users);
    const auto use = node.find("@use");
    if (use == node.end()) return;
    const std::string name = *use;
    const Catalogue::Entry* part = Content::InUse().FindNamed(ObjectTemplate::kKind, name);
    if (!part) throw std::runtime_error(users.back() + " uses a missing layout: " + name);
    // Holds only the chain being read, so a layout may use the same part twice; only a circle such
    // as A, B, A throws. Without this it would recurse without end.
    if (std::ranges::find(users, name) != users.end()) throw std::runtime_error("layout uses itself: " + name);
    // What remains of the node serves as the changes. If "@use" stayed, Change would add it to the
    // finished part.
    node.erase(use);
    Layout whole = Whole(name, Content::ReadOnce(*part->file), users);
    Change(whole, std::move(node));
    node = std::move(whole);
}

Layout Whole(const std::string& name, Layout layout, std::vector<std::string>& users) {
    users.push_back(name);
    Resolve(layout, users);
    users.pop_back();
    return layout;
}

}  // namespace

ObjectTemplate::ObjectTemplate(std::string name, const std::string& text) : Asset(std::move(name)) {
    std::vector<std::string> users;
    // Takes the member's name, as the parameter of the same name has been moved from.
    layout = std::make_shared<const Layout>(Whole(this->name, Layout::parse(text), users));
}

Picture::Picture(const std::string& text) {
    const auto picture = Layout::parse(text);
    const auto& own = picture.at("size");
    size = {own.at(0), own.at(1)};
    pixels = picture.value("pixels", "");
    // Only the border and the pixels may be left out; a size is needed.
    if (const auto edges = picture.find("border"); edges != picture.end())
        border = {edges->at(0), edges->at(1), edges->at(2), edges->at(3)};
}

AudioClip::AudioClip(std::string name, const std::string& text) : Asset(std::move(name)) {
    const auto clip = Layout::parse(text);
    length = clip.at("length");
    recording = clip.value("recording", "");
}

AnimationClip::AnimationClip(std::string name, const std::string& text)
    : Asset(std::move(name)), Clip(Layout::parse(text)) {}

Material::Material(std::string name, const std::string& text)
    : Asset(std::move(name)), shader(Layout::parse(text).at("shader")) {}

SkeletonData::SkeletonData(std::string name, const std::string& text) : Asset(std::move(name)) {
    const auto data = Layout::parse(text);
    const auto pair = [](const Layout& from, const char* key, Vector2 otherwise) {
        const auto found = from.find(key);
        return found != from.end() ? Vector2{found->at(0), found->at(1)} : otherwise;
    };
    size = pair(data, "size", {});
    // Outlives the loop, because items() only refers to its object. The check for "parts" is
    // needed since a const object must not be indexed by a key it lacks.
    const Layout none = Layout::object();
    for (auto& [part, own] : (data.contains("parts") ? data["parts"] : none).items()) {
        const auto sprite = Assets::Named<Sprite>(own.value("sprite", ""));
        // Searches only the parts read so far, so a part must come after the one it is tied to. If
        // Body is first and Hat is in Body, Hat gets 0 and Body -1; a name not found gives -1 too.
        const auto in = std::ranges::find(parts, own.value("in", ""), &Part::name);
        parts.push_back({part, in != parts.end() ? int(in - parts.begin()) : -1, pair(own, "pos", {}),
                         pair(own, "size", sprite ? sprite->size : Vector2()), pair(own, "pivot", {0.5f, 0.5f}),
                         own.value("rotation", 0.0f), own.value("active", true), sprite});
    }
    for (auto& [animation, own] : data.at("animations").items()) {
        // A string names a shared clip, anything else is the clip itself.
        const std::shared_ptr<const Clip> clip =
            own.is_string() ? Assets::Named<AnimationClip>(own) : std::make_shared<const Clip>(own);
        animations[animation] = clip;
        // The animation keeps its entry even if its clip is null. Unknown parts are only logged,
        // and figures without parts aren't checked.
        if (!clip || parts.empty()) continue;
        for (const Clip::Part& moved : clip->parts)
            if (std::ranges::find(parts, moved.path, &Part::name) == parts.end())
                Log::Error("{} of {}: there is no {}", animation, this->name, moved.path);
    }
}

}  // namespace engine
