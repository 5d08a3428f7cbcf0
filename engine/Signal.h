#pragma once
#include <algorithm>
#include <vector>

#include "engine/Callback.h"

namespace engine {

// Callbacks that are called together, in the order they were added. They may add and remove others and
// themselves meanwhile: one added has its first turn in the next round, one removed is called no more,
// and nobody else is missed.
template <class... Args>
class Signal {
public:
    Signal() = default;
    Signal(const Signal&) = delete;
    Signal& operator=(const Signal&) = delete;

    Signal& operator=(Callback<Args...> only) {
        Clear();
        return *this += std::move(only);
    }
    Signal& operator+=(Callback<Args...> callback) {
        Tidy();
        if (callback) mEntries.push_back({std::move(callback)});
        return *this;
    }
    Signal& operator-=(const Callback<Args...>& callback) {  // the first that equals it
        for (auto& entry : mEntries) {
            if (entry.removed || !(entry.callback == callback)) continue;
            entry.removed = true;
            break;
        }
        Tidy();
        return *this;
    }
    void Clear() {
        for (auto& entry : mEntries) entry.removed = true;
        Tidy();
    }

    bool Has(const Callback<Args...>& callback) const {
        return std::ranges::any_of(mEntries, [&](auto& entry) { return !entry.removed && entry.callback == callback; });
    }
    bool Empty() const {
        return std::ranges::none_of(mEntries, [](auto& entry) { return !entry.removed && entry.callback; });
    }

    void operator()(Args... args) { CallFirst(mEntries.size(), args...); }
    void CallAddedToo(Args... args) { CallFirst(size_t(-1), args...); }  // in this very round

private:
    void CallFirst(size_t count, Args... args) {
        const Round round(*this);
        for (size_t i = 0; i < std::min(count, mEntries.size()); ++i) {
            if (const Entry& entry = mEntries[i]; !entry.removed) entry.callback(args...);  // which may move it
        }
    }

    struct Entry {
        Callback<Args...> callback;
        bool removed = false;
    };
    struct Round {
        Signal& signal;
        explicit Round(Signal& signal) : signal(signal) { ++signal.mRounds; }
        ~Round() {
            if (--signal.mRounds == 0 && signal.mStale) signal.Tidy();
        }
    };

    void Tidy() {
        mStale = mRounds > 0;
        if (!mStale) std::erase_if(mEntries, [](auto& entry) { return entry.removed || !entry.callback; });
    }

    std::vector<Entry> mEntries;
    int mRounds = 0;
    bool mStale = false;  // entries to drop at the end of the round
};

}  // namespace engine
