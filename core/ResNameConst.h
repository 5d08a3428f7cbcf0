#pragma once

namespace VX {

struct ResNameConst {
    static constexpr const char* BaseHeadName = "head_icon_";  // then the number of the head picture
};

// What the names of pictures begin with.
struct PathConst {
    static constexpr const char* NewItemIconPath = "";
    static constexpr const char* ShopSpecial = "";
    static constexpr const char* GoldHole = "";
    static constexpr const char* GoldHoleText = "";
};

}  // namespace VX
