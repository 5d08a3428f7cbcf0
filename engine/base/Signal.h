#pragma once
#include <vector>

#include "engine/base/Callback.h"

namespace engine {

// The callbacks of a signal, whatever they take.
class AnySignal {
public:
    AnySignal() = default;
    AnySignal(const AnySignal&) = delete;
    AnySignal& operator=(const AnySignal&) = delete;

    void Clear();
    bool Empty() const;

protected:
    void Add(AnyCallback callback);
    void Remove(const AnyCallback& callback);  // the first that equals it
    bool Contains(const AnyCallback& callback) const;

    struct Entry {
        AnyCallback callback;
        bool removed = false;
    };
    struct Round {  // in which nothing is dropped
        AnySignal& signal;
        explicit Round(AnySignal& signal) : signal(signal) { ++signal.mRounds; }
        ~Round();
    };
    std::vector<Entry> mEntries;

private:
    void Tidy();

    int mRounds = 0;
    bool mStale = false;  // entries to drop at the end of the round
};

// Callbacks that are called together, in the order they were added. They may add and remove others and
// themselves meanwhile: one added has its first turn in the next round, one removed is called no more,
// and nobody else is missed.
template <class... Args>
class Signal : public AnySignal {
public:
    Signal& operator=(Callback<Args...> only) {
        Clear();
        return *this += std::move(only);
    }
    Signal& operator+=(Callback<Args...> callback) {
        Add(std::move(callback));
        return *this;
    }
    Signal& operator-=(const Callback<Args...>& callback) {
        Remove(callback);
        return *this;
    }
    bool Has(const Callback<Args...>& callback) const { return Contains(callback); }

    void operator()(Args... args) { CallFirst(mEntries.size(), args...); }
    void CallAddedToo(Args... args) { CallFirst(size_t(-1), args...); }  // in this very round

private:
    void CallFirst(size_t count, Args... args) {
        const Round round(*this);
        for (size_t i = 0; i < count && i < mEntries.size(); ++i) {
            if (const Entry& entry = mEntries[i]; !entry.removed) Callback<Args...>::Run(entry.callback, args...);
        }  // which may move it
    }
};

}  // namespace engine
