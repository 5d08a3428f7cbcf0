// Several people share a computer, and its server.
#include <gtest/gtest.h>
#include <unistd.h>

#include <fstream>
#include <nlohmann/json.hpp>

#include "engine/program/File.h"
#include "sandbox/Commands.h"
#include "sandbox/Server.h"
#include "tests/sandbox/TestClient.h"

namespace VX::sandbox {
namespace {

namespace fs = std::filesystem;

// Checks how several saved characters share one folder, where everyone has a file and whoever
// played last plays on after a reload. Some tests go the whole way through a Server and a
// TestClient, others build a Game straight from the files. MakeTwo writes two characters, Names
// shows who plays and who waits, and a new Game or Server on the same path shows what has really
// been saved. The fixture makes the folder before each test and removes it afterwards, while
// warnings gather in told.
class Characters : public testing::Test {
protected:
    Characters() {
        options.player = folder / "server.json";
        options.warn = [this](const std::string& line) { told += line + "\n"; };
        fs::create_directory(folder);
    }
    // A test's own servers and games are gone by the time this runs, so none of them still uses
    // the folder.
    ~Characters() override { fs::remove_all(folder); }

    // Ann, who has played for long and leads a guild, then whoever comes new, as the files have them.
    void MakeTwo() {
        Game game(options.player);
        for (const char* command : {"grow 45", "union 6"}) Command(game, command);
        game.Changed();
        // The grown character stays in options.player, where the tests find the name Vera, and the
        // new one gets server-2.json. Bo is saved last, so a reload begins with "Bo Vera".
        game.Play(game.Nobody());
        game.MakePlayer("Bo");
        game.Save();
    }
    std::string Names(Game& game) {  // who plays stands first
        std::string names = game.Values().playername();
        for (const Character& other : game.others) names += " " + other.information.player().values().playername();
        return names;
    }

