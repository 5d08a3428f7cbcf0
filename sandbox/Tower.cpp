/*
 * Lets the player climb a tower one layer at a time. OpenNext finds the layer still to be won, or
 * adds the next from the table. Challenge settles a fight for it and gives the award. The layer's
 * stored state links the two: a win closes it, and only then does OpenNext go further up.
 */
#include "sandbox/Rules.h"

namespace VX::sandbox {
namespace {

constexpr int kWon = 1, kLost = 2;

// The one above those that have been climbed. Null: that was the top.
const pb::PataLayer* OpenNext(Game& game) {
    auto& layers = *game.Values().mutable_playerpata()->mutable_layers();
    const auto open = std::ranges::find(layers, pb::AWARD_INCOMPLETE, &pb::PataLayer::state);
    if (open != layers.end()) return &*open;
    for (const auto& row : game.tables.CfgPata.items()) {
        // Rows up to the last stored id are skipped: with layers 1 to 3 stored, row 4 is added.
        // This needs the rows in rising order of id.
        if (!layers.empty() && row.id() <= layers.rbegin()->id()) continue;
        auto& layer = *layers.Add();
        layer.set_id(row.id());
        layer.set_isunlock(true);
        return &layer;
    }
    return nullptr;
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
    // A village of power 1000 that draws 95 fights with 950, which beats a layer of 950 but not
    // one of 951. A value in fightsWon overrides the comparison.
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
    // The layer must be marked as collected by now, or OpenNext would return it again.
    if (const auto* next = OpenNext(game)) {
        *reply.mutable_nextlayer() = *next;
    } else {
        game.SendMail("mail_tower_top_title", "mail_tower_top_text", {game.Prize(30), game.Prize(40)});
    }
}

const Topic tower([](Rules& rules) {
    rules.Answer(Challenge);
    rules.Provide([](Game& game) { OpenNext(game); });
});

}  // namespace

}  // namespace VX::sandbox
