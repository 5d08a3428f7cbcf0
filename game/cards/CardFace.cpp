/*
 * Fills in the name, stars and picture for the card views derived from it.
 */
#include "game/cards/CardFace.h"

#include "core/Tool.h"

namespace VX {

void CardFace::ShowName(const CfgCardsItem& card) {
    m_CardText.text->text = CfgData::GetText(card.name());
    int star = 0;
    // Lights one mark, not a row: 3 stars show Rarity3 alone.
    for (const auto& mark : starTransList) mark.node->SetActive(++star == card.star());
}

void CardFace::ShowArt(const CfgCardsItem& card) {
    Tool::LoadImage(CardArtImage(), card.icon(), false, {*this, [this] { m_CardArtImage.node->SetActive(true); }});
}

void CardFace::HideArt() {
    CardArtImage().awaited.clear();
    m_CardArtImage.node->SetActive(false);
}

}  // namespace VX
