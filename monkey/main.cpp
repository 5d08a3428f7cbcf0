// monkey: machine players look for states from which one can't go on, each with a seed of its own.
//
//     monkey 1000 4          so many of them, in so many processes
//     monkey FILE            plays the words of a file, as they were reported, and shows where they lead
#include <sys/wait.h>
#include <unistd.h>

#include <fstream>
#include <iostream>
#include <set>
#include <thread>

#include "engine/stage/Screen.h"
#include "monkey/Monkey.h"
#include "monkey/Seeker.h"
#include "monkey/Story.h"

using namespace VX;

namespace {

using Words = std::vector<std::string>;

std::string WhatIsWrong(Phone& phone) {  // now; a copy finds out, so that the player goes on undisturbed
    if (!phone.thrown.empty()) return phone.thrown.front();
    return Story::Of([&](auto&) {
               const std::string stops = Seeker(phone).WhatStops();
               return phone.thrown.empty() ? stops : phone.thrown.front();
           })
        .end;
}

Story Play(Phone& phone, unsigned seed) {
    return Story::Of([&](const Story::Tell& tell) {
        const auto act = [&](const std::string& words) { tell(words), phone.Do(words); };
        Monkey player(seed);
        act(fmt::format("chance {}", seed));
        act(player.Begin());
        act("press BtnGuestLogin");
        constexpr int kLooks = 30, kSteps = 25;
        for (int look = 0; look < kLooks; ++look) {
            for (int step = 0; step < kSteps && phone.thrown.empty(); ++step) act(player.Act()), act(player.Pause());
            if (const std::string wrong = WhatIsWrong(phone); !wrong.empty()) return wrong;
        }
        return std::string();
    });
}

Story Replay(Phone& phone, const Words& all) {
    return Story::Of([&](const Story::Tell& tell) {
        for (const std::string& words : all)
            if (phone.thrown.empty()) tell(words), phone.Do(words);
        return WhatIsWrong(phone);
    });
}

void Report(unsigned seed, const Story& story) {
    std::string text = fmt::format("player {}: {}\n", seed, story.end);
    for (const std::string& words : story.words) text += "    " + words + '\n';
    std::cout << text << std::flush;  // at once, as others write too
}

bool PlayAll(Phone& phone, unsigned first, unsigned step, unsigned count) {
    std::set<std::string> known;
    for (unsigned seed = first; seed < count; seed += step) {
        const Story story = Play(phone, seed);
        if (story.end.empty()) continue;
        Report(seed, {{}, story.end});
        if (!known.insert(story.Kind()).second) continue;
        Report(seed, story.Shortened([&](const Words& words) { return Replay(phone, words); }));
    }
    return known.empty();
}

int Show(Phone& phone, const std::string& file) {
    std::ifstream lines(file);
    for (std::string line; std::getline(lines, line);) phone.Do(line);
    std::cout << engine::Screen::Outline() << WhatIsWrong(phone) << std::endl;
    return 0;
}

}  // namespace

int main(int count, char** arguments) {
    Phone phone;
    const std::string first = count > 1 ? arguments[1] : "1000";
    if (!std::isdigit(first[0])) _exit(Show(phone, first));
    const unsigned players = unsigned(std::stoul(first));
    const unsigned processes = count > 2 ? unsigned(std::stoul(arguments[2])) : std::thread::hardware_concurrency();
    for (unsigned i = 0; i < processes; ++i)
        if (fork() == 0) _exit(PlayAll(phone, i, processes, players) ? 0 : 1);
    bool fine = true;
    for (int status = 0; wait(&status) > 0;) fine = fine && status == 0;
    std::cout << players << " players: " << (fine ? "all could go on" : "see above") << std::endl;
    _exit(fine ? 0 : 1);  // the game itself isn't ended
}
