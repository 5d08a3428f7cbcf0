/*
 * Keeps the callbacks that Topic objects register during static initialization and runs each kind
 * in the order of registration. Requests are matched by their protobuf descriptor.
 */
#include "sandbox/Rules.h"

namespace VX::sandbox {

// Built on first use, so topics can register whichever file is initialized first.
Rules& Rules::All() {
    static Rules all;
    return all;
}

const Rules::Answering* Rules::Find(const Message& request) const {
    const auto found = mAnswers.find(request.GetDescriptor());
    return found == mAnswers.end() ? nullptr : &found->second;
}

void Rules::MakePlayer(Game& game) const {
    for (auto* make : mNewPlayer) make(game);
    CompletePlayer(game);
}

void Rules::CompletePlayer(Game& game) const {
    for (auto* add : mProvided) add(game);
}

void Rules::BeginDay(Game& game) const {
    for (auto* begin : mNewDay) begin(game);
}

void Rules::BeginWeek(Game& game) const {
    for (auto* begin : mNewWeek) begin(game);
}

void Rules::Pass(Game& game, int64_t ms) const {
    for (auto* pass : mMeanwhile) pass(game, ms);
}

void Rules::TellAll(Game& game) const {
    for (auto* tell : mTell) tell(game);
}

}  // namespace VX::sandbox
