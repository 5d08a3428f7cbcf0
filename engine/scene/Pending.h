#pragma once
#include <memory>
#include <string>

#include "engine/scene/Routine.h"

namespace engine {

// What arrives in a later frame, or fails:
//     const auto load = Assets::Load<AudioClip>(key);    co_await load.Wait();    Play(load.Result());
template <class T>
class Pending {
public:
    bool Done() const { return mState->done; }
    bool Succeeded() const { return Done() && mState->error.empty(); }
    const T& Result() const { return mState->result; }  // as T begins while it is not there
    const std::string& Error() const { return mState->error; }
    float Progress() const { return Done() ? 1 : mState->progress; }
    Until Wait() const {
        return Until([state = mState] { return state->done; });
    }

    // For whoever brings it
    void Succeed(T result) {
        mState->result = std::move(result);
        mState->done = true;
    }
    void Fail(std::string reason) {
        mState->error = reason.empty() ? "unknown failure" : std::move(reason);
        mState->done = true;
    }
    void SetProgress(float part) { mState->progress = part; }

private:
    struct State {
        T result{};
        std::string error;
        float progress = 0;
        bool done = false;
    };
    std::shared_ptr<State> mState = std::make_shared<State>();
};

}  // namespace engine
