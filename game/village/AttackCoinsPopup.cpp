/*
 * Fills in the coins that an attack brought and, on its button, closes the result and the attack
 * before ending the spin.
 */
#include "game/village/AttackCoinsPopup.h"

#include "core/GameUtils.h"
#include "data/ControllerManager.h"
#include "data/popups/FightPopups.h"
#include "ui/screens/UIManager.h"

namespace VX {

void AttackCoinsPopup::Start() {
    m_BtnSure.exButton->onClick += engine::Call<&AttackCoinsPopup::OnCloseClick>(*this);
    m_TextBet.staticLabel->SetParameter(data->bet());
    m_TextRewardValue.text->text = GameUtils::ConvertNumberToString(Coins());
    m_TextPetRewardValue.text->text = (PetCoins() ? "+" : "") + GameUtils::ConvertNumberToString(PetCoins());
}

void AttackCoinsPopup::OnCloseClick() {
    ClosePopup();
    // The attack popup is still open beneath the result, so it has to be closed here.
    UIManager::ClosePopup(PopupConst::AttackPopup);
    SpinComplete();
}

}  // namespace VX
