/*
 * Declares a panel that SetData fills from a fighter's record; the cups are separate, as not each
 * fight changes them.
 */
#pragma once
#include "engine/scene/Bound.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/Text.h"
#include "protocol/Protocol.h"
#include "protocol/Record.h"

namespace VX {

// One side of a fight on a result screen.
class FighterPanel : public engine::Component {
public:
    using Component::Component;
    void SetData(const Record<pb::FighterInfo>& fighter);
    void SetCup(int change);  // else none is shown
    // Lets the owner load another picture over the one from SetData, as FightRewardsPopup does.
    engine::Image& Icon() const { return *m_Icon.image; }

    // Names the member through which a Bound reaches the panel, as in m_SelfInfo.fighterPanel.
    struct Slot {
        FighterPanel* fighterPanel;
    };

private:
    engine::Bound<engine::Text> m_Attack{*this, "AttrAttack/TextValue"}, m_Hp{*this, "AttrHp/TextValue"},
        m_Defense{*this, "AttrDefense/TextValue"}, m_CupValue{*this, "Cup/TextValue"},
        m_TextPlayerName{*this, "PlayerInfo/TextPlayerName"};
    engine::Bound<> m_Cup{*this, "Cup"};
    engine::Bound<engine::Image> m_Icon{*this, "PlayerInfo/IconBg/Icon"};
};

}  // namespace VX
