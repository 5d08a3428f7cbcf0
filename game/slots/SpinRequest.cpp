/*
 * Fetches spin results from the server, with one request under way at a time. AskAhead sends it
 * and waits, OnSpinResponse stores the answer in mAhead, and Ask moves that into mResult for the
 * spin. Awake must have registered the listener, or the wait wouldn't end.
 */
#include "game/slots/SpinRequest.h"

#include <algorithm>

#include "core/EventManager.h"
#include "data/Global.h"
#include "data/events/SlotEvents.h"
#include "net/NetProxy.h"

namespace VX {

WIDGET(SpinRequest);

using engine::Time;

namespace {

// Stands in for a missing result: a coin award whose value is left at 0, with three different
// symbols.
Record<pb::SpinResult> NothingWon() {
    const auto result = NewRecord<pb::SpinResult>();
    result->set_bet(Global::betData->CurBet());
    result->set_awardtype(pb::SPIN_AWARD_COIN);
    for (const SlotSymbol symbol : {SlotSymbol::Spins, SlotSymbol::Steal, SlotSymbol::Attack})
        result->add_slotid(int(symbol));
    result->set_spinuuid("-1");
    return result;
}

}  // namespace

void SpinRequest::Awake() {
    EventManager::Listen(EventIds::Event_Spin_Response, engine::Call<&SpinRequest::OnSpinResponse>(*this));
}

engine::Routine SpinRequest::AskAhead() {
    if (mAhead) co_return;
    // If a request is already under way, this only joins the wait for it.
    if (!std::exchange(mAwaits, true)) NetProxy::ReqSlotMachineStart(Global::betData->CurBet());
    co_await engine::Until([this] { return !mAwaits; });
}

engine::Routine SpinRequest::Ask(double started) {
    co_await AskAhead();
    mResult = std::exchange(mAhead, nullptr);

    constexpr double kLeastTurning = 0.301;  // of real time; what is left of it is waited for in game time
    // An answer after 0.1 seconds leaves 0.201 to wait; one after 0.5 leaves none.
    co_await engine::Seconds(std::max(0.0, kLeastTurning - (Time::real - started)));
    if (!mResult) Global::playerData->UpdateLastSpinResult(mResult = NothingWon());
}

// What comes after its spin was given up is the next spin's.
void SpinRequest::OnSpinResponse(const bool& success) {
    mAwaits = false;
    if (success && !mAhead) mAhead = Global::playerData->LastSlotResult;
}

std::array<SlotSymbol, 3> SpinRequest::Symbols() const {
    std::array<SlotSymbol, 3> symbols;
    // Needs a result with at least three slot ids.
    std::ranges::transform(mResult->slotid().begin(), mResult->slotid().begin() + 3, symbols.begin(),
                           [](int symbol) { return SlotSymbol(symbol); });
    return symbols;
}

}  // namespace VX
