/*
 * Declares the pictures, texts, buttons and progress bar of a gold mine screen and ties them to
 * nodes by name, without any behaviour of its own.
 */
#include "engine/widgets/RawImage.h"
#include "engine/widgets/Slider.h"
#include "ui/screens/PopupBase.h"
#include "ui/widgets/ExButton.h"

namespace VX {

using engine::Bound;

// The screen of the gold mine from before there were three mines. Nothing opens it.
class MinerPopup : public PopupBase {
public:
    using PopupBase::PopupBase;

private:
    // The strings are node names, so they have to agree with the layout this class is attached to.
    Bound<engine::Image> m_ImgGoldCar{*this, "ImgGoldCar"};
    Bound<engine::RawImage> m_ImgMineDoor1{*this, "ImgMineDoor1"}, m_ImgBowl1{*this, "ImgBowl1"};
    Bound<> m_Gold1{*this, "Gold1"}, m_Gold2{*this, "Gold2"}, m_Gold3{*this, "Gold3"}, m_FxCoin{*this, "FxCoin"};
    Bound<engine::Text> m_TextSpeed{*this, "TextSpeed"}, m_TextProgress{*this, "TextProgress"};
    Bound<ExButton> m_CloseBtn{*this, "CloseBtn"}, m_BtnSpeed{*this, "BtnSpeed"}, m_BtnUpgrade{*this, "BtnUpgrade"},
        m_BtnClaim{*this, "BtnClaim"};
    Bound<engine::Slider> m_Progress{*this, "Progress"};
};

COMPONENT(MinerPopup);

}  // namespace VX
