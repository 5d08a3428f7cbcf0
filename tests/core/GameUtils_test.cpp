/*
 * Checks the helpers for numbers, times, labels, delayed calls, random choice, forbidden words and
 * effects against fixed results. The fixture replaces the lookup of translated texts by one that
 * returns the key and its first argument, so a test sees which key and number were picked. Labels
 * and effects are built by Make from short descriptions, and Run lets the time pass that delays
 * need.
 */
#include "core/GameUtils.h"

#include "core/CMUtils.h"
#include "core/ForbiddentWordLibrary.h"
#include "core/Tool.h"
#include "engine/motion/Particles.h"
#include "tests/World.h"

using VX::CMUtils, VX::ForbiddentWordLibrary, VX::GameUtils, VX::Tool;

class GameUtilsTest : public World {
protected:
    GameUtilsTest() {
        GameUtils::getText = [](std::string_view key, const std::vector<std::string>& arguments) {
            return std::string(key) + (arguments.empty() ? "" : " " + arguments[0]);
        };
    }
};

TEST_F(GameUtilsTest, NumbersReadShort) {
    // Round amounts lose their decimal, others are rounded to one, so 1250 gives 1.3K and 1999
    // gives 2.0K. The unit is picked before the rounding, which is why 999999 stays with K and
    // reads 1,000.0K. Negative amounts are only grouped, never shortened.
    const std::pair<int64_t, const char*> cases[] = {
        {999, "999"},         {1000, "1K"},         {1234, "1.2K"},          {1250, "1.3K"},
        {1999, "2.0K"},       {999999, "1,000.0K"}, {1000000, "1M"},         {1234567, "1.2M"},
        {2500000000, "2.5B"}, {-5, "-5"},           {-1234567, "-1,234,567"}};
    for (const auto& [amount, text] : cases) EXPECT_EQ(GameUtils::GetFormatAmountString(amount), text);
    EXPECT_EQ(GameUtils::ConvertNumberToString(1234567), "1,234,567");
    EXPECT_EQ(GameUtils::intToRoman(3994), "MMMCMXCIV");
    // There is no numeral for 0, which gives an empty text, and 4000 is past the range and comes
    // back in digits.
    EXPECT_EQ(GameUtils::intToRoman(0) + GameUtils::intToRoman(4000), "4000");
    EXPECT_EQ(GameUtils::NicefyString("hELLO"), "Hello");
}

TEST_F(GameUtilsTest, TimesReadByTheirLength) {
    using namespace std::chrono_literals;
    constexpr int64_t kMinute = 60'000, kDay = 1440 * kMinute;
    // 3,725,999 ms are 3725 whole seconds, or 1 h 2 min 5 s; the remaining 999 ms are cut, not
    // rounded.
    EXPECT_EQ(GameUtils::GetTimerString(3'725'999, true), "01:02:05");
    // Without the hours they are dropped and not turned into minutes, or this would read 62:05.
    EXPECT_EQ(GameUtils::GetTimerString(3'725'999, false), "02:05");
    EXPECT_EQ(GameUtils::GetTimerString(-1, true), "00:00:00");
    // Hours run on past 24, as there is no place for days.
    EXPECT_EQ(GameUtils::GetTimerString(24h + 2h + 3min + 4s, true), "26:03:04");
    EXPECT_EQ(GameUtils::GetNewsTimeString(kMinute / 2), "xinwen_shijian_ganggang");
    // One minute short of two hours still counts as 1.
    EXPECT_EQ(GameUtils::GetNewsTimeString(119 * kMinute), "xinwen_shijian_xiaoshi 1");
    // The days of news stop at 7, however old it is.
    EXPECT_EQ(GameUtils::GetNewsTimeString(10 * kDay), "xinwen_shijian_tian 7");
    // Less than a minute counts as one, so nobody is shown as away for 0 minutes.
    EXPECT_EQ(GameUtils::GetOfflineTimerString(kMinute / 3), "offline_minute_text 1");
    EXPECT_EQ(GameUtils::GetOfflineTimerString(2 * kDay), "offline_day_text 2");
    EXPECT_EQ(GameUtils::DateTimeFromUnixMillisecondsTime(1.7e12),
              std::chrono::local_days(2023y / 11 / 14) + 22h + 13min + 20s);
}

