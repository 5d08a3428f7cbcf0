/*
 * Checks the compiled protobuf schema as a whole and against known bytes. The helpers collect the
 * message types by reflection, so new messages in a listed file are covered without further work.
 * The tests then compare commands with their messages, send a filled message of each type through
 * serializing and ParseMessage, and pin the exact encoding of chosen cases.
 */
#include <google/protobuf/util/message_differencer.h>
#include <gtest/gtest.h>

#include <map>
#include <sstream>

#include "protocol/ParseMessage.h"
#include "protocol/Protocol.h"
#include "protocol/Record.h"
#include "tests/protocol/Fill.h"

using namespace VX;
using google::protobuf::Descriptor;
using google::protobuf::Message;
using google::protobuf::util::MessageDifferencer;

namespace {

// One message stands for each schema file and leads to its descriptor. A file that is not
// represented here is skipped by the tests that go through Types.
std::vector<const google::protobuf::FileDescriptor*> Files() {
    return {Item::descriptor()->file(),
            CTS_LOGIN_MSG::descriptor()->file(),
            CTS_GATE_LOGIN_MSG::descriptor()->file(),
            CTS_SPIN_START_MSG::descriptor()->file(),
            CTS_FRIEND_DATA_MSG::descriptor()->file(),
            STC_TASK_NOTIFY_MSG::descriptor()->file(),
            Mail::descriptor()->file(),
            CTS_TECHNOLOGY_DATA_MSG::descriptor()->file(),
            CTS_GUILD_CREATE_MSG::descriptor()->file()};
}

// Takes top-level types only; messages nested in others are not listed by themselves.
std::vector<const Descriptor*> Types() {
    std::vector<const Descriptor*> types;
    for (const auto* file : Files()) {
        for (int i = 0; i < file->message_type_count(); ++i) types.push_back(file->message_type(i));
    }
    return types;
}

const Descriptor* TypeOf(const std::string& name) {
    for (const auto* type : Types()) {
        if (type->name() == name) return type;
    }
    return nullptr;
}

// The factory owns the prototype, but New hands its result to the caller, hence the unique_ptr.
std::unique_ptr<Message> New(const Descriptor* type) {
    return std::unique_ptr<Message>(google::protobuf::MessageFactory::generated_factory()->GetPrototype(type)->New());
}

}  // namespace

TEST(Schema, NamesAMessageForEveryCommand) {
    // The number of "errorCode" where it is not 1, with the messages that have it there.
    const std::map<int, std::string> irregular{
        {0, "FRIEND_ASK_CARD_NOTIFY"},
        {2,
         "GET_PLAYER_INFOMATION SYNC_PLAYER_INFOMATION BUILDING_UPGRADE FIX_BUILDING "
         "QUERY_PLAYER_CIVILIZATION QUERY_OWN_CIVILIZATION PET_SELECT SHOP_PAY_NOTIFY MIAOSHA_QUERY "
         "FRIEND_ADD_RESPONSE"},
        {3, "STEAL_DIG PATA_CHALLENGE"},
        {10, "RANDOM_EVENT MINE_QUERY"},
        {12,
         "LOGIN ACTIVITY_DRAW_AWARD ADD_VIP_COIN_TIME BAG_UPDATE BELONGINGS_CHANGE CARD_BOX_PRICE "
         "CARD_LOTTO CARD_PACKAGE_COMPLETE CARD_RECIEVE_NOTIFY CARD_RECYCLE_INFO FRIEND_DATA "
         "FRIEND_RECOMMEND GET_BUILDING_COIN OFFLINE_DRAW_AWARD OFFLINE_QUERY_AWARD QUERY_ATTACT_LIST "
         "QUERY_MINE_ATTACT_LIST QUERY_MINE_REVENGE_LIST QUERY_PLAYER_ACTIVITY QUERY_REVENGE_LIST "
         "RANK_FRIEND_DATA SPIN_INCREASE"},
        {99, "ATTACK"}};
    // Turns the table round, from message name to field number. The names lack their STC_ prefix,
    // and 0 stands for a reply without an errorCode.
    std::map<std::string, int> numbers;
    for (const auto& [number, messages] : irregular) {
        std::istringstream names(messages);
        for (std::string name; names >> name;) numbers[name] = number;
    }
    const auto* commands = COMMAND_ID_descriptor();
    // Starts at 1 to pass over the first enum value, which gets no message.
    for (int i = 1; i < commands->value_count(); ++i) {
        const std::string command = commands->value(i)->name(), message = command + "_MSG";
        const auto* type = TypeOf(message);
        // Must stop the test here, because type is used right below.
        ASSERT_TRUE(type) << message;
        const auto* error = type->FindFieldByName("errorCode");
        if (command.starts_with("CTS_")) {
            EXPECT_FALSE(error) << message;
            // A request has no errorCode, and its reply must exist with the next higher number: if
            // a request is 101, its reply is 102. A missing reply counts as 0 and fails.
            const auto* reply = commands->FindValueByName("STC_" + command.substr(4));
            EXPECT_EQ(reply ? reply->number() : 0, commands->value(i)->number() + 1) << message;
        } else {
            EXPECT_EQ(error ? error->number() : 0,
                      numbers.contains(command.substr(4)) ? numbers.at(command.substr(4)) : 1)
                << message;
        }
    }
}

