#include "core/CoroutineRunner.h"
#include "data/CfgData.h"
#include "data/IPlayerServices.h"
#include "data/PlayerData.h"
#include "data/PopupConst.h"
#include "data/WithId.h"
#include "engine/Canvas.h"
#include "engine/Log.h"
#include "engine/Raycaster.h"

namespace VX {
namespace {

using engine::Canvas, engine::Node, engine::Raycaster;

constexpr int kLastGuideLevel = 5, kGuideOrder = 200, kFramesToGuide = 10;

// Most steps explain things to new players; these come with features that open later.
bool ShowsAtEveryLevel(int guideType) {
    return (guideType >= 29 && guideType <= 40) || (guideType >= 42 && guideType <= 44);
}

}  // namespace

bool PlayerData::CheckGuideOver(int id) const {
    const auto* row = CfgData::CfgNewPlayerGuide->Get(id);
    return row && GuideValues.Find(WithId(row->node()));
}

bool PlayerData::IsGuiding() const { return mGuideComes || Services().IsGuideShowing(); }

bool PlayerData::AddGuide(Node* button, int guideType) { return ShowGuide({guideType, button, nullptr}); }

bool PlayerData::AddExplanation(int guideType, Node* subject) { return ShowGuide({guideType, nullptr, subject}); }

bool PlayerData::ShowGuide(GuideParam param) {
    if (IsGuiding()) return false;  // one at a time
    if (!ShowsAtEveryLevel(param.guideType) && GetCiviUpdateLv() > kLastGuideLevel) return false;
    if (NoShowGuide || !CfgData::CfgNewPlayerGuide->Get(param.guideType)) return false;
    engine::Log::Info("Guide--------------------------------{}", param.guideType);
    mGuideComes = true;
    Services().ShowNetWaiting();
    const auto show = [this, param, points = param.button.Get() != nullptr] {
        mGuideComes = false;
        if (param.button) LiftGuided(*param.button);
        if (param.button || !points) Services().ShowPopup(PopupConst::NewPlayerGuidePopup, param);
        Services().CloseNetWaiting();
    };
    CoroutineRunner::DelayFrameCall(kFramesToGuide, {*this, show});
    return true;
}

// Draws a button above the guide's dark layer, where it still takes the press.
void PlayerData::LiftGuided(Node& node) {
    LowerGuided();
    auto* canvas = node.Get<Canvas>();
    mGuided = {&node, !canvas, !node.Get<Raycaster>(), canvas && canvas->overrideSorting,
               canvas ? canvas->sortingOrder : 0};
    if (!canvas) canvas = &node.Add<Canvas>();
    if (mGuided.addedRaycaster) node.Add<Raycaster>();
    canvas->overrideSorting = true;
    canvas->sortingOrder = kGuideOrder;
}

void PlayerData::LowerGuided() {
    const Guided guided = std::exchange(mGuided, {});
    if (!guided.node) return;
    auto* canvas = guided.node->Get<Canvas>();
    auto* raycaster = guided.node->Get<Raycaster>();
    if (guided.addedRaycaster && raycaster) guided.node->Remove(*raycaster);
    if (canvas && guided.addedCanvas) {
        guided.node->Remove(*canvas);
    } else if (canvas) {
        canvas->overrideSorting = guided.overrode;
        canvas->sortingOrder = guided.order;
    }
}

void PlayerData::RemoveGuide(Node* button, int) {
    if (NoShowGuide) return;
    if (button && mGuided.node.Get() == button) LowerGuided();
    Services().ClosePopup(PopupConst::NewPlayerGuidePopup.name);
}

void PlayerData::OnGuideClosed() {
    IsShowGuide = false;
    LowerGuided();
}

}  // namespace VX
