#include "data/PopupConst.h"
#include "ui/ExButton.h"
#include "ui/PopupBase.h"

namespace VX {

using engine::Call;

// What the merchant at the coin mine says.
class MinerDiamondTipPopup : public PopupBase {
public:
    using PopupBase::PopupBase;
    void SetParameter(const engine::Payload& parameter) override {
        if (auto* text = ParameterOf(PopupConst::MinerDiamondTipPopup, parameter)) m_TextContent.text->text = *text;
    }
    void Start() override {
        m_CloseBtn.exButton->onClick += Call<&MinerDiamondTipPopup::ClosePopup>(*this);
        m_BtnConfirm.exButton->onClick += Call<&MinerDiamondTipPopup::ClosePopup>(*this);
    }

private:
    engine::Bound<engine::Text> m_TextContent{*this, "TextContent"};
    engine::Bound<ExButton> m_CloseBtn{*this, "CloseBtn"}, m_BtnConfirm{*this, "BtnConfirm"};
};

COMPONENT(MinerDiamondTipPopup);

}  // namespace VX
