/*
 * Turns a line of text into a change of the game. Command takes the first word as a name and looks
 * it up in kOfPlayer, whose commands first make a player if there is none, and then in kOthers.
 * The function it finds reads its own arguments from the same Words, which goes on where the last
 * read stopped, so the order of the reads is the order of the words in the line. What is missing
 * or unknown is thrown as a runtime_error. A client's CTS_GM_COMMAND_MSG takes the same way
 * through FromClient.
 */
#include "sandbox/Commands.h"

#include <google/protobuf/util/json_util.h>

#include <sstream>

#include "sandbox/Rules.h"

namespace VX::sandbox {
namespace {

class Words {
public:
    explicit Words(const std::string& line) : mWords(line) {}

    std::string Next() {
        std::string word;
        if (!(mWords >> word)) throw std::runtime_error("there is a word missing");
        return word;
    }
    int64_t Number() {
        int64_t number = 0;
        if (!(mWords >> number)) throw std::runtime_error("there is a number missing");
        return number;
    }
    // Keeps the space before what is left, and is empty at the end of the line. "name 7 Ann Lee"
    // thus gives "Ann" from Next and " Lee" from here, which joined make the whole name.
    std::string Rest() {
        std::string rest;
        std::getline(mWords, rest);
        return rest;
    }
    pb::SpinAwardType Award() {
        pb::SpinAwardType award{};
        const std::string word = Next();
        // The line has the short name: ATTACK is looked up as SPIN_AWARD_ATTACK.
        if (!pb::SpinAwardType_Parse("SPIN_AWARD_" + word, &award)) throw std::runtime_error("no award: " + word);
        return award;
    }
    pb::COMMAND_ID Request() {
        pb::COMMAND_ID id{};
        const std::string word = Next();
        // The same enum also has the server's messages, so that a name can be known and still be
        // no request.
        if (!pb::COMMAND_ID_Parse(word, &id) || !word.starts_with("CTS_"))
            throw std::runtime_error("no request: " + word);
        return id;
    }

private:
    std::istringstream mWords;
};

void Refuse(Game& game, Words& words) {
    const auto request = words.Request();
    const std::string reason = words.Next();
    pb::RESULT_CODE code{};
    if (!pb::RESULT_CODE_Parse(reason, &code)) throw std::runtime_error("no result code: " + reason);
    game.Refuse(request, code);
}

void Push(Game& game, Words& words) {
    const std::string name = words.Next();
    const auto message = Game::MakeMessage(name);
    if (!message) throw std::runtime_error("no message: " + name);
    const auto read = google::protobuf::util::JsonStringToMessage(words.Rest(), message.get());
    if (!read.ok()) throw std::runtime_error(read.ToString());
    game.Push(*message);
}

// Past the guide, with a village as it is then.
void GrowUp(Game& game, Words& words) {
    constexpr int kGuideSteps = 200, kSpins = 200;
    const int level = int(words.Number());
    // Checked before anything is changed, so that a level that doesn't exist leaves the player as
    // they were.
    if (!game.tables.CfgBuilding.Get(10000 + level)) throw std::runtime_error("no village has this level");
    auto& village = game.Village();
    constexpr int kLevelsOfAChapter = 20;
    // Kept because OpenChapter may change the village's id, and RaiseOffers is told the one from
    // before.
    const int before = village.id();
    // Levels 1 to 20 belong to chapter 1, and level 21 gives 20 / 20 + 1 = 2. Beyond the last
    // chapter the village stays in that one.
    game.OpenChapter(village, std::min((level - 1) / kLevelsOfAChapter + 1, game.tables.Param(GlobalParam::Chapters)));
    game.RaiseOffers(before);
    for (auto& building : *village.mutable_bulidings()) game.SetLevel(village, building, level);
    // Cleared first, so that no step is in the list twice.
    game.Values().clear_guidevalues();
    for (int step = 1; step <= kGuideSteps; ++step) {
        auto& done = *game.Values().add_guidevalues();
        done.set_id(step);
        done.set_value(1);
    }
    game.Values().set_spincounter(kSpins);
    game.LayEggs();
    game.Grow();
}

void SufferAttack(Game& game, Words&) {
    const auto rival = game.AnyRival();
    game.SufferAttack(rival);
    game.LoseMineFight(rival, true);
}

using Commands = std::map<std::string, void (*)(Game&, Words&)>;

// What happens to the player, who is made first when there is none.
const Commands kOfPlayer = {
    {"item",
     [](Game& game, Words& words) {
         // Read in a statement of its own, since C++ leaves open which argument of a call is
         // evaluated first, and the two numbers could change places.
         const auto item = words.Number();
         game.Give(int(item), words.Number());
     }},
    {"coin", [](Game& game, Words& words) { game.Give(pb::BELONG_GOLD_COIN, words.Number()); }},
    {"cards",
     [](Game& game, Words& words) {
         // Read once before the loop, as each call of Number takes another word from the line.
         const auto group = words.Number();
         std::vector<int> ids;
         for (const auto& row : game.tables.CfgCards.items())
             if (row.groupId() == group) ids.push_back(row.id());
         game.GiveCards(ids);
     }},
    {"attacked", SufferAttack},
    {"grow", GrowUp},
    {"explore", [](Game& game, Words& words) { game.Explore(int(words.Number())); }},
    {"friends", [](Game& game, Words& words) { game.KeepFriends(int(words.Number())); }},
    {"union", [](Game& game, Words& words) { game.JoinLively(int(words.Number())); }},
    {"score", [](Game& game, Words& words) { game.Score(Deed::Attack, int(words.Number())); }},
};

const Commands kOthers = {
    {"award", [](Game& game, Words& words) { game.nextAward = words.Award(); }},
    {"weight",
     [](Game& game, Words& words) {
         const auto award = words.Award();
         game.weights[award] = int(words.Number());
     }},
    {"reels",
     [](Game& game, Words& words) {
         std::vector<int> symbols(3);
         // All three are read before the game is touched, so a line with too few numbers changes
         // nothing.
         for (int& symbol : symbols) symbol = int(words.Number());
         game.nextAward = pb::SPIN_AWARD_COIN;
         game.nextReels = symbols;
     }},
    {"fights",
     [](Game& game, Words& words) {
         const std::string outcome = words.Next();
         // Without a value the outcome is left to chance; "won" gives true and "lost" false.
         game.fightsWon = outcome == "chance" ? std::nullopt : std::optional(outcome == "won");
     }},
    {"refuse", Refuse},
    {"drop", [](Game& game, Words& words) { game.Drop(words.Request()); }},
    {"hold", [](Game& game, Words& words) { game.Hold(words.Request()); }},
    {"release", [](Game& game, Words&) { game.Release(); }},
    {"slow", [](Game& game, Words& words) { game.Slow(int(words.Number())); }},
    {"late", [](Game& game, Words& words) { game.PushLate(int(words.Number())); }},
    {"push", Push},
    {"cut", [](Game& game, Words&) { game.Cut(); }},
    {"pass", [](Game& game, Words& words) { game.Pass(words.Number() * 60'000); }},
    {"name",
     [](Game& game, Words& words) {
         const auto rival = Game::RobotId(int(words.Number()));
         game.names[rival] = words.Next() + words.Rest();
     }},
    {"maintenance", [](Game& game, Words& words) { game.serverList.maintenance = words.Next() == "on"; }},
    {"version", [](Game& game, Words& words) { game.serverList.version = words.Next(); }},
    {"file",
     [](Game& game, Words& words) {
         const std::string name = words.Next();
         game.files[name] = words.Rest();
     }},
};

// What Command throws ends in AnswerOrRefuse, and the client gets FAILURE as the result.
void FromClient(Game& game, const pb::CTS_GM_COMMAND_MSG& request, pb::STC_GM_COMMAND_MSG&) {
    Command(game, request.command());
}

const Topic commands([](Rules& rules) { rules.Answer(FromClient); });

}  // namespace

void Command(Game& game, const std::string& line) {
    Words words(line);
    const std::string name = words.Next();
    if (const auto own = kOfPlayer.find(name); own != kOfPlayer.end()) {
        if (!game.HasPlayer()) game.MakePlayer("Vera");
        return own->second(game, words);
    }
    const auto other = kOthers.find(name);
    if (other == kOthers.end()) throw std::runtime_error("no command: " + name);
    other->second(game, words);
}

}  // namespace VX::sandbox
