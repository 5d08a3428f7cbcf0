#pragma once

namespace VX {

// The types of CfgActivity.
struct ActivityType {
    enum { AccumulationAct = 1, ScoreRankAct, ThemeCardDiscountAct, ShopDiscounts };
};

}  // namespace VX
