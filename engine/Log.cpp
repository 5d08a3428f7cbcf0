/*
 * Sends messages to the sink if there is one, else to stderr with the name of their level.
 */
#include "engine/Log.h"

#include <cstdio>

namespace engine {

void Log::Exception(std::string_view where, const std::exception& failure) {
    if (On(kException)) Write(kException, fmt::format("{}: {}", where, failure.what()));
}

void Log::Write(Level level, const std::string& text) {
    if (sink) return sink(level, text);
    // Indexed by level, so the names have to keep the order of Level.
    static constexpr const char* kNames[] = {"info", "warning", "error", "exception"};
    std::fprintf(stderr, "%s: %s\n", kNames[level], text.c_str());
}

}  // namespace engine
