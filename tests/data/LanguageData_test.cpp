/*
 * Checks which language the game starts in, how a change is stored and sent, and how numbers and
 * the loading screen's texts follow it. InitLanguage() weighs three sources that the tests set by
 * hand: the stored number, the table of offered languages and the device's language. Preferences
 * and device language are global, so the fixture clears them after each test.
 */
#include "data/LanguageData.h"

#include <gtest/gtest.h>

#include "core/GameUtils.h"
#include "core/ResourceManager.h"
#include "data/CfgData.h"
#include "data/LoadingLanguageCfgData.h"
#include "engine/draw/Letters.h"
#include "engine/program/Application.h"
#include "engine/program/Preferences.h"
#include "engine/scene/Frame.h"
#include "tests/LoadTables.h"
#include "tests/RecordedServices.h"

namespace VX {
namespace {

class LanguageDataTest : public testing::Test {
protected:
    void SetUp() override { Offer({0, 1, 2, 3, 4, 5}); }
    void TearDown() override {
        engine::Preferences::Clear();
        engine::Application::language = "";
    }
    // Replaces the language table with one that has just these ids.
    static void Offer(const std::vector<int>& languages) {
        std::string rows;
        for (int id : languages)
            rows += fmt::format(R"({}{{"_Id": {}, "_Text": "", "_Weight": 0}})", rows.empty() ? "" : ",", id);
        CfgData::CfgLanguageParam = std::make_shared<CfgLanguageParam>(R"({"_Items": [)" + rows + "]}");
    }
    static void Store(int language) { engine::Preferences::Set("M:App:CurrentLang5", language); }

    RecordedServices& services = RecordServices();
};

TEST_F(LanguageDataTest, ALanguageThatOnlyTheServerKnowsHasEnglishLetters) {
    Offer({0, 6});
    LanguageData data;
    data.InitLanguage();
    data.ChangeLanguage(LanguageType(6));
    EXPECT_EQ(engine::Letters::language, "en");
}

TEST_F(LanguageDataTest, TheChoiceOfTheLastTimeComesBeforeTheDevice) {
    const struct {
        int stored;
        std::vector<int> offered;
        // Stored 3 with {0, 4} offered on a "pt" device: neither can be used, so English is shown,
        // but 3 stays stored. On a "fr" device with nothing stored, 4 is offered and gets stored.
        // The English fallback is not: -1 remains.
        const char* device;
        int language, storedThen;
        bool send;
    } cases[] = {
        {3, {0, 3, 4}, "fr", 3, 3, false},   {3, {0, 4}, "pt", 0, 3, true},  {-1, {0, 4}, "fr", 4, 4, true},
        {9, {0, 5}, "es", 5, 5, true},       {0, {0, 4}, "fr", 0, 0, false}, {-1, {0}, "pt", 0, -1, true},
        {-1, {0, 2}, "zh-Hant", 2, 2, true},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(fmt::format("{} stored, device {}", each.stored, each.device));
        engine::Preferences::Clear();
        if (each.stored >= 0) Store(each.stored);
        Offer(each.offered);
        engine::Application::language = each.device;
        LanguageData data;
        data.InitLanguage();
        EXPECT_EQ(data.LangType, each.language);
        EXPECT_EQ(LanguageData::Stored(), each.storedThen);
        EXPECT_EQ(data.needSendLangSetting, each.send);
        data.InitLanguage();
        EXPECT_EQ(data.needSendLangSetting, each.send) << "is never cleared";
    }
}

TEST_F(LanguageDataTest, ThePlayerChoosesAmongWhatIsOffered) {
    Offer({0, 3, 4});
    LanguageData data;
    // German and French are sent. Spanish isn't offered, and the second German changes nothing.
    for (LanguageType type : {English, Spanish, German, German, French}) data.ChangeLanguage(type);
    EXPECT_EQ(data.LangType, French);
    EXPECT_EQ(services.Take(), "ReqLangSetting 3; ReqLangSetting 4; ");
    EXPECT_EQ(LanguageData::Stored(), French);
}

TEST_F(LanguageDataTest, NumbersReadAsThePlayerWritesThem) {
    // Written directly, without ChangeLanguage(), so nothing is stored or sent; the number formats
    // read this shared instance.
    LanguageType& language = LanguageData::Instance().LangType;
    ASSERT_TRUE(LoadTables());
    const std::pair<LanguageType, const char*> cases[] = {
        {German, "-1.234.567 1,2M 999 1.000,0K 0,02"},
        {French, "-1\u00A0234\u00A0567 1,2M 999 1\u00A0000,0K 0,02"},
        {ChineseSimplified, "-1,234,567 1.2M 999 1,000.0K 0.02"},
        {English, "-1,234,567 1.2M 999 1,000.0K 0.02"},
    };
    for (const auto& [each, text] : cases) {
        language = each;
        EXPECT_EQ(fmt::format("{} {} {} {} {}", GameUtils::ConvertNumberToString(-1234567),
                              GameUtils::GetFormatAmountString(1234567), GameUtils::GetFormatAmountString(999),
                              GameUtils::GetFormatAmountString(999999), GameUtils::ConvertDecimalToString(0.02f)),
                  text);
    }
}

TEST_F(LanguageDataTest, LoadingScreensSpeakBeforeTheTablesAreThere) {
    using Texts = LoadingLanguageCfgData;
    EXPECT_EQ(Texts::GetText("ok_text"), "ok_text not exists");
    ResourceManager::Initialize();
    Store(3);
    Texts::InitializeAsync();
    EXPECT_FALSE(Texts::IsLoadComplete);
    // The first load is finished by running frames; the later calls in this test answer at once.
    for (int i = 0; i < 5; ++i) engine::Frame::Run(0.01);
    EXPECT_TRUE(Texts::IsLoadComplete);
    EXPECT_EQ(Texts::GetText("cancel_text"), "Abbrechen");

    Store(9);  // no language: English, and it stays stored
    Texts::InitializeAsync();
    EXPECT_EQ(Texts::GetText("cancel_text"), "Cancel");
    EXPECT_EQ(LanguageData::Stored(), 9);

    engine::Preferences::Clear();
    // With nothing stored the device decides, and its language is stored, so the later
    // LanguageData starts with the same one.
    engine::Application::language = "fr";
    Texts::InitializeAsync();
    EXPECT_EQ(Texts::GetText("cancel_text"), "Annuler");
    EXPECT_EQ(LanguageData::Stored(), French);
}

}  // namespace
}  // namespace VX
