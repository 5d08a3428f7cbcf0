/*
 * Covers what the requests have in common: masks that end with the right reply, error codes that
 * make the client ask for fresh data, and requests left without an answer. It also covers a few
 * messages without a test file of their own, such as share rewards and changed belongings. Many
 * checks compare the whole text of what was sent, so a request too many fails them just like a
 * missing one. TakeSent and TakeTold therefore also serve to drop what an earlier step left
 * behind.
 */
#include "data/events/MainEvents.h"
#include "data/events/PlayerEvents.h"
#include "data/events/ProgramEvents.h"
#include "data/popups/CommonPopups.h"
#include "net/NetConst.h"
#include "tests/ApiTest.h"

namespace VX {
namespace {

using CommonTest = ApiTest;

TEST_F(CommonTest, MessagesThatNoTopicOwns) {
    Hear(EventIds::Event_ShareData_Update, EventIds::ForceUpdateInfo);
    Watch({"CommonRewardPopup", "GmPopup"});
    // The popup has to be open for the last row to show that an accepted command closes it and a
    // refused one does not.
    UIManager::ShowPopup("GmPopup", {}, {});
    TakeTold();
    Play({
        {{}, "", "STC_BELONGINGS_CHANGE type: 2 currentValue: 9", ""},
        {{}, "", "STC_BAG_UPDATE bag { cardPackages { id: 4 } }", ""},
        {&NetProxy::ReqShareAward, "CTS_SHARE_AWARD", "STC_SHARE_AWARD share {}", "9101"},
        {{}, "", "STC_SHARE_AWARD share {} awards { id: 1 }", "9101 CommonRewardPopup"},
        {{}, "", "STC_SHARE_AWARD errorCode: 1 share {}", CfgData::GetText("error_code_1")},
        {[] { NetProxy::CTSSendAsstesVersion("3", true); }, "CTS_HOT_ASSETS assetsVersion: \"3\" finished: 1",
         "STC_HOT_ASSETS", ""},
        {{}, "", "STC_GM_COMMAND errorCode: 1", ""},
        {{}, "", "STC_GM_COMMAND", "-GmPopup"},
    });
    EXPECT_EQ(Global::playerData->Diamond, 9);
    EXPECT_EQ(Global::playerData->Bag->cardpackages_size(), 1);
    // No row above tells 1201; it comes only after some time has passed.
    Run(1);
    EXPECT_EQ(TakeTold(), "1201");
}

TEST_F(CommonTest, AReplyEndsNobodyElsesWait) {
    NetProxy::ReqSlotMachineStart(1);
    // An answer to something else, even a refusal, must leave the mask of the slot machine alone.
    // Its own answer lifts it, although that is a refusal too.
    Answer("STC_ADVERTISEMENT_DATA errorCode: 1");
    EXPECT_TRUE(Masked());
    Answer("STC_SPIN_START errorCode: 1");
    EXPECT_FALSE(Masked());
}

TEST_F(CommonTest, WhoeverIsRefusedGetsFreshData) {
    const auto asksAfter = [this](int code) {
        NetProxy::ResolveErrorCode(code);
        return TakeSent() == "CTS_SYNC_PLAYER_INFOMATION";
    };
    PlayerData& player = *Global::playerData;
    player.CivilizationData = Message<pb::Civilization>("bulidings { upgradeCoin: 70 }");
    // As long as the player really lacks spins or the 70 coins, these refusals fit the client's
    // own data and no sync is needed.
    for (const int known : {pb::SUCCESS, pb::FAILURE, pb::SPIN_LIMIT, pb::BUILDING_UPGRADE_COIN_LIMIT})
        EXPECT_FALSE(asksAfter(known)) << known;
    EXPECT_TRUE(asksAfter(pb::PARAMETER_ERROR));
    // Exactly 70 coins count as enough for a price of 70, so the same two refusals now contradict
    // the client's data and lead to a sync.
    player.UpdateSpins(5), player.Coin = 70;
    for (const int lacks : {pb::SPIN_LIMIT, pb::BUILDING_UPGRADE_COIN_LIMIT})
        EXPECT_TRUE(asksAfter(lacks)) << "who seems to have enough";
    TakeTold();
    // These replies show no error text, but the refusal must still bring fresh data.
    for (const std::string quiet : {"STC_FRIEND_ASK_CARD", "STC_DELETE_AD_CARD", "STC_SIGN_DAY_REWARD"}) {
        Answer(quiet + " errorCode: PARAMETER_ERROR");
        EXPECT_EQ(TakeSent(), "CTS_SYNC_PLAYER_INFOMATION");
        EXPECT_EQ(TakeTold(), "") << quiet;
    }
    NetProxy::ReqGetCardRecycle(1, {});
    TakeSent();
    Answer("STC_CARD_RECYCLE errorCode: PARAMETER_ERROR");
    EXPECT_EQ(TakeSent(), "CTS_SYNC_PLAYER_INFOMATION CTS_CARD_RECYCLE_INFO sceneId: 2")
        << "which a sync doesn't bring";
    // Without a login the same code that led to a sync above sends nothing.
    player.isLogin = false;
    EXPECT_FALSE(asksAfter(pb::PARAMETER_ERROR));
}

TEST_F(CommonTest, NothingIsPaidTwiceWhileNobodyKnowsWhatBecameOfIt) {
    const auto raise = [this](int mine) {
        NetProxy::GoldHoleLvUp(mine);
        return TakeSent();
    };
    const std::string sync = "CTS_SYNC_PLAYER_INFOMATION";
    EXPECT_EQ(raise(1), "CTS_GOLD_HOLE_UPGRADE mineId: 1 (masked)");
    // The upgrade gets no answer, so it may or may not have been paid. From here on the client
    // asks for a sync, and asks again when that is not answered either.
    Run(12.1);
    EXPECT_EQ(TakeSent(), sync);
    Run(12.1);
    EXPECT_EQ(TakeSent(), sync) << "until one is answered";
    // The same upgrade is held back and a sync goes out in its place, now with a mask.
    EXPECT_EQ(raise(1), sync + " (masked)");
    // Even a refused sync counts as an answer: it lifts the mask and lets the upgrade of mine 1 be
    // sent again.
    Answer("STC_SYNC_PLAYER_INFOMATION errorCode: 1");
    EXPECT_FALSE(Masked());
    EXPECT_EQ(raise(1), "CTS_GOLD_HOLE_UPGRADE mineId: 1 (masked)");
    EXPECT_EQ(raise(2), "CTS_GOLD_HOLE_UPGRADE mineId: 2 (masked)") << "another price";
}

TEST_F(CommonTest, OnlySharingThatWorkedIsRewarded) {
    EventManager::Broadcast(EventIds::SDK_Share_Result, true);  // nothing to be had
    Global::playerData->UpdateShareData(Message<pb::Share>(""));
    EventManager::Broadcast(EventIds::SDK_Share_Result, false);
    NetConst::isFestivitiesActivity = true;
    EventManager::Broadcast(EventIds::SDK_Share_Result, true);
    // The flag is static, so it has to be reset both for the last broadcast here and for the tests
    // that follow.
    NetConst::isFestivitiesActivity = false;
    // One check covers all three broadcasts so far: without share data, with a failed share and
    // during the activity.
    EXPECT_EQ(TakeSent(), "");
    EventManager::Broadcast(EventIds::SDK_Share_Result, true);
    EXPECT_EQ(TakeSent(), "CTS_SHARE_AWARD");
}

TEST_F(CommonTest, WhoeverLacksCoinsForABuildingIsLedToTheSlotMachine) {
    struct Listener : engine::Object {
        void OnJump(const PageJump& jump) { pages.push_back(jump.page); }
        std::vector<MainWindowType> pages;
    } listener;
    EventManager::Listen(EventIds::Event_SkipToAnywhere, engine::Call<&Listener::OnJump>(listener));
    Watch({"MessageTipBoxPopup", "BuildingShopPopup"});
    UIManager::ShowPopup("BuildingShopPopup", {}, {});
    NetProxy::ResolveErrorCode(pb::BUILDING_UPGRADE_COIN_LIMIT);
    EXPECT_EQ(TakeTold(), "BuildingShopPopup MessageTipBoxPopup");
    // The cast copies the parameter out, so its callback can still be called after further popups.
    const auto box = std::any_cast<MessageTipBoxParameter>(WatchedPopup::parameter);
    EXPECT_EQ(box.SelBtnType, MessageTipBoxParameter::OKAndCancel);
    // Cancel leaves the shop open and jumps nowhere; the single page expected at the end covers
    // this click as well.
    box.OnClickCallback(MessageTipBoxParameter::Click::Cancel);
    EXPECT_EQ(TakeTold(), "");
    box.OnClickCallback(MessageTipBoxParameter::Click::OK);
    EXPECT_EQ(TakeTold(), "-BuildingShopPopup");
    EXPECT_EQ(listener.pages, std::vector{MainWindowType::SlotMachine});
}

}  // namespace
}  // namespace VX