TEST(Schema, EveryMessageSurvivesTheWire) {
    for (const auto* type : Types()) {
        const auto sent = New(type), received = New(type);
        // Two elements per list and three levels of records inside each message.
        Fill(*sent, 2, 3);
        ASSERT_TRUE(ParseMessage(sent->SerializeAsString(), *received)) << type->name();
        EXPECT_TRUE(MessageDifferencer::Equals(*sent, *received)) << type->name();
    }
}

TEST(Schema, EncodesAsTheServerDoes) {
    // Checks both directions: the message must give exactly these bytes, and the bytes must parse
    // back to an equal message. They are passed as numbers because some are 0, which would end a
    // plain string literal early.
    const auto expect = [](const Message& message, std::vector<int> bytes) {
        EXPECT_EQ(message.SerializeAsString(), std::string(bytes.begin(), bytes.end())) << message.GetTypeName();
        const auto parsed = New(message.GetDescriptor());
        EXPECT_TRUE(ParseMessage(std::string(bytes.begin(), bytes.end()), *parsed));
        EXPECT_TRUE(MessageDifferencer::Equals(message, *parsed)) << message.GetTypeName();
    };
    expect(CTS_SYNC_PLAYER_INFOMATION_MSG(), {});

    STC_GET_PLAYER_INFOMATION_MSG information;  // by field number, not as declared
    information.mutable_player();
    information.mutable_playerfriend();
    information.set_errorcode(FAILURE);
    // A tag is the field number times 8 plus the wire type: 0x0A and 0x1A are fields 1 and 3 with
    // a length, here 0, and 0x10 is field 2 with the number 1.
    expect(information, {0x0A, 0, 0x10, 1, 0x1A, 0});

    STC_ATTACK_MSG attack;
    attack.set_errorcode(FAILURE);
    // Field 99 gives the tag 99 * 8 = 792, which needs two bytes: 792 = 6 * 128 + 24, so 0x18 with
    // the continuation bit, then 6.
    expect(attack, {0x98, 0x06, 0x01});

    STC_QUERY_PLAYER_ACTIVITY_MSG activities;
    for (int id : {1, 2, 300}) activities.add_changeactids(id);
    // Packed into one field of 4 bytes, as 300 takes two of them.
    expect(activities, {0x1A, 4, 1, 2, 0xAC, 2});

    STC_SYNC_PLAYER_INFOMATION_MSG sync;  // present but empty
    sync.mutable_player();
    expect(sync, {0x0A, 0});

    STC_GATE_LOGIN_MSG undeclared;
    undeclared.set_errorcode(RESULT_CODE(500));
    // A code without a name keeps its number: 500 = 3 * 128 + 116, written as 0xF4 and 3.
    expect(undeclared, {8, 0xF4, 3});

    CTS_RANDOM_EVENT_MSG negative;
    negative.set_itemid(-1);
    // A negative 32-bit number is extended to 64 bits first and so takes ten bytes after its tag.
    expect(negative, {8, 0xFF, 0xFF, 0xFF, 0xFF, 0xFF, 0xFF, 0xFF, 0xFF, 0xFF, 1});
}
