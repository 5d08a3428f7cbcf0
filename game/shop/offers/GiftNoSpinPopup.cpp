#include "game/shop/offers/GiftPackPopup.h"

namespace VX {

// The gift pack for a player who has run out of spins.
class GiftNoSpinPopup : public GiftPackPopup {
public:
    using GiftPackPopup::GiftPackPopup;

private:
    void SetData() override {
        GiftPackPopup::SetData();
        m_TxtType.text->text = CfgData::GetText("libao_tanchuanglibao_tips");
        const auto first = LIST(curGift, items)[0];
        m_TxtNum.text->text = first ? fmt::format("+{}", first->count()) : "";
    }
    void BuyItem() override {
        if (IsSoldOut()) return;
        GiftPackPopup::BuyItem();
        ClosePopup();
    }

    engine::Bound<engine::Text> m_TxtNum{*this, "TxtNum"};
};

COMPONENT(GiftNoSpinPopup);

}  // namespace VX
