#pragma once
#include <string>

#include "core/EventId.h"
#include "protocol/Protocol.h"

namespace VX {

enum class MainWindowType { Home, Tech, SlotMachine, Union, Shop };

struct PageJump {
    MainWindowType page = MainWindowType::Home;
    pb::ShopItemType shopItemType = {};      // on the shop page: where it scrolls to
    std::string method = {}, argument = {};  // then called on the page, unless empty
};

struct MenuMove {
    bool isIn = false;
    float width = 0, duration = 0;
};

}  // namespace VX

namespace VX::EventIds {

inline constexpr EventId<> EnterGamePopupLogicKey{90001};
inline constexpr EventId<PageJump> Event_SkipToAnywhere{30020};
inline constexpr EventId<MenuMove> ExtendMenuPopupPlayAnim{2201};
inline constexpr EventId<> Event_TopResBar_Update_Coin{2601};
inline constexpr EventId<> Event_TopResBar_Update_Diamond{2602};

}  // namespace VX::EventIds
