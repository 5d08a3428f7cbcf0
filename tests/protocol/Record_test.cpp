/*
 * Checks the shared handles on protobuf records and lists. RECORD and LIST reach into a message
 * without copying and give null when something on the way is absent. A handle stays usable after
 * its message is released or its element leaves the list, and copies of a list handle see the same
 * elements.
 */
#include "protocol/Record.h"

#include <gtest/gtest.h>

#include <ranges>

#include "protocol/Protocol.h"

using namespace VX;

namespace {

GuideValue Guide(int id, int value = 0) {
    GuideValue guide;
    guide.set_id(id);
    guide.set_value(value);
    return guide;
}

std::string Ids(const List<GuideValue>& list) {
    std::string ids;
    for (auto guide : list) ids += std::to_string(guide->id());
    return ids;
}

}  // namespace

TEST(Record, OutlivesItsMessageAndIsNullWhenAbsent) {
    auto reply = NewRecord<STC_GET_PLAYER_INFOMATION_MSG>();
    EXPECT_FALSE(RECORD(reply, player));
    // Asking a null record for a field gives null again, so chains need no check at each step.
    EXPECT_FALSE(RECORD(RECORD(reply, player), values));
    EXPECT_FALSE(LIST(RECORD(RECORD(reply, player), values), guidevalues));

    reply->mutable_player()->mutable_values()->set_playername("Ada");
    const auto values = RECORD(RECORD(reply, player), values);
    // Written through the handle and read through the message: both are the same record.
    values->set_gold(7);
    EXPECT_EQ(reply->player().values().gold(), 7);
    reply = nullptr;
    EXPECT_EQ(values->playername(), "Ada");
}

TEST(List, KeepsWhatOthersHoldWhenItChanges) {
    auto values = NewRecord<PlayerValue>();
    auto guides = LIST(values, guidevalues);
    // An empty list counts as true as long as its message exists.
    ASSERT_TRUE(guides);
    const auto shared = guides;
    for (int id : {1, 2, 3, 4}) guides.Add(Guide(id));
    const auto two = guides[1], three = guides[2], four = guides[3];

    // Traced from 1234: inserting 5 in front gives 51234, replacing index 2 gives 51634, and
    // removing index 3 gives 5164.
    guides.Insert(0, Guide(5));
    EXPECT_EQ(Ids(shared), "51234");
    EXPECT_EQ(guides.Replace(2, Guide(6))->id(), 6);
    guides.Remove(3);
    EXPECT_EQ(Ids(shared), "5164");
    // Even ids go first and equal ones keep their order, so 5164 becomes 6451. The sort moves the
    // elements themselves, so the handle four still matches the one at index 1.
    guides.Sort([](auto& a, auto& b) { return a.id() % 2 < b.id() % 2; });
    EXPECT_EQ(Ids(shared), "6451");
    EXPECT_EQ(guides[1], four);
    guides.RemoveIf([](auto& guide) { return guide.id() > 4; });
    EXPECT_EQ(Ids(shared), "41");
    guides.Clear();
    guides.Add(Guide(7));
    EXPECT_EQ(values->guidevalues_size(), 1);

    // These were replaced, removed and cleared from the list in turn, yet keep their values for
    // whoever holds them.
    EXPECT_EQ(two->id(), 2);
    EXPECT_EQ(three->id(), 3);
    EXPECT_EQ(four->id(), 4);
}

TEST(List, FindsAndLetsALoopChangeIt) {
    List<GuideValue> guides;
    // A list made without a message is null until the first Add.
    EXPECT_FALSE(guides);
    EXPECT_FALSE(guides.Find([](auto&) { return true; }));
    for (int id : {1, 2, 3}) guides.Add(Guide(id, 10 * id));
    EXPECT_TRUE(guides);

    const auto second = [](auto& guide) { return guide.id() == 2; };
    EXPECT_EQ(guides.Find(second)->value(), 20);
    EXPECT_EQ(guides.IndexOf(second), 1);
    // An index just past the end gives null.
    EXPECT_FALSE(guides[3]);
    EXPECT_EQ(std::ranges::count_if(guides, [](auto guide) { return guide->value() > 10; }), 2);

    for (auto guide : guides) {
        // Clearing inside the loop must neither invalidate the current element nor visit another:
        // the value 20 of the next would fail the check below.
        if (guide->id() == 1) guides.Clear();
        EXPECT_EQ(guide->value(), 10);
    }
}
