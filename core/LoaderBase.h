#pragma once
#include <functional>

#include "core/AssetsData.h"
#include "engine/assets/Assets.h"

namespace VX {

// How the engine loads one kind of asset, for code that doesn't name its class.
struct AssetKind {
    using Load = engine::Pending<AssetPtr> (*)(const std::string& path);
    Load addressable, builtIn;

    template <class T>
    static AssetKind Of() {
        return {engine::Assets::Load<T, engine::Asset>, engine::Assets::LoadBuiltIn<T, engine::Asset>};
    }
};

class LoaderBase : public engine::Object {
public:
    using Completion = std::function<void(std::shared_ptr<AssetsData>)>;  // null when it failed
    virtual engine::Routine LoadAssetIEnumerator(std::string path, AssetKind kind, Completion completion) = 0;
};

}  // namespace VX
