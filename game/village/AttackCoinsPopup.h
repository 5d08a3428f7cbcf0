#pragma once
#include "data/popups/FightPopups.h"
#include "protocol/Protocol.h"
#include "protocol/Record.h"
#include "ui/screens/PopupBase.h"
#include "ui/texts/StaticLabel.h"
#include "ui/widgets/ExButton.h"

namespace VX {

// The coins that an attack on a village brought. Its button ends the attack and the spin that won it.
class AttackCoinsPopup : public PopupBase {
public:
    using PopupBase::PopupBase;
    void SetParameter(const engine::Payload& parameter) override {
        data = ParameterOf(PopupConst::AttackResultPopup, parameter);
    }
    void Start() override;

protected:
    // The reply has them for a bet of one.
    int64_t Coins() const { return data->wincoin() * data->bet(); }
    int64_t PetCoins() const { return data->attacepetcoin() > 0 ? data->attacepetcoin() * data->bet() : 0; }

    Record<pb::STC_ATTACK_MSG> data;
    engine::Bound<engine::Text> m_TextRewardValue{*this, "TextRewardValue"},
        m_TextPetRewardValue{*this, "TextPetRewardValue"};

private:
    void OnCloseClick();

    engine::Bound<StaticLabel> m_TextBet{*this, "TextBet"};
    engine::Bound<ExButton> m_BtnSure{*this, "BtnSure"};
};

}  // namespace VX
