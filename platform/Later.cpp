/*
 * Queues answers with their due times and runs them from the frame's incoming signal, which the
 * first call of Later hooks up once.
 */
#include "platform/Later.h"

#include <list>

#include "engine/base/Time.h"
#include "engine/program/Log.h"
#include "engine/scene/Frame.h"

namespace platform {
namespace {

struct Answer {
    double due;
    std::function<void()> run;
};
std::list<Answer> awaited;

void Deliver() {
    // Due answers move to a list of their own before the first one runs. An answer may therefore
    // call Later itself: what it adds waits for another Deliver.
    std::list<Answer> due;
    for (auto answer = awaited.begin(); answer != awaited.end();) {
        const auto next = std::next(answer);
        if (engine::Time::real >= answer->due) due.splice(due.end(), awaited, answer);
        answer = next;
    }
    for (auto& answer : due) engine::Guarded("phone service", answer.run);
}

}  // namespace

void Later(std::function<void()> answer, double seconds) {
    [[maybe_unused]] static const bool hooked =
        (engine::Frame::OnIncoming() += engine::Callback<>(engine::Process(), Deliver), true);
    awaited.push_back({engine::Time::real + seconds, std::move(answer)});
}

}  // namespace platform
