#pragma once
#include "data/CfgData.h"
#include "data/tables/CardTables.h"
#include "engine/scene/Bound.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/RawImage.h"
#include "engine/widgets/Text.h"
#include "ui/widgets/ExButton.h"

namespace VX {

// What every view of a card shows: its name, its stars and its picture.
class CardFace : public engine::Component {
public:
    using Component::Component;
    ExButton& ClickableArea() const { return *m_ClickableArea.exButton; }
    engine::RawImage& CardArtImage() const { return *m_CardArtImage.rawImage; }
    engine::Text& CardText() const { return *m_CardText.text; }

protected:
    void ShowName(const CfgCardsItem& card);
    void ShowArt(const CfgCardsItem& card);  // once it has loaded
    void HideArt();                          // the back is left

    engine::Bound<ExButton> m_ClickableArea{*this, "ClickableArea"};
    engine::Bound<engine::RawImage> m_CardArtImage{*this, "CardArtImage"};
    engine::Bound<engine::Text> m_CardText{*this, "CardText"}, m_CounterText{*this, "CounterText"};

private:
    const engine::Bound<> starTransList[5]{
        {*this, "Rarity1"}, {*this, "Rarity2"}, {*this, "Rarity3"}, {*this, "Rarity4"}, {*this, "Rarity5"}};
};

}  // namespace VX
