/*
 * Checks the JSON-like text that MessageText makes of a message. Fields appear under their
 * declared names even when unset, secrets are kept out, and bytes are shown by their length alone.
 * The text can be had from Text() or by passing the object straight to fmt.
 */
#include "protocol/MessageText.h"

#include <gtest/gtest.h>

#include "protocol/Protocol.h"

using namespace VX;

TEST(MessageName, DropsUnderscoresAndFallsBackToTheNumber) {
    EXPECT_EQ(MessageName(102), "StcLogin");
    EXPECT_EQ(MessageName(10106), "StcSyncPlayerInfomation");
    EXPECT_EQ(MessageName(9), "9");
}

TEST(MessageText, ShowsEveryFieldAsDeclared) {
    STC_SPIN_START_MSG spin;
    // No declared result code is needed: an enum is shown as its number.
    spin.set_errorcode(RESULT_CODE(999));
    spin.set_spincdtimems(12345678901);
    spin.mutable_spinresult()->add_slotid(3);
    spin.mutable_spinresult()->add_slotid(4);
    spin.add_changedactivities()->set_id(5);
    // Unset numbers show as 0 and unset strings as empty, but an absent record is null and an
    // empty list is []. The 64-bit time is written out in full.
    EXPECT_EQ(
        MessageText(spin).Text(),
        R"({"ErrorCode":999,"LeftSpin":0,"SpinResult":{"SpinUuid":"","SlotId":[3,4],"AwardType":0,)"
        R"("AwardValue":0,"Bet":0,"CurrentValue":0},"SpinCDTimeMs":12345678901,"AttackTarget":null,"RaidTarget":null,"ChangedActivities":[{"Id":5,)"
        R"("GroupId":0,"LeftSecond":0,"Score":0,"ChangeScore":0,"Items":[]}],"Event":null,"SpinCounter":0,)"
        R"("SpinShield":null,"SpinMineAttack":null})");
    MineObject mine;
    // A float must be printed in its short form, not with the digits that widening 0.1f to a
    // double would show.
    mine.set_speeddiamond(0.1f);
    EXPECT_NE(MessageText(mine).Text().find(R"("SpeedDiamond":0.1,)"), std::string::npos);
    EXPECT_NE(MessageText(LottoPrice()).Text().find(R"("TechDiamond1X":0)"), std::string::npos);
}

TEST(MessageText, ShowsNoSecretAndNoBytes) {
    CTS_LOGIN_MSG login;
    login.set_openid("secret");
    login.set_token("secret");
    login.set_channeluserid("secret");
    // Not a secret, so it must still appear; without it, an empty text would pass the test too.
    login.set_nickname("Ada");
    CTS_LOGIN_CREATE_PLAYER_MSG create;
    create.set_openid("secret");
    STC_LOGIN_MSG reply;
    reply.set_sessionid("secret");
    CTS_GATE_LOGIN_MSG gate;
    gate.set_sessionid("secret");
    CTS_FIREBASE_TOKEN_MSG push;
    push.set_token("secret");
    const auto log = fmt::format("{} {} {} {} {}", MessageText(login), MessageText(create), MessageText(reply),
                                 MessageText(gate), MessageText(push));
    EXPECT_EQ(log.find("secret"), std::string::npos) << log;
    EXPECT_NE(log.find(R"("Nickname":"Ada")"), std::string::npos) << log;

    STC_CONFIG_BIN_MSG bundle;
    // The bytes are not valid UTF-8, so they could not go into the text as they are; 1000 of them
    // become the number 1000.
    bundle.set_bytestring(std::string(1000, '\xFF'));
    EXPECT_NE(MessageText(bundle).Text().find(R"("ByteString":1000)"), std::string::npos);
}
