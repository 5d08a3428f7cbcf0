/*
 * Base for popups that sell one gift: it holds the gift in curGift, and subclasses extend the
 * virtual SetData and BuyItem, which the base calls on a new parameter, a refresh or a press.
 */
#pragma once
#include "data/CfgData.h"
#include "data/tables/ShopTables.h"
#include "protocol/Protocol.h"
#include "protocol/Record.h"
#include "ui/screens/PopupBase.h"
#include "ui/widgets/ExButton.h"

namespace VX {

// A gift pack that is for sale for a while. When it is gone, so is its popup.
class GiftPackPopup : public PopupBase {
public:
    using PopupBase::PopupBase;
    void SetParameter(const engine::Payload& gift) override;
    void Start() override;

protected:
    virtual void SetData();
    virtual void BuyItem();
    const CfgShopGiftItem& Row() const { return CfgData::CfgShopGift->Row(curGift->id()); }
    // A limit of 0 counts as sold out, since 0 >= 0.
    bool IsSoldOut() const { return curGift->buycount() >= curGift->maxbuycount(); }

    Record<pb::Gift> curGift;
    // The base only binds it; its text is left to the subclasses.
    engine::Bound<engine::Text> m_TxtType{*this, "TxtType"};

private:
    void RefreshGift();
    engine::Routine CountdownTime();

    engine::Bound<engine::Text> m_TxtTimes{*this, "TxtTimes"}, m_TxtLastTime{*this, "TxtLastTime"},
        m_TxtPrice{*this, "TxtPrice"}, m_TxtPets{*this, "TxtPets"};
    CloseButton m_CloseBtn{*this, "CloseBtn"};
    engine::Bound<ExButton> m_Confirm{*this, "Confirm"};
};

}  // namespace VX
