/*
 * Shows a single card, either by its place in a group or as drawn. Add copies the popup's hidden
 * original and AddGroup does so for a whole group; SetGroupCardView or SetGachaCard then sets the
 * ids and counts that the badge, the new mark and the selection rely on. The list of new cards
 * lies in the player's data, and a press takes the card off it.
 */
#include "game/cards/CardItem.h"

#include <algorithm>

#include "core/Tool.h"
#include "data/Global.h"
#include "ui/screens/PopupBase.h"

namespace VX {

COMPONENT(CardItem);

CardItem& CardItem::Add(const engine::Node& original, engine::Node& place, const engine::Component& popup) {
    engine::Node& card = engine::Node::Copy(original, place);
    Tool::FixEffectDepth(card, GetBaseOrderId(popup));
    card.SetActive(true);
    Tool::ResetLocalTrans(card);
    return *card.Get<CardItem>();
}

std::vector<CardItem*> CardItem::AddGroup(int groupId, const engine::Node& original, engine::Node& place,
                                          const engine::Component& popup, const engine::Callback<CardItem&>& onClick) {
    std::vector<CardItem*> cards;
    // Positions run from 1 up to and including cardNum, as SetGroupCardView expects them.
    for (int index = 1; index <= CfgData::CfgCardGroup->Row(groupId).cardNum(); ++index) {
        cards.push_back(&Add(original, place, popup));
        cards.back()->OnClickAction = onClick;
        cards.back()->SetGroupCardView(groupId, index, true, false);
    }
    return cards;
}

void CardItem::Awake() {
    m_CardDefault.image->material = Tool::GrayMaterialMaterial();
    m_ClickableArea.exButton->onClick += engine::Call<&CardItem::OnClick>(*this);
}

void CardItem::SetGroupCardView(int groupId, int index, bool isShowIcon, bool isShowBgEx) {
    mGroupId = groupId;
    mIndex = index;
    // The id is put together from chapter, group and position: chapter 3, group 12, position 4
    // give 200000 + 3000 + 120 + 4 = 203124. The row of that id has to be in the table.
    cardId = 200000 + CfgData::CfgCardGroup->Row(groupId).times() * 1000 + groupId * 10 + index;
    const CfgCardsItem& card = CfgData::CfgCards->Row(cardId);
    const auto held = Global::playerData->GetCard(cardId);
    cardQuality = card.quality();
    cardNum = held ? held->count() : 0;

    // The badge leaves out the copy one keeps: 3 held show "+2", a single one shows no badge.
    ShowCount(isShowIcon && cardNum > 1, cardNum - 1);
    // Needs mGroupId and cardId, so it can't move above them.
    ShowNewCard();
    m_Bg0.node->SetActive(isShowBgEx);
    ShowName(card);
    // Without isShowIcon the picture is shown even for a card that the player lacks.
    if (cardNum > 0 || !isShowIcon) {
        ShowArt(card);
    } else {
        HideArt();
    }
}

void CardItem::SetGachaCard(const pb::Card& drawn) {
    const CfgCardsItem& card = CfgData::CfgCards->Row(drawn.id());
    cardId = drawn.id();
    cardNum = drawn.count();
    cardQuality = card.quality();
    // Here the count is shown in full: 3 drawn copies show "+3".
    ShowCount(cardNum > 0, cardNum);
    ShowName(card);
    ShowArt(card);
}

void CardItem::ShowCount(bool isShown, int count) {
    m_CounterBadge.node->SetActive(isShown);
    m_CounterText.text->text = count > 0 ? "+" + std::to_string(count) : "";
}

// Asks for the group's list of new cards only once HasNewCard says there is one.
bool CardItem::IsNew() const {
    PlayerData& player = *Global::playerData;
    return player.HasNewCard(mGroupId) && std::ranges::count(player.GetNewCards(mGroupId), cardId);
}

void CardItem::ShowNewCard() { m_NewText.node->SetActive(IsNew()); }

void CardItem::HideNewCard() {
    if (!IsNew()) return;
    // Changes the player's own list, so the card is no longer new in other views either.
    std::erase(Global::playerData->GetNewCards(mGroupId), cardId);
    m_NewText.node->SetActive(false);
}

void CardItem::OnClick() {
    // The action comes first, so it still finds the card marked as new.
    OnClickAction(*this);
    HideNewCard();
}

void CardItem::SetSelected() {
    if (cardNum > 1) SetSeleReq();
}

void CardItem::SetSeleReq() {
    constexpr engine::Color darkCol{0.4f, 0.4f, 0.4f, 1}, white{1, 1, 1, 1};
    for (auto* graphic : m_ClickableArea.node->GetAll<engine::Graphic>()) {
        const bool isPicture = dynamic_cast<engine::Image*>(graphic) || dynamic_cast<engine::RawImage*>(graphic);
        // Texts keep their colour, and so do the tick m_ImgV and the picture m_bg_Text.
        if (!isPicture || graphic == m_ImgV.image || graphic == m_bg_Text.image) continue;
        graphic->color = isSelected ? darkCol : white;
    }
    m_ImgV.node->SetActive(isSelected);
}

}  // namespace VX
