/*
 * Declares two views of a player's figures, the second extending the first by those of the
 * village. Both only read the messages passed to Show and keep no reference to them.
 */
#pragma once
#include "engine/scene/Bound.h"
#include "engine/widgets/Text.h"
#include "protocol/Protocol.h"

namespace VX {

// What everybody may know of a player, in numbers.
class PlayerValues : public engine::Component {
public:
    using Component::Component;
    void Show(const pb::PlayerSimpleInfo& player);

private:
    engine::Bound<engine::Text> m_LvText{*this, "LvText"}, m_TextId{*this, "TextId"},
        m_TextStarNum{*this, "TextStarNum"}, m_TextCupNum{*this, "TextCupNum"}, m_TextPowerNum{*this, "TextPowerNum"};
};

// Those of the village, too.
class ProfileValues : public PlayerValues {
public:
    using PlayerValues::PlayerValues;
    // Not an override: it hides the one-argument Show, so callers holding a ProfileValues must
    // supply a village as well.
    void Show(const pb::PlayerSimpleInfo& player, const pb::Civilization& village);

private:
    engine::Bound<engine::Text> m_TextAttack{*this, "TextAttack"}, m_TextHp{*this, "TextHp"},
        m_TextDefense{*this, "TextDefense"}, m_TextLucky{*this, "TextLucky"}, m_TextProduce{*this, "TextProduce"};
};

}  // namespace VX
