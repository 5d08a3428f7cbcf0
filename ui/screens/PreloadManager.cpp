/*
 * Asks for pictures ahead of need in two ways. The general preload is a routine on CoroutineRunner
 * that takes labelled sprites first and textures after them, spread over frames. The tower preload
 * asks for its textures in one go and reports when the last has answered. Both count outstanding
 * answers in a shared integer that the callbacks keep alive.
 */
#include "ui/screens/PreloadManager.h"

#include "core/CoroutineRunner.h"
#include "core/ResourceManager.h"
#include "data/CfgData.h"
#include "data/Global.h"
#include "data/tables/VillageTables.h"
#include "engine/assets/Assets.h"

namespace VX {
namespace {

using engine::Routine;

// A few in each frame. `waiting` counts those that have not come yet.
template <class Picture>
Routine LoadLabelled(const engine::Object& self, std::string label, std::shared_ptr<int> waiting) {
    constexpr int kInOneFrame = 10;
    const auto keys = engine::Assets::Locate(label);
    co_await keys.Wait();
    // A failed lookup leaves the count as it was, so Preload, which starts it at 0, isn't held up.
    if (!keys.Succeeded()) co_return;
    *waiting = int(keys.Result().size());
    int asked = 0;
    for (const std::string& key : keys.Result()) {
        if (++asked > kInOneFrame) {
            asked = 0;
            co_await engine::Frames(1);
        }
        ResourceManager::LoadAssetAsyncOfPath<Picture>(key, {self, [waiting](auto) { --*waiting; }});
    }
}

Routine Preload(const engine::Object& self) {
    co_await engine::Seconds(1);
    const auto waiting = std::make_shared<int>(0);
    co_await LoadLabelled<engine::Sprite>(self, "preload_sprite", waiting);
    // LoadLabelled ends when the last request is out, not when the pictures are in, so the
    // sprites' answers are awaited here before textures are asked for.
    co_await engine::Until([waiting] { return *waiting <= 0; });
    co_await LoadLabelled<engine::Texture>(self, "preload_texture", waiting);
}

}  // namespace

void PreloadManager::StartPreload() {
    CoroutineRunner& runner = CoroutineRunner::instance();
    runner.StartRoutine(Preload(runner));
}

void PreloadManager::PreloadTowerRes(engine::Callback<> onLoaded) {
    constexpr size_t kFloors = 5;
    const auto floors = Global::playerData->GetChallengeTowerArray();
    std::vector<std::string> names;
    // Walks back from the last floor. Of 8 floors it takes i = 8 to 4, of 3 floors i = 3 to 1. The
    // sum avoids size() - kFloors, which would wrap round below five floors.
    for (size_t i = floors.size(); i > 0 && i + kFloors > floors.size(); --i) {
        const CfgPataItem* floor = CfgData::CfgPata->Get(floors[i - 1]->id());
        if (!floor) continue;
        names.insert(names.end(), {floor->layerIcon1(), floor->layerIcon2(), floor->layerIcon3(), floor->layerBg()});
    }
    // Without names no answer would come to count down, so the caller is told here.
    if (names.empty()) return onLoaded();
    const auto waiting = std::make_shared<size_t>(names.size());
    ResourceManager::LoadAssetsAsync<engine::Texture>(names, {engine::Process(), [waiting, onLoaded](auto) {
                                                                  if (--*waiting == 0) onLoaded();
                                                              }});
}

}  // namespace VX
