#pragma once
#include "data/tables/TechnologyTables.h"
#include "engine/scene/Bound.h"
#include "engine/tween/Tween.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/Text.h"

namespace VX {

// A cell of the tech adventure's roulette: what can be won there, and a light.
class TechAdventurePreviewItem : public engine::Component {
public:
    using Component::Component;
    void SetData(const CfgTechnologyRouletteItem& cfg);
    void SetDefaultLight(bool isLit);
    void PlayUnselect();  // the light passes
    void PlaySelect();    // the light stops here

private:
    void PlayStopEffect();

    engine::Bound<engine::Image> m_Img1{*this, "Node/ImgLightNode/Img1"}, m_Img2{*this, "Node/ImgLightNode/Img2"},
        m_ImgIcon{*this, "Node/ImgIcon"}, m_Bg0{*this, "Node/Bg0"};
    engine::Bound<engine::Text> m_TextNum{*this, "Node/TextNum"};
    engine::Bound<> m_StopEffect{*this, "StopEffect"};
    engine::Tween mLight, mFlash, mPulse;
};

}  // namespace VX
