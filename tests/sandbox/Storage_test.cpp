// What becomes of a saved player when the tables change.
#include <gtest/gtest.h>
#include <unistd.h>

#include <nlohmann/json.hpp>

#include "engine/assets/Content.h"
#include "engine/program/File.h"
#include "sandbox/Commands.h"
#include "sandbox/Rules.h"

namespace VX::sandbox {
namespace {

namespace fs = std::filesystem;

using Rows = nlohmann::json::array_t;

// Builds the table anew from the config's built-in JSON after change has edited its rows. It
// doesn't start from what the table holds, so a second call on the same table undoes the first.
template <class Table, class Change>
void ChangeRows(Table& table, const std::string& name, Change change) {
    const auto* entry =
        engine::Content::BuiltIn().Find("Assets/Code_A/AddressableResources/Configs/" + name + ".asset");
    auto json = nlohmann::json::parse(engine::Content::Read(*entry->file));
    change(json.at("_Items").get_ref<Rows&>());
    table = Table(json.dump());
}

// Takes these rows out of the table.
template <class Table>
void Remove(Table& table, const std::string& name, const std::set<int>& ids) {
    ChangeRows(table, name, [&](Rows& rows) {
        const size_t removed = std::erase_if(rows, [&](const auto& row) { return ids.contains(row.at("_Id")); });
        // Two ids have to take out exactly two rows, or the test would be about something else.
        // ASSERT leaves just this lambda.
        ASSERT_EQ(removed, ids.size()) << name;
    });
}

template <class Table>
void Double(Table& table, const std::string& name, const std::vector<const char*>& columns) {
    ChangeRows(table, name, [&](Rows& rows) {
        for (auto& row : rows)
            for (const char* column : columns) row.at(column) = 2 * row.at(column).get<int64_t>();
    });
}

// Sets the column in the rows with these ids.
template <class Table>
void Set(Table& table, const std::string& name, const char* column, const std::map<int, int>& values) {
    // Unlike Remove, this doesn't notice an id that no row has.
    ChangeRows(table, name, [&](Rows& rows) {
        for (auto& row : rows)
            if (const auto value = values.find(row.at("_Id")); value != values.end()) row.at(column) = value->second;
    });
}

// Runs a request through its rule directly, without a connection. A refusal is swallowed and the
// reply comes back as far as it was filled, so a test sees it only by what is missing or
// unchanged. Any other exception fails the test.
template <class Reply, class Request>
Reply Ask(Game& game, const Request& request) {
    Reply reply;
    try {
        (*Rules::All().Find(request))(game, request, reply);
    } catch (const Refusal&) {
    }
    return reply;
}

// Sets the cards to one instead of adding one, so each trip has its bet whatever the last one
// left.
pb::STC_TECHNOLOGY_ROULETTE_MSG Travel(Game& game) {
    pb::CTS_TECHNOLOGY_ROULETTE_MSG travel;
    travel.set_bet(1);
    game.Values().set_travelcard(1);
    return Ask<pb::STC_TECHNOLOGY_ROULETTE_MSG>(game, travel);
}

// All that a row stands behind, and some days.
void Play(Game& game) {
    for (const int award : {1, 3, 4, 5, 6, 7, 8, 9}) {
        game.nextAward = pb::SpinAwardType(award);
        game.Village().set_spin(1);  // offers a pack when it is gone
        pb::CTS_SPIN_START_MSG spin;
        spin.set_bet(1);
        Ask<pb::STC_SPIN_START_MSG>(game, spin);
    }
    // Walks the enum by number, so a deed declared outside this range isn't done here.
    for (int deed = int(Deed::Spin); deed <= int(Deed::GiveToUnion); ++deed) game.Did(Deed(deed), 1000);
    // A copy, because claims go to the game's own quests and may change them while the loops run.
    const pb::PlayerTask quests = game.information.playertask();
    for (const auto& pack : {quests.dailytask(), quests.weektask(), quests.maintask(), quests.minetask()})
        for (const auto& quest : pack.tasks()) {
            pb::CTS_TASK_COLLECT_AWARD_MSG claim;
            claim.set_taskid(quest.id());
            Ask<pb::STC_TASK_COLLECT_AWARD_MSG>(game, claim);
        }
    const pb::PlayerGift gifts = game.Values().playergift();
    for (const auto& plan : gifts.plans())
        for (const auto& step : plan.planitems()) {
            pb::CTS_GROWTH_PLAN_AWARD_MSG claim;
            claim.set_planitemid(step.id());
            Ask<pb::STC_GROWTH_PLAN_AWARD_MSG>(game, claim);
        }
    for (const auto& step : gifts.carnivalplan().planitems()) {
        pb::CTS_CARNIVAL_PLAN_AWARD_MSG claim;
        claim.set_planitemid(step.id());
        Ask<pb::STC_CARNIVAL_PLAN_AWARD_MSG>(game, claim);
    }
    game.fightsWon = true;
    for (int floor = 1; floor < 5; ++floor) {
        pb::CTS_PATA_CHALLENGE_MSG climb;
        climb.set_layer(floor);
        Ask<pb::STC_PATA_CHALLENGE_MSG>(game, climb);
    }
    for (int i = 0; i < 150; ++i) {
        Travel(game);
        pb::CTS_RAZUR_SPIN_MSG draw;
        draw.set_bet(1);
        game.Values().set_razurcard(1);
        Ask<pb::STC_RAZUR_SPIN_MSG>(game, draw);
    }
    Ask<pb::STC_QUERY_REVENGE_LIST_MSG>(game, pb::CTS_QUERY_REVENGE_LIST_MSG());
    for (const int order : {103, 801, 1101}) game.Paid(order);
    // Each step is a day in milliseconds, 86 400 000, which still fits an int. Nine of them are
    // sure to cross into another week.
    for (int day = 0; day < 9; ++day) game.Pass(24 * 3'600'000);
}

// gtest builds a fresh fixture for each test, so each starts from a newly grown player, saved in
// file and kept as text in before. Tests change the tables or the JSON, load through Read and look
// at the game and at told.
class Storage : public testing::Test {
protected:
    // Somebody who has something of everything.
    Storage() {
        fs::create_directory(folder);
        Game game(file);
        for (const char* command : {"grow 45", "cards 1", "cards 2", "explore 130", "friends 5", "union 6", "score 1"})
            Command(game, command);
        game.OfferPack(Game::Pack::NoSpins);
        game.Values().mutable_playerpet()->set_selectpetid(1);
        game.SufferAttack(game.Rival(Game::RobotId(2)));
        game.Pass(0);
        game.Changed();
        game.Save();
        before = engine::File::Read(file);
    }
    ~Storage() override { fs::remove_all(folder); }

