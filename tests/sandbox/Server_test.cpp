/*
 * Runs the sandbox server inside the test process and checks it from outside and inside at once.
 * TestClient plays through the game address, AskWeb fetches or posts through the web address, and
 * Server::Do hands a function the Game behind both, to arrange what comes next or look at what
 * came of it. A connection has to log in before it may spin. Tests of the saved game start several
 * servers one after another on the same player file, each ended before the next one reads it.
 */
#include "sandbox/Server.h"

#include <sys/fsuid.h>
#include <unistd.h>

#include <boost/asio.hpp>
#include <fstream>
#include <thread>

#include "data/ServerlistObject.h"
#include "engine/assets/Catalogue.h"
#include "engine/program/File.h"
#include "sandbox/Commands.h"
#include "sandbox/Neighbours.h"
#include "tests/sandbox/TestClient.h"

namespace VX::sandbox {
namespace {

pb::CTS_SPIN_START_MSG Spin(int bet = 1) {
    pb::CTS_SPIN_START_MSG spin;
    spin.set_bet(bet);
    return spin;
}

TEST(SandboxServer, ANewPlayerLogsInAndSpins) {
    Server server;
    TestClient client(server.GameAddress());
    const auto player = client.LogIn().player();
    EXPECT_EQ(player.values().playername(), "Ann");
    EXPECT_EQ(player.civilization().bulidings_size(), 5);

    // Fixing the award beforehand makes the outcome certain, so the reply can be checked for the
    // target that belongs to an attack.
    server.Do([](Game& game) { game.nextAward = pb::SPIN_AWARD_ATTACK; });
    const auto spun = client.Ask<pb::STC_SPIN_START_MSG>(Spin(3));
    EXPECT_EQ(spun.leftspin(), player.civilization().spin() - 3);
    EXPECT_EQ(spun.spinresult().awardtype(), pb::SPIN_AWARD_ATTACK);
    EXPECT_GT(spun.attacktarget().civilization().id(), 0);
}

TEST(SandboxServer, OnlyThePlayersConnectionPlays) {
    Server server;
    // A connection without a login gets failures as replies but stays open, which is why it can
    // ask twice.
    TestClient stranger(server.GameAddress());
    EXPECT_EQ(stranger.Ask<pb::STC_SPIN_START_MSG>(Spin()).errorcode(), pb::FAILURE);
    EXPECT_EQ(stranger.Ask<pb::STC_GATE_LOGIN_MSG>(pb::CTS_GATE_LOGIN_MSG()).errorcode(), pb::FAILURE);

    TestClient first(server.GameAddress()), second(server.GameAddress());
    first.LogIn();
    second.LogIn();
    // The second login pushes the first one out. The first is told so and keeps its connection,
    // but its spins now fail.
    first.Receive<pb::STC_KICK_OUT_MSG>();
    EXPECT_EQ(first.Ask<pb::STC_SPIN_START_MSG>(Spin()).errorcode(), pb::FAILURE);
    EXPECT_EQ(second.Ask<pb::STC_SPIN_START_MSG>(Spin()).errorcode(), pb::SUCCESS);
}

uint16_t PortOf(const std::string& address) { return uint16_t(std::stoi(address.substr(address.rfind(':') + 1))); }

TEST(SandboxServer, IsToldFromOtherProgramsOnItsPort) {
    const Server server;
    const std::string here = "127.0.0.1";
    // The web port is taken too, so a port in use is not enough for Answers; IsFree is what tells
    // whether it is in use.
    EXPECT_TRUE(Server::Answers(here, PortOf(server.GameAddress())));
    EXPECT_FALSE(Server::Answers(here, PortOf(server.WebAddress())));  // as any program for the web
    EXPECT_FALSE(Server::IsFree(here, PortOf(server.WebAddress())));
}

// What this thread opens as long as this lives is somebody else's.
struct AsSomebodyElse {
    // Linux keeps this id per thread, so the server's other threads are not affected. setfsuid
    // reports no error, hence the check at the start of the test below.
    AsSomebodyElse() { setfsuid(12345); }
    // Goes back to the real user, not to the id before, so the end of a nested one would end the
    // outer one as well.
    ~AsSomebodyElse() { setfsuid(getuid()); }
};

TEST(SandboxServer, EverybodyOnThisComputerHasTheirOwn) {
    // An id of -1 is invalid: the call changes nothing and returns the id in force. If that is
    // still our own, the switch had no effect.
    if (const AsSomebodyElse they; setfsuid(uid_t(-1)) == int(getuid()))
        GTEST_SKIP() << "only root can be somebody else";
    Server::Options options;
    {
        boost::asio::io_context context;
        // Port 0 lets the system pick a free one. The other identity lasts just while the acceptor
        // is opened, so the socket is theirs while this thread is itself again when it looks for a
        // place.
        const auto theirs = [&context] {
            const AsSomebodyElse they;
            return boost::asio::ip::tcp::acceptor(context, {boost::asio::ip::address_v4::loopback(), 0});
        }();
        options.gamePort = theirs.local_endpoint().port();
        options.address = Neighbours::FindPlace({options.gamePort});
        EXPECT_NE(options.address, "127.0.0.1");
    }
    Server mine(options);
    EXPECT_EQ(Neighbours::FindPlace({options.gamePort}), options.address) << "I stay there when they have gone";
    EXPECT_EQ(mine.GameAddress(), fmt::format("ws://{}:{}/ws", options.address, options.gamePort));
    TestClient(mine.GameAddress()).LogIn();
    // Declared after the server, so this thread is itself again before the server is destroyed.
    const AsSomebodyElse they;
    EXPECT_ANY_THROW(TestClient(mine.GameAddress()));
    EXPECT_ANY_THROW(AskWeb(mine.WebAddress(), "/command", "grow 5"));
}

TEST(SandboxServer, RepliesFailOnDemand) {
    Server server;
    TestClient client(server.GameAddress());
    client.LogIn();
    // Each of the three is used up by one spin, in this order: the first is refused, the second
    // loses its reply, the third has its reply held.
    server.Do([](Game& game) {
        game.Refuse(pb::CTS_SPIN_START, pb::SPIN_LIMIT);
        game.Drop(pb::CTS_SPIN_START);
        game.Hold(pb::CTS_SPIN_START);
    });
    // The game counts a spin even if its reply is dropped or held, but not a refused one. Waiting
    // for 3 makes sure that all are played before Release.
    const auto spins = [&server] {
        int count = 0;
        server.Do([&](Game& game) { count = game.Values().spincounter(); });
        return count;
    };
    EXPECT_EQ(client.Ask<pb::STC_SPIN_START_MSG>(Spin()).errorcode(), pb::SPIN_LIMIT);
    client.Send(Spin());  // dropped
    client.Send(Spin());  // held
    client.Send(Spin());  // waits behind it
    while (spins() < 3) std::this_thread::yield();
    server.Do([](Game& game) { game.Release(); });
    // The dropped reply was number 1, so the held one brings 2 and the one behind it 3.
    for (const int spin : {2, 3}) EXPECT_EQ(client.Receive<pb::STC_SPIN_START_MSG>().spincounter(), spin);
    server.Do([](Game& game) { game.Cut(); });
    EXPECT_TRUE(client.IsClosed());
}

TEST(SandboxServer, PushesComeLateOnDemand) {
    Server server;
    TestClient client(server.GameAddress());
    client.LogIn();
    server.Do([](Game& game) { game.PushLate(60'000); });
    pb::CTS_GM_COMMAND_MSG coins;
    coins.set_command("coin 5");
    client.Ask<pb::STC_GM_COMMAND_MSG>(coins);
    // Moves the game's time on by the whole delay, so the test need not wait a minute for the
    // push.
    server.Do([](Game& game) { game.Pass(60'000); });
    client.Receive<pb::STC_BELONGINGS_CHANGE_MSG>();
}

// Gives each test process its own folder by its process id. The folder need not exist: remove_all
// accepts a missing one.
class SavedGame : public testing::Test {
protected:
    SavedGame() { options.player = folder / "player.json"; }
    ~SavedGame() override { std::filesystem::remove_all(folder); }
    const std::filesystem::path folder = testing::TempDir() + fmt::format("player{}", getpid());
    Server::Options options;
};

TEST_F(SavedGame, GoesOnWhereItEnded) {
    {
        Server server(options);
        TestClient client(server.GameAddress());
        client.LogIn();
        client.Ask<pb::STC_SPIN_START_MSG>(Spin(7));
    }
    {
        Server server(options);
        TestClient client(server.GameAddress());
        const auto player = client.LogIn().player();
        // Counts spins, not the bet of 7.
        EXPECT_EQ(player.values().spincounter(), 1);
        EXPECT_EQ(player.values().playername(), "Ann");
        EXPECT_EQ(AskWeb(server.WebAddress(), "/command", "pass 300").first, 200);
    }
    // 300 minutes are 18'000'000 ms, which is 5 hours. The division rounds down, so the moments
    // the test itself takes do no harm.
    Server(options).Do([](Game& game) { EXPECT_EQ(game.Village().coindurationms() / 3'600'000, 5); });
}

TEST_F(SavedGame, IsWrittenAsSoonAsThereIsRoom) {
    std::string told;
    options.warn = [&told](const std::string& line) { told += line + "\n"; };
    // With a plain file in place of the folder, the path below it cannot be created and saving
    // fails until the file is removed.
    std::ofstream(folder.string()) << "a file where the folder should be";
    Server server(options);
    const auto saysSoon = [&](const char* what) {
        bool says = false;
        // Looks up to 200 times with 20 ms between, so it gives up after 4 seconds at the
        // earliest.
        for (int i = 0; i < 200 && !says; ++i) {
            std::this_thread::sleep_for(std::chrono::milliseconds(20));
            server.Do([&](Game&) { says = told.find(what) != told.npos; });
        }
        return says;
    };
    AskWeb(server.WebAddress(), "/command", "grow 5");
    EXPECT_TRUE(saysSoon("Not a directory")) << told;
    // Leaves time for more failures. The count of lines below allows one for the trouble and one
    // for its end, so a lasting failure must not be repeated.
    std::this_thread::sleep_for(std::chrono::seconds(1));
    std::filesystem::remove(folder);
    EXPECT_TRUE(saysSoon("saved again")) << told;
    EXPECT_EQ(std::ranges::count(told, '\n'), 2) << told;
    EXPECT_TRUE(std::filesystem::exists(options.player));
}

TEST_F(SavedGame, CanBeChangedByHandWithinReason) {
    Server(options).Do([](Game& game) {
        game.MakePlayer("Ann");
        game.Village().set_spin(0);
        // The next server finds the saved time eight hours behind and makes up for it, here with
        // 40 spins from 0.
        game.memory.time -= 8 * 3'600'000;  // as if the game had slept
        game.Changed();
    });
    Server(options).Do([](Game& game) { EXPECT_EQ(game.Village().spin(), 40) << "it catches up"; });
    // The saved file has to be longer than 5000 bytes, or this cut would leave it whole.
    const std::string damaged = engine::File::Read(options.player).substr(0, 5000);
    engine::File::Write(options.player, damaged);
    try {
        Server server(options);
        ADD_FAILURE() << "a new player would begin";
    } catch (const std::runtime_error& failure) {
        EXPECT_TRUE(std::string_view(failure.what()).find("move it away") != std::string_view::npos) << failure.what();
    }
    // The refused file must stay as it was, so that its owner can still rescue it.
    EXPECT_EQ(engine::File::Read(options.player), damaged);
}

TEST(SandboxServer, TellsClientsWhereToPlay) {
    Server server;
    const std::string path = "/internal/debug/serverlist_android.json";
    const auto open = ServerlistObject::Parse(AskWeb(server.WebAddress(), path).second);
    EXPECT_EQ(open.serverUrl, server.GameAddress());
    EXPECT_EQ(open.serverState, 0);
    EXPECT_EQ(AskWeb(server.WebAddress(), "/command", "maintenance on").first, 200);
    EXPECT_EQ(AskWeb(server.WebAddress(), "/command", "version 9.9.9").first, 200);
    const auto closed = ServerlistObject::Parse(AskWeb(server.WebAddress(), path).second);
    EXPECT_EQ(closed.serverState, 1);
    EXPECT_EQ(closed.version, "9.9.9");
    EXPECT_FALSE(closed.notice.at("en").empty());

    const std::string content = "/assetshot/debug/";
    const engine::Catalogue catalogue(AskWeb(server.WebAddress(), content + "catalogue.json").second);
    const auto& file = catalogue.Files().front();
    // Files are fetched by the hash the catalogue gives, and the size given there must match the
    // bytes served.
    EXPECT_EQ(int64_t(AskWeb(server.WebAddress(), content + file.hash).second.size()), file.size);
    EXPECT_EQ(AskWeb(server.WebAddress(), "/assetshot/..").first, 404);
    // A name of 256 characters is one more than Linux file systems usually allow, and still has to
    // end in a plain 404.
    EXPECT_EQ(AskWeb(server.WebAddress(), "/" + std::string(256, 'a')).first, 404);
}

TEST(SandboxServer, ObeysNoWebPage) {
    Server server;
    const std::string page = "http://127.0.0.1:8080";
    EXPECT_EQ(AskWeb(server.WebAddress(), "/command", "grow 5", page).first, 403);
    EXPECT_ANY_THROW(TestClient(server.GameAddress(), page));
    // "grow 5" makes a player when it is obeyed, so having none shows that the command did
    // nothing.
    server.Do([](Game& game) { EXPECT_FALSE(game.HasPlayer()); });
}

TEST(SandboxServer, WhatFailsEndsAlone) {
    Server::Options options;
    // Throws while a spin is being handled, to see how far the failure spreads.
    options.log = [](const std::string& line) {
        if (line.starts_with("CTS_SPIN")) throw std::runtime_error("no spin");
    };
    std::string told;
    options.warn = [&told](const std::string& line) { told += line; };
    Server server(options);
    TestClient client(server.GameAddress());
    client.LogIn();
    client.Send(Spin());
    EXPECT_TRUE(client.IsClosed());
    // The text is compared as a whole, so a second warning would fail here too.
    server.Do([&](Game&) { EXPECT_EQ(told, "no spin"); });
    TestClient(server.GameAddress()).LogIn();
}

TEST(SandboxServer, CommandsMakeThePlayerWhomTheyChange) {
    for (const char* command :
         {"item 3 100", "coin 5", "cards 1", "attacked", "grow 5", "explore 110", "friends 50", "union 6", "score 1"}) {
        // A fresh game for each command, since one shared by all would have its player after the
        // first.
        Game game;
        Command(game, command);
        EXPECT_TRUE(game.HasPlayer()) << command;
    }
}

TEST(SandboxServer, ASlowLineGetsWholeAnswersAndWhoStopsReadingIsLetGo) {
    Server::Options options;
    // The slow reader below takes longer than this in all, but never pauses that long.
    options.patience = std::chrono::seconds(1);
    Server server(options);
    constexpr size_t kLarge = 8 << 20;
    server.Do([](Game& game) { game.files["large"] = std::string(kLarge, 'x'); });
    boost::asio::io_context context;
    const std::string address = server.WebAddress();
    const auto port = uint16_t(std::stoi(address.substr(address.rfind(':') + 1)));
    const auto ask = [&] {
        boost::asio::ip::tcp::socket line(context, boost::asio::ip::tcp::v4());
        // A small buffer keeps the system from taking in the whole answer for a client that does
        // not read. It is set before connecting because TCP settles its window scaling then.
        line.set_option(boost::asio::socket_base::receive_buffer_size(1 << 16));
        line.connect({boost::asio::ip::address_v4::loopback(), port});
        boost::asio::write(line, boost::asio::buffer(std::string("GET /large HTTP/1.1\r\nHost: a\r\n\r\n")));
        return line;
    };
    // Reads pieces of 262'144 bytes until the connection ends and counts the bytes of the last,
    // partial piece as well.
    const auto read = [](boost::asio::ip::tcp::socket& line, std::chrono::milliseconds pause) {
        std::vector<char> piece(kLarge / 32);
        boost::system::error_code ended;
        size_t size = 0;
        for (; !ended; std::this_thread::sleep_for(pause))
            size += boost::asio::read(line, boost::asio::buffer(piece), ended);
        return size;
    };
    // Both ask before either reads. The slow one needs at least 32 pauses of 80 ms, about 2.6
    // seconds, and all that time the silent one takes nothing, well beyond the patience of one
    // second.
    auto slow = ask(), silent = ask();
    // More than the file's size, because the headers are counted too.
    EXPECT_GT(read(slow, std::chrono::milliseconds(80)), kLarge);
    EXPECT_LT(read(silent, {}), kLarge);
}

TEST(SandboxServer, BringsWhatWasPaidFor) {
    Server server;
    TestClient client(server.GameAddress());
    const auto player = client.LogIn().player();
    // The parts are the shop's id, the player's id and a number for the order, by which a repeated
    // notice can be told from a new purchase.
    const std::string order = fmt::format("103,{},7", player.id());
    EXPECT_EQ(AskWeb(server.WebAddress(), "/paid", order).first, 200);
    const auto push = client.Receive<pb::STC_SHOP_PAY_NOTIFY_MSG>();
    EXPECT_EQ(push.shopid(), 103);
    EXPECT_EQ(push.items(0).count(), 350);
    EXPECT_EQ(AskWeb(server.WebAddress(), "/paid", order).first, 200) << "told again, it brings nothing more";
    // After two notices of the same order the player has 350 more spins, not 700.
    server.Do([&](Game& game) { EXPECT_EQ(game.Village().spin(), player.civilization().spin() + 350); });
    for (const char* wrong : {"301,10001,8", "103,10001", "x"})
        EXPECT_EQ(AskWeb(server.WebAddress(), "/paid", wrong).first, 400) << wrong;
}

}  // namespace
}  // namespace VX::sandbox
