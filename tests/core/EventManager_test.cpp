/*
 * Checks who receives an event, how often, and when that ends. Register adds a handler anew with
 * each call and Unregister takes one of them away, while Listen keeps a handler once however often
 * it is called. The tests share one event number and leave handlers behind, which works because
 * handlers end with the Screen they belong to.
 */
#include "core/EventManager.h"

#include <gtest/gtest.h>

#include <stdexcept>

using namespace VX;
using engine::Call;

namespace {

constexpr EventId<int> kCount{-1};

class Screen : public engine::Object {
public:
    int sum = 0, told = 0;
    void Add(int count) { sum += count; }
    // Takes no argument although the event carries one, so it also shows that a handler may ignore
    // what is sent.
    void Tell() { ++told; }
    // Takes itself off the list while the broadcast is still going through it, so the sender has
    // to cope with a list that shrinks under it.
    void AddOnce(const int& count) {
        sum += count;
        EventManager::Unregister(kCount, Call<&Screen::AddOnce>(*this));
    }
    void Fail() { throw std::runtime_error("broken"); }
};

TEST(EventManagerTest, HandlersGetWhatIsSentAsOftenAsTheyRegistered) {
    Screen screen;
    EventManager::Broadcast(kCount, 1);
    EventManager::Register(kCount, Call<&Screen::Add>(screen));
    EventManager::Register(kCount, Call<&Screen::Add>(screen));
    EventManager::Register(kCount, Call<&Screen::Tell>(screen));
    EventManager::Broadcast(kCount, 10);
    EXPECT_EQ(screen.sum, 20);
    EXPECT_EQ(screen.told, 1);
    EventManager::Unregister(kCount, Call<&Screen::Add>(screen));
    EventManager::Broadcast(kCount, 100);
    // One of the two registrations of Add is left, so 100 arrives once: 20 + 100.
    EXPECT_EQ(screen.sum, 120);
}

TEST(EventManagerTest, AScreenListensOnceAndEndsWithItsHandlers) {
    std::optional<Screen> screen(std::in_place);
    Screen other;
    for (int i = 0; i < 3; ++i) {
        EventManager::Listen(kCount, Call<&Screen::AddOnce>(*screen));
        EventManager::Listen(kCount, Call<&Screen::Add>(other));
    }
    EventManager::Broadcast(kCount, 1);
    EventManager::Broadcast(kCount, 1);
    // Three Listen calls made one handler, and it left during the first broadcast, so the second
    // added nothing.
    EXPECT_EQ(screen->sum, 1);
    EXPECT_EQ(other.sum, 2);  // not missed when the one before it unregistered
    EventManager::Listen(kCount, Call<&Screen::AddOnce>(*screen));
    // The new Screen has the address of the old one, so a handler known by address alone would
    // wrongly reach it.
    screen.emplace();  // another one in the same place
    EventManager::Broadcast(kCount, 1);
    EXPECT_EQ(screen->sum, 0);
    EventManager::Listen(kCount, Call<&Screen::AddOnce>(*screen));
    EventManager::Broadcast(kCount, 1);
    EXPECT_EQ(screen->sum, 1);
    EXPECT_EQ(other.sum, 4);
}

TEST(EventManagerTest, BothNamesOfANumberAreOneEvent) {
    // A separate constant with an equal number: handlers are found by the id, not by the object
    // that holds it.
    constexpr EventId<int> kSameCount{kCount.id};
    Screen screen;
    EventManager::Listen(kCount, Call<&Screen::Tell>(screen));
    EventManager::Broadcast(kSameCount, 1);
    EXPECT_EQ(screen.told, 1);
}

TEST(EventManagerTest, AFailureReachesTheSenderAndEndsTheBroadcast) {
    Screen screen;
    EventManager::Register(kCount, Call<&Screen::Fail>(screen));
    EventManager::Register(kCount, Call<&Screen::Tell>(screen));
    EXPECT_THROW(EventManager::Broadcast(kCount, 1), std::runtime_error);
    // Fail was registered first, so the exception left Broadcast before Tell had its turn.
    EXPECT_EQ(screen.told, 0);
    EventManager::Unregister(kCount, Call<&Screen::Fail>(screen));
    EventManager::Broadcast(kCount, 1);
    EXPECT_EQ(screen.told, 1);
}

}  // namespace
