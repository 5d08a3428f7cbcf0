#pragma once
// Received records, shared by the model, the screens and the events that show them.
#include <google/protobuf/arena.h>
#include <google/protobuf/repeated_ptr_field.h>

#include <algorithm>
#include <cassert>
#include <functional>
#include <iterator>
#include <memory>

namespace VX {

// A message, or a record inside one. Each message lives in an arena of its own, which everybody who
// holds any of its records keeps alive: clearing and removing frees nothing that is held.
template <class T>
using Record = std::shared_ptr<T>;

template <class T>
Record<T> NewRecord() {
    google::protobuf::ArenaOptions options;
    options.max_block_size = 1 << 20;  // in small blocks a large message takes three times as long
    auto arena = std::make_shared<google::protobuf::Arena>(options);
    return {arena, google::protobuf::Arena::CreateMessage<T>(arena.get())};
}

template <class Message, class Field>
auto RecordIn(const Record<Message>& message, Field field) {
    auto* record = message ? field(*message) : nullptr;
    using T = std::remove_pointer_t<decltype(record)>;
    return record ? Record<T>(message, record) : nullptr;
}

// The record that a message carries in a field, null when it carries none or is null itself:
//     mVillage = RECORD(player, civilization);
#define RECORD(message, field) \
    ::VX::RecordIn(message, [](auto& in) { return in.has_##field() ? in.mutable_##field() : nullptr; })

// A list of records as the model keeps and changes it and screens share it, false while not yet
// received. A record taken from it stays as it was when the list drops, replaces or reorders it;
// the library's own Clear, RemoveLast, = and sort would write other data into it. What is put in is
// copied, and from then on the list's own record, which is returned, is the one to share.
template <class T>
class List {
public:
    using Records = google::protobuf::RepeatedPtrField<T>;
    class Iterator;

    List() = default;
    template <class Message>
    List(const Record<Message>& message, Records* records) : mRecords(message, records) {
        assert(!records || records->GetArena());  // else removing would free what others hold
    }

    explicit operator bool() const { return bool(mRecords); }
    int Size() const { return mRecords ? mRecords->size() : 0; }
    bool Empty() const { return Size() == 0; }

    // Null outside the list.
    Record<T> operator[](int index) const {
        return index >= 0 && index < Size() ? Record<T>(mRecords, mRecords->Mutable(index)) : nullptr;
    }
    // The first record that matches, null when none does.
    template <class Matches>
    Record<T> Find(Matches matches) const {
        return (*this)[IndexOf(matches)];
    }
    // -1 when none matches.
    template <class Matches>
    int IndexOf(Matches matches) const {
        for (int index = 0; index < Size(); ++index) {
            if (matches(mRecords->Get(index))) return index;
        }
        return -1;
    }
    // A loop over the list may change it.
    Iterator begin() const { return Iterator(*this); }
    std::default_sentinel_t end() const { return {}; }

    // Adding to a list not yet received starts one.
    Record<T> Add(const T& record) {
        if (!mRecords) mRecords = NewRecord<Records>();
        *mRecords->Add() = record;
        return (*this)[Size() - 1];
    }
    Record<T> Insert(int index, const T& record) {
        Add(record);
        std::rotate(mRecords->pointer_begin() + index, mRecords->pointer_end() - 1, mRecords->pointer_end());
        return (*this)[index];
    }
    Record<T> Replace(int index, const T& record) {
        Add(record);
        mRecords->SwapElements(index, Size() - 1);
        Remove(Size() - 1);
        return (*this)[index];
    }
    // In the place of the first record with the same id, which may have another name:
    //     friends.ReplaceOrAdd(news, &pb::Friend::playerid);
    template <class Id>
    bool Replace(const T& record, Id id) {  // false, and dropped, when there is none
        const int index = IndexOf([&](const T& each) { return std::invoke(id, each) == std::invoke(id, record); });
        if (index >= 0) Replace(index, record);
        return index >= 0;
    }
    template <class Id>
    void ReplaceOrAdd(const T& record, Id id) {
        if (!Replace(record, id)) Add(record);
    }
    bool ReplaceById(const T& record) { return Replace(record, &T::id); }
    void Remove(int index) { mRecords->DeleteSubrange(index, 1); }
    template <class Matches>
    void RemoveIf(Matches matches) {
        for (int index = Size() - 1; index >= 0; --index) {
            if (matches(mRecords->Get(index))) Remove(index);
        }
    }
    void Clear() {
        if (mRecords) mRecords->DeleteSubrange(0, Size());
    }
    // Records that are equal by "less" keep their order.
    template <class Less>
    void Sort(Less less) {
        if (!mRecords) return;
        std::stable_sort(mRecords->pointer_begin(), mRecords->pointer_end(),
                         [&](const T* a, const T* b) { return less(*a, *b); });
    }

private:
    Record<Records> mRecords;
};
template <class Message, class T>
List(const Record<Message>&, google::protobuf::RepeatedPtrField<T>*) -> List<T>;

template <class T>
class List<T>::Iterator {
public:
    using value_type = Record<T>;
    using difference_type = std::ptrdiff_t;

    explicit Iterator(const List& list) : mList(list) {}
    Record<T> operator*() const { return mList[mIndex]; }
    Iterator& operator++() {
        ++mIndex;
        return *this;
    }
    void operator++(int) { ++mIndex; }
    bool operator==(std::default_sentinel_t) const { return mIndex >= mList.Size(); }

private:
    List mList;
    int mIndex = 0;
};

// The list of records in a field of a message, not yet received when the message is null:
//     mMails = LIST(RECORD(reply, mailbox), mails);
#define LIST(message, field) ::VX::ListIn(message, [](auto& in) { return in.mutable_##field(); })

template <class Message, class Field>
auto ListIn(const Record<Message>& message, Field field) {
    using Found = decltype(List(message, field(*message)));
    return message ? List(message, field(*message)) : Found();
}

}  // namespace VX
