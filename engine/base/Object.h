#pragma once
#include <compare>
#include <cstddef>
#include <utility>

namespace engine {

// Whether an object still lives, for all who may outlive it. Main thread only, so it counts plainly.
class Life {
public:
    Life() = default;
    Life(const Life& other) : mState(other.mState) {
        if (mState) ++mState->holders;
    }
    Life(Life&& other) noexcept : mState(std::exchange(other.mState, nullptr)) {}
    Life& operator=(Life other) noexcept {
        std::swap(mState, other.mState);
        return *this;
    }
    ~Life() {
        if (mState && --mState->holders == 0) delete mState;
    }

    static Life Begin() {
        Life life;
        life.mState = new State;
        return life;
    }
    void End() {
        if (mState) mState->alive = false;
    }
    bool Alive() const { return mState && mState->alive; }
    bool Begun() const { return mState; }
    auto operator<=>(const Life& other) const = default;

private:
    struct State {
        int holders = 1;
        bool alive = true;
    };
    State* mState = nullptr;
};

// Something that others may outlive: its references read null and its callbacks do nothing once its
// life has ended, which may be before its storage goes.
class Object {
public:
    Object() = default;
    Object(const Object&) = delete;
    Object& operator=(const Object&) = delete;
    virtual ~Object() { mLife.End(); }

    const Life& GetLife() const {
        if (!mLife.Begun()) mLife = Life::Begin();
        return mLife;
    }
    bool Alive() const { return !mEnded; }
    void EndLife() {
        mEnded = true;
        GetLife();  // who asks only now learns of the end too
        mLife.End();
    }

private:
    mutable Life mLife;
    bool mEnded = false;
};

// The owner of callbacks that serve as long as the program runs.
Object& Process();

// A pointer that reads null once its object's life has ended.
template <class T>
class Ref {
public:
    Ref(std::nullptr_t = nullptr) {}
    template <class U>  // T may be an interface, as long as U is an Object
    Ref(U* object) : mObject(object), mLife(object ? object->GetLife() : Life()) {}

    T* Get() const { return mLife.Alive() ? mObject : nullptr; }
    T* operator->() const { return Get(); }
    T& operator*() const { return *Get(); }
    explicit operator bool() const { return Get(); }
    bool operator==(const Ref& other) const { return Get() == other.Get(); }

private:
    T* mObject = nullptr;
    Life mLife;
};

}  // namespace engine
