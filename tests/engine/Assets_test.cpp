/*
 * Builds a small project in a temporary folder, runs the real tools on it, opens their output as
 * Content and loads assets from it by key. Loads and downloads finish during Frame::Run, so the
 * helpers Load and Wait turn frames until a result is there. For updates a changed copy of the
 * project is published to a folder that plays the server. The steps then go in order:
 * CheckForUpdate, Download, Update, with the pieces kept under persistentPath by the hash of their
 * content.
 */
#include "engine/assets/Assets.h"

#include <gtest/gtest.h>
#include <unistd.h>

#include <cstdlib>
#include <fstream>
#include <nlohmann/json.hpp>

#include "data/tables/PresentationTables.h"
#include "engine/assets/Content.h"
#include "engine/program/Application.h"
#include "engine/program/File.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Scene.h"

using namespace engine;

namespace {

// Keys are not paths in the project: Pictures/coin.png under this root comes from the entry coin
// in pictures/items.json.
const std::string kRoot = "Assets/Code_A/AddressableResources/";

// A small project, whose pictures and catalogue the real tools make.
struct Project {
    std::filesystem::path folder;

    void Write(const std::string& asset, const std::string& text) const {
        const bool made = asset.starts_with("sounds/");  // of notes, by another tool
        File::Write(folder / (made ? "out" : "assets") / asset, text);
    }
    // Runs the project's own copies of the tools and returns what they wrote to stderr, empty when
    // all went well. If a site is given, the catalogue tool also publishes the content there.
    std::string List(const std::filesystem::path& site = {}) const {  // what the tools complain of
        const std::string said = folder / "said", tools = folder / "tools", out = folder / "out";
        // The && keeps the catalogue from being made after pictures has failed, and the brackets
        // added below send the complaints of both into one file.
        const std::string steps =
            tools + "/pictures " + out + " && " + tools + "/catalogue " + out + " " + site.string();
        const int failure = std::system(("(" + steps + ") 2>" + said).c_str());
        // A tool must fail exactly when it complains: a silent failure or a mere warning breaks
        // the test.
        EXPECT_EQ(failure != 0, !File::Read(said).empty());
        return File::Read(said);
    }
    void Open() const {
        ASSERT_EQ(List(), "");
        Content::Open(folder / "out");
    }
};

class AssetsTest : public testing::Test {
protected:
    void SetUp() override {
        std::filesystem::remove_all(folder);
        std::filesystem::create_directories(project.folder / "tools");
        std::filesystem::create_directories(project.folder / "out");
        // Copied from the working directory, so the tests must be started where tools lies.
        for (const std::string tool : {"tools/catalogue", "tools/pictures", "tools/lists.py"})
            std::filesystem::copy(tool, project.folder / tool);
        const std::filesystem::path icons = project.folder / "build/npm/node_modules/@iconify-json/fluent-emoji";
        File::Write(icons / "package.json", "{}");
        File::Write(icons / "icons.json", R"({"icons": {"high-voltage": {"body": "<path d='M9 0 V9'/>"}}})");
        // The label stands for what the named file holds, so Locate("ahead") answers with the keys
        // of both pictures, coin and spin.
        project.Write("labels.json", R"({"ahead": ["pictures/items.json"]})");
        project.Write("pictures/palette.svg", "");
        // The name of the file is the tag that recipes use, here disc.
        project.Write("pictures/shapes/disc.svg", "<circle r='40' cx='40' cy='40' fill='{fill:#fc2}'/>");
        project.Write("pictures/items.json", R"({"coin": {"size": [96, 90], "draw": "<disc/>"},
                                                 "spin": {"size": [64, 64], "icon": "high-voltage"}})");
        project.Write("tables/CfgItem.json", R"({"_Items": []})");
        project.Write("screens/start/LoadingWindow.json", R"({"Bar": "Image"})");
        project.Write("skeletons/boxes.json", R"({"coin": {"animations": {"Idle2": 2.5}}})");
        project.Open();
    }
    void TearDown() override {
        Application::persistentPath.clear();
        // The open content is shared by the process, so the program's own has to be back before
        // this folder is removed.
        Content::Open(Application::DataPath());
        Scene::Clear();
        std::filesystem::remove_all(folder);
    }

