/*
 * Keeps the requests of all kinds in one list and settles each by a reply, a timer or a takeover.
 * Await appends a request and starts its timer; Arrived and ArrivedForLast pick a request and
 * leave the rest to Tell. The list belongs to one player's model: once that has gone, replies and
 * timers change nothing, and the next Await clears it.
 */
#include "net/Awaited.h"

#include <algorithm>

#include "core/CoroutineRunner.h"
#include "core/EventManager.h"
#include "data/events/ProgramEvents.h"

namespace VX {
namespace {

engine::Routine Later(const engine::Object&, float seconds, engine::Callback<> action) {
    co_await engine::RealSeconds(seconds);
    action();
}

}  // namespace

void Awaited::Await(engine::Callback<Outcome> asker, int key, float patience) {
    if (!sPlayer) sRequests.clear();  // the player before has gone
    sPlayer = Global::playerData.get();
    sRequests.push_back({this, ++sLast, key, std::move(asker), false});
    // The timer keeps the id and not an iterator, as the request may be answered and erased
    // before. Then the search yields the end, and GiveUp returns.
    const auto giveUp = [id = sLast] { GiveUp(std::ranges::find(sRequests, id, &Request::id)); };
    CoroutineRunner& runner = CoroutineRunner::instance();
    runner.StartRoutine(Later(runner, patience, {*sPlayer, giveUp}));
}

void Awaited::AwaitOr(std::function<void()> onFailure) {
    Await({*Global::playerData, [onFailure = std::move(onFailure)](Outcome outcome) {
               if (outcome != Outcome::Fine) onFailure();
           }});
}

bool Awaited::Arrived(Outcome outcome, int key) { return Tell(Find(key), outcome); }

bool Awaited::ArrivedForLast() {
    auto last = sRequests.end();
    for (auto each = sRequests.begin(); each != sRequests.end(); ++each)
        if (each->kind == this) last = each;
    return Tell(last, Outcome::Fine);
}

bool Awaited::TakeOver(int key, engine::Callback<Outcome> asker) {
    const auto request = Find(key);
    if (!sPlayer || request == sRequests.end() || request->isGivenUp) return false;
    // The new asker is in place before the old one hears NoAnswer. The first timer runs on, so the
    // new one has only what is left of that patience.
    std::exchange(request->asker, std::move(asker))(Outcome::NoAnswer);
    return true;
}

void Awaited::Forget() {
    std::erase_if(sRequests, [this](const Request& each) { return each.kind == this; });
}
void Awaited::ForgetLost() { std::erase_if(sRequests, std::mem_fn(&Request::isGivenUp)); }

Awaited::Requests::iterator Awaited::Find(int key) const {
    // Finds the oldest of this kind, given up or not; key 0 fits any.
    return std::ranges::find_if(
        sRequests, [=, this](const Request& each) { return each.kind == this && (!key || each.key == key); });
}

Awaited::Requests::iterator Awaited::Waiting() const {
    return std::ranges::find_if(sRequests,
                                [this](const Request& each) { return each.kind == this && !each.isGivenUp; });
}

bool Awaited::Tell(Requests::iterator request, Outcome outcome) {
    if (!sPlayer || request == sRequests.end()) return false;
    // The request leaves the list before the call, so the asker may start or forget requests
    // without harm to an iterator in use here. A request given up has an empty asker, hence false
    // for a late reply.
    const auto asker = std::move(request->asker);
    sRequests.erase(request);
    const bool waits = bool(asker);
    asker(outcome);
    return waits;
}

void Awaited::GiveUp(Requests::iterator request) {
    if (!sPlayer || request == sRequests.end() || std::exchange(request->isGivenUp, true)) return;
    const auto asker = std::exchange(request->asker, {});
    // A query is dropped at once, so a late reply goes to whoever asks next. Others stay in the
    // list to catch their own late reply.
    if (request->kind->mIsQuery) {
        sRequests.erase(request);
    } else {
        EventManager::Broadcast(EventIds::NetEvent_NoAnswer);
    }
    asker(Outcome::NoAnswer);
}

}  // namespace VX
