// year: how far three people come in a year of the local game, day by day. Fails when one of them stands still for two
// days, or has no spins left before the end of a visit.
#include <future>
#include <iostream>

#include "sandbox/year/Person.h"

using namespace VX::sandbox;

namespace {

// One person with the record of their days. The level starts at 0, so reaching level 1 on the
// first day counts as a rise.
struct Progress {
    std::shared_ptr<Person> person;
    int level = 0, still = 0, longestStill = 0;

    std::string SpendDay() {
        person->SpendDay();
        const auto& village = person->game.Village();
        // Counts days in a row without a higher level; somebody who has built everything is never
        // counted as standing still.
        still = village.level() > level || person->HasBuiltAll() ? 0 : still + 1;
        longestStill = std::max(longestStill, still);
        level = village.level();
        return fmt::format("{:>4}{:>6}{:>8}{:>7}{:>7}", village.id(), level, village.spin(), person->spins,
                           person->game.Values().playerpata().layers_size());
    }
};

}  // namespace

int main(int count, char** arguments) {
    constexpr int kYear = 365;
    const int days = count > 1 ? std::stoi(arguments[1]) : kYear;
    std::vector<Progress> all;
    for (const Person::Habits& habits : {Person::Habits{"once a day", 1}, {"four times", 4}, {"buys too", 4, 103}}) {
        all.push_back({std::make_shared<Person>(habits)});
        all.back().person->Enter();
    }
    std::cout << "    ";
    for (const auto& progress : all) std::cout << fmt::format(" |{:^32}", progress.person->habits.name);
    std::cout << "\nday ";
    for (size_t i = 0; i < all.size(); ++i) std::cout << " | chapt level  spins  played  tower";
    std::cout << '\n';
    for (int day = 1; day <= days; ++day) {
        std::cout << fmt::format("{:>4}", day);
        std::vector<std::future<std::string>> lines;
        // Each task works on a Person and Game of its own, so they can run at the same time. They
        // hold pointers into the vector, which mustn't grow meanwhile.
        for (auto& progress : all) lines.push_back(std::async(&Progress::SpendDay, &progress));
        // Waits in the order of the columns, whichever day ends first, and rethrows what went
        // wrong in it.
        for (auto& line : lines) std::cout << " |" << line.get();
        std::cout << std::endl;
    }
    bool fine = true;
    for (const auto& [person, level, still, longestStill] : all) {
        std::cout << fmt::format("{}: {} days without a level at most, shortest visit {:.1f} minutes\n",
                                 person->habits.name, longestStill, person->shortestVisit);
        // The shortest visit starts at 10 and can only fall, so anything below means that a visit
        // ran out of spins.
        fine = fine && longestStill < 2 && person->shortestVisit >= 10;
    }
    return fine ? 0 : 1;
}