    // Also checks the timing: a load is never done at once, and one frame later it is, whether it
    // holds a result or an error.
    template <class T>
    static auto Load(const std::string& path) {
        const auto load = Assets::Load<T>(kRoot + path);
        EXPECT_FALSE(load.Done());
        Frame::Run(0.01);
        EXPECT_TRUE(load.Done());
        return load;
    }
    // Gives up after 100 frames and returns the pending as it is, so a caller must still check the
    // outcome.
    static Pending<bool> Wait(Pending<bool> pending) {
        for (int i = 0; i < 100 && !pending.Done(); ++i) Frame::Run(0.01);
        return pending;
    }

    const std::filesystem::path folder = testing::TempDir() + "vx-assets-" + std::to_string(getpid());
    const Project project{folder / "client"};
};

TEST_F(AssetsTest, LoadByKeyGivesTheAssetOrTheReason) {
    EXPECT_EQ(Load<Sprite>("Pictures/coin.png").Result()->size, (Vector2{96, 90}));
    EXPECT_EQ(Load<DataAsset>("Configs/CfgItem.asset").Result()->text, R"({"_Items": []})");
    EXPECT_EQ(Load<AudioClip>("Pictures/coin.png").Error(), "is a picture, not a sound");
    // Keys are compared as text: a path that would lead to the same picture on a disk is not
    // found.
    EXPECT_EQ(Load<Sprite>("Pictures/../Pictures/coin.png").Error(), "not in the catalogue");
    EXPECT_EQ(Load<ObjectTemplate>("InitData/Prefabs/LoadingWindow.prefab").Result()->name, "LoadingWindow");
    // Skeletons lie outside kRoot, so the helper Load can't reach them and the full key is given.
    const auto box = Assets::Load<SkeletonData>("Assets/Res/Spine/coin.asset");
    const auto labelled = Assets::Locate("ahead");
    Frame::Run(0.01);
    EXPECT_EQ(box.Result()->animations.at("Idle2")->length, 2.5f);
    EXPECT_EQ(labelled.Result(), (std::vector<std::string>{kRoot + "Pictures/coin.png", kRoot + "Pictures/spin.png"}));
}

TEST_F(AssetsTest, TwoAssetsOfOneNameFailTheBuild) {
    // Names must be unique across kinds, so a sound may not share the name of a picture.
    project.Write("sounds/game.json", R"({"coin": {"length": 0.5}})");
    EXPECT_EQ(project.List(),
              "tools/catalogue: two assets are named coin: in pictures/items.json and in sounds/game.json\n");
    // JSON parsers commonly let the last of two equal keys win in silence, so the tool has to look
    // for them itself.
    project.Write("sounds/game.json", R"({"click": 0.5, "click": 0.6})");
    EXPECT_EQ(project.List(), "tools/catalogue: sounds/game.json: click is written twice\n");
    // The double click is still in the sounds, but only the table is reported: the first complaint
    // ends the run.
    project.Write("tables/CfgItem.json", R"({"_Items": [{"_Id": 7}, {"_Id": 8}, {"_Id": 7}]})");
    EXPECT_EQ(project.List(), "tools/catalogue: CfgItem.json has two rows 7\n");
}

TEST_F(AssetsTest, APictureThatCannotBeDrawnFailsTheBuild) {
    const std::pair<std::string, std::string> cases[] = {
        {R"({"icon": "high-voltage"})", "it needs a \"size\", as [200, 80]"},
        {R"({"size": [9, 9]})", "it has no recipe"},
        {R"({"size": [9, 9], "icon": "nonsense"})", "there is no icon nonsense"},
        {R"({"size": [9, 9], "draw": "<disk/>"})", "there is no shape disk"},
        {R"({"size": [9, 9], "draw": "<picture name='coins'/>"})", "there is no picture coins"},
        {R"({"size": [9, 9], "draw": "<disc fill='grean'/>"})",
         "there is no colour grean: write #ffc229, or url(#gold) as palette.svg has it"},
    };
    for (const auto& [recipe, complaint] : cases) {
        // Each recipe overwrites the one before, so only one mistake is there at a time.
        project.Write("pictures/shop.json", R"({"chest": )" + recipe + "}");
        EXPECT_EQ(project.List(), "tools/pictures: chest: " + complaint + "\n");
    }
    project.Write("pictures/shop.json", R"({"chest": {"size": [9, 9], "draw": "<rect"}})");
    // The tag is never closed. Only the start of the message is fixed here, the tool and the
    // picture at fault.
    EXPECT_EQ(project.List().find("tools/pictures: chest: "), 0u);
}

