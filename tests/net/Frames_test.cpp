/*
 * Feeds thousands of generated frames to the connected client, built around small ids, card ids
 * and integer limits, and requires that no handler throws and the socket stays open.
 */
#include "tests/AnyFrames.h"
#include "tests/ApiTest.h"

namespace VX {
namespace {

using FramesTest = ApiTest;

TEST_F(FramesTest, LeaveTheClientRunningAndConnected) {
    AnyFrames frames({0, 1, 2, 3, 4, 5, 7, 11, 93, 101, 201011, -1, INT32_MAX, INT64_MAX, INT64_MIN});
    engine::Log::sink = [](auto, const std::string& text) {
        EXPECT_FALSE(text.starts_with("message: ")) << "a handler threw " << text;
    };
    for (int left = AnyFrames::Count(5000); left > 0; --left) {
        Tell(SocketEvent::kData, frames.Next());
        if (!frames.Chance(20)) continue;
        // Running for 15 goes past the waiting time of unanswered requests, while 0.02 stays well
        // within it.
        Run(frames.Chance(50) ? 15 : 0.02);
        UIManager::CloseAllPopup();
        mSocket->sent.clear();
        ASSERT_EQ(Net().GetNetState(), SocketState::Open) << left;
    }
}

}  // namespace
}  // namespace VX
