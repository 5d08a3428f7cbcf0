/*
 * Shows a prize board's entry on the shop page, locked below a certain level, and asks the server
 * for the board on a click. SetData does the whole drawing and keeps the type, so that a change of
 * language can run it again.
 */
#include "game/shop/store/ShopBoxItem.h"

#include "core/EventManager.h"
#include "core/Tool.h"
#include "data/CfgData.h"
#include "data/Global.h"
#include "data/GlobalParam.h"
#include "data/events/OfferEvents.h"
#include "data/events/PlayerEvents.h"
#include "net/NetProxy.h"

namespace VX {

COMPONENT(ShopBoxItem);

using engine::Call;

void ShopBoxItem::Start() {
    m_ImageClick.exButton->onClick += Call<&ShopBoxItem::DoClick>(*this);
    EventManager::Listen(EventIds::Event_Language_Change, Call<&ShopBoxItem::Show>(*this));
    EventManager::Listen(EventIds::RefreshRazurRed, Call<&ShopBoxItem::RefreshRazurRed>(*this));
}

void ShopBoxItem::SetData(ActivityShop shop) {
    const bool isRazur = shop == ActivityShop::Razur;
    type = shop;
    lv = CfgData::GetParamInt(isRazur ? GlobalParam::RazurLevel : GlobalParam::LotteryLevel, 1);
    m_BoxName.text->text = CfgData::GetText(isRazur ? "razur" : "letou");
    Tool::LoadImage(*m_ImgIcon.image, isRazur ? "huodong1_top" : "huodong2_top");
    Tool::LoadImage(*m_ImgIconBg.image, isRazur ? "huodong1" : "huodong2");
    // The level itself is enough: with lv 10, a player of level 9 is locked out and one of level
    // 10 isn't.
    const bool isLocked = Global::playerData->Level < lv;
    // The null matters when a cell is drawn again after the player has reached the level, as it
    // takes the dark material off.
    m_ImgIcon.image->material = isLocked ? Tool::DarkMaterialMaterial() : nullptr;
    m_ImgIconBg.image->material = isLocked ? Tool::GrayMaterialMaterial() : nullptr;
    m_ImageClick.exButton->SetObstacle(isLocked ? CfgData::GetText("jiesuo_tips", lv) : "");
    m_RedNode.node->SetActive(isRazur && Global::playerData->RazurReaBool);
}

void ShopBoxItem::DoClick() {
    type == ActivityShop::Razur ? NetProxy::ReqRazurQuery(QueryScene::OpenScreen) : NetProxy::ReqOpenLottery();
}

}  // namespace VX
