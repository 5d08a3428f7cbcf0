/*
 * Chooses one of three skeletons by the pet's type in the tables and loads it in the background.
 * The figure has its data before onLoaded is called, so the caller can start an animation there.
 */
#include "ui/players/PetFigure.h"

#include "core/ResourceManager.h"
#include "data/CfgData.h"
#include "data/tables/ActivityTables.h"

namespace VX {

void LoadPetFigure(engine::Skeleton& figure, int petId, engine::Callback<> onLoaded) {
    const auto kind = PetKind(CfgData::CfgPet->Row(petId).type());
    // A type that is neither Attack nor Protect gets the raid figure.
    const std::string name = kind == PetKind::Attack    ? "AttackElf"
                             : kind == PetKind::Protect ? "ProtectElf"
                                                        : "RaidElf";
    ResourceManager::LoadAssetAsyncOfPath<engine::SkeletonData>(
        "Assets/Res/Spine/" + name + ".asset",
        {figure, [&figure, onLoaded](std::shared_ptr<const engine::SkeletonData> data) {
             // After a failed load the figure stays as it was and onLoaded isn't called.
             if (!data) return;
             figure.SetData(data);
             onLoaded();
         }});
}

}  // namespace VX
