// The account's characters: who they are, and who of them plays.
#include <fmt/ranges.h>

#include "sandbox/Rules.h"

namespace VX::sandbox {
namespace {

// The highest number under which FindCharacters looks for a file. IdFor steps by one more than
// this, so two numbers up to it can't arrive at the same id.
constexpr int kMost = 99;

int64_t Now() {
    using namespace std::chrono;
    return duration_cast<milliseconds>(system_clock::now().time_since_epoch()).count();
}

// Who plays is kept in the game itself, not in others, and so is added apart. Sorting by id keeps
// the order the same whoever plays.
void List(Game& game, const pb::CTS_USER_ALL_PLAYER_MSG&, pb::STC_USER_ALL_PLAYER_MSG& reply) {
    reply.set_currentplayerid(game.Id());
    *reply.add_players() = game.Self();
    for (const Character& other : game.others) *reply.add_players() = other.Self();
    std::ranges::sort(*reply.mutable_players(), {}, &pb::PlayerSimpleInfo::playerid);
}

void Change(Game& game, const pb::CTS_USER_CHANGE_PLAYER_MSG& request, pb::STC_USER_CHANGE_PLAYER_MSG&) {
    if (request.playerid() == game.Id()) return;
    const auto other = std::ranges::find(game.others, request.playerid(), &Character::Id);
    if (other == game.others.end()) throw Refusal{pb::PARAMETER_ERROR};
    game.Play(*other);
}

void Add(Game& game, const pb::CTS_USER_CREATE_PLAYER_MSG&, pb::STC_USER_CREATE_PLAYER_MSG&) {
    // The one added is who plays now: with a limit of 4, three others already leave no room.
    if (int(game.others.size()) + 1 >= game.tables.Param(GlobalParam::MostRoles))
        throw Refusal{pb::CREATE_PLAYER_LIMIT};
    game.Play(game.Nobody());
}

const Topic characters([](Rules& rules) {
    rules.Answer(List);
    rules.Answer(Change);
    rules.Answer(Add);
});

}  // namespace

Game::Game(const std::filesystem::path& first, std::function<void(const std::string&)> warn, Tables from)
    : tables(std::move(from)), mFirst(first), mWarn(std::move(warn)) {
    serverList.version = tables.clientVersion;
    // Before FindCharacters, because Returned measures against this time how long a character has
    // been away.
    memory.time = Now();
    if (!first.empty()) FindCharacters();
    const auto last = std::ranges::max_element(others, {}, &Character::playedAt);
    if (last == others.end()) return;
    static_cast<Character&>(*this) = Returned(*last);
    others.erase(last);
    TellLost();
}

void Game::FindCharacters() {
    std::vector<std::string> failures;
    for (int number = 1; number <= kMost; ++number) {
        if (!exists(FileOf(number))) continue;
        bool isRead = false;
        try {
            Character left = ReadFile(number);
            isRead = true;
            if (!left.HasPlayer()) continue;
            // Called only for what it may throw. The character is kept as it was read and gets its
            // time when it comes to play.
            Returned(left);  // else nobody could play on
            others.push_back(std::move(left));
        } catch (const std::exception& failure) {
            const auto* problem =
                isRead ? "the player in {} doesn't go with the game's tables. Repair one or the other: {}"
                       : "can't read the player in {}. Repair the file, or move it away to begin anew: {}";
            failures.push_back(fmt::format(fmt::runtime(problem), FileOf(number).string(), failure.what()));
        }
    }
    // One character who can be played is enough to start, and the failures are then only warnings.
    if (others.empty() && !failures.empty()) throw std::runtime_error(fmt::format("{}", fmt::join(failures, "\n")));
    for (const std::string& failure : failures) mWarn(failure);
    // Two files may hold the same id, as when one is a copy of the other. The lower number keeps
    // it, and the other is read again with a new one: number 2 gets 10002, or 10102 if that is
    // taken.
    for (auto copy = others.begin(); copy != others.end(); ++copy)
        if (std::ranges::count(others.begin(), copy, copy->Id(), &Character::Id))
            *copy = ReadFile(copy->number, IdFor(copy->number));
}

Character Game::ReadFile(int number, int64_t newId) const {
    Character left = Read(FileOf(number), tables, newId);
    left.number = number;
    return left;
}

std::filesystem::path Game::FileOf(int number) const {
    // With saves/me.json as the first file, number 3 is kept in saves/me-3.json.
    if (number == 1 || mFirst.empty()) return mFirst;
    return mFirst.parent_path() / fmt::format("{}-{}{}", mFirst.stem().string(), number, mFirst.extension().string());
}

// Nobody else's, also not that of a character whose file can't be read.
int64_t Game::IdFor(int number) const {
    int64_t id = 10000 + number;
    while (std::ranges::count(others, id, &Character::Id)) id += kMost + 1;
    return id;
}

Character Game::Nobody() const {
    Character nobody;
    const auto isTaken = [this](int number) {  // maybe by one who isn't saved yet
        // A file counts even if it couldn't be read, so that a new character isn't saved over it.
        return number == this->number || std::ranges::count(others, number, &Character::number) ||
               exists(FileOf(number));
    };
    while (isTaken(nobody.number)) ++nobody.number;
    return nobody;
}

// A game of their own, in which no client hears of all that happens at once.
Character Game::Returned(const Character& left) {
    Game alone({}, {}, tables);
    static_cast<Character&>(alone) = left;
    alone.random.seed(random());
    if (left.HasPlayer()) {
        alone.OpenChapter(alone.Village(), alone.Village().id());
        Rules::All().CompletePlayer(alone);
    }
    // The longest of three: game time, real time since the file was saved, and 0, so that time
    // never runs backwards. If a clock was 24 hours ahead when it was saved 2 hours ago, the first
    // gives -22 hours and the second 2, so 2 hours pass.
    const int64_t saved = left.savedAt ? Now() - left.savedAt : 0;  // as their clock may be ahead
    alone.Pass(std::max<int64_t>({memory.time - left.memory.time, saved, 0}));
    return alone;
}

void Game::Play(const Character& another) {
    // A copy is made first, since another may be an element of others, which is changed below.
    Character next = Returned(another);
    Save();  // who plays until now: nothing of them may be lost
    std::swap(static_cast<Character&>(*this), next);
    std::erase_if(others, [&](const Character& other) { return other.Id() == Id(); });
    // After the swap, next is who played until now.
    if (next.HasPlayer()) others.push_back(std::move(next));
    session.clear();
    Leave();
    // Save must write the new playedAt even if nothing else happens, as the next start picks the
    // character by it.
    mChanged = true;
    TellLost();
}

void Game::TellLost() {
    if (lost.empty()) return;
    mChanged = true;
    mWarn(fmt::format(
        "the tables no longer have {}: what the player had of that is left out. The file as it was stays in {}",
        fmt::join(lost, ", "), AsItWas(FileOf(number))));
}

void Game::Save() {
    if (mFirst.empty() || !mChanged || !HasPlayer()) return;
    playedAt = Now();
    // Later than all others even if the system's clock was set back: with another at 5000 and a
    // clock at 4000, this becomes 5001.
    for (const Character& other : others) playedAt = std::max(playedAt, other.playedAt + 1);
    Write(FileOf(number), Now());
    mChanged = false;
}

}  // namespace VX::sandbox
