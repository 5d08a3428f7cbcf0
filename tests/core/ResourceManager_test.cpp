/*
 * Checks that assets asked for by name reach their callbacks, either inside the call from the
 * cache or after a frame of loading, and that failures end up in the log instead of in the caller.
 * The fixture collects logged errors in a string, starts the manager and then loads the manifest
 * through which names become paths. The tests request assets, run a frame by hand and compare the
 * string that the callbacks have written. The last test needs none of this and checks resource
 * names built from table rows.
 */
#include "core/ResourceManager.h"

#include <gtest/gtest.h>
#include <unistd.h>

#include "core/ResNameFix.h"
#include "data/tables/TextTables.h"
#include "engine/assets/Content.h"
#include "engine/program/Application.h"
#include "engine/program/File.h"
#include "engine/program/Log.h"
#include "engine/scene/Frame.h"

using namespace VX;
using engine::Sprite;
using engine::Texture;

namespace {

class ResourceManagerTest : public testing::Test {
protected:
    void SetUp() override {
        engine::Log::sink = [this](auto level, auto& text) {
            if (level == engine::Log::kError) errors += text + "\n";
        };
        Start(AssetsLoadType::Addressable);
    }
    void TearDown() override {
        ResourceManager::ClearCaches();
        // The sink captures this fixture, so it has to be taken out before the fixture is gone.
        engine::Log::sink = nullptr;
    }
    void Start(AssetsLoadType type, bool useCache = true) {
        ResourceManager::Initialize(type, useCache);
        bool loaded = false;
        ResourcesConfigManager::InitializeAsync({owner, [&](bool success) { loaded = success; }});
        // The addressable start answers only once a frame has run, while the built-in one has
        // answered inside the call. Either way the answer must come before this method returns,
        // since the callback writes to a local variable.
        if (type == AssetsLoadType::Addressable) engine::Frame::Run(0.01);
        ASSERT_TRUE(loaded);
    }
    // Makes a callback that appends the name of the asset and a space, or "null " for a missing
    // one, so that one comparison checks the number, order and success of the answers.
    template <class T>
    ResourceManager::CallBack<T> Note() {
        return {owner, [this](auto asset) { arrived += (asset ? asset->name : "null") + " "; }};
    }

