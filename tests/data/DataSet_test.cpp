// What one file of assets/ names must stand in another: a row without its partner shows up in play
// as a missing picture, a raw text key or a level that can't be reached.
#include <fmt/format.h>
#include <gtest/gtest.h>
#include <unistd.h>

#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <map>
#include <nlohmann/json.hpp>
#include <set>
#include <sstream>

#include "data/tables/ActivityTables.h"
#include "data/tables/CardTables.h"
#include "data/tables/GlobalTables.h"
#include "data/tables/PresentationTables.h"
#include "data/tables/ShopTables.h"
#include "data/tables/TechnologyTables.h"
#include "data/tables/TextTables.h"
#include "data/tables/VillageTables.h"
#include "protocol/Protocol.h"

namespace {

using nlohmann::json;
namespace fs = std::filesystem;

// A relative path, like the tools/ commands below, so the tests must run from the folder that
// holds both assets/ and tools/.
const fs::path Assets = "assets";

// A file that is absent or broken makes the parser throw, which fails the test that asked for it
// instead of passing it on empty data.
json Read(const fs::path& file) { return json::parse(std::ifstream(file)); }

// A table that has no file under assets/tables is produced on the spot: tools/texts writes it into
// a temporary folder, from which it is read back under the same file name.
json ReadTable(const std::string& name) {
    const fs::path written = Assets / "tables" / (name + ".json");
    if (fs::exists(written)) return Read(written).at("_Items");
    // The process id in the name keeps test processes that run at the same time out of each
    // other's folder.
    const fs::path made = fs::temp_directory_path() / fmt::format("texts.{}", getpid());
    fs::create_directories(made);
    // Stops here with the tool's name; otherwise a failed run would show up as a parse error about
    // a file that was never written.
    if (std::system(("tools/texts " + made.string()).c_str()) != 0) throw std::runtime_error("tools/texts failed");
    // at() copies the rows into their own json, so the folder can go as soon as they are read, but
    // not before.
    json rows = Read(made / written.filename()).at("_Items");
    fs::remove_all(made);
    return rows;
}

// Loads a table on first use and keeps it for the whole process. The references stay valid while
// other tables are added, because a std::map doesn't move its entries; the tests rely on that when
// they walk one table and look up cells in another.
const json& Table(const std::string& name) {
    static std::map<std::string, json> tables;
    auto at = tables.find(name);
    if (at == tables.end()) at = tables.emplace(name, ReadTable(name)).first;
    return at->second;
}

// Gives ids one spelling whether the JSON holds a number or a string: both 5 and "5" become 5.
// dump() alone would leave the quotes on a string, and no lookup would match.
std::string Text(const json& value) { return value.is_string() ? value.get<std::string>() : value.dump(); }

// Searches the rows from the top and takes the first with that id. An unknown id or a column that
// the row lacks throws, which ends the running test as a failure.
const json& Cell(const std::string& table, const std::string& id, const std::string& column) {
    for (const json& row : Table(table))
        if (Text(row.at("_Id")) == id) return row.at(column);
    throw std::out_of_range(table + " " + id);
}

// The ids of a table, or the names in all files of the folders "pictures" and "sounds".
const std::set<std::string>& Names(const std::string& target) {
    // The sets are built once per target, since NamesWhatExists asks for them again for every row
    // it checks.
    static std::map<std::string, std::set<std::string>> all;
    if (const auto at = all.find(target); at != all.end()) return at->second;
    std::set<std::string> names;
    // The prefix decides: table names start with Cfg, and other targets are taken as folders of
    // assets/.
    if (target.starts_with("Cfg")) {
        for (const json& row : Table(target)) names.insert(Text(row.at("_Id")));
    } else {
        // Looks at the folder itself and not into folders below it.
        for (const auto& file : fs::directory_iterator(Assets / target)) {
            if (file.path().extension() != ".json") continue;
            // Has to be a variable: items() refers to the object it is called on, and the
            // temporary that Read() returns could be gone before the loop runs. Just the keys are
            // used, the values are ignored.
            const json sizes = Read(file);
            for (const auto& [name, size] : sizes.items()) names.insert(name);
        }
    }
    return all[target] = names;
}

// Every value of the column, put into the form, is a name in the target. 0 and "" name nothing.
struct Link {
    // The form is a fmt pattern. With "card_ribbon_{}" the value 3 asks for card_ribbon_3; the
    // default leaves the value as it is.
    std::string table, column, target, form = "{}";
};

// A column appears once for each form in which its value is used, so _Color of CfgCardGroup must
// have both a card_ribbon_ and a group_ribbon_ picture. A link may also lead back into its own
// table, as _FrontZoneId does.
const Link Links[] = {
    {"CfgActivity", "_Icon", "pictures"},
    {"CfgActivity", "_IconBg", "pictures"},
    {"CfgActivityAward", "_MainActId", "CfgActivity"},
    {"CfgActivityIntegral", "_MainActId", "CfgActivity"},
    {"CfgAudio", "_Path", "sounds"},
    {"CfgCardGroup", "_Color", "pictures", "card_ribbon_{}"},
    {"CfgCardGroup", "_Color", "pictures", "group_ribbon_{}"},
    {"CfgCardGroup", "_Name", "CfgLang"},
    {"CfgCardGroup", "_ResName", "pictures", "set_image_Re_{}"},
    {"CfgCardGroup", "_ResName", "pictures", "set_image_bg_Re_{}"},
    {"CfgCardGroup", "_Times", "CfgCivilization"},
    {"CfgCardRecycle", "_BoxIcon", "pictures", "{}_Re_BoxIcon"},
    {"CfgCards", "_GroupId", "CfgCardGroup"},
    {"CfgCards", "_Icon", "pictures"},
    {"CfgCards", "_Id", "CfgItem"},
    {"CfgCards", "_Name", "CfgLang"},
    {"CfgCarnival", "_BtnIcon", "pictures"},
    {"CfgCarnival", "_HelpInfo", "CfgLang"},
    {"CfgCarnival", "_Info", "CfgLang"},
    {"CfgCarnival", "_TitleDes", "CfgLang"},
    {"CfgCarnivalAward", "_CarnivalId", "CfgCarnival"},
    {"CfgCarnivalAward", "_Rebate", "CfgLang"},
    {"CfgCarnivalAward", "_TitleDes", "pictures"},
    {"CfgCarnivalScore", "_CarnivalId", "CfgCarnival"},
    {"CfgCarnivalScore", "_TaskId", "CfgTask"},
    {"CfgCivilization", "_CiviIcon", "pictures"},
    {"CfgCivilization", "_CiviIconBg", "pictures"},
    {"CfgCivilization", "_CiviName", "CfgLang"},
    {"CfgCivilization", "_Id", "CfgLang", "civilization_{}_text"},
    {"CfgCivilization", "_StoryLang", "CfgLang"},
    {"CfgGameAssistant", "_Icon", "pictures"},
    {"CfgGameAssistant", "_NoticeKey", "CfgLang"},
    {"CfgGrowthPlan", "_Bg", "pictures"},
    {"CfgGrowthPlan", "_Rate", "CfgLang"},
    {"CfgGrowthPlan", "_ShopId", "CfgShop"},
    {"CfgGrowthPlan", "_Title", "CfgLang"},
    {"CfgGrowthPlanAward", "_PackId", "CfgGrowthPlan"},
    {"CfgHelp", "_Info", "CfgLang"},
    {"CfgHelp", "_Title", "CfgLang"},
    {"CfgItem", "_Icon", "pictures"},
    {"CfgItem", "_Name", "CfgLang"},
    {"CfgMiaoSha", "_ShopId", "CfgShop"},
    {"CfgMiaoSha", "_ShopId2", "CfgShop"},
    {"CfgMineShop", "_ItemId", "CfgItem"},
    {"CfgMineShop", "_MaterialId", "CfgItem"},
    {"CfgMineType", "_Name", "CfgLang"},
    {"CfgMineType", "_ShopId", "CfgMineShop"},
    {"CfgNewPlayerGuide", "_Key", "CfgLang"},
    {"CfgPata", "_BgPath", "pictures"},
    {"CfgPata", "_BossIcon", "pictures"},
    {"CfgPata", "_ItemId", "CfgItem"},
    {"CfgPata", "_LayerBg", "pictures"},
    {"CfgPata", "_LayerIcon1", "pictures"},
    {"CfgPata", "_LayerIcon2", "pictures"},
    {"CfgPata", "_LayerIcon3", "pictures"},
    {"CfgPet", "_Name", "CfgLang"},
    {"CfgRoleHeadIcon", "_Icon", "pictures", "head_icon_{}"},
    {"CfgScience", "_GroupId", "CfgScienceGroup"},
    {"CfgShop", "_Icon", "pictures", "{}_Re_Shop"},
    {"CfgShop", "_ItemId", "CfgItem"},
    {"CfgShop", "_ItemName", "CfgLang"},
    {"CfgShop", "_TitleName", "CfgLang"},
    {"CfgShopDiscount", "_ActivityId", "CfgActivity"},
    {"CfgShopGift", "_Bg", "pictures"},
    {"CfgShopGift", "_BtnIcon", "pictures"},
    {"CfgShopGift", "_ShopId", "CfgShop"},
    {"CfgSignRound", "_ItemId", "CfgItem"},
    {"CfgSubscribe", "_ShopId", "CfgShop"},
    {"CfgTask", "_TaskDesc", "CfgLang"},
    {"CfgTaskDetail", "_TaskDetailId", "CfgTask"},
    {"CfgTechnology", "_Id", "CfgItem"},
    {"CfgTechnology", "_Language", "CfgLang"},
    {"CfgTechnology", "_Quality", "pictures", "kapaik_{}"},
    {"CfgTechnology", "_Quality", "pictures", "pinzhig_{}"},
    {"CfgTechnology", "_ZoneId", "CfgTechnologyZone"},
    {"CfgTechnologyArea", "_AreaName", "CfgLang"},
    {"CfgTechnologyEvent", "_Icon", "pictures"},
    {"CfgTechnologyEvent", "_Icon", "pictures", "{}_Re_TechEvent"},
    {"CfgTechnologyEvent", "_Key", "CfgLang"},
    {"CfgTechnologyEvent", "_ZoneId", "CfgTechnologyZone"},
    {"CfgTechnologyFragments", "_Id", "CfgItem"},
    {"CfgTechnologyFragments", "_Quality", "pictures", "suipian_{}"},
    {"CfgTechnologyRoulette", "_GridFrame", "pictures", "kuai_{}"},
    {"CfgTechnologyRoulette", "_Icon", "pictures"},
    {"CfgTechnologyUpgrade", "_FragmentsId", "CfgTechnologyFragments"},
    {"CfgTechnologyZone", "_AreaId", "CfgTechnologyArea"},
    {"CfgTechnologyZone", "_FrontZoneId", "CfgTechnologyZone"},
    {"CfgTechnologyZone", "_Icon", "pictures", "{}_Re_Zone"},
    {"CfgTechnologyZone", "_InAreaMapRes", "pictures"},
    {"CfgTechnologyZone", "_ZoneName", "CfgLang"},
    {"CfgTechnologyZoneProgress", "_AwardIcon", "pictures"},
    {"CfgTechnologyZoneProgress", "_ZoneId", "CfgTechnologyZone"},
    {"CfgUndineShop", "_BuffInfo", "CfgLang"},
    {"CfgUndineShop", "_GiftName", "CfgLang"},
    {"CfgUndineShop", "_Icon", "pictures"},
};

// Uses EXPECT, so a single run lists all the broken links and not just the first.
TEST(DataSet, NamesWhatExists) {
    for (const auto& [table, column, target, form] : Links)
        for (const json& row : Table(table)) {
            // Throws if a row lacks the column, so a linked column has to be present in every row,
            // if need be with 0 or "".
            const std::string value = Text(row.at(column));
            if (value.empty() || value == "0") continue;
            // The form is known at run time only; without fmt::runtime the call would not compile
            // where fmt checks its patterns at compile time.
            const std::string name = fmt::format(fmt::runtime(form), value);
            EXPECT_TRUE(Names(target).contains(name))
                << table << " " << row.at("_Id") << " " << column << ": no " << name << " in " << target;
        }
}

// A table with rows owner × step + 1 to owner × step + top for each owner, and no others.
struct Ladder {
    std::string table;
    // Must be larger than the highest level, or the rows of one owner would run into those of the
    // next. With step 10000 the id 20003 is level 3 of owner 2.
    int step;
    std::string owners;  // the table whose ids they are; none: one ladder of plain ids
    int top = 0;         // 0: each owner's rows decide, without a gap
};

// Sorts the rows of a table by owner, then checks that the owners are the expected ones and that
// their levels run from 1 upwards without a gap.
TEST(DataSet, HasEveryLevel) {
    // Every chapter adds 20 levels to the first one: 3 chapters would need levels up to 3 * 20 + 1
    // = 61. PlayerDataTest reaches the end of the last chapter with the same sum.
    const int topLevel = std::stoi(Text(Cell("CfgGlobalParam", "14", "_Param"))) * 20 + 1;
    // A top given here applies to all owners of the table, so every pet must have as many levels
    // as pet 1 allows.
    const Ladder ladders[] = {
        {"CfgBuilding", 10000, "", topLevel},
        {"CfgMineLevel", 10000, "CfgMineType"},
        {"CfgPata", 1000, ""},
        {"CfgPetLevel", 1000, "CfgPet", Cell("CfgPet", "1", "_MaxLevel")},
        {"CfgRobot", 1000, ""},
        {"CfgTechnologyRoulette", 100, "CfgTechnologyZone", 18},
        {"CfgTechnologyUpgrade", 10, "CfgTechnology", 5},
    };
    for (const auto& [table, step, owners, top] : ladders) {
        // The inner sets are sorted, so their first and last elements are the lowest and the
        // highest level.
        std::map<int, std::set<int>> levels;
        // Splits the id: 20003 / 10000 is owner 2, 20003 % 10000 is level 3. get<int>() throws if
        // an id is written as a string.
        for (const json& row : Table(table))
            levels[row.at("_Id").get<int>() / step].insert(row.at("_Id").get<int>() % step);
        // Finds owners without any row, which the loop below can't see because they have no entry
        // in levels. Together with its check for unknown owners this makes both sides equal.
        if (!owners.empty()) EXPECT_EQ(levels.size(), Table(owners).size()) << table;
        for (const auto& [owner, steps] : levels) {
            EXPECT_TRUE(owners.empty() || Names(owners).contains(std::to_string(owner)))
                << table << " has rows for " << owner;
            // Also catches an id that is a plain multiple of the step: 20000 would be level 0.
            EXPECT_EQ(*steps.begin(), 1) << table << " " << owner;
            // Holds only for an unbroken row that starts at 1: {1, 2, 4} has three elements but
            // ends with 4. A set is never empty here, since its entry is made by inserting a
            // level.
            EXPECT_EQ(*steps.rbegin(), static_cast<int>(steps.size())) << table << " " << owner << " has a gap";
            if (top) EXPECT_EQ(*steps.rbegin(), top) << table << " " << owner;
        }
    }
}

// Walks the enums of the protocol through their descriptors, so a value added there is checked
// without a change to this test.
TEST(DataSet, KnowsWhatTheServerSends) {
    using namespace VX;
    for (int i = 0; i < RESULT_CODE_descriptor()->value_count(); ++i) {
        // value(i) goes by position in the enum; number() is what is sent, and the two may differ.
        const int code = RESULT_CODE_descriptor()->value(i)->number();
        if (code == SUCCESS || code == BUILDING_UPGRADE_COIN_LIMIT) continue;  // have no toast
        EXPECT_TRUE(Names("CfgLang").contains(fmt::format("error_code_{}", code)));
    }
    for (int i = 0; i < BelongingsEnum_descriptor()->value_count(); ++i) {
        const int item = BelongingsEnum_descriptor()->value(i)->number();
        EXPECT_TRUE(item == BELONG_UNKNOWN || Names("CfgItem").contains(std::to_string(item))) << item;
    }
    std::set<int> strip;  // a reel can only stop on a symbol that it has
    // The parameter is a list such as 1|2|2|3. In the set repeated symbols fall together and their
    // order is lost, so how often a symbol is on the reel isn't checked.
    std::istringstream symbols(Text(Cell("CfgGlobalParam", "25", "_Param")));
    for (std::string symbol; std::getline(symbols, symbol, '|');) strip.insert(std::stoi(symbol));
    // Equality works both ways: a missing 8 fails, and so does a 7 that turns up in the list.
    EXPECT_EQ(strip, (std::set{1, 2, 3, 4, 5, 6, 8, 9})) << "all but the jackpot, which is painted over others";
}

// Checks the arithmetic between the tables: place 4 of group 12 with _Times 3 must have the id
// 200000 + 3000 + 120 + 4 = 203124.
TEST(DataSet, CardIdsFollowFromGroupAndPlace) {
    std::map<std::string, int> cards;
    for (const json& card : Table("CfgCards")) {
        const std::string group = Text(card.at("_GroupId"));
        // Throws if the group has no row, so one card of an unknown group ends the test.
        const int times = Cell("CfgCardGroup", group, "_Times");
        EXPECT_EQ(card.at("_Id"), 200000 + times * 1000 + std::stoi(group) * 10 + card.at("_Index").get<int>());
        ++cards[group];
    }
    for (const json& group : Table("CfgCardGroup")) {
        // The index operator yields 0 for a group that no card names, so such a group must state 0
        // cards.
        EXPECT_EQ(group.at("_CardNum"), cards[Text(group.at("_Id"))]) << group;
        // Place 10 of group 11 would add 110 + 10 = 120, the number at which group 12 starts.
        EXPECT_LE(group.at("_CardNum"), 9) << "the next group's ids begin there";
    }
}

TEST(DataSet, OffersCanBeBought) {
    // Distinct kinds are counted, so more offers of a known kind change nothing, while a new kind
    // needs a new number here.
    std::set<int> kinds;
    for (const json& offer : Table("CfgShop")) kinds.insert(offer.at("_ItemType").get<int>());
    EXPECT_EQ(kinds.size(), 16u) << "one row of every kind at least";
    for (const json& gift : Table("CfgShopGift"))
        EXPECT_EQ(Cell("CfgShop", Text(gift.at("_ShopId")), "_ItemType"), 6)
            << gift << ": its popup sells gift packs only";
    EXPECT_TRUE(Names("CfgSubscribe").contains("1601"));
    // PlayerDataTest also counts on these two plans being known to the tables.
    for (const std::string plan : {"101", "102"}) EXPECT_TRUE(Names("CfgGrowthPlan").contains(plan)) << plan;
}

// Collects for each section the activities that use it. Sections {2} and {1, 3} pass, {2, 3}
// fails: others may share among themselves, but not with activity 2.
TEST(DataSet, RankStagesShareTheirSectionsWithNoOtherActivity) {
    EXPECT_EQ(Cell("CfgActivity", "2", "_Type"), 2) << "its sections are looked up under this id";
    std::map<int, std::set<int>> owners;
    for (const json& stage : Table("CfgActivityAward"))
        owners[stage.at("_SectionIndex")].insert(stage.at("_MainActId").get<int>());
    for (const auto& [section, activities] : owners)
        if (activities.contains(2)) EXPECT_EQ(activities.size(), 1u) << "section " << section;
}

TEST(DataSet, EggsAndSignBoxesOpen) {
    for (const json& pet : Table("CfgPet")) {
        // What _UnlockValue names depends on the type: the id of a card group for 1, of a chapter
        // for anything else.
        const std::string condition = pet.at("_UnlockType") == 1 ? "CfgCardGroup" : "CfgCivilization";
        EXPECT_TRUE(Names(condition).contains(Text(pet.at("_UnlockValue")))) << pet;
    }
    for (const json& box : Table("CfgSignRound")) {
        // The picture itself is covered by the link from CfgItem; this one asks for the second
        // picture, so an item with the icon box also needs box_open.
        const std::string icon = Cell("CfgItem", Text(box.at("_ItemId")), "_Icon");
        EXPECT_TRUE(Names("pictures").contains(icon + "_open")) << icon;
    }
}

// The tool does the comparing, and its exit status is the result. What it prints goes straight to
// the output of the test run.
TEST(DataSet, SpeaksAllLanguages) {
    EXPECT_EQ(std::system("tools/texts --untranslated"), 0) << "it lists what reads English in them";
}

TEST(DataSet, HasWhatCodeAndLayoutsName) { EXPECT_EQ(std::system("tools/missing"), 0) << "it lists what is missing"; }

}  // namespace
