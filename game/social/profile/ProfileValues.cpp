/*
 * Writes the figures of a player, and of the village for the larger view, into text fields. Each
 * Show overwrites every field it covers, so it can be called again with newer data.
 */
#include "game/social/profile/ProfileValues.h"

#include "data/CfgData.h"
#include "data/CoinSpeed.h"

namespace VX {

COMPONENT(PlayerValues);
COMPONENT(ProfileValues);

void PlayerValues::Show(const pb::PlayerSimpleInfo& player) {
    m_LvText.text->text = CfgData::GetText("text_lv_n", player.level());
    m_TextId.text->text = "ID:" + player.playercode();
    m_TextStarNum.text->text = std::to_string(player.star());
    m_TextCupNum.text->text = std::to_string(player.cup());
    m_TextPowerNum.text->text = std::to_string(player.power());
}

void ProfileValues::Show(const pb::PlayerSimpleInfo& player, const pb::Civilization& village) {
    // The qualified call reaches the base version, which the two-argument Show hides by name.
    PlayerValues::Show(player);
    m_TextAttack.text->text = std::to_string(village.attact());
    m_TextHp.text->text = std::to_string(village.hp());
    m_TextDefense.text->text = std::to_string(village.defense());
    m_TextLucky.text->text = std::to_string(village.lucky());
    // The one figure that is not read straight from the village: CoinSpeed works it out from the
    // whole message.
    m_TextProduce.text->text = CfgData::GetText("attr_coin_speed_text", CoinSpeed(village));
}

}  // namespace VX
