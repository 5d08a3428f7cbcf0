#pragma once
#include <deque>

#include "engine/scene/Node.h"

namespace VX {

// Shows the player, one after the other, what there is on entering the game. Each step says that it is over
// by the event EnterGamePopupLogicKey. It stands on the main window and ends with it.
class EnterGamePopupLogicManager : public engine::Component {
public:
    using Component::Component;
    void ReadyEnterGamePopupLogic();
    void AddToEnterGamePopupLogic(engine::Callback<> step) { mActions.push_back(std::move(step)); }

private:
    engine::Routine ShowDailyGift();
    void StartEnterGamePopupLogic();
    std::deque<engine::Callback<>> mActions;
};

}  // namespace VX
