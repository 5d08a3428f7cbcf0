/*
 * Fills a pack's count, price and buy button from its row of CfgShop.
 */
#include "game/shop/offers/TicketBuyPopup.h"

#include "game/shop/store/Purchase.h"

namespace VX {

void TicketBuyPopup::Offer(int fewId, int manyId) {
    Offer(fewId, *m_TextBuy1.staticLabel, *m_TextBtn099.text, *m_Btn099.exButton);
    Offer(manyId, *m_TextBuy10.staticLabel, *m_TextBtn899.text, *m_Btn899.exButton);
}

void TicketBuyPopup::Offer(int shopId, StaticLabel& count, engine::Text& price, ExButton& button) {
    const CfgShopItem& row = CfgData::CfgShop->Row(shopId);
    count.SetParameter(row.itemCount());
    price.text = ShortPriceText(row.price());
    // A pack that isn't for sale loses its button but keeps its texts.
    button.node.SetActive(CfgData::IsForSale(shopId));
    // This adds a handler, so a second call for the same button would pay twice on a click.
    button.onClick += {button, [shopId] { Pay(shopId); }};
}

}  // namespace VX
