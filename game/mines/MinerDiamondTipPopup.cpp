/*
 * Displays a text that is handed over ready made, so the choice between its messages lies with
 * MineMerchant::DoDiamond.
 */
#include "data/popups/MinePopups.h"
#include "ui/screens/PopupBase.h"
#include "ui/widgets/ExButton.h"

namespace VX {

// What the merchant at the coin mine says.
class MinerDiamondTipPopup : public PopupBase {
public:
    using PopupBase::PopupBase;
    // The text is taken from the payload under this popup's own id, which fixes its type.
    void SetParameter(const engine::Payload& parameter) override {
        m_TextContent.text->text = ParameterOf(PopupConst::MinerDiamondTipPopup, parameter);
    }

private:
    engine::Bound<engine::Text> m_TextContent{*this, "TextContent"};
    CloseButton m_CloseBtn{*this, "CloseBtn"}, m_BtnConfirm{*this, "BtnConfirm"};
};

COMPONENT(MinerDiamondTipPopup);

}  // namespace VX
