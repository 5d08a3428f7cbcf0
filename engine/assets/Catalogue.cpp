/*
 * Parses the JSON catalogue once, in the constructor, into maps that answer lookups by key, by
 * kind and name, by label and by hash. The maps point into each other: names to entries, entries
 * and hashes to files. That holds because neither a deque growing at its end nor a map moves its
 * elements, and because the class can't be copied.
 */
#include "engine/assets/Catalogue.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "engine/program/Json.h"

namespace engine {
namespace {

template <class Map>
auto Look(const Map& map, const typename Map::key_type& key) {
    const auto found = map.find(key);
    return found == map.end() ? nullptr : &found->second;
}

// A hash from outside becomes a file name.
void CheckHash(const std::string& hash) {
    const auto digit = [](char c) { return (c >= '0' && c <= '9') || (c >= 'a' && c <= 'f'); };
    // Only 64 lower-case hex digits pass, so a hash can hold no slash or dots that would lead out
    // of the folder it is joined to.
    if (hash.size() != 64 || !std::ranges::all_of(hash, digit)) throw std::runtime_error("catalogue: no hash: " + hash);
}

}  // namespace

Catalogue::Catalogue(std::string text) : mText(std::move(text)) {
    CheckJson(mText);
    const auto catalogue = nlohmann::json::parse(mText);
    for (const auto& each : catalogue.at("files")) {
        const File& file = mFiles.emplace_back(
            File{each.at("path"), each.at("kind"), each.at("hash"), each.at("size"), each.at("list")});
        CheckHash(file.hash);
        mByHash[file.hash] = &file;
        for (const auto& [name, key] : each.at("assets").items()) {
            // A key that comes twice keeps one entry, which then holds the later name and file.
            Entry& entry = mEntries[key];
            entry = {name, &file};
            mNamed[{file.kind, name}] = &entry;
            for (const auto& label : each.at("labels")) mLabels[label].push_back(key);
        }
    }
}

const Catalogue::Entry* Catalogue::Find(const std::string& key) const { return Look(mEntries, key); }

const Catalogue::Entry* Catalogue::FindByEnd(const std::string& path) const {
    // The slash makes the match begin at a whole part of the path: "Configs/Settings" finds
    // "Assets/Configs/Settings.json" but not "Assets/OldConfigs/Settings.json". Of several matches
    // the first in key order is taken.
    const auto found = std::ranges::find_if(mEntries, [end = '/' + path](const auto& entry) {
        return std::string_view(entry.first).substr(0, entry.first.rfind('.')).ends_with(end);
    });
    return found == mEntries.end() ? nullptr : &found->second;
}

const Catalogue::Entry* Catalogue::FindNamed(const std::string& kind, const std::string& name) const {
    const auto* found = Look(mNamed, {kind, name});
    return found ? *found : nullptr;
}

const Catalogue::File* Catalogue::FindFile(const std::string& hash) const {
    const auto* found = Look(mByHash, hash);
    return found ? *found : nullptr;
}

std::vector<std::string> Catalogue::Keys() const {
    std::vector<std::string> keys;
    for (auto& [key, entry] : mEntries) keys.push_back(key);
    return keys;
}

std::vector<std::string> Catalogue::Labelled(const std::string& label) const {
    const auto* keys = Look(mLabels, label);
    return keys ? *keys : std::vector<std::string>();
}

}  // namespace engine
