/*
 * Feeds short texts to the readers of tab-separated tables and of key=value lines, and compares
 * what comes out or what the failure says. The first line of a table names its columns, special
 * lines such as type and default may follow, and the remaining lines become rows found by their
 * first cell. Cells are converted only when a typed getter asks for them, so a malformed cell
 * passes the parsing and fails at the read.
 */
#include "core/DataTable.h"

#include <gtest/gtest.h>

#include "core/KVReader.h"

using namespace VX;

namespace {

// Gives the text of the exception, or an empty one if nothing was thrown, so a missing failure
// shows up as a failed comparison. What doesn't derive from std::exception passes through.
std::string FailureOf(const std::function<void()>& run) {
    try {
        run();
    } catch (const std::exception& failure) {
        return failure.what();
    }
    return "";
}

TEST(DataTableTest, ReadsHeaderSpecialLinesAndRows) {
    for (const std::string end : {"\r\n", "\n", "\r"}) {
        // The blank line before default must be skipped, and the cell beyond, which has no column,
        // must do no harm.
        const auto table = DataTable::Analysis(
            "Name\tPath\tSizes\tKind" + end + "type\tString&Texture\tIntArray[;,]\tEnum|Colours" + end + end +
            "default\tnone.png\t1;2" + end + "icon_a\tUI/icon_a.png\t3;4,5\tRed\tbeyond" + end + "b\t\t\t" + end +
            "note\t\"a\tb\"\t\t" + end);
        // Here note is an ordinary key, since it comes after the first row; directly below the
        // header it would be a special line, as in the last case of the next test.
        EXPECT_EQ(table->TableIDs, (std::vector<std::string>{"icon_a", "b", "note"}));
        const SingleData& icon = *table->Find("icon_a");
        EXPECT_EQ(icon.GetString("Path"), "UI/icon_a.png");
        // Both characters in the brackets of the type split the cell, so 3;4,5 gives three
        // numbers.
        EXPECT_EQ(icon.GetArray<int>("Sizes"), (std::vector{3, 4, 5}));
        // Row b leaves its cells empty and gets those of the default line.
        EXPECT_EQ(table->Find("b")->GetString("Path"), "none.png");
        EXPECT_EQ(table->Find("b")->GetArray<int>("Sizes"), (std::vector{1, 2}));
        // A tab between quotes doesn't end the cell, and the quotes stay part of the text.
        EXPECT_EQ(table->Find("note")->GetString("Path"), "\"a\tb\"");
        // What follows & in a type is kept as the kind of asset, and what follows | as the name of
        // the enum.
        EXPECT_EQ(table->m_fieldAssetTypes.at("Path"), DataFieldAssetType::Texture);
        EXPECT_EQ(table->m_tableEnumTypes.at("Kind"), "Colours");
        EXPECT_FALSE(table->Find("Icon_a"));
    }
    EXPECT_TRUE(DataTable::Analysis("")->TableKeys.empty());
}

TEST(DataTableTest, TellsWhereATextIsWrong) {
    // In order: a row with too few cells, a key used twice, a row without a key, a type that is
    // refused and a column name used twice. Each message has to name the stage that failed and
    // contain the given place. Lines count from 0 at the header, so the third line is 2.
    const struct {
        const char *text, *stage, *place;
    } cases[] = {
        {"Name\tPath\r\na\tx\r\nb", "解析正文", "行:2 列：1 key:->b<- PropertyName：->Name<-"},
        {"Name\tPath\r\na\tx\r\na\ty", "解析正文", "行:2"},
        {"Name\tPath\r\n\tx", "解析正文", "Add SingleData fail! The dataTable dont have MainKey!"},
        {"Name\tPath\r\ntype\tint", "解析类型", "AnalysisFieldType Exception: "},
        {"Name\tA\tA\r\nnote\tx\ty", "解析注释", "列：2"},
    };
    for (auto& each : cases) {
        const std::string failure = FailureOf([&] { DataTable::Analysis(each.text); });
        EXPECT_TRUE(failure.starts_with(std::string("DataTable Analysis Error: 错误位置：") + each.stage)) << failure;
        EXPECT_NE(failure.find(each.place), std::string::npos) << failure;
    }
}

TEST(DataTableTest, CellsReadAsTheirKindOrSayWhyNot) {
    // Row b holds the bad cells: 12x is no number, yes no bool, 1 lacks its second coordinate and
    // 1,2 is too short for a colour.
    const auto table = DataTable::Analysis(
        "Name\tInt\tInts\tFloats\tBool\tPlace\tPlaces\tColor\tNothing\n"
        "a\t-12\t1|2\t0.5|2\ttRUE\t1,2.5\t1,2,3|4,5,6\t0,0.5,1,1\tNulL\nb\t12x\t\t\tyes\t1\t\t1,2\tNone\n");
    const SingleData &a = *table->Find("a"), &b = *table->Find("b");
    EXPECT_EQ(a.GetInt("Int"), -12);
    EXPECT_EQ(a.GetIntArray("Ints"), (std::vector{1, 2}));
    EXPECT_EQ(a.GetFloatArray("Floats"), (std::vector{0.5f, 2.0f}));
    EXPECT_TRUE(a.GetBool("Bool"));
    EXPECT_EQ(a.GetVector2("Place"), (engine::Vector2{1, 2.5f}));
    EXPECT_EQ(a.GetVector3Array("Places"), (std::vector<engine::Vector3>{{1, 2, 3}, {4, 5, 6}}));
    EXPECT_EQ(a.GetColor("Color"), (engine::Color{0, 0.5f, 1, 1}));
    EXPECT_FALSE(a.GetString("Nothing"));
    // The two differ in strictness: a cell reads as nothing in this mixed spelling too, while
    // StringFilter drops NULL but lets NulL through.
    EXPECT_EQ(SingleData::StringFilter("NulL"), "NulL");
    EXPECT_FALSE(SingleData::StringFilter("NULL"));
    EXPECT_TRUE(b.GetStringArray("Nothing").empty());

    // The table's name is empty because Analysis was given only a text. The cause follows on a
    // line of its own.
    EXPECT_EQ(FailureOf([&] { b.GetInt("Int"); }),
              "SingleData GetInt Error TableName is :-><- key : ->Int<-  singleDataName : ->b<- content: ->12x<- \n"
              "not a number: 12x");
    // The cell is empty and the table has no default line, so the read fails instead of giving an
    // empty text.
    EXPECT_EQ(FailureOf([&] { b.GetString("Ints"); }),
              "SingleData GetString Error TableName is :-><- key->Ints<-  singleDataName : ->b<- \n"
              "Don't Exist Value or DefaultValue by ->Ints<- TableName is : -><- singleDataName : ->b<-");
    EXPECT_NE(FailureOf([&] { b.GetColor("Color"); }).find("ParseColor: Don't convert value to Color value:1,2\n"),
              std::string::npos);
    EXPECT_THROW(b.GetBool("Bool"), std::runtime_error);
    EXPECT_THROW(b.GetVector2("Place"), std::runtime_error);
}

TEST(DataTableTest, KeyValueTextEndsAtTheFirstEmptyLine) {
    // Spaces around keys and values are trimmed, and the lines without a key or without = do no
    // harm. Only the first = splits, so e holds x = y. The entry b lies behind the empty line and
    // gives the fallback 7; d gives it too when read as an int, since 1.5 is not whole.
    const KVReader reader(" a = 1 \r\n=2\r\nc\r\nd = 1.5\r\ne = x = y\r\n\r\nb = 2");
    EXPECT_EQ(reader.GetIntValue("a", 7), 1);
    EXPECT_EQ(reader.GetIntValue("b", 7), 7);
    EXPECT_EQ(reader.GetIntValue("d", 7), 7);
    EXPECT_EQ(reader.GetFloatValue("d", 7), 1.5f);
    EXPECT_EQ(reader.GetStringValue("e", ""), "x = y");
    // A repeated key is refused rather than letting one of the two values win.
    EXPECT_THROW(KVReader("a=1\na=2"), std::invalid_argument);
}

}  // namespace
