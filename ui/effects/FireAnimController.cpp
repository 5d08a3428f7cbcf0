/*
 * Drives a burn from one picture to another through a shader global that Flames and BurnsDown
 * read. Awake adds those two to the nodes, OnEnable lays the pictures out and sets the fire to its
 * start, and Update moves it on by the clock until it switches the component off. OnDisable then
 * leaves only the new picture showing.
 */
#include "engine/draw/Shader.h"
#include "engine/scene/Bound.h"
#include "ui/effects/Flames.h"

namespace VX {

// Burns one picture away over another. It plays once.
class FireAnimController : public engine::Component {
public:
    using Component::Component;
    void Awake() override {
        m_OldUI.node->Add<BurnsDown>();
        m_FireEffect.node->Add<Flames>();
    }
    void OnEnable() override {
        m_OldUI.node->SetParent(*m_FireEffect.node);
        m_OldUI.node->SetAsFirstSibling();
        for (auto* part : {m_OldUI.node, m_NewUI.node, m_FireEffect.node}) part->SetActive(true);
        FireAnimTime() = 0;
    }
    void Update() override {
        constexpr float kBurntDown = 3;
        mCurrentTime += float(engine::Time::delta);
        // With the default of 3 seconds, 1.5 seconds give 1.5 / 3 * 3 = 1.5, which Flames::Burnt
        // reads as half gone.
        FireAnimTime() = mCurrentTime / mAnimationTotalTime * kBurntDown;
        if (FireAnimTime() > kBurntDown) SetEnabled(false);
    }
    void OnDisable() override {
        FireAnimTime() = 0;
        m_OldUI.node->SetActive(false);
        m_NewUI.node->SetActive(true);
        m_FireEffect.node->SetActive(false);
    }

private:
    // There is one value for all shaders, so two burns at the same time would overwrite each
    // other's progress.
    static float& FireAnimTime() { return engine::Shader::globals["_FireAnimTime"]; }

    engine::Bound<> m_OldUI{*this, "OldUI"}, m_NewUI{*this, "NewUI"}, m_FireEffect{*this, "FireEffect"};
    const float mAnimationTotalTime = node.Setting("seconds", 3.0f);
    float mCurrentTime = 0;
};

WIDGET(FireAnimController);

}  // namespace VX
