#include "sandbox/Game.h"

#include "sandbox/Rules.h"

namespace VX::sandbox {

void Game::Answer(const Message& request, Message& reply) {
    mChanged = true;
    if (const auto* answer = Rules::All().Find(request)) (*answer)(*this, request, reply);
}

// Many replies tell what the player has afterwards.
void Game::Complete(Message& reply) {
    const auto tell = [&](const char* name, int item) {
        const auto* field = reply.GetDescriptor()->FindFieldByName(name);
        if (!field) return;
        const auto* out = reply.GetReflection();
        field->type() == field->TYPE_INT64 ? out->SetInt64(&reply, field, Owned(item))
                                           : out->SetInt32(&reply, field, int(Owned(item)));
    };
    tell("currentCoin", pb::BELONG_GOLD_COIN);
    tell("currentDiamond", pb::BELONG_DIAMOND);
    tell("razurCard", pb::BELONG_RAZUR_CARD);
    if (auto* cards = dynamic_cast<pb::STC_FRIEND_SEND_CARD_MSG*>(&reply))
        cards->set_cardsendcount(information.playerfriend().cardsendcount());
}

void Game::MakePlayer(const std::string& playerName) {
    const int64_t id = HasPlayer() ? Id() : IdFor(number);
    for (const auto& [name, message] : Records()) message->Clear();
    auto& player = Player();
    player.set_id(id);
    player.set_userid(1);
    player.set_playercode(std::to_string(id));
    const int64_t now = memory.time;
    memory = {};
    memory.time = now;
    player.set_createtimems(now);

    auto& values = Values();
    values.set_playername(playerName);
    values.set_gold(20000);
    values.set_diamond(100);
    values.set_adcard(3);
    values.set_travelcard(10);
    values.mutable_headimage()->set_type(1);
    // Each character begins with another one of nine, and none with that of a first rival
    values.mutable_headimage()->set_headurl(std::to_string(1 + 8 * (number - 1) % 9));

    Village() = MakeVillage(1, 1);
    Village().set_spin(100);
    constexpr int kMinutesOfMining = 60;  // bring enough for the exchange that the guide shows
    *Village().mutable_playermine() = MakeMines(1, kMinutesOfMining);
    Rules::All().MakePlayer(*this);
    SendMail("mail_welcome_title", "mail_welcome_text", {Prize(3), Prize(4)});
    day = 0;
    Pass(0);  // begins the day, the week and the countdowns
}

}  // namespace VX::sandbox
