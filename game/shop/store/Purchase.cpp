/*
 * Starts payments, asks the server for card boxes, and turns times and prices into text. Prices
 * are held in cents, except for offers that cost something other than money.
 */
#include "game/shop/store/Purchase.h"

#include "core/GameUtils.h"
#include "net/NetProxy.h"
#include "services/SdkPlugin.h"

namespace VX {

// The store goes by the product. It takes the amount in whole dollars.
void Pay(int shopId) {
    const CfgShopItem& offer = CfgData::CfgShop->Row(shopId);
    // A row with id 0 stands for no offer, and nothing is sent.
    if (offer.id() == 0) return;
    // The division drops the cents: 499 goes out as "4".
    SdkPlugin::HavixPay(std::to_string(offer.price() / 100), std::to_string(offer.id()), offer.name(),
                        CfgData::GetProductId(offer));
}

std::string OverText(int64_t leftMs) { return leftMs > 0 ? "" : CfgData::GetText("offer_over_text"); }

void BuyCardBox(const CfgShopItem& offer) {
    constexpr int kPurple = 15, kBlue = 16;  // items
    // Any item other than these two asks for CardGreedBox.
    NetProxy::ReqCardGacha(offer.itemId() == kPurple ? pb::CardPurpleBox
                           : offer.itemId() == kBlue ? pb::CardBlueBox
                                                     : pb::CardGreedBox);
}

std::string PriceText(int64_t cents) { return fmt::format("$ {:.2f}", double(cents) / 100); }

// Without a fixed precision, 450 gives $4.5, where PriceText gives $ 4.50.
std::string ShortPriceText(int64_t cents) { return fmt::format("${}", double(cents) / 100); }

std::string PriceText(const pb::ShopItem& offer) {
    if (offer.costtype() == pb::COST_UNKNOWN) return "";
    return offer.costtype() == pb::COST_PAY ? PriceText(offer.price())
                                            : GameUtils::GetFormatAmountString(offer.price());
}

}  // namespace VX