    // Clears told before loading, so it holds what this game reports. The callback points to the
    // fixture, so later reports are added to the same string.
    std::unique_ptr<Game> Read(const Tables& tables) {
        told.clear();
        return std::make_unique<Game>(file, [this](const std::string& line) { told += line; }, tables);
    }
    // Sorted because a directory is listed in no certain order; back() is then the copy with the
    // greatest name.
    std::vector<std::string> Copies() const {
        std::vector<std::string> copies;
        for (const auto& each : fs::directory_iterator(folder))
            if (each.path() != file) copies.push_back(each.path().string());
        std::ranges::sort(copies);
        return copies;
    }

    // The process id keeps test programs that run at once out of each other's folders. file is
    // made from folder and has to be declared after it.
    const fs::path folder = testing::TempDir() + fmt::format("storage{}", getpid()), file = folder / "player.json";
    std::string before, told;
    const Tables tables;
};

// With one table cut at a time, the load must name that table, the game must play on, and a second
// load after saving must have nothing left to tell. Then all the cuts are tried together.
TEST_F(Storage, LeavesOutWhatTheTablesNoLongerHave) {
    struct Change {
        const char* table;
        void (*make)(Tables&);
    };
// The variable arguments let the commas between ids through. WITHOUT(CfgPet, 1) gives "CfgPet" and
// a lambda that calls Remove(tables.CfgPet, "CfgPet", {1}).
#define WITHOUT(Table, ...) {#Table, [](Tables& tables) { Remove(tables.Table, #Table, {__VA_ARGS__}); }}
    // The ids in a line must all exist, or Remove fails, and the saved player has to depend on at
    // least one of them, or the load has no reason to name the table.
    static constexpr Change kChanges[] = {
        WITHOUT(CfgCivilization, 3),
        WITHOUT(CfgPet, 1),
        WITHOUT(CfgPata, 1),
        WITHOUT(CfgTaskDetail, 101001, 201001, 304001, 309001, 423001),
        WITHOUT(CfgSignRound, 1),
        WITHOUT(CfgGrowthPlan, 101),
        WITHOUT(CfgGrowthPlanAward, 101, 10101),
        WITHOUT(CfgCarnival, 1),
        WITHOUT(CfgCarnivalAward, 1101, 1102, 1103, 1104, 1105),
        WITHOUT(CfgShop, 101, 102, 607, 1401, 1501),
        WITHOUT(CfgShopGift, 701),
        WITHOUT(CfgUndineShop, 101),
        WITHOUT(CfgSubscribe, 1601),
        WITHOUT(CfgAdvertisement, 11),
        WITHOUT(CfgRazurAward, 1, 2, 3),
        WITHOUT(CfgActivity, 5),
        WITHOUT(CfgActivityAward, 501),
        WITHOUT(CfgCardGroup, 1),
        WITHOUT(CfgCards, 201011),
        WITHOUT(CfgCardRecycle, 1),
        WITHOUT(CfgTechnologyArea, 10),
        WITHOUT(CfgTechnologyZone, 102),
        WITHOUT(CfgTechnologyZoneProgress, 1011),
        WITHOUT(CfgTechnologyEvent, 10101),
        WITHOUT(CfgRobot, 2),
    };
#undef WITHOUT
    Tables fewer = tables;
    for (const auto& [table, change] : kChanges) {
        SCOPED_TRACE(table);
        Tables changed = tables;
        change(changed);
        // Gathers the cuts of all rounds. This works because each table occurs once in the list,
        // so no cut starts over from the built-in rows.
        change(fewer);
        engine::File::Write(file, before);
        const auto game = Read(changed);
        EXPECT_NE(told.find(table), told.npos) << told;
        Play(*game);
        game->Save();
        // Read clears told, so only what the second load reports counts.
        Read(changed);
        EXPECT_EQ(told, "") << "it is told once";
    }

    engine::File::Write(file, before);
    const auto game = Read(fewer);
    // What is gone gives way to what comes after it: civilization 3 to 4, pata layer 1 to 2, quest
    // 304001 to 304002. The chosen pet has no successor, so the choice falls back to 0.
    EXPECT_EQ(game->Village().id(), 4) << "the next chapter";
    EXPECT_EQ(game->Values().playerpet().selectpetid(), 0);
    EXPECT_EQ(game->Values().playerpata().layers(0).id(), 2);
    const auto& quests = game->information.playertask().maintask().tasks();
    EXPECT_EQ(std::ranges::count(quests, 304002, &pb::Task::id), 1) << "the next of its kind";
    Play(*game);
}

// Reads twelve numbers from the loaded player, doubles the table columns behind them and expects
// each twice as large, which fails for a number that is merely carried over from the save.
TEST_F(Storage, WhatATableChangesReachesWhoAlreadyPlays) {
    // The power comes out exactly doubled only if everything that goes into it is doubled, so a
    // new source of power needs its table among those below.
    const auto numbers = [](Game& game) {
        const auto& quests = game.information.playertask().minetask().tasks();
        return std::vector<int64_t>{game.Village().bulidings(0).upgradecoin(),
                                    game.Village().bulidings(3).currentlevelattr(),
                                    game.information.shop().items(0).price(),
                                    game.sale.items(0).shopitem().price(),
                                    game.information.shop().undineshop().boxes(0).gifts(0).awards(0).count(),
                                    game.Values().playergift().gifts(0).items(0).count(),
                                    game.Values().playerpet().pets(0).maxexp(),
                                    game.information.cardpackageawards(0).attrs(0).value(),
                                    game.Village().power(),
                                    quests[0].maxvalue(),
                                    game.information.playertask().dailytask().tasks(0).maxvalue(),
                                    game.activities.activities(0).items(0).maxvalue()};
    };
    {
        const auto game = Read(tables);
        for (int i = 0; i < 30; ++i) Travel(*game);  // brings technologies
        game->Changed();
        game->Save();
    }
    auto expected = numbers(*Read(tables));
    const std::string saved = engine::File::Read(file);
    auto older = nlohmann::ordered_json::parse(saved);
    older.at("memory").erase("technologies");
    engine::File::Write(file, older.dump());
    EXPECT_EQ(numbers(*Read(tables)), expected) << "an older file doesn't tell what technologies have given";
    engine::File::Write(file, saved);
    for (auto& number : expected) number *= 2;
    Tables changed = tables;
    Double(changed.CfgBuilding, "CfgBuilding", {"_UpgradeCoin", "_AttrValue"});
    Double(changed.CfgShop, "CfgShop", {"_Price", "_ItemCount"});
    Double(changed.CfgCardGroup, "CfgCardGroup", {"_AttrValue1"});
    Double(changed.CfgTechnologyUpgrade, "CfgTechnologyUpgrade", {"_AttrValue"});
    Double(changed.CfgPetLevel, "CfgPetLevel", {"_Exp"});
    Double(changed.CfgTaskDetail, "CfgTaskDetail", {"_TaskValueN"});
    Double(changed.CfgActivityAward, "CfgActivityAward", {"_Integral"});
    EXPECT_EQ(numbers(*Read(changed)), expected);
}

// Writes progress into the save and moves the goals to either side of it. A goal now within reach
// must count as reached, and a claimed award must stay claimed even when its goal moves away.
TEST_F(Storage, WhatIsReachedByTodaysGoalsComesAndWhatWasClaimedNeverAgain) {
    auto json = nlohmann::ordered_json::parse(before);
    auto& player = json["information"]["player"];
    auto& round = player["values"]["playerSign"]["signRoundProgress"];
    // Chest 1 is claimed and its goal goes to 9 days, just above the 8 reached. Chest 2 needs only
    // 5, so the next sign-in has to give chest 2 and not chest 1 again.
    round["value"] = 8;
    round["nodes"][0]["state"] = "AWARD_COLLECT";
    auto& events = player["bag"]["playerTechnology"]["areas"][0]["zones"][1]["events"];  // where the player travels
    // Event 10201 is claimed at 3 and will want 9; 10202 stands at 4, its whole new goal. Sixty
    // trips must complete 10202 once and 10201 not at all.
    events[0].update({{"count", 3}, {"state", "AWARD_COLLECT"}});
    events[1]["count"] = 4;
    player["values"]["playerGift"]["carnivalPlan"]["score"] = 8;
    auto& stages = json["activities"]["activities"][0]["items"];
    // Stage 501 is claimed at 10 and stays so when its goal becomes 20. Stage 502 has 9 of a goal
    // that falls to 8, so it is complete and 9 - 8 = 1 goes to the stage after it.
    stages[0].update({{"value", 10}, {"state", pb::AWARD_COLLECT}});
    stages[1]["value"] = 9;
    engine::File::Write(file, json.dump());

    Tables changed = tables;
    Set(changed.CfgSignRound, "CfgSignRound", "_Days", {{1, 9}, {2, 5}});
    Set(changed.CfgTechnologyEvent, "CfgTechnologyEvent", "_Max", {{10201, 9}, {10202, 4}});
    Set(changed.CfgCarnivalAward, "CfgCarnivalAward", "_Score", {{1101, 7}});
    Set(changed.CfgActivityAward, "CfgActivityAward", "_Integral", {{501, 20}, {502, 8}});
    const auto game = Read(changed);
    EXPECT_EQ(game->activities.activities(0).items(0).state(), pb::AWARD_COLLECT);
    EXPECT_EQ(game->activities.activities(0).items(1).state(), pb::AWARD_COMPLETE);
    EXPECT_EQ(game->activities.activities(0).items(2).value(), 1) << "what was too much";
    EXPECT_EQ(game->Values().playergift().carnivalplan().planitems(0).freeplan(), pb::AWARD_COMPLETE);
    const auto signedIn = Ask<pb::STC_SIGN_DAY_REWARD_MSG>(*game, pb::CTS_SIGN_DAY_REWARD_MSG());
    EXPECT_EQ(signedIn.dayreward().items_size(), 2) << "of the day, and of the second chest";
    EXPECT_EQ(signedIn.roundnode().id(), 2);
    std::vector<int> finished;
    for (int i = 0; i < 60; ++i) {
        const auto travelled = Travel(*game);
        for (const auto& event : travelled.completeevents()) finished.push_back(event.id());
    }
    EXPECT_EQ(finished, std::vector{10202});
}

// The player goes far with smaller tables, is saved, and is then loaded with the full ones. Added
// rows must show up as far as the player has already come, and no further.
TEST_F(Storage, WhoHasComeFarFindsWhatIsAddedThere) {
    Tables fewer = tables;
    Remove(fewer.CfgTechnologyArea, "CfgTechnologyArea", {20});
    Remove(fewer.CfgTechnologyZone, "CfgTechnologyZone", {201, 202, 203});
    Remove(fewer.CfgTechnologyZoneProgress, "CfgTechnologyZoneProgress", {1012});
    Remove(fewer.CfgTaskDetail, "CfgTaskDetail", {430003});
    // Building ids are the building times 10000 plus the level, as 10045 is building 1 at level
    // 45, so this takes out building 5. The building order below has to drop it too, or it would
    // name a building without rows.
    ChangeRows(fewer.CfgBuilding, "CfgBuilding",
               [](Rows& rows) { std::erase_if(rows, [](const auto& row) { return row.at("_Id") > 50000; }); });
    ChangeRows(fewer.CfgGlobalParam, "CfgGlobalParam", [](Rows& rows) {
        for (auto& row : rows)
            if (row.at("_Id") == int(GlobalParam::BuildingOrder)) row.at("_Param") = "1|2|3|4";
    });
    {
        const auto game = Read(fewer);
        Command(*game, "explore 300");
        game->Reached(Deed::RaiseSpring, 10);
        // With 430003 out of the table, no quest of that id can follow these two. The full table
        // has to bring it, and only once.
        for (const int quest : {430001, 430002}) {
            pb::CTS_MINE_TASK_COLLECT_AWARD_MSG claim;
            claim.set_taskid(quest);
            Ask<pb::STC_MINE_TASK_COLLECT_AWARD_MSG>(*game, claim);
        }
        game->Changed();
        game->Save();
    }
    const auto game = Read(tables);
    EXPECT_EQ(game->Village().bulidings_size(), 5);
    EXPECT_EQ(game->Village().level(), 45);
    const auto& areas = game->Player().bag().playertechnology().areas();
    const auto& chests = areas[0].zones(0).awards();
    // The zone was explored before this chest was there, so it must be ready to claim at once.
    EXPECT_EQ(std::ranges::find(chests, 1012, &pb::TechnologyZoneAward::id)->state(), pb::AWARD_COMPLETE);
    EXPECT_TRUE(areas[1].isopen() && areas[1].zones(0).isopen());
    EXPECT_FALSE(areas[1].zones(1).isopen());
    const auto& quests = game->information.playertask().minetask().tasks();
    EXPECT_EQ(std::ranges::count(quests, 430003, &pb::Task::id), 1);
}

// The save lies above the highest level left in the tables: village 45 against 42, pet 8 against
// 3. Both have to come down to that level and play on from there.
TEST_F(Storage, WhoHasBuiltHigherThanTheTablesPlaysOn) {
    Tables lower = tables;
    ChangeRows(lower.CfgBuilding, "CfgBuilding",
               [](Rows& rows) { std::erase_if(rows, [](const auto& row) { return row.at("_Level") > 42; }); });
    ChangeRows(lower.CfgPetLevel, "CfgPetLevel",
               [](Rows& rows) { std::erase_if(rows, [](const auto& row) { return row.at("_Level") > 3; }); });
    Remove(lower.CfgCardGroup, "CfgCardGroup", {1, 2, 3, 4, 5, 6, 7});
    auto json = nlohmann::ordered_json::parse(before);
    json["information"]["player"]["values"]["playerPet"]["pets"][0]["level"] = 8;
    engine::File::Write(file, json.dump());
    const auto game = Read(lower);
    EXPECT_NE(told.find("CfgBuilding 10045"), told.npos) << told;
    EXPECT_EQ(game->Village().level(), 42);
    EXPECT_EQ(game->Values().playerpet().pets(0).level(), 3);
    const int64_t coins = game->Values().gold();
    pb::CTS_BUILDING_UPGRADE_MSG upgrade;
    upgrade.set_id(-1);  // whichever can rise
    Ask<pb::STC_BUILDING_UPGRADE_MSG>(*game, upgrade);
    // At the top level there is nothing to buy, so no coins may go. Ask hides a refusal, hence the
    // look at the gold.
    EXPECT_EQ(game->Values().gold(), coins);
    for (const auto& robot : lower.CfgRobot.items()) game->Rival(Game::RobotId(robot.id()));
    Play(*game);
}

// This game has no file, so the fixture's player takes no part. Without robots 2, 7 and 21 a new
// player must still find three friends and five guilds.
TEST_F(Storage, NobodyNeedsACertainRival) {
    Tables fewer = tables;
    Remove(fewer.CfgRobot, "CfgRobot", {2, 7, 21});
    Game game({}, {}, fewer);
    game.MakePlayer("Vera");
    EXPECT_EQ(game.information.playerfriend().friends_size(), 3);
    EXPECT_EQ(Ask<pb::STC_GUILD_RECOMMEND_LIST_MSG>(game, pb::CTS_GUILD_RECOMMEND_LIST_MSG()).guilds_size(), 5);
}

// Only the set's own row is gone; its cards are still in CfgCards, so the draw has to heed the
// set. With 1000 draws a stray card of set 1 would very likely show.
TEST_F(Storage, NobodyDrawsCardsOfASetThatIsGone) {
    Tables fewer = tables;
    Remove(fewer.CfgCardGroup, "CfgCardGroup", {1});
    const auto game = Read(fewer);
    for (const int card : game->DrawCards(1000)) ASSERT_NE(tables.CfgCards.Get(card)->groupId(), 1);
}

// An erased id is read as 0, the default of a protobuf number. Loading has to report it, and the
// game must play on.
TEST_F(Storage, LeavesOutWhatHasLostItsId) {
    auto json = nlohmann::ordered_json::parse(before);
    json["information"]["player"]["values"]["playerPet"]["pets"][0].erase("id");
    json["information"]["playerTask"]["mainTask"]["tasks"][0].erase("id");
    json["sale"]["items"][0]["shopItem"].erase("id");
    engine::File::Write(file, json.dump());
    const auto game = Read(tables);
    EXPECT_NE(told, "");
    Play(*game);
}

// Nothing left out means no copy; something left out keeps the old file under another name; and a
// save works even when the folder has gone.
TEST_F(Storage, KeepsTheFileAsItWasWhenSomethingIsLeftOut) {
    auto same = Read(tables);
    same->Changed();
    same->Save();
    EXPECT_EQ(told, "");
    EXPECT_TRUE(Copies().empty());

    // Twelve older copies and the one to come make 13, of which ten may stay. The early years let
    // the new copy sort last, where back() finds it.
    for (int year = 2001; year <= 2012; ++year) engine::File::Write(file.string() + fmt::format(".old-{}", year), "");
    engine::File::Write(file, before);
    Tables fewer = tables;
    Remove(fewer.CfgPet, "CfgPet", {1});
    Read(fewer)->Save();
    const auto copies = Copies();
    ASSERT_EQ(copies.size(), 10u);
    EXPECT_EQ(engine::File::Read(copies.back()), before);
    EXPECT_NE(told.find(copies.back()), told.npos) << told;
    // This has to follow the check of told, which Read clears.
    EXPECT_EQ(Read(tables)->Values().playerpet().pets_size(), 3) << "it is there anew once its row is back";
    engine::File::Write(file, before);
    const auto game = Read(fewer);
    // Takes the file and its folder away under a running game; Save has to make both again.
    fs::remove_all(folder);
    game->Save();
    EXPECT_TRUE(fs::exists(file));
}

}  // namespace
}  // namespace VX::sandbox