    // The process id keeps test processes that run side by side apart. The folder has to be
    // declared before second, whose initial value is built from it.
    const fs::path folder = testing::TempDir() + fmt::format("characters{}", getpid()),
                   second = folder / "server-2.json";
    std::string told;
    Server::Options options;
};

// Returns just the result code. After a success the client has to log in again before it sees the
// other character.
pb::RESULT_CODE GoOnAs(TestClient& client, int64_t id) {
    pb::CTS_USER_CHANGE_PLAYER_MSG change;
    change.set_playerid(id);
    return client.Ask<pb::STC_USER_CHANGE_PLAYER_MSG>(change).errorcode();
}

TEST_F(Characters, AreEachAsTheyWereLeftWhileTimeGoesOn) {
    Server server(options);
    TestClient client(server.GameAddress());
    const pb::Player first = client.LogIn().player();
    server.Do([](Game& game) {
        // Given after the login, so the copy in first lacks these coins. That is why 777 is added
        // when the character comes back.
        game.Give(pb::BELONG_GOLD_COIN, 777);
        game.memory.owed = 500;  // for an attack that isn't over
    });
    pb::CTS_CARD_PACKAGE_COMPLETE_MSG noSet;
    noSet.set_packageid(9999);
    EXPECT_EQ(client.Ask<pb::STC_CARD_PACKAGE_COMPLETE_MSG>(noSet).errorcode(), pb::CARD_COLLECT_AWARD_INCOMPLETE);
    // After each success the client must log in before it goes on. A refusal leaves the present
    // login as it was.
    const auto add = [&] {
        return client.Ask<pb::STC_USER_CREATE_PLAYER_MSG>(pb::CTS_USER_CREATE_PLAYER_MSG()).errorcode();
    };
    EXPECT_EQ(add(), pb::SUCCESS);
    EXPECT_EQ(client.Ask<pb::STC_SPIN_START_MSG>(pb::CTS_SPIN_START_MSG()).errorcode(), pb::FAILURE)
        << "until the login";
    const pb::Player second = client.LogIn().player();
    EXPECT_NE(second.id(), first.id());
    EXPECT_EQ(second.values().gold(), first.values().gold());
    pb::CTS_MODIFY_PLAYER_INFOMATION_MSG name;
    name.set_playername("Ann");
    EXPECT_NE(client.Ask<pb::STC_MODIFY_PLAYER_INFOMATION_MSG>(name).playername(), "Ann") << "as the first is called";
    // The same name is refused before this update and accepted after it, so the update has to
    // stand between the two requests.
    client.Ask<pb::STC_GUIDE_UPDATE_MSG>(pb::CTS_GUIDE_UPDATE_MSG());
    EXPECT_EQ(client.Ask<pb::STC_MODIFY_PLAYER_INFOMATION_MSG>(name).playername(), "Ann") << "if the player wants that";
    const int most = Tables().Param(GlobalParam::MostRoles);
    int64_t last = second.id();
    // Two characters exist already. With a limit of 5 the loop would add three more, and the next
    // request would be one too many.
    for (int count = 2; count < most; ++count) {
        EXPECT_EQ(add(), pb::SUCCESS);
        last = client.LogIn().player().id();
    }
    EXPECT_EQ(add(), pb::CREATE_PLAYER_LIMIT);
    const auto all = client.Ask<pb::STC_USER_ALL_PLAYER_MSG>(pb::CTS_USER_ALL_PLAYER_MSG());
    ASSERT_EQ(all.players_size(), most);
    EXPECT_EQ(all.players(0).playercode(), first.playercode());
    EXPECT_EQ(all.currentplayerid(), last);

    // Thirty hours pass while somebody else plays, well over the eight hours that the first
    // village may count below.
    server.Do([](Game& game) { game.Pass(30 * 3'600'000); });
    // A robot's id belongs to none of the characters kept here, so nobody can go on as that one.
    EXPECT_EQ(GoOnAs(client, Game::RobotId(1)), pb::PARAMETER_ERROR);
    EXPECT_EQ(GoOnAs(client, first.id()), pb::SUCCESS);
    const auto back = client.LogIn().player();
    EXPECT_EQ(back.id(), first.id());
    EXPECT_EQ(back.values().gold(), first.values().gold() + 777);
    EXPECT_EQ(back.civilization().coindurationms(), 8 * 3'600'000) << "the longest that a village works by itself";
    server.Do([](Game& game) {
        const auto& mails = game.mails.mails();
        // The 500 owed for the open attack have come by mail. An unsaved debt would leave no such
        // title.
        EXPECT_TRUE(std::ranges::count(mails, "mail_unfinished_title", &pb::Mail::title)) << game.mails.DebugString();
    });
}

// Each block ends its server before the next one starts on the same folder, so what carries over
// has gone through the files.
TEST_F(Characters, WhoPlayedLastPlaysOnAlsoWhenTheReplyIsLost) {
    int64_t first = 0, second = 0;
    {
        Server server(options);
        TestClient client(server.GameAddress());
        first = client.LogIn().player().id();
        client.Ask<pb::STC_USER_CREATE_PLAYER_MSG>(pb::CTS_USER_CREATE_PLAYER_MSG());
    }
    {
        Server server(options);
        TestClient client(server.GameAddress());
        EXPECT_EQ(client.LogIn().player().id(), first) << "the new one never came";
        client.Ask<pb::STC_USER_CREATE_PLAYER_MSG>(pb::CTS_USER_CREATE_PLAYER_MSG());
        second = client.LogIn().player().id();
    }
    {
        Server server(options);
        TestClient client(server.GameAddress());
        EXPECT_EQ(client.LogIn().player().id(), second);
        pb::CTS_GATE_LOGIN_MSG back;
        server.Do([&back](Game& game) {
            // The session is noted before the change, so that the last step can try to go on with
            // it.
            back.set_sessionid(game.session);
            // The change is to stay without a reply. Hence it goes out with Send, as Ask would
            // wait for an answer.
            game.Drop(pb::CTS_USER_CHANGE_PLAYER);
        });
        pb::CTS_USER_CHANGE_PLAYER_MSG change;
        change.set_playerid(first);
        client.Send(change);
        client.Send(pb::CTS_SPIN_START_MSG());
        client.Receive<pb::STC_KICK_OUT_MSG>();
        // The spin came from a client that still showed the other character. It led to the kick
        // and must not count for the one who plays now.
        server.Do([](Game& game) { EXPECT_EQ(game.Values().spincounter(), 0); });
        EXPECT_EQ(TestClient(server.GameAddress()).Ask<pb::STC_GATE_LOGIN_MSG>(back).errorcode(), pb::FAILURE)
            << "whoever still shows the other one has to log in anew";
    }
    Server(options).Do([&](Game& game) { EXPECT_EQ(game.Id(), first); });
}

TEST_F(Characters, WhoPlayedLastPlaysOnAlsoWhenTheClockWasAhead) {
    MakeTwo();
    auto bo = nlohmann::ordered_json::parse(engine::File::Read(second));
    // Bo's file now claims to be two hours newer, in milliseconds. Vera is saved later but with an
    // earlier time, so savedAt alone would choose the wrong one.
    bo["savedAt"] = bo["savedAt"].get<int64_t>() + 7'200'000;
    bo.erase("playedAt");  // as older files have it
    engine::File::Write(second, bo.dump());
    {
        Game game(options.player);
        ASSERT_EQ(Names(game), "Bo Vera");
        game.Play(game.others[0]);
        game.Save();
    }
    Game game(options.player);
    EXPECT_EQ(Names(game), "Vera Bo");
}

TEST_F(Characters, OneDamagedFileKeepsNobodyElseFromPlaying) {
    MakeTwo();
    for (const auto& [file, name] : {std::pair(options.player, "Bo"), std::pair(second, "Vera")}) {
        // Cut off after 5000 characters, the JSON can't be parsed. The file has to be longer than
        // that for the test to damage anything.
        const std::string whole = engine::File::Read(file), damaged = whole.substr(0, 5000);
        engine::File::Write(file, damaged);
        told.clear();
        Game game(options.player, options.warn);
        EXPECT_EQ(Names(game), name);
        EXPECT_NE(told.find(file.string()), told.npos) << told;
        // A newcomer is saved while one file can't be read. They need a file of their own, since
        // the damaged one must keep its content.
        game.Play(game.Nobody());
        game.MakePlayer("Cy");
        game.Save();
        EXPECT_EQ(engine::File::Read(file), damaged) << "it may be repaired";
        engine::File::Write(file, whole);
        EXPECT_EQ(Game(options.player).Id(), game.Id()) << "which isn't that of the repaired one";
        // Cy's file goes, so that the second round starts with Vera and Bo alone.
        fs::remove(folder / "server-3.json");
    }
}

TEST_F(Characters, ACopyIsSomebodyOfTheirOwn) {
    MakeTwo();
    fs::copy_file(options.player, folder / "server-3.json");
    const Game game(options.player);
    ASSERT_EQ(game.others.size(), 2u);
    EXPECT_EQ(game.Id(), 10002) << "whoever isn't a copy keeps theirs";
    std::set<int64_t> ids{game.Id()};
    for (const Character& vera : game.others) {
        ids.insert(vera.Id());
        // A copy that gets a new id must carry it into its guild as well. Exactly one member has
        // to match in both the number and the code made from it.
        const auto isVera = [&](const pb::GuildMember& member) {
            return member.info().playerid() == vera.Id() && member.info().playercode() == std::to_string(vera.Id());
        };
        EXPECT_EQ(std::ranges::count_if(vera.guild.members(), isVera), 1) << vera.number;
    }
    EXPECT_EQ(ids.size(), 3u);
}

TEST_F(Characters, NobodyLeavesUnsaved) {
    MakeTwo();
    Game game(options.player);
    game.Give(pb::BELONG_GOLD_COIN, 777);
    game.Changed();
    // With a plain file in the folder's place nothing can be written below that path, whatever
    // rights the user has.
    fs::rename(folder, folder.string() + ".away");
    std::ofstream(folder.string()) << "a file where the folder should be";
    EXPECT_THROW(game.Play(game.others[0]), std::runtime_error);
    EXPECT_EQ(Names(game), "Bo Vera");
    fs::remove(folder);
    fs::rename(folder.string() + ".away", folder);
    game.Play(game.others[0]);
    EXPECT_EQ(Names(game), "Vera Bo");
    // After the change others[0] is Bo. His file is read afresh and has to hold the same coins as
    // memory, with the 777 from before the failed attempt.
    EXPECT_EQ(Character::Read(second, game.tables).Values().gold(),
              game.others[0].information.player().values().gold());
}

TEST_F(Characters, WhatOneHasPaidForWaits) {
    MakeTwo();
    const std::string order = "103,10001,7", whole = engine::File::Read(options.player);
    engine::File::Write(options.player, "damaged");
    // This server lives just for the one request, so it is gone before the file is repaired and
    // read again.
    EXPECT_EQ(AskWeb(Server(options).WebAddress(), "/paid", order).first, 503);
    engine::File::Write(options.player, whole);
    Server server(options);
    // The file is whole again, but Bo plays. The order is accepted once others[0] has taken over,
    // so until then the payer is told to come back.
    EXPECT_EQ(AskWeb(server.WebAddress(), "/paid", order).first, 503);
    server.Do([](Game& game) { game.Play(game.others[0]); });
    EXPECT_EQ(AskWeb(server.WebAddress(), "/paid", order).first, 200);
}

}  // namespace
}  // namespace VX::sandbox
