#pragma once
#include <filesystem>
#include <string>
#include <vector>

#include "engine/scene/Layout.h"

namespace engine {

// What differs from one installation to the next: hosts, keys, ids, folders. Every setting has its
// default in assets/configs/Settings.json; a file of the user and then the command line change some.
class Settings {
public:
    template <class T>  // int, double, bool, std::string or Layout
    static T Get(const std::string& name);

    // Throws a text for the user when a name is unknown or a value is of the wrong kind.
    static void Load(const std::filesystem::path& userFile, const std::vector<std::string>& arguments);
    static void Set(const std::string& name, const Layout& value);

private:
    static Layout& Values();
};

}  // namespace engine
