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
    Run(1);
    EXPECT_EQ(TakeTold(), "1201");
}

TEST_F(CommonTest, AReplyEndsNobodyElsesWait) {
    NetProxy::ReqSlotMachineStart(1);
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
    for (const int known : {pb::SUCCESS, pb::FAILURE, pb::SPIN_LIMIT, pb::BUILDING_UPGRADE_COIN_LIMIT})
        EXPECT_FALSE(asksAfter(known)) << known;
    EXPECT_TRUE(asksAfter(pb::PARAMETER_ERROR));
    TakeTold();
    const std::pair<std::string, const char*> quiet[] = {
        {"STC_CARD_RECYCLE", " CTS_CARD_RECYCLE_INFO sceneId: 2"},  // and what a sync doesn't bring
        {"STC_FRIEND_ASK_CARD", ""},
        {"STC_DELETE_AD_CARD", ""},
        {"STC_SIGN_DAY_REWARD", ""}};
    for (const auto& [reply, more] : quiet) {
        Answer(reply + " errorCode: PARAMETER_ERROR");
        EXPECT_EQ(TakeSent(), std::string("CTS_SYNC_PLAYER_INFOMATION") + more);
        EXPECT_EQ(TakeTold(), "") << reply;
    }
    Global::playerData->isLogin = false;
    EXPECT_FALSE(asksAfter(pb::PARAMETER_ERROR));
}

TEST_F(CommonTest, OnlySharingThatWorkedIsRewarded) {
    EventManager::Broadcast(EventIds::SDK_Share_Result, true);  // nothing to be had
    Global::playerData->UpdateShareData(Message<pb::Share>(""));
    EventManager::Broadcast(EventIds::SDK_Share_Result, false);
    NetConst::isFestivitiesActivity = true;
    EventManager::Broadcast(EventIds::SDK_Share_Result, true);
    NetConst::isFestivitiesActivity = false;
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
    const auto box = std::any_cast<MessageTipBoxParameter>(WatchedPopup::parameter);
    EXPECT_EQ(box.SelBtnType, MessageTipBoxParameter::OKAndCancel);
    box.OnClickCallback(MessageTipBoxParameter::Click::Cancel);
    EXPECT_EQ(TakeTold(), "");
    box.OnClickCallback(MessageTipBoxParameter::Click::OK);
    EXPECT_EQ(TakeTold(), "-BuildingShopPopup");
    EXPECT_EQ(listener.pages, std::vector{MainWindowType::SlotMachine});
}

}  // namespace
}  // namespace VX
