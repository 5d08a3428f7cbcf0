/*
 * Updates and reads the pet record; the setters do nothing while playerPet is null, so values that
 * come before it are dropped.
 */
#include "data/PlayerData.h"
#include "data/WithId.h"

namespace VX {

void PlayerData::UpdatePet(const Record<pb::Pet>& pet) {
    if (pet) LIST(playerPet, pets).ReplaceById(*pet);
}

void PlayerData::UpdatePetSelected(int petId) {
    if (playerPet) playerPet->set_selectpetid(petId);
}

Record<pb::Pet> PlayerData::GetSelectedPet() const {
    // Null when there is no pet record or no pet in the list has the selected id.
    return playerPet ? LIST(playerPet, pets).Find(WithId(playerPet->selectpetid())) : nullptr;
}

void PlayerData::UpdatePetExpData(int value) {
    if (playerPet) playerPet->set_petexp(value);
}

void PlayerData::UpdatePetBigFood(int value) {
    if (playerPet) playerPet->set_bigfoodcount(value);
}

void PlayerData::UpdatePetFreeFood(int value) {
    if (playerPet) playerPet->set_freefoodcount(value);
}

}  // namespace VX
