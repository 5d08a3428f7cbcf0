/*
 * Builds tables from small pieces of JSON to check how rows are ordered and found by key and how a
 * misfit is reported, then loads the real files under assets/tables. Rows supplies the envelope
 * around the rows. WhyNot turns the exception of a failed load into text, where an empty answer
 * means that the table loaded.
 */
#include "data/tables/Table.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <map>
#include <sstream>

#include "data/tables/LoadedTables.h"
#include "data/tables/Tables.h"

namespace VX {
namespace {

std::string Rows(const std::string& rows) { return R"({"_Items": [)" + rows + "]}"; }

std::string WhyNot(const std::string& rows) {
    try {
        CfgMineShop table(Rows(rows));
        return "";
    } catch (const std::exception& failure) {
        return failure.what();
    }
}

TEST(Table, FindsRowsByIdWhateverTheirOrder) {
    // Given as 7, -2, 4, the rows are held as -2, 4, 7, so items()[0] is the one with path a.
    const CfgAudio table(Rows(R"({"_Id": 7, "_Type": 1, "_Path": "c"}, {"_Id": -2, "_Type": 1, "_Path": "a"},
                                 {"_Id": 4, "_Type": 3, "_Path": "b"})"));
    ASSERT_EQ(table.items().size(), 3u);
    EXPECT_EQ(table.items()[0].path(), "a");
    EXPECT_EQ(table.Get(-2)->path(), "a");
    EXPECT_EQ(table.Get(4)->path(), "b");
    EXPECT_EQ(table.Get(7)->path(), "c");
    // One id below the first row, two in the gaps and one above the last.
    for (int missing : {-3, 0, 5, 8}) EXPECT_FALSE(table.Get(missing)) << missing;
    EXPECT_EQ(table.Get(4)->ToString(), "[CfgAudioItem]{id:4, type:3, path:b}");

    EXPECT_FALSE(CfgAudio().Get(4));
    EXPECT_FALSE(CfgAudio(Rows("")).Get(4));
}

TEST(Table, OrdersTextKeysByTheirBytes) {
    // In UTF-8 B is 0x42, b is 0x62 and ä starts with 0xC3, so the order is B, b, ä whatever the
    // locale says.
    const CfgShare table(Rows(R"({"_Id": "ä", "_Status": 1, "_Url": "3"}, {"_Id": "b", "_Status": 1, "_Url": "2"},
                                 {"_Id": "B", "_Status": 1, "_Url": "1"})"));
    EXPECT_EQ(table.Get("B")->url(), "1");
    EXPECT_EQ(table.Get("b")->url(), "2");
    EXPECT_EQ(table.Get("ä")->url(), "3");
    EXPECT_FALSE(table.Get("a"));
}

TEST(Table, SaysWhatDoesNotFit) {
    // The columns that no case tampers with. They close the row, so what is written before them
    // must end in a comma.
    const std::string good = R"("_Name": "", "_ItemId": 3, "_MaterialId": 98)";
    EXPECT_EQ(WhyNot(R"({"_Id": 1, "_MaterialCount": 2, )" + good + "}"), "");
    const std::pair<std::string, std::string> cases[] = {
        {R"({"_Id": 1, )" + good + "}", "CfgMineShop, row 1: _MaterialCount is missing"},
        {R"({"_Id": 1, "_MaterialCount": 2, "_Count": 1, )" + good + "}", "CfgMineShop, row 1: _Count is no column"},
        {R"({"_Id": 1, "_MaterialCount": "2", )" + good + "}",
         "CfgMineShop, row 1: _MaterialCount is \"2\", not a 32-bit integer"},
        {R"({"_Id": 1, "_MaterialCount": 2147483648, )" + good + "}",
         "CfgMineShop, row 1: _MaterialCount is 2147483648, not a 32-bit integer"},
        {R"({"_Id": 1, "_MaterialCount": 2.5, )" + good + "}",
         "CfgMineShop, row 1: _MaterialCount is 2.5, not a 32-bit integer"},
        {R"({"_Id": 1, "_MaterialCount": 2, )" + good + R"(}, {"_Id": 1, "_MaterialCount": 2, )" + good + "}",
         "CfgMineShop, row 1: there are two of it"},
    };
    for (const auto& [rows, why] : cases) EXPECT_EQ(WhyNot(rows), why);
    // Rows still wraps these two, so the first is broken JSON and the second a row that is a
    // number instead of an object.
    EXPECT_TRUE(WhyNot("{").starts_with("CfgMineShop")) << WhyNot("{");
    EXPECT_TRUE(WhyNot("1").starts_with("CfgMineShop")) << WhyNot("1");
}

TEST(Table, EveryFileOfTheGameLoads) {
    // The lambdas capture nothing and so turn into plain function pointers, which lets tables of
    // different types share one map.
    const std::map<std::string, void (*)(const std::string&)> tables{
#define LOAD(Name) {#Name, [](const std::string& json) { Name table(json); }},
        EACH_LOADED_TABLE(LOAD) LOAD(CfgManager) LOAD(CfgMail) LOAD(CfgMiaoSha)};
    // The path is relative, so the tests must be started from the folder that holds assets. A file
    // whose stem is not in the map stops the test before the end iterator is followed.
    for (const auto& file : std::filesystem::directory_iterator("assets/tables")) {
        const auto table = tables.find(file.path().stem());
        ASSERT_NE(table, tables.end()) << file.path() << " is no table";
        std::stringstream json;
        json << std::ifstream(file.path()).rdbuf();
        EXPECT_NO_THROW(table->second(json.str()));
    }
}

}  // namespace
}  // namespace VX
