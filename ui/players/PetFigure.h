#pragma once
#include "engine/base/Callback.h"
#include "engine/motion/Skeleton.h"

namespace VX {

enum class PetKind { Raid = 1, Attack, Protect };

// Gives a pet its figure, which rests until it is told to play.
void LoadPetFigure(engine::Skeleton& figure, int petId, engine::Callback<> onLoaded);

}  // namespace VX
