#include "game/social/profile/ProfileValues.h"

#include "data/CfgData.h"

namespace VX {

COMPONENT(ProfileValues);

void ProfileValues::Show(const pb::PlayerSimpleInfo& player, const pb::Civilization& village) {
    m_LvText.text->text = CfgData::GetText("text_lv_n", player.level());
    m_TextId.text->text = "ID:" + player.playercode();
    m_TextStarNum.text->text = std::to_string(player.star());
    m_TextCupNum.text->text = std::to_string(player.cup());
    m_TextPowerNum.text->text = std::to_string(player.power());
    m_TextAttack.text->text = std::to_string(village.attact());
    m_TextHp.text->text = std::to_string(village.hp());
    m_TextDefense.text->text = std::to_string(village.defense());
    m_TextLucky.text->text = std::to_string(village.lucky());
    m_TextProduce.text->text = CfgData::GetText("attr_coin_speed_text", village.speedcoin());
}

}  // namespace VX
