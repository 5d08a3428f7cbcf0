#pragma once
#include <functional>
#include <unordered_map>
#include <vector>

#include "sandbox/Game.h"

namespace VX::sandbox {

// How the game is played: who answers which request, what a new player gets and what begins anew each day.
class Rules {
public:
    using Message = google::protobuf::Message;
    using Answering = std::function<void(Game&, const Message& request, Message& reply)>;

    static Rules& All();

    // The reply already carries what it repeats of the request. A request that nobody answers gets just that.
    template <class Request, class Reply>
    void Answer(void (*answer)(Game&, const Request&, Reply&)) {
        mAnswers[Request::descriptor()] = [answer](Game& game, const Message& request, Message& reply) {
            answer(game, static_cast<const Request&>(request), static_cast<Reply&>(reply));
        };
    }
    void NewPlayer(void (*make)(Game&)) { mNewPlayer.push_back(make); }
    void NewDay(void (*begin)(Game&)) { mNewDay.push_back(begin); }
    void NewWeek(void (*begin)(Game&)) { mNewWeek.push_back(begin); }

    const Answering* Find(const Message& request) const;  // null when nobody answers it
    void MakePlayer(Game& game) const;
    void BeginDay(Game& game) const;
    void BeginWeek(Game& game) const;

private:
    std::unordered_map<const google::protobuf::Descriptor*, Answering> mAnswers;
    std::vector<void (*)(Game&)> mNewPlayer, mNewDay, mNewWeek;
};

// Each topic has a file, which adds its rules to the others:
//
//     void Sign(Game& game, const pb::CTS_SIGN_DAY_REWARD_MSG& request, pb::STC_SIGN_DAY_REWARD_MSG& reply) {…}
//     const Topic signIn([](Rules& rules) { rules.Answer(Sign); });
struct Topic {
    explicit Topic(void (*add)(Rules&)) { add(Rules::All()); }
};

}  // namespace VX::sandbox
