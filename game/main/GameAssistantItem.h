#pragma once
#include "game/main/GameAssistantUtils.h"
#include "ui/screens/PopupBase.h"
#include "ui/widgets/ExButton.h"

namespace VX {

// A hint as an icon, out of which its sentence slides for a while.
class GameAssistantItem : public engine::Component {
public:
    using Component::Component;
    void SetData(GameAssistantType type);

    void Awake() override;
    void OnEnable() override { StartRoutine(ShowSentence()); }

private:
    void SetText();
    engine::Routine ShowSentence();

    engine::Bound<> m_TextBg{*this, "TextBg"};
    engine::Bound<engine::Image> m_ImgIcon{*this, "ImgIcon"};
    engine::Bound<engine::Text> m_TextGo{*this, "TextGo"};
    GameAssistantType mType = GameAssistantType::None;
};

}  // namespace VX
