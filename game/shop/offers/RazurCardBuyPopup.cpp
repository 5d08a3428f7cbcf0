/*
 * Fills the two-pack ticket popup with the two shop ids of the player's board, or closes it when
 * there is none.
 */
#include "data/Global.h"
#include "game/shop/offers/TicketBuyPopup.h"

namespace VX {

// Sells tickets for the Razur board.
class RazurCardBuyPopup : public TicketBuyPopup {
public:
    using TicketBuyPopup::TicketBuyPopup;
    void Start() override {
        const auto& board = Global::playerData->MyRazur;
        if (!board) return ClosePopup();
        Offer(board->shopid1(), board->shopid2());
    }
};

COMPONENT(RazurCardBuyPopup);

}  // namespace VX
