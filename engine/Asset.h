#pragma once
#include <map>
#include <memory>
#include <string>

#include "engine/Clip.h"
#include "engine/Layout.h"
#include "engine/Math.h"
#include "engine/Picture.h"

namespace engine {

// What screens show and play. Each
// kind names the kind of file that it is made from and reads itself from its name and JSON text; a layer
// above adds kinds of its own in the same way.
struct Asset {
    explicit Asset(std::string name) : name(std::move(name)) {}
    virtual ~Asset() = default;
    std::string name;
    size_t memorySize = 0;
};

// A screen, a cell or an effect, to make nodes from:    Node::Make(asset->layout, asset->name, parent);
struct ObjectTemplate : Asset {
    static constexpr const char* kKind = "layout";
    ObjectTemplate(std::string name, const std::string& text);
    std::shared_ptr<const Layout> layout;
};

struct Sprite : Asset, Picture {
    static constexpr const char* kKind = "picture";
    Sprite(std::string name, const std::string& text) : Asset(std::move(name)), Picture(text) {}
};

struct Texture : Asset, Picture {
    static constexpr const char* kKind = "picture";
    Texture(std::string name, const std::string& text) : Asset(std::move(name)), Picture(text) {}
};

struct AudioClip : Asset {
    static constexpr const char* kKind = "sound";
    AudioClip(std::string name, const std::string& text);
    float length = 0;       // in seconds
    std::string recording;  // the hash of its file; empty: it is silent
};

struct AnimationClip : Asset, Clip {
    static constexpr const char* kKind = "clip";
    AnimationClip(std::string name, const std::string& text);
};

struct Material : Asset {
    static constexpr const char* kKind = "material";
    explicit Material(std::string name) : Asset(std::move(name)) {}
    Material(std::string name, const std::string& text);
    std::string shader;
    std::shared_ptr<const Texture> texture;
    Vector2 textureOffset;
};

struct SkeletonData : Asset {
    static constexpr const char* kKind = "skeleton";
    SkeletonData(std::string name, const std::string& text);
    std::map<std::string, float> animations;  // the length of each
};

struct TextAsset : Asset {
    static constexpr const char* kKind = "text";
    TextAsset(std::string name, std::string text) : Asset(std::move(name)), text(std::move(text)) {}
    std::string text;
};

// A configuration table as its JSON text.
struct DataAsset : Asset {
    static constexpr const char* kKind = "table";
    DataAsset(std::string name, std::string text) : Asset(std::move(name)), text(std::move(text)) {}
    std::string text;
};

}  // namespace engine
