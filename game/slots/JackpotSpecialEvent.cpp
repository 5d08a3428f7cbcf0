/*
 * Lets a spin end on a jackpot although the strips hold no such symbol. A result first passes
 * through AdjustSpinResultsForJackpot, which swaps each jackpot for another symbol, if one is to
 * be had, and dresses a cell of that symbol in the jackpot picture. StopOf must then be asked with
 * the changed result, so that the reel stops at just that cell. For each reel mPainted keeps the
 * dressed place and the sprites it had before, until a later result has them put back.
 */
#include "game/slots/JackpotSpecialEvent.h"

#include <algorithm>
#include <set>

#include "core/ResourceManager.h"
#include "core/Tool.h"
#include "data/CfgData.h"
#include "data/CfgDataEx.h"
#include "engine/base/Random.h"

namespace VX {
namespace {

void Wear(engine::Image& image, const char* picture) {
    ResourceManager::LoadAssetAsync<engine::Sprite>(picture,
                                                    {image, [&image](std::shared_ptr<const engine::Sprite> sprite) {
                                                         Tool::SetImage(image, sprite, CfgData::SlotBarSize);
                                                     }});
}

// A symbol of the strip that the result doesn't show, and no money; None when there is none.
SlotSymbol StandIn(const std::array<SlotSymbol, 3>& result) {
    std::set<SlotSymbol> others(CfgDataEx::barSymbols.begin(), CfgDataEx::barSymbols.end());
    for (const SlotSymbol symbol : result) others.erase(symbol);
    others.erase(SlotSymbol::Coin);
    others.erase(SlotSymbol::GoldSack);
    if (others.empty()) return SlotSymbol::None;
    return *std::next(others.begin(), engine::Random::Below(int(others.size())));
}

}  // namespace

void JackpotSpecialEvent::AdjustSpinResultsForJackpot(std::array<SlotSymbol, 3>& symbols) {
    const auto& strip = CfgDataEx::barSymbols;
    const SlotSymbol standIn = StandIn(symbols);
    // Old paint goes before new is laid on, because Paint would overwrite the saved sprites and
    // the earlier cell could not be put back. It also goes when the reel is to show the painted
    // symbol itself, which would otherwise look like a jackpot.
    for (size_t reel = 0; reel < symbols.size(); ++reel) {
        const int painted = mPainted[reel].index;
        if (painted >= 0 && (symbols[reel] == SlotSymbol::Jackpot || strip[size_t(painted)] == symbols[reel]))
            Restore(reel);
    }
    for (size_t reel = 0; reel < symbols.size(); ++reel) {
        if (symbols[reel] != SlotSymbol::Jackpot || standIn == SlotSymbol::None) continue;
        symbols[reel] = standIn;
        Paint(reel, int(std::ranges::find(strip, standIn) - strip.begin()));
    }
}

int JackpotSpecialEvent::StopOf(size_t reel, SlotSymbol symbol) const {
    const int painted = mPainted[reel].index;
    if (painted >= 0 && CfgDataEx::barSymbols[size_t(painted)] == symbol) return painted;
    return SlotBarManager::AnyPlaceOf([symbol](SlotSymbol other) { return other == symbol; });
}

void JackpotSpecialEvent::Paint(size_t reel, int index) {
    const auto& cell = mReels[reel]->CellAt(index);
    mPainted[reel] = {index, cell.regular->sprite, cell.blurred->sprite};
    Wear(*cell.regular, "Jackpot");
    Wear(*cell.blurred, "JackpotBlured");
}

void JackpotSpecialEvent::Restore(size_t reel) {
    // Call it only while a cell is painted, as the index is used unchecked; the exchange sets it
    // back to -1.
    const Painted painted = std::exchange(mPainted[reel], {});
    const auto& cell = mReels[reel]->CellAt(painted.index);
    Tool::SetImage(*cell.regular, painted.regular, CfgData::SlotBarSize);
    Tool::SetImage(*cell.blurred, painted.blurred, CfgData::SlotBarSize);
}

}  // namespace VX
