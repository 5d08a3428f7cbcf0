#pragma once
#include "core/LoaderBase.h"

namespace VX {

// Loads what is built in, by paths without extension.
class ResourcesLoader : public LoaderBase {
public:
    engine::Routine LoadAssetIEnumerator(std::string path, AssetKind kind, Completion completion) override;
};

}  // namespace VX
