/*
 * Checks the stored settings of the player: plain values, overrides, the critical section and
 * encrypted entries. Both the plain and the encrypted access end in the same Preferences, which
 * the tests also read directly to fix the form in which values are stored. That form matters
 * because entries written earlier must stay readable.
 */
#include "core/UserData.h"

#include "core/PlayerPrefsEncrypt.h"
#include "core/PrefsWrapper.h"
#include "engine/program/Settings.h"
#include "tests/World.h"

using namespace VX;
using engine::Preferences;

namespace {

class UserDataTest : public World {};

TEST_F(UserDataTest, ValuesAreKeptUnderTheKeysOfTheGame) {
    EXPECT_EQ(UserData::GetValueStr("autoLoginType", ""), "");
    EXPECT_TRUE(UserData::GetValueBool("IsFxOn", true));
    UserData::SetValue("IsFxOn", false, true);
    UserData::SetValue("autoLoginType", "visitor");
    UserData::SetValue("volume", 0.5f);
    UserData::SetUserAnalyticValue("level", "7");
    // A bool is stored as the number 0 or 1. The default of -1 would show that the key is missing.
    EXPECT_EQ(Preferences::Get("M:App:IsFxOn", -1), 0);
    // The analytic prefix is put before the name first, and the general one before both.
    EXPECT_EQ(Preferences::Get<std::string>("M:App:M:UserAnalytic:level", ""), "7");
    EXPECT_FALSE(UserData::GetValueBool("IsFxOn", true));
    EXPECT_EQ(UserData::GetValueStr("autoLoginType", ""), "visitor");
    EXPECT_EQ(UserData::GetValueFloat("volume", 1), 0.5f);
    EXPECT_EQ(UserData::GetUserAnalyticValue("level", ""), "7");
    UserData::RemoveKey("volume");
    EXPECT_FALSE(UserData::HasKey("volume"));
}

TEST_F(UserDataTest, AnOverrideHidesWhatIsStoredWhileItFits) {
    UserData::SetValue("lives", 3);
    auto& overrides = PrefsWrapper::Instance()->OverridedValues;
    // Overrides are texts under the full stored key. Writing goes on behind them, so the 4 set
    // next is kept although reading gives 5.
    overrides["M:App:lives"] = "5";
    UserData::SetValue("lives", 4);
    EXPECT_EQ(UserData::GetValueInt("lives", 0), 5);
    // The whole text has to be a number. Since this one isn't, the stored value counts again.
    overrides["M:App:lives"] = "5 or so";
    EXPECT_EQ(UserData::GetValueInt("lives", 0), 4);
}

TEST_F(UserDataTest, ACriticalSectionEndsByItself) {
    PrefsWrapper& prefs = *PrefsWrapper::Instance();
    prefs.StartCriticalSection();
    Run(9);
    // Starting again sets the time back: 18 seconds after the first start the section is still on,
    // and it ends between 9 and 10.1 seconds after the second.
    prefs.StartCriticalSection();
    Run(9);
    EXPECT_TRUE(prefs.CriticalSection);
    Run(1.1);
    EXPECT_FALSE(prefs.CriticalSection);
    prefs.TimedCriticalSection(1);
    Run(0.9);
    EXPECT_TRUE(prefs.CriticalSection);
    Run(0.2);
    EXPECT_FALSE(prefs.CriticalSection);
}

TEST_F(UserDataTest, EncryptedEntriesShowNeitherNameNorValue) {
    EXPECT_EQ(PlayerPrefsEncrypt::GetInt("unionRedDot", 4), 4);
    PlayerPrefsEncrypt::SetInt("unionRedDot", 7);
    // The text has a letter of two bytes and is longer than one cipher block of 16 bytes, which
    // tests both conversions.
    PlayerPrefsEncrypt::SetString("name", "Ж, sixteen bytes and more");
    PlayerPrefsEncrypt::SetBool("on", true);
    EXPECT_EQ(PlayerPrefsEncrypt::GetInt("unionRedDot", 0), 7);
    EXPECT_EQ(PlayerPrefsEncrypt::GetString("name", ""), "Ж, sixteen bytes and more");
    EXPECT_TRUE(PlayerPrefsEncrypt::GetBool("on", false));
    // The entry exists and decrypts, so the default isn't used; a text that is no number reads as
    // 0.
    EXPECT_EQ(PlayerPrefsEncrypt::GetInt("name", 5), 0);  // no number
    // The name of an entry is the MD5 of its key in lower-case hexadecimal digits.
    EXPECT_EQ(PlayerPrefsEncrypt::GetHash("abc"), "900150983cd24fb0d6963f7d28e17f72");
    // A short value fills one block of 16 bytes, which takes 24 characters in Base64.
    EXPECT_EQ(Preferences::Get<std::string>(PlayerPrefsEncrypt::GetHash("unionRedDot"), "").size(), 24u);
    UserData::DeleteAll();
    EXPECT_FALSE(PlayerPrefsEncrypt::HasKey("unionRedDot"));
}

// What openssl enc -aes-256-cbc -nopad gives for the text padded with zeros.
TEST_F(UserDataTest, TheCipherIsTheOneThatStoredEntriesHave) {
    const auto set = [](const std::string& key, const std::string& vector) {
        engine::Settings::Load("", {"--preferencesKey=" + key, "--preferencesVector=" + vector});
    };
    // The settings are shared by the program, so both are kept here and put back at the end, where
    // the last check must not throw.
    const auto key = engine::Settings::Get<std::string>("preferencesKey");
    const auto vector = engine::Settings::Get<std::string>("preferencesVector");
    set("0123456789abcdefghijklmnopqrstuv", "AAECAwQFBgcICQoLDA0ODw==");
    // A known result pins down mode, padding and encoding together. If any of them changed,
    // entries already stored would no longer be readable.
    EXPECT_EQ(PlayerPrefsEncrypt::Encrypt("7"), "rbkQ79wrScyb/pmd6/xvwg==");
    EXPECT_EQ(PlayerPrefsEncrypt::Encrypt(""), "");
    set(key, "AAEC");
    // The vector has to fill a block of 16 bytes and the key has to have 32, as AES-256 in this
    // mode needs. A wrong length is refused with an exception.
    EXPECT_THROW(PlayerPrefsEncrypt::CheckSettings(), std::invalid_argument);
    set("short", vector);
    EXPECT_THROW(PlayerPrefsEncrypt::CheckSettings(), std::invalid_argument);
    set(key, vector);
    PlayerPrefsEncrypt::CheckSettings();
}

TEST_F(UserDataTest, ADamagedEntryIsLoggedAndReadsAsTheDefault) {
    int logged = 0;
    engine::Log::sink = [&logged](auto, auto&) { ++logged; };
    PlayerPrefsEncrypt::SetInt("unionRedDot", 7);
    const std::string name = PlayerPrefsEncrypt::GetHash("unionRedDot");
    const auto stored = Preferences::Get<std::string>(name, "");
    // The stored text has 24 characters. The damaged ones have 23, 20, which is less than a block,
    // 24 with a sign foreign to Base64, and 25. Each must be logged exactly once and read as the
    // default.
    for (const std::string& damaged : {stored.substr(1), stored.substr(4), "?" + stored.substr(1), "B" + stored}) {
        Preferences::Set(name, damaged);
        EXPECT_EQ(PlayerPrefsEncrypt::GetInt("unionRedDot", 3), 3) << damaged;
    }
    EXPECT_EQ(logged, 4);
}

}  // namespace
