#pragma once
#include "core/LoaderBase.h"

namespace VX {

// Loads by the assets' keys.
class AdressableLoader : public LoaderBase {
public:
    engine::Routine LoadAssetIEnumerator(std::string path, AssetKind kind, Completion completion) override;
};

}  // namespace VX
