#pragma once
#include <array>
#include <optional>

#include "core/tween/Tweener.h"

namespace VX {

// Plays tweens of its own node, which the layout lists:
//     "@is": "TweenComponent CanvasGroup", "@disableMode": "Pause", "@tweens": [
//         {"tweenType": "Alpha", "floatValue": 0, "duration": 0.2, "ease": "QuadIn", "autoPlay": true}]
// Two of one type never run together: the later one goes on from where the other was.
class TweenComponent : public engine::Component {
public:
    explicit TweenComponent(engine::Node& node);

    enum class eDisableMode { None, Stop, Pause };  // what a disabled one does with its tweens
    enum eTweenType { Position, Rotation, RotationEuler, Scale, Alpha, Color };

    void PlayTween(int i, engine::Callback<> onFinish = nullptr);  // called at once when nothing has to run
    bool StopTween(int i, bool reset);                             // false: there was none

    void OnEnable() override;
    void OnDisable() override;
    void OnDestroy() override;
    struct Slot {
        TweenComponent* tweenComponent;
    };

private:
    struct TweenData {
        bool autoPlay = false, unscaled = false;
        eTweenType tweenType = Position;
        float delay = 0, duration = 1;
        Course course;
        eLoopType loop = eLoopType::Once;
        float floatValue = 0;
        engine::Vector3 vector3Value;  // degrees for both kinds of rotation
        engine::Color colorValue{0, 0, 0, 0};
    };
    static TweenData Read(const engine::Layout& layout);
    void Play(const TweenData& tween);
    template <class T, class Target, class Value>
    void Run(const TweenData& tween, Target& target, Value to);
    template <class T>
    T* Look(std::optional<engine::Ref<T>>& found);  // once

    eDisableMode m_DisableMode = eDisableMode::Stop;
    std::vector<TweenData> m_Tweens;
    std::array<TweenerBase*, Color + 1> mTweeners{};  // by type
    int mEnableCount = 0;
    std::optional<engine::Ref<engine::CanvasGroup>> mCanvasGroup;
    std::optional<engine::Ref<engine::Graphic>> mGraphic;
};

}  // namespace VX
