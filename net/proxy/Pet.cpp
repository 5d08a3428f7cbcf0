/*
 * Sends the player's pet requests and takes in what the server says about pets. Each handler
 * checks the message first, then writes to Global::playerData and broadcasts last, so that
 * listeners find the new state already stored. Unlocking, selecting, feeding and upgrading are
 * answers to requests made here, while eggs come as a push. RegisterPetEvent has to run before any
 * of these messages can be handled.
 */
#include "core/EventManager.h"
#include "data/events/PetEvents.h"
#include "engine/program/Log.h"
#include "net/Request.h"
#include "protocol/MessageText.h"

namespace VX {
namespace {

void ResPetUnlock(const Record<pb::STC_PET_UNLOCK_MSG>& reply) {
    if (!EndsWait(reply)) return;
    engine::Log::Info("{}", MessageText(reply->pet()));
    const auto pet = RECORD(reply, pet);
    Global::playerData->UpdatePet(pet);
    Global::playerData->UpdatePetSelected(reply->selectpetid());
    // A reply without a pet gives null here, so the unlocking is not announced. The selection is
    // stored and announced in any case.
    if (pet) EventManager::Broadcast(EventIds::Event_Pet_Unlock, pet);
    EventManager::Broadcast(EventIds::Event_Pet_Selected_Change, reply->selectpetid());
}

void ResPetSelect(const Record<pb::STC_PET_SELECT_MSG>& reply) {
    if (!EndsWait(reply)) return;
    Global::playerData->UpdatePetSelected(reply->selectpetid());
    EventManager::Broadcast(EventIds::Event_Pet_Selected_Change, reply->selectpetid());
}

void ResFeedPetFood(const Record<pb::STC_PET_FEED_MSG>& reply) {
    if (!EndsWait(reply)) return;
    engine::Log::Info("ResFeedPetFood{}", MessageText(*reply));
    // Without a playerpet in the reply the stored data stay as they are, but listeners still get
    // the whole reply.
    if (reply->has_playerpet()) Global::playerData->UpdatePlayerPetData(RECORD(reply, playerpet));
    EventManager::Broadcast(EventIds::Event_Pet_Feed_Update, reply);
}

void ResFeedPetExp(const Record<pb::STC_PET_UPGRADE_MSG>& reply) {
    if (!EndsWait(reply)) return;
    const auto pet = RECORD(reply, pet);
    Global::playerData->UpdatePet(pet);
    // The experience is stored before the upgrade is announced, so a listener reads the pet and
    // what is left to spend on it from the same reply.
    Global::playerData->UpdatePetExpData(reply->curpetexp());
    if (pet) EventManager::Broadcast(EventIds::Event_Pet_Upgrade, pet);
}

void OnEggNotify(const Record<pb::STC_PET_EGG_NOTIFY_MSG>& push) {
    // A push without a pet is dropped as a whole, which is why the broadcast below needs no check
    // of its own.
    if (!IsFine(push) || !push->has_pet()) return;
    Global::playerData->UpdatePet(RECORD(push, pet));
    EventManager::Broadcast(EventIds::Event_Pet_Egg_Notify, RECORD(push, pet));
}

}  // namespace

void NetProxy::RegisterPetEvent() {
    Register(ResPetUnlock);
    Register(ResPetSelect);
    Register(ResFeedPetFood);
    Register(ResFeedPetExp);
    Register(OnEggNotify);
}

void NetProxy::ReqPetUnlock(int petId) {
    pb::CTS_PET_UNLOCK_MSG request;
    request.set_petid(petId);
    SendAndWait(request);
}

void NetProxy::ReqPetSelect(int petId) {
    pb::CTS_PET_SELECT_MSG request;
    request.set_petid(petId);
    SendAndWait(request);
}

void NetProxy::ReqFeedPetFood(int petId, PetFoodType foodType) {
    pb::CTS_PET_FEED_MSG request;
    request.set_petid(petId);
    request.set_foodtype(int(foodType));
    Spend(request);
}

void NetProxy::ReqFeedPetExp(int petId) {
    pb::CTS_PET_UPGRADE_MSG request;
    request.set_petid(petId);
    Spend(request);
}

}  // namespace VX
