#pragma once
#include <coroutine>
#include <exception>
#include <functional>
#include <utility>

#include "engine/base/Object.h"
#include "engine/base/Time.h"

namespace engine {

// A method of a component that waits: co_await Seconds(1), Frames(2), Until(ready), or another routine.
// It ends with its component, and whoever awaits it goes on. Parameters by value: it outlives the call.
class Routine {
public:
    struct promise_type {
        std::function<bool()> ready;
        std::exception_ptr failure;
        Life life;
        promise_type(const Object& self, auto&&...) : life(self.GetLife()) {}  // so a lambda doesn't compile
        Routine get_return_object() { return Routine(std::coroutine_handle<promise_type>::from_promise(*this)); }
        std::suspend_always initial_suspend() noexcept { return {}; }
        std::suspend_always final_suspend() noexcept { return {}; }
        void return_void() {}
        void unhandled_exception() { failure = std::current_exception(); }
    };
    using Frame = std::coroutine_handle<promise_type>;

    Routine(Routine&& other) noexcept : mFrame(std::exchange(other.mFrame, {})) {}
    ~Routine() {
        if (mFrame) mFrame.destroy();
    }
    bool Step() {  // false once it has ended
        auto& promise = mFrame.promise();
        if (mFrame.done() || !promise.life.Alive()) return false;
        if (promise.ready && !promise.ready()) return true;
        promise.ready = nullptr;
        mFrame.resume();
        return !mFrame.done();
    }

    bool await_ready() { return !Step(); }
    void await_suspend(Frame outer) {
        outer.promise().ready = [this] { return !Step(); };
    }
    void await_resume() const {  // what it threw goes on in whoever awaits it
        if (auto& failure = mFrame.promise().failure) std::rethrow_exception(std::exchange(failure, nullptr));
    }

private:
    explicit Routine(Frame frame) : mFrame(frame) {}
    Frame mFrame;
};

// Every wait takes a frame at least, so that a loop of waits of length 0 can't hang.
struct Until {
    std::function<bool()> ready;
    explicit Until(std::function<bool()> ready) : ready(std::move(ready)) {}
    bool await_ready() const { return false; }
    void await_suspend(Routine::Frame frame) { frame.promise().ready = std::move(ready); }
    void await_resume() const {}
};
inline Until Seconds(double count) {  // of game time
    return Until([end = Time::now + count] { return Time::now >= end - 1e-9; });
}
inline Until RealSeconds(double count) {
    return Until([end = Time::real + count] { return Time::real >= end - 1e-9; });
}
inline Until Frames(long count) {
    return Until([end = Time::frame + count] { return Time::frame >= end; });
}

}  // namespace engine
