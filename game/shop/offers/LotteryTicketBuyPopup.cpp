/*
 * Takes the two shop offers for tickets from the lotto record and hands them to the base popup;
 * without a record it closes.
 */
#include "data/Global.h"
#include "game/shop/offers/TicketBuyPopup.h"

namespace VX {

// Sells tickets for the lotto board.
class LotteryTicketBuyPopup : public TicketBuyPopup {
public:
    using TicketBuyPopup::TicketBuyPopup;
    void Start() override {
        const auto& lotto = Global::playerData->ShopLotto;
        if (!lotto) return ClosePopup();
        Offer(lotto->shopid1(), lotto->shopid2());
    }
};

COMPONENT(LotteryTicketBuyPopup);

}  // namespace VX
