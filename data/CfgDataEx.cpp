/*
 * Turns two global parameters, texts of integers split by '|', into the static lists of reel
 * symbols and building types. Both are read through CfgData, so its tables must be in place before
 * either is called.
 */
#include "data/CfgDataEx.h"

#include <algorithm>
#include <stdexcept>

#include "data/CfgData.h"
#include "data/GlobalParam.h"

namespace VX {
namespace {

std::vector<int> ReadList(int param) {
    auto list = CfgData::GetParamInts(param);
    const std::string& text = CfgData::GetParam(param);
    // Two bars call for three integers; any other count throws.
    if (std::ssize(list) != std::ranges::count(text, '|') + 1)
        throw std::runtime_error(fmt::format("global parameter {} is no list of integers: {}", param, text));
    return list;
}

}  // namespace

void CfgDataEx::InitBarSymbols() {
    barSymbols.clear();
    for (const int symbol : ReadList(GlobalParam::ReelStrip)) {
        if (symbol < 0 || symbol > int(SlotSymbol::Shield)) throw std::invalid_argument("no symbol of a reel");
        barSymbols.push_back(SlotSymbol(symbol));
    }
}

void CfgDataEx::InitBuildingOrder() { buildingOrderList = ReadList(GlobalParam::BuildingOrder); }

}  // namespace VX
