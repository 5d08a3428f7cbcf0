// The countdowns that the server gave, run down between its messages in the records that screens read.
#include <algorithm>

#include "core/AddUpTo.h"
#include "core/EventManager.h"
#include "data/IPlayerServices.h"
#include "data/PlayerData.h"
#include "data/events/OfferEvents.h"
#include "data/events/PetEvents.h"
#include "data/events/ShopEvents.h"

namespace VX {
namespace {

// Raising left to at least ms first keeps the result from falling below 0 and the subtraction from
// overflowing on a very negative number. Less(80, 50) is 80 - 50 = 30, and Less(30, 50) is 50 - 50
// = 0.
int64_t Less(int64_t left, int64_t ms) { return std::max(left, ms) - ms; }  // whatever the server's number is

// Runs a countdown above 0 down, no further than 0. True when it has run out by this.
template <class T>
bool CountDown(T* record, int64_t (T::*left)() const, void (T::*set)(int64_t), int64_t ms) {
    // A countdown already at 0 answers false, so its end is reported in a single tick and the
    // events that hang on it fire once, until the server sets a new time.
    if (!record || (record->*left)() <= 0) return false;
    const int64_t now = Less((record->*left)(), ms);
    (record->*set)(now);
    return now == 0;
}

constexpr int kActivityTimerCheck = 4, kSyncData = 0;  // who asks, for the server

}  // namespace

void PlayerData::Update() {
    // The first tick has no earlier one to measure from. Starting at the present makes it 0 ms
    // long instead of as long as the whole clock reading.
    if (_lastUpdateTime == 0) _lastUpdateTime = engine::Time::real;
    // The countdowns take whole milliseconds, so the rest is carried over. Two frames of 16.7 ms
    // give 16 with 0.7 kept, then 16.7 + 0.7 = 17.4, which is 17 with 0.4 kept.
    const double seconds = engine::Time::real - _lastUpdateTime, whole = seconds * 1000 + mCutOff;
    const Elapsed elapsed{float(seconds), int64_t(whole)};
    mCutOff = whole - double(elapsed.ms);
    ActivityTimeUpadte(elapsed);
    BuildingRewardTimerUpate(elapsed);
    SpinCDTimeUpdate(elapsed);
    PetDataTimeUpdate(elapsed);
    GiftTimeUpdate(elapsed);
    CarnivalTimeUpdate(elapsed);
    FriendAskCardTimeUpdate(elapsed);
    LotteryTimeUpdate(elapsed);
    MinerTimeUpdate(elapsed);
    RazurUpdateTime(elapsed);
    CardRecycleUpdateTime(elapsed);
    GetGoldHoleData(elapsed);
    GetUndineShop(elapsed);
    CountWaterBuff(elapsed);
    CountCrystalMineBuff(elapsed);
    CountMiaoSha(elapsed);
    CountUnionAskforCard(elapsed);
    CountUnionSpin(elapsed);
    _lastUpdateTime = engine::Time::real;
}

// An activity that ends is dropped, and the server is asked for the new list, at most every 5 s.
void PlayerData::ActivityTimeUpadte(Elapsed elapsed) {
    // The timer runs only while a request blocks the next one. After 5 s the block is lifted,
    // whether or not a reply has come.
    if (isActInfoRequesting && (cdTimer -= elapsed.seconds) <= 0) {
        cdTimer = activityUpdateCdTime;
        isActInfoRequesting = false;
    }
    // Runs from the end, so that a removal doesn't shift the activities still to be visited.
    for (int i = PlayerActivityList.Size() - 1; i >= 0; --i) {
        const auto activity = PlayerActivityList[i];
        const int64_t before = activity->leftsecond();
        activity->set_leftsecond(Less(before, elapsed.ms));
        if (activity->leftsecond() > 0) continue;
        PlayerActivityList.Remove(i);
        // An activity that had time left before this tick makes a request due even during the
        // block. One that arrived with 0 left does so only outside the block; otherwise a reply
        // that still lists it would lead to one request after another.
        isActInfoDue |= before > 0 || !isActInfoRequesting;  // no reply that lists what has ended asks for the next
    }
    // During the block isActInfoDue stays set, so an end that falls into it is asked about later
    // and not lost.
    if (!isActInfoDue || isActInfoRequesting) return;
    isActInfoDue = false;
    isActInfoRequesting = true;
    Services().ReqActivityInfo(kActivityTimerCheck);
}

void PlayerData::BuildingRewardTimerUpate(Elapsed elapsed) {
    auto* village = CivilizationData.get();
    // Without coin production neither the coin time nor the VIP coin countdown moves.
    if (!village || village->speedcoin() < 1) return;
    // Unlike the countdowns, this time grows, with maxcoindurationms as its limit.
    village->set_coindurationms(AddUpTo(village->maxcoindurationms(), village->coindurationms(), elapsed.ms));
    CountDown(village, &pb::Civilization::vipcoincdtimems, &pb::Civilization::set_vipcoincdtimems, elapsed.ms);
}

// Stands still from 0 on until the server sends the new spins.
void PlayerData::SpinCDTimeUpdate(Elapsed elapsed) {
    auto* village = CivilizationData.get();
    if (isSpinDataRequesting || !village || village->spincdtimems() <= 0 || village->spin() >= village->maxspin())
        return;
    // This may end below 0: 10 ms left and a tick of 16 ms give -6. Both the next line and the
    // guard above treat that as run out.
    village->set_spincdtimems(village->spincdtimems() - elapsed.ms);
    isSpinDataRequesting = village->spincdtimems() <= 0;
}

void PlayerData::PetDataTimeUpdate(Elapsed elapsed) {
    if (!playerPet) return;
    CountDown(playerPet.get(), &pb::PlayerPet::freefoodcdtime, &pb::PlayerPet::set_freefoodcdtime, elapsed.ms);
    // The event goes out in the one tick in which a pet's hunger countdown reaches 0, not for as
    // long as it stays hungry.
    for (const auto& pet : LIST(playerPet, pets))
        if (CountDown(pet.get(), &pb::Pet::hungercdtime, &pb::Pet::set_hungercdtime, elapsed.ms))
            EventManager::Broadcast(EventIds::Event_PetEnterHungry, pet);
}

void PlayerData::GiftTimeUpdate(Elapsed elapsed) {
    auto gifts = LIST(PlayerGift, gifts);
    for (int i = 0; i < gifts.Size();) {
        if (CountDown(gifts[i].get(), &pb::Gift::leftms, &pb::Gift::set_leftms, elapsed.ms)) {
            // The index stays where it is, because the next gift has moved into this place.
            gifts.Remove(i);
            EventManager::Broadcast(EventIds::RefreshGift);
        } else {
            ++i;
        }
    }
}

void PlayerData::CarnivalTimeUpdate(Elapsed elapsed) {
    const auto plan = RECORD(PlayerGift, carnivalplan);
    if (!CountDown(plan.get(), &pb::CarnivalPlan::leftms, &pb::CarnivalPlan::set_leftms, elapsed.ms)) return;
    // The plan goes before the event, so that a listener who reads PlayerGift no longer finds it.
    PlayerGift->clear_carnivalplan();
    EventManager::Broadcast(EventIds::RefreshCarnival);
}

void PlayerData::FriendAskCardTimeUpdate(Elapsed elapsed) {
    const auto runsOut = [elapsed](pb::AskCard* ask) {
        return CountDown(ask, &pb::AskCard::leftms, &pb::AskCard::set_leftms, elapsed.ms);
    };
    // The player's own request is dropped as a whole, while a friend's is cleared inside the
    // friend's info below.
    if (runsOut(MyAskCard.get())) MyAskCard = nullptr;
    if (!playerFriends) return;
    for (auto& each : *playerFriends->mutable_friends()) {
        // In protobuf the mutable_ accessors create what is missing. Without these checks each
        // friend would gain an empty info and an empty card request.
        if (!each.has_info() || !each.info().has_askcard()) continue;
        auto& info = *each.mutable_info();
        if (runsOut(info.mutable_askcard())) info.clear_askcard();
    }
}

void PlayerData::LotteryTimeUpdate(Elapsed elapsed) {
    // Nothing has to happen at 0, so Less is enough here.
    if (isLogin && ShopLotto) ShopLotto->set_cdtime(Less(ShopLotto->cdtime(), elapsed.ms));
}

void PlayerData::MinerTimeUpdate(Elapsed elapsed) {
    // This copy of the coin time grows whatever speedcoin is, while the one in the village record
    // stands still below a speedcoin of 1.
    if (isLogin) CoinDurationMs = AddUpTo(MaxCoinDurationMs, CoinDurationMs, elapsed.ms);
}

void PlayerData::RazurUpdateTime(Elapsed elapsed) {
    if (!isLogin || !CountDown(MyRazur.get(), &pb::Razur::lefttime, &pb::Razur::set_lefttime, elapsed.ms)) return;
    // The flag is cleared before the event, so that listeners already read the new state.
    RazurReaBool = false;
    EventManager::Broadcast(EventIds::RefreshRazurRed);
}

void PlayerData::CardRecycleUpdateTime(Elapsed elapsed) {
    if (!isLogin) return;
    for (const auto& box : CardRecycles)
        CountDown(box.get(), &pb::CardRecycle::cdtime, &pb::CardRecycle::set_cdtime, elapsed.ms);
}

void PlayerData::GetGoldHoleData(Elapsed elapsed) {
    // Time adds up only after the login, since the check of isLogin comes first and skips the
    // addition. The query goes out in the first tick that passes 60 s, and what lies beyond is
    // dropped.
    if (!isLogin || (GoldHoleCountTime += elapsed.seconds) <= GoldHoleIntervalTime) return;
    GoldHoleCountTime = 0;
    Services().ReqPlayerMineQuery(kSyncData);
}

void PlayerData::GetUndineShop(Elapsed elapsed) {
    if (CountDown(UndineShop.get(), &pb::UndineShop::leftms, &pb::UndineShop::set_leftms, elapsed.ms))
        EventManager::Broadcast(EventIds::RefreshUndineShop);
}

void PlayerData::CountWaterBuff(Elapsed elapsed) {
    // A missing village, mine or buff is meant to end as a null record, which CountDown passes
    // over.
    const auto mine = RECORD(RECORD(CivilizationData, playermine), holywathermine);
    CountDown(RECORD(mine, minebuff).get(), &pb::MineBuff::leftms, &pb::MineBuff::set_leftms, elapsed.ms);
}

void PlayerData::CountCrystalMineBuff(Elapsed elapsed) {
    const auto mine = RECORD(RECORD(CivilizationData, playermine), crystalmine);
    CountDown(RECORD(mine, minebuff).get(), &pb::MineBuff::leftms, &pb::MineBuff::set_leftms, elapsed.ms);
}

void PlayerData::CountMiaoSha(Elapsed elapsed) {
    // The record stays in place with 0 left; the event alone tells that the offer is over.
    if (CountDown(MiaoSha.get(), &pb::MiaoSha::leftms, &pb::MiaoSha::set_leftms, elapsed.ms))
        EventManager::Broadcast(EventIds::RefreshGlobalGift);
}

void PlayerData::CountUnionAskforCard(Elapsed elapsed) {
    // JoinUnion is null without a union, and then nothing runs.
    CountDown(JoinUnion.get(), &pb::Guild::askguildcardcdtime, &pb::Guild::set_askguildcardcdtime, elapsed.ms);
}

void PlayerData::CountUnionSpin(Elapsed elapsed) {
    CountDown(JoinUnion.get(), &pb::Guild::askguildspincdtime, &pb::Guild::set_askguildspincdtime, elapsed.ms);
}

}  // namespace VX
