#pragma once
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "engine/widgets/Button.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/Text.h"

namespace VX {

// The game's button: it gives way under the finger, clicks, and can be switched off.
class ExButton : public engine::Button {
public:
    explicit ExButton(engine::Node& node);

    enum ButtonSoundType {
        None = 0,
        Normal = 1000,
        Box = 1100,
        SpecialActivity = 1200,
        BuildingReward = 1300,
        TechBox = 1400,
        TechAdventureStart = 1401,
    };

    void SetEnable(bool value);         // a disabled one is grey and swallows every touch
    void SetEnableNoGray(bool value);   // likewise, but looks as before
    void SetGray(bool value);           // only the look: it still reacts
    void SetEnabled(bool) = delete;     // the component's, which would leave its look and let touches through
    void SetObstacle(std::string why);  // what can't be done now is grey, and says why when pressed; "" when it can
    void UpdateTextsColor();            // after its texts got colours that are to stay
    void PlayFx() const;

    int buttonSoundType = node.Setting<int>("sound", Normal);

    bool Usable() const override { return mEnable && Button::Usable(); }
    void Awake() override;
    void OnEnable() override { SetGray(!mEnable || !mObstacle.empty()); }
    void OnPointerDown(const engine::Pointer& pointer) override;
    void OnPointerUp(const engine::Pointer& pointer) override;
    void OnPointerClick(const engine::Pointer& pointer) override;
    struct Slot {
        ExButton* exButton;
    };

private:
    const float mScaleNum;
    bool mEnable = true;
    std::string mObstacle;
    engine::Vector3 mBtnScale{1, 1, 1};
    // All below it when it was made, with their own looks
    std::vector<std::pair<engine::Ref<engine::Graphic>, std::shared_ptr<const engine::Material>>> mImages;
    std::vector<std::pair<engine::Ref<engine::Text>, engine::Color>> mTexts;
};

}  // namespace VX
