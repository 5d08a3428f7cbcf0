#include "data/Global.h"
#include "game/shop/store/ShopWindow_ShopItem.h"
#include "ui/screens/PopupBase.h"
#include "ui/widgets/ExButton.h"

namespace VX {

// The card boxes of the shop, for who comes from the album.
class BuyThemeCardsPopup : public PopupBase {
public:
    using PopupBase::PopupBase;
    void Awake() override { ShowOpenEffect(); }
    void Start() override;

private:
    CloseButton m_BtnClose{*this, "BtnClose"};
    engine::Part<ShopWindow_ShopItem> m_Boxes{*this, "CardBoxes"};
};

COMPONENT(BuyThemeCardsPopup);

void BuyThemeCardsPopup::Start() {
    const auto& offers = Global::playerData->ShopDic[pb::SHOP_CARD_BOX];
    if (!offers.empty()) m_Boxes->SetData(offers);
}

}  // namespace VX
