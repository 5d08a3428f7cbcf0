#include "core/EventManager.h"
#include "core/GameUtils.h"
#include "core/Tool.h"
#include "data/CfgData.h"
#include "data/Global.h"
#include "data/PopupConst.h"
#include "engine/Bound.h"
#include "game/shop/store/ShopGiftType.h"
#include "net/NetProxy.h"
#include "ui/ExButton.h"
#include "ui/RowList.h"
#include "ui/StaticLabel.h"
#include "ui/UIManager.h"

namespace VX {

using engine::Bound, engine::Call;

namespace {

// A box of the special shop, which a popup of its kind sells.
class ShopSpecialItem : public engine::Component {
public:
    using Component::Component;
    void SetData(const Record<pb::UndineGiftBox>& box);
    void Start() override { m_ClickArea.exButton->onClick += Call<&ShopSpecialItem::DoChoice>(*this); }

private:
    void DoChoice();

    Bound<ExButton> m_ClickArea{*this, "ClickArea"};
    Bound<engine::Image> m_ImgIcon{*this, "ImgIcon"};
    Bound<engine::Text> m_TxtDiscount{*this, "TxtDiscount"}, m_TxtName{*this, "TxtName"}, m_TxtCount{*this, "TxtCount"};
    int mType = 0;
};

COMPONENT(ShopSpecialItem);

void ShopSpecialItem::SetData(const Record<pb::UndineGiftBox>& box) {
    const CfgUndineShopItem& row = CfgData::CfgUndineShop->Row(box->id());
    mType = box->type();
    Tool::LoadImage(*m_ImgIcon.image, row.icon());
    m_TxtDiscount.text->text = CfgData::GetText("huodong_zhekong", row.dicount());
    m_TxtName.text->text = CfgData::GetText(row.giftName());
    m_TxtCount.text->text = fmt::format("({}/{})", box->maxbuycount() - box->buycount(), box->maxbuycount());
}

void ShopSpecialItem::DoChoice() {
    if (mType == ShopGiftType::Buff) UIManager::ShowPopup(PopupConst::ShopSpecialBuffPopup);
    if (mType == ShopGiftType::Special) UIManager::ShowPopup(PopupConst::ShopSpecialGiftPopup);
    if (mType == ShopGiftType::Random) UIManager::ShowPopup(PopupConst::ShopSpecialRandomPopup);
}

}  // namespace

// The special shop on the shop page: its boxes, and the time that is left for them. When that is over it asks for
// the next one.
class ShopSpecialBox : public engine::Component {
public:
    using Component::Component;
    void Start() override;

private:
    void SetData();
    void RefreshShopUndine();
    engine::Routine CountdownTime();

    Bound<StaticLabel> m_TxtBoxTime{*this, "TxtBoxTime"};
    RowList<ShopSpecialItem> mBoxItems{*this, "ShopSpecialItem", "BoxContent"};
    bool isShopQuery = false;
};

COMPONENT(ShopSpecialBox);

void ShopSpecialBox::Start() {
    EventManager::Listen(EventIds::RefreshUndineShop, Call<&ShopSpecialBox::SetData>(*this));
    EventManager::Listen(EventIds::RefreshShopUndine, Call<&ShopSpecialBox::RefreshShopUndine>(*this));
    EventManager::Listen(EventIds::Event_Language_Change, Call<&ShopSpecialBox::SetData>(*this));
    SetData();
    NetProxy::ReqUndineShopQuery();
}

void ShopSpecialBox::SetData() {
    const auto& shop = Global::playerData->UndineShop;
    m_TxtBoxTime.node->SetActive(bool(shop));
    mBoxItems.Fill(LIST(shop, boxes), &ShopSpecialItem::SetData);
    StopRoutines();
    StartRoutine(CountdownTime());
}

void ShopSpecialBox::RefreshShopUndine() {
    isShopQuery = false;
    SetData();
}

engine::Routine ShopSpecialBox::CountdownTime() {
    for (; const auto shop = Global::playerData->UndineShop; co_await engine::Seconds(1)) {
        m_TxtBoxTime.staticLabel->SetParameter(GameUtils::GetTimerString(shop->leftms(), true));
        if (shop->leftms() == 0 && !std::exchange(isShopQuery, true)) NetProxy::ReqUndineShopQuery();
    }
}

}  // namespace VX
