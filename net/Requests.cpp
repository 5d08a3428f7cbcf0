/*
 * Matches replies to the requests that are still remembered, and tells each asker once how its
 * request ended. A reply passes through Arrived, then its handler, then TellAsker; mArrived,
 * mError and the late flag hold its state in between. GiveUpLost runs beside this and turns
 * silence into NoAnswer, but keeps the request so that a late reply still finds it. ForgetLost
 * drops such leftovers once a sync has shown what became of them.
 */
#include "net/Requests.h"

#include <algorithm>

#include "core/EventManager.h"
#include "data/events/ProgramEvents.h"
#include "engine/base/Time.h"

namespace VX {
namespace {

constexpr double kPatience = 12;  // seconds, as for the waiting mask

}  // namespace

void Requests::Await(int number, Asker asker) {
    // Numbers start at 1, so the 0 of an empty Sent finds nothing and its asker is dropped
    // uncalled.
    const auto sent = std::ranges::find(mRequests, number, &Request::number);
    if (sent != mRequests.end()) sent->asker = std::move(asker);
}

bool Requests::TakeOver(const std::string& frame, const Asker& asker) {
    const auto same = std::ranges::find(mRequests, frame, &Request::frame);
    if (same == mRequests.end() || same->isGivenUp) return false;
    // The new asker is in place before the old one is told, so whatever the old one does in
    // response already meets the new state.
    std::exchange(same->asker, asker)(Outcome::NoAnswer);
    return true;
}

bool Requests::AwaitAgain(int id, const Asker& asker) {
    const auto isOpen = [id](const Request& each) { return each.id == id && each.isGivenUp && !each.isSettled; };
    const auto open = std::ranges::find_if(mRequests, isOpen);
    if (open == mRequests.end()) return false;
    // Takes back one entry of this kind only, so the reply no longer counts as late while others
    // that were lost still do.
    if (const auto lost = mLost.find(id); lost != mLost.end()) mLost.erase(lost);
    open->isGivenUp = false;
    open->since = mNow;
    open->asker = asker;
    return true;
}

bool Requests::Contains(const std::string& frame) const {
    return std::ranges::find(mRequests, frame, &Request::frame) != mRequests.end();
}

bool Requests::IsUnderWay(int id) const {
    return std::ranges::any_of(mRequests, [=, this](const Request& each) {
        // The request whose reply is being handled is still in the list, and must not count as one
        // to come.
        return each.id == id && !each.isGivenUp && each.number != mArrived;
    });
}

void Requests::Arrived(int request, int scene) {
    const auto first = [=, this](int wanted) {
        const auto found = std::ranges::find_if(
            mRequests, [=](const Request& each) { return each.id == request && (!wanted || each.scene == wanted); });
        return found == mRequests.end() ? 0 : found->number;
    };
    mArrived = first(scene);
    // No request has the reply's scene, as when a refusal leaves it out: the oldest of the kind is
    // taken. With scenes 1 and 3 waiting, a reply for 3 finds the second, one for 2 the first.
    if (!mArrived) mArrived = first(0);
    mError = 0;
    const auto arrived = std::ranges::find(mRequests, mArrived, &Request::number);
    const auto lost = mLost.find(request);
    mIsLate = lost != mLost.end() && (arrived == mRequests.end() || arrived->isGivenUp);
    if (mIsLate) mLost.erase(lost);
}

bool Requests::IsAwaited() const {
    const auto arrived = std::ranges::find(mRequests, mArrived, &Request::number);
    return arrived != mRequests.end() && arrived->asker;
}

// What was given up before this sync was asked for has been answered by now, or never will be. The same goes for syncs.
void Requests::ForgetLost() {
    const auto arrived = std::ranges::find(mRequests, mArrived, &Request::number);
    // A sync that answers a request already given up serves the next one still waiting as well, so
    // the reply is credited to that one.
    const auto awaited = std::find_if(arrived, mRequests.end(),
                                      [&](const Request& each) { return each.id == arrived->id && !each.isGivenUp; });
    if (awaited != mRequests.end()) mArrived = awaited->number;
    // With 4 given up, 5 the sync and 6 sent after it, 4 is settled and erased below, while 6
    // stays open. Without a matching request, all are settled.
    for (Request& each : mRequests) each.isSettled |= !mArrived || each.number < mArrived;
    std::erase_if(mRequests, [](const Request& each) { return each.isGivenUp && each.isSettled; });
}

void Requests::TellAsker() {
    const auto arrived = std::ranges::find(mRequests, std::exchange(mArrived, 0), &Request::number);
    if (arrived == mRequests.end()) return;
    const Asker asker = std::move(arrived->asker);
    // Erased before the asker is told, so that it may send the same request again without Contains
    // finding the old one.
    mRequests.erase(arrived);
    asker(mError ? Outcome::Refused : Outcome::Fine);
}

void Requests::GiveUpLost() {
    // A frame adds one second at most: after a minute asleep, requests have aged by 1, not 60, and
    // their replies still have time to come.
    mNow += std::min(engine::Time::realDelta, 1.0);
    const auto isLost = [this](const Request& each) { return !each.isGivenUp && mNow > each.since + kPatience; };
    // The search starts from the beginning each round, because listeners and askers may add or
    // remove requests. Marking the request as given up first is what lets the loop end.
    for (auto lost = mRequests.begin(); (lost = std::ranges::find_if(mRequests, isLost)) != mRequests.end();) {
        lost->isGivenUp = true;
        mLost.insert(lost->id);
        const Asker asker = std::exchange(lost->asker, {});
        EventManager::Broadcast(EventIds::NetEvent_NoAnswer);
        asker(Outcome::NoAnswer);
    }
}

}  // namespace VX
