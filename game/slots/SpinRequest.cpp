#include "game/slots/SpinRequest.h"

#include <algorithm>

#include "core/EventManager.h"
#include "data/Global.h"
#include "net/NetProxy.h"

namespace VX {

WIDGET(SpinRequest);

using engine::Time;

void SpinRequest::Awake() {
    EventManager::Listen(EventIds::Event_Spin_Response, engine::Call<&SpinRequest::OnSpinResponse>(*this));
}

engine::Routine SpinRequest::Ask(double started) {
    mAnswer.reset();
    NetProxy::ReqSlotMachineStart(Global::betData->CurBet());
    constexpr double kLongestTurning = 13;  // for when another request has replaced this one's time-out
    co_await engine::Until([this, end = Time::now + kLongestTurning] { return mAnswer || Time::now > end; });
    if (!mAnswer) mAnswer = false;

    constexpr double kLeastTurning = 0.301;  // of real time; what is left of it is waited for in game time
    co_await engine::Seconds(std::max(0.0, kLeastTurning - (Time::real - started)));
    if (!HasSucceeded()) {
        const auto none = NewRecord<pb::SpinResult>();
        none->set_bet(Global::betData->CurBet());
        none->set_awardtype(pb::SPIN_AWARD_COIN);
        for (const SlotSymbol symbol : {SlotSymbol::Spins, SlotSymbol::Steal, SlotSymbol::Attack})
            none->add_slotid(int(symbol));
        none->set_spinuuid("-1");
        Global::playerData->UpdateLastSpinResult(none);
    }
    mResult = Global::playerData->LastSlotResult;
}

void SpinRequest::OnSpinResponse(const bool& success) {
    if (!mAnswer) mAnswer = success;  // the first one of a spin counts
}

std::array<SlotSymbol, 3> SpinRequest::Symbols() const {
    std::array<SlotSymbol, 3> symbols;
    std::ranges::transform(mResult->slotid().begin(), mResult->slotid().begin() + 3, symbols.begin(),
                           [](int symbol) { return SlotSymbol(symbol); });
    return symbols;
}

}  // namespace VX
