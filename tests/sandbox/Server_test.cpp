#include "sandbox/Server.h"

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

    server.Do([](Game& game) { game.nextAward = pb::SPIN_AWARD_ATTACK; });
    const auto spun = client.Ask<pb::STC_SPIN_START_MSG>(Spin(3));
    EXPECT_EQ(spun.leftspin(), player.civilization().spin() - 3);
    EXPECT_EQ(spun.spinresult().awardtype(), pb::SPIN_AWARD_ATTACK);
    EXPECT_GT(spun.attacktarget().civilization().id(), 0);
}

TEST(SandboxServer, OnlyThePlayersConnectionPlays) {
    Server server;
    TestClient stranger(server.GameAddress());
    EXPECT_EQ(stranger.Ask<pb::STC_SPIN_START_MSG>(Spin()).errorcode(), pb::FAILURE);
    EXPECT_EQ(stranger.Ask<pb::STC_GATE_LOGIN_MSG>(pb::CTS_GATE_LOGIN_MSG()).errorcode(), pb::FAILURE);

    TestClient first(server.GameAddress()), second(server.GameAddress());
    first.LogIn();
    second.LogIn();
    first.Receive<pb::STC_KICK_OUT_MSG>();
    EXPECT_EQ(first.Ask<pb::STC_SPIN_START_MSG>(Spin()).errorcode(), pb::FAILURE);
    EXPECT_EQ(second.Ask<pb::STC_SPIN_START_MSG>(Spin()).errorcode(), pb::SUCCESS);
}

TEST(SandboxServer, RepliesFailOnDemand) {
    Server server;
    TestClient client(server.GameAddress());
    client.LogIn();
    server.Do([](Game& game) {
        game.Refuse(pb::CTS_SPIN_START, pb::SPIN_LIMIT);
        game.Drop(pb::CTS_SPIN_START);
        game.Hold(pb::CTS_SPIN_START);
    });
    EXPECT_EQ(client.Ask<pb::STC_SPIN_START_MSG>(Spin()).errorcode(), pb::SPIN_LIMIT);
    client.Send(Spin());  // dropped
    client.Send(Spin());  // held
    EXPECT_EQ(client.Ask<pb::STC_SPIN_START_MSG>(Spin()).spincounter(), 3);
    server.Do([](Game& game) { game.Release(); });
    EXPECT_EQ(client.Receive<pb::STC_SPIN_START_MSG>().spincounter(), 2);
    server.Do([](Game& game) { game.Cut(); });
    EXPECT_TRUE(client.IsClosed());
}

}  // namespace
}  // namespace VX::sandbox
