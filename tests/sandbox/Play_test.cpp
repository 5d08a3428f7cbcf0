// The main road of the game, played by the schema alone.
#include <google/protobuf/text_format.h>

#include <thread>

#include "sandbox/Commands.h"
#include "sandbox/Server.h"
#include "tests/sandbox/TestClient.h"

namespace VX::sandbox {
namespace {

// Plays the game through protobuf messages and compares the replies with the Game behind the
// server. The fixture seeds the random numbers, logs one client in and keeps the player as of that
// moment, which later values are measured against. Tests prepare a state with server.Do, often
// letting time pass, then use Ask for a request with its reply, or Send and Receive where other
// messages come as well. Spin forces a chosen award, and Look copies a value out of the Game. Fill
// puts small numbers into whatever request it gets, for the test that sends them all.
void Fill(google::protobuf::Message& message, std::mt19937& random) {
    const auto* in = message.GetReflection();
    for (int i = 0; i < message.GetDescriptor()->field_count(); ++i) {
        const auto* field = message.GetDescriptor()->field(i);
        // Gives -1 to 10, so that negative numbers and zero occur beside small ids. It is drawn
        // for every field, used or not, which keeps the sequence the same for a given seed.
        const int number = int(random() % 12) - 1;
        if (field->is_repeated()) {
            // A list of messages gets one filled entry, and a list of plain values stays empty.
            // The recursion needs message types that don't contain themselves in a list.
            if (field->message_type()) Fill(*in->AddMessage(&message, field), random);
        } else if (field->cpp_type() == field->CPPTYPE_INT32) {
            in->SetInt32(&message, field, number);
        } else if (field->cpp_type() == field->CPPTYPE_INT64) {
            // These are 19999 to 20010, around the ids of robots such as 20002, so that a request
            // often names a rival or friend.
            in->SetInt64(&message, field, 20000 + number);
        } else if (field->cpp_type() == field->CPPTYPE_ENUM) {
            // The number need not be one that the enum defines, so handlers also meet values
            // without a name.
            in->SetEnumValue(&message, field, number);
        } else if (field->cpp_type() == field->CPPTYPE_STRING) {
            // Written like the commands of the other tests, so that a text which is taken for one
            // can be carried out.
            in->SetString(&message, field, "item 1 5");
        }
    }
}

// Each test gets a new server, client and player. What one test does to the village can't reach
// the next.
class SandboxPlay : public testing::Test {
protected:
    SandboxPlay() {
        // Seeded before the login, so that whatever the login draws at random is the same in each
        // run.
        server.Do([](Game& game) { game.random.seed(1); });
        player = client.LogIn().player();
    }

    // Sets the award and 50 spins before it asks, so callers can count on 50 less the bet: 48 are
    // left after a bet of 2, and 24 after one of 26, before any spins that were won.
    pb::STC_SPIN_START_MSG Spin(pb::SpinAwardType award, int bet = 2) {
        server.Do([award](Game& game) {
            game.nextAward = award;
            game.Village().set_spin(50);
        });
        pb::CTS_SPIN_START_MSG spin;
        spin.set_bet(bet);
        auto reply = client.Ask<pb::STC_SPIN_START_MSG>(spin);
        EXPECT_EQ(reply.errorcode(), pb::SUCCESS);
        EXPECT_EQ(reply.spinresult().awardtype(), award);
        EXPECT_EQ(reply.spinresult().slotid_size(), 3);
        return reply;
    }
    void FindPieces(int id, int count) {  // on the last travel, which a video doubles
        server.Do([=](Game& game) {
            // This only records what was found and doesn't hand it over. Watching the video then
            // brings the count once, so two pieces recorded here end as two pieces owned.
            auto& result = game.lastTravel.emplace_back();
            result.set_canwatchads(true);
            result.mutable_item()->set_id(id);
            result.mutable_item()->set_count(count);
        });
    }
    // Takes a plain function pointer, so the lambda can't capture anything and callers name T
    // themselves. The value is copied out inside Do, and no reference to the Game gets away.
    template <class T>
    T Look(T (*look)(Game&)) {
        T seen{};
        server.Do([&](Game& game) { seen = look(game); });
        return seen;
    }
    int64_t Coins() {
        return Look<int64_t>([](Game& game) { return game.Values().gold(); });
    }

