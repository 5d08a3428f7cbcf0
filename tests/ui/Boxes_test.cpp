/*
 * Opens the game's dialogs, presses their buttons by name or label, and checks who is told,
 * whether the box closes and whether it covers what lies behind it. The tip popup is tried in a
 * bare World, before anything has been loaded; the other boxes go through UIManager in a UiWorld.
 * Obstacle() gives what keeps a press from a button, and is empty when the button can be reached.
 */
#include "data/popups/CommonPopups.h"
#include "tests/UiWorld.h"
#include "ui/boxes/TipPopup.h"

namespace VX {
namespace {

class BoxesTest : public UiWorld {};

// First of all tests, so that nothing has been loaded yet.
class TipPopupTest : public World {
protected:
    // Resources are initialised only if that hasn't happened yet, so the test also works when it
    // runs after others.
    TipPopupTest() {
        if (!ResourceManager::GetLoadAssetsController()) ResourceManager::Initialize();
        Make(R"({"@is": "Canvas Raycaster", "@overrideSorting": true, "@sortingOrder": 9})", "LoadingRoot");
    }
};

TEST_F(TipPopupTest, TheTipOfTheStartWaitsForItsAnswer) {
    Make(R"("Image Button")", "Btn");
    TipPopup::ShowWndAsync(TipPopup::PopupType::Ok, "first", {});
    Run(0.1);
    EXPECT_TRUE(Shown("first"));
    EXPECT_FALSE(Obstacle("Btn").empty());
    // The tip was shown with an empty callback, so the press changes nothing and the tip stays
    // until the next one takes its place.
    Press("BtnOk");  // which nobody waits for
    EXPECT_TRUE(Shown("first"));

    const auto answer = TipPopup::Ask(TipPopup::PopupType::Cancel, "second");
    Run(0.1);
    EXPECT_TRUE(Shown("second") && !Shown("first") && TipPopup::IsShowing());
    // A tip of type Cancel offers no OK that a finger could reach. Its answer stays open until
    // BtnCancel is pressed.
    EXPECT_FALSE(Obstacle("BtnOk").empty());
    EXPECT_FALSE(answer.Done());
    Press("BtnCancel");
    EXPECT_EQ(answer.Result(), TipPopup::PopupType::Cancel);
    EXPECT_FALSE(TipPopup::IsShowing());
    EXPECT_TRUE(Obstacle("Btn").empty());
}

TEST_F(BoxesTest, AQuestionIsAnsweredBeforeItsBoxCloses) {
    std::string told;
    MessageTipBoxParameter box;
    box.SelBtnType = MessageTipBoxParameter::OKAndCancel;
    box.Context = "Leave the union?";
    box.BtnOkName = "Leave";
    // Looks at the moment of the click whether the popup is still listed as open. The " open," in
    // the result proves that the callback runs before the box closes, so a callback may rely on
    // that.
    box.OnClickCallback = {*canvas, [&](MessageTipBoxParameter::Click button) {
                               told += button == MessageTipBoxParameter::Click::OK ? "ok" : "cancel";
                               told += UIManager::ContainsOpenPopup(PopupConst::MessageTipBoxPopup) ? " open," : ",";
                           }};
    for (const char* button : {"Cancel", "Leave"}) {
        UIManager::ShowPopup(PopupConst::MessageTipBoxPopup, box);
        Run(0.5);
        EXPECT_TRUE(Shown("Leave the union?") && Shown("Notice"));
        Press(button);
    }
    EXPECT_EQ(told, "cancel open,ok open,");
    EXPECT_FALSE(Shown("Leave the union?"));

    // The same popup is opened twice, so the press on one must leave the other in the list.
    UIManager::ShowPopup(PopupConst::MessageTipBoxPopup, box);  // two at once: one answer closes one
    UIManager::ShowPopup(PopupConst::MessageTipBoxPopup, {});
    Run(0.5);
    Press("OkBtn");
    EXPECT_TRUE(UIManager::ContainsOpenPopup(PopupConst::MessageTipBoxPopup));
}

TEST_F(BoxesTest, ABoxWithAnActionStaysUnlessItIsToClose) {
    int actions = 0;
    // The last value says whether the box closes after its action. With false the action runs and
    // the box stays.
    SureParam param{{*canvas, [&] { ++actions; }}, "Dig again", false};
    UIManager::ShowPopup(PopupConst::CommonSurePopup, param);
    Run(0.5);
    Press("BtnOk");
    EXPECT_TRUE(Shown("Dig again"));
    // Closed by hand, because the box left open would still show "Dig again" when the second one
    // is checked.
    UIManager::ClosePopup(PopupConst::CommonSurePopup);
    param.isCallbackAndClose = true;
    UIManager::ShowPopup(PopupConst::MessageBoxPopup, param);
    Run(0.5);
    Press("BtnOk");
    EXPECT_FALSE(Shown("Dig again"));
    EXPECT_EQ(actions, 2);
}

TEST_F(BoxesTest, ABoxCoversTheScreenAndCanBeLeft) {
    Make(R"("Image Button")", "Btn");
    int actions = 0;
    const SureParam param{{*canvas, [&] { ++actions; }}, "Switch to the other village?", true};
    // Both ways out must close the box without running its action, so the count stays at 0.
    for (const char* way : {"BtnCancel", "CloseBtn"}) {
        UIManager::ShowPopup(PopupConst::MessageBoxPopup, param);
        Run(0.5);
        EXPECT_FALSE(Obstacle("Btn").empty());
        Press(way);
        EXPECT_FALSE(Shown("Switch"));
    }
    EXPECT_EQ(actions, 0);
    UIManager::ShowPopup(PopupConst::ToolTipPopup, {ToolTip::Card, 1});
    Run(0.5);
    Press("ImgMask");
    EXPECT_FALSE(UIManager::ContainsOpenPopup(PopupConst::ToolTipPopup));
}

}  // namespace
}  // namespace VX
