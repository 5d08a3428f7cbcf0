#pragma once
#include "engine/base/Signal.h"

namespace VX {

// An event of the bus by its number, with the type of what it sends. Each area has its own in data/events/.
template <class T = void>
struct EventId {
    using Handlers = engine::Signal<const T&>;
    int id;
};
template <>
struct EventId<void> {
    using Handlers = engine::Signal<>;
    int id;
};

}  // namespace VX
