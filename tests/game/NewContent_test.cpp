/*
 * Starts the client against a server that offers newer content and checks which texts the player
 * ends up with. Offer publishes a catalogue with a new hash and size, and Publish then puts up the
 * file itself under that hash; leaving the second out makes a server that lacks a part. Both have
 * to be done before Start for the question about the size to appear. The text of the guest button
 * tells new content from the built-in one.
 */
#include <unistd.h>

#include <nlohmann/json.hpp>

#include "data/events/ProgramEvents.h"
#include "engine/assets/Content.h"
#include "engine/program/File.h"
#include "tests/ClientTest.h"

namespace VX {
namespace {

using engine::Application, engine::Content, engine::File::Hash;

// A server with newer content than the client's own.
class NewContentTest : public ClientTest {
protected:
    NewContentTest() { Application::persistentPath = mFolder; }
    ~NewContentTest() override {
        // Path and opened content are global, so the built-in content is opened again before the
        // folder is removed; otherwise later tests would run on this one's files.
        Application::persistentPath.clear();
        Content::Open(Application::DataPath());
        std::filesystem::remove_all(mFolder);
    }

    // Finds the first entry whose path ends with the name, and throws if there is none, so a
    // misspelt file fails loudly.
    static nlohmann::json& Entry(nlohmann::json& catalogue, const std::string& file) {
        for (auto& each : catalogue.at("files"))
            if (each.at("path").get<std::string>().ends_with(file)) return each;
        throw std::out_of_range(file);
    }
    // One more file of the client's with another content. Returns the name to publish it by.
    std::string Offer(const std::string& file, const std::string& content) {
        // Changes add up in mOffered: a second call publishes the first file's entry along with
        // its own.
        auto& entry = Entry(mOffered, file);
        entry["hash"] = Hash(content), entry["size"] = content.size();
        Publish("catalogue.json", mOffered.dump());
        return Hash(content);
    }
    // The game's texts, with one of them changed and in one more language, in 1.5 MB.
    static std::string Texts(const std::string& guest) {
        std::string texts = engine::File::Read(Application::DataPath() / "tables/CfgLang.json");
        const std::string before = R"("_EN": "Play as a guest")";
        // The searched text has to be in the table exactly; if it isn't, replace throws, as find
        // returns npos.
        texts.replace(texts.find(before), before.size(), R"("_IT": "", "_EN": ")" + guest + '"');
        // 3 << 19 is 1,572,864 bytes, shown as 1.50 MB. The spaces at the end are harmless to
        // JSON.
        texts.resize(3 << 19, ' ');
        return texts;
    }

private:
    // The process id keeps test runs at the same time out of each other's folder.
    const std::filesystem::path mFolder = testing::TempDir() + "vx-start-" + std::to_string(getpid());
    nlohmann::json mOffered = nlohmann::json::parse(Content::BuiltIn().Text());
};

TEST_F(NewContentTest, IsDownloadedOnceThePlayerKnowsItsSize) {
    const std::string texts = Texts("Just play"), file = Offer("CfgLang.json", texts);
    Publish(file, texts);
    const std::string button = R"({"@is": "Image ExButton", "@size": [300, 99]})";  // as the question itself has one
    Publish(Offer("GreenButton.json", button), button);
    Start();
    ASSERT_TRUE(Told("1.50 MB"));
    Press("BtnOk");
    EXPECT_TRUE(Told("Downloading 100%"));
    ASSERT_TRUE(Told("Just play")) << engine::Screen::Outline();

    // Just the catalogue is published, which is enough to notice the change: the running game asks
    // for a restart instead of downloading.
    Offer("CfgLang.json", Texts("Play on"));  // while the game runs
    EventManager::Broadcast(EventIds::Event_SDK_LogoutResult);
    ASSERT_TRUE(Told("Please restart"));
    EXPECT_TRUE(NeverAtTheDoor());
    Press("BtnOk");
    ExpectTheEnd();
}

TEST_F(NewContentTest, AFileThatIsDamagedOnTheDiskIsDownloadedAgain) {
    const std::string texts = Texts("Just play"), file = Offer("CfgLang.json", texts);
    Publish(file, texts);
    // The damaged file has the right name and the right size, so just the hash of its content can
    // give it away.
    engine::File::Write(std::filesystem::path(Application::persistentPath) / "content" / file,
                        std::string(texts.size(), '?'));
    Start();
    ASSERT_TRUE(Told("download failed"));
    Press("BtnOk");
    EXPECT_TRUE(Told("Just play")) << engine::Screen::Outline();
}

TEST_F(NewContentTest, KeepsNobodyOutWhenTheServerLacksAPart) {
    // The file is announced but never published, so its download must fail and the built-in texts
    // stay in use.
    Offer("CfgLang.json", Texts("Just play"));
    Start();
    ASSERT_TRUE(Told("1.50 MB"));
    Press("BtnOk");
    EXPECT_TRUE(Told("Play as a guest")) << engine::Screen::Outline();
    EventManager::Broadcast(EventIds::Event_SDK_LogoutResult);
    Run(0.5);
    EXPECT_TRUE(Told("Play as a guest")) << "it is no news any more: " << engine::Screen::Outline();
}

TEST_F(NewContentTest, KeepsNobodyOutWhenItCannotBeDownloaded) {
    const std::string texts = Texts("Just play"), file = Offer("CfgLang.json", texts);
    Publish(file, texts);
    std::filesystem::create_directories(Application::persistentPath / "content" / file);  // where it can't be written
    Start();
    ASSERT_TRUE(Told("1.50 MB"));
    Press("BtnOk");
    ASSERT_TRUE(Told("download failed"));
    Press("BtnOk");
    EXPECT_TRUE(Told("Play as a guest")) << engine::Screen::Outline();
}

TEST_F(NewContentTest, IsTakenWholeOrNotAtAll) {
    // This one arrives undamaged and is valid JSON, but can't be used as a table. The good texts
    // that came with it must then be dropped as well.
    const std::string texts = Texts("Just play"), broken = R"({"_Items": [{"_Id": "one"}]})";
    Publish(Offer("CfgLang.json", texts), texts);
    Publish(Offer("CfgItem.json", broken), broken);
    Start();
    ASSERT_TRUE(Told("1.50 MB"));
    Press("BtnOk");
    EXPECT_TRUE(Told("Play as a guest")) << engine::Screen::Outline();
}

}  // namespace
}  // namespace VX
