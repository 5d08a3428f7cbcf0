/*
 * Pairs lie in one vector in order of first insertion, and a lookup scans it from the front, so
 * its cost grows with the size. operator[] appends only after a failed search, which keeps keys
 * unique.
 */
#pragma once
#include <algorithm>
#include <utility>
#include <vector>

namespace VX {

// A map that keeps the order in which its keys came.
template <class Key, class Value>
class OrderedMap {
public:
    using Entry = std::pair<Key, Value>;

    Value* Find(const Key& key) {
        const auto entry = std::ranges::find(mEntries, key, &Entry::first);
        return entry == mEntries.end() ? nullptr : &entry->second;
    }
    const Value* Find(const Key& key) const { return const_cast<OrderedMap*>(this)->Find(key); }
    // A missing key is appended with an empty value. Appending may move the vector, so pointers
    // and references taken earlier don't outlast it.
    Value& operator[](const Key& key) {
        if (Value* value = Find(key)) return *value;
        return mEntries.emplace_back(key, Value()).second;
    }
    bool Remove(const Key& key) {
        // Later entries move up, keeping their order.
        return std::erase_if(mEntries, [&key](const Entry& entry) { return entry.first == key; }) > 0;
    }
    void Clear() { mEntries.clear(); }
    int Size() const { return int(mEntries.size()); }

    auto begin() const { return mEntries.begin(); }
    auto end() const { return mEntries.end(); }
    auto begin() { return mEntries.begin(); }
    auto end() { return mEntries.end(); }

private:
    std::vector<Entry> mEntries;
};

}  // namespace VX
