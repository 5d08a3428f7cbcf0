#pragma once

namespace VX {

// The kinds of boxes in the special shop.
struct ShopGiftType {
    enum { Buff = 1, Special, Random };
};

}  // namespace VX
