/*
 * Checks the readable name of a command number, and the bare digits without one.
 */
#include "protocol/MessageName.h"

#include <gtest/gtest.h>

using namespace VX;

TEST(MessageName, DropsUnderscoresAndFallsBackToTheNumber) {
    EXPECT_EQ(MessageName(102), "StcLogin");
    EXPECT_EQ(MessageName(10106), "StcSyncPlayerInfomation");
    EXPECT_EQ(MessageName(9), "9");
}
