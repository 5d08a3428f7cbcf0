/*
 * Owns the data of the player who is logged in, there from program start and replaced as a whole
 * by Reset, after which references into the old objects dangle.
 */
#include "data/Global.h"

namespace VX {

std::unique_ptr<PlayerData> Global::playerData = std::make_unique<PlayerData>();
std::unique_ptr<BetData> Global::betData = std::make_unique<BetData>();
std::unique_ptr<PlatformData> Global::platformData = std::make_unique<PlatformData>();
std::unique_ptr<QuestData> Global::questData = std::make_unique<QuestData>();

void Global::Reset() {
    playerData = std::make_unique<PlayerData>();
    betData = std::make_unique<BetData>();
    platformData = std::make_unique<PlatformData>();
    questData = std::make_unique<QuestData>();
}

}  // namespace VX
