#pragma once

namespace VX {

// The kinds of boxes in the special shop.
struct ShopGiftType {
    enum { Buff = 1, Special, Random };
};

// What has become of a gift in one of them, until it is collected.
struct ShopGiftState {
    enum { Open, Paid };
};

}  // namespace VX
