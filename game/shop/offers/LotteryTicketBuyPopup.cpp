#include "data/Global.h"
#include "game/shop/store/Purchase.h"
#include "ui/ExButton.h"
#include "ui/PopupBase.h"
#include "ui/StaticLabel.h"

namespace VX {

using engine::Bound;

// The two packs of lotto tickets. It closes when the tickets arrive.
class LotteryTicketBuyPopup : public PopupBase {
public:
    using PopupBase::PopupBase;
    void Awake() override { ShowOpenEffect(); }
    void Start() override {
        m_CloseBtn.exButton->onClick += engine::Call<&LotteryTicketBuyPopup::ClosePopup>(*this);
        const auto& lotto = Global::playerData->ShopLotto;
        if (!lotto) return ClosePopup();
        Offer(lotto->shopid1(), *m_TextBuy1.staticLabel, *m_TextBtn099.text, *m_Btn099.exButton);
        Offer(lotto->shopid2(), *m_TextBuy10.staticLabel, *m_TextBtn899.text, *m_Btn899.exButton);
    }

private:
    static void Offer(int shopId, StaticLabel& count, engine::Text& price, ExButton& button) {
        const CfgShopItem& row = CfgData::CfgShop->Row(shopId);
        count.SetParameter(row.itemCount());
        price.text = ShortPriceText(row.price());
        button.onClick += {button, [shopId] { Pay(shopId); }};
    }

    Bound<StaticLabel> m_TextBuy1{*this, "TextBuy1"}, m_TextBuy10{*this, "TextBuy10"};
    Bound<engine::Text> m_TextBtn099{*this, "TextBtn099"}, m_TextBtn899{*this, "TextBtn899"};
    Bound<ExButton> m_Btn099{*this, "Btn099"}, m_Btn899{*this, "Btn899"}, m_CloseBtn{*this, "CloseBtn"};
};

COMPONENT(LotteryTicketBuyPopup);

}  // namespace VX
