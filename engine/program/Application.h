#pragma once
#include <filesystem>
#include <functional>
#include <string>

namespace engine {

// The program and the device that it runs on.
class Application {
public:
    // Reads the settings and finds the folders. A program that never starts, as a test, keeps nothing on
    // the disk. Throws a text for the player when an argument makes no sense.
    static void Start(int count, const char* const* arguments);

    // At the end of the frame every component hears of it, then all nodes end, then the preferences are kept.
    static void Quit();
    static inline bool running = true;

    static void SetFocus(bool focus);  // to every component, on a real change
    static void SetPause(bool pause);

    static inline std::function<void(const std::string& address)> openAddress;  // the system's browser when not set
    static void OpenAddress(const std::string& address);

    enum class Platform { Other, Android, IPhone };
    static inline Platform platform = Platform::Android;
    static inline std::string language;  // of the system: "de", and for the traditional signs of Chinese "zh-Hant"

    static std::string DeviceId();       // made once for each device
    static std::string SystemVersion();  // name and version

    static inline std::filesystem::path persistentPath;  // empty: nothing outlives the program
    static std::filesystem::path DataPath();             // what came with the program
    static std::filesystem::path CachePath();

private:
    static void End();
    static inline bool sQuitting = false, sFocus = true, sPause = false;
};

}  // namespace engine
