/*
 * Checks how text is broken into lines, put in order, measured and drawn. The first tests lay out
 * a Paragraph or shape letters directly and take their limits from the widths of other paragraphs.
 * The later ones make a Text node from a layout string and compare what it shows, the size it asks
 * for, or the pixels of a snapshot. Look() lets a little time run before it takes the picture, so
 * that a changed text has been drawn.
 */
#include "engine/widgets/Text.h"

#include <algorithm>
#include <cmath>

#include "engine/draw/Letters.h"
#include "engine/draw/Paragraph.h"
#include "engine/draw/Snapshot.h"
#include "tests/World.h"

using namespace engine;

namespace {

class TextTest : public World {
protected:
    // What is seen: where, and how much of it is of the outline's violet or green.
    struct Seen {
        // Starts inside out, so the first bright pixel sets both corners. If nothing is drawn, min
        // stays above max and the height is negative.
        Rect where{{1e6f, 1e6f}, {-1e6f, -1e6f}};  // from the middle of the screen
        int violet = 0, green = 0;
    };
    static Seen Look() {
        Run(0.02);
        const Bitmap shown = Snapshot::Take();
        Seen seen;
        for (int y = 0; y < shown.height; ++y)
            for (int x = 0; x < shown.width; ++x) {
                const uint8_t* pixel = shown.At(x, y);
                // Dark pixels count as background. The outline's violet passes with 59 + 29 + 94 =
                // 182, so the edge of a letter belongs to the measured rectangle.
                if (pixel[0] + pixel[1] + pixel[2] < 60) continue;
                const Vector2 at{float(x - shown.width / 2), float(shown.height / 2 - y)};
                seen.where = {{std::min(seen.where.min.x, at.x), std::min(seen.where.min.y, at.y)},
                              {std::max(seen.where.max.x, at.x), std::max(seen.where.max.y, at.y)}};
                seen.violet += pixel[0] == 0x3b && pixel[1] == 0x1d && pixel[2] == 0x5e;
                seen.green += pixel[0] == 0 && pixel[1] == 255 && pixel[2] == 0;
            }
        return seen;
    }
};

TEST_F(TextTest, LinesAreBrokenBetweenWordsAndIdeographs) {
    // The limit is given as a text that just fits, so no case has to know the font's widths. A bar
    // stands for a break; the spaces and the newline at a break belong to neither line.
    const struct {
        const char *text, *widest, *lines;
    } cases[] = {
        {"", "", ""},
        {"words go on", "words go", "words go|on"},
        {"words go on", "words go on", "words go on"},
        {"words  go", "words", "words|go"},
        {"one\n\nthree", "three", "one||three"},
        {"a words\u00A0go", "words\u00A0go", "a|words\u00A0go"},
        {"to unbreakable", "unbreak", "to|unbreak|able"},
        {"un-break-able", "un-break-a", "un-break-|able"},
        {"金币金币金", "金币", "金币|金币|金"},
        {"你好，世界。", "你好", "你|好，|世|界。"},
        {"金币（好的）", "金币金", "金币|（好|的）"},
        {"Anna赢得coin", "Anna", "Anna|赢得|coin"},
        {"金币60分钟", "金币60", "金币|60分钟"},
        {"ab", "", "a|b"},
    };
    for (auto& [text, widest, wanted] : cases) {
        const Paragraph paragraph(text, false, 20), expected(wanted, false, 20);
        std::u32string lines;
        for (auto& line : paragraph.Lines(Paragraph(widest, false, 20).Lines(INFINITY)[0].width)) {
            // An empty line adds a bar and no characters: the lines of "one\n\nthree" begin at 0,
            // 4 and 5, which gives one||three.
            if (line.first > 0) lines += '|';
            for (size_t i = line.first; i < line.end; ++i) lines += paragraph.Characters()[i].code;
        }
        EXPECT_TRUE(std::ranges::equal(lines, expected.Characters(), {}, {}, &Paragraph::Character::code))
            << text << " in " << widest;
    }
}

TEST_F(TextTest, NoWordIsLeftAloneInTheLastLine) {
    const struct {
        const char *text, *widest;
        // An end is the index after a line's last character. In the first case, filling the lines
        // greedily would leave "team" alone; instead "earn it to" ends at 10 and "join a team"
        // runs from 11 to 22.
        std::vector<size_t> ends;  // of the lines, in characters
    } cases[] = {
        {"earn it to join a team", "earn it to join a", {10, 22}},
        {"one\ntwo", "one two", {3, 7}},
        {"金币金币金", "金币金币", {3, 5}},
        {"all in one", "all in one", {10}},
        {"unbreakable", "unbreak", {7, 11}},
    };
    for (auto& [text, widest, wanted] : cases) {
        std::vector<size_t> ends;
        const float most = Paragraph(widest, false, 20).Lines(INFINITY)[0].width;
        for (auto& line : Paragraph(text, false, 20).EvenLines(most)) ends.push_back(line.end);
        EXPECT_EQ(ends, wanted) << text;
    }
}

TEST_F(TextTest, LettersStandAsTheirScriptsAsk) {
    const struct {
        const char *text, *seen;  // from left to right, of each letter its first character
    } cases[] = {
        {"Ann אבג won 5", "Ann גבא won 5"},
        {"אב 12 (ג)", ")ג( 12 בא"},
        {"12:30 你好", "12:30 你好"},
        {"🇩🇪🇫🇷 👍🏽 👨‍👩‍👧!", "🇩🇫 👍 👨!"},
        {"1️⃣e\u0301", "1e"},
        {"2 ❤️🏰", "2 ❤🏰"},
        {"ไทย नमन", "ไทย नमन"},
        {"Ann\u202E: 5", "Ann: 5"},  // a name may hold marks that turn what follows
        {"\u2067Ann\u200F: 5", "Ann: 5"},
    };
    for (auto& [text, wanted] : cases) {
        const Paragraph paragraph(text, false, 20), expected(wanted, false, 20);
        std::u32string seen, codes;
        const auto lines = paragraph.Lines(INFINITY);
        for (const size_t i : lines[0].order)
            if (const auto& character = paragraph.Characters()[i]; character.glyphs > 0) {
                seen += character.code;
                EXPECT_NE(paragraph.GlyphsOf(character)[0].shape, 0) << text;  // the box of what no font has
            }
        // Takes the characters as they are stored, not as they would be laid out: wanted is
        // already in screen order, and a layout would turn its Hebrew round again.
        for (const auto& character : expected.Characters()) codes += character.code;
        EXPECT_TRUE(seen == codes) << text;
    }
    const auto width = [](const char* text) { return Paragraph(text, false, 20).Lines(INFINITY)[0].width; };
    EXPECT_LT(width("AV"), width("A") + width("V"));
    EXPECT_LT(width("\u05D0\u0628\u0628"), width("\u05D0") + width("\u0628") * 2 - 0.1f);  // Arabic letters join
}

TEST_F(TextTest, ChineseLettersHaveTheShapesOfTheReadersLanguage) {
    const auto shape = [](const char* language) {
        Letters::language = language;
        std::vector<Glyph> glyphs;
        Letters::Shape(U"次", 0, 1, false, glyphs);
        return glyphs.at(0).shape;
    };
    EXPECT_NE(shape("zh"), shape("zh-Hant"));
    EXPECT_EQ(shape("zh"), shape("de"));
    // The language is shared, so left set it could change the shapes in a later test.
    Letters::language.clear();
}

TEST_F(TextTest, IsAsLargeAsItsLetters) {
    Text& text = *Make(R"({"@is": "Text", "@richText": true, "@fontSize": 20, "@size": [100, 50]})").Get<Text>();
    // The widths of a and b as parts of the font size: 1.037 * 20 = 20.74. An ideograph is as wide
    // as the font size.
    const float ab = (0.517f + 0.520f) * 20, ideograph = 20;
    // The width is asked for as if there were endless room, the height for the rectangle's width
    // of 100. Six ideographs want 120 across, but five fit in a line, so the height is 2 * 24 =
    // 48. One line of size 40 is 48 high as well, since a line is 1.2 times its largest letters.
    const struct {
        const char* text;
        float width, height;
    } cases[] = {
        {"", 0, 24},
        {"ab", ab, 24},
        {"ab金", ab + ideograph, 24},
        {"<color=#FF0000FF>a<b>b</b></color></i>", ab, 24},
        {"<size=40>ab</size>ab", ab * 3, 48},
        {"ab\nab", ab, 48},
        {"金金金金金金", ideograph * 6, 48},
        {"a\u200Db", ab, 24},
    };
    for (auto& [shown, width, height] : cases) {
        text.text = shown;
        EXPECT_NEAR(text.PreferredWidth(), width, 0.01) << shown;
        EXPECT_NEAR(text.PreferredHeight(), height, 0.01) << shown;
    }
    text.text = "ab\u00A0<3 <x>";
    EXPECT_EQ(text.Shown(), "ab <3 <x>");
    text.text = "many words in a rectangle without a width";
    // No width counts as no limit; otherwise the words would stand in a tall column.
    text.node.transform.SetSize({0, 0});
    EXPECT_FLOAT_EQ(text.PreferredHeight(), 24);
    text.node.transform.SetSize({text.PreferredWidth(), 24});
    EXPECT_FLOAT_EQ(text.PreferredHeight(), 24);
}

TEST_F(TextTest, WordsOfPlayersAreOnlyWords) {
    Text& text = *Make(R"({"@is": "Text", "@fontSize": 20, "@size": [900, 50]})").Get<Text>();
    for (const std::string name : {"<size=120><color=red>Ann", "<<b>size=120>Ann", "</b>I <3 you<", "<<", "<b"}) {
        // The plain text gives the width to match. The escaped name must then come out the same
        // between colour tags, so nothing in it may open or close a tag.
        text.richText = false;
        text.text = name;
        EXPECT_EQ(text.Shown(), name);
        EXPECT_FLOAT_EQ(text.PreferredHeight(), 24) << name;
        const float width = text.PreferredWidth();
        text.richText = true;
        text.text = "<color=#7D5C41>" + Paragraph::Escaped(name) + "</color>";
        EXPECT_EQ(text.Shown(), name);
        EXPECT_FLOAT_EQ(text.PreferredWidth(), width) << name;
    }
    text.text = "\x1B[2JAnn\u202E";  // a terminal would do that
    EXPECT_EQ(text.Shown(), "[2JAnn");
    std::string letter = "e";
    // The letter grows to 16 characters. Twice that is 32, of which 8 are kept, so a pile of
    // accents is cut.
    for (int accents = 0; accents < 15; ++accents) letter += "\u0301";
    EXPECT_EQ(Paragraph(letter + letter, false, 20).Characters().size(), 8);
}

TEST_F(TextTest, StandsWhereItIsAligned) {
    Text& text = *Make(R"({"@is": "Text", "@size": [400, 200], "@align": "left", "@valign": "top", "@text": "HHH"})")
                      .Get<Text>();
    const Rect top = Look().where;
    EXPECT_NEAR(top.min.x, -200, 4);
    EXPECT_NEAR(top.max.y, 100, 8);
    text.align = {1, 0};
    const Rect bottom = Look().where;
    EXPECT_NEAR(bottom.max.x, 200, 4);
    EXPECT_NEAR(bottom.min.y, -100, 8);
    text.align = {0.5f, 0.5f};
    const Rect middle = Look().where;
    EXPECT_NEAR(middle.Center().x, 0, 1);
    EXPECT_NEAR(middle.Center().y, 0, 1.5);
}

TEST_F(TextTest, ShrinksToFit) {
    Text& text = *Make(R"({"@is": "Text", "@fontSize": 60, "@minFontSize": 10, "@size": [120, 40]})").Get<Text>();
    for (const char* shown : {"1,234,567,890", "some words in two lines"}) {
        text.text = shown;
        const Vector2 size = Look().where.Size();
        EXPECT_LE(size.x, 126) << shown;
        EXPECT_LE(size.y, 44) << shown;
        // Together with the upper limit this shows that the letters shrank, but not much further
        // than they had to.
        EXPECT_GT(size.x, 90) << shown;
    }
    text.text = "WWWWWWWWWWWWWW";  // has no room in a line even in the smallest letters, which would be half as high
    EXPECT_GT(Look().where.Size().y, 28);
}

TEST_F(TextTest, WhatHasNoRoomInTheSmallestLettersEndsEarlyButNumbersStayWhole) {
    // Three ideographs of 20 fill the width of 60. Two lines of 24 make 48, slightly more than the
    // height, and both are still expected.
    Text& text = *Make(R"({"@is": "Text", "@minFontSize": 20, "@size": [60, 46]})").Get<Text>();
    const struct {
        const char *shown, *same;  // as another text, which fits
    } cases[] = {
        {"so it goes on and on", "so it\ngoes…"},
        {"one\ntwo\n\n", "one\ntwo…"},
        {"金金金金金金金", "金金金\n金金…"},
        {"👍🏽👍🏽👍🏽👍🏽👍🏽👍🏽👍🏽", "👍🏽👍🏽👍🏽👍🏽👍🏽…"},
    };
    for (const auto& [shown, same] : cases) {
        text.text = shown;
        const Bitmap seen = (Run(0.02), Snapshot::Take());
        EXPECT_EQ(text.Shown(), shown);
        text.text = same;
        const Bitmap expected = (Run(0.02), Snapshot::Take());
        EXPECT_TRUE(std::ranges::equal(seen.data, expected.data)) << shown;
    }
    // The 18 characters have about 60 / 18 = 3.3 units each, so the number shrinks far below a
    // minFontSize of 20 instead of losing digits.
    for (const int least : {0, 20}) {
        text.minFontSize = least;
        text.text = "+9,999,999,999,999";
        const Vector2 size = Look().where.Size();
        EXPECT_LE(size.x, 64);
        EXPECT_LE(size.y, 10) << "one line";
    }
}

TEST_F(TextTest, LightLettersHaveADarkEdge) {
    const struct {
        const char* layout;
        bool violet, green;
    } cases[] = {
        {R"({"@is": "Text", "@text": "Spin"})", true, false},
        {R"({"@is": "Text", "@text": "Spin", "@color": "#A97143"})", false, false},
        {R"({"@is": "Text", "@richText": true, "@text": "<color=#A97143>Spin</color>"})", false, false},
        {R"({"@is": "Text", "@text": "Spin", "@outline": "none"})", false, false},
        {R"({"@is": "Text", "@text": "Spin", "@outline": "#00FF00"})", false, true},
        {R"({"@is": "Text Outline", "@text": "Spin", "@outline": "#00FF00"})", false, true},
        {R"({"@is": "Text Outline", "@text": "Spin"})", false, false},
        {R"({"@is": "Text", "@text": "\uFFFF"})", true, false},                    // no font has it: a box
        {R"({"@is": "Text", "@text": "😀", "@color": "#00FF00"})", false, false},  // it has its own colours
    };
    for (auto& [layout, violet, green] : cases) {
        std::string large = layout;
        large.insert(1, R"("@fontSize": 60, )");
        Node& node = Make(large.c_str());
        const Seen seen = Look();
        // Without this, a case that expects neither colour would pass on an empty screen.
        EXPECT_GT(seen.where.Size().y, 20) << layout;
        EXPECT_EQ(seen.violet > 50, violet) << layout;
        EXPECT_EQ(seen.green > 50, green) << layout;
        // Look() sees the whole screen, so a text left standing would be counted in the next case.
        node.Destroy();
    }
}

}  // namespace
