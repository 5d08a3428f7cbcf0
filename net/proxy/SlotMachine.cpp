// Spins, and the attacks and raids that they win.
#include <algorithm>
#include <set>

#include "core/EventManager.h"
#include "core/ResourceManager.h"
#include "data/CfgData.h"
#include "data/PerLogin.h"
#include "data/Villages.h"
#include "data/events/FightEvents.h"
#include "data/events/PlayerEvents.h"
#include "data/events/SlotEvents.h"
#include "data/popups/CommonPopups.h"
#include "data/popups/FightPopups.h"
#include "data/tables/VillageTables.h"
#include "engine/program/Log.h"
#include "net/Request.h"
#include "protocol/MessageText.h"
#include "ui/boxes/ToastManager.h"
#include "ui/screens/UIManager.h"

namespace VX {
namespace {

// In this order: the slots that a full spin result has at least, the digs in one raid, and the
// winflag of an attack reward that was doubled.
constexpr int kSymbols = 3, kDigs = 3, kRewardDoubled = 2;

PerLogin<std::vector<int>> holes;  // that were asked for in the current raid
PerLogin<int> failedDigs;          // one after the other

// What an award needs besides the result. Where it is missing, the page ends the spin.
void StoreAward(const Record<pb::STC_SPIN_START_MSG>& reply) {
    PlayerData& player = *Global::playerData;
    switch (reply->spinresult().awardtype()) {
        case pb::SPIN_AWARD_ATTACK:
            return player.UpdateAttackTarget(RECORD(reply, attacktarget));
        case pb::SPIN_AWARD_STEAL:
            return player.UpdateRaidTarget(RECORD(reply, raidtarget));
        case pb::SPIN_AWARD_EVENT:
            // An event without items does not replace the one that is stored.
            if (reply->event().items_size()) player.RandomEvent = RECORD(reply, event);
            return;
        case pb::SPIN_AWARD_JACKPOT:
            return player.UpdateActivityProgress(LIST(reply, changedactivities));
        case pb::SPIN_AWARD_MINE:
            player.UpdateMysteryMineAttackBackSpins(reply->spinmineattack().backspin());
            return player.UpdateMysteryMineTarget(RECORD(RECORD(reply, spinmineattack), targetplayer));
        case pb::SPIN_AWARD_SHIELD:
            return player.UpdateMysteryMineSpinShield(RECORD(reply, spinshield));
    }
}

void StoreSpin(const Record<pb::STC_SPIN_START_MSG>& reply) {
    // Awards that StoreAward has no case for need nothing more than what is stored below for every
    // spin.
    StoreAward(reply);
    PlayerData& player = *Global::playerData;
    player.UpdateSlotMachineActivityChange(LIST(reply, changedactivities));
    player.UpdateSpins(reply->leftspin());
    player.UpdateLastSpinResult(RECORD(reply, spinresult));
    player.UpdateSpinCDTime(reply->spincdtimems());
    player.SpinCounter = reply->spincounter();
}

// Whose spins would do for a lower bet hears that, not when new ones come.
bool IsPaid(const Record<pb::STC_SPIN_START_MSG>& reply) {
    const int owned = Global::playerData->Spins();
    // The hint is only for spins that exist but are too few. With 3 spins and a bet of 5 it is
    // shown. With none, or with 5 and more, the error takes the usual way through EndsWait.
    if (reply->errorcode() != pb::SPIN_LIMIT || owned < 1 || owned >= Global::betData->CurBet()) return EndsWait(reply);
    // EndsWait is not reached on this path, so the wait has to be ended here.
    CloseWait(reply);
    ToastManager::ShowToastWithTextKey("spin_lower_bet_text");
    return false;
}

// One that was given up counts, and is played as the next one, unless that has a reply of its own to come.
void ResSlotMachineStart(const Record<pb::STC_SPIN_START_MSG>& reply) {
    // A result with fewer symbols than the machine shows cannot be played. It is not stored and is
    // reported as a failed spin.
    const bool fine = IsPaid(reply) && reply->spinresult().slotid_size() >= kSymbols;
    if (fine) StoreSpin(reply);
    // A late reply is played only if no newer spin is under way. Otherwise its event would be
    // taken for the answer to the newer one. What it brought has been stored above in any case.
    if (IsAwaited() || (Asked().IsLate() && !IsUnderWay<pb::CTS_SPIN_START_MSG>()))
        EventManager::Broadcast(EventIds::Event_Spin_Response, fine);
}

void ResSpinResume(const Record<pb::STC_SPIN_INCREASE_MSG>& push) {
    engine::Log::Info("{}", MessageText(*push));
    if (!IsFine(push)) return;
    Global::playerData->UpdateSpinCDTime(push->cdtime());
    Global::playerData->UpdateSpins(push->spin());
    // Listeners get the number of spins gained, while the total is already in playerData.
    EventManager::Broadcast(EventIds::Event_SpinResume_Notice, push->increased());
}

void ResAttackBuilding(const Record<pb::STC_ATTACK_MSG>& reply) {
    if (!EndsWait(reply)) return;
    PlayerData& player = *Global::playerData;
    player.UpdateSlotMachineActivityChange(LIST(reply, changedactivities));
    player.UpdateCoin(reply->coin());
    player.UpdateCup(reply->cup());
    player.UpdateActivityProgress(LIST(reply, changedactivities));
    // Coins, cups and activities were stored above, so a late attack counts as well. As nobody
    // waits for it any longer, its result popup is chosen from the reply and shown on its own.
    if (!IsAwaited()) return ShowLate(AttackResultOf(*reply), reply);
    EventManager::Broadcast(EventIds::Event_Attack_Complete, reply);
}

void ResAttackResultAds(const Record<pb::STC_ADVERTISEMENT_ATTACK_MSG>& reply) {
    if (!EndsWait(reply)) return;
    // A doubled reward is told to listeners by an event. Any other reply shows the item it
    // brought, if there is one.
    if (reply->winflag() == kRewardDoubled)
        return EventManager::Broadcast(EventIds::Event_AttackResult_AdsRewards, reply);
    if (reply->has_watchaditem()) UIManager::ShowPopup(PopupConst::CommonRewardPopup, OneItem(reply->watchaditem()));
}

void ResGetAttackList(const Record<pb::STC_QUERY_ATTACT_LIST_MSG>& reply) {
    if (!EndsWait(reply)) return;
    // An empty list gives null and keeps the present target, but the diamonds are taken over in
    // either case.
    if (const auto target = LIST(reply, players)[0]) Global::playerData->UpdateAttackTarget(target);
    Global::playerData->UpdateDiamond(reply->currentdiamond());
    EventManager::Broadcast(EventIds::Event_Change_AttackTarget);
    EventManager::Broadcast(EventIds::ForceUpdateInfo);
}

void ResGetRevengeList(const Record<pb::STC_QUERY_REVENGE_LIST_MSG>& reply) {
    if (!EndsWait(reply)) return;
    Global::playerData->UpdateAttackList(LIST(reply, players));
    Open(PopupConst::AttackListPopup, EnterCivilizationType::Revenge);
}

// Opens the raid, or ends the spin that won it when there is nothing to show.
void ResQueryPlayerCivilizationData(const Record<pb::STC_QUERY_PLAYER_CIVILIZATION_MSG>& reply) {
    // A reply that nobody awaits any longer is dropped. The failure handler of the request has
    // completed that spin already, and opening the raid now would complete it again.
    if (!EndsWait(reply) || !IsAwaited()) return;
    const auto* row = CfgData::CfgCivilization->Get(RivalChapter(Global::playerData->RaidTarget));
    // From here on each way out has to complete the spin: a missing row and a missing picture do
    // it at once, and an opened raid does it when its popup closes.
    if (!row) return SpinComplete();
    // Both belong to one raid and start anew with it. An empty list of holes is also what
    // DigInVain takes as the sign that no raid is running.
    holes->clear();
    *failedDigs = 0;
    Global::playerData->UpdateRichlingCivilizationData(RECORD(reply, civilization));
    ResourceManager::LoadAssetAsync<engine::Texture>(
        row->civiIconBg(), {*Global::playerData, [](std::shared_ptr<const engine::Texture> picture) {
                                if (!picture) return SpinComplete();
                                UIManager::ShowPopup(PopupConst::StealPopup, picture,
                                                     {*Global::playerData, SpinComplete});
                            }});
}

void EndRaid(const char* textId) {
    SureParam box;
    box.contentStr = CfgData::GetText(textId);
    box.isCallbackAndClose = true;
    // The spin is not completed here but by the callback that StealPopup was given when it opened.
    // Calling SpinComplete as well would do it twice.
    box.action = {*Global::playerData, [] { UIManager::ClosePopup(PopupConst::StealPopup); }};  // ends the spin
    UIManager::ShowPopup(PopupConst::CommonSurePopup, box);
}

// There is nothing to dig. After lost replies that means that the hole is dug already, or that all three are.
void DigInVain(const Record<pb::STC_STEAL_DIG_MSG>& reply) {
    if (holes->empty()) return;  // the raid has ended since
    // An unset field reads as 0 in protobuf, so the hole asked for last is filled in.
    if (!reply->posid()) reply->set_posid(holes->back());
    // Holes may be listed twice after a retry, so only different ones count. With 2, 5, 7 all
    // three are dug and the raid is over. With 2, 5, 2 there are only two, and the next check
    // finds that hole 2 was asked for twice, so it is shown as dug.
    if (std::set(holes->begin(), holes->end()).size() >= kDigs) return EndRaid("raid_over_text");
    if (std::ranges::count(*holes, reply->posid()) > 1)
        return EventManager::Broadcast(EventIds::Event_Steal_Success, reply);  // without a find
    // Neither lost reply explains the error, so it is shown to the player and the raid ends.
    NetProxy::ResolveErrorCode(reply->errorcode());
    EndRaid("yichang_tips");
}

// The player may try again, but not for ever.
void DigFailed() {
    constexpr int kMost = 3;
    // The hole stays in the list, because the server may have dug it although no answer came. The
    // comparison is for equality so that the box opens once, at the third failure in a row, and
    // not again at a fourth.
    if (++*failedDigs == kMost) EndRaid("yichang_tips");
}

void ResStealCtrl(const Record<pb::STC_STEAL_DIG_MSG>& reply) {
    // The wait is closed before the error is looked at, since digging out of bounds has a meaning
    // of its own here and is not simply reported.
    CloseWait(reply);
    if (reply->errorcode() == pb::SPIN_DIG_OUT_OF_BOUNDS) return DigInVain(reply);
    if (!IsFine(reply)) {
        // The server has refused this dig, so the hole is still whole. Left in the list, it would
        // make a later try look like a repeated one.
        if (!holes->empty()) holes->pop_back();
        return;
    }
    *failedDigs = 0;
    // The third dig ends the raid, and only then are coins and activities taken over. Emptying the
    // list lets DigInVain ignore whatever comes in afterwards.
    if (reply->digid() == kDigs) {
        holes->clear();
        Global::playerData->UpdateSlotMachineActivityChange(LIST(reply, changedactivities));
        Global::playerData->UpdateCoin(reply->currentcoin());
        Global::playerData->UpdateActivityProgress(LIST(reply, changedactivities));
    }
    EventManager::Broadcast(EventIds::Event_Steal_Success, reply);
}

struct Listener : engine::Object {
    void ReqSlotMachineTimeOut() {
        ToastManager::ShowToastWithTextKey("spin_no_answer_text");
        // The spin is answered with false, just as after an error reply, so that listeners need no
        // separate case for silence.
        EventManager::Broadcast(EventIds::Event_Spin_Response, false);
    }
};

}  // namespace

void NetProxy::RegisterSlotMachineEvent() {
    static Listener listener;
    Register(ResSlotMachineStart);
    Register(ResSpinResume);
    Register(ResGetAttackList);
    Register(ResGetRevengeList);
    Register(ResAttackBuilding);
    Register(ResAttackResultAds);
    Register(ResQueryPlayerCivilizationData);
    Register(ResStealCtrl);
    EventManager::Listen(EventIds::NetEvent_Req_SlotMachine, engine::Call<&Listener::ReqSlotMachineTimeOut>(listener));
}

void NetProxy::ReqSlotMachineStart(int bet) {
    pb::CTS_SPIN_START_MSG request;
    request.set_bet(bet);
    const auto sayLost = [](Outcome outcome) {
        // Only a spin without an answer raises the event, which Listener turns into a toast and a
        // failed spin.
        if (outcome == Outcome::NoAnswer) EventManager::Broadcast(EventIds::NetEvent_Req_SlotMachine);
    };
    const Requests::Asker asker{*Global::playerData, sayLost};
    // If an earlier spin was given up but its reply may still come, this one takes over the wait
    // for it instead of sending a second request. The player is then not charged twice, and the
    // bet passed in goes unused.
    if (!Asked().AwaitAgain(NetManager::IdOf<pb::CTS_SPIN_START_MSG>(), asker)) return SendAndWait(request).Then(asker);
    // SendAndWait did not run on this path, so the waiting mask has to be shown separately.
    MaskManager::ShowNetWaiting(10, {}, TopicOf<pb::CTS_SPIN_START_MSG>());
}

void NetProxy::ReqAttackBuilding(int64_t playerId, engine::Callback<Outcome> onOutcome) {
    pb::CTS_ATTACK_MSG request;
    request.set_playerid(playerId);
    SendAndWait(request).Then(std::move(onOutcome));
}

void NetProxy::ReqAttackResultAds(int attackAdVersion, AdTicketUseType adTicketUseType) {
    pb::CTS_ADVERTISEMENT_ATTACK_MSG request;
    request.set_attackversion(attackAdVersion);
    request.set_watchtype(int(adTicketUseType));
    SendAndWait(request);
}

void NetProxy::ReqGetAttackList() {
    pb::CTS_QUERY_ATTACT_LIST_MSG request;
    request.set_costtype(1);
    Spend(request);
}

void NetProxy::ReqGetRevengeList() { SendAndWait(pb::CTS_QUERY_REVENGE_LIST_MSG()); }

void NetProxy::ReqQueryPlayerCivilizationData() {
    pb::CTS_QUERY_PLAYER_CIVILIZATION_MSG request;
    if (const auto& rival = Global::playerData->RichlingData) request.set_playerid(rival->playerid());
    // Without village data no StealPopup opens that could end the spin later, so a failure has to
    // end it here.
    SendAndWait(request).OnFailure(SpinComplete);
}

void NetProxy::ReqStealCtrl(int posId) {
    // The hole is noted before sending, because ResStealCtrl and DigInVain judge the reply by this
    // list.
    holes->push_back(posId);
    pb::CTS_STEAL_DIG_MSG request;
    request.set_posid(posId);
    // A dig that gets no proper answer is counted by DigFailed. A successful one sets the count
    // back to 0.
    SendAndWait(request, 10, EventIds::NetEvent_Req_StealDig).OnFailure(DigFailed);
}

void NetProxy::ReqSpinResume() { Send(pb::CTS_SPIN_INCREASE_MSG()); }

}  // namespace VX
