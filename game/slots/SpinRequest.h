#pragma once
#include <array>

#include "data/CfgDataEx.h"
#include "engine/scene/Node.h"
#include "protocol/Protocol.h"
#include "protocol/Record.h"

namespace VX {

// Asks the server what a spin wins. It stands on the page of a slot machine.
class SpinRequest : public engine::Component {
public:
    using Component::Component;
    engine::Routine Ask(double started);  // ends when there is a result, and the spin has turned long enough

    // While the reels still rest, for who seems to lack the spins. A result that it brings is the next spin's.
    engine::Routine AskAhead();
    bool HasResultAhead() const { return bool(mAhead); }

    // Of the last spin. One that the server didn't answer, or refused, wins nothing.
    const Record<pb::SpinResult>& Result() const { return mResult; }
    std::array<SlotSymbol, 3> Symbols() const;

    void Awake() override;

private:
    void OnSpinResponse(const bool& success);

    bool mAwaits = false;
    Record<pb::SpinResult> mResult, mAhead;
};

}  // namespace VX
