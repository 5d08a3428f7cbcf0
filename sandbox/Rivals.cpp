// The other players: robots with a village each.
#include "sandbox/Rules.h"

namespace VX::sandbox {
namespace {

constexpr int64_t kFirstRobot = 20000;  // + row of the table: a robot's player id
constexpr int kMinutesOfMining = 240;

pb::HeadImage HeadOf(int id) {
    pb::HeadImage head;
    head.set_type(1);
    head.set_headurl(std::to_string(1 + id % 9));
    return head;
}

void QueryPlayer(Game& game, const pb::CTS_QUERY_PLAYER_INFO_MSG& request, pb::STC_QUERY_PLAYER_INFO_MSG& reply) {
    *reply.mutable_player() = game.Rival(request.playerid());
}

void QueryVillage(Game& game, const pb::CTS_QUERY_PLAYER_CIVILIZATION_MSG& request,
                  pb::STC_QUERY_PLAYER_CIVILIZATION_MSG& reply) {
    *reply.mutable_civilization() = game.Rival(request.playerid()).civilization();
}

const Topic rivals([](Rules& rules) {
    rules.Answer(QueryPlayer);
    rules.Answer(QueryVillage);
});

}  // namespace

pb::PlayerSimpleInfo Game::Self() {
    pb::PlayerSimpleInfo self;
    self.set_playerid(Player().id());
    self.set_playername(Values().playername());
    self.set_playercode(Player().playercode());
    self.set_cup(Values().cup());
    self.set_star(Values().star());
    self.set_power(Village().power());
    self.set_level(Village().level());
    self.set_online(true);
    *self.mutable_headimage() = Values().headimage();
    *self.mutable_civilization() = Village();
    return self;
}

pb::PlayerSimpleInfo Game::Rival(int64_t playerId) const {
    const auto* robot = tables.CfgRobot.Get(int(playerId - kFirstRobot));
    if (!robot) throw Refusal{pb::PARAMETER_ERROR};
    pb::PlayerSimpleInfo rival;
    rival.set_playerid(playerId);
    rival.set_playercode(std::to_string(playerId));
    rival.set_playername(robot->name());
    rival.set_totalcoin(robot->coin());
    rival.set_cup(robot->cup());
    rival.set_star(robot->star());
    rival.set_maxattackcoin(robot->coin() / 10);
    rival.set_offlinems(int64_t(robot->id()) * 600'000);
    *rival.mutable_headimage() = HeadOf(robot->id());
    *rival.mutable_civilization() = MakeVillage(robot->civilization(), robot->buildingLevel());
    auto& mines = *rival.mutable_civilization()->mutable_playermine() = MakeMines(1 + robot->buildingLevel() / 2);
    WorkMines(mines, kMinutesOfMining);
    rival.set_power(rival.civilization().power());
    rival.set_level(rival.civilization().level());
    return rival;
}

int64_t Game::RobotId(int row) { return kFirstRobot + row; }

pb::PlayerSimpleInfo Game::AnyRival() {
    constexpr size_t kNear = 8;
    std::vector<std::pair<int, int>> robots;  // levels away from the player, and row
    for (const auto& robot : tables.CfgRobot.items())
        robots.emplace_back(std::abs(robot.buildingLevel() - Village().level()), robot.id());
    std::ranges::sort(robots);
    return Rival(RobotId(robots[size_t(Between(0, int(std::min(kNear, robots.size())) - 1))].second));
}

void Game::ChooseRichling() {
    const auto rival = AnyRival();
    auto& richling = *Values().mutable_richling();
    richling.set_playerid(rival.playerid());
    richling.set_playername(rival.playername());
    richling.set_totalcoin(rival.totalcoin());
    *richling.mutable_headimage() = rival.headimage();
}

}  // namespace VX::sandbox
