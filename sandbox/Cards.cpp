/*
 * Draws cards into the player's bag, pays for complete sets and trades spare cards for awards.
 * Boxes and gifts share the same steps: a weighted draw, then a count in the bag and a check
 * whether the set is now complete. A complete set is claimed in parts until nothing of its award
 * is left. Recycling takes cards from the bag but leaves one of each, so sets stay complete.
 */
#include "sandbox/Rules.h"

namespace VX::sandbox {
namespace {

using Packages = google::protobuf::RepeatedPtrField<pb::CardPackage>;

// Both arrays are indexed by the box type, which has to be checked before they are read.
constexpr int kBoxItems[] = {0, 17, 16, 15};  // by CardBoxType
constexpr int kCardsIn[] = {0, 2, 4, 8};      // as the names of the boxes say

// Adds one to the card in the list, which it joins if need be.
pb::Card& Count(google::protobuf::RepeatedPtrField<pb::Card>& cards, const CfgCardsItem& row) {
    // A card that joins the list starts from 0, so drawing the same one twice gives a single entry
    // with a count of 2.
    pb::Card& card = FindOrAdd(cards, row.id());
    card.set_star(row.star());
    card.set_count(card.count() + 1);
    return card;
}

// Different cards count, not copies: three of one card are one towards the set. Only an incomplete
// set moves on, so further cards don't reopen a claimed one. The group must have a row in the
// table.
void CheckComplete(const Game& game, pb::CardPackage& group) {
    if (group.state() == pb::AWARD_INCOMPLETE &&
        group.cards_size() >= game.tables.CfgCardGroup.Get(group.id())->cardNum())
        group.set_state(pb::AWARD_COMPLETE);
}

void Add(Game& game, const CfgCardsItem& row, Packages& changed) {
    auto& group = FindOrAdd(*game.Player().mutable_bag()->mutable_cardpackages(), row.groupId());
    Count(*group.mutable_cards(), row);
    CheckComplete(game, group);
    // The copy replaces an earlier one of the same group, so after several cards the list has each
    // changed group once, in its latest state.
    FindOrAdd(changed, group.id()) = group;
}

void OpenBox(Game& game, const pb::CTS_CARD_LOTTO_MSG& request, pb::STC_CARD_LOTTO_MSG& reply) {
    const int box = request.boxtype();
    if (box < pb::CardGreedBox || box > pb::CardPurpleBox) throw Refusal{pb::PARAMETER_ERROR};
    const auto& offers = game.tables.CfgShop.items();
    const auto offer = std::ranges::find_if(offers, [&](const CfgShopItem& row) {
        return row.itemType() == pb::SHOP_CARD_BOX && row.itemId() == kBoxItems[box];
    });
    if (offer == offers.end()) throw Refusal{pb::PARAMETER_ERROR};
    const int64_t price = game.CoinsOf(offer->price());
    game.Pay(pb::BELONG_GOLD_COIN, price, pb::BUILDING_UPGRADE_COIN_LIMIT);
    for (const int id : game.DrawCards(kCardsIn[box])) {
        const auto& row = *game.tables.CfgCards.Get(id);
        // Counted twice on purpose: here for the cards that this box held, and below for the bag.
        Count(*reply.mutable_cards(), row);
        Add(game, row, *reply.mutable_changedpackages());
    }
    game.Did(Deed::OpenCardBox);
    reply.set_costcoin(price);
}

bool HasAllCards(Game& game) {
    const auto& groups = game.Player().bag().cardpackages();
    return std::ranges::all_of(game.tables.CfgCardGroup.items(), [&](const CfgCardGroupItem& row) {
        const auto held = std::ranges::find(groups, row.id(), &pb::CardPackage::id);
        // Hidden sets don't stand in the way. The others must be claimed to the end; being
        // complete isn't enough.
        return !row.isVisible() || (held != groups.end() && held->state() == pb::AWARD_COLLECT);
    });
}

// One thing at a time: clients show no more, and claim again as long as the group is complete.
void ClaimGroup(Game& game, const pb::CTS_CARD_PACKAGE_COMPLETE_MSG& request,
                pb::STC_CARD_PACKAGE_COMPLETE_MSG& reply) {
    // Checked first, because the lookup below would add a group for an unknown id to the bag.
    if (!game.tables.CfgCardGroup.Get(request.packageid())) throw Refusal{pb::CARD_COLLECT_AWARD_INCOMPLETE};
    auto& group = FindOrAdd(*game.Player().mutable_bag()->mutable_cardpackages(), request.packageid());
    if (group.state() == pb::AWARD_COLLECT) throw Refusal{pb::CARD_COLLECT_AWARD_COLLECTED};
    if (group.state() != pb::AWARD_COMPLETE) throw Refusal{pb::CARD_COLLECT_AWARD_INCOMPLETE};
    auto& left = FindOrAdd(*game.information.mutable_cardpackageawards(), group.id());
    if (left.items_size()) {
        // The reply's list is still empty, so the swap empties the award as it hands it over, and
        // the items can't be claimed again.
        reply.mutable_awards()->Swap(left.mutable_items());
        for (const auto& item : reply.awards()) game.Give(item);
    } else if (left.attrs_size()) {
        // The reference is to the reply's copy, which is why the original can be deleted before
        // the values are used.
        const auto& attr = *reply.add_attrs() = left.attrs(0);
        left.mutable_attrs()->DeleteSubrange(0, 1);
        game.Raise(game.Village(), attr.type(), attr.value());
        game.TellPlayer();
    }
    // A set with items and two attributes takes three claims: the items, the first attribute, then
    // the second, which ends it. Until then the state stays complete and the return below skips
    // what is due once per set.
    if (left.attrs().empty()) group.set_state(pb::AWARD_COLLECT);
    *reply.mutable_cardpackage() = group;
    if (group.state() == pb::AWARD_COMPLETE) return;
    game.LayEggs();
    game.Did(Deed::CompleteCardSet);
    // The state is set by now, so the set just claimed counts as well.
    if (HasAllCards(game))
        game.SendMail("mail_all_cards_title", "mail_all_cards_text", {game.Prize(30), game.Prize(40)});
}

void ListRecycling(Game& game, const pb::CTS_CARD_RECYCLE_INFO_MSG&, pb::STC_CARD_RECYCLE_INFO_MSG& reply) {
    *reply.mutable_recycles() = game.recycling.recycles();
}

void Recycle(Game& game, const pb::CTS_CARD_RECYCLE_MSG& request, pb::STC_CARD_RECYCLE_MSG& reply) {
    auto& boxes = *game.recycling.mutable_recycles();
    const auto box = std::ranges::find(boxes, request.id(), &pb::CardRecycle::id);
    if (box == boxes.end() || box->cdtime() > 0) throw Refusal{pb::PARAMETER_ERROR};
    int stars = 0;
    // Two cards with 3 stars and one with 4 make 10. Unknown cards add nothing here, and it is the
    // taking below that refuses them.
    for (const auto& given : request.cards())
        if (const auto* row = game.tables.CfgCards.Get(given.id())) stars += row->star() * given.count();
    if (stars < box->maxstar()) throw Refusal{pb::ITEM_LIMIT};
    // This can still refuse, so it comes before the waiting time and the awards. Otherwise a
    // refused request would have paid out.
    game.TakeCards(request.cards());
    // From seconds to milliseconds, widened before the multiplication so that a long time doesn't
    // overflow an int.
    box->set_cdtime(int64_t(game.tables.CfgCardRecycle.Get(box->id())->cdTime()) * 1000);
    for (const auto& award : box->awards()) game.Give(award);
    *reply.mutable_recycle() = *box;
    *reply.mutable_awards() = box->awards();
    *reply.mutable_bag() = game.Player().bag();
}

// Of a whole set only what isn't claimed yet.
void SetAward(pb::CardPackageAward& award, const CfgCardGroupItem& row, bool isWhole) {
    // Read before the list is cleared, as it is the only trace of how much has been claimed.
    const int unclaimed = award.attrs_size();
    award.clear_attrs();
    for (const auto& [type, value] :
         {std::pair(row.attrType1(), row.attrValue1()), std::pair(row.attrType2(), row.attrValue2())}) {
        if (!type) continue;
        auto& attr = *award.add_attrs();
        attr.set_type(pb::AttrType(type));
        attr.set_value(value);
    }
    // Claims take from the front, so what is unclaimed is at the end. With two attributes in the
    // table and one unclaimed, the first is deleted again. A set that is fully claimed keeps none.
    if (isWhole) award.mutable_attrs()->DeleteSubrange(0, std::max(award.attrs_size() - unclaimed, 0));
}

void AddCards(Game& game) {
    auto& groups = *game.Player().mutable_bag()->mutable_cardpackages();
    for (const auto& row : game.tables.CfgCardGroup.items()) {
        const auto isWhole = [&row](const pb::CardPackage& group) {
            return group.id() == row.id() && group.state() != pb::AWARD_INCOMPLETE;
        };
        SetAward(FindOrAdd(*game.information.mutable_cardpackageawards(), row.id()), row,
                 std::ranges::any_of(groups, isWhole));
    }
    // Only after the awards are set up. A set that becomes complete right here was still
    // incomplete above and so has its full award; the other way round, a new award would have been
    // emptied as claimed.
    for (auto& group : groups) CheckComplete(game, group);
    for (const auto& row : game.tables.CfgCardRecycle.items()) {
        auto& box = FindOrAdd(*game.recycling.mutable_recycles(), row.id());
        box.set_maxstar(row.star());
        box.set_open(true);
        // Chosen once and then kept, while the stars needed follow the table each time.
        if (box.awards().empty()) *box.add_awards() = game.Prize(3 * row.id());
    }
}

const Topic cards([](Rules& rules) {
    rules.Answer(OpenBox);
    rules.Answer(ClaimGroup);
    rules.Answer(ListRecycling);
    rules.Answer(Recycle);
    rules.Provide(AddCards);
});

}  // namespace

// Whoever plays in chapter n finds the cards of the first n, but for those of sets that are gone. When none is left,
// it is the next one that there is.
std::vector<int> Game::DrawCards(int count) {
    // The two lists run in parallel: the index drawn by weight picks the id. At least one row must
    // belong to an existing set, or there is nothing to draw from.
    std::vector<int> ids, weights;
    for (const auto& row : tables.CfgCards.items()) {
        // A later chapter's row is let in only while nothing has been found, and then blocks the
        // later ones after it. This relies on rows in the order of their chapters.
        if (!tables.CfgCardGroup.Get(row.groupId()) || (row.times() > Village().id() && !ids.empty())) continue;
        ids.push_back(row.id());
        weights.push_back(row.weigh());
    }
    std::discrete_distribution<size_t> chance(weights.begin(), weights.end());
    std::vector<int> drawn;
    while (count-- > 0) drawn.push_back(ids[chance(random)]);
    return drawn;
}

// One of each stays. All are taken or none.
void Game::TakeCards(const google::protobuf::RepeatedPtrField<pb::Card>& given) {
    // All changes go to a copy, which replaces the bag after the last card has passed. A refusal
    // halfway leaves the real bag as it was.
    pb::Bag bag = Player().bag();
    for (const auto& card : given) {
        const auto* row = tables.CfgCards.Get(card.id());
        if (!row || card.count() < 1) throw Refusal{pb::PARAMETER_ERROR};
        auto& cards = *FindOrAdd(*bag.mutable_cardpackages(), row->groupId()).mutable_cards();
        const auto held = std::ranges::find(cards, card.id(), &pb::Card::id);
        // Of 3 held, 2 can go and 3 can't. A card listed twice is checked against what the first
        // entry left: 2 and then 1 of those 3 are refused.
        if (held == cards.end() || held->count() <= card.count()) throw Refusal{pb::ITEM_LIMIT};
        held->set_count(held->count() - card.count());
    }
    *Player().mutable_bag() = bag;
}

void Game::GiveCards(const std::vector<int>& ids) {
    pb::STC_CARD_RECIEVE_NOTIFY_MSG push;
    for (const int id : ids) {
        const auto* row = tables.CfgCards.Get(id);
        // Without a row for its group a card can't be checked for completeness, so it is passed
        // over.
        if (!row || !tables.CfgCardGroup.Get(row->groupId())) continue;
        Count(*push.mutable_cards(), *row);
        Add(*this, *row, *push.mutable_changedpackages());
    }
    Push(push);
}

// The card goes into the bag by the first push; the second only names the giver.
void Game::GiveCard(int id, const std::string& giver) {
    GiveCards({id});
    pb::STC_GUILD_RECEIVE_CARD_NOTIFY_MSG push;  // clients say the same of friends
    push.mutable_card()->set_id(id);
    push.set_playername(giver);
    Push(push);
}

}  // namespace VX::sandbox
