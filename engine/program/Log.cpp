#include "engine/program/Log.h"

#include <cstdio>

namespace engine {
namespace {

std::FILE* file = stderr;

}  // namespace

void Log::OpenFile(const std::filesystem::path& path) {
    std::filesystem::create_directories(path.parent_path());
    if (std::FILE* opened = std::fopen(path.c_str(), "w")) file = opened;
}

void Log::Exception(std::string_view where, const std::exception& failure) {
    if (On(kException)) Write(kException, fmt::format("{}: {}", where, failure.what()));
}

void Log::Write(Level level, const std::string& text) {
    if (sink) return sink(level, text);
    static constexpr const char* kNames[] = {"info", "warning", "error", "exception"};
    const auto print = [&](std::FILE* to) {
        std::fprintf(to, "%s: %s\n", kNames[level], text.c_str());
        std::fflush(to);
    };
    print(file);
    if (level >= kError && file != stderr) print(stderr);
}

}  // namespace engine
