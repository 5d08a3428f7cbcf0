/*
 * Scenes are drawn without a window and judged by their pixels, and the steps that lead there are
 * tried one by one. A Stage collects what the scene shows, a Painter turns it into a frame, and a
 * Display puts that frame on a Surface, here mostly a Raster that can be read back. Pictures load
 * in the meantime, so Show is repeated with Settle in between until it succeeds. Further tests
 * cover the Curtain, which holds back a new screen, and the Loader, which has to report files it
 * cannot use.
 */
#include <fmt/format.h>

#include <atomic>
#include <stdexcept>
#include <thread>

#include "engine/draw/Curtain.h"
#include "engine/draw/Display.h"
#include "engine/draw/Raster.h"
#include "engine/draw/Snapshot.h"
#include "engine/widgets/Image.h"
#include "tests/World.h"

using namespace engine;

namespace {

// "#RRGGBB" of a place, counted in pixels from the middle of the screen, upwards and to the right.
std::string At(const Bitmap& shown, int x, int y) {
    // Rows count from the top, so a y that goes upwards is subtracted.
    const uint8_t* pixel = shown.At(shown.width / 2 + x, shown.height / 2 - y);
    return fmt::format("#{:02X}{:02X}{:02X}", pixel[0], pixel[1], pixel[2]);
}

class DrawTest : public World {
protected:
    Bitmap Show(const std::string& layout, double seconds = 0.02) {
        // What an earlier call made would otherwise still lie in the picture, as one test shows
        // many layouts in turn.
        canvas->DestroyChildren();
        Make(layout.c_str());
        Run(seconds);
        return Snapshot::Take();
    }
};

// What lies at (-80, 0), in the middle and at (80, 0) of 200 x 200 pixels.
TEST_F(DrawTest, EachPixelShowsWhatLiesOnTopThere) {
    const std::string red = R"({"@is": "Image", "@sprite": "plain", "@color": "#FF0000", "@size": [200, 200]})",
                      blue = R"({"@is": "Image", "@sprite": "plain", "@color": "#0000FF", "@size": [100, 100]})";
    // The red square reaches 100 pixels from the middle and the blue one 50, so the outer places
    // at 80 meet red alone while both lie in the middle. A mask of 100 x 100 cuts red off before
    // 80 in the same way. Half alpha over black gives 255 / 2, rounded up to 128, which is 80 in
    // hex.
    const struct {
        const char* what;
        std::string layout;
        std::string left, middle, right;
    } cases[] = {
        {"the later one", R"({"A": )" + red + R"(, "B": )" + blue + "}", "#FF0000", "#0000FF", "#FF0000"},
        {"the higher order",
         R"({"A": {"@is": "Canvas", "@overrideSorting": true, "@sortingOrder": 5, "A": )" + red + R"(}, "B": )" + blue +
             "}",
         "#FF0000", "#FF0000", "#FF0000"},
        {"what a mask leaves", R"({"@is": "Mask", "@size": [100, 100], "A": )" + red + "}", "#000000", "#FF0000",
         "#000000"},
        {"through a shade",
         R"({"A": {"@is": "Image", "@sprite": "plain"}, "B": {"@is": "Image", "@sprite": "shade_square"}})", "#5D527A",
         "#5D527A", "#5D527A"},
        {"a picture at a third of its size", R"({"@is": "Image", "@sprite": "plain", "@size": [4, 4]})", "#000000",
         "#FFFFFF", "#000000"},
        {"half a fill", R"({"@is": "Image", "@sprite": "plain", "@fill": "across", "@size": [200, 200]})", "#FFFFFF",
         "#FFFFFF", "#FFFFFF"},
        {"a group's alpha", R"({"@is": "CanvasGroup", "@alpha": 0.5, "A": )" + red + "}", "#800000", "#800000",
         "#800000"},
        {"a clip half way",
         R"({"A": {"@is": "Animation Image", "@sprite": "plain", "@color": "#00FF00", "@size": [40, 40],
             "@clips": {"go": {".": {"pos": [[0, 0, 0], [1, 160, 0, "linear"]]}}}}})",
         "#000000", "#000000", "#00FF00"},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.what);
        // The name decides how long a case runs, so one with a clip must keep its first words.
        // After 0.5 of 1 second the clip has moved its square by 160 / 2 = 80; being 40 wide, it
        // covers 60 to 100 and leaves the middle black.
        const Bitmap shown = Show(each.layout, std::string(each.what).starts_with("a clip") ? 0.5 : 0.02);
        EXPECT_EQ(At(shown, -80, 0), each.left);
        EXPECT_EQ(At(shown, 0, 0), each.middle);
        EXPECT_EQ(At(shown, 80, 0), each.right);
    }
}

