/*
 * Writes a fighter's record, and if asked the change in cups, into the texts of a panel.
 */
#include "game/village/FighterPanel.h"

#include <fmt/core.h>

#include "data/Global.h"

namespace VX {

COMPONENT(FighterPanel);

void FighterPanel::SetData(const Record<pb::FighterInfo>& fighter) {
    // Without a record the panel keeps what it showed before.
    if (!fighter) return;
    m_Attack.text->text = std::to_string(fighter->attack());
    m_Hp.text->text = fmt::format("{}/{}", fighter->hp(), fighter->sumhp());
    m_Defense.text->text = std::to_string(fighter->defense());
    m_TextPlayerName.text->text = fighter->playername();
    Global::playerData->LoadOtherHeadImg(RECORD(fighter, headimage), m_Icon.image);
}

void FighterPanel::SetCup(int change) {
    constexpr engine::Color kGreen{0, 1, 0, 1}, kRed{1, 0, 0, 1};
    m_Cup.node->SetActive(true);
    // Only a gain needs its sign added: 3 gives a green "+3", -2 a red "-2", and 0 a red "0".
    m_CupValue.text->text = change > 0 ? fmt::format("+{}", change) : std::to_string(change);
    m_CupValue.text->color = change >= 1 ? kGreen : kRed;
}

}  // namespace VX
