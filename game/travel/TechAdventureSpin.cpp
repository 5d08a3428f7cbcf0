// A spin of the tech adventure's roulette: what pays for it, the light that runs to the cell reached, and what it
// brings, one after another.
#include "core/CoroutineRunner.h"
#include "core/EventManager.h"
#include "data/CfgData.h"
#include "data/Global.h"
#include "data/WithId.h"
#include "data/events/PlayerEvents.h"
#include "data/popups/CommonPopups.h"
#include "data/popups/ShopPopups.h"
#include "data/popups/TravelPopups.h"
#include "engine/tween/Tween.h"
#include "game/travel/TechAdventureWindow.h"
#include "net/NetConst.h"
#include "net/NetProxy.h"
#include "ui/boxes/ToastManager.h"
#include "ui/lists/AddCell.h"
#include "ui/rewards/Suspense.h"
#include "ui/screens/UIManager.h"
#include "ui/sound/SoundConst.h"
#include "ui/sound/SoundManager.h"

namespace VX {

using engine::Frames, engine::Routine, engine::Seconds, engine::Tween;

// A press passes three gates in turn: the diamond check, whether a bet of 1 can be paid, and
// whether a light is still running. Only then does a request go out. The reply comes back through
// ResStartRoulette.
void TechAdventureWindow::OnclickGridStart() {
    // Ends the previous punch and resets the position, so that repeated presses don't shift the
    // button for good.
    Tween::Complete(*m_BtnEff.node);
    m_BtnEff.node->transform.anchoredPosition = {};
    Tween::PunchPosition(*m_BtnEff.node, {0, -8, 0}, 0.5, 0, 0);
    if (!HasTechAdvAndDiamond()) return ToastManager::ShowErrorCodeTips(pb::COMMON_DIAMOND_LIMIT);
    GridStart();
}

// While ads could still pay, diamonds are asked for even of who has travel cards.
bool TechAdventureWindow::HasTechAdvAndDiamond() const {
    const PlayerData& player = *Global::playerData;
    return player.TechAdventureAd2StartNum < 1 || player.Diamond >= player.TechAdventureBaseCost ||
           NetConst::isFestivitiesActivity;
}

void TechAdventureWindow::GridStart() {
    // Testing a bet of 1 is enough, because UpdateBet has already lowered the chosen bet to one
    // that can be paid, or to the lowest.
    if (!CanPay(1)) return UIManager::ShowPopup(PopupConst::DailyDealPopup);
    if (!isPlaying) NetProxy::ReqTechAdventureSlot(areaId, GetBet(), TechAdventureCostType::Diamond);
}

void TechAdventureWindow::ResStartRoulette(const Reply& reply) {
    // Skips the light. ShowResult itself waits until the player is back before it shows anything.
    if (!mIsIn) return void(StartRoutine(ShowResult(reply)));  // it came late
    UpdateBet();
    areaId = reply->areaid();
    zoneId = reply->zoneid();
    m_Map->UpdateMapPoint(zoneId, true);
    // The reply may name another zone, so the cells are refilled before the light runs over them.
    UpdateGrid();
    if (!isPlaying) StartRoutine(ShowSpin(reply));
}

// Who leaves meanwhile finds each of the results on coming back.
Routine TechAdventureWindow::ShowSpin(Reply reply) {
    // While this is set, GridStart sends nothing and OnRefreshed leaves the page alone. The reply
    // is taken by value because the routine outlives the caller's reference.
    isPlaying = true;
    co_await PlayEffect(reply->position());
    EventManager::Broadcast(EventIds::ForceUpdateInfo);
    co_await IsIn();
    // Released by a timer and not after ShowResult, so that the next spin needn't wait for the
    // result popups.
    CoroutineRunner::DelayCall(0.2f, {*this, [this] { isPlaying = false; }});
    co_await ShowResult(reply);
}

// The light goes at least one cell and at most a whole lap, and passes no more than a cell in a frame.
Routine TechAdventureWindow::PlayEffect(int resultIndex) {
    const Suspense suspense;
    constexpr double speed = 60;
    SoundManager::PlayFx(SoundConst::TravelStart);
    m_Plate.loopSound->Play(SoundConst::TravelRun);
    // From cell 5, result 6 gives target 6, one step; result 3 gives 21, sixteen steps; result 5
    // gives 23, a full lap of 18.
    const int target = lastGridIndex >= resultIndex ? resultIndex + _maxIndex : resultIndex;
    double progress = lastGridIndex;
    // Turns the running position into an index: 21 becomes 20 % 18 = 2, which is cell 3. The
    // position must be at least 1, or the unsigned conversion would pick a wrong cell; InitUI's
    // clamp sees to that.
    const auto GetRealIndex = [&progress] { return size_t(int(progress) - 1) % _maxIndex; };
    _magicItems[GetRealIndex()]->SetDefaultLight(false);
    co_await Frames(2);
    for (;; co_await Frames(1)) {
        // At 30 frames a second the speed would give 2 cells, which is cut to 1. At 120 it gives
        // half a cell, so a cell may be passed twice.
        progress += std::min(speed * engine::Time::delta, 1.0);
        if (progress >= target) break;
        _magicItems[GetRealIndex()]->PlayUnselect();
    }
    m_Plate.loopSound->Stop();
    SoundManager::PlayFx(SoundConst::TravelStop);
    // No step exceeds 1, so the position is less than one cell past the target and its whole part
    // is the target itself.
    _magicItems[GetRealIndex()]->PlaySelect();
    lastGridIndex = int(GetRealIndex()) + 1;
    co_await Seconds(0.4);
}

Routine TechAdventureWindow::ShowResult(Reply reply) {
    // This wait is repeated before each popup, as the player may leave while the previous one is
    // open.
    co_await IsIn();
    co_await ShowRewards(reply);
    for (const auto& technology : LIST(reply, composetechnology)) {
        if (!CfgData::CfgTechnology->Get(technology->id())) continue;  // newer than the tables
        co_await IsIn();
        co_await UIManager::ShowUntilClosed(PopupConst::TechAdventureShowSpecialItemPopup, technology);
    }
    const auto events = LIST(reply, events), finished = LIST(reply, completeevents);
    for (const auto& event : events) {
        if (!CfgData::CfgTechnologyEvent->Get(event->id())) continue;
        co_await IsIn();
        co_await UIManager::ShowUntilClosed(PopupConst::TechAdventureShowSpecialItemPopup, event);
        co_await IsIn();
        // An event met and completed by the same spin shows its reward right after its own popup.
        if (const auto completed = finished.Find(WithId(event->id())))
            co_await UIManager::ShowUntilClosed(PopupConst::TechAdventureEventRewardPopup, completed);
    }
    for (const auto& event : finished) {
        // An event whose table row is missing was skipped above, so its awards still appear here.
        if (events.Find(WithId(event->id())) && CfgData::CfgTechnologyEvent->Get(event->id())) continue;  // shown
        co_await IsIn();
        co_await UIManager::ShowUntilClosed(PopupConst::CommonRewardPopup, LIST(event, awards));
    }
    co_await IsIn();
    EventManager::Broadcast(EventIds::ForceUpdateInfo);
    // Read and cleared in one step, so the notice appears once. If an area has opened too, that
    // popup takes its place.
    const int zone = std::exchange(OpenNextZoneNotice, 0);
    if (reply->has_opennextarea()) {
        UIManager::ShowPopup(PopupConst::TechAdventureUnlockAreaPopup, {.areaId = reply->opennextarea().id()});
    } else if (zone) {
        UIManager::ShowPopup(PopupConst::TechAdventureUnlockAreaPopup, {.zoneId = zone});
    }
}

Routine TechAdventureWindow::ShowRewards(Reply reply) {
    constexpr int kShowResultUI = 1;
    const auto results = LIST(reply, rouletteresults);
    if (results.Empty()) co_return;
    if (reply->bet() < 2) {
        const auto* cell = Global::playerData->GetRouletteItem(reply->zoneid(), reply->position());
        // Without a matching cell the reward flies to the box instead of opening a popup.
        if (!cell || cell->showType() != kShowResultUI) {
            co_await ShowFlyEffect(RECORD(results[0], item));
        } else {
            co_await UIManager::ShowUntilClosed(PopupConst::TechAdventureOneRewardPopup, reply);
        }
        co_return;
    }
    co_await UIManager::ShowUntilClosed(PopupConst::TechAdventureRewardPopup, reply);
    List<pb::Item> doublable;
    for (const auto& result : results)
        if (result->canwatchads()) doublable.Add(result->item());
    co_await IsIn();
    // Doubling is offered for all of them or not at all: three doublable rewards need tickets for
    // three.
    if (doublable.Empty() || !Global::playerData->isEnoughAdTicekt(doublable.Size())) co_return;
    co_await UIManager::ShowUntilClosed(PopupConst::TechAdventureAdsRewardPopup, doublable);
    // Closing the ads popup may leave the common reward popup open, and the technologies and
    // events must wait for that as well.
    co_await engine::Until([] { return !UIManager::ContainsOpenPopup(PopupConst::CommonRewardPopup); });  // the doubles
}

// From the map to the box where the rewards of this visit are kept.
Routine TechAdventureWindow::ShowFlyEffect(Record<pb::Item> item) {
    if (!item) co_return;
    auto& reward = AddCell<TechAdventureRewardItem>(*mRewardItem.node, *m_Bottom.node);
    engine::Node& flying = reward.node;
    reward.SetData(*item, false);
    reward.PlayFlyEffect();
    flying.transform.SetPosition(m_Map->Position());
    flying.transform.localScale = {};
    Tween::Scale(flying, engine::Vector3(1, 1, 1) * 1.2f, 0.3).SetEase(Tween::OutBack);
    // The growth takes 0.3 of these seconds; for the other 0.5 the reward rests in view.
    co_await Seconds(0.8);
    Tween::Rotate(flying, {0, 0, -360}, 0.1).SetEase(Tween::OutSine).BackAndForth();
    Tween::Scale(flying, {}, 0.6).SetEase(Tween::OutFlash);
    // Turning, shrinking and moving run together. Only the move is awaited, and it lasts as long
    // as the shrinking, so the node is destroyed after both.
    co_await Tween::WorldMove(flying, m_BtnBox.node->transform.Position(), 0.6).SetEase(Tween::OutSine);
    flying.Destroy();
}

}  // namespace VX
