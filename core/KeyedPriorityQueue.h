/*
 * Stores the elements in a map by key and orders them by a heap of pointers to the map's nodes.
 * This works because a std::map doesn't move its entries when others come or go. Each node knows
 * its index in the heap, so one can be removed by key without a search through the heap; Swap
 * keeps both in step.
 */
#pragma once
#include <functional>
#include <map>
#include <stdexcept>
#include <vector>

#include "engine/base/Signal.h"

namespace VX {

// A binary heap with the lowest priority at its head, whose elements can also be found by their key.
// Elements of equal priority never swap: A, B, C and D come out as A, D, C, B.
template <class K, class V, class P>
class KeyedPriorityQueue {
public:
    // While unset, < decides. Set it before the first element, as a change doesn't reorder the
    // heap.
    std::function<int(const P&, const P&)> priorityComparer;                // below 0: the first one comes first
    engine::Signal<KeyedPriorityQueue&, const V&, const V&> onHeadChanged;  // the old and the new value, V() for none

    void Enqueue(const K& key, V value, P priority) {
        // A key that is already there throws before anything is changed.
        const auto [place, isNew] = mDict.try_emplace(key);
        if (!isNew) {
            throw std::invalid_argument("An element with the same key already exists in the KeyedPriorityQueue");
        }
        Node& node = place->second;
        node = {&place->first, std::move(value), std::move(priority), mHeap.size()};
        // Copied before the heap changes, as the new element may take the head's place.
        const V oldHead = mHeap.empty() ? V() : mHeap[0]->value;
        mHeap.push_back(&node);
        if (HeapUp(node.index) == 0) onHeadChanged(*this, oldHead, node.value);
    }

    V Dequeue(K* key = nullptr, P* priority = nullptr) {
        // Throws on an empty queue, so there is a head to take below. Dequeue itself doesn't raise
        // onHeadChanged.
        Peek(key, priority);
        return TakeOut(*mHeap[0]);
    }
    const V& Peek(K* key = nullptr, P* priority = nullptr) const {
        if (mHeap.empty()) throw std::logic_error("Empty Queue");
        if (key) *key = *mHeap[0]->key;
        if (priority) *priority = mHeap[0]->priority;
        return mHeap[0]->value;
    }

    bool RemoveFromQueue(const K& key, V* value = nullptr, P* priority = nullptr) {
        V removed;
        // For an unknown key this also resets priority to P().
        if (!TryGetItem(key, &removed, priority)) {
            if (value) *value = V();
            return false;
        }
        Node& node = mDict.find(key)->second;
        // Read now, since TakeOut erases the node.
        const size_t index = node.index;
        TakeOut(node);
        if (index == 0) onHeadChanged(*this, removed, mHeap.empty() ? V() : mHeap[0]->value);
        if (value) *value = std::move(removed);
        return true;
    }
    bool TryGetItem(const K& key, V* value, P* priority = nullptr) const {
        const auto found = mDict.find(key);
        const bool exists = found != mDict.end();
        if (value) *value = exists ? found->second.value : V();
        if (priority) *priority = exists ? found->second.priority : P();
        return exists;
    }
    bool Contains(const K& key) const { return mDict.contains(key); }
    int Count() const { return int(mHeap.size()); }
    void Clear() {
        mHeap.clear();
        mDict.clear();
    }

private:
    struct Node {
        const K* key;
        V value;
        P priority;
        size_t index;  // in the heap, where the children of i are 2i + 1 and 2i + 2
    };

    bool Before(size_t a, size_t b) const {
        const P &first = mHeap[a]->priority, &second = mHeap[b]->priority;
        return priorityComparer ? priorityComparer(first, second) < 0 : first < second;
    }
    void Swap(size_t a, size_t b) {
        std::swap(mHeap[a], mHeap[b]);
        mHeap[a]->index = a;
        mHeap[b]->index = b;
    }
    size_t HeapUp(size_t i) {
        for (; i > 0 && Before(i, (i - 1) / 2); i = (i - 1) / 2) Swap(i, (i - 1) / 2);
        return i;
    }
    void Heapify(size_t i) {
        while (true) {
            size_t first = i;
            // The second child is compared with the better of the other two, so the smallest moves
            // up.
            for (size_t child : {2 * i + 1, 2 * i + 2})
                if (child < mHeap.size() && Before(child, first)) first = child;
            if (first == i) return;
            Swap(i, first);
            i = first;
        }
    }
    V TakeOut(Node& node) {
        const size_t index = node.index;
        // The last element fills the gap. Among equals nothing moves it again, which is why D
        // follows A.
        Swap(index, mHeap.size() - 1);
        mHeap.pop_back();
        if (index < mHeap.size()) {
            // The element moved here may come from another branch and belong higher or lower. In
            // 1, 10, 2, 11, 12, 3, removing 11 puts 3 below 10, so it has to rise. At most one of
            // the two calls moves anything.
            Heapify(index);
            HeapUp(index);
        }
        V value = std::move(node.value);
        // The key lives in the entry itself, so the entry is found first and then erased by its
        // place.
        mDict.erase(mDict.find(*node.key));
        return value;
    }

    std::map<K, Node> mDict;
    std::vector<Node*> mHeap;
};

}  // namespace VX
