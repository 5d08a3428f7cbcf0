#pragma once
#include <functional>
#include <unordered_map>
#include <vector>

#include "sandbox/Game.h"

namespace VX::sandbox {

// How the game is played: who answers which request, what a new player gets and what time brings.
//
// Some fields are filled in by their names, in all records, so that no rule has to:
//   what a reply has in common with its request   repeats that, before the rules see it (Exchange.cpp)
//   currentCoin, currentDiamond, razurCard        of a reply are what the player has after it (Game.cpp)
//   leftMs, cdTime, pastTimeMs and the like       count by themselves as time passes (Clock.cpp)
class Rules {
public:
    using Message = google::protobuf::Message;
    using Answering = std::function<void(Game&, const Message& request, Message& reply)>;

    static Rules& All();

    // A request that nobody answers gets a reply that only repeats it.
    template <class Request, class Reply>
    void Answer(void (*answer)(Game&, const Request&, Reply&)) {
        mAnswers[Request::descriptor()] = [answer](Game& game, const Message& request, Message& reply) {
            answer(game, static_cast<const Request&>(request), static_cast<Reply&>(reply));
        };
    }
    void NewPlayer(void (*make)(Game&)) { mNewPlayer.push_back(make); }
    // What each player has by today's tables: their prices and goals, too. Called for a new one, and for a saved one,
    // since when the tables may have changed: a goal that is now as low as the player has come is reached, and what was
    // claimed is never claimable again.
    void Provide(void (*add)(Game&)) { mProvided.push_back(add); }
    void NewDay(void (*begin)(Game&)) { mNewDay.push_back(begin); }
    void NewWeek(void (*begin)(Game&)) { mNewWeek.push_back(begin); }
    // Called several times a second, or once for all the time of an absence. Days begin and countdowns run before, and
    // no topic relies on another one's having come first.
    void Meanwhile(void (*pass)(Game&, int64_t ms)) { mMeanwhile.push_back(pass); }
    // What clients show without asking anew: they hear it when a new day or chapter has changed a lot.
    void Tell(void (*tell)(Game&)) { mTell.push_back(tell); }

    const Answering* Find(const Message& request) const;  // null when nobody answers it
    void MakePlayer(Game& game) const;
    void CompletePlayer(Game& game) const;
    void BeginDay(Game& game) const;
    void BeginWeek(Game& game) const;
    void Pass(Game& game, int64_t ms) const;
    void TellAll(Game& game) const;

private:
    std::unordered_map<const google::protobuf::Descriptor*, Answering> mAnswers;
    std::vector<void (*)(Game&)> mNewPlayer, mProvided, mNewDay, mNewWeek, mTell;
    std::vector<void (*)(Game&, int64_t ms)> mMeanwhile;
};

// The record with this id, which joins the others if need be.
template <class Records>
auto& FindOrAdd(Records& records, int id) {
    for (auto& record : records)
        if (record.id() == id) return record;
    auto& added = *records.Add();
    added.set_id(id);
    return added;
}

// Each topic has a file, which adds its rules to the others:
//
//     void Sign(Game& game, const pb::CTS_SIGN_DAY_REWARD_MSG& request, pb::STC_SIGN_DAY_REWARD_MSG& reply) {…}
//     const Topic signIn([](Rules& rules) { rules.Answer(Sign); });
struct Topic {
    explicit Topic(void (*add)(Rules&)) { add(Rules::All()); }
};

}  // namespace VX::sandbox
