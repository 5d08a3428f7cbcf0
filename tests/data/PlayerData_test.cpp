/*
 * Feeds records of the protocol into the shared player model and checks its fields, the requests
 * and popups that follow and the events it raises. The fixture resets the global state before each
 * test; LogIn() gives a complete player, while other tests set just the records they read. Calls
 * to the outside are written as text into services, and Take() hands them over and empties the
 * record, so an expectation covers what happened since the last Take(). Time moves by hand: Pass()
 * drives the countdowns, Run() lets delayed work such as popups and pictures happen.
 */
#include "data/PlayerData.h"

#include "core/EventManager.h"
#include "data/FunctionOpenManager.h"
#include "data/Global.h"
#include "data/events/OfferEvents.h"
#include "data/events/PetEvents.h"
#include "data/events/TravelEvents.h"
#include "data/popups/MainPopups.h"
#include "data/tables/CardTables.h"
#include "data/tables/TechnologyTables.h"
#include "data/tables/VillageTables.h"
#include "engine/touch/Raycaster.h"
#include "engine/widgets/Outline.h"
#include "tests/LoadTables.h"
#include "tests/RecordedServices.h"
#include "tests/World.h"

namespace VX {
namespace {

// A player with the game's own tables. Events are counted by their number.
class PlayerDataTest : public World {
protected:
    PlayerDataTest() {
        // A static, so the tables are loaded once for the process, while the player starts anew
        // with each test.
        static const bool loaded = LoadTables();
        EXPECT_TRUE(loaded);
        Global::Reset();
        Global::ShaderId.clear();
    }

    // Fetched on each call and not kept, so that it is the right player even after a
    // Global::Reset() in the middle of a test.
    static PlayerData& Model() { return *Global::playerData; }

