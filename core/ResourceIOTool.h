#pragma once
#include "core/FileTool.h"
#include "engine/assets/Assets.h"

namespace VX {

class ResourceIOTool {
public:
    static std::string ReadStringByResource(const std::string& path) {  // a built-in text; empty when there is none
        return engine::Assets::BuiltInText(FileTool::RemoveExpandName(path));
    }
};

}  // namespace VX
