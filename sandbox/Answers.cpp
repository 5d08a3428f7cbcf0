/*
 * Finds the function that answers a request by the request's type. The first lookup lets the
 * topics fill one table, which doesn't change afterwards, so the pointers handed out stay valid
 * for the rest of the run.
 */
#include "sandbox/Answers.h"

namespace VX::sandbox {

const Answers::Answer* Answers::Find(const Message& request) {
    static const Answers all = [] {
        Answers answers;
        for (auto* topic :
             {AnswerLogins,   AnswerSpins,      AnswerAttacks,  AnswerRaids,   AnswerMines,  AnswerRivals,
              AnswerVillages, AnswerActivities, AnswerCards,    AnswerPets,    AnswerNews,   AnswerShops,
              AnswerSignIns,  AnswerAds,        AnswerTowers,   AnswerPlans,   AnswerQuests, AnswerFriends,
              AnswerRanks,    AnswerBoards,     AnswerSpecials, AnswerTravels, AnswerUnions, AnswerCommands})
            topic(answers);
        return answers;
    }();
    const auto answer = all.mAnswers.find(request.GetDescriptor());
    return answer == all.mAnswers.end() ? nullptr : &answer->second;
}

}  // namespace VX::sandbox