    // The least that counts as a complete player: the values and a village, here with five
    // buildings of one level. Tests take parts away or add some to see what the model makes of it.
    static Record<pb::STC_GET_PLAYER_INFOMATION_MSG> Information(int chapter = 1, int level = 3) {
        auto msg = NewRecord<pb::STC_GET_PLAYER_INFOMATION_MSG>();
        auto& player = *msg->mutable_player();
        player.set_id(7);
        auto& values = *player.mutable_values();
        values.set_playername("Ann");
        // More than 32 bits can hold, so a coin count that is cut on its way would show.
        values.set_gold(5'000'000'000);
        values.set_diamond(12);
        auto& village = *player.mutable_civilization();
        village.set_id(chapter);
        for (int id = 1; id <= 5; ++id) {
            auto& building = *village.add_bulidings();
            building.set_id(id);
            building.set_level(level);
        }
        // Below the maximum, as the countdown to the next spin stands still when the spins are
        // full.
        village.set_spin(50);
        village.set_maxspin(60);
        return msg;
    }
    static void LogIn() { Model().InitData(Information()); }
    // Counts down; the clock starts with the first tick.
    static void Pass(double seconds) {
        // The first update takes up the present time, the second sees exactly the given seconds as
        // passed.
        Model().Update();
        engine::Time::real += seconds;
        Model().Update();
    }

    RecordedServices& services = RecordServices();
};

struct Listener : engine::Object {
    std::string heard;
    void Hungry(const std::shared_ptr<pb::Pet>& pet) { heard += "pet " + std::to_string(pet->id()) + "; "; }
    void Gift() { heard += "gift; "; }
    void Carnival() { heard += "carnival; "; }
    void ZoneState(const std::vector<int>& ids) { heard += "zones " + std::to_string(ids.size()) + "; "; }
    void ZoneProgress(const std::vector<int>& ids) { heard += "progress " + std::to_string(ids.size()) + "; "; }
    // Returns what was heard and starts over, so that each check sees new events only.
    std::string Take() { return std::exchange(heard, {}); }
};

TEST_F(PlayerDataTest, PlayerInformationFillsTheModelAndLogsIn) {
    const auto msg = Information(2, 21);
    // No time left, so RazurReaBool must come out false.
    msg->mutable_player()->mutable_values()->mutable_razur()->set_lefttime(0);
    // Present but without a player who shared, which is the state in which the referrer is
    // reported.
    msg->mutable_adjustshare();
    Global::ShaderId = "77";
    Model().InitData(msg);
    EXPECT_TRUE(Model().isLogin);
    EXPECT_EQ(Model().Coin, 5'000'000'000);
    EXPECT_EQ(Model().Level, 21);
    EXPECT_EQ(Model().CivilizationId, 2);
    EXPECT_FALSE(Model().RazurReaBool);
    EXPECT_EQ(Model().HeadImage->headurl(), "1");
    EXPECT_FALSE(Global::betData->Bets().empty());
    EXPECT_TRUE(FunctionOpenManager::IsOpen(FunctionType::Card));
    EXPECT_EQ(services.Take(), "ReqShader 77; ");

    // The referrer must be a number from start to end; 12x is dropped as a whole and not read as
    // 12.
    for (auto* referrer : {"", "abc", "12x"}) {
        Global::ShaderId = referrer;
        Model().SendShaderInfo();
    }
    Global::ShaderId = "77";
    // Once a sharing player is known, even a valid referrer is no longer sent.
    Model().AdjustShare->set_shardfromplayerid(3);
    Model().SendShaderInfo();
    EXPECT_EQ(services.Take(), "");
}

TEST_F(PlayerDataTest, AnIncompletePlayerChangesNothing) {
    LogIn();
    // Information() carries no bag, so the second reply must leave this very record in place.
    Model().Bag = NewRecord<pb::Bag>();
    const auto bag = Model().Bag;
    Model().InitData(Information());
    EXPECT_EQ(Model().Bag, bag) << "stays when a reply lacks one";

    // Logs the player out again; otherwise isLogin and PlayerId would still hold the values of the
    // good reply.
    Global::Reset();
    auto noPlayer = NewRecord<pb::STC_GET_PLAYER_INFOMATION_MSG>(), noValues = Information(), noVillage = Information();
    noValues->mutable_player()->clear_values();
    noVillage->mutable_player()->clear_civilization();
    // Each reply lacks one of the three parts: the player, its values or its village. The model
    // has to look at all of them before it writes anything, or PlayerId would already be 7.
    for (auto& msg : {noPlayer, noValues, noVillage}) Model().InitData(msg);
    EXPECT_FALSE(Model().isLogin);
    EXPECT_EQ(Model().PlayerId, 0);
}

TEST_F(PlayerDataTest, PushesSetTheWallet) {
    LogIn();
    // The food and experience fields are read through this record, and the login reply doesn't
    // bring it.
    Model().playerPet = NewRecord<pb::PlayerPet>();
    // The lower 32 bits of this number are 5. Coins and diamonds must keep all of it, while the
    // other fields are cut to those bits and read 5.
    const int64_t large = (1LL << 33) + 5;
    for (int type : {1, 2, 3, 4, 5, 6, 12, 14, 90, 91, 93, 7}) {
        auto push = NewRecord<pb::STC_BELONGINGS_CHANGE_MSG>();
        push->set_type(pb::BelongingsEnum(type));
        push->set_currentvalue(large);
        Model().UpdateItem(push);
    }
    EXPECT_EQ(Model().Coin, large);
    EXPECT_EQ(Model().Diamond, large);
    // The casts give the braced list a single type. RazurCard needs none: it is 64 bits wide
    // already and holds the cut value all the same.
    for (int64_t low : {int64_t(Model().CivilizationData->spin()), int64_t(Model().Star), int64_t(Model().Cup),
                        int64_t(Model().playerPet->petexp()), int64_t(Model().playerPet->freefoodcount()),
                        int64_t(Model().playerPet->bigfoodcount()), int64_t(Model().AdCard),
                        int64_t(Model().TravelCard), Model().RazurCard})
        EXPECT_EQ(low, 5);
}

TEST_F(PlayerDataTest, ActivitiesThatEndAreDroppedAndAskedForAtMostEveryFiveSeconds) {
    auto reply = NewRecord<pb::PlayerActivity>();
    // Milliseconds, whatever the field is called: 1000 is gone after Pass(1).
    for (int ms : {1000, 1000, 3000, 8000}) reply->add_activities()->set_leftsecond(ms);
    Model().InitActivityData(LIST(reply, activities));
    Pass(1);  // both of them, one request
    EXPECT_EQ(Model().PlayerActivityList.Size(), 2);
    EXPECT_EQ(services.Take(), "ReqActivityInfo 4; ");
    // The third one ends 2 seconds after the request, too early for another. The fourth has 8000 -
    // 1000 - 2000 = 5000 left and ends with the next Pass(5), 7 seconds after the request, so that
    // one is sent.
    Pass(2);
    EXPECT_EQ(Model().PlayerActivityList.Size(), 1);
    EXPECT_EQ(services.Take(), "");
    Pass(5);
    EXPECT_EQ(services.Take(), "ReqActivityInfo 4; ");
    // An activity that arrives without time left must not cause a request, or each such answer
    // would lead to the next question.
    reply->add_activities();  // which has ended, as the answer may still say
    Model().InitActivityData(LIST(reply, activities));
    Pass(1);
    Pass(5);
    EXPECT_EQ(services.Take(), "");
}

// Starts countdowns of different lengths together and follows them second by second. Some drop
// their record, some raise an event, one asks for new data and two count upwards.
TEST_F(PlayerDataTest, CountdownsRunOutEachInItsWay) {
    Listener listener;
    EventManager::Listen(EventIds::Event_PetEnterHungry, engine::Call<&Listener::Hungry>(listener));
    EventManager::Listen(EventIds::RefreshGift, engine::Call<&Listener::Gift>(listener));
    EventManager::Listen(EventIds::RefreshCarnival, engine::Call<&Listener::Carnival>(listener));
    LogIn();
    auto& village = *Model().CivilizationData;
    village.set_spincdtimems(1500);
    village.set_maxcoindurationms(2500);
    // Counts up from 0 and stops at 1200: 1000 after the first second, 1200 and not 2000 after the
    // second.
    Model().InitCoinDurationMs(0, 1200);
    Model().playerPet = NewRecord<pb::PlayerPet>();
    for (int id : {1, 2}) {
        auto& pet = *Model().playerPet->add_pets();
        pet.set_id(id);
        pet.set_hungercdtime(id * 1000);
    }
    Model().PlayerGift = NewRecord<pb::PlayerGift>();
    // 1000 runs out in the first second and 1001 keeps 1 ms. Removing the first gift moves the
    // second into its place, and a loop that then steps on would skip it.
    for (int ms : {1000, 1001}) Model().PlayerGift->add_gifts()->set_leftms(ms);
    Model().PlayerGift->mutable_carnivalplan()->set_leftms(1000);
    Model().MyAskCard = NewRecord<pb::AskCard>();
    Model().MyAskCard->set_leftms(500);

    Pass(1);
    EXPECT_EQ(listener.Take(), "pet 1; gift; carnival; ");
    EXPECT_EQ(Model().PlayerGift->gifts_size(), 1);
    EXPECT_EQ(Model().PlayerGift->gifts(0).leftms(), 1) << "counted in the tick in which the one before it went";
    EXPECT_FALSE(Model().PlayerGift->has_carnivalplan());
    EXPECT_FALSE(Model().MyAskCard);
    EXPECT_EQ(village.coindurationms(), 0) << "without coin speed it stands still";
    EXPECT_EQ(Model().CoinDurationMs, 1000);
    EXPECT_EQ(village.spincdtimems(), 500);

    // From here on the village's own coin time runs: it was 0 after the first second and is 1000
    // after this one. The spin countdown had 500 left and runs out, which marks new data as
    // requested.
    village.set_speedcoin(1);
    Pass(1);
    EXPECT_EQ(village.coindurationms(), 1000);
    EXPECT_EQ(Model().CoinDurationMs, 1200);
    EXPECT_TRUE(Model().isSpinDataRequesting);
    Model().UpdateSpinCDTime(9000);
    Pass(1);
    EXPECT_EQ(village.spincdtimems(), 8000);
    // 60 is the maximum set by Information(), so the countdown keeps its 8000.
    Model().UpdateSpins(60);
    Pass(1);
    EXPECT_EQ(village.spincdtimems(), 8000) << "full";

    // Brings the total to 4 + 57 = 61 seconds. This is the first Take() of the test, so one mine
    // query is all that was recorded in that time.
    Pass(57);
    EXPECT_EQ(services.Take(), "ReqPlayerMineQuery 0; ");
}

// 600 frames of 1/60 second are 10 seconds. If each frame were cut to 16 whole milliseconds, just
// 9600 would be taken off and 90400 left, far outside the tolerance of 1; the fractions have to be
// carried over.
TEST_F(PlayerDataTest, FramesLoseNoMillisecond) {
    LogIn();
    Model().UndineShop = NewRecord<pb::UndineShop>();
    Model().UndineShop->set_leftms(100'000);
    for (int frame = 0; frame < 600; ++frame) Pass(1 / 60.0);
    EXPECT_NEAR(double(Model().UndineShop->leftms()), 90'000, 1);
}

TEST_F(PlayerDataTest, TheLowestBuildingIsTheLevelAndACompleteVillageOffersTheNextChapter) {
    LogIn();
    EXPECT_EQ(Model().GetCiviUpdateLv(), 3);
    auto upgraded = NewRecord<pb::Civilization>();
    for (int id = 1; id <= 5; ++id) {
        auto& building = *upgraded->add_bulidings();
        building.set_id(id);
        // Building 4 lags behind: the level is the lowest of the five, 20, and the chapter isn't
        // complete. Chapter 1 needs 1 * 20 + 1 = 21 in all of them.
        building.set_level(id == 4 ? 20 : 21);
    }
    Model().UpdateBuildingInfo(LIST(upgraded, bulidings));
    EXPECT_EQ(Model().GetCiviUpdateLv(), 20);
    EXPECT_EQ(services.Take(), "");
    upgraded->mutable_bulidings(3)->set_level(21);
    Model().UpdateBuildingInfo(LIST(upgraded, bulidings));
    EXPECT_EQ(services.Take(), "close BuildingShopPopup; show AlertNextTimesPopup; ");

    // The last chapter with all buildings at its top level, from the same parameter and sum that
    // DataSet_test.cpp uses for the building table.
    Model().InitData(Information(CfgData::GetParamInt(14), CfgData::GetParamInt(14) * 20 + 1));
    EXPECT_EQ(services.Take(), "close BuildingShopPopup; ") << "there is no chapter after the last";

    // With four of five buildings the level counts as 1, although the four that are left are far
    // higher.
    Model().CivilizationData->mutable_bulidings()->RemoveLast();
    EXPECT_EQ(Model().GetCiviUpdateLv(), 1);
}

// Sends the same group again and again with other cards. Marks are set when the number of cards
// has grown and no marks are left from before.
TEST_F(PlayerDataTest, NewCardsAreMarkedUntilTheAlbumShowsThem) {
    LogIn();
    Model().Bag = NewRecord<pb::Bag>();
    // Each call carries the whole group, not just the added cards, and replaces what the bag held
    // under that id.
    const auto bring = [](int group, std::vector<int> cards) {
        auto reply = NewRecord<pb::STC_CARD_LOTTO_MSG>();
        auto& package = *reply->add_changedpackages();
        package.set_id(group);
        for (int id : cards) package.add_cards()->set_id(id);
        Model().UpdateCardGroup(LIST(reply, changedpackages));
    };
    bring(11, {1, 2, 3});
    EXPECT_EQ(Model().GetNewCards(11), (std::vector<int>{1, 2, 3}));
    Model().ClearNewCards();
    // Card 4 is new, but 3 cards came and 3 were there, so nothing is marked. It does enter the
    // bag: the next call marks 5 and 6 and not 4.
    bring(11, {1, 2, 4});
    EXPECT_FALSE(Model().HasNewCard(11)) << "as many cards as before";
    bring(11, {1, 2, 4, 5, 6});
    EXPECT_EQ(Model().GetNewCards(11), (std::vector<int>{5, 6}));
    // 7 goes unmarked because the marks of 5 and 6 have not been cleared yet.
    bring(11, {1, 2, 4, 5, 6, 7});
    EXPECT_EQ(Model().GetNewCards(11), (std::vector<int>{5, 6})) << "marks stay as they are";
    EXPECT_EQ(Model().Bag->cardpackages_size(), 1);
}

TEST_F(PlayerDataTest, SpareCardsFillRecycleBoxesAndCompleteGroupsAreClaimedOneByOne) {
    Model().Bag = NewRecord<pb::Bag>();
    // State, stars and copies of the one card in each group. The first has 3 copies, so 2 are
    // spare with 2 stars each, which makes 4. The second has a spare copy too, but its group is in
    // state 1 and doesn't count; the third has none.
    for (const auto& [state, star, count] : {std::tuple{2, 2, 3}, {1, 5, 2}, {1, 3, 1}}) {
        auto& group = *Model().Bag->add_cardpackages();
        // The size already includes the new group, so the ids are 1, 2 and 3.
        group.set_id(Model().Bag->cardpackages_size());
        group.set_state(pb::AwardState(state));
        group.add_cards()->set_star(star);
        group.mutable_cards(0)->set_count(count);
    }
    auto recycles = NewRecord<pb::STC_CARD_RECYCLE_INFO_MSG>();
    // Stars needed and time to wait. 4 spare stars fill the first box, the second is still
    // waiting, and the third is one star short.
    for (const auto& [stars, cd] : {std::pair{4, 0}, {4, 10}, {5, 0}}) {
        auto& box = *recycles->add_recycles();
        box.set_maxstar(stars);
        box.set_cdtime(cd);
    }
    Model().CardRecycles = LIST(recycles, recycles);
    EXPECT_EQ(Model().GetAllCardsNumMoreOne().size(), 1u);
    EXPECT_EQ(Model().GetAllCardsNumMoreOneStar(), 4);
    EXPECT_EQ(Model().GetCardRecycleRedNum(), 1);
    // Groups 2 and 3 both wait in state 1, but a call claims just the first of them.
    EXPECT_TRUE(Model().CheckCardGroupReward());
    EXPECT_EQ(services.Take(), "ReqGetCardGroupReward 2; ");
}

TEST_F(PlayerDataTest, TheGuideComesOnce) {
    LogIn();
    auto& button = Make("{}", "button");
    // The touch mask is on from the moment the guide is accepted until its popup shows, and until
    // then a second guide is refused.
    EXPECT_TRUE(Model().AddGuide(button, 29));
    EXPECT_FALSE(Model().AddGuide(button, 30)) << "another one is on its way";
    EXPECT_EQ(services.Take(), "mask on; ");
    Run(0.3);
    EXPECT_EQ(services.Take(), "show NewPlayerGuidePopup; mask off; ");
    EXPECT_EQ(ParameterOf(PopupConst::NewPlayerGuidePopup, services.parameter).guideType, 29);

    // The guide steps below are judged for a player of level 6, no longer for level 3.
    Model().InitData(Information(1, 6));
    Model().GuidesAtEveryLevel.insert({47, 9999});
    const std::pair<int, bool> steps[] = {{28, false}, {29, true}, {41, false}, {44, true}, {47, true}, {9999, false}};
    for (auto [step, shows] : steps) {
        EXPECT_EQ(Model().AddGuide(button, step), shows) << step;
        // Lets an accepted guide open its popup. Without this wait the next step would be refused
        // because one is on its way, whatever its own answer is.
        Run(0.3);
    }
}

// A built-in picture needs type 1 and a url that is a whole number above 0. In the other cases
// here head 1 is shown, while the player's own choice becomes -1.
TEST_F(PlayerDataTest, HeadsShowABuiltInPictureAndVipNamesGlow) {
    const struct {
        int type;
        const char *url, *others;
        int own;  // the number of the player's own choice
    } cases[] = {{1, "7", "head_icon_7", 7},
                 {1, "0", "head_icon_1", -1},
                 {1, "", "head_icon_1", -1},
                 {1, "7x", "head_icon_1", -1},
                 {2, "7", "head_icon_1", -1}};
    auto& image = *Make(R"({"@is": "Image"})").Get<engine::Image>();
    for (const auto& each : cases) {
        auto head = NewRecord<pb::HeadImage>();
        head->set_type(each.type);
        head->set_headurl(each.url);
        Model().LoadOtherHeadImg(head, &image);
        // The picture is set on the image with a delay, so the sprite can't be checked right after
        // the call.
        Run(0.1);
        EXPECT_EQ(image.sprite->name, each.others) << each.url;
        Model().UpdateHeadImg(head);
        EXPECT_EQ(Model().RoleHeadChoiceId, each.own) << each.url;
    }

    auto& name = *Make(R"({"@is": "Text"})").Get<engine::Text>();
    // Called twice on purpose: a second outline would survive the single removal at the end.
    for (int i = 0; i < 2; ++i) Model().SetPlayerNameColor(&name, true);
    Model().SetPlayerNameColor(&name, false, true);
    EXPECT_TRUE(name.node.Get<engine::Outline>()) << "keeps what its screen gave it";
    Model().SetPlayerNameColor(&name, false);
    EXPECT_FALSE(name.node.Get<engine::Outline>()) << "there was only one";
}

TEST_F(PlayerDataTest, OffersAreGroupedByTypeAndAPackCountsByItsParts) {
    auto shop = NewRecord<pb::Shop>();
    // Returns the item inside the offer, so that the caller can give it an id and parts. The offer
    // has a limit of 1, so a bought count of 1 means sold out.
    const auto offer = [&](int id, int type, int bought) -> pb::Item& {
        auto& item = *shop->add_items();
        item.set_id(id);
        item.set_itemtype(pb::ShopItemType(type));
        item.set_buycount(bought);
        item.set_buylimit(1);
        return *item.mutable_item();
    };
    offer(9, pb::SHOP_DAILY, 1).set_id(3);
    auto& pack = offer(4, pb::SHOP_DAILY, 0);
    pack.set_id(2);
    pack.add_subitems()->set_id(1);
    Model().UpdateShopData(shop);
    // Offer 9 was added first, yet offer 4 has to be in front.
    EXPECT_EQ(Model().ShopDic[pb::SHOP_DAILY].front()->id(), 4);
    // Item 1 is part of pack 4, which can still be bought. Item 2 is that pack itself and doesn't
    // count, as its parts stand for it. Item 3 is sold out.
    for (auto [item, buyable] : {std::pair{1, true}, {2, false}, {3, false}})
        EXPECT_EQ(Model().GetGiftCanBuy(item), buyable);

    services.swipeActive = false;
    // Storing the gift shows nothing by itself. The first check then opens the popup, and the
    // second must not open it again.
    Model().SetNoSpinGiftData(NewRecord<pb::Gift>());
    EXPECT_EQ(services.Take(), "");
    Model().NoSpinGistCheck();
    Model().NoSpinGistCheck();
    EXPECT_EQ(services.Take(), "show GiftNoSpinPopup; ");
}

TEST_F(PlayerDataTest, GrowthPlansCountWhatCanBeClaimed) {
    Model().PlayerGift = NewRecord<pb::PlayerGift>();
    // Adds a plan with one step that has a free and an extra reward; state 1 means that a reward
    // can be claimed.
    const auto plan = [](int id, int free, int extra) {
        auto& added = *Model().PlayerGift->add_plans();
        added.set_id(id);
        added.add_planitems()->set_freeplan(pb::AwardState(free));
        added.mutable_planitems(0)->set_extraplan(pb::AwardState(extra));
    };
    EXPECT_FALSE(Model().GetCurrentBounty());
    plan(101, 1, 0);
    plan(102, 1, 1);
    // One reward from plan 101 and two from plan 102.
    EXPECT_EQ(Model().GetBountyRed(), 3);
    // Empties the list, so that the next part starts without the claimable plans.
    Model().PlayerGift->mutable_plans()->DeleteSubrange(0, 2);
    plan(101, 2, 2);
    plan(102, 2, 2);
    // Its two open rewards must not be counted, nor may it become the current plan, although it is
    // the last in the list.
    plan(999, 1, 1);  // none that the tables know
    // With both known plans finished, the later one remains the current one.
    EXPECT_EQ(Model().GetCurrentBounty()->id(), 102);
    EXPECT_EQ(Model().GetBountyRed(), 0);
}

TEST_F(PlayerDataTest, ATicketMayStandInForAVideo) {
    std::vector<AdTicketUseType> uses;
    const engine::Callback<AdTicketUseType> note(engine::Process(),
                                                 [&uses](AdTicketUseType use) { uses.push_back(use); });
    // Without a ticket the video plays at once and the callback learns which way was used. With a
    // ticket a popup asks first.
    Model().CheckAdCard({}, note);
    EXPECT_EQ(services.Take(), "video watched; ");
    EXPECT_EQ(uses, std::vector{AdTicketUseType::WatchAds});
    Model().UpdateAdCard(1);
    Model().CheckAdCard({}, note);
    EXPECT_EQ(services.Take(), "show CommonAdTicketCostPopup; ");
    // The player has one ticket: asking for 2 ends in a toast, asking for 1 opens the popup.
    Model().CheckUseMultAdCard({2}, note);
    Model().CheckUseMultAdCard({1}, note);
    EXPECT_EQ(services.Take(), "toast adticket_not_enough; show TravelAdTicketCostPopup; ");
}

TEST_F(PlayerDataTest, ActivitiesAnswerTheirCurrentStep) {
    auto reply = NewRecord<pb::PlayerActivity>();
    auto& activity = *reply->add_activities();
    activity.set_id(2);
    // Value and state of three steps that each need 5. The first is done with state 2 and the
    // second is full but in state 1, so the second is the current one.
    for (const auto& [value, state] : {std::pair{5, 2}, {5, 1}, {1, 0}}) {
        auto& item = *activity.add_items();
        item.set_id(activity.items_size());
        item.set_value(value);
        item.set_maxvalue(5);
        item.set_state(state);
    }
    EXPECT_FALSE(Model().GetCurActItemByMainActId(2));
    Model().InitActivityData(LIST(reply, activities));
    EXPECT_EQ(Model().GetCurActItemByMainActId(2)->id(), 2);
    // Writes through the record that the model shares with the reply, so the model sees the change
    // without another call. When all steps are done, the last one is the answer.
    for (auto& item : *activity.mutable_items()) item.set_value(5), item.set_state(2);
    EXPECT_EQ(Model().GetCurActItemByMainActId(2)->id(), 3);
    EXPECT_FALSE(Model().GetActivityFinalItem(3));

    // Keeps the old record alive to show that an update puts a new one in its place and doesn't
    // write into it.
    const auto before = Model().GetActivity(2);
    auto changed = NewRecord<pb::PlayerActivity>();
    changed->add_activities()->set_id(2);
    // Activity 9 isn't in the model's list, and an update must not add it.
    changed->add_activities()->set_id(9);
    Model().UpdateActivityProgress(LIST(changed, activities));
    EXPECT_EQ(Model().PlayerActivityList.Size(), 1);
    EXPECT_EQ(before->items_size(), 3) << "whoever shows the old record keeps it whole";
}

TEST_F(PlayerDataTest, RankTeamsKnowThePlayerAndWhatEachRankWins) {
    Model().PlayerId = 7;
    auto teams = NewRecord<pb::STC_RANK_ACT_TEAM_MSG>();
    // Activity, player and rank, one member per team. Player 7 stands in two teams of activity 2,
    // with ranks 1 and 2, and the later team counts.
    for (const auto& [activity, player, rank] : {std::tuple{2, 7, 1}, {2, 7, 2}, {2, 8, 3}, {3, 7, 4}}) {
        auto& team = *teams->add_teams();
        team.set_activityid(activity);
        auto& member = *team.add_members();
        member.set_playerid(player);
        member.set_rank(rank);
    }
    EXPECT_FALSE(Model().GetMyRank(2));
    Model().ActRankTeams = LIST(teams, teams);
    EXPECT_EQ(Model().GetMyRank(2)->rank(), 2) << "in the last team that has the player";

    auto awards = NewRecord<pb::STC_GET_PLAYER_INFOMATION_MSG>();
    for (int rank : {1, 2, 5}) {
        auto& award = *awards->add_actrankawards();
        award.set_activityid(2);
        award.set_ranking(rank);
        award.add_items()->set_id(rank);
    }
    Model().actRankAwards = LIST(awards, actrankawards);
    EXPECT_EQ(Model().GetRankActReward(2, 2)[0]->id(), 2);
    // Activity 3 has no awards, rank 3 isn't in the list, and rank 5 is in it but still gets none.
    // The answer is an empty list each time, not an error.
    for (const auto& [activity, rank] : {std::pair{3, 1}, {2, 3}, {2, 5}})
        EXPECT_TRUE(Model().GetRankActReward(activity, rank).Empty()) << activity << ", " << rank;
}

TEST_F(PlayerDataTest, FriendsAskForCardsThatThePlayerHasToSpare) {
    const int card = CfgData::CfgCards->items().front().id();
    Model().Bag = NewRecord<pb::Bag>();
    Model().playerFriends = NewRecord<pb::PlayerFriend>();
    // Two friends ask for the same card, but just one of the requests is in a state that counts,
    // so the number below is never 2.
    for (int state : {1, 2}) {
        auto& ask = *Model().playerFriends->add_friends()->mutable_info()->mutable_askcard();
        ask.set_cardid(card);
        ask.set_state(state);
    }
    // A card is to spare from the second copy on: 0 and 1 give no request that can be met, 2 gives
    // one. Each round replaces the card's record, which is why the group holds a single card in
    // the end.
    for (int count : {0, 1, 2}) {
        auto collected = NewRecord<pb::STC_FRIEND_COLLECT_CARD_MSG>();
        auto& own = *collected->add_cards();
        own.set_id(card);
        own.set_count(count);
        // A card without a group has no place in the bag and must be passed over without harm to
        // the one before it.
        collected->add_cards()->set_id(1);  // in no group
        Model().UpdateCards(LIST(collected, cards));
        EXPECT_EQ(Model().GetFriendsAskCardNum(), count > 1) << count;
    }
    ASSERT_EQ(Model().Bag->cardpackages_size(), 1);
    EXPECT_EQ(Model().Bag->cardpackages(0).cards_size(), 1);
}

TEST_F(PlayerDataTest, FriendsAreReplacedNotDoubledAndTheirDotsAddUp) {
    Model().AddFriendData(NewRecord<pb::Friend>());  // before the first fill: dropped
    Model().playerFriends = NewRecord<pb::PlayerFriend>();
    // The same friend arrives twice, first with gift state 0 and a read message last, then with
    // gift state 3 and an unread one. The dots go from 0 to 2, and the friend is still listed
    // once.
    for (int round : {0, 3}) {
        auto other = NewRecord<pb::Friend>();
        other->set_playerid(5);
        other->mutable_giftcollect()->set_state(pb::GiftState(round));
        other->add_messages()->set_read(0);
        if (round == 0) other->add_messages()->set_read(1);
        Model().AddFriendData(other);
        EXPECT_EQ(Model().FriendsRedDot(), round == 0 ? 0 : 2);
    }
    EXPECT_EQ(Model().playerFriends->friends_size(), 1);
    // 8 has asked twice; removing it takes both entries and leaves 9.
    for (int i : {8, 8, 9}) Model().playerFriends->add_requests()->set_playerid(i);
    Model().RemoveFriendRequestData(8);
    EXPECT_EQ(Model().GetFriendsRequestNum(), 1);
}

TEST_F(PlayerDataTest, UnionsKeepTheirMembersAndMessages) {
    auto message = NewRecord<pb::GuildMessage>();
    message->set_msgid(4);
    Model().AddUnionMessage(message);
    EXPECT_EQ(Model().UnionMessages.Size(), 0) << "before any union";
    auto guild = NewRecord<pb::Guild>();
    guild->add_messages()->set_msgid(3);
    // A message type that the game doesn't know is left out. The two messages counted below are 3
    // from the guild and 4, which is added twice but kept once by its id.
    guild->add_messages()->set_type(7);  // of a newer server
    Model().AddJoinUnion(guild);
    Model().AddUnionMessage(message);
    Model().AddUnionMessage(message);
    EXPECT_EQ(Model().UnionMessages.Size(), 2);

    auto change = NewRecord<pb::STC_GUILD_MEMBER_JOIN_EXIT_NOTITY_MSG>();
    change->mutable_member()->mutable_info()->set_playerid(5);
    // Type of the change and members afterwards. 1 adds the player, the second time without
    // doubling; 2 removes it, the second time without effect. 3 adds nobody who isn't there and 9
    // is ignored.
    for (const auto& [type, members] : {std::pair{3, 0}, {1, 1}, {1, 1}, {3, 1}, {9, 1}, {2, 0}, {2, 0}}) {
        change->set_type(type);
        Model().GuildMemberJoinExitNotity(change);
        EXPECT_EQ(guild->members_size(), members);
    }
    // Without a guild the messages of the old one must go as well.
    Model().AddJoinUnion(nullptr);
    EXPECT_EQ(Model().UnionMessages.Size(), 0);

    Model().UnionRed = {true, false};
    Model().AddUnionRedDot();
    Model().UnionRed = {true, true};
    Model().AddUnionRedDot();
    EXPECT_EQ(Model().currUnionRedCount, 1);
}

// Events must come for differences and not for every reply: none on the first fill, one of each
// kind when the zone opens and advances, none when the same data comes again.
TEST_F(PlayerDataTest, ZonesTellWhatChangedOnce) {
    Listener listener;
    EventManager::Listen(EventIds::Event_TechAdventure_ZoneStateChanged, engine::Call<&Listener::ZoneState>(listener));
    EventManager::Listen(EventIds::Event_TechAdventure_ZoneProgressChanged,
                         engine::Call<&Listener::ZoneProgress>(listener));
    const auto& technology = CfgData::CfgTechnology->items().front();
    // Builds a record with a single area, zone and technology. The fragments are plentiful, so
    // whether something can be upgraded or smelted depends on the zone and the level alone.
    const auto state = [&](bool open, int progress, int level) {
        auto record = NewRecord<pb::PlayerTechnology>();
        auto& area = *record->add_areas();
        area.set_id(1);
        auto& zone = *area.add_zones();
        zone.set_id(technology.zoneId());
        zone.set_isopen(open);
        zone.set_progress(progress);
        auto& own = *zone.add_technologies();
        own.set_id(technology.id());
        own.set_level(level);
        own.mutable_fragments()->set_count(1'000'000);
        return record;
    };
    Model().InitPlayerTech(state(false, 0, 0));
    EXPECT_EQ(listener.Take(), "");
    EXPECT_EQ(Model().UpPlayerTechRed()[technology.type()], 0) << "not discovered yet";

    const auto next = state(true, 3, 4);
    Model().UpdateAreaData(LIST(next, areas)[0]);
    EXPECT_EQ(listener.Take(), "zones 1; progress 1; ");
    // The same area through the other entry point; it has to compare with what the first call
    // stored.
    Model().UpdateTechArea(LIST(next, areas)[0]);
    EXPECT_EQ(listener.Take(), "");
    EXPECT_EQ(Model().GetZoneProgress(technology.zoneId()), 3);
    // Level 4 can still be raised, so it gives a red dot and nothing to smelt. At 5, the top level
    // that DataSet_test.cpp demands of the upgrade table, smelting becomes possible.
    EXPECT_EQ(Model().UpPlayerTechRed()[technology.type()], 1);
    EXPECT_TRUE(Model().GetCanSmeltTech().empty());
    Model().UpdatePlayerTech(state(true, 3, 5));
    EXPECT_EQ(Model().GetCanSmeltTech().size(), 1u);
    EXPECT_EQ(Model().TechDict.Size(), 1);
}

TEST_F(PlayerDataTest, ZonesKnowTheirPlaceAndTheirEvents) {
    const auto& zone = CfgData::CfgTechnologyZone->items().front();
    const auto points = Model().GetZoneMapPositions(zone.id());
    ASSERT_FALSE(points.empty());
    // The table writes places as x,y and ends each with a bar, so the first point read must give
    // back the start of that text.
    EXPECT_TRUE(zone.position().starts_with(fmt::format("{},{}|", points[0].x, points[0].y))) << zone.position();

    // The player has no technology record here, so the events come from the table alone, with
    // their own start state and the table's maximum.
    const auto events = Model().GetEventsDataByZoneId(zone.id());
    ASSERT_FALSE(events.empty());
    EXPECT_EQ(events[0]->state(), pb::AWARD_COLLECT) << "not met yet";
    EXPECT_EQ(events[0]->maxcount(), CfgData::CfgTechnologyEvent->Row(events[0]->id()).max());
}

TEST_F(PlayerDataTest, TheTowerShowsTheNextLayersLocked) {
    const auto ids = [] {
        std::vector<int> ids;
        for (const auto& layer : Model().GetChallengeTowerArray()) ids.push_back(layer->id());
        return ids;
    };
    auto tower = NewRecord<pb::PlayerPata>();
    // The server names layer 1 alone; the list is filled up with the following layers from the
    // table.
    tower->add_layers()->set_id(1);
    Model().InitChallengeTowerData(tower);
    EXPECT_EQ(ids(), (std::vector<int>{1, 2, 3, 4, 5}));
    // Layer 1 is replaced and layer 2, which the server hadn't named before, is added. The
    // filled-up list must not show either of them twice.
    for (int id : {1, 2}) {
        auto layer = NewRecord<pb::PataLayer>();
        layer->set_id(id);
        layer->set_state(pb::AWARD_COMPLETE);
        Model().UpdateChallengeTowerData(layer);
    }
    EXPECT_EQ(Model().GetCurChallengeTowerLayer(), 2) << "all won: the last";
    EXPECT_EQ(ids(), (std::vector<int>{1, 2, 3, 4, 5}));
}

TEST_F(PlayerDataTest, MinesExchangeWholePortions) {
    LogIn();
    const auto& type = CfgData::CfgMineType->items()[1];
    const int64_t price = CfgData::CfgMineShop->Get(type.shopId())->materialCount();
    auto& mine = *Model().CivilizationData->mutable_playermine()->mutable_holywathermine();
    mine.set_id(type.id());
    // One short of three portions: with a price of 100 that is 299, which buys 2.
    mine.set_count(price * 3 - 1);
    EXPECT_EQ(Model().GetGoldHoleExchangeNum(), 2);
    // The picture depends on the kind and the amount, and an unknown kind such as 4 gives an empty
    // path.
    EXPECT_EQ(Model().GetMineIconPath(2, 99), "goldHole_tree1");
    EXPECT_EQ(Model().GetMineIconPath(3, 5000), "goldHole_mine10");
    EXPECT_EQ(Model().GetMineIconPath(4, 1), "");
}

}  // namespace
}  // namespace VX
