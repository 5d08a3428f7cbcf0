/*
 * Shows a gift's icon, counts down its time and opens its popup on a press. The gift is looked up
 * by id each second; once it is gone, the text is cleared and the countdown ends.
 */
#include "game/shop/offers/GiftItem.h"

#include "core/GameUtils.h"
#include "core/Tool.h"
#include "data/CfgData.h"
#include "data/Global.h"
#include "data/popups/OfferPopups.h"
#include "data/tables/ShopTables.h"
#include "game/main/Leaving.h"
#include "ui/screens/UIManager.h"

namespace VX {

COMPONENT(GiftItem);

void GiftItem::Start() {
    LeaveBy(*m_Btn.exButton, "open_gift_popup", [this] { UIManager::ShowPopup(PopupConst::GiftPopup, mGift); });
}

void GiftItem::SetData(const Record<pb::Gift>& gift) {
    mGift = gift;
    Tool::LoadImage(*m_ImgIcon.image, CfgData::CfgShopGift->Row(gift->id()).btnIcon());
    // An item that is filled again would otherwise run two countdowns.
    StopRoutines();
    StartRoutine(CountdownTime());
}

engine::Routine GiftItem::CountdownTime() {
    for (;; co_await engine::Seconds(1)) {
        const auto gift = Global::playerData->GetGift(mGift->id());
        m_TxtTime.text->text = gift ? GameUtils::GetTimerString(gift->leftms(), true) : "";
        if (!gift) co_return;
    }
}

}  // namespace VX
