/*
 * Declares the parts of a gold mine upgrade popup, among them two level and speed texts and the
 * costs in diamonds and coins, and ties them to nodes by name. It adds no behaviour to PopupBase.
 */
#include "game/village/LevelUpEffect.h"
#include "ui/screens/PopupBase.h"
#include "ui/widgets/ExButton.h"

namespace VX {

using engine::Bound;

// The upgrade of the gold mine from before there were three mines. Nothing opens it.
class MinerUpgradePopup : public PopupBase {
public:
    using PopupBase::PopupBase;

private:
    // As elsewhere, each string must match a node's name in the layout.
    Bound<engine::Image> m_Mask{*this, "Mask"}, m_ImgArrow{*this, "ImgArrow"},
        m_ImgDiamondCost{*this, "ImgDiamondCost"}, m_ImgCoinCost{*this, "ImgCoinCost"};
    Bound<> m_LvNode_L{*this, "LvNode_L"}, m_LvNode_R{*this, "LvNode_R"};
    Bound<engine::Text> m_TxtTitle{*this, "TxtTitle"}, m_TextLv1{*this, "TextLv1"}, m_TextSpeed1{*this, "TextSpeed1"},
        m_TextLv2{*this, "TextLv2"}, m_TextSpeed2{*this, "TextSpeed2"}, m_TextDiamondCost{*this, "TextDiamondCost"},
        m_TextCoinCost{*this, "TextCoinCost"};
    Bound<ExButton> m_CloseBtn{*this, "CloseBtn"}, m_BtnUpgrade{*this, "BtnUpgrade"};
    Bound<LevelUpEffect> m_Fx_shengjianniu{*this, "Fx_shengjianniu"};
};

COMPONENT(MinerUpgradePopup);

}  // namespace VX
