/*
 * Checks the loading of the game's tables, their replacement by a bundle from the server and the
 * getters that read from them. The fixture loads the tables before each test and collects warnings
 * and errors in a string. Tables are held through shared static pointers, so tests either put
 * single tables into the asset cache for the next load or set a pointer directly. Two rules recur:
 * a failing load or bundle leaves the tables as they were, and a getter answers bad or missing
 * data with a substitute.
 */
#include "data/CfgData.h"

#include <gtest/gtest.h>

#include "data/CfgDataEx.h"
#include "data/Global.h"
#include "data/LanguageData.h"
#include "data/tables/CardTables.h"
#include "data/tables/GlobalTables.h"
#include "data/tables/PresentationTables.h"
#include "data/tables/ShopTables.h"
#include "data/tables/TextTables.h"
#include "engine/base/Time.h"
#include "engine/program/Log.h"
#include "tests/LoadTables.h"
#include "tests/WrittenText.h"

namespace VX {
namespace {

using engine::Log;

// Wraps rows, separated by commas, in the JSON object that the table classes read.
std::string Rows(const std::string& rows) { return R"({"_Items": [)" + rows + "]}"; }

class CfgDataTest : public testing::Test {
protected:
    void SetUp() override {
        Log::sink = [this](auto level, const std::string& text) {
            if (level >= Log::kWarning) errors += text + "\n";
        };
        // The sink is set first, so that the reason of a failing load can be shown here.
        ASSERT_TRUE(LoadTables()) << errors;
    }
    void TearDown() override {
        // Tables put in by Replace must not reach the load of the next test.
        ResourceManager::ClearCaches();
        Log::sink = nullptr;
    }
    // Has the next load find this in place of the game's own table.
    void Replace(const std::string& table, const AssetPtr& asset) {
        const auto path = ResourcesConfigManager::GetLoadPath(ResourceManager::LoadType(), table);
        // The key must be the very path that the loader works out for the table, or the load would
        // pass this record by. A record already there is overwritten.
        ResourceManager::GetLoadAssetsController()->GetLoadAssets()[path] = std::make_shared<AssetsData>(path, asset);
    }
    void Replace(const std::string& table, const std::string& json) {
        Replace(table, std::make_shared<engine::DataAsset>(table, json));
    }

