/*
 * Times one update of a player model whose timers all have far to go, and checks that it leaves
 * the heap alone. For that, the global operator new is replaced by one that counts. ModelTick
 * fills the model, compares the count around 1000 trial ticks, and only then lets the library
 * measure.
 */
#include <benchmark/benchmark.h>

#include <cstdlib>
#include <new>

#include "data/Global.h"
#include "engine/base/Time.h"
#include "tests/RecordedServices.h"

namespace {
// Not atomic, so it is exact only while a single thread allocates.
long allocations = 0;
}

// Holds for the whole program. The standard array form calls this one, so arrays are counted as
// well; types with extended alignment go elsewhere and are not.
void* operator new(std::size_t size) {
    ++allocations;
    if (void* memory = std::malloc(size)) return memory;
    throw std::bad_alloc();
}
// The memory came from malloc, so it must go back through free. The sized form below is needed
// too, as the compiler may choose either.
void operator delete(void* memory) noexcept { std::free(memory); }
void operator delete(void* memory, std::size_t) noexcept { std::free(memory); }

using namespace VX;

namespace {

// Even in milliseconds this is more than 31 years, so no timer runs out while the benchmark runs,
// and each round does the same work.
constexpr int64_t kLong = 1'000'000'000'000;

// A player for whom everything that can run down does.
void FillModel(PlayerData& model) {
    // Friends weigh most: they are 100 of the 136 rows that the loops below add.
    constexpr int kActivities = 20, kPets = 3, kGifts = 10, kFriends = 100, kCardBoxes = 3;
    model.isLogin = true;
    for (int i = 0; i < kActivities; ++i) model.PlayerActivityList.Add({})->set_leftsecond(kLong);
    for (int i = 0; i < kCardBoxes; ++i) model.CardRecycles.Add({})->set_cdtime(kLong);

    model.CivilizationData = NewRecord<pb::Civilization>();
    auto& village = *model.CivilizationData;
    village.set_speedcoin(1);
    village.set_maxcoindurationms(kLong);
    village.set_vipcoincdtimems(kLong);
    village.set_spincdtimems(kLong);
    village.set_maxspin(50);
    village.mutable_playermine()->mutable_holywathermine()->mutable_minebuff()->set_leftms(kLong);
    village.mutable_playermine()->mutable_crystalmine()->mutable_minebuff()->set_leftms(kLong);

    model.playerPet = NewRecord<pb::PlayerPet>();
    model.playerPet->set_freefoodcdtime(kLong);
    for (int i = 0; i < kPets; ++i) model.playerPet->add_pets()->set_hungercdtime(kLong);

    model.PlayerGift = NewRecord<pb::PlayerGift>();
    model.PlayerGift->mutable_carnivalplan()->set_leftms(kLong);
    for (int i = 0; i < kGifts; ++i) model.PlayerGift->add_gifts()->set_leftms(kLong);

    model.playerFriends = NewRecord<pb::PlayerFriend>();
    for (int i = 0; i < kFriends; ++i)
        model.playerFriends->add_friends()->mutable_info()->mutable_askcard()->set_leftms(kLong);
    (model.MyAskCard = NewRecord<pb::AskCard>())->set_leftms(kLong);

    (model.ShopLotto = NewRecord<pb::ShopLotto>())->set_cdtime(kLong);
    (model.MyRazur = NewRecord<pb::Razur>())->set_lefttime(kLong);
    (model.UndineShop = NewRecord<pb::UndineShop>())->set_leftms(kLong);
    (model.MiaoSha = NewRecord<pb::MiaoSha>())->set_leftms(kLong);
    model.JoinUnion = NewRecord<pb::Guild>();
    model.JoinUnion->set_askguildcardcdtime(kLong);
    model.JoinUnion->set_askguildspincdtime(kLong);
}

// Under 20 µs, and nothing allocated.
void ModelTick(benchmark::State& state) {
    RecordServices();
    Global::Reset();
    PlayerData& model = *Global::playerData;
    FillModel(model);
    // One frame at 60 a second: engine time moves first, then the model is updated.
    const auto tick = [&model] {
        engine::Time::Step(1 / 60.0);
        model.Update();
    };
    // Taken after the model is filled, so that its own allocations don't count. The 1000 ticks
    // cover about 16.7 s of game time, so work done once a second is caught too.
    const long before = allocations;
    for (int i = 0; i < 1000; ++i) tick();
    // After this the library skips the loop below, so a model that allocates gets an error and no
    // time.
    if (allocations != before) state.SkipWithError("it allocates");
    for (auto _ : state) tick();
}
BENCHMARK(ModelTick)->Unit(benchmark::kMicrosecond);

}  // namespace