TEST_F(DrawTest, APictureInGreyHasNoColours) {
    Make(R"({"A": {"@is": "Image", "@sprite": "btn_red", "@size": [200, 200]}})");
    const auto material = std::make_shared<Material>("grey");
    material->shader = "Gray";
    canvas->Find("A")->Get<Image>()->material = material;
    const Bitmap shown = Snapshot::Take();
    const std::string middle = At(shown, 0, 0);
    // Black has three equal parts as well, so without this a picture that was not drawn at all
    // would pass for grey.
    EXPECT_NE(middle, "#000000");
    EXPECT_EQ(middle.substr(1, 2), middle.substr(3, 2));
    EXPECT_EQ(middle.substr(1, 2), middle.substr(5, 2));
}

TEST_F(DrawTest, ABorderKeepsItsWidthWhenItsPictureIsStretched) {
    // The places keep their distance from the left edge while the width changes. At 700 the edge
    // is at -350, so the line is looked for at -339 and the hollow inside at -326; a border
    // stretched along with its picture would have moved away from there. The last place is 3
    // pixels in from the left and 3 below the top edge at 150, where the corner must stay empty.
    for (const int width : {120, 400, 700}) {
        const Bitmap shown =
            Show(fmt::format(R"({{"@is": "Image", "@sprite": "light_frame", "@size": [{}, 300]}})", width));
        EXPECT_EQ(At(shown, -width / 2 + 11, 0), "#FFFFFF") << width;
        EXPECT_EQ(At(shown, -width / 2 + 24, 0), "#000000") << width;
        EXPECT_EQ(At(shown, -width / 2 + 3, 147), "#000000") << width;
    }
}

// Only what has changed is drawn anew.
TEST_F(DrawTest, APictureThatChangesLooksAsIfItWereDrawnWhole) {
    Show(R"({"Ground": {"@is": "Image", "@sprite": "btn_red", "@size": [600, 900]},
             "A": {"@is": "Animation Image", "@sprite": "icon_coin", "@size": [90, 90], "@clips": {"go": {".": {
                 "pos": [[0, -200, 0], [1, 200, 90]], "rotation": [[0, 0], [1, 200]], "scale": [[0, 1], [1, 2]]}}}},
             "B": {"@is": "Animation Text", "@text": "1,234", "@pos": [0, 200], "@clips": {"go": {".": {
                 "alpha": [[0, 1], [0.5, 0], [1, 1]]}}}}})");
    // The clips last 1 second and the rounds look at them from 0.02 to 0.72, so each round finds
    // the coin moved, turned and grown and the text at another alpha.
    for (int i = 0; i < 8; ++i) {
        const Bitmap shown = Snapshot::Take();
        // A new raster and display know nothing of earlier frames and so have to draw everything.
        // Time stands still until Run at the end of the round, which is why both pictures show the
        // same moment and may be compared byte by byte.
        Raster raster(Screen::width, Screen::height);
        Display display(raster);
        Painter painter;
        painter.Draw(Stage(Scene::Root()));
        while (!display.Show(painter)) display.Settle();
        EXPECT_EQ(shown.data, raster.Read().data) << i;
        Run(0.1);
    }
}

