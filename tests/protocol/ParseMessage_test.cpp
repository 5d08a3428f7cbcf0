/*
 * Feeds hand-written and altered wire bytes to ParseMessage. It must accept whatever protobuf
 * allows other writers to send, refuse broken bodies, and repair invalid UTF-8 in text fields
 * while leaving bytes fields untouched.
 */
#include "protocol/ParseMessage.h"

#include <gtest/gtest.h>

#include "protocol/Protocol.h"

using namespace VX;

namespace {

// A failed parse is reported but does not stop the test, since gtest's fatal checks cannot be used
// in a function that returns a value.
template <class Message>
Message Parse(std::string_view bytes) {
    Message message;
    EXPECT_TRUE(ParseMessage(bytes, message));
    return message;
}

}  // namespace

TEST(ParseMessage, ReadsWhatOtherWritersSend) {
    // Packed and one by one, in one body.
    const auto activities = Parse<STC_QUERY_PLAYER_ACTIVITY_MSG>("\x1A\x02\x01\x02\x18\xAC\x02");
    // Tag 0x1A is field 3 with a length, holding 1 and 2; tag 0x18 is the same field as a single
    // number, where AC 02 gives 44 + 2 * 128 = 300.
    EXPECT_EQ(activities.changeactids().size(), 3);
    EXPECT_EQ(activities.changeactids(2), 300);

    // A number that the schema lacks, and a known one with another wire type, are kept and written last.
    const std::string odd("\x0A\x01x\x7A\x01y\x10\x05", 8);
    // 0x0A gives field 1 a text although errorCode is a number, 0x7A is the unknown field 15, and
    // 0x10 sets field 2 to 5.
    const auto gate = Parse<STC_GATE_LOGIN_MSG>(odd);
    EXPECT_EQ(gate.errorcode(), SUCCESS);
    EXPECT_EQ(gate.playerid(), 5);
    EXPECT_EQ(gate.SerializeAsString(), "\x10\x05\x0A\x01x\x7A\x01y");

    // A record that comes twice is merged.
    const auto sync = Parse<STC_SYNC_PLAYER_INFOMATION_MSG>("\x0A\x04\x08\x01\x10\x02\x0A\x02\x08\x03");
    // The second record has only field 1, so id becomes 3 while userid keeps the 2 of the first.
    EXPECT_EQ(sync.player().id(), 3);
    EXPECT_EQ(sync.player().userid(), 2);
}

TEST(ParseMessage, RefusesMalformedBodies) {
    // In turn: a tag without its value, a length of 5 with one byte left, field number 0, the
    // undefined wire type 6, and an inner record whose text runs past its end.
    for (std::string_view bytes : {"\x08", "\x0A\x05x", "\x02\x01", "\x0E", "\x1A\x02\x0A\x05"}) {
        STC_USER_ALL_PLAYER_MSG message;
        EXPECT_FALSE(ParseMessage(bytes, message));
    }
}

TEST(ParseMessage, ReplacesOnlyWhatIsInvalidInATextWherever) {
    STC_USER_ALL_PLAYER_MSG sent;
    sent.set_currentplayerid(7);
    sent.add_players()->set_playername("Zo\xC3\xAB \xE9\xBE\x8D");
    // Five plain bytes to be swapped for five invalid ones after serializing, which keeps the
    // lengths written around them right.
    sent.add_players()->set_playername("a_____b");
    sent.mutable_players(1)->mutable_headimage()->set_headurl("12");
    sent.GetReflection()->MutableUnknownFields(&sent)->AddVarint(15, 9);

    const std::string replaced = "\xEF\xBF\xBD";
    // A byte that never occurs in UTF-8, a cut-off character, a surrogate, an overlong zero and a
    // code point above U+10FFFF.
    for (std::string_view invalid : {"\xFF____", "____\xC3", "_\xED\xA0\x80_", "\xC0\x80___", "\xF4\x90\x80\x80_"}) {
        std::string bytes = sent.SerializeAsString();
        bytes.replace(bytes.find("_____"), 5, invalid);
        // Protobuf can log invalid UTF-8 to stderr, so silence shows that the text was repaired
        // before it got that far.
        testing::internal::CaptureStderr();
        const auto read = Parse<STC_USER_ALL_PLAYER_MSG>(bytes);
        EXPECT_EQ(testing::internal::GetCapturedStderr(), "");
        const std::string name = read.players(1).playername();
        EXPECT_EQ(name.front(), 'a');
        EXPECT_EQ(name.back(), 'b');
        EXPECT_NE(name.find(replaced), std::string::npos) << name;
        EXPECT_EQ(read.players(0).playername(), sent.players(0).playername());
        // The replacement takes three bytes and may lengthen the name, so what follows it in the
        // same record must still be found.
        EXPECT_EQ(read.players(1).headimage().headurl(), "12");
        EXPECT_EQ(read.currentplayerid(), 7);
        EXPECT_EQ(read.GetReflection()->GetUnknownFields(read).field_count(), 1);
    }
}

TEST(ParseMessage, LeavesBytesAlone) {
    STC_CONFIG_BIN_MSG sent;
    sent.set_bytestring("\xFF\xFE");
    sent.set_filemd5("?");
    std::string bytes = sent.SerializeAsString();
    // Put in after serializing; one byte for one byte keeps the length.
    bytes.replace(bytes.find('?'), 1, "\xFF");
    const auto read = Parse<STC_CONFIG_BIN_MSG>(bytes);
    EXPECT_EQ(read.bytestring(), "\xFF\xFE");
    EXPECT_EQ(read.filemd5(), "\xEF\xBF\xBD");
}