TEST_F(GameUtilsTest, NamesAreCutToTheirRoomAtWholeCharacters) {
    auto& screen = Make(R"({"@size": [100, 100], "Label": {"@is": "Text", "@fontSize": 20}})");
    auto& label = *screen.Find("Label")->Get<engine::Text>();
    label.text = "Zoë Müller";
    GameUtils::FitNameInCanvas(label, 55, true);
    // A letter is 10 wide at this font size, so 55 holds five, the space included. The ë takes two
    // bytes in UTF-8, so counting bytes would cut too early or inside a letter.
    EXPECT_EQ(label.text, "Zoë M");
    EXPECT_FLOAT_EQ(label.node.transform.Size().x, label.PreferredWidth());
    label.text = "אבגד";
    GameUtils::FitNameInCanvas(label, 25);
    // Hebrew loses its first letters instead of its last: 25 holds two of the four, and the last
    // two stay.
    EXPECT_EQ(label.text, "גד");
    GameUtils::FitNameInCanvas(label, -1);
    EXPECT_EQ(label.text, "");
}

TEST_F(GameUtilsTest, ALongNameInAMessageIsCutUntilTheLabelIsLowEnough) {
    auto& box = Make(R"({"@size": [100, 130], "Label": {"@is": "Text", "@fontSize": 20}})");  // 3 lines of 10 letters
    auto& label = *box.Find("Label")->Get<engine::Text>();
    GameUtils::FitMessageWithNameIntoText(label, "{0} hit {0}", "ThorfinnSkullsplitter", "{0}");
    // Ten letters fill a line, so the text takes three: name, hit, name. One letter more would
    // break the name over two lines and make the text too high. Both places of {0} get the same
    // cut name.
    EXPECT_EQ(label.text, "ThorfinnSk hit ThorfinnSk");
}

TEST_F(GameUtilsTest, ADelayedCallCanBeStopped) {
    int calls = 0;
    const auto call = [&] { return GameUtils::ActivateDelayedMethod({engine::Process(), [&] { ++calls; }}, 0.5f); };
    call();
    call().Stop();
    EXPECT_FALSE(GameUtils::ActivateDelayedMethod(nullptr, 0.5f).Running());
    Run(0.4);
    EXPECT_EQ(calls, 0);
    Run(0.2);
    // Two calls were started and one was stopped; 0.4 + 0.2 seconds are past the delay of 0.5, so
    // one has run.
    EXPECT_EQ(calls, 1);
}

TEST_F(GameUtilsTest, AWeightedChoiceNeverTakesWhatHasNoWeight) {
    // The choice is random, so a single draw could be right by chance.
    for (int i = 0; i < 100; ++i) EXPECT_EQ(CMUtils::GetWeightedRandomSelection({0, 5, 0}), 1);
    // When no entry has a weight, the first index is the answer.
    EXPECT_EQ(CMUtils::GetWeightedRandomSelection({0, 0}), 0);
}

TEST_F(GameUtilsTest, ForbiddenWordsAreFoundAtTheirLongest) {
    auto& library = ForbiddentWordLibrary::Instance();
    library.Init("ab、abcd、坏");
    // At the first ab the search goes on to the longer abcd and continues behind it. The abc at
    // the end lacks its d, so only ab is found there.
    EXPECT_EQ(library.GetAllForbiddenWords("xxabcd坏abc"), (std::vector<std::string>{"abcd", "坏", "ab"}));
}

TEST_F(GameUtilsTest, EffectsLieAboveTheirScreen) {
    auto& effect =
        Make(R"({"@is": "ParticleSystem", "@sortingOrder": 2, "Front": {"@is": "Canvas", "@sortingOrder": 5}})");
    Tool::FixEffectDepth(effect, 100);
    EXPECT_FALSE(effect.Active());
    // The given depth is added to the order the part already has: 100 + 5.
    EXPECT_EQ(effect.Find("Front")->Get<engine::Canvas>()->sortingOrder, 105);
    Tool::PlayEffect(effect);
    EXPECT_TRUE(effect.Get<engine::ParticleSystem>()->Playing());
    // A missing third part reads as 0.
    EXPECT_EQ(Tool::Str2Vector3("1.5|-2", '|'), engine::Vector3(1.5f, -2, 0));
}