    engine::Object owner;
    // Both strings grow through a test, so later checks also see the earlier entries unless the
    // test clears them.
    std::string arrived, errors;
};

TEST_F(ResourceManagerTest, ACachedAssetComesInsideTheCallAndOfItsKindOnly) {
    ResourceManager::LoadAssetAsync<Sprite>("head_icon_1", Note<Sprite>());
    // This second request is made while the first is still loading. One frame answers both, and
    // the cache ends up with a single record.
    ResourceManager::LoadAssetAsync<Sprite>("head_icon_1", Note<Sprite>());
    EXPECT_EQ(arrived, "");
    engine::Frame::Run(0.01);
    EXPECT_EQ(arrived, "head_icon_1 head_icon_1 ");
    auto& cache = ResourceManager::GetLoadAssetsController()->GetLoadAssets();
    EXPECT_EQ(cache.size(), 1u);

    // The name is cached as a Sprite, so asking for a Texture gives null at once, and the cached
    // record stays as it was.
    ResourceManager::LoadAssetAsync<Texture>("head_icon_1", Note<Texture>());
    EXPECT_EQ(arrived, "head_icon_1 head_icon_1 null ");
    EXPECT_EQ(cache.begin()->second->refCount, 2);  // the slower load kept a record of its own
    EXPECT_EQ(cache.begin()->second->GetAssest<Sprite>()->size, (engine::Vector2{128, 128}));

    // With the Sprite record gone the same name can load as a Texture, which takes a frame again.
    ResourceManager::ClearCaches();
    ResourceManager::LoadAssetAsync<Texture>("head_icon_1", Note<Texture>());
    engine::Frame::Run(0.01);
    EXPECT_EQ(arrived, "head_icon_1 head_icon_1 null head_icon_1 ");
}

TEST_F(ResourceManagerTest, SeveralNamesCallBackOnceForEach) {
    // Loaded ahead without a callback, so that one name of the list below is already in the cache.
    ResourceManager::LoadAssetAsync<Sprite>("head_icon_2");
    engine::Frame::Run(0.01);
    ResourceManager::LoadAssetsAsync<Sprite>({"head_icon_1", "../head_icon_1", "head_icon_2"}, Note<Sprite>());
    // The cached name answers first although it is last in the list. The callback runs once for
    // each name, not once for the whole list, and the unknown name still gets its null.
    EXPECT_EQ(arrived, "head_icon_2 ");
    engine::Frame::Run(0.01);
    EXPECT_EQ(arrived, "head_icon_2 head_icon_1 null ");
    // The messages are matched byte for byte, including their spelling and the full-width colon.
    EXPECT_NE(errors.find("RecourcesConfigManager can't find ->../head_icon_1<-"), std::string::npos);
    EXPECT_NE(errors.find("Addrtessable load Asset Async failed：details->Assets/Code_A/AddressableResources/error "
                          "assetName: ../head_icon_1.."),
              std::string::npos);
}

TEST_F(ResourceManagerTest, FailingCallbacksAreLoggedAndTheAssetStays) {
    const auto fail = [](auto) { throw std::runtime_error("broken"); };
    ResourceManager::LoadAssetAsync<Sprite>("head_icon_1", {owner, fail});
    engine::Frame::Run(0.01);
    EXPECT_EQ(errors, "Addrtessable load Asset Async call back exception：details->broken\n");
    // The asset survived the exception of the first callback, so this one runs inside the call,
    // without a frame. The search text begins with a line break because the first message ends in
    // the same words and would match without it.
    ResourceManager::LoadAssetAsync<Sprite>("head_icon_1", {owner, fail});
    EXPECT_NE(errors.find("\ncall back exception：details->broken\n"), std::string::npos);
}

TEST_F(ResourceManagerTest, BuiltInResourcesLoadByTheSameNames) {
    // SetUp has already started the addressable way; this starts the manager over with the other
    // source and no cache.
    Start(AssetsLoadType::Resources, false);
    for (int i = 0; i < 2; ++i) {  // without a cache each comes later
        arrived.clear();
        ResourceManager::LoadAssetAsync<Sprite>("head_icon_1", Note<Sprite>());
        EXPECT_EQ(arrived, "");
        engine::Frame::Run(0.01);
        EXPECT_EQ(arrived, "head_icon_1 ");
    }
    EXPECT_EQ(errors, "");
}

TEST_F(ResourceManagerTest, ABrokenManifestLeavesTheEarlierOne) {
    // The process number keeps test runs that go on at the same time out of each other's folder.
    const std::filesystem::path folder = testing::TempDir() + "vx-manifest-" + std::to_string(getpid());
    // The second line has no tab, so the row has one cell where the header names two.
    engine::File::Write(folder / "broken.txt", "Name\tPath\nrow without a path");
    engine::File::Write(folder / "catalogue.json", R"({"files": [{"path": "broken.txt", "kind": "text", "list": false,
        "size": 27, "hash": ")" + std::string(64, '0') +
                                                       R"(", "labels": [], "assets": {"ResourcesManifest":
        "Assets/Code_A/AddressableResources/ResourcesManifest/ResourcesManifest.txt"}}]})");
    engine::Content::Open(folder);
    std::string answers;
    ResourcesConfigManager::InitializeAsync({owner, [&](bool success) { answers += success ? "held " : "none "; }});
    engine::Frame::Run(0.01);
    // The opened content is shared by the whole program, so the game's own is put back before the
    // folder is deleted and before later tests load anything.
    engine::Content::Open(engine::Application::DataPath());
    std::filesystem::remove_all(folder);
    // The start still reports success, because the manifest read in SetUp remains in use; the bad
    // row shows only in the log.
    EXPECT_EQ(answers, "held ");
    EXPECT_NE(errors.find("the row has too few cells"), std::string::npos);
    EXPECT_EQ(ResourcesConfigManager::GetResourcePath("head_icon_1"), "Pictures/head_icon_1.png");
}

// The request gives the whole asset path instead of a name to look up. The name that arrives is
// the file name without folder and extension.
TEST_F(ResourceManagerTest, KeysOfTheStartNeedNoManifest) {
    ResourceManager::LoadAssetAsyncOfPath<engine::DataAsset>(
        "Assets/Code_A/AddressableResources/InitData/Configs/CfgLoadingLang.asset", Note<engine::DataAsset>());
    engine::Frame::Run(0.01);
    EXPECT_EQ(arrived, "CfgLoadingLang ");
}

TEST(ResNameFixTest, NamesFollowTheRows) {
    // A stand-alone row with just the getters that the name functions call. The null pointer has
    // the type of the row because a plain nullptr would not tell a template which row type is
    // meant.
    const struct {
        int id() const { return 23; }
        int color() const { return 4; }
        std::string icon() const { return "sea"; }
        std::string mapSeamRes() const { return "seam"; }
        std::string resName() const { return "ships"; }
    } row, *none = nullptr;
    EXPECT_EQ(ResNameFix::GetMapSeamIcon(&row), "seam_Re_2");
    EXPECT_EQ(ResNameFix::GetMapSeamIcon(none), "");
    EXPECT_EQ(ResNameFix::GetMapPhoto(&row), "sea_Re_Zone");
    EXPECT_EQ(ResNameFix::GetCardGroupRibbon(&row), "group_ribbon_4");
    EXPECT_EQ(ResNameFix::GetCardGroupSetImageBg(&row), "set_image_bg_Re_ships");
}

}  // namespace
