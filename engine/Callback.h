#pragma once
#include <any>
#include <functional>
#include <memory>
#include <tuple>
#include <type_traits>

#include "engine/Object.h"

namespace engine {

using Payload = std::any;

namespace detail {
template <class C, class R, class... A>
C* ClassOf(R (C::*)(A...));
template <auto Method>
inline constexpr char kMethod = 0;  // its address tells methods apart
}  // namespace detail

// What is called later. It always has an owner and does nothing once the owner's life has ended. Two
// made from one method of one object are equal, which is how a handler is found again.
template <class... Args>
class Callback {
public:
    Callback(std::nullptr_t = nullptr) {}

    template <class F>
        requires std::is_invocable_v<F&, Args...>
    Callback(const Object& owner, F function)
        : mOwner(const_cast<Object*>(&owner)),
          mLife(owner.GetLife()),
          mClosure(std::make_shared<F>(std::move(function))) {
        mCall = [](const Callback& self, Args... args) {
            const auto closure = self.mClosure;  // the callee may drop this very callback
            (*static_cast<F*>(closure.get()))(std::forward<Args>(args)...);
        };
    }

    template <auto Method>
    static Callback To(Object& owner) {
        Callback callback;
        callback.mOwner = &owner;
        callback.mLife = owner.GetLife();
        callback.mMethod = &detail::kMethod<Method>;
        callback.mCall = [](const Callback& self, Args... args) {
            Invoke(Method, self.mOwner, std::forward<Args>(args)...);
        };
        return callback;
    }

    void operator()(Args... args) const {
        if (mLife.Alive()) mCall(*this, std::forward<Args>(args)...);
    }
    explicit operator bool() const { return mLife.Alive(); }
    bool operator==(const Callback& other) const { return Identity() == other.Identity(); }
    auto operator<=>(const Callback& other) const { return Identity() <=> other.Identity(); }
    Object* Owner() const { return mLife.Alive() ? mOwner : nullptr; }

private:
    auto Identity() const { return std::tie(mLife, mMethod, mClosure); }  // not the owner's address: it is used again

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

    Object* mOwner = nullptr;
    Life mLife;
    const void* mMethod = nullptr;
    void (*mCall)(const Callback&, Args...) = nullptr;
    std::shared_ptr<void> mClosure;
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
