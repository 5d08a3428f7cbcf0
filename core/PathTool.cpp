/*
 * Puts the root of a storage place before a relative path. It only joins text and doesn't look
 * whether the file exists.
 */
#include "core/PathTool.h"

#include "engine/program/Application.h"
#include "engine/program/Log.h"

namespace VX {

using engine::Application;

std::string PathTool::GetAbsolutePath(ResLoadLocation loadType, const std::string& relativelyPath) {
    switch (loadType) {
        case ResLoadLocation::Resource:
        case ResLoadLocation::Streaming:
            // The mark follows the data path directly, without a slash: "a.txt" becomes the data
            // path and "!assets/a.txt".
            return Application::DataPath().string() + "!assets/" + relativelyPath;
        case ResLoadLocation::Local:
            return "Assets/Code_A/AddressableResources/" + relativelyPath;
        case ResLoadLocation::Persistent:
            return Application::persistentPath.string() + "/" + relativelyPath;
        case ResLoadLocation::Catch:
            return Application::CachePath().string() + "/" + relativelyPath;
    }
    // Reached only by a number outside the enum, as each named place returns above.
    engine::Log::Error("Type Error !{}", int(loadType));
    return relativelyPath;
}

}  // namespace VX
