/*
 * Sends each text to the sink if one is set, else to the file, flushed line by line so that little
 * is lost in a crash.
 */
#include "engine/program/Log.h"

#include <cerrno>
#include <cstdio>
#include <cstring>

namespace engine {
namespace {

std::FILE* file = stderr;  // none when it can't be opened

}  // namespace

void Log::OpenFile(const std::filesystem::path& path) {
    std::error_code ignored;  // the file can't be opened then
    std::filesystem::create_directories(path.parent_path(), ignored);
    file = std::fopen(path.c_str(), "w");
    // With `file` null, this text reaches stderr through the second print in Write, unless a sink
    // takes it.
    if (!file) Error("there is no log, as {} can't be written: {}", path.string(), std::strerror(errno));
}

void Log::Exception(std::string_view where, const std::exception& failure) {
    if (On(kException)) Write(kException, fmt::format("{}: {}", where, failure.what()));
}

void Log::Write(Level level, const std::string& text) {
    if (sink) return sink(level, text);
    // In the order of Level, which is the index.
    static constexpr const char* kNames[] = {"info", "warning", "error", "exception"};
    const auto print = [&](std::FILE* to) {
        std::fprintf(to, "%s: %s\n", kNames[level], text.c_str());
        std::fflush(to);
    };
    if (file) print(file);
    // Not when the file is stderr itself, or errors would appear twice.
    if (level >= kError && file != stderr) print(stderr);
}

}  // namespace engine
