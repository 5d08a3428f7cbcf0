#pragma once
#include "sandbox/Game.h"

namespace VX::sandbox {

// Plays as people do, by the requests that a client sends: looks after everything when they come, builds what they can
// pay, and spins with the bet that lasts until they go.
class Person final : public Client, public std::enable_shared_from_this<Person> {
public:
    struct Habits {
        std::string name;
        int visits;           // a day, ten minutes each
        int spinsBought = 0;  // every third day, as a pack of the shop
    };
    explicit Person(const Habits& habits) : habits(habits) { game.random.seed(1); }

    void Enter();
    void SpendDay();
    bool HasBuiltAll() const { return mLevel > game.tables.Param(GlobalParam::Chapters) * 20; }

    const Habits habits;
    Game game;
    int spins = 0;              // played so far
    double shortestVisit = 10;  // minutes until no spins were left

private:
    void Send(std::string frame) override { mFrame = std::move(frame); }
    void Cut() override {}

    template <class Reply, class Request>
    Reply Ask(const Request& request);
    template <class Reply, class Request>
    bool Try(const Request& request) {
        return Ask<Reply>(request).errorcode() == pb::SUCCESS;
    }

    void Take(double seconds);
    void Visit();
    void LookAfterAll();
    void LookAfterMines();
    void LookAfterPets();
    void ClaimAll();
    void WatchAds(int item);
    void CollectCards();
    void ClimbTower();
    void Build();
    int Bet() const;
    void Spin();
    void PlayOut(const pb::STC_SPIN_START_MSG& won);

    std::string mFrame;
    double mLeft = 0;  // seconds of this visit
    int mLevel = 1;
};

}  // namespace VX::sandbox
