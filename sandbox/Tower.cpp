#include "sandbox/Rules.h"

namespace VX::sandbox {
namespace {

constexpr int kWon = 1, kLost = 2;

pb::PataLayer& OpenLayer(Game& game, int id) {
    auto& layer = *game.Values().mutable_playerpata()->add_layers();
    layer.set_id(id);
    layer.set_isunlock(true);
    return layer;
}

void Challenge(Game& game, const pb::CTS_PATA_CHALLENGE_MSG& request, pb::STC_PATA_CHALLENGE_MSG& reply) {
    const auto* row = game.tables.CfgPata.Get(request.layer());
    auto& layers = *game.Values().mutable_playerpata()->mutable_layers();
    const auto layer = std::ranges::find(layers, request.layer(), &pb::PataLayer::id);
    if (!row || layer == layers.end() || layer->state() != pb::AWARD_INCOMPLETE) throw Refusal{pb::PARAMETER_ERROR};

    pb::PlayerSimpleInfo guard;
    guard.mutable_civilization()->set_hp(row->hp());
    guard.mutable_civilization()->set_attact(row->attack());
    guard.mutable_civilization()->set_defense(row->defense());
    const int power = game.Village().power() * game.Between(90, 110) / 100;  // with some luck
    const bool won = game.fightsWon.value_or(power >= row->power());
    reply.set_fightresult(won ? kWon : kLost);
    game.Fight(won, *reply.mutable_attacker(), guard, *reply.mutable_defender());
    if (won) {
        auto& award = *reply.add_awards();
        award.set_id(row->itemId());
        award.set_count(row->itemValue());
        game.Give(award);
        layer->set_state(pb::AWARD_COLLECT);
        game.Reached(Deed::ClimbTower, row->id());
    }
    *reply.mutable_patalayer() = *layer;
    if (!won) return;
    if (game.tables.CfgPata.Get(row->id() + 1)) {
        *reply.mutable_nextlayer() = OpenLayer(game, row->id() + 1);
    } else {
        game.SendMail("mail_tower_top_title", "mail_tower_top_text", {game.Prize(30), game.Prize(40)});
    }
}

const Topic tower([](Rules& rules) {
    rules.Answer(Challenge);
    rules.NewPlayer([](Game& game) { OpenLayer(game, 1); });
});

}  // namespace

}  // namespace VX::sandbox
