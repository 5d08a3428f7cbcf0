#pragma once
#include <map>
#include <string>
#include <string_view>

namespace VX {

// Takes a configuration bundle apart: {"CfgManager": {"_Items": […]}, "CfgShop": {"_Items": […]}, …} gives
// the text of each table by its name. Throws when it is none or larger than any bundle should be.
std::map<std::string, std::string> ReadTableBundle(std::string_view bundle);

}  // namespace VX
