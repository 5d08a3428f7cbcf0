/*
 * Opens and closes popups and windows through UIManager and checks the order of what they go
 * through. The probe popup and the callbacks from Note() write to one shared string, steps, which
 * Take() reads and empties, so a single comparison covers both what happened and in what order.
 * Other popups fail on purpose: one has no asset, one lacks its nodes, one closes itself in Awake
 * and one throws there. The remaining tests cover sorting, the opening bounce and the loading
 * mask.
 */
#include "ui/screens/UIManager.h"

#include "tests/UiWorld.h"
#include "ui/screens/MainWindowBase.h"

namespace VX {
namespace {

// Lies outside the fixture because the popups, which UIManager makes, have no way to reach the
// test object.
std::string steps;

class ProbePopup : public PopupBase {
public:
    using PopupBase::PopupBase;
    void Awake() override { steps += "awake "; }
    // A payload without an int is logged as 0. A negative number makes the popup close itself
    // while it is still being opened.
    void SetParameter(const engine::Payload& parameter) override {
        const int* number = std::any_cast<int>(&parameter);
        steps += "parameter " + std::to_string(number ? *number : 0) + " ";
        if (number && *number < 0) ClosePopup();
    }
    void Start() override { steps += "start "; }
    void OnClose() override { steps += "close "; }
    void OnDestroy() override { steps += "destroyed "; }
};
COMPONENT(ProbePopup);

constexpr ScreenName<int> kProbe{"ProbePopup"};
constexpr ScreenName<> kMissing{"NoSuchPopup"}, kReal{"ErrorCodeToast"}, kBroken{"BrokenPopup"}, kHasty{"HastyPopup"},
    kFailing{"FailingPopup"};

struct HastyPopup : PopupBase {
    using PopupBase::PopupBase;
    // Closes the popup from within its own opening, before it has had its parameter.
    void Awake() override { UIManager::ClosePopup(kHasty); }
};
COMPONENT(HastyPopup);

struct FailingPopup : PopupBase {
    using PopupBase::PopupBase;
    void Awake() override { throw std::runtime_error("no such row"); }
};
COMPONENT(FailingPopup);

class UIManagerTest : public UiWorld {
protected:
    // The log outlives a test, so it is emptied before the popups are offered.
    UIManagerTest() {
        steps.clear();
        Offer("ProbePopup", R"({"@is": "ProbePopup", "Offset": {}})");
        Offer("BrokenPopup", R"("ErrorCodeToast")");  // without the nodes that it looks for
        Offer("HastyPopup", R"("HastyPopup")");
        Offer("FailingPopup", R"("FailingPopup")");
    }
    // The text is copied into the callback, which may run after the caller's string is gone.
    engine::Callback<> Note(std::string what) {
        return {engine::Process(), [what] { steps += what + " "; }};
    }
    // Lists the sorting orders less 100, in the order of the children: popups at 100, 110 and 120
    // read 0 10 20.
    std::string Orders() const {
        std::string orders;
        for (auto* popup : Find("PopupRoot").Children())
            orders += std::to_string(popup->Get<engine::Canvas>()->sortingOrder - 100) + " ";
        return orders;
    }
    static std::string Take() { return std::exchange(steps, {}); }
};

TEST_F(UIManagerTest, APopupGetsItsParameterAndHearsOfItsClose) {
    UIManager::ShowPopup(kProbe, 5, Note("closed"));
    EXPECT_EQ(Take(), "awake parameter 5 ") << "a cached asset opens inside the call";
    Run(0.1);
    // Start waits for the clock, unlike Awake and the parameter.
    EXPECT_EQ(Take(), "start ");
    UIManager::ClosePopup(kProbe);
    // The caller hears of the close last, when the popup is already destroyed.
    EXPECT_EQ(Take(), "close destroyed closed ");
}

TEST_F(UIManagerTest, WhoeverWaitsForAPopupGoesOn) {
    UIManager::ShowPopup(kReal, Note("closed early"));
    // Closed before it has loaded, the popup never appears, yet its callback still runs.
    UIManager::ClosePopup(kReal);
    UIManager::ShowPopup(kMissing, Note("missing"));
    UIManager::ShowPopup(kBroken, Note("broken"));
    UIManager::ShowPopup(kHasty, Note("hasty"));
    UIManager::ShowPopup(kFailing, Note("failing"));
    UIManager::ShowPopup("CommonSurePopup", {}, Note("opened with nothing to ask"));
    Run(0.1);
    // Each request is answered once, whatever went wrong. The missing asset is reported after the
    // failures of popups asked for later, so the answers don't follow the order of the calls.
    EXPECT_EQ(Take(), "closed early broken hasty failing missing opened with nothing to ask ");
    EXPECT_EQ(Find("PopupRoot").ChildCount(), 0);
    UIManager::ShowPopup(kProbe, -1, Note("closed itself"));
    Run(0.1);
    // No start is logged: the popup was gone before its first frame.
    EXPECT_EQ(Take(), "awake parameter -1 close destroyed closed itself ");
    EXPECT_FALSE(UIManager::ContainsOpenPopup(kProbe));
}

TEST_F(UIManagerTest, NothingIsPressedTwiceWhileItsPopupLoads) {
    Make(R"({"Btn": "Image Button"})");
    UIManager::ShowPopup(kReal);
    // While a popup loads, something lies over the button; closing the popup takes it away again.
    EXPECT_NE(Obstacle("Btn"), "");
    UIManager::ClosePopup(kReal);
    EXPECT_EQ(Obstacle("Btn"), "");
}

TEST_F(UIManagerTest, OnlyALoadSortsThePopups) {
    for (int i : {1, 2, 3}) UIManager::ShowPopup(kProbe, i);
    Run(0.1);
    EXPECT_EQ(Orders(), "0 10 20 ");
    // Closing the middle popup leaves the gap 0 20; the next one to open numbers them all afresh.
    UIManager::ClosePopup(*Find("PopupRoot").Children()[1]);
    EXPECT_EQ(Orders(), "0 20 ");
    UIManager::ShowPopup(kProbe, 4);
    EXPECT_EQ(Orders(), "0 10 20 ");
    Take();
    UIManager::CloseAllPopup();
    EXPECT_EQ(Orders(), "");
}

TEST_F(UIManagerTest, APopupBouncesWhenItOpens) {
    auto& offset = *Make(R"({"@is": "ProbePopup", "Offset": {"@scale": 0.8}})", "Bouncing").Find("Offset");
    auto& popup = *offset.Parent()->Get<PopupBase>();
    popup.ShowOpenEffect(Note("stands"));
    // The first sample replaces both starting values, as the scale stays between 0 and 1.
    float smallest = 1, largest = 0;
    RunUntil([&] {
        const float scale = offset.transform.localScale.x;
        smallest = std::min(smallest, scale), largest = std::max(largest, scale);
        return steps.ends_with("stands ");
    });
    // The bounce is relative to the scale in the layout: 0.8 rises to 0.82, dips to 0.79 and ends
    // at 0.8 again.
    EXPECT_NEAR(largest, 0.82, 0.001);
    EXPECT_NEAR(smallest, 0.79, 0.001);
    EXPECT_FLOAT_EQ(offset.transform.localScale.x, 0.8f);
    Take();
    // With the effect turned off, or with no Offset node to move, the callback runs inside the
    // call.
    for (const char* still : {R"({"@is": "ProbePopup", "@openEffect": false, "Offset": {}})", R"("ProbePopup")"}) {
        Make(still).Get<PopupBase>()->ShowOpenEffect(Note("at once"));
        EXPECT_EQ(Take(), "awake at once ");
    }
}

TEST_F(UIManagerTest, ANewWindowTakesTheOldOnesPlaceOnceItIsThere) {
    // This name carries no parameter type, so the probe logs parameter 0.
    constexpr ScreenName<> window{"ProbePopup"};
    UIManager::ShowWindow(window, Note("loaded"));
    Run(0.2);
    // The loaded callback comes after Awake but before the parameter is handed over.
    EXPECT_EQ(Take(), "awake loaded parameter 0 start ");
    for (const auto& missing : {kMissing, kBroken, kFailing}) {
        UIManager::ShowLoadingMask("change");
        UIManager::ShowWindow(missing, Note("loaded"), Note("failed"));
        Run(0.2);
        // Only the second callback may run, and nothing of the failed window reaches the log.
        EXPECT_EQ(Take(), "failed ");
        EXPECT_EQ(Find("WindowRoot").ChildCount(), 1) << "the old one stays when the new one can't be loaded";
        // A failed window also takes down the mask that was put up under another caller's key.
        EXPECT_FALSE(Find("LoadingMask").Active());
    }
    UIManager::ShowWindow(window);
    Run(0.2);
    // The old window is destroyed only after the new one has its parameter, so the root is never
    // left empty between them.
    EXPECT_EQ(Take(), "awake parameter 0 destroyed start ");
    EXPECT_EQ(Find("WindowRoot").ChildCount(), 1);
}

TEST_F(UIManagerTest, TheLoadingMaskStaysWhileItHasAKey) {
    UIManager::ShowLoadingMask("a");
    // A key counts once however often it is shown, so one hide gives it back; hiding the unknown
    // key c does nothing.
    UIManager::ShowLoadingMask("a");
    UIManager::ShowLoadingMask("b");
    UIManager::HideLoadingMask("c");
    UIManager::HideLoadingMask("a");
    Run(0.5);
    EXPECT_TRUE(Find("LoadingMask").Active());
    UIManager::HideLoadingMask("b");
    EXPECT_TRUE(Find("LoadingMask").Active()) << "fades first";
    Run(0.5);
    EXPECT_FALSE(Find("LoadingMask").Active());
    UIManager::ShowLoadingMask("a");
    // Drops the keys still held and hides the mask at once, without the fade.
    UIManager::CloseAll();
    EXPECT_FALSE(Find("LoadingMask").Active());
}

}  // namespace
}  // namespace VX
