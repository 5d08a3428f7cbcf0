/*
 * Keeps what the player owns and changes it by item id. A table of purses ties an id to the field
 * that holds its amount; Give changes that field and pushes the new amount to the client. Ids
 * without a purse go on to Open, which turns them at once into other items, attributes, cards or a
 * coin boost, so Owned finds 0 of them. Pay checks before it takes. The rest sizes prizes and
 * raises coin offers when a new chapter opens.
 */
#include "data/SplitInts.h"
#include "sandbox/Rules.h"

namespace VX::sandbox {
namespace {

constexpr int kLottoTicket = 92;

// Where the records keep what the wallet holds.
struct Purse {
    int item;
    int64_t (*get)(Game&);
    void (*set)(Game&, int64_t);
};
// The record is written out inside both functions, so it is looked up anew at each call and may
// name their parameter, game. They capture nothing, which lets them become plain function
// pointers.
#define PURSE(item, record, field)                                 \
    {pb::item, [](Game& game) { return int64_t(record.field()); }, \
     [](Game& game, int64_t now) { record.set_##field(now); }}

const Purse kPurses[] = {
    PURSE(BELONG_GOLD_COIN, game.Values(), gold),
    PURSE(BELONG_DIAMOND, game.Values(), diamond),
    PURSE(BELONG_SPINS, game.Village(), spin),
    PURSE(BELONG_STAR, game.Values(), star),
    PURSE(BELONG_PET_EXP, (*game.Values().mutable_playerpet()), petexp),
    PURSE(BELONG_CUP, game.Values(), cup),
    PURSE(BELONG_PET_FREE_FOOD, (*game.Values().mutable_playerpet()), freefoodcount),
    PURSE(BELONG_PET_FOOD, (*game.Values().mutable_playerpet()), bigfoodcount),
    PURSE(BELONG_AD_CARD, game.Values(), adcard),
    PURSE(BELONG_TRAVEL_CARD, game.Values(), travelcard),
    PURSE(BELONG_RAZUR_CARD, game.Values(), razurcard),
};
#undef PURSE

const Purse* Find(int item) {
    const auto purse = std::ranges::find(kPurses, item, &Purse::item);
    return purse == std::end(kPurses) ? nullptr : purse;
}

}  // namespace

int64_t Game::Owned(int item) {
    const auto* purse = Find(item);
    return purse ? purse->get(*this) : 0;
}

void Game::Give(int item, int64_t count) {
    if (item == kLottoTicket) return GiveLottoTickets(int(count));
    const auto* purse = Find(item);
    if (!purse) return Open(item, int(count));
    // SufferAttack gives 0 coins when the pet or the village holds; the client isn't told of that.
    if (count == 0) return;
    // Never below 0: taking 50 from 30 leaves 0. Who must not overdraw goes through Pay.
    purse->set(*this, std::max<int64_t>(purse->get(*this) + count, 0));
    pb::STC_BELONGINGS_CHANGE_MSG push;
    push.set_type(pb::BelongingsEnum(item));
    push.set_currentvalue(purse->get(*this));
    push.set_changevalue(count);
    Push(push);
}

// What becomes something else as soon as it is given.
void Game::Open(int item, int count) {
    enum Type { kPack = 2, kAttribute, kCard = 5, kFasterCoins = 13 };
    const auto* row = tables.CfgItem.Get(item);
    // What was opened isn't held, so it can't be taken back: a negative count does nothing.
    if (!row || count < 1) return;
    const int value = ParseInt(row->param1()).value_or(0);
    if (row->type() == kPack) Give(row->attribute(), count);  // of what is in it
    if (row->type() == kAttribute) Raise(Village(), pb::AttrType(row->attribute()), count);
    if (row->type() == kCard) GiveCards(std::vector(size_t(count), item));
    // The param is in hours: 2 items of 4 hours make 28,800,000 ms.
    if (row->type() == kFasterCoins) BoostCoins(row->attribute(), int64_t(count) * value * 3'600'000);
}

void Game::Pay(int item, int64_t count, pb::RESULT_CODE otherwise) {
    if (Owned(item) < count) throw Refusal{otherwise};
    Give(item, -count);
}

pb::Item Game::Prize(int size) const {
    static constexpr std::pair<int, int> kKinds[] = {
        {pb::BELONG_GOLD_COIN, 5000}, {pb::BELONG_SPINS, 5}, {pb::BELONG_DIAMOND, 4}};
    // The size picks the kind as well as the count: 40 % 3 is 1, so 5 * 40 = 200 spins. It must
    // not be negative.
    const auto [id, count] = kKinds[size % 3];
    pb::Item item;
    item.set_id(id);
    item.set_count(id == pb::BELONG_GOLD_COIN ? CoinsOf(count) * size : int64_t(count) * size);
    return item;
}

// How many times dearer the middle of this chapter is than the end of the first, by building 1:
// chapter 3 compares level 50 with level 20. Prices of 3600 and 1000 round to 4; the least is 1,
// so that RaiseOffers can divide by it.
int64_t Game::PriceLevel(int chapter) const {
    constexpr int kLevels = 20;  // of a chapter
    const auto price = [this](int level) { return int64_t(AtLevel(tables.CfgBuilding, 1, level)->upgradeCoin()); };
    const int64_t first = price(kLevels), middle = price(chapter * kLevels - kLevels / 2);
    return std::max<int64_t>((middle + first / 2) / first, 1);
}

void Game::RaiseOffers(int fromChapter) {
    const int64_t before = PriceLevel(fromChapter), now = PriceLevel(Village().id());
    const std::function<void(google::protobuf::Message&)> raise = [&](google::protobuf::Message& message) {
        // Walks through whatever messages lie inside. Coins of 12,000 go from price level 4 to 6
        // as 3,000 * 6 = 18,000. A shop item isn't the end of the walk, as the goods in it may be
        // coins too.
        if (auto* item = dynamic_cast<pb::Item*>(&message); item && item->id() == pb::BELONG_GOLD_COIN)
            return item->set_count(item->count() / before * now);
        if (auto* offer = dynamic_cast<pb::ShopItem*>(&message); offer && offer->costtype() == pb::COST_COIN)
            offer->set_price(offer->price() / before * now);
        const auto* fields = message.GetReflection();
        std::vector<const google::protobuf::FieldDescriptor*> present;
        // Lists just the fields that are set, so the walk doesn't create empty messages.
        fields->ListFields(message, &present);
        for (const auto* field : present) {
            if (field->cpp_type() != field->CPPTYPE_MESSAGE) continue;
            if (!field->is_repeated()) raise(*fields->MutableMessage(&message, field));
            for (int i = 0; field->is_repeated() && i < fields->FieldSize(message, field); ++i)
                raise(*fields->MutableRepeatedMessage(&message, field, i));
        }
    };
    for (google::protobuf::Message* offers :
         std::initializer_list<google::protobuf::Message*>{&information, &activities, &recycling, &ads, &sale})
        raise(*offers);
    Rules::All().TellAll(*this);
}

}  // namespace VX::sandbox
