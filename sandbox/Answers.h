#pragma once
#include <functional>
#include <unordered_map>

#include "sandbox/Game.h"

namespace VX::sandbox {

// Who answers which request. A topic's function adds what its file answers:
//
//     void Sign(Game& game, const pb::CTS_SIGN_DAY_REWARD_MSG& request, pb::STC_SIGN_DAY_REWARD_MSG& reply) {…}
//     void AnswerSigns(Answers& answers) { answers.Add(Sign); }
//
// The reply already carries what it repeats of the request. A request that nobody answers gets just that.
class Answers {
public:
    using Message = google::protobuf::Message;
    using Answer = std::function<void(Game&, const Message& request, Message& reply)>;

    static const Answer* Find(const Message& request);  // null when nobody answers it

    template <class Request, class Reply>
    void Add(void (*answer)(Game&, const Request&, Reply&)) {
        mAnswers[Request::descriptor()] = [answer](Game& game, const Message& request, Message& reply) {
            answer(game, static_cast<const Request&>(request), static_cast<Reply&>(reply));
        };
    }

private:
    std::unordered_map<const google::protobuf::Descriptor*, Answer> mAnswers;
};

void AnswerLogins(Answers&);
void AnswerSpins(Answers&);
void AnswerAttacks(Answers&);
void AnswerRaids(Answers&);
void AnswerMines(Answers&);
void AnswerRivals(Answers&);
void AnswerVillages(Answers&);
void AnswerActivities(Answers&);
void AnswerCards(Answers&);
void AnswerPets(Answers&);
void AnswerNews(Answers&);
void AnswerShops(Answers&);
void AnswerSignIns(Answers&);
void AnswerAds(Answers&);
void AnswerTowers(Answers&);
void AnswerPlans(Answers&);
void AnswerQuests(Answers&);
void AnswerFriends(Answers&);
void AnswerRanks(Answers&);
void AnswerBoards(Answers&);
void AnswerSpecials(Answers&);
void AnswerTravels(Answers&);
void AnswerUnions(Answers&);
void AnswerCommands(Answers&);

}  // namespace VX::sandbox
