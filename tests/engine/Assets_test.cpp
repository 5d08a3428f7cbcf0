#include "engine/Assets.h"

#include <gtest/gtest.h>

#include <nlohmann/json.hpp>

#include "engine/Frame.h"

using namespace engine;

TEST(AssetsTest, LoadsByKeyInALaterFrame) {
    const auto load = Assets::Load<Sprite>("Assets/Code_A/AddressableResources/Pictures/head_icon_1.png");
    EXPECT_FALSE(load.Done());
    Frame::Run(0.01);
    ASSERT_TRUE(load.Succeeded()) << load.Error();
    EXPECT_EQ(load.Result()->size, (Vector2{128, 128}));
}
