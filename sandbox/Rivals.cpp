// The other players: robots with a village each.
#include <boost/algorithm/string/predicate.hpp>
#include <ranges>

#include "sandbox/Rules.h"

namespace VX::sandbox {
namespace {

constexpr int64_t kFirstRobot = 20000;  // + row of the table: a robot's player id
constexpr int kMinutesOfMining = 240, kTopMineLevel = 40;
constexpr int64_t kDay = 24 * 3'600'000;
constexpr size_t kNear = 5;
constexpr const char* kNamesake = "Quentin";  // whom the table calls as the player is called

// Picks one of nine pictures by the row, so a robot always has the same one: row 8 gets 9, row 9
// gets 1 again.
pb::HeadImage HeadOf(int id) {
    pb::HeadImage head;
    head.set_type(1);
    head.set_headurl(std::to_string(1 + id % 9));
    return head;
}

// Ids of neither the player nor a robot end in the refusal that Rival throws.
pb::PlayerSimpleInfo Anybody(Game& game, int64_t playerId) {
    return playerId == game.Player().id() ? game.Self() : game.Rival(playerId);
}

// The rows of those whose villages are about as high as the player's.
std::vector<int> Near(Game& game, const std::set<int64_t>& without = {}) {
    std::vector<std::pair<int, int>> robots;  // levels away from the player, and row
    for (const auto& robot : game.tables.CfgRobot.items())
        if (!without.contains(Game::RobotId(robot.id())))
            robots.emplace_back(std::abs(robot.buildingLevel() - game.Village().level()), robot.id());
    // Pairs sort by distance first and by row second, so of two robots equally far away the lower
    // row comes first.
    std::ranges::sort(robots);
    std::vector<int> rows;
    // Gives fewer than kNear rows if the table, less the excluded ones, has no more.
    for (size_t i = 0; i < std::min(kNear, robots.size()); ++i) rows.push_back(robots[i].second);
    return rows;
}

void QueryPlayer(Game& game, const pb::CTS_QUERY_PLAYER_INFO_MSG& request, pb::STC_QUERY_PLAYER_INFO_MSG& reply) {
    *reply.mutable_player() = Anybody(game, request.playerid());
}

void QueryVillage(Game& game, const pb::CTS_QUERY_PLAYER_CIVILIZATION_MSG& request,
                  pb::STC_QUERY_PLAYER_CIVILIZATION_MSG& reply) {
    *reply.mutable_civilization() = Anybody(game, request.playerid()).civilization();
}

// Whoever lost all has it again after a day.
void Recover(Game& game, int64_t ms) {
    for (auto& [rival, coins] : game.memory.robbed) {
        const auto* robot = game.tables.CfgRobot.Get(int(rival - kFirstRobot));
        // What comes back depends on the robot's coins, not on the loss: one with 24,000 coins
        // regains 1000 an hour. Half a second brings only about 0.14 of a coin, so losses are kept
        // as fractions. A robot that is no longer in the table has its loss set to 0.
        coins -= robot ? double(robot->coin()) * double(ms) / kDay : coins;
    }
    // Drops whoever has recovered; a negative loss would otherwise make the rival richer than the
    // table says.
    std::erase_if(game.memory.robbed, [](const auto& robbed) { return robbed.second <= 0; });
}

const Topic rivals([](Rules& rules) {
    rules.Answer(QueryPlayer);
    rules.Answer(QueryVillage);
    rules.Provide([](Game& game) {
        // A saved player keeps the richling already chosen.
        if (!game.Values().has_richling()) game.ChooseRichling();
    });
    rules.Meanwhile(Recover);
});

}  // namespace

pb::PlayerSimpleInfo Character::Self() const {
    const auto& player = information.player();
    pb::PlayerSimpleInfo self;
    self.set_playerid(player.id());
    self.set_playername(player.values().playername());
    self.set_playercode(player.playercode());
    self.set_cup(player.values().cup());
    self.set_star(player.values().star());
    self.set_power(player.civilization().power());
    self.set_level(player.civilization().level());
    self.set_online(true);
    self.set_vip(player.values().vip());
    *self.mutable_headimage() = player.values().headimage();
    *self.mutable_civilization() = player.civilization();
    return self;
}

// Builds the robot anew from its table row at each call, less what memory.robbed says it has lost.
// Unknown ids are refused with an exception, so callers always get a complete rival.
pb::PlayerSimpleInfo Game::Rival(int64_t playerId) const {
    const auto* robot = tables.CfgRobot.Get(int(playerId - kFirstRobot));
    if (!robot) throw Refusal{pb::PARAMETER_ERROR};
    pb::PlayerSimpleInfo rival;
    rival.set_playerid(playerId);
    rival.set_playercode(std::to_string(playerId));
    const auto name = names.find(playerId);
    rival.set_playername(name == names.end() ? robot->name() : name->second);
    // Ignores case, so that no rival looks like the player by name.
    if (boost::iequals(rival.playername(), information.player().values().playername())) rival.set_playername(kNamesake);
    const auto robbed = memory.robbed.find(playerId);
    // The loss is cut to whole coins: one of 99.9 takes off 99.
    rival.set_totalcoin(robot->coin() - (robbed == memory.robbed.end() ? 0 : int64_t(robbed->second)));
    rival.set_cup(robot->cup());
    rival.set_star(robot->star());
    rival.set_maxattackcoin(rival.totalcoin() / 10);
    rival.set_offlinems(int64_t(robot->id()) * 600'000);
    *rival.mutable_headimage() = HeadOf(robot->id());
    auto& village = *rival.mutable_civilization() = MakeVillage(robot->civilization(), robot->buildingLevel());
    if (village.level() == 1)  // bare sites are nothing to attack: all but one look built, which makes nobody stronger
        for (auto& building : *village.mutable_bulidings() | std::views::drop(1)) building.set_level(2);
    // Building level 10 gives mine level 6; from level 78 on it stays at 40.
    const int mineLevel = std::min(1 + robot->buildingLevel() / 2, kTopMineLevel);
    *village.mutable_playermine() = MakeMines(mineLevel, kMinutesOfMining);
    rival.set_power(rival.civilization().power());
    rival.set_level(rival.civilization().level());
    rival.set_vip(robot->id() % 4 == 1);
    return rival;
}

int64_t Game::RobotId(int row) { return kFirstRobot + row; }

// Places count from 1 in the order of the table and wrap around: in a table of 100, place 101 is
// the first robot again.
int64_t Game::RobotAt(int place) const {
    const auto& robots = tables.CfgRobot.items();
    return RobotId(robots[size_t(place - 1) % robots.size()].id());
}

// At least one robot has to be left outside of without, since both ways below take an element of
// the list unchecked.
pb::PlayerSimpleInfo Game::AnyRival(const std::set<int64_t>& without) {
    const auto near = Near(*this, without);
    // A new player gets the lowest row among the near ones, without chance, so the beginning is
    // the same each time.
    if (IsNew()) return Rival(RobotId(*std::ranges::min_element(near)));  // the weakest
    return Rival(RobotId(near[size_t(Between(0, int(near.size()) - 1))]));
}

pb::PlayerSimpleInfo Game::MeetRival() {
    constexpr size_t kRemembered = 4;
    const auto rival = AnyRival({met.begin(), met.end()});
    met.push_back(rival.playerid());
    // Only the last four are kept, so a rival can return at the fifth meeting after it at the
    // earliest.
    if (met.size() > kRemembered) met.erase(met.begin(), met.end() - kRemembered);
    return rival;
}

void Game::ChooseRichling() {
    pb::PlayerSimpleInfo rival;
    // An empty id means that none is chosen yet, so the first is taken even without coins. After
    // that only a strictly richer one replaces it, and ties go to the one nearer in level.
    for (const int row : Near(*this))
        if (const auto other = Rival(RobotId(row)); !rival.playerid() || other.totalcoin() > rival.totalcoin())
            rival = other;
    auto& richling = *Values().mutable_richling();
    richling.set_playerid(rival.playerid());
    richling.set_playername(rival.playername());
    // A copy of the coins at this moment: later losses or recovery don't show in it until a
    // richling is chosen again.
    richling.set_totalcoin(rival.totalcoin());
    richling.set_vip(rival.vip());
    *richling.mutable_headimage() = rival.headimage();
}

void Game::Rob(int64_t rivalId, int64_t coins) {
    // Takes no more than the rival has now, and adds to earlier losses that haven't been made up
    // for.
    memory.robbed[rivalId] += double(std::min(coins, Rival(rivalId).totalcoin()));
}

}  // namespace VX::sandbox
