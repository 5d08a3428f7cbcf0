/*
 * Drives PreloadManager on the test canvas and judges it by what the load controller holds
 * afterwards. One test samples the number of loaded assets as it grows, the other asks whether the
 * callback came only after its pictures were there. Loading goes on while the test's clock runs.
 */
#include "ui/screens/PreloadManager.h"

#include "data/CfgData.h"
#include "data/Global.h"
#include "data/tables/VillageTables.h"
#include "engine/assets/Content.h"
#include "tests/UiWorld.h"

namespace VX {
namespace {

class PreloadManagerTest : public UiWorld {
protected:
    ~PreloadManagerTest() override { Global::Reset(); }
    static size_t Loaded() { return ResourceManager::GetLoadAssetsController()->GetLoadAssets().size(); }
    // Assets are held under their load path, so the plain name is turned into one first.
    static bool IsLoaded(const char* name) {
        return ResourceManager::GetLoadAssetsController()->GetLoadAssets().contains(
            ResourcesConfigManager::GetLoadPath(ResourceManager::LoadType(), name));
    }
};

TEST_F(PreloadManagerTest, SharedPicturesLoadAFewAtATime) {
    const auto& content = engine::Content::InUse();
    const size_t before = Loaded(),
                 all = content.Labelled("preload_sprite").size() + content.Labelled("preload_texture").size();
    PreloadManager::StartPreload();
    std::vector<size_t> steps;
    // Notes each growth of the count, starting from what was loaded before, and stops once both
    // labels are in.
    RunUntil([&, last = before]() mutable {
        if (Loaded() != last) steps.push_back(Loaded() - last);
        last = Loaded();
        return last == before + all;
    });
    ASSERT_EQ(Loaded(), before + all);
    EXPECT_EQ(steps.at(0), 10u);
    EXPECT_EQ(std::ranges::max(steps), 11u);
}

TEST_F(PreloadManagerTest, TheTowerOpensWhenItsTopFloorsHaveLoaded) {
    const auto tower = NewRecord<pb::PlayerPata>();
    // Row 4 is thus the highest floor that the callback can look up.
    for (int id : {1, 2, 3, 4, 999}) tower->add_layers()->set_id(id);  // the last one isn't in the tables
    Global::playerData->InitChallengeTowerData(tower);
    int calls = 0;
    PreloadManager::PreloadTowerRes({*canvas, [&] {
                                         ++calls;
                                         const CfgPataItem& top = CfgData::CfgPata->Row(4);
                                         EXPECT_TRUE(IsLoaded(top.layerIcon3().c_str()) &&
                                                     IsLoaded(top.layerBg().c_str()));
                                     }});
    // Nothing may be called within PreloadTowerRes itself.
    EXPECT_EQ(calls, 0);
    Run(0.2);
    EXPECT_EQ(calls, 1);
}

}  // namespace
}  // namespace VX
