#pragma once
#include <fmt/format.h>

#include <any>
#include <stdexcept>

#include "core/EventId.h"
#include "engine/base/Signal.h"

namespace VX {

// How the server API, the player's model and the screens tell each other that something changed. Handlers
// are methods that take what the event sends, or nothing. They run before Broadcast returns, in the order
// in which they registered, one that registers meanwhile too; what one of them throws reaches the sender,
// with the number of the event.
//     EventManager::Listen(EventIds::Event_Spin_Response, Call<&MysteryMachineWindow::OnSpinResponse>(*this));
class EventManager {
public:
    // For screens: once, however often it is called. Handlers end with their owner.
    template <class T, auto Method>
    static void Listen(EventId<T> event, engine::MethodOf<Method> handler) {
        if (!HandlersOf(event).Has(handler)) Register(event, handler);
    }

    // Twice makes it run twice.
    template <class T, auto Method>
    static void Register(EventId<T> event, engine::MethodOf<Method> handler) {
        static_assert(engine::Takes<T>(Method), "the event sends another type");
        HandlersOf(event) += handler;
    }
    template <class T, auto Method>
    static void Unregister(EventId<T> event, engine::MethodOf<Method> handler) {
        HandlersOf(event) -= handler;
    }

    template <class T>
    static void Broadcast(EventId<T> event, const std::type_identity_t<T>& payload) {
        Call(event, payload);
    }
    static void Broadcast(EventId<> event) { Call(event); }

private:
    template <class T>
    static typename EventId<T>::Handlers& HandlersOf(EventId<T> event) {
        using Handlers = typename EventId<T>::Handlers;
        std::any& handlers = Entry(event.id);
        if (!handlers.has_value()) handlers = std::make_shared<Handlers>();
        if (auto* known = std::any_cast<std::shared_ptr<Handlers>>(&handlers)) return **known;
        throw std::logic_error(fmt::format("event {} already sends another type", event.id));
    }

    template <class T, class... Payload>
    static void Call(EventId<T> event, const Payload&... payload) {
        auto& handlers = HandlersOf(event);
        try {
            handlers.CallAddedToo(payload...);
        } catch (const std::exception& failure) {
            throw std::runtime_error(fmt::format("event {}: {}", event.id, failure.what()));
        }
    }

    static std::any& Entry(int event);
};

}  // namespace VX
