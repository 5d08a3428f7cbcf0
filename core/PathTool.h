/*
 * Names the storage places and joins their roots to relative paths.
 */
#pragma once
#include <string>

namespace VX {

enum class ResLoadLocation { Resource, Streaming, Local, Persistent, Catch };

class PathTool {
public:
    static std::string GetAbsolutePath(ResLoadLocation loadType, const std::string& relativelyPath);
};

}  // namespace VX
