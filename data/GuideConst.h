#pragma once

namespace VX {

// The steps of the new-player guide, ids of CfgNewPlayerGuide. The steps of a sequence are done together.
struct GuideConst {
    enum {
        InitialPlot1 = 1,
        Slot1,
        Slot1_2,
        Slot2,
        Home0,
        Home1,
        Home2,
        Home2_1,
        Home3,
        OneGoldHole2 = 11,
        OneGoldHole3,
        OneGoldHole4,
        OneGoldHole5,
        OneGoldHole6,
        OneGoldHoleExc8 = 17,
        OneGoldHoleExc9,
        OneGoldHoleExc10,
        OneGoldHoleExc11,
        OneGoldHoleExc12,
        OneGoldHoleExc13,
        ChallengeTower0,
        ChallengeTower1,
        ChallengeTower2,
        ChallengeTower3,
        ChallengeTower4,
        ChallengeTower5,
        BindingAccout1,
        BindingAccout2,
        BindingAccout3,
        Bet1,
        Bet2,
        Bet3,
        Bet4,
        Pet1,
        Pet2,
        Pet3,
        Pet4,
        Pet5,
        Pet7 = 42,
        Pet8,
        Pet9,
        Attack1 = 47,
        Attack2,
        Attack3,
        Attack4,
        Task2 = 52,
        Task4 = 54,
        Steal0,
        Steal1,
        Steal2,
        Steal3,
        RandomEvent0,
        RandomEvent1,
        FirstGoldHole,
        FirstShield,
        BackSpin,
    };
    static constexpr int BindFBLv = 8;  // the village level from which binding an account is offered
    static constexpr double kToSeeWin = 1.2;  // seconds after a win, before the guide goes on
};

}  // namespace VX
