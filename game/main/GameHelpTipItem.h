#pragma once
#include "game/main/GameAssistantUtils.h"
#include "ui/screens/PopupBase.h"
#include "ui/widgets/ExButton.h"

namespace VX {

// A hint as an icon, which leads to where the player can follow it.
class GameHelpTipItem : public engine::Component {
public:
    using Component::Component;
    void SetData(GameAssistantType type);

private:
    engine::Bound<ExButton> m_ImgIconBg{*this, "ImgIconBg"};
    engine::Bound<engine::Image> m_ImgIcon{*this, "ImgIcon"};
    engine::Bound<engine::Text> m_TextGo{*this, "TextGo"};
};

}  // namespace VX
