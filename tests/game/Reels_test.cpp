/*
 * Checks how a slot reel stands, turns and stops, that a bet button keeps its look, and which
 * wheel sector three symbols give. The fixture builds a reel of twenty coin cells; its tests place
 * a cell, start the spin, then run EndSpin as a routine while frames pass. What they read back is
 * the height of the cells, the blurred group and the time taken.
 */
#include "game/slots/BetButtonBehaviour.h"
#include "game/slots/SlotBarManager.h"
#include "game/slots/SlotSymbol3.h"
#include "tests/UiWorld.h"

namespace VX {
namespace {

constexpr int kCells = 20;
// 2.6 turns a second are 52 cells, so 3 cells take about 0.06 s and a whole turn about 0.38 s.
constexpr double kCellsPerSecond = 2.6 * kCells;

class ReelTest : public UiWorld {
protected:
    ReelTest() { reel.SetUpSymbols(std::vector(kCells, SlotSymbol::Coin)); }

    // Owns the routine while frames go by; ended turns true once EndSpin has returned.
    struct Stop : engine::Component {
        using Component::Component;
        engine::Routine At(SlotBarManager& reel, int index) {
            co_await reel.EndSpin(index, "end_01");
            ended = true;
        }
        bool ended = false;
    };
    float HeightOf(int cell) const { return reel.CellAt(cell).regular->node.transform.LocalPosition().y; }
    bool Stands(int cell) const { return HeightOf(cell) == 0; }
    bool Blurred() const { return node.Find("BluredGroup")->Active(); }

    engine::Node& node = Make(R"({"@is": "SlotBarManager Animator", "@clips": {"end_01": 0.5},
                                  "RegularGroup": {}, "BluredGroup": {}, "Wait": {}})");
    SlotBarManager& reel = *node.Get<SlotBarManager>();
    Stop& stop = node.Add<Stop>();
};

TEST_F(ReelTest, ShowsOneCellAndItsNeighbours) {
    reel.SetSymbolByIndex(0);
    // The strip is a ring: cell 19 stands next to cell 0, at -121. Cells out of sight are parked
    // at 11000.
    for (int cell = 0; cell < kCells; ++cell)
        EXPECT_NEAR(HeightOf(cell), cell == 0 ? 0 : cell == 1 ? 121 : cell == kCells - 1 ? -121 : 11000, 0.01) << cell;
}

TEST_F(ReelTest, TurnsOnlyForwardToItsStop) {
    // Counted forward around the ring: from 10 to 3 is 3 - 10 + 20 = 13. A stop at the starting
    // cell takes a whole turn.
    const struct {
        int from, to, away;  // in cells
    } cases[] = {{2, 5, 3}, {10, 3, 13}, {7, 0, 13}, {0, 19, 19}, {4, 4, 20}, {0, 0, 20}};
    for (const auto& [from, to, away] : cases) {
        SCOPED_TRACE(fmt::format("from {} to {}", from, to));
        reel.SetSymbolByIndex(from);
        reel.ActivateSpin();
        EXPECT_TRUE(Blurred());
        // One Stop serves all cases, so the flag would still be true from the case before.
        stop.ended = false;
        stop.StartRoutine(stop.At(reel, to));
        const double start = engine::Time::now;
        ASSERT_TRUE(RunUntil([&] { return !Blurred(); }));
        EXPECT_TRUE(Stands(to));
        EXPECT_NEAR(engine::Time::now - start, away / kCellsPerSecond, 2.1 / 60);
        // The reel already stands, but the 0.5 s clip end_01 has yet to play out.
        EXPECT_FALSE(stop.ended);
        ASSERT_TRUE(RunUntil([&] { return stop.ended; }));
        EXPECT_NEAR(engine::Time::now - start, away / kCellsPerSecond + 0.5, 4.1 / 60);
    }
}

TEST_F(ReelTest, StopsOnASlowDeviceToo) {
    constexpr double kQuarterTurn = 0.25 / 2.6;
    reel.SetSymbolByIndex(0);
    reel.ActivateSpin();
    stop.StartRoutine(stop.At(reel, kCells - 1));
    // A frame is five cells here, so from cell 0 the reel goes from 15 to 20 without a frame at
    // 19; the stop must be caught although it is jumped over.
    for (int frame = 0; frame < 8; ++frame) engine::Frame::Run(kQuarterTurn);
    EXPECT_TRUE(Stands(kCells - 1));
}

using BetButtonTest = UiWorld;

TEST_F(BetButtonTest, LooksTheSameWhenPressed) {
    engine::Node& node = Make(R"({"@is": "Image BetButtonBehaviour", "@normalSprite": "Coin",
                                  "@pressedSprite": "CoinBlured", "Bet": {"@pos": [0, 5]}})");
    auto& button = *node.Get<BetButtonBehaviour>();
    const engine::Vector3 place = node.Find("Bet")->transform.Position();
    Run(0.1);
    for (const auto look : {&BetButtonBehaviour::ShowPressed, &BetButtonBehaviour::HandleSpinEnd}) {
        (button.*look)();
        Run(0.1);
        EXPECT_EQ(node.Get<engine::Image>()->sprite->name, "Coin");
        EXPECT_EQ(node.Find("Bet")->transform.Position(), place);
    }
}

TEST(SlotSymbol3Test, AWheelHasASectorForEachResult) {
    using S = SlotSymbol;
    using W = WheelSymbol;
    // Three coins or sacks give MiddleCoin with up to one sack and BigCoin from two; fewer than
    // three give LittleCoin.
    const struct {
        std::array<SlotSymbol, 3> symbols;
        WheelSymbol sector;
    } cases[] = {
        {{S::Attack, S::Attack, S::Attack}, W::Attack},    {{S::Steal, S::Steal, S::Steal}, W::Treasure},
        {{S::Spins, S::Spins, S::Spins}, W::Spins},        {{S::Jackpot, S::Jackpot, S::Jackpot}, W::Jackpot},
        {{S::Coin, S::Coin, S::Attack}, W::LittleCoin},    {{S::Steal, S::GoldSack, S::Attack}, W::LittleCoin},
        {{S::Coin, S::Coin, S::Coin}, W::MiddleCoin},      {{S::GoldSack, S::Coin, S::Coin}, W::MiddleCoin},
        {{S::GoldSack, S::GoldSack, S::Coin}, W::BigCoin}, {{S::GoldSack, S::GoldSack, S::GoldSack}, W::BigCoin},
        {{S::Attack, S::Attack, S::Steal}, W::ThanksALot},
    };
    for (const auto& [symbols, sector] : cases) EXPECT_EQ(SlotSymbol3{symbols}.wheelSymbol(), sector);
}

}  // namespace
}  // namespace VX
