/*
 * Each model of a building gets the same stage and shows itself only if that is its own.
 */
#include "game/village/CityBuildingItem.h"

namespace VX {

COMPONENT(CityBuildingItem);

void CityBuildingItem::Show(int star, bool isDamage) {
    mNode.node->SetActive(star == starLevel);
    mFullBuilding.node->SetActive(star == starLevel && !isDamage);
    mDamageBuilding.node->SetActive(star == starLevel && isDamage);
}

}  // namespace VX
