/*
 * Keeps a player's pets, from the locked state through the egg to the hatched pet that is fed and
 * raised. A request looks its pet up in the state it needs, changes it in the player's values and
 * copies the result into the reply. Food and stored experience both end in AddExp, which alone
 * turns experience into levels and stars. AddPets fits the stored pets to the tables before it
 * lets LayEggs look for eggs that are due. The selected pet's bonus lasts while its hunger timer
 * runs.
 */
#include "sandbox/Rules.h"

namespace VX::sandbox {
namespace {

enum Lock { kLocked, kEgg, kHatched };
enum UnlockType { kByCards = 1, kByChapter };
constexpr int kFreeFood = 1;
constexpr int64_t kFedMs = 4 * 3'600'000;

const CfgPetLevelItem* LevelRow(const Game& game, const pb::Pet& pet, int above = 0) {
    const auto* row = game.tables.CfgPet.Get(pet.id());
    // Rows are keyed by type and level together: type 2 at level 5 is row 2005, and an above of 1
    // asks for 2006. Null when the pet or that level has no row.
    return row ? game.tables.CfgPetLevel.Get(row->type() * 1000 + pet.level() + above) : nullptr;
}

const CfgPetLevelItem* NextLevel(const Game& game, const pb::Pet& pet) {  // null at the top
    return pet.level() < game.tables.CfgPet.Get(pet.id())->maxLevel() ? LevelRow(game, pet, 1) : nullptr;
}

// The pet must also be in the given state, so feeding an egg is refused just like feeding a pet
// that isn't there.
pb::Pet& Find(Game& game, int id, Lock lock) {
    for (auto& pet : *game.Values().mutable_playerpet()->mutable_pets())
        if (pet.id() == id && pet.lock() == lock) return pet;
    throw Refusal{pb::PET_UNLOCK};
}

// Turns experience into as many levels as it is enough for. At 30 of 100, a gain of 90 makes 120:
// the pet rises a level, keeps 20, and maxexp becomes what the new level takes.
void AddExp(Game& game, pb::Pet& pet, int exp) {
    pet.set_exp(pet.exp() + exp);
    const auto* next = NextLevel(game, pet);
    for (; next && pet.exp() >= pet.maxexp(); next = NextLevel(game, pet)) {
        pet.set_exp(pet.exp() - pet.maxexp());
        pet.set_level(pet.level() + 1);
        pet.set_maxexp(next->exp());
        game.Give(pb::BELONG_STAR, next->star());
    }
    if (!next) pet.set_exp(pet.maxexp());  // a full bar
}

void Feed(Game& game, const pb::CTS_PET_FEED_MSG& request, pb::STC_PET_FEED_MSG& reply) {
    auto& pet = Find(game, request.petid(), kHatched);
    const bool free = request.foodtype() == kFreeFood;
    const auto* row = LevelRow(game, pet);
    // Paid before anything changes, so that a refusal here would leave the pet and the timers as
    // they were.
    game.Pay(free ? pb::BELONG_PET_FREE_FOOD : pb::BELONG_PET_FOOD, 1, pb::PET_FOOD_LIMIT);
    if (row) AddExp(game, pet, free ? row->addExpFree() : row->addExp());
    pet.set_hungercdtime(kFedMs);
    // Starts the wait after which BringFreeFood may hand out the next free portion.
    if (free) game.Values().mutable_playerpet()->set_freefoodcdtime(kFedMs);
    game.Did(Deed::FeedPet);
    game.Reached(Deed::RaisePet, pet.level());
    *reply.mutable_pet() = pet;
    *reply.mutable_playerpet() = game.Values().playerpet();
}

// All the experience that the pet's level still takes.
void Upgrade(Game& game, const pb::CTS_PET_UPGRADE_MSG& request, pb::STC_PET_UPGRADE_MSG& reply) {
    auto& pet = Find(game, request.petid(), kHatched);
    if (!NextLevel(game, pet)) throw Refusal{pb::PET_MAX_LEVEL};
    // Takes no more than the bar lacks, so one request raises one level at most: at 70 of 100 with
    // 50 in store it takes 30, with 10 in store just 10.
    const int exp = std::min(pet.maxexp() - pet.exp(), game.Values().playerpet().petexp());
    if (exp < 1) throw Refusal{pb::PET_EXP_LIMIT};
    game.Give(pb::BELONG_PET_EXP, -exp);
    AddExp(game, pet, exp);
    game.Reached(Deed::RaisePet, pet.level());
    *reply.mutable_pet() = pet;
    reply.set_costpetexp(exp);
    reply.set_curpetexp(game.Values().playerpet().petexp());
}

void Select(Game& game, const pb::CTS_PET_SELECT_MSG& request, pb::STC_PET_SELECT_MSG& reply) {
    reply.set_selectpetid(Find(game, request.petid(), kHatched).id());
    game.Values().mutable_playerpet()->set_selectpetid(reply.selectpetid());
}

void Hatch(Game& game, const pb::CTS_PET_UNLOCK_MSG& request, pb::STC_PET_UNLOCK_MSG& reply) {
    auto& pet = Find(game, request.petid(), kEgg);
    pet.set_lock(kHatched);
    pet.set_hungercdtime(kFedMs);
    game.Values().mutable_playerpet()->set_selectpetid(pet.id());
    game.Did(Deed::HatchPet);
    *reply.mutable_pet() = pet;
    reply.set_selectpetid(pet.id());
}

void GiveFood(Game& game) {
    auto& pets = *game.Values().mutable_playerpet();
    pets.set_freefoodcount(1);
    pets.set_bigfoodcount(3);
    pets.set_petexp(50);
}

void AddPets(Game& game) {
    for (const auto& row : game.tables.CfgPet.items()) {
        auto& pet = FindOrAdd(*game.Values().mutable_playerpet()->mutable_pets(), row.id());
        pet.set_level(std::max(pet.level(), 1));
        // A missing row is noted under the level that the pet came with, before that level is
        // lowered to one that the table has.
        if (!LevelRow(game, pet)) game.lost.insert(fmt::format("CfgPetLevel {}", row.type() * 1000 + pet.level()));
        while (pet.level() > 1 && !LevelRow(game, pet)) pet.set_level(pet.level() - 1);  // the highest that there is
        if (const auto* level = LevelRow(game, pet)) pet.set_maxexp(level->exp());
        AddExp(game, pet, 0);  // it may have enough by now
    }
    game.LayEggs();
}

void BringFreeFood(Game& game, int64_t) {
    const auto& pets = game.Values().playerpet();
    // Both must be zero, so free portions don't pile up while one is uneaten.
    if (pets.freefoodcount() == 0 && pets.freefoodcdtime() == 0) game.Give(pb::BELONG_PET_FREE_FOOD, 1);
}

const Topic pets([](Rules& rules) {
    rules.Answer(Feed);
    rules.Answer(Upgrade);
    rules.Answer(Select);
    rules.Answer(Hatch);
    rules.NewPlayer(GiveFood);
    rules.Provide(AddPets);
    rules.Meanwhile(BringFreeFood);
});

}  // namespace

void Game::LayEggs() {
    const auto cards = [this](int group) {
        const auto& groups = Player().bag().cardpackages();
        const auto found = std::ranges::find(groups, group, &pb::CardPackage::id);
        // A group that the player doesn't have counts as not earned, like one whose state isn't
        // AWARD_COLLECT yet.
        return found != groups.end() && found->state() == pb::AWARD_COLLECT;
    };
    for (auto& pet : *Values().mutable_playerpet()->mutable_pets()) {
        const auto* row = tables.CfgPet.Get(pet.id());
        const bool earned =
            row->unlockType() == kByCards ? cards(row->unlockValue()) : Village().id() >= row->unlockValue();
        // Only locked pets go on, so a later call doesn't push the same egg again.
        if (pet.lock() != kLocked || !earned) continue;
        pet.set_lock(kEgg);
        pb::STC_PET_EGG_NOTIFY_MSG push;
        *push.mutable_pet() = pet;
        Push(push);
    }
}

int Game::PetPercent(PetKind kind) const {
    const auto& pets = information.player().values().playerpet();
    const auto pet = std::ranges::find(pets.pets(), pets.selectpetid(), &pb::Pet::id);
    // A hungry pet gives nothing, and neither does a selection that matches no pet.
    if (pet == pets.pets().end() || pet->hungercdtime() == 0) return 0;
    const auto* level = LevelRow(*this, *pet);
    // A pet helps with the one kind that its row names. The table counts in hundredths of a
    // percent, and the rest is cut off: 1250 gives 12.
    return level && level->type() == int(kind) ? level->value() / 100 : 0;
}

}  // namespace VX::sandbox
