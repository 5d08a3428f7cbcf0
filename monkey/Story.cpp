/*
 * Runs a piece of play in a forked child, gathers what it did and how it ended, and can cut such a
 * record down. The child sends each line through a pipe as soon as it is told, so what was written
 * before a crash still reaches the parent. Shortened replays smaller lists and keeps those whose
 * end is of the same kind.
 */
#include "monkey/Story.h"

#include <fmt/format.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <array>
#include <chrono>
#include <stdexcept>

namespace VX {
namespace {

constexpr char kWords = ' ', kEnd = '!';  // what a line of the pipe begins with

void Write(int pipe, const std::string& line) {
    if (write(pipe, line.data(), line.size()) < 0) _exit(1);
}

// One wait in the place of several.
std::vector<std::string> Joined(const std::vector<std::string>& words) {
    static const std::string kWait = "wait ";
    std::vector<std::string> joined;
    for (const std::string& line : words) {
        const bool both = !joined.empty() && joined.back().starts_with(kWait) && line.starts_with(kWait);
        if (!both) {
            joined.push_back(line);
            continue;
        }
        const auto seconds = [](const std::string& wait) { return std::stod(wait.substr(kWait.size())); };
        // Waits of 1.5 and 2 become one of 3.5; the sum keeps four significant digits.
        joined.back() = fmt::format("{}{:.4g}", kWait, seconds(joined.back()) + seconds(line));
    }
    return joined;
}

}  // namespace

Story Story::Of(const std::function<std::string(const Tell&)>& play) {
    std::array<int, 2> ends{};
    if (pipe(ends.data()) != 0) throw std::runtime_error("no pipe");
    const auto [source, sink] = ends;
    const pid_t copy = fork();
    if (copy < 0) throw std::runtime_error("no process");
    if (copy == 0) {
        close(source);
        constexpr unsigned kHangs = 600;  // seconds
        alarm(kHangs);
        const auto end = play([sink](const std::string& words) { Write(sink, kWords + words + '\n'); });
        Write(sink, kEnd + end + '\n');
        // _exit skips the destructors and exit handlers that the child inherited, and leaves
        // unflushed output to the parent.
        _exit(0);
    }
    // read reports the end only when no writing end is open, so the loop below would never finish
    // if the parent kept its own.
    close(sink);
    std::string told;
    std::array<char, 4096> buffer;
    // The pipe is emptied before waitpid, because a child that fills it blocks until somebody
    // reads.
    for (ssize_t count; (count = read(source, buffer.data(), buffer.size())) > 0;)
        told.append(buffer.data(), size_t(count));
    close(source);
    int status = 0;
    waitpid(copy, &status, 0);

    Story story;
    for (size_t at = 0, next; at < told.size(); at = next + 1) {
        next = std::min(told.find('\n', at), told.size());
        const std::string line = told.substr(at + 1, next - at - 1);
        told[at] == kWords ? story.words.push_back(line) : void(story.end = line);
    }
    const bool hangs = WIFSIGNALED(status) && WTERMSIG(status) == SIGALRM;
    if (status != 0) story.end = hangs ? "hangs" : "crashes";  // a sanitizer ends a program without a signal
    return story;
}

// Cuts out runs of words, half the list first, then ever shorter ones: 4, 2 and 1 for 8 words.
// After a success the position stays, since the next words have moved there; otherwise the run is
// kept and skipped. The words taken over are those that the replay told. After five minutes the
// shortest story so far is returned.
Story Story::Shortened(const std::function<Story(const std::vector<std::string>&)>& replay) const {
    using Clock = std::chrono::steady_clock;
    const auto patience = Clock::now() + std::chrono::minutes(5);
    Story shortest{Joined(words), end};
    for (size_t part = shortest.words.size() / 2; part > 0; part /= 2)
        for (size_t at = 0; at < shortest.words.size() && Clock::now() < patience;) {
            auto fewer = shortest.words;
            const auto begin = fewer.begin() + ptrdiff_t(at);
            fewer.erase(begin, begin + ptrdiff_t(std::min(part, fewer.size() - at)));
            if (Story again = replay(Joined(fewer)); again.Kind() == Kind()) {
                shortest = std::move(again);
            } else {
                at += part;
            }
        }
    return shortest;
}

std::string Story::Kind() const {
    std::string kind = end;
    std::erase_if(kind, [](char letter) { return letter >= '0' && letter <= '9'; });
    return kind;
}

}  // namespace VX