    // Declared before the client, which needs its address to connect and is destroyed first.
    Server server;
    TestClient client{server.GameAddress()};
    // The state at login. It isn't updated, which makes it the "before" of many comparisons.
    pb::Player player;
};

TEST_F(SandboxPlay, CoinsAndSpinsAreWhatTheReplySays) {
    const auto coins = Spin(pb::SPIN_AWARD_COIN);
    // The award value already contains the bet, so it is added as it stands.
    EXPECT_EQ(Coins(), player.values().gold() + coins.spinresult().awardvalue());
    EXPECT_EQ(coins.spinresult().currentvalue(), Coins());
    const auto spins = Spin(pb::SPIN_AWARD_SPINS);
    EXPECT_EQ(spins.leftspin(), 48 + spins.spinresult().awardvalue());
    // Read anew, since the spins in between make the balance at login a poor starting point.
    const int64_t before = Coins();
    const auto jackpot = Spin(pb::SPIN_AWARD_JACKPOT).spinresult();
    EXPECT_GT(jackpot.awardvalue(), 0);
    EXPECT_EQ(jackpot.currentvalue(), before + jackpot.awardvalue());
    const auto shields = Spin(pb::SPIN_AWARD_SHIELD, 5);  // there is room for three
    EXPECT_EQ(shields.spinshield().currentshield(), 3);
    // Five shields are won and three fit, so two come back as spins: 50 - 5 + 2 = 47.
    EXPECT_EQ(shields.spinshield().backspin(), 2);
    EXPECT_EQ(shields.leftspin(), 47);
    constexpr int kMainQuests = 300;
    // Deeds for the main quests are counted 300 places further on in the same list. All five
    // shields count there, though two found no room.
    EXPECT_EQ(Look<int>([](Game& game) { return int(game.memory.deeds[kMainQuests + int(Deed::WinShield)]); }), 5)
        << "as many as the screen calls won";
}

TEST_F(SandboxPlay, TheFirstSpinsShowANewPlayerWhatCanBeWon) {
    std::set<int> won;
    // These requests don't go through Spin, so no award is forced and the server's own order for
    // new players shows. Twelve spins leave room for repeats, which the set drops.
    for (int spins = 0; spins < 12; ++spins) {
        pb::CTS_SPIN_START_MSG spin;
        spin.set_bet(1);
        won.insert(client.Ask<pb::STC_SPIN_START_MSG>(spin).spinresult().awardtype());
    }
    using enum pb::SpinAwardType;
    // The sets have to be equal, so a jackpot among these spins would fail the test just as a
    // missing kind would.
    EXPECT_EQ(won, (std::set<int>{SPIN_AWARD_COIN, SPIN_AWARD_ATTACK, SPIN_AWARD_STEAL, SPIN_AWARD_EVENT,
                                  SPIN_AWARD_SPINS, SPIN_AWARD_MINE, SPIN_AWARD_SHIELD}));
}

TEST_F(SandboxPlay, AnAttackIsWonOnce) {
    server.Do([](Game& game) { Command(game, "grow 3"); });  // from where on events run
    const auto spun = Spin(pb::SPIN_AWARD_ATTACK);
    pb::CTS_ATTACK_MSG attack;
    attack.set_playerid(spun.attacktarget().playerid());
    const int64_t before = Coins();
    const auto fought = client.Ask<pb::STC_ATTACK_MSG>(attack);
    EXPECT_EQ(fought.errorcode(), pb::SUCCESS);
    // The player's and the pet's winnings are both multiplied by the bet. With 900 and 100 at a
    // bet of 2, the balance rises by 2000.
    EXPECT_EQ(fought.coin(), before + (fought.wincoin() + fought.attacepetcoin()) * fought.bet());
    EXPECT_EQ(fought.bet(), 2);
    // The spin promised a maximum. The real gain may not exceed it, nor fall below half of it: a
    // promise of 30'000 allows 15'000 to 30'000.
    EXPECT_GE(spun.attacktarget().maxattackcoin(), fought.coin() - before);
    EXPECT_LE(spun.attacktarget().maxattackcoin(), (fought.coin() - before) * 2) << "what was promised";
    EXPECT_GT(fought.changedactivities_size(), 0);
    // The first attack has used up the spin's result, so repeating the request must not pay again.
    EXPECT_EQ(client.Ask<pb::STC_ATTACK_MSG>(attack).errorcode(), pb::FAILURE);

    client.Send(pb::CTS_ADVERTISEMENT_ATTACK_MSG());
    EXPECT_EQ(client.Receive<pb::STC_TASK_NOTIFY_MSG>().tasks(0).id(), 127001) << "Watch videos";
}

TEST_F(SandboxPlay, ARaidDigsThreeOfFourHoles) {
    const auto spun = Spin(pb::SPIN_AWARD_STEAL, 3);
    pb::CTS_QUERY_PLAYER_CIVILIZATION_MSG village;
    // The raid goes to the rich rival whom the login has named. Both ways of asking must lead to
    // the same village.
    village.set_playerid(player.values().richling().playerid());
    EXPECT_EQ(client.Ask<pb::STC_QUERY_PLAYER_CIVILIZATION_MSG>(village).civilization().id(),
              spun.raidtarget().civilization().id());
    const int64_t before = Coins();
    int64_t found = 0;
    pb::STC_STEAL_DIG_MSG dug;
    // Three of the four holes, out of order, so that a number of digs can't be mistaken for a
    // position.
    for (const int hole : {2, 4, 1}) {
        pb::CTS_STEAL_DIG_MSG dig;
        dig.set_posid(hole);
        dug = client.Ask<pb::STC_STEAL_DIG_MSG>(dig);
        EXPECT_EQ(dug.posid(), hole);
        found += dug.digitem().value();
    }
    // This counts the digs: it is 3 although the last hole was number 1.
    EXPECT_EQ(dug.digid(), 3);
    EXPECT_EQ(dug.totalcoin(), found);
    // The total is kept without the bet, and the balance gets it times 3. If the holes held 100,
    // 200 and 300, the total would be 600 and the player would gain 1800.
    EXPECT_EQ(dug.currentcoin(), before + found * 3);
    EXPECT_TRUE(dug.has_richling());
    // The three digs are used up, so one more is refused.
    EXPECT_EQ(client.Ask<pb::STC_STEAL_DIG_MSG>(pb::CTS_STEAL_DIG_MSG()).errorcode(), pb::SPIN_DIG_OUT_OF_BOUNDS);
}

TEST_F(SandboxPlay, ALuckyEventRaisesTheVillage) {
    const auto spun = Spin(pb::SPIN_AWARD_EVENT);
    ASSERT_EQ(spun.event().items_size(), 3);
    pb::CTS_RANDOM_EVENT_MSG choice;
    choice.set_itemid(spun.event().items(1).id());
    const auto chosen = client.Ask<pb::STC_RANDOM_EVENT_MSG>(choice);
    EXPECT_EQ(chosen.item().id(), choice.itemid());
    // An event may raise either the power or the coin speed, so their sum is compared and any of
    // the three choices will do.
    EXPECT_GT(chosen.civilization().power() + chosen.civilization().speedcoin(),
              player.civilization().power() + player.civilization().speedcoin());
    EXPECT_NE(client.Ask<pb::STC_RANDOM_EVENT_MSG>(choice).errorcode(), pb::SUCCESS);
}

TEST_F(SandboxPlay, AMineIsAttacked) {
    // Copied out of a reply that is gone after this line. The reference below points into the
    // copy.
    const auto target = Spin(pb::SPIN_AWARD_MINE).spinmineattack().targetplayer();
    const auto& spring = target.civilization().playermine().holywathermine();
    pb::CTS_SPIN_MINE_ATTACK_MSG attack;
    attack.set_targetid(target.playerid());
    attack.set_mineid(spring.id());
    const auto fought = client.Ask<pb::STC_SPIN_MINE_ATTACK_MSG>(attack);
    EXPECT_EQ(fought.errorcode(), pb::SUCCESS);
    EXPECT_EQ(fought.winitem().count(), spring.count()) << "as its screen has shown";
    // What was won goes into the player's own mine of the same kind, on top of what it held at
    // login.
    EXPECT_EQ(Look<int64_t>([](Game& game) { return game.Village().playermine().holywathermine().count(); }),
              player.civilization().playermine().holywathermine().count() + fought.winitem().count());
}

TEST_F(SandboxPlay, ANewRivalIsAnother) {
    server.Do([](Game& game) {
        Command(game, "grow 30");
        game.Values().set_diamond(1000);
        // Attacks suffered put rivals on the revenge list, whose first entry is read below.
        for (int attacks = 0; attacks < 8; ++attacks) game.SufferAttack(game.AnyRival());
    });
    int64_t there = Spin(pb::SPIN_AWARD_ATTACK).attacktarget().playerid();
    for (int searches = 0; searches < 60; ++searches) {
        // In every third round the rival shown comes from the revenge list instead of the last
        // search. The next search must avoid that one just as well.
        if (searches % 3 == 0)
            there = client.Ask<pb::STC_QUERY_REVENGE_LIST_MSG>(pb::CTS_QUERY_REVENGE_LIST_MSG()).players(0).playerid();
        const auto found = client.Ask<pb::STC_QUERY_ATTACT_LIST_MSG>(pb::CTS_QUERY_ATTACT_LIST_MSG());
        ASSERT_NE(found.players(0).playerid(), there);
        there = found.players(0).playerid();
    }
}

TEST_F(SandboxPlay, ANewPlayerFindsManyRivals) {
    server.Do([](Game& game) { game.Values().set_diamond(1000); });
    std::set<int64_t> rivals{Spin(pb::SPIN_AWARD_ATTACK).attacktarget().playerid()};
    for (int searches = 0; searches < 4; ++searches)
        rivals.insert(client.Ask<pb::STC_QUERY_ATTACT_LIST_MSG>(pb::CTS_QUERY_ATTACT_LIST_MSG()).players(0).playerid());
    // One rival from the spin and four from searches, without a repeat among them.
    EXPECT_EQ(rivals.size(), 5);
}

TEST_F(SandboxPlay, FullyBuiltChaptersLeadToTheNext) {
    // An id of -1 stands for all buildings that can still rise, any other for a single one.
    const auto upgrade = [this](int id) {
        pb::CTS_BUILDING_UPGRADE_MSG request;
        request.set_id(id);
        return client.Ask<pb::STC_BUILDING_UPGRADE_MSG>(request);
    };
    EXPECT_NE(client.Ask<pb::STC_OPEN_CIVILIZATION_MSG>(pb::CTS_OPEN_CIVILIZATION_MSG()).errorcode(), pb::SUCCESS);
    const auto one = upgrade(3);
    ASSERT_EQ(one.building_size(), 1);
    EXPECT_EQ(one.currentcoin(), player.values().gold() - one.costcoin());
    EXPECT_EQ(one.civilization().level(), 1);
    // A single level must add exactly the value that the building's table has for it, since the
    // client works with the same table.
    EXPECT_EQ(one.civilization().defense() - player.civilization().defense(),
              Look<int>([](Game& game) { return game.tables.CfgBuilding.Get(30001)->attrValue(); }))
        << "what the client promises";
    EXPECT_EQ(upgrade(3).errorcode(), pb::BUILDING_UPGRADE_MAX_LEVEL) << "it waits for the others";

    server.Do([](Game& game) { game.Values().set_gold(0); });
    EXPECT_EQ(upgrade(-1).errorcode(), pb::BUILDING_UPGRADE_COIN_LIMIT);
    server.Do([](Game& game) { game.Values().set_gold(10'000'000); });
    // Building 3 is one step ahead, so this request raises just the four others.
    EXPECT_EQ(upgrade(-1).building_size(), 4);
    // The chapter stands at level 2 now. Nineteen more rounds bring it to 21, and the request
    // after that finds nothing left to raise.
    for (int level = 2; level < 21; ++level) EXPECT_EQ(upgrade(-1).civilization().level(), level + 1);
    EXPECT_EQ(upgrade(-1).errorcode(), pb::BUILDING_UPGRADE_MAX_LEVEL);
    // Opening the chapter also sends the growth plans and the shop. They are received here one by
    // one, since the new shop is needed for the price below.
    client.Send(pb::CTS_OPEN_CIVILIZATION_MSG());
    EXPECT_EQ(client.Receive<pb::STC_GIFT_QUERY_MSG>().playergift().plans(0).planitems(2).freeitems(0).count(), 30'000);
    const auto offers = client.Receive<pb::STC_SHOP_QUERY_MSG>().shop().items();
    const auto next = client.Receive<pb::STC_OPEN_CIVILIZATION_MSG>();
    EXPECT_EQ(next.civilization().id(), 2);
    // The level goes on counting over the chapters and doesn't begin at 1 again.
    EXPECT_EQ(next.civilization().level(), 21);
    pb::CTS_CARD_LOTTO_MSG box;
    box.set_boxtype(pb::CardPurpleBox);
    const int64_t coins = Coins(),
                  price = std::ranges::find(offers, 15, [](auto& offer) { return offer.item().id(); })->price();
    EXPECT_EQ(client.Ask<pb::STC_CARD_LOTTO_MSG>(box).costcoin(), price);
    EXPECT_EQ(Coins(), coins - price);
}

TEST_F(SandboxPlay, GrowthPlansGoOnForWhoeverPaysAndWhoeverDoesnt) {
    const auto plans = [this] {
        return Look<pb::PlayerGift>([](Game& game) { return game.Values().playergift(); }).plans();
    };
    const auto claim = [&](int lane) {  // all that the first plan has to give
        // A copy from before the first claim. Steps that claiming opens are therefore left alone
        // and need another call.
        const auto all = plans();
        for (const auto& step : all[0].planitems()) {
            pb::CTS_GROWTH_PLAN_AWARD_MSG request;
            request.set_planitemid(step.id());
            request.set_awardtype(lane);
            // Lane 0 is what everyone gets and lane 1 what has to be paid for. Steps that aren't
            // reached or are already collected are passed over.
            if ((lane ? step.extraplan() : step.freeplan()) == pb::AWARD_COMPLETE)
                EXPECT_EQ(client.Ask<pb::STC_GROWTH_PLAN_AWARD_MSG>(request).errorcode(), pb::SUCCESS);
        }
    };
    server.Do([](Game& game) { Command(game, "grow 60"); });
    EXPECT_EQ(plans()[0].id(), 1);
    claim(0);
    EXPECT_EQ(plans()[0].id(), 101) << "the first one has no more for who hasn't paid";
    claim(0);
    const auto steps = plans()[0].planitems();
    // The list has grown to two sets of nine. The first nine stay, since their paid lane hasn't
    // been collected.
    ASSERT_EQ(steps.size(), 18);
    EXPECT_GT(steps[9].freeitems(0).count(), steps[6].freeitems(0).count()) << "both give spins";

    server.Do([](Game& game) { game.Paid(802); });
    // Paying late makes the paid rewards of the nine steps already reached available at once,
    // while the nine after them still wait for growth.
    EXPECT_EQ(std::ranges::count(plans()[0].planitems(), pb::AWARD_COMPLETE, &pb::PlanItem::extraplan), 9);
    server.Do([](Game& game) { Command(game, "grow 240"); });
    claim(0);
    // Both lanes have to be emptied before the first nine steps leave the list and the next nine
    // stand alone.
    claim(1);
    EXPECT_EQ(plans()[0].planitems_size(), 9) << "the next ones";
    EXPECT_TRUE(plans()[0].ispay());

    server.Do([](Game& game) { game.Paid(801); });
    // The first plan had gone from the front for lack of free rewards. Its payment gives it
    // something to collect, so it returns.
    EXPECT_EQ(plans()[0].id(), 1);
}

// However late its payment is reported, and however often.
TEST_F(SandboxPlay, EachPaymentBringsSomething) {
    server.Do([](Game& game) {
        // Puts all that a payment may change into one text: the player, the mail, the days left on
        // cards and the states of gifts. Any difference between two such texts means that the
        // payment brought something.
        const auto owned = [&game] {
            game.Pass(0);  // sends the mail
            std::string all = game.Player().SerializeAsString() + game.mails.SerializeAsString();
            for (const auto& card : game.information.shop().subscribes()) all += std::to_string(card.leftday()) + " ";
            for (const auto& box : game.information.shop().undineshop().boxes())
                for (const auto& gift : box.gifts()) all += std::to_string(gift.state());
            return all;
        };
        for (const auto& offer : game.tables.CfgShop.items()) {
            // Offers that don't cost money are skipped by the loop's condition. The second payment
            // shows that an offer which can be had once still gives something when it is paid
            // again.
            for (int payment = 1; offer.costType() == pb::COST_PAY && payment <= 2; ++payment) {
                const std::string before = owned();
                game.Paid(offer.id());
                EXPECT_NE(owned(), before) << offer.name() << ", payment " << payment;
            }
        }
    });
}

// Sets up one waiting reward for each claim in the list, then sends every claim twice. The first
// must raise the player's wealth and the second must leave it as it is.
TEST_F(SandboxPlay, WhatWaitsIsGivenOnce) {
    server.Do([](Game& game) {
        Command(game, "grow 30");
        game.Score(Deed::Attack, 100);
        for (auto& each : *game.information.mutable_playerfriend()->mutable_friends())
            each.mutable_giftcollect()->set_state(pb::GIFT_COLLECT);
        game.information.mutable_playertask()->mutable_dailytask()->mutable_taskboxes(0)->set_state(pb::TASK_COMPLETE);
        // One short of the maximum, so the first claim still counts and the second finds the ad
        // used up.
        for (auto& ad : *game.ads.mutable_advertisements()) ad.set_value(ad.maxvalue() - 1);
        game.Paid(1601);
        for (auto& box : *game.information.mutable_shop()->mutable_undineshop()->mutable_boxes())
            for (auto& gift : *box.mutable_gifts()) gift.set_state(1);  // paid
        // The team number has to be the one in the RANK_ACT_AWARD claim below, and the five
        // diamonds are what that claim pays.
        game.activities.set_lastteamid(2);
        game.memory.leagueAwards = {{pb::BELONG_DIAMOND, 5}};
        game.SendMail("", "", {game.Prize(1)});
    });
    // Adds up the amounts of items 1 to 99, whatever they are. The sum has no meaning of its own,
    // but it shows whether a claim gave anything.
    const auto wealth = [this] {
        return Look<int64_t>([](Game& game) {
            int64_t all = 0;
            for (int item = 1; item < 100; ++item) all += game.Owned(item);
            return all;
        });
    };
    // Names without their prefix, and the fields in protobuf's text format. The ids have to fit
    // what was prepared above.
    static constexpr std::pair<const char*, const char*> kClaims[] = {
        {"ACTIVITY_DRAW_AWARD", "activityItemId: 501"},
        {"ADVERTISEMENT_AWARD", "adId: 11"},
        {"FRIEND_COLLECT_GIFT", "playerId: 20002"},
        {"MAIL_AWARD_ALL", ""},
        {"RANK_ACT_AWARD", "teamId: 2"},
        {"SHARE_AWARD", ""},
        {"SHOP_COLLECT_SUBSCRIBE_AWARD", "subscribeId: 1601"},
        {"SHOP_UNDINE_AWARD", "giftId: 1"},
        {"TASK_BOX_COLLECT_AWARD", "boxId: 101"},
    };
    for (const auto& [name, fields] : kClaims) {
        SCOPED_TRACE(name);
        const auto claim = Game::MakeMessage(std::string("CTS_") + name),
                   reply = Game::MakeMessage(std::string("STC_") + name);
        // A field name that the message doesn't have fails here, before an empty claim could be
        // sent by mistake.
        ASSERT_TRUE(google::protobuf::TextFormat::ParseFromString(fields, claim.get()));
        const int64_t before = wealth();
        client.Ask(*claim, *reply);
        const int64_t after = wealth();
        EXPECT_GT(after, before);
        client.Ask(*claim, *reply);
        EXPECT_EQ(wealth(), after);
    }
}

// Every kind of request, filled with small numbers that often name something.
TEST_F(SandboxPlay, EveryRequestIsAnsweredWhateverItHolds) {
    const auto* ids = pb::COMMAND_ID_descriptor();
    // A fixed seed, so that a request which fails comes again with the same content in the next
    // run.
    std::mt19937 random(1);
    for (int round = 0; round < 20; ++round) {
        // An hour passes before each round, twenty in all, so the requests also meet a village
        // that has changed by itself.
        server.Do([](Game& game) { game.Pass(3'600'000); });
        for (int i = 0; i < ids->value_count(); ++i) {
            const std::string name = ids->value(i)->name();
            // The enum holds replies as well, which are passed over. So are requests with LOGIN in
            // their name, since the client has to stay logged in.
            if (!name.starts_with("CTS_") || name.find("LOGIN") != name.npos) continue;
            // Cutting off the first three letters leaves the underscore: CTS_SPIN_START becomes
            // STC_SPIN_START.
            const auto request = Game::MakeMessage(name), reply = Game::MakeMessage("STC" + name.substr(3));
            Fill(*request, random);
            client.Ask(*request, *reply);
            // Stops at the first failure and prints the request, as later ones would run on a
            // state that is already in doubt.
            ASSERT_FALSE(HasFailure()) << name << " " << request->ShortDebugString();
        }
    }
}

TEST_F(SandboxPlay, WhatNobodyAnswersSucceedsAndChangesNothing) {
    pb::CTS_MINE_UPGRADE_MSG older;
    EXPECT_EQ(client.Ask<pb::STC_MINE_UPGRADE_MSG>(older).errorcode(), pb::SUCCESS);
    pb::CTS_RANK_ACT_AWARD_MSG claim;
    // An unusual scene number, so that finding it in the refusal proves it was copied from the
    // request.
    claim.set_sceneid(5);
    const auto refused = client.Ask<pb::STC_RANK_ACT_AWARD_MSG>(claim);
    EXPECT_EQ(refused.errorcode(), pb::AWARD_COLLECTED);
    EXPECT_EQ(refused.sceneid(), 5) << "a refusal says whom it is for, too";
}

TEST_F(SandboxPlay, QuestsCountWhatThePlayerDoesAndPayOnce) {
    Spin(pb::SPIN_AWARD_COIN);
    const auto quests = client.Ask<pb::STC_TASK_GET_DATA_MSG>(pb::CTS_TASK_GET_DATA_MSG()).playertask();
    const auto& spins = quests.dailytask().tasks(0);
    // The spin had a bet of 2 but counts once: the quest is about spins, not about what they cost.
    EXPECT_EQ(spins.value(), 1);
    for (const auto& mine : quests.minetask().tasks()) EXPECT_EQ(mine.value(), 1) << "a mine begins at level 1";
    // Adds what is still missing. If the quest wants 10, the spin above gave 1 and this gives 9.
    server.Do([&](Game& game) { game.Did(Deed::Spin, spins.maxvalue() - 1); });
    pb::CTS_TASK_COLLECT_AWARD_MSG claim;
    claim.set_taskid(spins.id());
    const auto claimed = client.Ask<pb::STC_TASK_COLLECT_AWARD_MSG>(claim);
    EXPECT_EQ(claimed.items_size(), 1);
    EXPECT_GT(claimed.taskpack().activenum(), 0);
    EXPECT_NE(client.Ask<pb::STC_TASK_COLLECT_AWARD_MSG>(claim).errorcode(), pb::SUCCESS);
}

TEST_F(SandboxPlay, QuestsThatNothingLeadsToAreListedOnceTheyAreDone) {
    const auto isListed = [this] {
        const auto quests = client.Ask<pb::STC_TASK_GET_DATA_MSG>(pb::CTS_TASK_GET_DATA_MSG()).playertask();
        // Unlisted quests are sent as well, with hide set. The quest therefore has to be in the
        // message, and the result is used without a check for the end.
        return !std::ranges::find(quests.weektask().tasks(), 218001, &pb::Task::id)->hide();
    };
    EXPECT_FALSE(isListed());
    server.Do([](Game& game) { game.Did(Deed::FinishDailyQuest, 10); });
    EXPECT_TRUE(isListed());
}

TEST_F(SandboxPlay, AUnionIsLedOrHelped) {
    server.Do([](Game& game) { game.Values().set_diamond(1000); });
    pb::CTS_GUILD_CREATE_MSG idea;
    idea.set_guildname("Zebras");
    const auto led = client.Ask<pb::STC_GUILD_CREATE_MSG>(idea).guild();
    // The founder and two members who are there from the start.
    ASSERT_EQ(led.members_size(), 3);
    EXPECT_EQ(led.messages_size(), 2) << "its members need help, too";
    pb::CTS_GUILD_KICK_MSG kick;
    kick.set_targetplayerid(led.members(1).info().playerid());
    const auto smaller = client.Ask<pb::STC_GUILD_KICK_MSG>(kick).guild();
    ASSERT_EQ(smaller.members_size(), 2);
    // The member behind the one who was sent away moves up a place, and nobody else is lost.
    EXPECT_EQ(smaller.members(1).info().playerid(), led.members(2).info().playerid());

    // Left first, so that the player is free to join another union.
    client.Ask<pb::STC_GUILD_EXIT_MSG>(pb::CTS_GUILD_EXIT_MSG());
    pb::CTS_GUILD_JOIN_MSG join;
    join.set_guildid(2);
    const auto messages = client.Ask<pb::STC_GUILD_JOIN_MSG>(join).guild().messages();
    ASSERT_EQ(messages.size(), 3);
    pb::CTS_GUILD_DONATE_SPIN_MSG gift;
    // Of the three messages, the second asks for spins and the third for a card.
    gift.set_messageid(messages[1].msgid());
    EXPECT_EQ(client.Ask<pb::STC_GUILD_DONATE_SPIN_MSG>(gift).guildmessage().askvalue(), 1);
    EXPECT_EQ(client.Ask<pb::STC_GUILD_DONATE_SPIN_MSG>(gift).errorcode(), pb::PARAMETER_ERROR) << "one from each";
    const int card = messages[2].askvalue();
    // Two of the card: one may be given away and one remains, which is the count expected below.
    server.Do([card](Game& game) { game.GiveCards({card, card}); });
    pb::CTS_GUILD_DONATE_CARD_MSG spare;
    spare.set_cardid(card);
    spare.set_messageid(messages[2].msgid());
    EXPECT_EQ(client.Ask<pb::STC_GUILD_DONATE_CARD_MSG>(spare).card().count(), 1);
    const auto left = client.Ask<pb::STC_GUILD_SELF_MSG>(pb::CTS_GUILD_SELF_MSG()).guild().messages();
    // The request for the card is fulfilled and has gone, while the one for spins is still open.
    ASSERT_EQ(left.size(), 2);
    EXPECT_EQ(left[1].msgid(), messages[1].msgid());

    server.Do([](Game& game) { game.Pass(24 * 60 * 60'000); });
    EXPECT_EQ(client.Receive<pb::STC_GUILD_MESSAGE_NOTIFY_MSG>().guildmessage().msgid(), messages[1].msgid());
    // After a day the request appears again with state 0. The player's gift from yesterday no
    // longer counts against it.
    EXPECT_EQ(client.Receive<pb::STC_GUILD_MESSAGE_NOTIFY_MSG>().guildmessage().askstate(), 0)
        << "a new day, new needs";
}

TEST_F(SandboxPlay, TheFirstRivalsLookBuiltAndAreNoStronger) {
    const auto rival = Look<pb::Civilization>([](Game& game) { return game.Rival(Game::RobotId(1)).civilization(); });
    EXPECT_EQ(rival.bulidings(1).level(), 2);
    // The buildings look further on than a new player's, but that must not make the rival stronger
    // in a fight.
    EXPECT_EQ(rival.power(), player.civilization().power());
}

TEST_F(SandboxPlay, NoRivalIsCalledAsThePlayerIs) {
    const auto nameOfFirst = [](Game& game) { return game.Rival(Game::RobotId(1)).playername(); };
    pb::CTS_MODIFY_PLAYER_INFOMATION_MSG rename;
    rename.set_playername(Look<std::string>(nameOfFirst));
    client.Ask<pb::STC_MODIFY_PLAYER_INFOMATION_MSG>(rename);
    // The name is asked for again after the player has taken it, so the rival must have got
    // another one meanwhile.
    EXPECT_NE(Look<std::string>(nameOfFirst), rename.playername());
}

TEST_F(SandboxPlay, AllWhoAskBecomeFriendsAsLongAsThereIsRoom) {
    server.Do([](Game& game) { Command(game, "friends 48"); });  // and four strangers ask
    pb::CTS_FRIEND_AGREE_MSG answer;
    // Here -1 means everyone who asks. Type 1 accepts them, and type 2 further down turns them
    // away.
    answer.set_playerid(-1);
    answer.set_type(1);
    client.Send(answer);
    // There are 48 friends and room for 50, so two of the four are taken in, with a reply for
    // each.
    const auto first = client.Receive<pb::STC_FRIEND_AGREE_MSG>(), second = client.Receive<pb::STC_FRIEND_AGREE_MSG>();
    EXPECT_NE(first.friend_().playerid(), second.friend_().playerid());
    // The other two stay in the list. A full list of friends refuses them but doesn't delete their
    // requests.
    EXPECT_EQ(client.Ask<pb::STC_FRIEND_AGREE_MSG>(answer).errorcode(), pb::FRIEND_ADD_MAX);
    answer.set_type(2);
    client.Send(answer);
    // Turning away needs no room, so both get a reply and no request is left.
    for (int i = 0; i < 2; ++i) EXPECT_EQ(client.Receive<pb::STC_FRIEND_AGREE_MSG>().errorcode(), pb::SUCCESS);
    EXPECT_EQ(Look<int>([](Game& game) { return game.information.playerfriend().requests_size(); }), 0);
}

TEST_F(SandboxPlay, AFriendGetsSpinsOnceADayAlsoAfterABreak) {
    pb::CTS_FRIEND_GIFT_SPIN_MSG gift;
    gift.set_playerid(Game::RobotId(2));
    // The reply lists who really got spins: one friend now, and none when the gift has been sent
    // before on the same day.
    EXPECT_EQ(client.Ask<pb::STC_FRIEND_GIFT_SPIN_MSG>(gift).friends_size(), 1);
    pb::CTS_FRIEND_DELETE_MSG end;
    end.set_playerid(gift.playerid());
    client.Ask<pb::STC_FRIEND_DELETE_MSG>(end);
    pb::CTS_FRIEND_ADD_REQUEST_MSG again;
    again.set_playerid(gift.playerid());
    client.Ask<pb::STC_FRIEND_ADD_REQUEST_MSG>(again);
    // Ending the friendship and beginning it anew must not make a second gift possible on that
    // day.
    EXPECT_EQ(client.Ask<pb::STC_FRIEND_GIFT_SPIN_MSG>(gift).friends_size(), 0);
    server.Do([](Game& game) { game.Pass(24 * 60 * 60'000); });
    EXPECT_EQ(client.Ask<pb::STC_FRIEND_GIFT_SPIN_MSG>(gift).friends_size(), 1);
}

TEST_F(SandboxPlay, AFriendBringsTheCardThatWasAskedFor) {
    pb::CTS_FRIEND_ASK_CARD_MSG ask;
    ask.set_cardid(Look<int>([](Game& game) { return game.tables.CfgCards.items().front().id(); }));
    EXPECT_EQ(client.Ask<pb::STC_FRIEND_ASK_CARD_MSG>(ask).askcard().state(), 1);
    server.Do([](Game& game) { game.Pass(Game::kUntilHelp); });
    // The state goes from 1, asked, to 2, helped. The card and the name of the helper follow in
    // messages of their own.
    EXPECT_EQ(client.Receive<pb::STC_SYNC_PLAYER_INFOMATION_MSG>().player().values().askcard().state(), 2);
    EXPECT_EQ(client.Receive<pb::STC_CARD_RECIEVE_NOTIFY_MSG>().cards(0).id(), ask.cardid());
    EXPECT_NE(client.Receive<pb::STC_GUILD_RECEIVE_CARD_NOTIFY_MSG>().playername(), "");
    // One request a day, even when it has already been fulfilled.
    EXPECT_EQ(client.Ask<pb::STC_FRIEND_ASK_CARD_MSG>(ask).errorcode(), pb::TODAY_TIMES_LIMIT);
}

TEST_F(SandboxPlay, FriendsNoLongerAskForACardWhenTheirTimeIsOver) {
    const auto asks = [](const pb::PlayerFriend& friends) {
        return std::ranges::count_if(friends.friends(), [](auto& each) { return each.info().has_askcard(); });
    };
    constexpr int64_t kHour = 60 * 60'000, kDay = 24 * kHour;
    // Goes to the start of the next day. Five hours into a day it passes 19, and exactly at the
    // start it passes a whole day.
    server.Do([](Game& game) { game.Pass(kDay - game.memory.time % kDay); });  // they ask anew each day
    EXPECT_EQ(asks(client.Receive<pb::STC_FRIEND_DATA_MSG>().playerfriend()), 3);
    // The time for which a request stands comes from the tables, so the test keeps up with changes
    // there.
    server.Do([](Game& game) { game.Pass(game.tables.Param(GlobalParam::CardAskHours) * kHour); });
    EXPECT_EQ(asks(client.Receive<pb::STC_FRIEND_DATA_MSG>().playerfriend()), 0);
}

TEST_F(SandboxPlay, MembersHelpOnceInAWhileWhicheverUnionItIs) {
    pb::CTS_GUILD_JOIN_MSG join;
    join.set_guildid(1);
    client.Ask<pb::STC_GUILD_JOIN_MSG>(join);
    const auto ask = client.Ask<pb::STC_GUILD_ASK_SPIN_MSG>(pb::CTS_GUILD_ASK_SPIN_MSG()).guildmessage();
    EXPECT_EQ(ask.askvalue(), 0);
    server.Do([](Game& game) { game.Pass(Game::kUntilHelp); });
    const auto help = client.Receive<pb::STC_GUILD_RECEIVE_SPIN_NOTIFY_MSG>();
    // The new count starts from the spins at login, so the help must be added to them and not
    // replace them.
    EXPECT_EQ(help.currentspin(), player.civilization().spin() + help.addspin());
    EXPECT_NE(help.playername(), player.values().playername());
    const auto over = client.Receive<pb::STC_GUILD_MESSAGE_NOTIFY_MSG>().guildmessage();
    // The same message comes again with state 2, by which the client knows that the request is
    // done.
    EXPECT_EQ(std::pair(over.msgid(), over.askstate()), std::pair(ask.msgid(), 2));

    client.Ask<pb::STC_GUILD_EXIT_MSG>(pb::CTS_GUILD_EXIT_MSG());
    join.set_guildid(2);
    // The wait belongs to the player and not to the union, so changing unions doesn't shorten it.
    EXPECT_GT(client.Ask<pb::STC_GUILD_JOIN_MSG>(join).guild().askguildspincdtime(), 0);
    EXPECT_EQ(client.Ask<pb::STC_GUILD_ASK_SPIN_MSG>(pb::CTS_GUILD_ASK_SPIN_MSG()).errorcode(),
              pb::GUILD_ASK_CD_TIME_ERROR);
}

TEST_F(SandboxPlay, AUnionOutlivesItsFoundersStay) {
    server.Do([](Game& game) { game.Values().set_diamond(1000); });
    pb::CTS_GUILD_CREATE_MSG idea;
    idea.set_guildname("Zebras");
    const auto founded = client.Ask<pb::STC_GUILD_CREATE_MSG>(idea).guild();
    client.Ask<pb::STC_GUILD_EXIT_MSG>(pb::CTS_GUILD_EXIT_MSG());
    pb::CTS_GUILD_SEARCH_MSG search;
    // Part of the name in other capitals, so the search must ignore case and accept pieces of a
    // name.
    search.set_searchkey("zEB");
    const auto found = client.Ask<pb::STC_GUILD_SEARCH_MSG>(search).guilds();
    ASSERT_EQ(found.size(), 1);
    // Three were there with the founder, and two have stayed.
    EXPECT_EQ(found[0].count(), 2);
    EXPECT_EQ(found[0].members(0).title(), 1) << "somebody leads it";
    pb::CTS_GUILD_JOIN_MSG join;
    join.set_guildid(found[0].id());
    const auto again = client.Ask<pb::STC_GUILD_JOIN_MSG>(join).guild();
    EXPECT_EQ(again.star(), founded.star());
    // The founder comes back as the last of three members and has no title, since somebody else
    // leads by now.
    EXPECT_EQ(again.members(2).title(), 0);
}

TEST_F(SandboxPlay, MembersSeeThePlayerGrow) {
    pb::CTS_GUILD_JOIN_MSG join;
    join.set_guildid(1);
    const auto joined = client.Ask<pb::STC_GUILD_JOIN_MSG>(join).guild();
    server.Do([](Game& game) {
        game.Values().set_playername("Ada");
        game.Values().set_vip(true);
        game.Values().set_star(7);
        // A single millisecond is enough for the server to notice the changes and tell the
        // members.
        game.Pass(1);
    });
    const auto change = client.Receive<pb::STC_GUILD_MEMBER_JOIN_EXIT_NOTITY_MSG>();
    // A new player begins without stars, so the union gains all seven.
    EXPECT_EQ(change.guildstar(), joined.star() + 7);
    EXPECT_EQ(change.member().info().playername(), "Ada");
    EXPECT_TRUE(change.member().info().vip());
}

TEST_F(SandboxPlay, FriendsAnswerLetters) {
    pb::CTS_FRIEND_CHAT_MSG letter;
    letter.set_friendid(
        client.Ask<pb::STC_FRIEND_DATA_MSG>(pb::CTS_FRIEND_DATA_MSG()).playerfriend().friends(0).playerid());
    letter.set_content("Hello");
    EXPECT_EQ(client.Ask<pb::STC_FRIEND_CHAT_MSG>(letter).message().content(), "Hello");
    const auto answer = client.Receive<pb::STC_FRIEND_CHAT_NOTIFY_MSG>();
    EXPECT_EQ(answer.friendid(), letter.friendid());
    // The writer has to be the friend, or the client would show the answer as the player's own
    // letter.
    EXPECT_EQ(answer.message().playerid(), letter.friendid());
}

TEST_F(SandboxPlay, OneOfEachCardStaysWithThePlayer) {
    const int card = Look<int>([](Game& game) { return game.tables.CfgCards.items().front().id(); });
    pb::CTS_FRIEND_SEND_CARD_MSG gift;
    gift.set_playerid(Look<int64_t>([](Game& game) { return game.information.playerfriend().friends(0).playerid(); }));
    auto& sent = *gift.add_cards();
    sent.set_id(card);
    sent.set_count(1);
    server.Do([card](Game& game) { game.GiveCards({card}); });
    // With one card nothing may be sent. With two, one goes and one stays, so the third try is
    // refused like the first.
    EXPECT_EQ(client.Ask<pb::STC_FRIEND_SEND_CARD_MSG>(gift).errorcode(), pb::ITEM_LIMIT);
    server.Do([card](Game& game) { game.GiveCards({card}); });
    EXPECT_EQ(client.Ask<pb::STC_FRIEND_SEND_CARD_MSG>(gift).errorcode(), pb::SUCCESS);
    EXPECT_EQ(client.Ask<pb::STC_FRIEND_SEND_CARD_MSG>(gift).errorcode(), pb::ITEM_LIMIT);
}

TEST_F(SandboxPlay, MailSpeaksTheLanguageOfItsReader) {
    // Asks for the same mail in two languages. The text must be chosen when it is read and not
    // when it is sent. Any number of mails but one gives an empty title and fails the comparison.
    const auto title = [this](pb::LanguageType language) {
        pb::CTS_MAILBOX_MSG ask;
        ask.set_languagetype(language);
        const auto reply = client.Ask<pb::STC_MAILBOX_MSG>(ask);
        return reply.mailbox().mails_size() == 1 ? reply.mailbox().mails(0).title() : "";
    };
    EXPECT_EQ(title(pb::German), "Willkommen!");
    EXPECT_EQ(title(pb::English), "Welcome!");
}

TEST_F(SandboxPlay, WhatWasLeftBehindComesByMail) {
    const auto lastMail = [this] {
        return Look<std::string>([](Game& game) {
            // No time passes, but mail that is waiting gets sent.
            game.Pass(0);
            const pb::Mail& mail = *game.mails.mails().rbegin();
            std::string text = mail.title();
            for (const auto& item : mail.items()) text += fmt::format(" {}:{}", item.id(), item.count());
            return text;
        });
    };
    server.Do([](Game& game) {
        const auto& boxes = game.information.shop().undineshop().boxes();
        // Paid for and not collected. A day later the gift must come by mail, here 100 of item 3.
        game.Paid(boxes.rbegin()->gifts(0).shopid());
        game.Pass(24 * 60 * 60'000);
    });
    client.Ask<pb::STC_SHOP_UNDINE_QUERY_MSG>(pb::CTS_SHOP_UNDINE_QUERY_MSG());
    EXPECT_EQ(lastMail(), "mail_left_title 3:100");

    server.Do([](Game& game) {
        game.ScoreCarnival(30);
        game.Pass(7 * 24 * 60 * 60'000);
    });
    // Rewards of the carnival that were reached but not collected come in the same form, with both
    // kinds in one mail.
    EXPECT_EQ(lastMail(), "mail_left_title 2:8 3:5");

    EXPECT_EQ(Look<int>([](Game& game) {
                  const int before = game.mails.mails_size();
                  game.Paid(game.information.shop().subscribes(0).id());
                  game.ScoreCarnival(30);
                  game.Pass(7 * 24 * 60 * 60'000);
                  game.Pass(0);
                  // A payment and a carnival are left behind together, and the difference shows
                  // whether they share a mail.
                  return game.mails.mails_size() - before;
              }),
              1)
        << "all in one";
}

TEST_F(SandboxPlay, WhoLeavesAnAttackOrARaidGetsWhatItHasShownByMail) {
    const auto mailed = [this] {
        return Look<int64_t>([](Game& game) { return game.mails.mails().rbegin()->items(0).count(); });
    };
    const auto target = Spin(pb::SPIN_AWARD_ATTACK, 3).attacktarget();
    // A new login while the attack is still open counts as leaving it.
    client.LogIn();
    // The mail holds the promised maximum, but at least 27'000 at this bet of 3.
    EXPECT_EQ(mailed(), std::max<int64_t>(target.maxattackcoin(), 27'000));

    server.Do([](Game& game) { game.Values().mutable_richling()->set_totalcoin(900'000); });
    Spin(pb::SPIN_AWARD_STEAL, 3);
    pb::CTS_STEAL_DIG_MSG dig;
    int64_t found = 0;
    for (const int hole : {1, 3}) {
        dig.set_posid(hole);
        // Keeps the latest running total, which already contains the first hole. The mail then
        // multiplies it by the bet of 3.
        found = client.Ask<pb::STC_STEAL_DIG_MSG>(dig).totalcoin();
    }
    client.LogIn();
    EXPECT_EQ(mailed(), found * 3);
    client.LogIn();
    // The third login finds nothing open, so there are still three mails: the welcome, the attack
    // and the raid.
    EXPECT_EQ(Look<int>([](Game& game) { return game.mails.mails_size(); }), 3) << "with the welcome";
}

TEST_F(SandboxPlay, OneEventFollowsTheOther) {
    const auto query = [this] {
        const auto reply = client.Ask<pb::STC_QUERY_PLAYER_ACTIVITY_MSG>(pb::CTS_QUERY_PLAYER_ACTIVITY_MSG());
        // Anything but exactly one event gives an empty one, which the check for items then
        // catches.
        return reply.playeractivity().activities_size() == 1 ? reply.playeractivity().activities(0) : pb::Activity();
    };
    server.Do([](Game& game) { Command(game, "grow 8"); });
    const auto first = query();
    ASSERT_GT(first.items_size(), 0);
    std::this_thread::sleep_for(std::chrono::milliseconds(50));
    // After 50 milliseconds of real time the field has to be lower by at least 50, so despite its
    // name it counts milliseconds.
    EXPECT_LE(query().leftsecond(), first.leftsecond() - 50) << "time counts up to each request";

    server.Do([](Game& game) {
        game.mails.clear_mails();
        // Reaches the first reward exactly and leaves it uncollected, so that it has to come by
        // mail when the event ends.
        game.Score(Deed::Attack, game.activities.activities(0).items(0).maxvalue());
        game.activities.mutable_activities(0)->set_leftsecond(10);  // for a client whose countdown has just ended
    });
    const auto second = query();
    EXPECT_NE(second.id(), first.id());
    EXPECT_GT(second.leftsecond(), Game::kEventMs / 2);
    server.Do([&](Game& game) {
        game.Pass(0);
        ASSERT_EQ(game.mails.mails_size(), 1) << "with what was reached";
        EXPECT_EQ(game.mails.mails(0).items(0).id(), first.items(0).awards(0).id());
        game.Pass(Game::kEventMs);
        // The second event has run out, so the point must count for a third one, and for that
        // alone.
        const auto scored = game.Score(Deed::Attack, 1);
        ASSERT_EQ(scored.size(), 1);
        EXPECT_NE(scored[0].id(), second.id());
    });
}

TEST_F(SandboxPlay, TheLeaguePaysThePlaceThatThePlayerHasReached) {
    server.Do([](Game& game) {
        pb::Activity league;
        league.set_id(2);
        // Ten times the points in memory is enough for the first place.
        league.set_score(10 * game.memory.leaguePoints);
        game.EndLeague(league);
        EXPECT_EQ(game.mails.mails().rbegin()->title(), "mail_league_title|1|10");
        game.EndLeague(league);
        // The same score comes fourth now, so the end of the first league has changed what the
        // second is measured by.
        EXPECT_EQ(game.mails.mails().rbegin()->title(), "mail_league_title|4|10") << "playing as always";
    });
}

TEST_F(SandboxPlay, RobbedRivalsRecoverWhileTheGameRuns) {
    server.Do([](Game& game) {
        const int64_t weakest = Game::RobotId(1), had = game.Rival(weakest).totalcoin();
        game.Rob(weakest, had);
        // 240 steps of half a second are two minutes. Such small steps bring only fractions of a
        // coin each, which must neither get lost nor be rounded up every time.
        for (int i = 0; i < 240; ++i) game.Pass(500);
        // Two minutes' share of a day, rounded up: a rival who had 10'000 coins gets 14, for 13.9.
        EXPECT_EQ(game.Rival(weakest).totalcoin(), (had * 120 + 86'399) / 86'400) << "has all of it after a day";
    });
}

TEST_F(SandboxPlay, TimeBringsSpins) {
    server.Do([](Game& game) {
        game.Village().set_spin(10);
        game.Pass(61 * 60'000);
    });
    const auto refill = client.Receive<pb::STC_SPIN_INCREASE_MSG>();
    EXPECT_EQ(refill.spin(), 10 + refill.increased());
    // Spins come by the hour. One minute of the second hour is over after 61, so 59 remain.
    EXPECT_EQ(refill.cdtime(), 59 * 60'000);
}

TEST_F(SandboxPlay, WhoeverComesBackSeesWhatTheVillageMadeAndWhenOthersCame) {
    server.Do([](Game& game) {
        Command(game, "grow 10");
        game.Pass(24 * 60 * 60'000);
    });
    client.Send(pb::CTS_OFFLINE_QUERY_AWARD_MSG());
    const int64_t made = client.Receive<pb::STC_QUERY_OWN_CIVILIZATION_MSG>().civilization().collectcoin();
    EXPECT_GT(made, 0);
    pb::CTS_ADD_VIP_COIN_TIME_MSG boost;
    boost.set_type(2);
    EXPECT_EQ(client.Ask<pb::STC_ADD_VIP_COIN_TIME_MSG>(boost).vipcoincdtimems(), 60 * 60'000);
    // The boost begins after a day's work. The coins made before it must not be doubled when they
    // are collected.
    EXPECT_EQ(client.Ask<pb::STC_GET_BUILDING_COIN_MSG>(pb::CTS_GET_BUILDING_COIN_MSG()).coin(), made)
        << "a boost is for what is made from then on";

    server.Do([](Game& game) { game.Pass(60 * 60'000); });
    const auto offer = client.Receive<pb::STC_QUERY_OWN_CIVILIZATION_MSG>().civilization();
    EXPECT_GT(offer.collectcoin(), 0) << "whoever plays on sees it, too";

    const auto news = client.Ask<pb::STC_NEWS_VILLAGE_DATA_MSG>(pb::CTS_NEWS_VILLAGE_DATA_MSG()).villagenews();
    ASSERT_GE(news.newses_size(), 3);
    for (int i = 1; i < news.newses_size(); ++i)
        EXPECT_GE(news.newses(i).pasttimems() - news.newses(i - 1).pasttimems(), 4 * 60 * 60'000);
}

TEST_F(SandboxPlay, ANewDayReachesAnOpenGame) {
    server.Do([](Game& game) {
        // From here on everything that a new day renews is set to used or done, since a value that
        // was untouched would prove nothing.
        for (auto& offer : *game.information.mutable_shop()->mutable_items()) offer.set_buycount(1);
        game.Paid(std::ranges::find(game.tables.CfgShop.items(), pb::SHOP_SUBSCRIBE, &CfgShopItem::itemType)->id());
        for (auto& card : *game.information.mutable_shop()->mutable_subscribes()) card.set_cancollect(false);
        game.Did(Deed::Spin, 1000);
        for (auto& ad : *game.ads.mutable_advertisements()) ad.set_value(1);
        for (auto& each : *game.information.mutable_playerfriend()->mutable_friends())
            each.mutable_giftsend()->set_state(pb::GIFT_SENT);
        // Emptied, so that the one mail counted below must come from the new day.
        game.mails.clear_mails();
        game.Pass(24 * 60 * 60'000);
        EXPECT_EQ(game.mails.mails_size(), 1) << "with the rewards of finished quests";
    });
    // The day's messages are received one after the other, as a client that stays open would get
    // them without asking.
    const auto ads = client.Receive<pb::STC_ADVERTISEMENT_DATA_MSG>().playeradvertisement();
    for (const auto& ad : ads.advertisements()) EXPECT_EQ(ad.value(), 0);
    const auto friends = client.Receive<pb::STC_FRIEND_DATA_MSG>().playerfriend();
    for (const auto& each : friends.friends()) EXPECT_EQ(each.giftsend().state(), pb::GIFT_CAN_SEND);
    const auto quests = client.Receive<pb::STC_TASK_GET_DATA_MSG>().playertask().dailytask();
    EXPECT_GT(quests.tasks_size(), 0);
    for (const auto& quest : quests.tasks()) EXPECT_EQ(quest.state(), pb::TASK_CREATE) << quest.id();
    const auto shop = client.Receive<pb::STC_SHOP_QUERY_MSG>().shop();
    // Other offers may keep their count, as only the daily ones begin again.
    for (const auto& offer : shop.items())
        if (offer.itemtype() == pb::SHOP_DAILY) EXPECT_EQ(offer.buycount(), 0);
    EXPECT_TRUE(client.Receive<pb::STC_SHOP_SUBSCRIBE_PAY_NOTIFY_MSG>().subscribeitem().cancollect());
    const auto days = client.Receive<pb::STC_SYNC_PLAYER_INFOMATION_MSG>().player().values().playersign().signweek();
    // Exactly one day can be signed for, however the week is numbered.
    EXPECT_EQ(std::ranges::count(days.dayrewards(), pb::SIGN_CAN, &pb::SignDayReward::state), 1);
    // With the day before it this makes 30. The LL is needed, as 29 days are 2'505'600'000
    // milliseconds, more than a 32-bit int can hold.
    server.Do([](Game& game) { game.Pass(29 * 24 * 60 * 60'000LL); });
    EXPECT_FALSE(client.Receive<pb::STC_SHOP_SUBSCRIBE_PAY_NOTIFY_MSG>().subscribeitem().ispay()) << "it is over";
    pb::CTS_TASK_COLLECT_AWARD_MSG late;  // by whoever still sees yesterday's
    late.set_taskid(101001);
    EXPECT_EQ(client.Ask<pb::STC_TASK_COLLECT_AWARD_MSG>(late).errorcode(), pb::AWARD_COLLECTED);
}

TEST_F(SandboxPlay, ALongAbsenceUsesUpACardAndPilesUpNoDraws) {
    // The number of mails before the absence is also the index of the first new one.
    const auto mails = Look<int>([](Game& game) { return game.mails.mails_size(); });
    server.Do([](Game& game) {
        game.Paid(std::ranges::find(game.tables.CfgShop.items(), pb::SHOP_SUBSCRIBE, &CfgShopItem::itemType)->id());
        game.Pass(100 * 24 * 60 * 60'000LL);
    });
    const auto values = Look<pb::PlayerValue>([](Game& game) { return game.Values(); });
    EXPECT_FALSE(values.vip());
    // A hundred days pass, but tickets and Razur cards both stop at 10.
    EXPECT_EQ(values.shoplotto().ticket(), 10);
    EXPECT_EQ(values.razurcard(), 10);
    server.Do([mails](Game& game) {
        ASSERT_EQ(game.mails.mails_size(), mails + 1) << "for all days together";
        const auto& card = game.information.shop().subscribes(0);
        EXPECT_EQ(game.mails.mails(mails).items_size(), card.awards_size());
        // One mail brings the reward of the card's whole time. With 30 days of 5 each that is 150,
        // and the 70 days after it add nothing.
        EXPECT_EQ(game.mails.mails(mails).items(0).count(), card.maxday() * card.awards(0).count());
    });
}

TEST_F(SandboxPlay, TheChestOfASignInComesWithTheDaysReward) {
    std::vector<int> rewards;
    for (int day = 1; day <= 7; ++day) {
        const auto reply = client.Ask<pb::STC_SIGN_DAY_REWARD_MSG>(pb::CTS_SIGN_DAY_REWARD_MSG());
        rewards.push_back(reply.dayreward().items_size());
        // Asking again on the same day gives nothing, so the week needs a day's pass between two
        // rewards.
        EXPECT_EQ(client.Ask<pb::STC_SIGN_DAY_REWARD_MSG>(pb::CTS_SIGN_DAY_REWARD_MSG()).errorcode(),
                  pb::AWARD_COLLECTED);
        server.Do([](Game& game) { game.Pass(24 * 60 * 60'000); });
    }
    // One item on each of the first six days, and on the seventh the chest as well.
    EXPECT_EQ(rewards, std::vector({1, 1, 1, 1, 1, 1, 2}));
}

TEST_F(SandboxPlay, FreePetFoodComesBack) {
    // State 2 makes it a pet that can be fed, without hatching it first.
    server.Do([](Game& game) { game.Values().mutable_playerpet()->mutable_pets(0)->set_lock(2); });
    pb::CTS_PET_FEED_MSG meal;
    meal.set_petid(1);
    meal.set_foodtype(1);
    const auto left = client.Ask<pb::STC_PET_FEED_MSG>(meal).playerpet().freefoodcdtime();
    EXPECT_EQ(client.Ask<pb::STC_PET_FEED_MSG>(meal).errorcode(), pb::PET_FOOD_LIMIT);
    // Passes exactly the time that the reply has named, so the countdown shown to the player must
    // not be too short.
    server.Do([left](Game& game) { game.Pass(left); });
    EXPECT_EQ(client.Ask<pb::STC_PET_FEED_MSG>(meal).errorcode(), pb::SUCCESS);
}

TEST_F(SandboxPlay, APetsLevelBringsStars) {
    server.Do([](Game& game) {
        game.Values().mutable_playerpet()->mutable_pets(0)->set_lock(2);
        // Food type 2 uses up this item, unlike the free meal in the test before. One piece is
        // enough for the first level.
        game.Give(pb::BELONG_PET_FOOD, 1);
    });
    pb::CTS_PET_FEED_MSG meal;
    meal.set_petid(1);
    meal.set_foodtype(2);
    EXPECT_EQ(client.Ask<pb::STC_PET_FEED_MSG>(meal).pet().level(), 2);
    EXPECT_EQ(Look<int>([](Game& game) { return game.Values().star(); }), 1);

    server.Do([](Game& game) {
        game.Values().mutable_playerpet()->mutable_pets(0)->set_level(game.tables.CfgPet.Get(1)->maxLevel());
        game.Give(pb::BELONG_PET_FOOD, 1);
    });
    const auto grown = client.Ask<pb::STC_PET_FEED_MSG>(meal).pet();
    // At the highest level a meal can't raise the pet. Its experience ends at the maximum and
    // neither passes it nor starts at zero.
    EXPECT_EQ(grown.exp(), grown.maxexp()) << "which stays full";
}

TEST_F(SandboxPlay, OnlyThePetAtThePlayersSideHelps) {
    const auto help = [](Game& game) {
        return std::pair(game.PetPercent(Game::PetKind::Raid), game.PetPercent(Game::PetKind::Attack));
    };
    server.Do([](Game& game) {
        // State 1 lets both pets be hatched by the requests below.
        for (auto& pet : *game.Values().mutable_playerpet()->mutable_pets()) pet.set_lock(1);
    });
    for (const int id : {1, 2}) {
        pb::CTS_PET_UNLOCK_MSG hatch;
        hatch.set_petid(id);
        client.Ask<pb::STC_PET_UNLOCK_MSG>(hatch);
    }
    // Pet 2 was hatched last and stands at the player's side, so only attacks gain. The extra
    // parentheses keep the comma in the template from splitting the macro's arguments.
    EXPECT_EQ((Look<std::pair<int, int>>(help)), std::pair(0, 10));
    pb::CTS_PET_SELECT_MSG choice;
    choice.set_petid(1);
    client.Ask<pb::STC_PET_SELECT_MSG>(choice);
    // Choosing pet 1 moves the help to raids. The percentages don't add up over all pets that the
    // player owns.
    EXPECT_EQ((Look<std::pair<int, int>>(help)), std::pair(10, 0));
}

TEST_F(SandboxPlay, ASetOfCardsBringsOneThingAfterTheOther) {
    server.Do([](Game& game) { Command(game, "cards 3"); });
    pb::CTS_CARD_PACKAGE_COMPLETE_MSG claim;
    claim.set_packageid(3);
    const auto first = client.Ask<pb::STC_CARD_PACKAGE_COMPLETE_MSG>(claim);
    ASSERT_EQ(first.attrs_size(), 1);
    EXPECT_EQ(first.attrs(0).type(), pb::AttrAttack);
    // Still complete rather than collected: the set has a second reward, which takes the same
    // request once more.
    EXPECT_EQ(first.cardpackage().state(), pb::AWARD_COMPLETE);
    // The second claim also sends the player's new values, ahead of its reply.
    client.Send(claim);
    const auto village = client.Receive<pb::STC_SYNC_PLAYER_INFOMATION_MSG>().player().civilization();
    // The village contains the first reward and, below, the second as well, both compared with the
    // login.
    EXPECT_EQ(village.attact(), player.civilization().attact() + first.attrs(0).value());
    const auto second = client.Receive<pb::STC_CARD_PACKAGE_COMPLETE_MSG>();
    EXPECT_EQ(second.attrs(0).type(), pb::AttrLuck);
    EXPECT_EQ(village.lucky(), player.civilization().lucky() + second.attrs(0).value());
    EXPECT_EQ(second.cardpackage().state(), pb::AWARD_COLLECT);
    EXPECT_EQ(client.Ask<pb::STC_CARD_PACKAGE_COMPLETE_MSG>(claim).errorcode(), pb::CARD_COLLECT_AWARD_COLLECTED);
}

TEST_F(SandboxPlay, APackOfSpinsIsOfferedWhenTheyRunOut) {
    const auto packs = [this] {
        return client.Ask<pb::STC_GIFT_QUERY_MSG>(pb::CTS_GIFT_QUERY_MSG()).playergift().gifts();
    };
    EXPECT_TRUE(packs().empty());
    // A bet of 26 leaves 24 of the 50 spins. The same bet isn't possible again, which brings the
    // offer.
    Spin(pb::SPIN_AWARD_COIN, 26);  // too few are left for another
    ASSERT_EQ(packs().size(), 1);
    server.Do([](Game& game) { game.Paid(607); });
    EXPECT_EQ(client.Receive<pb::STC_GIFT_NOTIFY_MSG>().gift().buycount(), 1);
    // The pack adds its 90 spins to the 24 that were left.
    EXPECT_EQ(Look<int>([](Game& game) { return game.Village().spin(); }), 24 + 90);
    EXPECT_TRUE(packs().empty());

    Spin(pb::SPIN_AWARD_COIN, 26);
    server.Do([](Game& game) { game.Pass(60 * 60'000); });
    // The offer comes up a second time but isn't bought, and after an hour it is gone.
    EXPECT_TRUE(packs().empty());
}

TEST_F(SandboxPlay, APaymentBuysOnePack) {
    server.Do([](Game& game) {
        for (const int level : {7, 15}) game.OfferPack(Game::Pack::Level, level);  // both sell the same
        // Two offers fit this payment, for levels 7 and 15. It must use up one of them and leave
        // the other for sale.
        game.Paid(601);
    });
    EXPECT_EQ(client.Ask<pb::STC_GIFT_QUERY_MSG>(pb::CTS_GIFT_QUERY_MSG()).playergift().gifts_size(), 1);
}

TEST_F(SandboxPlay, ABoostDoublesWhatTheOthersLeave) {
    // The village's own speed and the part from boosts, which together are what it makes in a
    // minute.
    const auto speed = [](Game& game) { return game.Village().speedcoin() + game.Village().speedvipcoin(); };
    server.Do([](Game& game) {
        Command(game, "grow 10");
        Command(game, "item 42 1");  // half as much again, for three days
        game.Values().set_diamond(100);
    });
    // Takes the message about the item's own boost, so that the later ones are about the doubling.
    client.Receive<pb::STC_ADD_VIP_COIN_TIME_MSG>();
    const int64_t before = Look<int64_t>(speed);
    pb::CTS_ADD_VIP_COIN_TIME_MSG boost;
    boost.set_type(2);
    client.Ask<pb::STC_ADD_VIP_COIN_TIME_MSG>(boost);
    // The doubling applies to the speed with the item's half already in it: 100 become 150, and
    // then 300.
    EXPECT_EQ(Look<int64_t>(speed), 2 * before);
    // Twice the hour that the doubling lasts, in a single step, so the change of speed lies in the
    // middle of it.
    server.Do([](Game& game) { game.Pass(120 * 60'000); });
    EXPECT_EQ(Look<int64_t>(speed), before);
    // Reads messages until one shows about 71 hours, the item's 72 less the hour of doubling. A
    // failed Receive ends the loop too, or it would go on for ever.
    for (double hours = 0; std::abs(hours - 71) > 0.01 && !HasFailure();)  // as it was when the doubling ended
        hours = double(client.Receive<pb::STC_ADD_VIP_COIN_TIME_MSG>().vipcoincdtimems()) / (60 * 60'000);
    // An hour at double speed and one at the former: 60 * 2 + 60 = 180 minutes' worth.
    EXPECT_EQ(client.Ask<pb::STC_GET_BUILDING_COIN_MSG>(pb::CTS_GET_BUILDING_COIN_MSG()).coin(), 180 * before);
}

TEST_F(SandboxPlay, EachTicketWinsAPrizeWhateverIsLeftOnTheBoard) {
    server.Do([](Game& game) {
        Command(game, "grow 9");  // from where on there is a Razur board
        game.Pass(0);
        Command(game, "item 93 20");
        Command(game, "item 92 20");
        // Marks the first five cells as won, so that the bet of 5 finds fewer prizes than it has
        // tickets.
        for (auto& cell : *game.Values().mutable_razur()->mutable_awards()) cell.set_state(cell.id() <= 5);
    });
    pb::CTS_RAZUR_SPIN_MSG play;
    play.set_bet(5);
    const auto won = client.Ask<pb::STC_RAZUR_SPIN_MSG>(play);
    std::set<int> cells;
    for (const auto& award : won.awards()) cells.insert(award.id());
    EXPECT_EQ(cells.size(), 5);
    // Three of the five tickets went to the next board, so two prizes were left on this one.
    EXPECT_EQ(std::ranges::count(won.razur().awards(), 1, &pb::RazurAward::state), 3) << "on the next board";

    const auto chest = std::ranges::find(won.awards(), 30, [](const auto& award) { return award.item().id(); });
    // The cards counted below come from a chest, so the draw must contain one.
    ASSERT_NE(chest, won.awards().end());
    const auto bag = Look<pb::Bag>([](Game& game) { return game.Player().bag(); });
    int cards = 0;
    for (const auto& group : bag.cardpackages())
        for (const auto& card : group.cards()) cards += card.count();
    // Each ticket has one entry, and the cards from the chest are further entries under a cell
    // that is already counted. Eight entries would mean three cards in the bag.
    EXPECT_EQ(cards, won.awards_size() - 5);
    EXPECT_GT(cards, 0);

    // Uses up the twenty tickets of the other kind, each of which has to win something.
    for (int draws = 0; draws < 20; ++draws)
        ASSERT_EQ(client.Ask<pb::STC_SHOP_LOTTO_USE_TICKET_MSG>(pb::CTS_SHOP_LOTTO_USE_TICKET_MSG()).errorcode(),
                  pb::SUCCESS);
}

TEST_F(SandboxPlay, PiecesOfTechnologiesAreDoubled) {
    FindPieces(11014, 2);
    client.Send(pb::CTS_TECHNOLOGY_WATCH_ADS_MSG());
    const auto area = client.Receive<pb::STC_TECHNOLOGY_UPGRADE_MSG>().currentarea();
    // The area lists the technology as soon as its first pieces arrive.
    ASSERT_EQ(area.zones(0).technologies_size(), 1);
    EXPECT_EQ(area.zones(0).technologies(0).fragments().count(), 2);
}

TEST_F(SandboxPlay, ATechnologyRisesForItsPiecesAndWhatIsLeftAtTheTopIsSmeltedOnce) {
    FindPieces(11011, 50);
    client.Ask<pb::STC_TECHNOLOGY_WATCH_ADS_MSG>(pb::CTS_TECHNOLOGY_WATCH_ADS_MSG());
    const auto power = [&] { return Look<int>([](Game& game) { return game.Village().power(); }); };
    const auto diamonds = [&] { return Look<int>([](Game& game) { return game.Values().diamond(); }); };
    const int powerBefore = power(), diamondsBefore = diamonds();
    pb::CTS_TECHNOLOGY_UPGRADE_MSG upgrade;
    // The pieces found above, item 11011, belong to technology 1011.
    upgrade.set_technologyid(1011);
    const auto rise = [&] { return client.Ask<pb::STC_TECHNOLOGY_UPGRADE_MSG>(upgrade); };
    // The steps cost 1, 3, 6, 12 and 24 pieces, 46 of the 50 together.
    for (const int left : {49, 46, 40, 28, 4}) EXPECT_EQ(rise().technology().fragments().count(), left);
    EXPECT_EQ(rise().errorcode(), pb::ITEM_LIMIT);
    EXPECT_GT(power(), powerBefore);
    // The four pieces left bring four diamonds. The second time there is nothing to smelt, and the
    // balance stays where it was.
    for (const int brought : {4, 0}) {
        const pb::CTS_TECHNOLOGY_FRAGMENTS_RECYCLE_MSG smelt;
        EXPECT_EQ(client.Ask<pb::STC_TECHNOLOGY_FRAGMENTS_RECYCLE_MSG>(smelt).recyclediamond(), brought);
        EXPECT_EQ(diamonds(), diamondsBefore + 4);
    }
}

TEST_F(SandboxPlay, AnAreaIsVisitedAgainOnceItsChestsAreCollected) {
    pb::CTS_TECHNOLOGY_ROULETTE_MSG travel;
    travel.set_bet(1);
    for (int visit = 1; visit <= 2; ++visit) {
        // Goes to one step before the end, on the second visit too, so that each round begins at
        // the same place.
        server.Do([](Game& game) { Command(game, "explore 299"); });
        client.Ask<pb::STC_TECHNOLOGY_ROULETTE_MSG>(travel);  // the last step
        // The area is finished, but its chests are still closed. So travelling on leads nowhere
        // new and returns the same full zones, whose chests are collected next.
        const auto done = client.Ask<pb::STC_TECHNOLOGY_ROULETTE_MSG>(travel).technologyarea();
        for (const auto& zone : done.zones()) {
            EXPECT_EQ(zone.progress(), 100);
            for (const auto& chest : zone.awards()) {
                pb::CTS_TECHNOLOGY_ZONE_AWARD_MSG claim;
                claim.set_progressid(chest.id());
                EXPECT_EQ(client.Ask<pb::STC_TECHNOLOGY_ZONE_AWARD_MSG>(claim).errorcode(), pb::SUCCESS);
            }
        }
        const auto next = client.Ask<pb::STC_TECHNOLOGY_ROULETTE_MSG>(travel);
        EXPECT_EQ(next.zoneid(), done.zones(0).id());
        // With all chests collected the area starts again: this travel is its first step, and the
        // last zone is empty.
        EXPECT_EQ(next.technologyarea().zones(0).progress(), 1);
        EXPECT_EQ(next.technologyarea().zones(2).progress(), 0);
    }
}

TEST_F(SandboxPlay, TheRazurBoardComesWithItsLevel) {
    const auto time = [this] {
        return client.Ask<pb::STC_RAZUR_QUERY_MSG>(pb::CTS_RAZUR_QUERY_MSG()).razur().lefttime();
    };
    server.Do([](Game& game) { Command(game, "grow 8"); });
    // No time left means that there is no board. It comes one level later.
    EXPECT_EQ(time(), 0);
    server.Do([](Game& game) { Command(game, "grow 9"); });
    EXPECT_GT(time(), 0);
    server.Do([](Game& game) { game.Pass(7 * 24 * 60 * 60'000); });
    // Reads on while the board is still the first. A failed Receive also ends the loop, so a
    // missing message can't hang the test.
    for (int round = 1; round == 1 && !HasFailure();)  // the next one comes unasked
        round = client.Receive<pb::STC_RAZUR_QUERY_MSG>().razur().round();
}

TEST_F(SandboxPlay, APackIsCountedByWhatIsInIt) {
    server.Do([](Game& game) {
        constexpr int kPack = 2;
        int packs = 0;
        for (const auto& item : game.tables.CfgItem.items()) {
            if (item.type() != kPack) continue;
            // A pack's attribute names the item inside it. Giving five packs must therefore show
            // as five more of that item.
            const int64_t before = game.Owned(item.attribute());
            game.Give(item.id(), 5);
            EXPECT_EQ(game.Owned(item.attribute()) - before, 5) << item.id();
            ++packs;
        }
        // Without this the test would also pass if the table had no packs at all.
        EXPECT_GT(packs, 0);
    });
}

TEST_F(SandboxPlay, WhatTheMinesMakeIsTraded) {
    server.Do([](Game& game) {
        auto& mines = *game.Village().mutable_playermine();
        mines.mutable_coinmine()->set_level(250);  // half a diamond a minute
        mines.mutable_holywathermine()->set_count(500);
        // Minute by minute, so halves have to be kept from one step to the next. 21 minutes make
        // 10.5 diamonds, of which the merchant gives 10.
        for (int minute = 0; minute < 21; ++minute) game.Pass(60'000);
    });
    const auto merchant = client.Ask<pb::STC_MINE_COLLECT_DIAMOND_MSG>(pb::CTS_MINE_COLLECT_DIAMOND_MSG());
    EXPECT_EQ(merchant.collectdiamond(), 10);
    pb::CTS_GOLD_HOLE_COMBINE_MSG exchange;
    exchange.set_mineid(2);
    exchange.set_count(2);
    EXPECT_EQ(client.Ask<pb::STC_GOLD_HOLE_COMBINE_MSG>(exchange).items(0).count(), 20);

    // Collects from the mine and returns how often the daily quest has counted that.
    const auto collected = [this] {
        client.Ask<pb::STC_GOLD_HOLE_COLLECT_MSG>(pb::CTS_GOLD_HOLE_COLLECT_MSG());
        const auto quests = client.Ask<pb::STC_TASK_GET_DATA_MSG>(pb::CTS_TASK_GET_DATA_MSG()).playertask();
        return std::ranges::find(quests.dailytask().tasks(), 106001, &pb::Task::id)->value();
    };
    EXPECT_EQ(collected(), 1);
    server.Do([](Game& game) {
        // One more minute fills the mine a little before it is damaged, so the next collection
        // still finds something.
        game.Pass(60'000);
        game.Village().mutable_playermine()->mutable_coinmine()->set_damagelevel(3);  // it makes no more
    });
    EXPECT_EQ(collected(), 2);
    // A collection that brings nothing must not help the quest along.
    EXPECT_EQ(collected(), 2) << "it was empty";
}

TEST_F(SandboxPlay, TheGoldMineMakesCoinsByTheSecond) {
    server.Do([](Game& game) {
        const auto& mine = game.Village().playermine().coinmine();
        const int64_t before = mine.count();
        // 21 half seconds are 10.5 seconds, but only whole ones count. At a speed of 600 a minute
        // that makes 100 coins, not 105.
        for (int tick = 0; tick < 21; ++tick) game.Pass(500);
        EXPECT_EQ(mine.count() - before, mine.speed() * 10 / 60);
    });
}

TEST_F(SandboxPlay, ADamagedMineTellsWhatItsRepairCostsAndStopsWhenHitThreeTimes) {
    server.Do([](Game& game) {
        // Without shields nothing holds off the attacks, and the seed makes the fights that follow
        // the same in each run.
        game.Village().set_shield(0);
        game.random.seed(3);
        while (game.Village().playermine().coinmine().damagelevel() < 3) game.LoseMineFight(game.AnyRival(), true);
    });
    const auto mine = [this] {
        return Look<pb::MineObject>([](Game& game) { return game.Village().playermine().coinmine(); });
    };
    const auto damaged = mine();
    // The third hit stops the mine, so the hour below adds nothing to its count.
    EXPECT_EQ(damaged.speed(), 0);
    server.Do([](Game& game) { game.Pass(60 * 60'000); });
    EXPECT_EQ(mine().count(), damaged.count());
    const int64_t coins = Coins();
    pb::CTS_GOLD_HOLE_UPGRADE_MSG repair;
    repair.set_mineid(1);
    const auto repaired = client.Ask<pb::STC_GOLD_HOLE_UPGRADE_MSG>(repair).mine();
    // The price shown on the damaged mine is what the repair takes. The reply then carries the
    // price of the next step.
    EXPECT_EQ(Coins(), coins - damaged.costcoin());
    EXPECT_GT(repaired.costcoin(), damaged.costcoin());
    EXPECT_GT(repaired.speed(), 0);
    const int64_t left = Coins();
    // The same request on a mine that is whole raises its level by one, for the price that the
    // repair's reply has named.
    EXPECT_EQ(client.Ask<pb::STC_GOLD_HOLE_UPGRADE_MSG>(repair).mine().level(), repaired.level() + 1) << "it rises";
    EXPECT_EQ(Coins(), left - repaired.costcoin());
}

}  // namespace
}  // namespace VX::sandbox
