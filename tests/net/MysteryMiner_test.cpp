/*
 * Checks the search for a target, the revenge list and the attack on another player's mine.
 * Replies update the stored target, open popups or tell events, and a refused attack also has to
 * close its popup and end the slot page's spin. That end may come from an error reply or from
 * waiting too long, but it must come once per attack.
 */
#include "data/events/MineEvents.h"
#include "tests/ApiTest.h"

namespace VX {
namespace {

class MysteryMinerTest : public ApiTest {
protected:
    MysteryMinerTest() {
        Watch({"CommonRewardPopup", "MysteryMineRevengeListPopup", "MysteryMineAttackPopup"});
        Hear(EventIds::Event_ChangeMySteryMine_AttackTarget, EventIds::Event_ChangeMySteryMine_AttackComplete);
    }
    // Leaves the popup open with nothing told, so the texts below start with what the attack
    // itself causes.
    void OpenAttack() {
        UIManager::ShowPopup("MysteryMineAttackPopup", {}, {});
        TakeTold();
    }
    static void Attack() { NetProxy::ReqAttackMysteryMine(8, 2); }

    // The ids 8 and 2 must match the arguments in Attack().
    const std::string attack = "CTS_SPIN_MINE_ATTACK targetId: 8 mineId: 2 (masked)";
    const std::string failed = CfgData::GetText("error_code_1");
};

TEST_F(MysteryMinerTest, RequestsAndTheirReplies) {
    const auto video = [] { NetProxy::ReqAdvertisementMineAttack(AdTicketUseType::UseTicket); };
    // The first of the two players found becomes the target, so 8 is kept. An empty list still
    // tells 3401, and a video reply without watchAdItem gives no reward popup.
    Play({
        {&NetProxy::ReqUpdateMysteryMineTarget, "CTS_QUERY_MINE_ATTACT_LIST (masked)",
         "STC_QUERY_MINE_ATTACT_LIST players { playerId: 8 } players { playerId: 9 }", "3401"},
        {&NetProxy::ReqUpdateMysteryMineTarget, "CTS_QUERY_MINE_ATTACT_LIST (masked)", "STC_QUERY_MINE_ATTACT_LIST",
         "3401"},
        {{}, "", "STC_QUERY_MINE_ATTACT_LIST errorCode: 1 players {}", failed},
        {&NetProxy::ReqMysteryMineRevengeList, "CTS_QUERY_MINE_REVENGE_LIST (masked)", "STC_QUERY_MINE_REVENGE_LIST",
         "MysteryMineRevengeListPopup"},
        {{}, "", "STC_QUERY_MINE_REVENGE_LIST errorCode: 1", failed},
        {&Attack, attack, "STC_SPIN_MINE_ATTACK", "3402"},
        {video, "CTS_ADVERTISEMENT_MINE_ATTACK watchType: 2 (masked)", "STC_ADVERTISEMENT_MINE_ATTACK watchAdItem {}",
         "CommonRewardPopup"},
        {video, "CTS_ADVERTISEMENT_MINE_ATTACK watchType: 2 (masked)", "STC_ADVERTISEMENT_MINE_ATTACK", ""},
    });
    EXPECT_EQ(Global::playerData->MysteryMine_AttackTarget->playerid(), 8);
}

TEST_F(MysteryMinerTest, AnAttackThatFailsEndsItsSpinOnce) {
    OpenAttack();
    // There is no slot page yet, so the popup closes and the error is shown without a
    // SpinComplete.
    Play({{&Attack, attack, "STC_SPIN_MINE_ATTACK errorCode: 1", "-MysteryMineAttackPopup " + failed}});

    // From here on a slot page exists and reports the end of its spin, which must come before the
    // error text.
    WatchedSlotPage page;
    OpenAttack();
    Play({{&Attack, attack, "STC_SPIN_MINE_ATTACK errorCode: 1", "-MysteryMineAttackPopup SpinComplete " + failed}});

    OpenAttack();
    Attack();
    // The attack is given up between 21.9 and 22.1 and must not end sooner.
    Run(21.9);
    EXPECT_EQ(TakeTold(), "");
    Run(0.2);
    EXPECT_EQ(TakeTold(), "-MysteryMineAttackPopup SpinComplete " + CfgData::GetText("yichang_tips"));
    // The wait has already ended this spin, so the late error is shown but must not bring a second
    // SpinComplete.
    Answer("STC_SPIN_MINE_ATTACK errorCode: 1");
    EXPECT_EQ(TakeTold(), failed) << "too late to end another spin";
}

}  // namespace
}  // namespace VX
