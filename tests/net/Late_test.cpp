/*
 * Sends requests whose results open a popup, lets the wait pass and takes the waiting mask down
 * before the reply arrives. The late reply must still show its popup, and the same reply once more
 * must show nothing. Each case runs through the same loop and clears popups and told text behind
 * it, so the cases don't affect each other.
 */
#include "data/popups/CommonPopups.h"
#include "tests/ApiTest.h"

namespace VX {
namespace {

class LateTest : public ApiTest {};

TEST_F(LateTest, WhatAReplyBringsAfterItsScreenWasGivenUpIsShownOnce) {
    const char* const kReward = "CommonRewardPopup";
    const char* const kFloor = "ChallengeTowerAttackResultPopup";
    Watch({kReward, kFloor, "AttackResultPopup", "AttackDefenseResultPopup", "MysteryMineAttackResultPopup"});
    // The two attack cases send the same request, and defensePetState 2 in the reply alone picks
    // the other popup.
    const struct {
        std::function<void()> ask;
        std::string reply, popup;
    } cases[] = {
        {[] { NetProxy::ReqAttackBuilding(8, {}); }, "STC_ATTACK", "AttackResultPopup"},
        {[] { NetProxy::ReqAttackBuilding(8, {}); }, "STC_ATTACK defensePetState: 2", "AttackDefenseResultPopup"},
        {[] { NetProxy::ReqAttackMysteryMine(8, 2); }, "STC_SPIN_MINE_ATTACK", "MysteryMineAttackResultPopup"},
        {[] { NetProxy::ReqChallengeTowerResult(1); }, "STC_PATA_CHALLENGE", kFloor},
        {[] { NetProxy::ReqChoiceEvent(3); }, "STC_RANDOM_EVENT item { id: 3 count: 5 }", kReward},
        {[] { NetProxy::ReqScienceExchange(1); }, "STC_TECHNOLOGY_FRAGMENTS_RECYCLE recycleDiamond: 4", kReward},
        {[] { NetProxy::ReqRouletteDoubleReward(1); }, "STC_TECHNOLOGY_WATCH_ADS item { id: 3 count: 5 }", kReward},
    };
    for (const auto& [ask, reply, popup] : cases) {
        SCOPED_TRACE(reply);
        ask();
        Run(13);
        MaskManager::CloseNetWaiting();
        // Whatever giving up has told is dropped here, so the comparison below sees the reply's
        // effect alone.
        TakeTold();
        // The first pass expects the popup, the second an empty text for the same reply.
        for (const std::string& shown : {popup, std::string()}) {
            Answer(reply);
            Run(1);
            EXPECT_EQ(TakeTold(), shown);
            // The popup must be gone before the reply is repeated, and its closing is told too, so
            // that text is dropped as well.
            UIManager::CloseAllPopup();
            TakeTold();
        }
    }
}

}  // namespace
}  // namespace VX
