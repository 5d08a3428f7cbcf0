#pragma once
#include <map>
#include <memory>
#include <string>

#include "engine/assets/Picture.h"
#include "engine/base/Math.h"
#include "engine/motion/Clip.h"
#include "engine/scene/Layout.h"

namespace engine {

// What screens show and play. Each kind names the kind of file that it is made from and reads itself from its name and
// JSON text; a layer above adds kinds of its own in the same way.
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

// A figure of a few pictures, each tied to another one or to the figure's middle, with a clip for each animation:
//     {"size": [200, 200], "parts": {"Body": {"sprite": "fox", "size": [160, 160]}, "Hat": {"in": "Body", …}},
//      "animations": {"Idle": {"Body": {"scale": [[0, 1], [1, 1, 1.05], [2, 1]]}}}}
// Places and clips are written as in layouts. A name in place of a clip is one that figures share.
struct SkeletonData : Asset {
    static constexpr const char* kKind = "skeleton";
    SkeletonData(std::string name, const std::string& text);

    struct Part {
        std::string name;
        int in = -1;  // its place in the list, which is before this one's
        Vector2 place, size, pivot;
        float rotation = 0;
        bool active = true;  // false: only seen where a clip shows it
        std::shared_ptr<const Sprite> sprite;
    };
    Vector2 size;
    std::vector<Part> parts;  // from back to front
    std::map<std::string, std::shared_ptr<const Clip>> animations;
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
