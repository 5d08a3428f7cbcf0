/*
 * Fills the texts of a gift popup, counts down its time and starts the payment. SetParameter must
 * come before Start, because the countdown reads the id from curGift. When the gift is no longer
 * in the player data, both the countdown and RefreshGift close the popup.
 */
#include "game/shop/offers/GiftPackPopup.h"

#include "core/EventManager.h"
#include "core/GameUtils.h"
#include "data/Global.h"
#include "data/events/OfferEvents.h"
#include "data/popups/OfferPopups.h"
#include "game/shop/store/Purchase.h"

namespace VX {

using engine::Call;

void GiftPackPopup::SetParameter(const engine::Payload& parameter) {
    curGift = ParameterOf(PopupConst::GiftPopup, parameter);
    SetData();
}

void GiftPackPopup::Start() {
    m_Confirm.exButton->onClick += {*this, [this] { BuyItem(); }};
    EventManager::Listen(EventIds::RefreshGift, Call<&GiftPackPopup::RefreshGift>(*this));
    StartRoutine(CountdownTime());
}

void GiftPackPopup::SetData() {
    const int limit = curGift->maxbuycount();
    // With a limit of 5 and 2 bought, the text gets 3 and 5.
    m_TxtTimes.text->text = CfgData::GetText("huodong_xiangou", limit - curGift->buycount(), limit);
    m_TxtPets.text->text = CfgData::GetText("huodong_zhekong", Row().percent());
    m_TxtPrice.text->text = PriceText(CfgData::CfgShop->Row(Row().shopId()).price());
}

void GiftPackPopup::RefreshGift() {
    const auto gift = Global::playerData->GetGift(curGift->id());
    if (!gift) return ClosePopup();
    curGift = gift;
    SetData();
    // The old countdown is stopped first, so that only one runs.
    StopRoutines();
    StartRoutine(CountdownTime());
}

engine::Routine GiftPackPopup::CountdownTime() {
    for (; const auto gift = Global::playerData->GetGift(curGift->id()); co_await engine::Seconds(1))
        m_TxtLastTime.text->text = GameUtils::GetTimerString(gift->leftms(), true);
    ClosePopup();
}

void GiftPackPopup::BuyItem() {
    const CfgShopItem& offer = CfgData::CfgShop->Row(Row().shopId());
    // An offer of another type than a gift box is ignored here.
    if (!IsSoldOut() && offer.itemType() == pb::SHOP_GIFT_BOX) Pay(offer.id());
}

}  // namespace VX
