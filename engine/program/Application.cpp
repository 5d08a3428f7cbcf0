#include "engine/program/Application.h"

#include <fmt/core.h>
#include <spawn.h>
#include <sys/utsname.h>
#include <sys/wait.h>

#include <algorithm>
#include <cstdlib>
#include <fstream>
#include <nlohmann/json.hpp>
#include <random>
#include <thread>

#include "engine/program/File.h"
#include "engine/program/Log.h"
#include "engine/program/Preferences.h"
#include "engine/program/Settings.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Scene.h"
#include "engine/stage/Screen.h"

namespace engine {
namespace {

std::string Environment(const char* name) {
    const char* value = std::getenv(name);
    return value ? value : "";
}

std::filesystem::path UserFolder(const char* variable, const char* otherwise) {
    const std::filesystem::path folder = Environment(variable);
    return (folder.empty() ? std::filesystem::path(Environment("HOME")) / otherwise : folder) / "vx-client";
}

Application::Platform ReadPlatform(const std::string& name) {
    if (name == "android") return Application::Platform::Android;
    if (name == "iphone") return Application::Platform::IPhone;
    if (name == "other") return Application::Platform::Other;
    throw std::invalid_argument("the platform is android, iphone or other, not " + name);
}

std::string SystemLanguage() {
    for (const char* variable : {"LC_ALL", "LC_MESSAGES", "LANG"}) {
        const std::string locale = Environment(variable);
        if (locale.empty()) continue;
        if (locale.starts_with("zh_TW") || locale.starts_with("zh_HK")) return "zh-Hant";
        return locale.substr(0, locale.find_first_of("_.@"));
    }
    return "";
}

// Addresses come from servers, so not every kind is opened.
bool MayOpen(const std::string& address) {
    const auto schemes = Settings::Get<Layout>("openedSchemes").get<std::vector<std::string>>();
    return std::ranges::count(schemes, address.substr(0, address.find("://"))) > 0;
}

void OpenInBrowser(const std::string& address) {
    std::string program = "xdg-open", argument = address;
    char* arguments[] = {program.data(), argument.data(), nullptr};
    pid_t process;
    if (posix_spawnp(&process, program.c_str(), nullptr, nullptr, arguments, environ) != 0)
        return Log::Warning("can't open {}", address);
    std::thread([process] { waitpid(process, nullptr, 0); }).detach();
}

std::string RandomId() {
    std::random_device source;
    std::string digits;
    for (int i = 0; i < 4; ++i) digits += fmt::format("{:08x}", source());
    return digits;
}

bool IsId(const std::string& text) {
    return text.size() == 32 && std::ranges::all_of(text, [](unsigned char c) { return std::isxdigit(c); });
}

void TellAll(const std::function<void(Component&)>& tell) {
    Scene::Root().Tell([&](Component& component) { Guarded("application", [&] { tell(component); }); });
}

}  // namespace

void Application::Start(int count, const char* const* arguments) {
    Settings::Load(UserFolder("XDG_CONFIG_HOME", ".config") / "settings.json", {arguments + 1, arguments + count});
    const auto folder = Settings::Get<std::string>("dataFolder");
    persistentPath = folder.empty() ? UserFolder("XDG_DATA_HOME", ".local/share") : std::filesystem::path(folder);
    platform = ReadPlatform(Settings::Get<std::string>("platform"));
    language = SystemLanguage();
    for (const auto& [name, size] : {std::pair("width", &Screen::width), {"height", &Screen::height}})
        if (const int wish = Settings::Get<int>(name); wish > 0) *size = wish;
    Screen::FitInto(Screen::width, Screen::height);
    Preferences::Load();
}

void Application::Quit() {
    const auto end = [] {
        if (std::exchange(sQuitting, false)) End();
    };
    [[maybe_unused]] static const bool hooked = (Frame::OnEnd() += Callback<>(Process(), end), true);
    sQuitting = true;
}

void Application::End() {
    running = false;
    TellAll([](Component& component) { component.OnApplicationQuit(); });
    Scene::Root().DestroyChildren();
    Preferences::Save();
}

void Application::SetFocus(bool focus) {
    if (std::exchange(sFocus, focus) != focus) TellAll([=](Component& each) { each.OnApplicationFocus(focus); });
}
void Application::SetPause(bool pause) {
    if (std::exchange(sPause, pause) != pause) TellAll([=](Component& each) { each.OnApplicationPause(pause); });
}

void Application::OpenAddress(const std::string& address) {
    if (!MayOpen(address)) return Log::Warning("not opened: {}", address);
    openAddress ? openAddress(address) : OpenInBrowser(address);
}

std::string Application::DeviceId() {
    static std::string id;
    if (!id.empty()) return id;
    if (persistentPath.empty()) return id = RandomId();
    const std::filesystem::path file = persistentPath / "device";
    std::ifstream(file) >> id;
    if (!IsId(id)) id = RandomId();
    Guarded("device", [&] { File::Write(file, id); });  // also a known one, which others could read once
    return id;
}

std::string Application::SystemVersion() {
    utsname system{};
    uname(&system);
    return fmt::format("{} {}", system.sysname, system.release);
}

std::filesystem::path Application::DataPath() {
    static const auto folder = std::filesystem::canonical("/proc/self/exe").parent_path() / "assets";
    return folder;
}

std::filesystem::path Application::CachePath() { return persistentPath / "cache"; }

}  // namespace engine
