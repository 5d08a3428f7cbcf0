#include "core/CoroutineRunner.h"
#include "data/CfgData.h"
#include "data/GuideConst.h"
#include "data/IPlayerServices.h"
#include "data/PlayerData.h"
#include "data/WithId.h"
#include "data/popups/MainPopups.h"
#include "engine/program/Log.h"

namespace VX {
namespace {

constexpr int kLastGuideLevel = 5, kFramesToGuide = 10;

// Most steps explain things to new players; these come with features that open later.
bool ShowsAtEveryLevel(int guideType) {
    return (guideType >= GuideConst::BindingAccout1 && guideType <= GuideConst::Pet5) ||
           (guideType >= GuideConst::Pet7 && guideType <= GuideConst::Pet9);
}

}  // namespace

bool PlayerData::CheckGuideOver(int id) const {
    const auto* row = CfgData::CfgNewPlayerGuide->Get(id);
    return row && GuideValues.Find(WithId(row->node()));
}

bool PlayerData::IsGuiding() const { return mGuideComes || Services().IsGuideShowing(); }

bool PlayerData::AddGuide(engine::Node* button, int guideType) { return ShowGuide({guideType, button, nullptr}); }

bool PlayerData::AddExplanation(int guideType, engine::Node* subject) {
    return ShowGuide({guideType, nullptr, subject});
}

bool PlayerData::ShowGuide(GuideParam param) {
    if (IsGuiding() && !GuideWaits) return false;  // one at a time
    if (!ShowsAtEveryLevel(param.guideType) && GetCiviUpdateLv() > kLastGuideLevel) return false;
    if (NoShowGuide || !CfgData::CfgNewPlayerGuide->Get(param.guideType)) return false;
    engine::Log::Info("Guide--------------------------------{}", param.guideType);
    if (GuideWaits) Services().ClosePopup(PopupConst::NewPlayerGuidePopup.name);
    mGuideComes = true;
    Services().ShowNetWaiting();
    const auto show = [this, param, points = param.button.Get() != nullptr] {
        mGuideComes = false;
        if (param.button || !points) Services().ShowPopup(PopupConst::NewPlayerGuidePopup, param);
        Services().CloseNetWaiting();
    };
    CoroutineRunner::DelayFrameCall(kFramesToGuide, {*this, show});
    return true;
}

void PlayerData::RemoveGuide(engine::Node*, int) {
    if (!NoShowGuide) Services().ClosePopup(PopupConst::NewPlayerGuidePopup.name);
}

}  // namespace VX
