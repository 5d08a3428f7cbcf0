/*
 * Checks what the program keeps from one run to the next: preferences, device id, settings and the
 * log. The fixture points Application::persistentPath at a folder of its own. Preferences::Set
 * changes only memory, Frame::Run writes the changes out, and Preferences::Load reads the file
 * again, which is how a test plays the next start.
 */
#include "engine/program/Application.h"

#include <gtest/gtest.h>
#include <unistd.h>

#include <algorithm>
#include <fstream>
#include <nlohmann/json.hpp>

#include "engine/program/File.h"
#include "engine/program/Log.h"
#include "engine/program/Preferences.h"
#include "engine/program/Settings.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Scene.h"

using namespace engine;

namespace {

class ApplicationTest : public testing::Test {
protected:
    void SetUp() override { Application::persistentPath = folder; }
    void TearDown() override {
        Scene::Clear();
        Application::persistentPath.clear();
        // The running flag, the preferences and the log sink belong to the whole process, so the
        // next test would inherit them.
        Application::running = true;
        Preferences::Load();
        Log::sink = nullptr;
        std::filesystem::remove_all(folder);
    }
    // The process id keeps test programs that run at the same time out of each other's folder.
    const std::filesystem::path folder = testing::TempDir() + "vx-application-" + std::to_string(getpid());
};

// Appends each callback to the preference named after its node, so the stored text shows their
// order. It throws while quitting to prove that one failing component stops neither the others nor
// its own OnDestroy.
class Quitter : public Component {
public:
    using Component::Component;
    void OnApplicationFocus(bool focus) override { Note(focus ? "focus " : "no focus "); }
    void OnApplicationQuit() override {
        Note("quit ");
        throw std::runtime_error("one that fails");
    }
    void OnDestroy() override { Note("destroyed "); }

private:
    void Note(const std::string& step) {
        Preferences::Set(node.name, Preferences::Get<std::string>(node.name, "") + step);
    }
};

TEST_F(ApplicationTest, WhatIsSetWhileQuittingIsKept) {
    Log::sink = [](auto, auto&) {};
    Scene::Root().AddChild("first").Add<Quitter>();
    Scene::Root().AddChild("second").Add<Quitter>();
    // Leaves no note, as the expected text starts with "no focus".
    Application::SetFocus(true);  // it has it already
    Application::SetFocus(false);
    Application::SetFocus(true);
    Application::Quit();
    // Quit alone doesn't clear the flag; the next frame does.
    EXPECT_TRUE(Application::running);
    Frame::Run(0.01);
    EXPECT_FALSE(Application::running);
    // Reads the file back, so the notes below prove that even those made in OnDestroy were
    // written.
    Preferences::Load();
    EXPECT_EQ(Preferences::Get<std::string>("first", ""), "no focus focus quit destroyed ");
    EXPECT_EQ(Preferences::Get<std::string>("second", ""), "no focus focus quit destroyed ");
}

TEST_F(ApplicationTest, PreferencesAreKeptByTheEndOfTheFrame) {
    Preferences::Set("count", 3);
    Preferences::Set("size", 1.0f);
    // The byte 0xFF can't occur in UTF-8, so it comes back as U+FFFD, while the quotation mark and
    // the Cyrillic letter survive.
    Preferences::Set("name", "\xff\"Ж");
    Preferences::Set("gone", 1);
    Preferences::Remove("gone");
    Frame::Run(0.01);
    // No frame follows before Load, so this one is lost.
    Preferences::Set("late", 1);
    Preferences::Load();
    EXPECT_EQ(Preferences::Get("count", 0), 3);
    EXPECT_EQ(Preferences::Get("size", 0.0f), 1.0f);
    // A number asked for as text gives the fallback instead of throwing.
    EXPECT_EQ(Preferences::Get<std::string>("count", "of another kind"), "of another kind");
    EXPECT_EQ(Preferences::Get<std::string>("name", ""), "\uFFFD\"Ж");
    EXPECT_FALSE(Preferences::Has("gone") || Preferences::Has("late"));
}

TEST_F(ApplicationTest, DamagedPreferencesArePutAside) {
    Log::sink = [](auto, auto&) {};
    // The closing brace is missing. Load must move this text aside, or the write at the end of the
    // frame would replace it.
    File::Write(folder / "preferences.json", R"({"count": 3)");
    Preferences::Load();
    Preferences::Set("count", 4);
    Frame::Run(0.01);
    EXPECT_EQ(File::Read(folder / "preferences.json.damaged"), R"({"count": 3)");
    Preferences::Load();
    EXPECT_EQ(Preferences::Get("count", 0), 4);
}

TEST_F(ApplicationTest, PreferencesAreKeptAsSoonAsThereIsRoom) {
    std::string told;
    Log::sink = [&](auto, auto& line) { told += line + "\n"; };
    // With a plain file in the folder's place nothing can be created below it, so the writes of
    // the next three frames fail, and only one line is logged for them.
    std::ofstream(folder.string()) << "a file where the folder should be";
    Preferences::Set("count", 5);
    for (int frame = 0; frame < 3; ++frame) Frame::Run(0.01);
    EXPECT_EQ(std::ranges::count(told, '\n'), 1) << told;
    std::filesystem::remove(folder);
    // The failed change is still waiting: it is written now without another Set.
    Frame::Run(0.01);
    Preferences::Load();
    EXPECT_EQ(Preferences::Get("count", 0), 5);
}

TEST_F(ApplicationTest, WithoutAFileForTheLogOnlyWhatGoesWrongIsTold) {
    File::Write(folder, "a file where the folder should be");
    // Must start before OpenFile, which reports its failure at once. After that Info stays silent
    // and Error goes to stderr.
    testing::internal::CaptureStderr();
    Log::OpenFile(folder / "log.txt");
    Log::Info("all is well");
    Log::Error("it broke");
    const std::string told = testing::internal::GetCapturedStderr();
    EXPECT_EQ(told, "error: there is no log, as " + (folder / "log.txt").string() +
                        " can't be written: Not a directory\nerror: it broke\n");
}

TEST_F(ApplicationTest, ADamagedDeviceIdIsMadeAnew) {
    const std::filesystem::path file = folder / "device";
    File::Write(file, "\xff{damaged");
    // Readable by others on purpose: the new id must also narrow the file to its owner, 0600.
    std::filesystem::permissions(file, std::filesystem::perms(0644));
    const std::string id = Application::DeviceId();
    EXPECT_EQ(id.size(), 32u) << id;
    EXPECT_EQ(File::Read(file), id);
    EXPECT_EQ(std::filesystem::status(file).permissions(), std::filesystem::perms(0600));
}

TEST_F(ApplicationTest, SettingsComeFromTheFileAndThenTheCommandLine) {
    const std::filesystem::path file = folder / "settings.json";
    File::Write(file, R"({"platform": "iphone", "dataFolder": "a"})");
    // The argument is split at its first equals sign, so the value is b=c, and it wins over the a
    // from the file.
    Settings::Load(file, {"--dataFolder=b=c"});
    EXPECT_EQ(Settings::Get<std::string>("platform"), "iphone");
    EXPECT_EQ(Settings::Get<std::string>("dataFolder"), "b=c");
    // In turn: a name in the wrong case, no dashes, no value, an unknown option. The file "none"
    // doesn't exist, which is no error in itself, as the last Load shows.
    for (const char* wrong : {"--datafolder=x", "dataFolder=x", "--dataFolder", "--help"})
        EXPECT_THROW(Settings::Load(folder / "none", {wrong}), std::invalid_argument) << wrong;
    EXPECT_THROW(Settings::Set("platform", 3), std::invalid_argument);
    // Settings outlive the test, so it replaces its own values before it ends.
    Settings::Load(folder / "none", {"--platform=android", "--dataFolder="});
}

}  // namespace
