#include "data/popups/CommonPopups.h"
#include "engine/scene/Bound.h"
#include "ui/screens/PopupBase.h"
#include "ui/widgets/ExButton.h"

namespace VX {

// A tip about a technology, a card or an item. A touch anywhere closes it. Nothing opens it yet.
class ToolTipPopup : public PopupBase {
public:
    using PopupBase::PopupBase;
    void SetParameter(const engine::Payload& parameter) override {
        mTip = ParameterOf(PopupConst::ToolTipPopup, parameter);
    }

private:
    CloseButton m_ImgMask{*this, "ImgMask"};
    ToolTip mTip;
};

COMPONENT(ToolTipPopup);

}  // namespace VX
