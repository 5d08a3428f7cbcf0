/*
 * Feeds a long series of generated server frames into the game while buttons are pressed, time
 * passes and popups are closed at random. The one requirement is that the connection is still open
 * after each frame.
 */
#include "tests/AnyFrames.h"
#include "tests/GameTest.h"
#include "ui/widgets/ExButton.h"

namespace VX {
namespace {

class ScreensTest : public GameTest {
protected:
    void PressAny() {
        const auto buttons = canvas->GetAll<ExButton>(false);
        if (!engine::Touch::Press(frames.AnyOf(buttons)->node).empty()) return;
        Run(0.05);
        engine::Touch::Up();
    }
    AnyFrames frames{{0, 1, 2, 3, 4, 5, 7, 11, 93, 101, 201011, -1, 100'000}};
};

TEST_F(ScreensTest, BearWhateverTheServerSendsWhileSomebodyPlays) {
    Enter(30);
    // Drops the log's lines, since odd frames may cause a great many.
    engine::Log::sink = [](auto, const std::string&) {};
    for (int left = AnyFrames::Count(2000); left > 0; --left) {
        Tell(SocketEvent::kData, frames.Next());
        if (frames.Chance(2)) Run(0.05);
        if (frames.Chance(3)) PressAny();
        if (frames.Chance(20)) UIManager::CloseAllPopup();
        // Requests are of no interest here and would otherwise pile up over the whole loop.
        mSocket->sent.clear();
        ASSERT_EQ(Net().GetNetState(), SocketState::Open) << left;
    }
}

}  // namespace
}  // namespace VX
