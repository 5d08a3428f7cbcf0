/*
 * Runs a timed change of pictures: enabling the component sets the scene up, Update counts the
 * time, and disabling it leaves the new picture alone on view.
 */
#include "engine/Bound.h"

namespace VX {

// Burns one picture away over another. It plays once.
class FireAnimController : public engine::Component {
public:
    using Component::Component;
    void OnEnable() override {
        // The old picture goes under the fire's node, ahead of its other children.
        m_OldUI.node->SetParent(*m_FireEffect.node);
        m_OldUI.node->SetAsFirstSibling();
        for (auto* part : {m_OldUI.node, m_NewUI.node, m_FireEffect.node}) part->SetActive(true);
    }
    void Update() override {
        mCurrentTime += float(engine::Time::delta);
        // Ending goes through OnDisable, so being switched off early leaves the same final state.
        if (mCurrentTime > mAnimationTotalTime) SetEnabled(false);
    }
    void OnDisable() override {
        m_OldUI.node->SetActive(false);
        m_NewUI.node->SetActive(true);
        m_FireEffect.node->SetActive(false);
    }

private:
    engine::Bound<> m_OldUI{*this, "OldUI"}, m_NewUI{*this, "NewUI"}, m_FireEffect{*this, "FireEffect"};
    const float mAnimationTotalTime = node.Setting("seconds", 3.0f);
    float mCurrentTime = 0;
};

WIDGET(FireAnimController);

}  // namespace VX
