#pragma once
#include <filesystem>

#include "engine/Catalogue.h"

namespace engine {

// The files that assets are in: those that came with the program, and newer ones from a server. The
// latter are kept by their hash.
class Content {
public:
    static const Catalogue& InUse();
    static const Catalogue& BuiltIn();
    static std::string Read(const Catalogue::File& file);   // throws when it isn't there or is damaged
    static void Open(const std::filesystem::path& folder);  // other than the one that came with the program
};

}  // namespace engine
