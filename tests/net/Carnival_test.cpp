/*
 * Checks two kinds of requests against the answers they may get: those for the carnival plan and
 * those for tower fights. Both send a request, feed an answer in and compare the events, popups
 * and texts told as well as the stored data. The tower fixture opens the attack popup first,
 * because a fight's outcome is shown differently while that popup is open than after it has gone.
 */
#include "data/events/OfferEvents.h"
#include "data/events/TowerEvents.h"
#include "platform/Analytics.h"
#include "tests/ApiTest.h"

namespace VX {
namespace {

using CarnivalTest = ApiTest;

TEST_F(CarnivalTest, RequestsAndTheirReplies) {
    const std::string failed = CfgData::GetText("error_code_1");
    const auto claim = [] { NetProxy::ReqCarnivalAward(2, 1); };
    const std::string claimed = "CTS_CARNIVAL_PLAN_AWARD planItemId: 2 awardType: 1 (masked)";
    // Reads the plan afresh at each call, since the answers in between change, replace or remove
    // it.
    const auto plan = [] { return RECORD(Global::playerData->PlayerGift, carnivalplan); };
    Hear(EventIds::RefreshCarnival);
    Watch({"CommonRewardPopup"});
    Play({
        {&NetProxy::ReqCarnivalQuery, "CTS_CARNIVAL_QUERY (masked)",
         "STC_CARNIVAL_QUERY carnivalPlan { step: 1 planItems { id: 1 } planItems { id: 2 } }", ""},
        {&NetProxy::ReqCarnivalQuery, "CTS_CARNIVAL_QUERY (masked)", "STC_CARNIVAL_QUERY errorCode: 1", failed},
        {claim, claimed, "STC_CARNIVAL_PLAN_AWARD errorCode: 1 planItem { id: 1 extraPlan: 2 }", failed},
        {claim, claimed, "STC_CARNIVAL_PLAN_AWARD planItem { id: 2 extraPlan: 2 }", "CommonRewardPopup 152001"},
        {claim, claimed, "STC_CARNIVAL_PLAN_AWARD planItem { id: 9 }", "CommonRewardPopup 152001"},
    });
    // The refused answer left item 1 alone, the accepted one changed item 2, and item 9, which the
    // plan does not have, was not added although its reward was shown.
    EXPECT_EQ(plan()->ShortDebugString(), "planItems { id: 1 } planItems { id: 2 extraPlan: AWARD_COLLECT } step: 1");
    Play({
        {claim, claimed, "STC_CARNIVAL_PLAN_AWARD carnivalPlan { step: 2 }",
         "CommonRewardPopup 152001 " + CfgData::GetText("shangjin_jieduan2", 2)},
        {{}, "", "STC_CARNIVAL_PLAN_NOTIFY errorCode: 1", failed},
        {{}, "", "STC_CARNIVAL_PLAN_NOTIFY carnivalPlan { isPay: true }", "152001"},
    });
    // The notification replaces the whole plan instead of merging into it, so the step and the
    // items are gone.
    EXPECT_EQ(plan()->ShortDebugString(), "isPay: true");
    Play({{&NetProxy::ReqCarnivalQuery, "CTS_CARNIVAL_QUERY (masked)", "STC_CARNIVAL_QUERY", "152001"}});
    // An accepted query without a plan removes the stored one, whereas the refused query further
    // up left it in place.
    EXPECT_FALSE(plan());
}

class ChallengeTowerTest : public ApiTest {
protected:
    ChallengeTowerTest() {
        Watch({"ChallengeTowerAttackPopup", "ChallengeTowerAttackResultPopup"});
        Hear(EventIds::Event_ChallengeTowerAttack_Complete, EventIds::Event_ChallengeTower_Update);
        player.pataData = Message<pb::PlayerPata>("layers { id: 1 }");
        // The tests start with the attack popup open. Its opening and any earlier reports are
        // dropped, so that they count only what the fight brings about.
        UIManager::ShowPopup("ChallengeTowerAttackPopup", {}, {});
        platform::Analytics::events.clear();
        TakeTold();
    }
    // Static, so that its address can stand as the call in a Play row.
    static void Fight() { NetProxy::ReqChallengeTowerResult(1); }

    PlayerData& player = *Global::playerData;
    const std::string fight = "CTS_PATA_CHALLENGE layer: 1 (masked)", failed = CfgData::GetText("error_code_1");
    const std::string won =
        "STC_PATA_CHALLENGE fightResult: 1 pataLayer { id: 1 state: 1 } nextLayer { id: 2 } civilization { id: 3 }";
};

TEST_F(ChallengeTowerTest, AFightOpensTheNextLayer) {
    Play({{&Fight, fight, "STC_PATA_CHALLENGE", "3301 ChallengeTowerAttackResultPopup"},
          {&Fight, fight, "STC_PATA_CHALLENGE pataLayer { id: 1 }", "3301 ChallengeTowerAttackResultPopup"}});
    EXPECT_TRUE(platform::Analytics::events.empty()) << "a lost fight is not reported";
    Play({{&Fight, fight, won, "3301 ChallengeTowerAttackResultPopup"}});
    // The answer names no isUnlock at all; the client sets it on the layer that was won and on the
    // next one, which it appends.
    EXPECT_EQ(player.pataData->ShortDebugString(),
              "layers { id: 1 state: AWARD_COMPLETE isUnlock: true } layers { id: 2 isUnlock: true }");
    EXPECT_EQ(player.CivilizationId, 3);
    EXPECT_EQ(platform::Analytics::events.size(), 1u);
    UIManager::ClosePopup("ChallengeTowerAttackResultPopup");
    Run(0.1);
    // Event 3302 waits for the result popup to close; while the fight is being shown only 3301 is
    // told.
    EXPECT_EQ(TakeTold(), "-ChallengeTowerAttackResultPopup 3302");
}

TEST_F(ChallengeTowerTest, AFightThatFailsIsLeft) {
    Play({{&Fight, fight, "STC_PATA_CHALLENGE errorCode: 1 pataLayer { id: 1 state: 1 }",
           "-ChallengeTowerAttackPopup " + failed}});
    // The refused answer claimed state 1 for this layer, and that must not be stored.
    EXPECT_EQ(player.pataData->layers(0).state(), pb::AWARD_INCOMPLETE);

    UIManager::ShowPopup("ChallengeTowerAttackPopup", {}, {});
    Fight();
    TakeTold();
    // The two runs enclose the time limit: nothing happens up to 11.9, and by 12.1 the unanswered
    // fight has closed its popup.
    Run(11.9);
    EXPECT_EQ(TakeTold(), "");
    Run(0.2);
    EXPECT_EQ(TakeTold(), "-ChallengeTowerAttackPopup");
    // With the attack popup gone no result is shown, so 3302 comes at once, and the win still
    // moves the player on to layer 2.
    Answer(won);
    EXPECT_EQ(TakeTold(), "3302") << "too late to show, but it was won";
    EXPECT_EQ(player.GetCurChallengeTowerLayer(), 2);
}

}  // namespace
}  // namespace VX
