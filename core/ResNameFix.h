/*
 * Builds picture names by adding fixed prefixes and suffixes to icon names or to fields of table
 * rows. The text must match the names of the assets letter for letter, as nothing here checks that
 * a picture exists. Row types are template parameters, so any type with the methods used will do
 * and no table header is needed. For a null zone row the name is empty.
 */
#pragma once
#include <fmt/core.h>

#include <string>

namespace VX {

// The names of pictures, made of icon names and of table rows, which may be null.
class ResNameFix {
public:
    static std::string GetBoxIcon(const std::string& param) { return param + "_Re_BoxIcon"; }
    static std::string GetTechEventIcon(const std::string& iconName) { return iconName + "_Re_TechEvent"; }
    static std::string GetItemIcon(const std::string& iconName) { return iconName + "_Re_Item"; }
    static std::string GetShopIcon(const std::string& iconName) { return iconName + "_Re_Shop"; }

    static std::string BoxSpinePathFormat(const std::string& param) {  // a load path
        return fmt::format("Assets/Res/Spine/{}.asset", param);
    }

    template <class Zone>
    static std::string GetMapSeamIcon(const Zone* cfg) {
        // With integer ids ten zones share one picture: 120 to 129 all end in "_Re_12".
        return cfg ? fmt::format("{}_Re_{}", cfg->mapSeamRes(), cfg->id() / 10) : "";
    }
    template <class Zone>
    static std::string GetMapPhoto(const Zone* cfg) {
        return cfg ? cfg->icon() + "_Re_Zone" : "";
    }

    template <class CardGroup>
    static std::string GetCardGroupRibbon(const CardGroup* cfg) {
        // The color alone chooses the ribbon, so groups of one color share it.
        return fmt::format("group_ribbon_{}", cfg->color());
    }
    template <class CardGroup>
    static std::string GetCardGroupSetImage(const CardGroup* cfg) {
        return "set_image_Re_" + cfg->resName();
    }
    template <class CardGroup>
    static std::string GetCardGroupSetImageBg(const CardGroup* cfg) {
        return "set_image_bg_Re_" + cfg->resName();
    }
};

}  // namespace VX
