#pragma once
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/assets/Asset.h"
#include "engine/assets/Catalogue.h"
#include "engine/program/Log.h"
#include "engine/scene/Pending.h"

namespace engine {

// Loads assets by their key in the catalogue, in a later frame. Nothing is kept: VX::ResourceManager
// finds keys by name and keeps what it loaded.
class Assets {
public:
    template <class T, class As = T>
    static Pending<std::shared_ptr<const As>> Load(const std::string& key) {
        return Later<std::shared_ptr<const As>>([key] { return Make<T>(Read(key, T::kKind)); });
    }
    static Pending<std::vector<std::string>> Locate(const std::string& label);  // its keys

    // What came with the program, by the end of its key without extension: "Configs/Settings".
    template <class T, class As = T>
    static Pending<std::shared_ptr<const As>> LoadBuiltIn(const std::string& path) {
        return Later<std::shared_ptr<const As>>([path] { return Make<T>(ReadBuiltIn(path, T::kKind)); });
    }
    static std::string BuiltInText(const std::string& path);  // at once; empty when there is none

    // What a layout names, at once. Null when there is none.
    template <class T>
    static std::shared_ptr<const T> Named(const std::string& name) {
        if (name.empty()) return nullptr;
        std::shared_ptr<const T> asset;
        Guarded(T::kKind + (' ' + name), [&] { asset = Make<T>(ReadNamed(T::kKind, name)); });
        return asset;
    }

    // Makes each asset in use once, and the nodes of what screens are made of. Throws when one can't be made, or isn't
    // there any more: all that came with the program may be asked for.
    static void TryAll();

private:
    struct Source {
        std::string name, text;
    };
    template <class T>
    static std::shared_ptr<const T> Make(Source source) {
        const size_t size = source.text.size();
        auto asset = std::make_shared<T>(std::move(source.name), std::move(source.text));
        asset->memorySize = size;
        return asset;
    }
    template <class T>
    static Pending<T> Later(std::function<T()> make) {
        Pending<T> pending;
        NextFrame([pending, make]() mutable {
            try {
                pending.Succeed(make());
            } catch (const std::exception& failure) {
                pending.Fail(failure.what());
            }
        });
        return pending;
    }
    template <class... Kinds>
    static void Try(const std::string& key, const std::string& kind) {
        ((kind == Kinds::kKind ? void(Make<Kinds>(Read(key, kind))) : void()), ...);
    }
    static void NextFrame(std::function<void()> run);
    static Source Read(const std::string& key, const std::string& kind);
    static Source ReadNamed(const std::string& kind, const std::string& name);
    static Source ReadBuiltIn(const std::string& path, const std::string& kind);
    static Source Open(const Catalogue::Entry* entry, const std::string& kind);
};

}  // namespace engine
