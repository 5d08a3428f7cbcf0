/*
 * Fills a queue with the steps that apply to this player and runs them one at a time.
 * ReadyEnterGamePopupLogic collects them, registers for EnterGamePopupLogicKey and starts the
 * first; each such event then takes the next step from the front. A step must therefore lead to
 * that event sooner or later, or the rest of the queue stays where it is.
 */
#include "game/main/EnterGamePopupLogicManager.h"

#include "core/EventManager.h"
#include "data/CfgData.h"
#include "data/Global.h"
#include "data/GlobalParam.h"
#include "data/events/MainEvents.h"
#include "data/popups/DailyPopups.h"
#include "data/popups/FriendPopups.h"
#include "data/popups/MinePopups.h"
#include "engine/program/Log.h"
#include "game/main/TopResBar.h"
#include "net/NetProxy.h"
#include "ui/screens/ScreenIsFree.h"
#include "ui/screens/UIManager.h"

namespace VX {

WIDGET(EnterGamePopupLogicManager);

namespace {

void NextStep() { EventManager::Broadcast(EventIds::EnterGamePopupLogicKey); }

// Refreshes data and red dots, and opens nothing.
void Pull() {
    // The replies are not waited for; the queue moves on as soon as the requests are made.
    NetProxy::ReqNewsData(QueryScene::DataOnly);
    NetProxy::ReqAdvertisementData(QueryScene::DataOnly);
    NetProxy::ReqMailBox(QueryScene::DataOnly);
    NextStep();
}

}  // namespace

void EnterGamePopupLogicManager::ReadyEnterGamePopupLogic() {
    PlayerData& player = *Global::playerData;
    const int level = player.CivilizationData ? player.CivilizationData->level() : 0;
    const auto show = [this](ScreenName<> popup, auto next) {
        AddToEnterGamePopupLogic({*this, [this, popup, next] { UIManager::ShowPopup(popup, {*this, next}); }});
    };
    mActions.clear();
    AddToEnterGamePopupLogic({*this, Pull});
    if (player.GetCiviUpdateLv() >= kSignLevel && player.CanSign())
        show(PopupConst::DailySignPopup, [this] { StartRoutine(ShowDailyGift()); });
    // The two lists belong together by index and must be equally long. Each step holds copies,
    // because the lists are cleared before it runs.
    for (size_t i = 0; i < player.GiftActionList.size(); ++i)
        AddToEnterGamePopupLogic(
            {*this, [offer = player.GiftActionList[i], push = player.GiftMesList[i]] { offer(push); }});
    player.GiftActionList.clear();
    player.GiftMesList.clear();
    if (HasDailyGift() && player.AdjustShare) show(PopupConst::InviteFriendsPopup, NextStep);
    if (level > CfgData::GetParamInt(GlobalParam::MineExchangeLevel) && player.GetGoldHoleExchangeNum() > 0)
        show(PopupConst::GoldHoleNoticePopup, NextStep);

    // Registered only when the queue is complete; the first step has no event before it and is
    // started by hand.
    EventManager::Listen(EventIds::EnterGamePopupLogicKey,
                         engine::Call<&EnterGamePopupLogicManager::StartEnterGamePopupLogic>(*this));
    StartEnterGamePopupLogic();
}

// What it gives is seen before the next popup, unless the reply is lost.
engine::Routine EnterGamePopupLogicManager::ShowDailyGift() {
    constexpr double kPatience = 5;
    // The sign-in counts as done when CanSign turns false; after 5 seconds the wait ends anyway.
    co_await engine::Until(
        [end = engine::Time::now + kPatience] { return !Global::playerData->CanSign() || engine::Time::now > end; });
    co_await engine::Until(&ScreenIsFree);
    NextStep();
}

void EnterGamePopupLogicManager::StartEnterGamePopupLogic() {
    if (mActions.empty())
        return EventManager::Unregister(EventIds::EnterGamePopupLogicKey,
                                        engine::Call<&EnterGamePopupLogicManager::StartEnterGamePopupLogic>(*this));
    // Taken off the queue before it runs, because a step can send the event while it is still
    // running, as Pull does.
    const auto step = std::move(mActions.front());
    mActions.pop_front();
    // An empty step would never send the event, so it is skipped at once.
    if (!step) return StartEnterGamePopupLogic();
    try {
        step();
    } catch (const std::exception& failure) {
        engine::Log::Exception("on entering the game", failure);
        // One failure drops the remaining steps; the call below then finds the queue empty and
        // unregisters.
        mActions.clear();
        StartEnterGamePopupLogic();
    }
}

}  // namespace VX
