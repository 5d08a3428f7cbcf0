/*
 * Draws the special shop's boxes and counts down their time. Start listens to the events, draws
 * what the player's data already holds, starts the countdown and asks the server for the current
 * shop. SetData rebuilds the rows from UndineShop, and a click on a row opens the popup for its
 * type. The countdown updates the label each second and, when the time has run out, sends one
 * request and waits for RefreshShopUndine before it sends another.
 */
#include "core/EventManager.h"
#include "core/GameUtils.h"
#include "core/Tool.h"
#include "data/CfgData.h"
#include "data/Global.h"
#include "data/events/PlayerEvents.h"
#include "data/events/ShopEvents.h"
#include "data/popups/ShopPopups.h"
#include "data/tables/ShopTables.h"
#include "engine/scene/Bound.h"
#include "game/shop/store/Purchase.h"
#include "game/shop/store/ShopGiftType.h"
#include "net/NetProxy.h"
#include "ui/lists/RowList.h"
#include "ui/screens/UIManager.h"
#include "ui/texts/StaticLabel.h"
#include "ui/widgets/ExButton.h"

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
    Bound<engine::Text> m_TxtDiscount{*this, "TxtDiscount"}, m_TxtName{*this, "TxtName"};
    Bound<StaticLabel> m_TxtCount{*this, "TxtCount"};
    int mType = 0;
};

COMPONENT(ShopSpecialItem);

// Once its time is over it opens only for what is paid and not collected yet.
void ShopSpecialItem::SetData(const Record<pb::UndineGiftBox>& box) {
    const CfgUndineShopItem& row = CfgData::CfgUndineShop->Row(box->id());
    mType = box->type();
    // One paid gift is enough to keep the box open.
    const bool hasReward =
        bool(LIST(box, gifts).Find([](const pb::UndineGift& gift) { return gift.state() == ShopGiftState::Paid; }));
    // The shop can be read without a check, since the boxes passed in here come out of it.
    m_ClickArea.exButton->SetObstacle(hasReward ? "" : OverText(Global::playerData->UndineShop->leftms()));
    Tool::LoadImage(*m_ImgIcon.image, row.icon());
    m_TxtDiscount.text->text = CfgData::GetText("huodong_zhekong", row.dicount());
    m_TxtName.text->text = CfgData::GetText(row.giftName());
    // Shows what is left to buy: with 2 of 5 bought, (3/5).
    m_TxtCount.staticLabel->SetParameter(
        fmt::format("({}/{})", box->maxbuycount() - box->buycount(), box->maxbuycount()));
}

void ShopSpecialItem::DoChoice() {
    // A type that is none of these three opens nothing.
    if (mType == ShopGiftType::Buff) UIManager::ShowPopup(PopupConst::ShopSpecialBuffPopup);
    if (mType == ShopGiftType::Special) UIManager::ShowPopup(PopupConst::ShopSpecialGiftPopup);
    if (mType == ShopGiftType::Random) UIManager::ShowPopup(PopupConst::ShopSpecialRandomPopup);
}

}  // namespace

// The special shop on the shop page: its boxes, and the time that is left for them. When that is over it asks for
// the next one, once a second at most.
class ShopSpecialBox : public engine::Component {
public:
    using Component::Component;
    void Start() override;

private:
    void SetData();
    void ShowTime();
    void RefreshShopUndine();
    engine::Routine CountdownTime();

    Bound<StaticLabel> m_TxtBoxTime{*this, "TxtBoxTime"};
    RowList<ShopSpecialItem> mBoxItems{*this, "ShopSpecialItem", "BoxContent"};
    bool isShopQuery = false;  // and the reply hasn't come yet
};

COMPONENT(ShopSpecialBox);

void ShopSpecialBox::Start() {
    // Both shop events redraw the boxes, but this one leaves isShopQuery as it is. The next one
    // also clears it, so the countdown can ask again.
    EventManager::Listen(EventIds::RefreshUndineShop, Call<&ShopSpecialBox::SetData>(*this));
    EventManager::Listen(EventIds::RefreshShopUndine, Call<&ShopSpecialBox::RefreshShopUndine>(*this));
    EventManager::Listen(EventIds::Event_Language_Change, Call<&ShopSpecialBox::SetData>(*this));
    SetData();
    StartRoutine(CountdownTime());
    NetProxy::ReqUndineShopQuery();
}

void ShopSpecialBox::SetData() {
    mBoxItems.Clear();
    // A box without a row of its own in CfgUndineShop is left out, as it would have no name or
    // picture to show.
    for (const auto& box : LIST(Global::playerData->UndineShop, boxes))
        if (CfgData::CfgUndineShop->Row(box->id()).id()) mBoxItems.Add().SetData(box);
    ShowTime();
}

void ShopSpecialBox::ShowTime() {
    const auto& shop = Global::playerData->UndineShop;
    // Without a shop the label says that the offer is over, and the time is given as 0.
    m_TxtBoxTime.staticLabel->textId = shop ? "time_left_text" : "offer_over_text";
    m_TxtBoxTime.staticLabel->SetParameter(GameUtils::GetTimerString(shop ? shop->leftms() : 0, true));
}

void ShopSpecialBox::RefreshShopUndine() {
    isShopQuery = false;
    SetData();
}

engine::Routine ShopSpecialBox::CountdownTime() {
    while (true) {
        // The wait comes first because Start has already drawn the time.
        co_await engine::Seconds(1);
        ShowTime();
        // Fetched anew after each wait, since the player's shop may have been replaced in the
        // meantime.
        const auto& shop = Global::playerData->UndineShop;
        // The order of the conditions counts: the flag is set only when a shop is there and its
        // time is 0. The exchange returns the old value, so the first such second sends the
        // request and later ones don't until the flag is cleared. If the reply still has no time
        // left, the next second asks again.
        if (shop && shop->leftms() == 0 && !std::exchange(isShopQuery, true)) NetProxy::ReqUndineShopQuery();
    }
}

}  // namespace VX
