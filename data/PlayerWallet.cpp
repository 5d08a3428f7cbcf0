/*
 * Spreads balance changes from the server over the player's wallets. Each message carries the new
 * total, not a difference, so it replaces the old value. UpdateItem picks the wallet by type, and
 * spins also refresh the bet list.
 */
#include "core/EventManager.h"
#include "data/Global.h"
#include "data/PlayerData.h"
#include "data/events/OfferEvents.h"
#include "engine/program/Log.h"

namespace VX {

void PlayerData::UpdateItem(const Record<pb::STC_BELONGINGS_CHANGE_MSG>& msg) {
    const int64_t value = msg->currentvalue();
    // Coins and diamonds keep all 64 bits; the others must fit into 32, as higher bits are cut
    // off.
    const auto low = int32_t(value);  // what these wallets hold
    switch (msg->type()) {
        case pb::BELONG_GOLD_COIN:
            return UpdateCoin(value);
        case pb::BELONG_DIAMOND:
            return UpdateDiamond(value);
        case pb::BELONG_SPINS:
            return UpdateSpins(low);
        case pb::BELONG_STAR:
            return UpdateStar(low);
        case pb::BELONG_PET_EXP:
            return UpdatePetExpData(low);
        case pb::BELONG_CUP:
            return UpdateCup(low);
        case pb::BELONG_PET_FOOD:
            return UpdatePetBigFood(low);
        case pb::BELONG_PET_FREE_FOOD:
            return UpdatePetFreeFood(low);
        case pb::BELONG_AD_CARD:
            return UpdateAdCard(low);
        case pb::BELONG_TRAVEL_CARD:
            return UpdateTravelCard(low);
        case pb::BELONG_RAZUR_CARD:
            UpdateRazurCard(low);
            // Sent after the new number is stored, so listeners can read it.
            return EventManager::Broadcast(EventIds::RefreshRazurCardNum);
        default:
            break;
    }
    const std::string name = pb::BelongingsEnum_Name(msg->type());
    // Protobuf gives an empty name for a number outside the enum, so the bare number is logged
    // then.
    engine::Log::Error("错误：物品类型 {0} 没有解析，请立即修改", name.empty() ? std::to_string(msg->type()) : name);
}

void PlayerData::UpdateSpins(int value) {
    // Spins are kept in the village record; without one the bet list is left alone too.
    if (!CivilizationData) return;
    CivilizationData->set_spin(value);
    Global::betData->UpdateBetList(value);
}

void PlayerData::UpdateBag(const Record<pb::Bag>& bag) {
    if (bag) Bag = bag;
}

void PlayerData::UpdateLastSpinResult(const Record<pb::SpinResult>& result) {
    // The result is read without a test, so it must not be null.
    ResultBet = result->bet();
    LastSlotResult = result;
}

}  // namespace VX
