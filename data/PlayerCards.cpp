/*
 * Keeps the card groups in the player's bag in step with the server's messages and works out what
 * the album and the recycle screen show. Cards lie inside groups, and CfgCards tells which group a
 * card belongs to. A list of groups is first compared with the bag to mark new cards and only then
 * stored. For recycling, the spare cards give a sum of stars, and that sum tells how many boxes
 * are within reach.
 */
#include <algorithm>

#include "data/CfgData.h"
#include "data/IPlayerServices.h"
#include "data/PlayerData.h"
#include "data/WithId.h"
#include "data/tables/CardTables.h"
#include "engine/program/Log.h"
#include "protocol/MessageText.h"

namespace VX {
namespace {

// Cards with more stars than this don't count as spare, however many the player has.
constexpr int kMaxRecycledStar = 4;

bool HasCard(const pb::CardPackage& group, int cardId) { return std::ranges::any_of(group.cards(), WithId(cardId)); }

}  // namespace

Record<pb::CardPackage> PlayerData::GetCardGroup(int groupId) const {
    return LIST(Bag, cardpackages).Find(WithId(groupId));
}

Record<pb::Card> PlayerData::GetCard(int cardId) const {
    // A card without a config row can't be traced to its group, so the answer is null even if the
    // bag should hold it.
    const auto* row = CfgData::CfgCards->Get(cardId);
    const auto group = row ? GetCardGroup(row->groupId()) : nullptr;
    return LIST(group, cards).Find(WithId(cardId));
}

Record<pb::CardPackageAward> PlayerData::GetCardGroupAward(int groupId) const {
    return cardGroupReawrds.Find(WithId(groupId));
}

void PlayerData::UpdateCards(const List<pb::Card>& cards) {
    if (!Bag || cards.Empty()) return;
    engine::Log::Info("{}", MessageText(*Bag));
    for (const auto& card : cards) {
        const auto* row = CfgData::CfgCards->Get(card->id());
        if (!row) continue;
        // The group is looked up anew for each card, so a second card of a group that was missing
        // finds the one added for the first.
        if (const auto group = GetCardGroup(row->groupId())) {
            LIST(group, cards).ReplaceOrAdd(*card, &pb::Card::id);
            continue;
        }
        pb::CardPackage group;
        group.set_id(row->groupId());
        *group.add_cards() = *card;
        LIST(Bag, cardpackages).Add(group);
    }
    engine::Log::Info("{}", MessageText(*Bag));
}

void PlayerData::UpdateCardGroup(const Record<pb::CardPackage>& group) {
    if (Bag && group) LIST(Bag, cardpackages).ReplaceOrAdd(*group, &pb::CardPackage::id);
}

void PlayerData::UpdateCardGroup(const List<pb::CardPackage>& groups) {
    UpdateNewCards(groups);  // against the bag as it was
    for (const auto& group : groups) UpdateCardGroup(group);
}

// Marks the cards that the bag lacks. A group that has marks already keeps them as they are.
void PlayerData::UpdateNewCards(const List<pb::CardPackage>& groups) {
    for (const auto& group : groups) {
        const auto owned = GetCardGroup(group->id());
        // An equal number of cards is taken to mean that nothing is new, which saves the
        // comparison card by card.
        if (owned && owned->cards_size() == group->cards_size()) continue;
        std::vector<int> added;
        for (const pb::Card& card : group->cards())
            if (!owned || (!HasCard(*owned, card.id()) && std::ranges::find(added, card.id()) == added.end()))
                added.push_back(card.id());
        AddNewCards(group->id(), std::move(added));
    }
}

void PlayerData::UpdateCardGroupRewardState(int groupId, int awardState) {
    for (const auto& group : LIST(Bag, cardpackages))
        if (group->id() == groupId) group->set_state(pb::AwardState(awardState));
}

// Claims one completed group; the next one follows when its reward has been shown.
bool PlayerData::CheckCardGroupReward() {
    const auto complete =
        LIST(Bag, cardpackages).Find([](const pb::CardPackage& group) { return group.state() == pb::AWARD_COMPLETE; });
    // Only the request goes out here; the state of the group in the bag is left as it is.
    if (complete) Services().ReqGetCardGroupReward(complete->id());
    return bool(complete);
}

std::vector<Record<pb::Card>> PlayerData::GetAllCardsNumMoreOne() const {
    std::vector<Record<pb::Card>> spare;
    for (const auto& group : LIST(Bag, cardpackages))
        for (const auto& card : LIST(group, cards))
            if (card->count() > 1 && card->star() <= kMaxRecycledStar) spare.push_back(card);
    return spare;
}

int PlayerData::GetAllCardsNumMoreOneStar() const {
    int stars = 0;
    // One copy of each card stays with the player: a 3-star card held 4 times adds 3 * (4 - 1) = 9
    // stars.
    for (const auto& card : GetAllCardsNumMoreOne()) stars += card->star() * (card->count() - 1);
    return stars;
}

int PlayerData::GetCardRecycleRedNum() const {
    const int stars = GetAllCardsNumMoreOneStar();
    int boxes = 0;
    // Each box is measured against the full sum, not against what other boxes leave. With 10 spare
    // stars, ready boxes of 6 and 10 both count.
    for (const auto& box : CardRecycles) boxes += box->cdtime() == 0 && box->maxstar() <= stars;
    return boxes;
}

bool PlayerData::HasNewCard(int groupId) const { return newGroupCard.contains(groupId); }
// The index operator creates an empty entry for a group that has none, and HasNewCard is true from
// then on. Ask HasNewCard first where that matters.
std::vector<int>& PlayerData::GetNewCards(int groupId) { return newGroupCard[groupId]; }
void PlayerData::RemoveNewCards(int groupId) { newGroupCard.erase(groupId); }
// try_emplace does nothing if the group has an entry, so further ids are dropped until
// RemoveNewCards or ClearNewCards has taken the old marks away.
void PlayerData::AddNewCards(int groupId, std::vector<int> ids) { newGroupCard.try_emplace(groupId, std::move(ids)); }
void PlayerData::ClearNewCards() { newGroupCard.clear(); }

}  // namespace VX
