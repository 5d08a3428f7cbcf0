#pragma once
#include "ui/screens/PopupBase.h"
#include "ui/texts/StaticLabel.h"
#include "ui/widgets/ExButton.h"

namespace VX {

// The two packs of tickets for a prize board. It closes when the tickets arrive.
class TicketBuyPopup : public PopupBase {
public:
    using PopupBase::PopupBase;
    void Awake() override { ShowOpenEffect(); }

protected:
    void Offer(int fewId, int manyId);  // rows of CfgShop

private:
    static void Offer(int shopId, StaticLabel& count, engine::Text& price, ExButton& button);

    engine::Bound<StaticLabel> m_TextBuy1{*this, "TextBuy1"}, m_TextBuy10{*this, "TextBuy10"};
    engine::Bound<engine::Text> m_TextBtn099{*this, "TextBtn099"}, m_TextBtn899{*this, "TextBtn899"};
    CloseButton m_CloseBtn{*this, "CloseBtn"};
    engine::Bound<ExButton> m_Btn099{*this, "Btn099"}, m_Btn899{*this, "Btn899"};
};

}  // namespace VX