    std::string errors;
};

TEST_F(CfgDataTest, LoadsTheTablesOfTheGame) {
    EXPECT_EQ(errors, "");
    EXPECT_TRUE(CfgData::IsInit);
    EXPECT_FALSE(CfgData::CfgRobot->items().empty());
    EXPECT_EQ(CfgDataEx::buildingOrderList, (std::vector{1, 2, 3, 4, 5}));
    EXPECT_EQ(CfgDataEx::barSymbols.size(), 12u);
    EXPECT_EQ(CfgData::GetConfigVIPId(), 1601);
}

TEST_F(CfgDataTest, OneTableThatIsNoneFailsTheLoadAndChangesNothing) {
    // The pointer is kept, not a copy of the rows. Finding the same pointer later shows that no
    // table was exchanged, not even one that was read without trouble.
    const auto items = CfgData::CfgItem;
    // The first asset has the right name but is of the wrong kind, and the second is of the right
    // kind but holds broken JSON.
    const std::pair<std::string, AssetPtr> cases[] = {
        {"CfgShop didn't load", std::make_shared<engine::Sprite>("CfgShop", R"({"size": [1, 1]})")},
        {"CfgShop: ", std::make_shared<engine::DataAsset>("CfgShop", "{")},
    };
    for (const auto& [error, asset] : cases) {
        errors.clear();
        Replace("CfgShop", asset);
        EXPECT_FALSE(LoadTables());
        EXPECT_NE(errors.find(error), std::string::npos) << errors;
        EXPECT_EQ(CfgData::CfgItem, items);
    }
    // The broken CfgShop is still in the cache and would make the next load fail for the wrong
    // reason.
    ResourceManager::ClearCaches();
    // The separator at the end of "1|2|" leaves an empty last piece, which the load refuses; "1|2"
    // is a proper list.
    Replace("CfgGlobalParam", Rows(R"({"_Id": 25, "_DataType": 2, "_Param": "1|2|"},
                                      {"_Id": 26, "_DataType": 2, "_Param": "1|2"})"));
    EXPECT_FALSE(LoadTables());
    EXPECT_NE(errors.find("global parameter 25 is no list of integers: 1|2|"), std::string::npos) << errors;
    EXPECT_EQ(CfgData::CfgItem, items);
}

TEST_F(CfgDataTest, ARestartDropsALoadOnItsWay) {
    std::string calls;
    // With a full cache the first load might be over before the second begins, and there would be
    // nothing to drop.
    ResourceManager::ClearCaches();
    CfgData::Init({engine::Process(), [&](bool) { calls += "old "; }});
    CfgData::Init({engine::Process(), [&](bool) { calls += "new "; }});
    // The load needs frames to finish, and a late answer of the dropped one would show up in these
    // as well.
    for (int i = 0; i < 5; ++i) engine::Frame::Run(0.01);
    EXPECT_EQ(calls, "new ");
}

TEST_F(CfgDataTest, ABundleReplacesTheTablesThatItMarks) {
    const std::string mail = R"("_Title": "", "_Info": "")", param = R"("_DataType": 1, "_Param")";
    const CfgShareItem& shown = CfgData::CfgShare->Row("fb_raid");
    // The first part of a bundle, CfgManager, marks the tables to take over; the others follow
    // under their names.
    const auto bundle = [](const std::string& marks, const std::string& share) {
        return R"({"CfgManager": )" + Rows(marks) + R"(, "CfgHelp": )" + Rows("") + R"(, "CfgShare": )" + Rows(share) +
               "}";
    };
    const std::string row = R"({"_Id": "fb_raid", "_Status": 0, "_Url": "new"})";
    // CfgHelp is in the bundle, without rows, but marked 0 and so left alone. CfgShare is marked 1
    // and replaced. CfgItem is marked 1 but isn't in the bundle, so the present table stays.
    const std::string marks =
        R"({"_Id": "CfgHelp", "_Value": 0}, {"_Id": "CfgShare", "_Value": 1}, {"_Id": "CfgItem", "_Value": 1})";

    CfgData::InitServerGameConfig(bundle(marks, row));
    EXPECT_EQ(errors, "");
    EXPECT_EQ(CfgData::CfgShare->Row("fb_raid").url(), "new");
    EXPECT_EQ(shown.url(), "https://share.example/raid") << "what a screen shows stays readable";
    EXPECT_FALSE(CfgData::CfgHelp->items().empty());
    EXPECT_FALSE(CfgData::CfgItem->items().empty());

    // CfgHelp is read before CfgShare fails, and must stay all the same.
    CfgData::InitServerGameConfig(bundle(R"({"_Id": "CfgHelp", "_Value": 1}, {"_Id": "CfgShare", "_Value": 1})", "1"));
    EXPECT_NE(errors, "");
    EXPECT_FALSE(CfgData::CfgHelp->items().empty());
    // An empty text, the wrong kind of JSON, bytes that are no JSON and a row of the wrong form
    // each have to leave a message and not an exception.
    for (const char* none : {"", "[]", "\x01\x02", R"({"CfgManager": {"_Items": [{"_Id": [[1]]}]}})"}) {
        errors.clear();
        CfgData::InitServerGameConfig(none);
        EXPECT_NE(errors, "") << none;
    }
    errors.clear();
    // A bundle that marks nothing is valid, changes nothing and logs nothing.
    CfgData::InitServerGameConfig("{}");
    EXPECT_EQ(errors, "");

    // Loading anew takes the game's own table again in place of the one from the bundle.
    EXPECT_TRUE(LoadTables());
    EXPECT_EQ(CfgData::CfgShare->Row("fb_raid").url(), "https://share.example/raid");
}

TEST_F(CfgDataTest, ABundleOpensAndClosesPurchases) {
    const struct {
        const char *all, *guests;
        bool allOpen, guestsOpen;
    } cases[] = {{"0", "1", false, true}, {"1 ", "01", false, false}, {"1", "0", true, false}, {"1", "1", true, true}};
    // The outer brace stays open here and is closed where the parameters are added.
    const std::string marked = R"({"CfgManager": )" + Rows(R"({"_Id": "CfgGlobalParam", "_Value": 1})");
    const auto param = [](int id, const char* value) {
        // Doubled braces are how fmt writes a single one.
        return fmt::format(R"({{"_Id": {}, "_DataType": 1, "_Param": "{}"}})", id, value);
    };
    for (const auto& each : cases) {
        const std::string params = Rows(param(45, each.all) + "," + param(46, each.guests));
        CfgData::InitServerGameConfig(marked + R"(, "CfgGlobalParam": )" + params + "}");
        CfgData::InitServerGameConfig("none");  // changes nothing
        EXPECT_EQ(Global::isPurchaseOpen, each.allOpen) << each.all;
        EXPECT_EQ(Global::isGuestPurchaseOpen, each.guestsOpen) << each.guests;
    }
}

TEST_F(CfgDataTest, ParametersHaveTheirForms) {
    // The table is made directly and so passes by the check of the load, which would refuse this
    // list. The getters must cope by themselves: spaces and a plus sign are accepted, and pieces
    // of a list that are no numbers are left out.
    CfgData::CfgGlobalParam = std::make_shared<CfgGlobalParam>(
        Rows(R"({"_Id": 14, "_DataType": 1, "_Param": " +10 "}, {"_Id": 50, "_DataType": 2, "_Param": "5|x||-3"},
                {"_Id": 85, "_DataType": 1, "_Param": "many"})"));
    EXPECT_EQ(CfgData::GetMaxBuildingLv(), 201);
    EXPECT_EQ(CfgData::GetCreatUnionNeedDiamond(), 300);
    EXPECT_EQ(CfgData::GetParamInts(50), (std::vector{5, -3}));
    // The missing row reads as 0 both times but is logged only the first time.
    for (int i = 0; i < 2; ++i) EXPECT_EQ(CfgData::GetParamInt(51), 0);
    EXPECT_EQ(errors, "CfgGlobalParam has no row 51\n") << "once is enough";
}

TEST_F(CfgDataTest, FindsThePicturesOfItems) {
    const auto item = [](int id, int type) {
        return fmt::format(R"({{"_Id": {}, "_Type": {}, "_DropId": 0, "_Attribute": 0, "_Param1": "", "_Icon": "item",
                               "_IconScale": 1, "_Name": ""}})",
                           id, type);
    };
    // Item 201011 is a card and takes its picture from the card table that the fixture loaded. The
    // other two use their own icon, and an unknown item gives an empty name.
    CfgData::CfgItem = std::make_shared<CfgItem>(Rows(item(1, 1) + "," + item(201011, 5) + "," + item(1011, 10)));
    EXPECT_EQ(CfgData::GetItemIconPath(1), "item");
    EXPECT_EQ(CfgData::GetItemIconPath(201011), CfgData::CfgCards->Get(201011)->icon());
    EXPECT_EQ(CfgData::GetItemIconPath(1011), "item");
    EXPECT_EQ(CfgData::GetItemIconPath(7), "");
    EXPECT_EQ(CfgData::GetAttrIcon(AttributeType::Defense), "icon_denfense_Re_Item");
    // An unknown attribute leaves just the ending, with no name before it.
    EXPECT_EQ(CfgData::GetAttrIcon(7), "_Re_Item");
}

TEST_F(CfgDataTest, OneOfThemHasItsOwnWord) {
    CfgData::CfgLang =
        std::make_shared<CfgLang>(Rows(WrittenText("days", "{0} days") + "," + WrittenText("days_one", "{0} day") +
                                       "," + WrittenText("level", "Level {0}")));
    // Exactly 1 picks the text whose key ends in "_one"; 21 keeps the general one. "level" has no
    // such second text and so uses its only one even for 1.
    EXPECT_EQ(CfgData::GetText("days", 1) + ", " + CfgData::GetText("days", 21), "1 day, 21 days");
    EXPECT_EQ(CfgData::GetText("level", 1), "Level 1");
}

TEST_F(CfgDataTest, TextsAreFilledWithWhatFits) {
    CfgData::CfgLang = std::make_shared<CfgLang>(Rows(WrittenText("t", "{0} of {1}")));
    EXPECT_EQ(CfgData::GetText("t"), "{0} of {1}");
    // Braces inside an argument are not filled again, and an argument too many is dropped without
    // a message.
    EXPECT_EQ(CfgData::GetText("t", 5, "x{0}", 1.5), "5 of x{0}");
    EXPECT_EQ(errors, "");
    // With too few arguments the text comes back unfilled and the log names it.
    EXPECT_EQ(CfgData::GetText("t", 5), "{0} of {1}");
    EXPECT_NE(errors.find("the text t "), std::string::npos) << errors;
    // The table made above has only the key "t", so any other gives its own name with a note.
    EXPECT_EQ(CfgData::GetText("jiesuo_tips", 5), "jiesuo_tips not exists");
}

TEST_F(CfgDataTest, EachLanguageHasItsTextsAndCodes) {
    const std::tuple<int, const char*, const char*> cases[] = {
        {English, "English", "en"},
        {ChineseSimplified, "简体中文", "cns"},
        {ChineseTraditional, "繁體中文", "cnt"},
        {German, "Deutsch", "de"},
        {French, "Français", "fr"},
        {Spanish, "Español", "es"},
        {99, "English", "en"},
    };
    for (const auto& [language, name, code] : cases) {
        LanguageData::Instance().LangType = LanguageType(language);
        EXPECT_EQ(CfgData::GetText("settings_own_language_text"), name);
        EXPECT_STREQ(CfgData::GetLangTypeStr(), code);
    }
    // The language object is shared, so it is set back for the tests that follow.
    LanguageData::Instance().LangType = English;
}

TEST_F(CfgDataTest, UtcOffsetIsCutToWholeHours) {
    // In the POSIX form of TZ a plus means west of Greenwich, so this is three and a half hours
    // behind UTC. The offset is cut towards zero, giving -3 and not -4. A changed variable takes
    // effect for certain only after tzset.
    setenv("TZ", "XYZ+3:30", 1), tzset();
    EXPECT_EQ(CfgData::GetUtcOffset(), -3);
    setenv("TZ", "XYZ-5:30", 1), tzset();
    EXPECT_EQ(CfgData::GetUtcOffset(), 5);
    unsetenv("TZ"), tzset();
}

}  // namespace
}  // namespace VX