TEST_F(AssetsTest, LayoutsUseOthersAsParts) {
    project.Write("screens/common/Cell.json",
                  R"({"@is": "Cell", "@size": [10, 10], "Icon": "Image", "Name": {"@is": "Text"}})");
    // A layout with @use starts as a copy of the named one, and what is written beside it is
    // merged in. Glow and Badge are added, and Icon, short for {"@is": "Image"}, keeps its kind
    // and gains @alpha.
    project.Write(
        "screens/shop/Row.json",
        R"({"Cell": {"@use": "Cell", "@active": false, "Glow": "Image", "Icon": {"@alpha": 0.5}, "Badge": "Image"}})");
    // The outer layout has the last word, through two levels: the size [10, 10] becomes [20, 20]
    // and Name turns from Text into Label.
    project.Write("screens/shop/Shop.json",
                  R"({"@is": "Shop", "Row": {"@use": "Row", "Cell": {"@size": [20, 20], "Name": "Label"}}})");
    // Loop and Loop2 use each other. The build accepts them; the error comes only when one is
    // loaded.
    project.Write("screens/Loop.json", R"({"Below": {"@use": "Loop2"}})");
    project.Write("screens/Loop2.json", R"({"@use": "Loop"})");
    // @use takes the name of a layout, not a path, so this finds nothing.
    project.Write("screens/Lost.json", R"({"Cell": {"@use": "../Cell"}})");
    project.Open();
    EXPECT_EQ(*Load<ObjectTemplate>("Prefabs/Shop.prefab").Result()->layout, Layout::parse(R"(
        {"@is": "Shop", "Row": {"Cell": {"@is": "Cell", "@size": [20, 20], "@active": false, "Glow": "Image",
                                         "Icon": {"@is": "Image", "@alpha": 0.5}, "Name": {"@is": "Label"},
                                         "Badge": "Image"}}})"));
    EXPECT_EQ(Load<ObjectTemplate>("Prefabs/Loop.prefab").Error(), "layout uses itself: Loop");
    EXPECT_EQ(Load<ObjectTemplate>("Prefabs/Lost.prefab").Error(), "Lost uses a missing layout: ../Cell");
}

TEST_F(AssetsTest, NewerContentIsDownloadedCheckedAndKept) {
    Application::persistentPath = folder / "persistent";
    const std::filesystem::path site = folder / "site";
    // Plays the next release. It starts as an exact copy, so the first check finds nothing newer
    // and nothing to download.
    const Project later{folder / "later"};
    std::filesystem::copy(project.folder, later.folder, std::filesystem::copy_options::recursive);
    const auto missing = [] { return Content::DownloadSize(Content::Newest().Keys()); };
    const auto download = [] { return Wait(Content::Download(Content::Newest().Keys())); };
    const auto update = [] { return Content::Update(Assets::TryAll); };
    const auto startAlone = [this] {  // the next time, without a server: whether there is newer content
        Content::Open(project.folder / "out");
        return Wait(Content::CheckForUpdate("")).Result();
    };

    later.List(site);
    EXPECT_FALSE(Wait(Content::CheckForUpdate(site)).Result());
    EXPECT_EQ(missing(), 0);

    const std::string table = R"({"_Items": [{"_Id": 1}]})";
    later.Write("tables/CfgItem.json", table);
    later.Write("pictures/shop.json", R"({"chest": {"size": [50, 50], "draw": "<disc fill='#f00'/>"}})");
    later.List(site);
    const std::string pictures = File::Read(later.folder / "out/pictures/shop.json");
    const std::string drawn = File::Read(later.folder / "out/pixels/chest.png");
    EXPECT_TRUE(Wait(Content::CheckForUpdate(site)).Result());
    const int64_t manifest = int64_t(std::filesystem::file_size(later.folder / "out/manifest.txt"));
    // Only what changed is counted: the table, the recipes, the one new drawing and the manifest.
    // The palette, the coin and the rest are here already.
    EXPECT_EQ(missing(), int64_t(table.size() + pictures.size() + drawn.size()) + manifest);

    // The site names a piece by the hash of its content, so the text written below no longer
    // matches its name and must not be taken.
    const std::filesystem::path served = site / File::Hash(pictures);
    EXPECT_FALSE(update()) << "not all of it is here";
    File::Write(served, R"({"chest": {"size": [99, 99]}})");
    EXPECT_TRUE(download().Succeeded());
    // Update answers true here without switching: the chest is still unknown and the table is
    // still the old one.
    EXPECT_TRUE(update()) << "without what isn't whole";
    EXPECT_EQ(Load<Sprite>("Pictures/chest.png").Error(), "not in the catalogue");
    EXPECT_EQ(Load<DataAsset>("Configs/CfgItem.asset").Result()->text, R"({"_Items": []})");

    File::Write(served, pictures);
    // The right piece is back on the site, but the check stays false until Content::Open begins a
    // new start.
    EXPECT_FALSE(Wait(Content::CheckForUpdate(site)).Result()) << "not before the next start";
    Content::Open(project.folder / "out");
    Wait(Content::CheckForUpdate(site));
    EXPECT_TRUE(download().Succeeded());
    // The first round uses the fresh download. startAlone then opens the program's own content
    // without a server, so the second round must find the whole release among the kept pieces.
    for (int start = 0; start < 2; ++start) {
        EXPECT_EQ(missing(), 0);
        EXPECT_TRUE(update());
        const auto chest = Load<Sprite>("Pictures/chest.png").Result();
        EXPECT_EQ(chest->size, (Vector2{50, 50}));
        EXPECT_EQ(Content::Read(*Content::InUse().FindFile(chest->pixels)), drawn);
        EXPECT_EQ(Load<DataAsset>("Configs/CfgItem.asset").Result()->text, table);
        EXPECT_TRUE(startAlone());
    }
    EXPECT_TRUE(update());
    // The same length as the right table, with 2 in place of 1, so the size can't betray the
    // change and only the hash does.
    File::Write(Application::persistentPath / "content" / File::Hash(table), R"({"_Items": [{"_Id": 2}]})");
    EXPECT_EQ(Load<DataAsset>("Configs/CfgItem.asset").Error(),
              "damaged: " + File::Hash(table) + " (written/tables/CfgItem.json)");
    // A damaged piece counts as missing and is the only one to be fetched again.
    EXPECT_EQ(missing(), int64_t(table.size()));
    EXPECT_FALSE(startAlone());  // without all of it the program's own is better
}

TEST_F(AssetsTest, ContentForANewerProgramIsLeftAlone) {
    Application::persistentPath = folder / "kept";
    const Project later{folder / "later"};
    std::filesystem::copy(project.folder, later.folder, std::filesystem::copy_options::recursive);
    const std::string own = R"({"_Items": []})", good = R"({"_Items": [{"_Id": 1}]})";
    // Publishes a table together with a layout, downloads and updates, and returns the table then
    // in use. That text tells which release was taken, since Update answers true even for one that
    // is refused.
    const auto tableAfter = [&](const std::string& table, const std::string& layout) {
        later.Write("tables/CfgItem.json", table);
        later.Write("screens/Shop.json", layout);
        later.List(folder / "site");
        Wait(Content::CheckForUpdate(folder / "site"));
        EXPECT_TRUE(Wait(Content::Download(Content::Newest().Keys())).Succeeded());
        EXPECT_TRUE(Content::Update(Assets::TryAll));
        return Load<DataAsset>("Configs/CfgItem.asset").Result()->text;
    };
    const std::string newer = R"({"_Items": [{"_Id": 2}]})";
    // The program has no kind Hologram, and one layout that can't be built rejects the whole
    // release, its sound table included.
    EXPECT_EQ(tableAfter(newer, R"("Hologram")"), own);
    EXPECT_EQ(tableAfter(good, R"("Image")"), good);
    // The fallback is the last release that worked, not the program's own content.
    EXPECT_EQ(tableAfter(newer, R"({"@use": "Nobody"})"), good);
    Content::Open(project.folder / "out");  // the next start still has the last good one
    std::string deep = "{}";
    // Forty layouts inside each other are more than the program accepts, though each alone would
    // be fine.
    for (int level = 0; level < 40; ++level) deep = R"({"A": )" + deep + "}";
    EXPECT_EQ(tableAfter(newer, deep), good);
    // Pieces that only a refused release needed don't stay on the disk.
    EXPECT_FALSE(std::filesystem::exists(folder / "kept/content" / File::Hash(R"({"@use": "Nobody"})")));

    Content::Open(project.folder / "out");
    // Publishes the first project again, so the check alone finds nothing worth keeping and clears
    // the folder.
    project.List(folder / "site");
    Wait(Content::CheckForUpdate(folder / "site"));
    EXPECT_TRUE(std::filesystem::is_empty(folder / "kept/content")) << "the program's own is the newest again";
}

}  // namespace
