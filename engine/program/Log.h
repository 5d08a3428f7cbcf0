#pragma once
#include <fmt/core.h>

#include <exception>
#include <filesystem>
#include <functional>
#include <string>
#include <string_view>

namespace engine {

// The program's log. Texts are formatted only when their level is on.
class Log {
public:
    enum Level { kInfo, kWarning, kError, kException, kNone };
    static inline Level level = kInfo;                                  // the lowest that is written
    static inline std::function<void(Level, const std::string&)> sink;  // else the file below
    static void OpenFile(const std::filesystem::path& path);            // a new one; until then it is stderr

    template <class... Args>
    static void Info(fmt::format_string<Args...> text, Args&&... args) {
        if (On(kInfo)) Write(kInfo, fmt::format(text, std::forward<Args>(args)...));
    }
    template <class... Args>
    static void Warning(fmt::format_string<Args...> text, Args&&... args) {
        if (On(kWarning)) Write(kWarning, fmt::format(text, std::forward<Args>(args)...));
    }
    template <class... Args>
    static void Error(fmt::format_string<Args...> text, Args&&... args) {
        if (On(kError)) Write(kError, fmt::format(text, std::forward<Args>(args)...));
    }
    static void Exception(std::string_view where, const std::exception& failure);

    static bool On(Level wanted) { return wanted >= level; }

private:
    static void Write(Level level, const std::string& text);
};

// Runs what may fail so that the others go on: a failure is logged with the place it came from.
template <class F>
void Guarded(std::string_view where, F&& run) {
    try {
        run();
    } catch (const std::exception& failure) {
        Log::Exception(where, failure);
    }
}

}  // namespace engine