// By it the window knows how soon the next frame is due.
TEST_F(DrawTest, AFrameTellsHowFarItHasMovedSinceAnother) {
    Make(R"({"A": {"@is": "Image", "@sprite": "plain", "@color": "#000000", "@size": [100, 100]}})");
    Node& node = *canvas->Find("A");
    auto& image = *node.Get<Image>();
    const auto paint = [] {
        Painter painter;
        painter.Draw(Stage(Scene::Root()));
        return painter;
    };
    // Paints the scene on either side of the change, with no time passing between, so that the
    // result comes from the change alone. The changes stay in place, and each step starts from
    // what the last one left.
    const auto step = [&](const auto& change) {
        const Painter before = paint();
        change();
        return paint().StepSince(before);
    };
    EXPECT_EQ(step([] {}), 0);
    EXPECT_EQ(step([&] { node.transform.anchoredPosition.x += 3; }), 3);
    // Colour is weighed against movement: 8 of its 255 levels count as much as one pixel, so red
    // going from none to full makes 255 / 8 = 31.875.
    EXPECT_EQ(step([&] { image.color.r = 1; }), 255 / 8.0f);
    // Another picture, or one that vanishes, has no distance to measure and counts as infinitely
    // far, even though the new sprite has the same size and place.
    EXPECT_TRUE(std::isinf(
        step([&] { image.sprite = std::make_shared<Sprite>("other", R"({"size": [100, 100], "pixels": "other"})"); })));
    EXPECT_TRUE(std::isinf(step([&] { node.SetActive(false); })));
}

// Else a screen would first be seen in pieces.
TEST_F(DrawTest, AFrameIsReadyOnceThePicturesAreHereThatFillTheScreen) {
    // Without a size or anchors an image fills the screen. Waiting does not help an empty scene,
    // an image over the left half or one that can be seen through, since none of them covers the
    // screen even when loaded.
    const struct {
        const char* layout;
        bool atOnce, inTheEnd;
    } cases[] = {
        {"{}", false, false},
        {R"({"@is": "Image", "@sprite": "plain"})", false, true},
        {R"({"@is": "Image", "@sprite": "plain", "@anchors": [0, 0, 0.5, 1]})", false, false},
        {R"({"@is": "Image", "@sprite": "plain", "@color": "#FFFFFF80"})", false, false},
        {R"({"Ground": {"@is": "Image", "@sprite": "plain"}, "Egg": {"@is": "Image", "@sprite": "egg_attack"}})", false,
         true},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.layout);
        canvas->DestroyChildren();
        Make(each.layout);
        Run(0.02);
        Painter painter;
        painter.Draw(Stage(Scene::Root()));
        // Made anew for each case, so that pictures loaded for one cannot make the next ready at
        // once.
        Raster raster(Screen::width, Screen::height);
        Display display(raster);
        EXPECT_EQ(display.IsReady(painter), each.atOnce);
        display.Settle();
        EXPECT_EQ(display.IsReady(painter), each.inTheEnd);
    }
}

TEST_F(DrawTest, OnlyAScreenThatHasJustComeIsWaitedFor) {
    Raster raster(Screen::width, Screen::height);
    Display display(raster);
    Curtain curtain;
    // Each call lets 0.02 seconds pass and shows the curtain a new frame. The curtain remembers
    // what it has seen, so the order of the calls below matters.
    const auto isHidden = [&] {
        Run(0.02);
        Painter next;
        next.Draw(Stage(Scene::Root()));
        return curtain.Hides(next, display);
    };
    Make(R"({"@is": "Canvas Raycaster Image", "@sprite": "plain"})", "page");
    Run(0.2);
    EXPECT_TRUE(isHidden());
    display.Settle();
    EXPECT_FALSE(isHidden());
    EXPECT_FALSE(curtain.IsUp()) << "the player has had no time to see it";
    Run(0.5);
    EXPECT_TRUE(curtain.IsUp());
    // Has no canvas of its own, unlike the page and the popup, so it counts as a piece of the page
    // and shows at once although its picture has not been waited for.
    Make(R"({"@is": "Image", "@sprite": "btn_red"})", "part");
    EXPECT_FALSE(isHidden()) << "the page is in use";
    Make(R"({"@is": "Canvas Raycaster Image", "@sprite": "btn_green"})", "popup");
    EXPECT_TRUE(isHidden());
    // No Settle comes before this, so it is the time that ends the wait: a picture that never
    // arrives must not keep a screen hidden for good.
    Run(1.5);
    EXPECT_FALSE(isHidden()) << "whatever it still lacks";
}

// A graphics card takes pictures only on the thread that draws.
TEST_F(DrawTest, TexturesAreMadeOnTheThreadsThatTheSurfaceAllows) {
    struct Recorder : Surface {
        explicit Recorder(bool onAnyThread) : onAnyThread(onAnyThread) {}
        std::unique_ptr<Texture> Make(const Bitmap&) override {
            // The surface is built on the thread that later calls Show, so its id tells that
            // thread from the loading ones. The counters are atomic because several of those may
            // make textures at once.
            ++(std::this_thread::get_id() == drawing ? here : elsewhere);
            return std::make_unique<Texture>();
        }
        bool MakesOnAnyThread() const override { return onAnyThread; }
        void Change(Texture&, const Bitmap&, const Pixels::Change&) override {}
        void Begin() override {}
        void Draw(Texture&, const Painter::Batch&, std::span<const Painter::Corner>) override {}
        void Finish() override {}
        const bool onAnyThread;
        const std::thread::id drawing = std::this_thread::get_id();
        std::atomic<int> here = 0, elsewhere = 0;
    };
    Make(R"({"A": {"@is": "Image", "@sprite": "btn_red"}, "B": {"@is": "Image", "@sprite": "icon_coin"}})");
    Painter painter;
    painter.Draw(Stage(Scene::Root()));
    for (const bool onAnyThread : {false, true}) {
        Recorder surface(onAnyThread);
        Display display(surface);
        while (!display.Show(painter)) display.Settle();
        // The scene has two different pictures and each display starts with none, so both rounds
        // make two textures, all on one side.
        EXPECT_EQ(surface.here, onAnyThread ? 0 : 2);
        EXPECT_EQ(surface.elsewhere, onAnyThread ? 2 : 0);
    }
}

TEST_F(DrawTest, AFileThatIsNoPictureIsToldAndHoldsNothingUp) {
    Raster raster(Screen::width, Screen::height);
    Loader loader(raster);
    // Bytes that are no picture, no bytes at all, and a read that throws: each has to end as a
    // fault rather than as a lost answer.
    const Loader::Read reads[] = {[] { return std::string("no picture"); }, [] { return std::string(); },
                                  []() -> std::string { throw std::runtime_error("damaged"); }};
    for (const auto& read : reads) loader.Ask(*Pixels::Of("damaged"), read);
    loader.Wait();
    Loader::Loaded loaded;
    for (size_t i = 0; i < std::size(reads); ++i) {
        // Three requests for the same pixels still give three answers. Wait has to come first, as
        // Take does not wait but returns false when nothing is there, as the check after the loop
        // expects.
        ASSERT_TRUE(loader.Take(loaded));
        EXPECT_FALSE(loaded.texture);
        EXPECT_NE(loaded.fault, "");
    }
    EXPECT_FALSE(loader.Take(loaded));
}

TEST_F(DrawTest, APictureThatIsLostHoldsNothingUp) {
    Show(R"({"Lost": {"@is": "Image", "@size": [100, 100]}})");
    canvas->Find("Lost")->Get<Image>()->sprite =
        std::make_shared<Sprite>("lost", R"({"size": [100, 100], "pixels": "no such file"})");
    EXPECT_EQ(At(Snapshot::Take(), 0, 0), "#000000");
}

}  // namespace
