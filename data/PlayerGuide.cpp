/*
 * Decides whether a new-player guide may appear and shows it after a short delay. AddGuide raises
 * mGuideComes for the time of the delay, and IsGuiding joins that flag with the popup's own state,
 * so a second guide is refused from the request onwards.
 */
#include "core/CoroutineRunner.h"
#include "data/CfgData.h"
#include "data/IPlayerServices.h"
#include "data/PlayerData.h"
#include "data/WithId.h"
#include "data/popups/MainPopups.h"
#include "data/tables/PresentationTables.h"
#include "engine/program/Log.h"

namespace VX {
namespace {

constexpr int kLastGuideLevel = 5, kFramesToGuide = 10;

}  // namespace

bool PlayerData::CheckGuideOver(int id) const {
    const auto* row = CfgData::CfgNewPlayerGuide->Get(id);
    // Progress is looked up by the row's node, not by the guide id itself.
    return row && GuideValues.Find(WithId(row->node()));
}

bool PlayerData::IsGuiding() const { return mGuideComes || Services().IsGuideShowing(); }

bool PlayerData::MayGuide(int guideType) const {
    return !NoShowGuide && (GuidesAtEveryLevel.contains(guideType) || GetCiviUpdateLv() <= kLastGuideLevel) &&
           CfgData::CfgNewPlayerGuide->Get(guideType);
}

bool PlayerData::AddGuide(engine::Node& target, int guideType) {
    if (IsGuiding() || !MayGuide(guideType)) return false;
    engine::Log::Info("Guide--------------------------------{}", guideType);
    mGuideComes = true;
    Services().ShowNetWaiting();
    const auto show = [this, param = GuideParam{guideType, &target}] {
        // Lowered before the popup is asked for; from there on IsGuideShowing has to answer for
        // the guide. The waiting screen is closed even when the target is gone.
        mGuideComes = false;
        if (param.target) Services().ShowPopup(PopupConst::NewPlayerGuidePopup, param);
        Services().CloseNetWaiting();
    };
    CoroutineRunner::DelayFrameCall(kFramesToGuide, {*this, show});
    return true;
}

void PlayerData::RemoveGuide() { Services().ClosePopup(PopupConst::NewPlayerGuidePopup.name); }

}  // namespace VX
