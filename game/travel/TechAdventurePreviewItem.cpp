/*
 * Shows one cell of the roulette and plays its lights as the spin passes over it or stops on it.
 * Three running tweens are shared by both effects, and SetDefaultLight ends them all before a new
 * effect starts, so two never drive the same image.
 */
#include "game/travel/TechAdventurePreviewItem.h"

#include <fmt/core.h>

#include <algorithm>

#include "core/CoroutineRunner.h"
#include "core/Tool.h"
#include "ui/effects/EffectUtils.h"
#include "ui/screens/MainWindowBase.h"

namespace VX {

COMPONENT(TechAdventurePreviewItem);

using engine::Tween;

void TechAdventurePreviewItem::SetData(const CfgTechnologyRouletteItem& cfg) {
    // A frame of 0 or less uses "kuai_1", the lowest picture asked for.
    Tool::LoadImage(*m_Bg0.image, fmt::format("kuai_{}", std::max(cfg.gridFrame(), 1)));
    Tool::LoadImage(*m_ImgIcon.image, cfg.icon());
    m_TextNum.text->text = cfg.num() > 1 ? std::to_string(cfg.num()) : "";
}

void TechAdventurePreviewItem::SetDefaultLight(bool isLit) {
    for (Tween* running : {&mLight, &mFlash, &mPulse}) running->Kill();
    m_Img1.image->SetAlpha(isLit ? 1 : 0);
    m_Img2.image->SetAlpha(0);
}

void TechAdventurePreviewItem::PlayUnselect() {
    // A light that is still running is left to finish, so this can't cut off the blinking of
    // PlaySelect. PlaySelect has no such check and takes over from a fading light.
    if (mLight.Playing()) return;
    SetDefaultLight(true);
    mPulse = EffectUtils::Pulse(node);
    mFlash = engine::Sequence().Append(Tween::Fade(*m_Img2.image, 1, 0.26)).Append(Tween::Fade(*m_Img2.image, 0, 0.26));
    mLight = Tween::Fade(*m_Img1.image, 0, 1);
}

void TechAdventurePreviewItem::PlaySelect() {
    constexpr float kBlink = 0.08f;
    SetDefaultLight(false);
    mPulse = EffectUtils::Pulse(node);
    mLight = Tween::Fade(*m_Img1.image, 1, kBlink).BackAndForth(7);
    m_Img2.image->SetAlpha(1);
    // The second image stays at full strength for 6 * 0.08 = 0.48 seconds, then goes dark as the
    // stop effect begins.
    mFlash = engine::Sequence().AppendInterval(6 * kBlink).AppendCallback({*this, [this] {
                                                                               m_Img2.image->SetAlpha(0);
                                                                               PlayStopEffect();
                                                                           }});
}

void TechAdventurePreviewItem::PlayStopEffect() {
    engine::Node& effect = engine::Node::Copy(*m_StopEffect.node, node);
    // Needs a main window somewhere above this node, as the effect's depth is worked out from that
    // window's base order.
    Tool::FixEffectDepth(effect, node.GetAbove<MainWindowBase>()->GetBaseOrderId());
    Tool::PlayEffect(effect);
    CoroutineRunner::DelayCall(2, engine::Call<&engine::Node::Destroy>(effect));
}

}  // namespace VX
