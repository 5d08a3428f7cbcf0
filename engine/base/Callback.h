#pragma once
#include <any>
#include <functional>
#include <memory>
#include <tuple>
#include <type_traits>

#include "engine/base/Object.h"

namespace engine {

using Payload = std::any;

namespace detail {
template <class C, class R, class... A>
C* ClassOf(R (C::*)(A...));
template <auto Method>
inline constexpr char kMethod = 0;  // its address tells methods apart
}  // namespace detail

// What all callbacks have in common whatever they take, so that lists of them are compiled once.
class AnyCallback {
public:
    explicit operator bool() const { return mLife.Alive(); }
    bool operator==(const AnyCallback& other) const { return Identity() == other.Identity(); }
    auto operator<=>(const AnyCallback& other) const { return Identity() <=> other.Identity(); }
    Object* Owner() const { return mLife.Alive() ? mOwner : nullptr; }

private:
    template <class... Args>
    friend class Callback;
    using Parts = std::tuple<const Life&, const void* const&, const std::shared_ptr<void>&>;
    Parts Identity() const { return {mLife, mMethod, mClosure}; }  // not the owner's address: it is used again

    Object* mOwner = nullptr;
    Life mLife;
    const void* mMethod = nullptr;
    void (*mCall)() = nullptr;  // a Callback<…>::Step
    std::shared_ptr<void> mClosure;
};

// What is called later. It always has an owner and does nothing once the owner's life has ended. Two
// made from one method of one object are equal, which is how a handler is found again.
template <class... Args>
class Callback : public AnyCallback {
public:
    Callback(std::nullptr_t = nullptr) {}

    template <class F>
        requires std::is_invocable_v<F&, Args...>
    Callback(const Object& owner, F function) {
        Begin(const_cast<Object&>(owner), [](const AnyCallback& self, Args... args) {
            const auto closure = self.mClosure;  // the callee may drop this very callback
            (*static_cast<F*>(closure.get()))(std::forward<Args>(args)...);
        });
        mClosure = std::make_shared<F>(std::move(function));
    }

    template <auto Method>
    static Callback To(Object& owner) {
        Callback callback;
        callback.Begin(owner, [](const AnyCallback& self, Args... args) {
            Invoke(Method, self.mOwner, std::forward<Args>(args)...);
        });
        callback.mMethod = &detail::kMethod<Method>;
        return callback;
    }

    void operator()(Args... args) const { Run(*this, std::forward<Args>(args)...); }
    static void Run(const AnyCallback& made, Args... args) {  // as this type
        if (made) reinterpret_cast<Step>(made.mCall)(made, std::forward<Args>(args)...);
    }

private:
    using Step = void (*)(const AnyCallback&, Args...);
    void Begin(Object& owner, Step step) {
        mOwner = &owner;
        mLife = owner.GetLife();
        mCall = reinterpret_cast<void (*)()>(step);
    }

    template <class Method>
    static void Invoke(Method method, Object* owner, Args... args) {
        auto* self = static_cast<std::remove_pointer_t<decltype(detail::ClassOf(method))>*>(owner);
        if constexpr (std::is_invocable_v<Method, decltype(self), Args...>) {
            std::invoke(method, self, std::forward<Args>(args)...);
        } else if constexpr (std::is_invocable_v<Method, decltype(self)>) {
            std::invoke(method, self);  // does not want what is sent
        } else {
            Unpack(method, self, args...);
        }
    }
    template <class Class, class Value>
    static void Unpack(void (Class::*method)(Value), Class* self, const Payload& payload) {
        (self->*method)(std::any_cast<const std::decay_t<Value>&>(payload));
    }
};

// The short form:    m_CloseBtn.exButton->onClick = Call<&GlobalGiftPopup::DoClose>(*this);
template <auto Method>
struct MethodOf {
    Object& owner;
    template <class... Args>
    operator Callback<Args...>() const {
        return Callback<Args...>::template To<Method>(owner);
    }
};
template <auto Method>
MethodOf<Method> Call(Object& owner) {
    return {owner};
}

// Whether a method takes the very type that is sent, or nothing.
template <class Sent, class C, class... A>
constexpr bool Takes(void (C::*)(A...)) {
    return (std::is_same_v<std::decay_t<A>, Sent> && ...);
}

}  // namespace engine
