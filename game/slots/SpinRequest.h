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

    // Of the last spin. One that the server didn't answer, or refused, wins nothing.
    const Record<pb::SpinResult>& Result() const { return mResult; }
    std::array<SlotSymbol, 3> Symbols() const;

    void Awake() override;

private:
    void OnSpinResponse(const bool& success);

    bool mAwaits = false;
    Record<pb::SpinResult> mResult;
};

}  // namespace VX
