// Leaderboards, the group of the score-rank event, and what sharing and inviting bring.
#include "sandbox/Rules.h"

namespace VX::sandbox {
namespace {

constexpr int kGroupSize = 10;

// Types other than power, cup and star are ranked by level.
int64_t ValueOf(const pb::PlayerSimpleInfo& player, pb::RankType type) {
    if (type == pb::RANK_POWER) return player.power();
    if (type == pb::RANK_CUP) return player.cup();
    return type == pb::RANK_STAR ? player.star() : player.level();
}

// The world is all robots, an area every third of them.
void Query(Game& game, const pb::CTS_QUERY_RANK_MSG& request, pb::STC_QUERY_RANK_MSG& reply) {
    // The player goes in first, and the stable sort below keeps that order among equals, so a tie
    // ranks the player ahead of the robots.
    std::vector<pb::PlayerSimpleInfo> players{game.Self()};
    for (const auto& robot : game.tables.CfgRobot.items())
        if (request.globalrank() || robot.id() % 3 == 0) players.push_back(game.Rival(Game::RobotId(robot.id())));
    std::ranges::stable_sort(players, std::greater(),
                             [&](const auto& player) { return ValueOf(player, request.ranktype()); });
    for (const auto& player : players) {
        auto& rank = *reply.add_rankinfos();
        // The size already counts the entry just added, so ranks start at 1.
        rank.set_rank(reply.rankinfos_size());
        rank.set_ranktype(request.ranktype());
        rank.set_score(ValueOf(player, request.ranktype()));
        *rank.mutable_info() = player;
        // Copies the finished entry, which is why it comes after all the setters.
        if (player.playerid() == game.Player().id()) *reply.mutable_selfrankinfo() = rank;
    }
}

void QueryGroup(Game& game, const pb::CTS_RANK_ACT_TEAM_MSG&, pb::STC_RANK_ACT_TEAM_MSG& reply) {
    for (const auto& activity : game.activities.activities()) {
        const auto* row = game.tables.CfgActivity.Get(activity.id());
        // An activity whose row is gone from the table is skipped like one of another type.
        if (!row || row->type() != Game::kScoreRank) continue;
        *reply.add_teams() = game.League(activity);
    }
}

// Clients ask for it after a league, until they are told of none.
void ClaimRank(Game& game, const pb::CTS_RANK_ACT_AWARD_MSG& request, pb::STC_RANK_ACT_AWARD_MSG& reply) {
    // A last team of 0 means that nothing is left to claim, so a request for team 0 must be
    // refused before the comparison, which it would otherwise pass.
    if (!request.teamid() || game.activities.lastteamid() != request.teamid()) throw Refusal{pb::AWARD_COLLECTED};
    game.activities.set_lastteamid(0);
    // The exchange empties the stored awards while the loop walks the old ones, so they can't be
    // given a second time.
    for (const auto& [item, count] : std::exchange(game.memory.leagueAwards, {})) {
        auto& award = *reply.add_awards();
        award.set_id(item);
        award.set_count(count);
        game.Give(award);
    }
}

void Share(Game& game, const pb::CTS_SHARE_AWARD_MSG&, pb::STC_SHARE_AWARD_MSG& reply) {
    auto& share = *game.Values().mutable_share();
    *reply.mutable_awards() = share.awards();
    // The reply has its copy of the awards by now. They are cleared after being given, so sharing
    // again gives nothing until something adds new ones.
    for (const auto& award : share.awards()) game.Give(award);
    share.clear_awards();
    share.set_state(pb::AWARD_COLLECT);
    *reply.mutable_share() = share;
}

void TellInviter(Game& game, const pb::CTS_ADJUST_SHARE_MSG& request, pb::STC_ADJUST_SHARE_MSG& reply) {
    auto& invitations = *game.information.mutable_adjustshare();
    invitations.set_shardfromplayerid(request.shardfromplayerid());
    *reply.mutable_adjustshare() = invitations;
}

void MakeRewards(Game& game) {
    *game.Values().mutable_share()->add_awards() = game.Prize(4);
    auto& invitations = *game.information.mutable_adjustshare();
    invitations.set_maxcount(5);
    *invitations.mutable_shardoneaward() = game.Prize(4);
    for (const int size : {9, 10}) *invitations.add_shardfinishaward() = game.Prize(size);
}

void SetRankAwards(Game& game) {
    // This runs for saved players too, whose list is already filled. Without clearing it, each
    // award would be there twice, and EndLeague would add both up.
    game.information.clear_actrankawards();
    for (const auto& activity : game.tables.CfgActivity.items()) {
        if (activity.type() != Game::kScoreRank) continue;
        // The prize shrinks by 2 with each rank: the first gets Prize(20), the tenth Prize(2).
        for (int rank = 1; rank <= kGroupSize; ++rank) {
            auto& award = *game.information.add_actrankawards();
            award.set_activityid(activity.id());
            award.set_ranking(rank);
            *award.add_items() = game.Prize(2 * (kGroupSize + 1 - rank));
        }
    }
}

void TellInvitations(Game& game) {
    pb::STC_ADJUST_SHARE_NOTIFY_MSG push;
    *push.mutable_adjustshare() = game.information.adjustshare();
    game.Push(push);
}

constexpr int kBeginner = 150;  // the fewest points that the next league's rivals reckon with

const Topic ranks([](Rules& rules) {
    rules.Answer(Query);
    rules.Answer(QueryGroup);
    rules.Answer(ClaimRank);
    rules.Answer(Share);
    rules.Answer(TellInviter);
    rules.NewPlayer(MakeRewards);
    rules.Provide(SetRankAwards);
    rules.Tell(TellInvitations);
});

}  // namespace

// The group in the course of the league: rivals of the player's chapter, some of whom end above what the player
// scored last time, and some below.
pb::ActRankTeam Game::League(const pb::Activity& league) const {
    // Nothing of the group is stored. It is worked out anew from the league's time, the player's
    // score and the points of last time, so the same state gives the same group.
    pb::ActRankTeam team;
    team.set_id(league.id());
    team.set_activityid(league.id());
    const auto add = [&](const pb::PlayerSimpleInfo& player, int score) {
        auto& member = *team.add_members();
        member.set_playerid(player.playerid());
        member.set_playername(player.playername());
        member.set_score(score);
        *member.mutable_headimage() = player.headimage();
    };
    add(Self(), league.score());
    // The share of the event that is over: 0 while all of kEventMs is left, 1 when nothing is.
    const double past = 1 - double(league.leftsecond()) / kEventMs;
    const int top = int(tables.CfgRobot.items().size());
    // Counts the robots whose chapter is no higher than the player's, which serves as a place in
    // the table.
    const int nearest = int(std::ranges::count_if(tables.CfgRobot.items(), [this](const CfgRobotItem& robot) {
        return robot.civilization() <= information.player().civilization().id();
    }));
    // Nine places from here on must fit into the table. With 100 robots and 50 counted, first is
    // 45 and the rivals are 45 to 53; the last possible start is 92. The table needs at least nine
    // robots, or the bounds of the clamp would cross.
    const int first = std::clamp(nearest - kGroupSize / 2, 1, top - kGroupSize + 2);
    // The factors run from 0.25 for the first rival to 1.45 for the ninth. With 1000 points of
    // last time and half the event over, they have about 125 to 725 points.
    for (int i = 1; i < kGroupSize; ++i)
        add(Rival(RobotAt(first + i - 1)), int(memory.leaguePoints * past * (0.1 + 0.15 * i)));
    // The player was added first, so the stable sort puts the player above rivals with the same
    // score.
    std::ranges::stable_sort(*team.mutable_members(), std::greater(), &pb::RankMember::score);
    for (int i = 0; i < team.members_size(); ++i) team.mutable_members(i)->set_rank(i + 1);
    return team;
}

// Who hasn't joined it hears nothing of it.
void Game::EndLeague(const pb::Activity& league) {
    // The final group has to be made before leaguePoints changes, since the rivals' scores derive
    // from the points of the league before.
    const auto team = League(league);
    // Set even for those who didn't join: a score of 40 counts as 150 next time.
    memory.leaguePoints = std::max(league.score(), kBeginner);
    if (league.score() < tables.CfgActivity.Get(league.id())->startValue()) return;
    // League always adds the player, so this finds a member.
    const auto self = std::ranges::find(team.members(), Player().id(), &pb::RankMember::playerid);
    // Awards of an earlier league that weren't claimed are dropped here. Several awards of the
    // same item are then summed into one entry.
    memory.leagueAwards.clear();
    for (const auto& award : information.actrankawards())
        if (award.activityid() == league.id() && award.ranking() == self->rank())
            for (const auto& item : award.items()) memory.leagueAwards[item.id()] += item.count();
    // ClaimRank pays out only for this id and sets it back to 0.
    activities.set_lastteamid(team.id());
    SendMail(fmt::format("mail_league_title|{}|{}", self->rank(), team.members_size()), "mail_league_text");
}

}  // namespace VX::sandbox
