/*
 * Lists the cards of one group under its title, with a line of text for the group's reward. Start
 * reads the group's row, adds the card items and registers the listeners, and later events fill
 * the same items again. A press on a card opens it in CardShowPopup, and closing removes the
 * group's new cards from the player data before other screens are told.
 */
#include <fmt/format.h>

#include "core/EventManager.h"
#include "data/Global.h"
#include "data/events/CardEvents.h"
#include "data/events/PlayerEvents.h"
#include "data/events/UnionEvents.h"
#include "data/popups/CardPopups.h"
#include "game/cards/CardItem.h"
#include "ui/screens/PopupBase.h"
#include "ui/screens/UIManager.h"

namespace VX {

// The cards of a group, and what the player gets for all of them.
class CardsPreviewPopup : public PopupBase {
public:
    using PopupBase::PopupBase;
    void Awake() override { ShowOpenEffect(); }
    void SetParameter(const engine::Payload& parameter) override {
        groupId = ParameterOf(PopupConst::CardsPreviewPopup, parameter);
    }
    void Start() override;

private:
    void RefreshSendCard();
    void OnItemClickHandler(CardItem& item);
    void CloseButtonClicked();

    engine::Bound<engine::Text> m_TextTitle{*this, "TextTitle"}, m_Tips{*this, "Tips"};
    engine::Bound<> m_Content{*this, "Content"}, mCardItem{*this, "CardItem"};
    engine::Bound<ExButton> m_CloseBtn{*this, "CloseBtn"};
    // Set by SetParameter and needed by Start, which looks up the group's row with it.
    int groupId = 0;
    // Kept in the order of the group, because RefreshSendCard derives each card's index from its
    // position here.
    std::vector<CardItem*> listCard;
};

COMPONENT(CardsPreviewPopup);

namespace {

std::string NameOf(int item, int64_t count) {
    switch (item) {
        case pb::BELONG_DIAMOND:
            return CfgData::GetText("diamond_text", count);
        case pb::BELONG_SPINS:
            return CfgData::GetText("spin_text", count);
        case pb::BELONG_PET_EXP:
            return CfgData::GetText("pet_exp_text", count);
        // An item other than these three gets no name, so AwardText shows just its count.
        default:
            return "";
    }
}

// Items take precedence over attributes. Two items are joined as "50 A · 3 B"; only when there are
// none do the attributes appear, as in "B +10". With neither, the text is empty.
std::string AwardText(const CfgCardGroupItem& group) {
    std::vector<std::string> parts;
    const auto award = Global::playerData->GetCardGroupAward(group.id());
    const auto items = LIST(award, items);
    for (const auto& item : items)
        parts.push_back(fmt::format("{} {}", item->count(), NameOf(item->id(), item->count())));
    const std::pair<int, int> attributes[] = {{group.attrType1(), group.attrValue1()},
                                              {group.attrType2(), group.attrValue2()}};
    // A pair counts only if both type and value are above 0, so an unused second attribute leaves
    // no part behind.
    for (const auto& [type, value] : attributes)
        if (items.Empty() && type > 0 && value > 0)
            parts.push_back(fmt::format("<color=#54E0FF>{} +{}</color>", CfgData::GetAttrStr(type), value));
    return fmt::format("{}", fmt::join(parts, " · "));
}

}  // namespace

void CardsPreviewPopup::Start() {
    const CfgCardGroupItem& group = CfgData::CfgCardGroup->Row(groupId);
    listCard = CardItem::AddGroup(groupId, *mCardItem.node, *m_Content.node, *this,
                                  engine::Call<&CardsPreviewPopup::OnItemClickHandler>(*this));
    m_TextTitle.text->text = CfgData::GetText(group.name());
    m_Tips.text->text = AwardText(group);
    m_CloseBtn.exButton->onClick += engine::Call<&CardsPreviewPopup::CloseButtonClicked>(*this);
    for (const auto event : {EventIds::RefreshSendCard, EventIds::RefreshUnionChatMsg})  // one has gone, or come
        EventManager::Listen(event, engine::Call<&CardsPreviewPopup::RefreshSendCard>(*this));
    EventManager::Listen(EventIds::PlayerRefreshed, engine::Call<&CardsPreviewPopup::RefreshSendCard>(*this));
}

void CardsPreviewPopup::RefreshSendCard() {
    int index = 0;
    // The index is raised before use, so the first card gets 1 and not 0.
    for (CardItem* card : listCard) card->SetGroupCardView(groupId, ++index, true, false);
}

void CardsPreviewPopup::OnItemClickHandler(CardItem& item) {
    // The true turns on sharing in the large view, which then offers to send or ask for the card.
    UIManager::ShowPopup(PopupConst::CardShowPopup, {item.mGroupId, item.mIndex, true});
}

void CardsPreviewPopup::CloseButtonClicked() {
    UIManager::ClosePopup(PopupConst::CardsPreviewPopup);
    // This precedes the broadcast, so that a screen redrawing on the event, such as CardsWindow,
    // finds the new cards already removed.
    Global::playerData->RemoveNewCards(groupId);
    EventManager::Broadcast(EventIds::CardsGroupInfoUpdate);
}

}  // namespace VX
