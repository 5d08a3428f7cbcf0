/*
 * Sells the first gift of a special shop box and shows what belongs to it. SetData finds the box
 * by BoxType, keeps its gift in curUndineGift for the buy button, and draws the awards, the tip,
 * the discount and the price. It runs at the start and again on both shop events, so a purchase or
 * a new shop changes the open popup. The popup for buffs replaces just the box type and the tip.
 */
#include "core/EventManager.h"
#include "core/Tool.h"
#include "data/Global.h"
#include "data/events/ShopEvents.h"
#include "data/tables/PresentationTables.h"
#include "engine/scene/Need.h"
#include "game/shop/store/Purchase.h"
#include "game/shop/store/ShopGiftType.h"
#include "ui/screens/PopupBase.h"
#include "ui/widgets/ExButton.h"

namespace VX {

using engine::Bound, engine::Call;

namespace {

// Something that belongs to the gift.
class ShopSpecialBuffItem : public engine::Component {
public:
    using Component::Component;
    void SetData(const pb::Item& item);

private:
    Bound<engine::Image> m_ImgBuffIcon{*this, "ImgBuffIcon"}, m_ImgIcon{*this, "ImgIcon"};
    Bound<engine::Text> m_TxtSpeed{*this, "TxtSpeed"}, m_TextTime{*this, "TextTime"};
};

COMPONENT(ShopSpecialBuffItem);

void ShopSpecialBuffItem::SetData(const pb::Item& item) {
    constexpr int kCoinSpeed = 13;
    const CfgItemItem& row = CfgData::CfgItem->Row(item.id());
    // The item's type decides between two layouts: a buff shows its percentage and its days,
    // anything else its count.
    const bool isBuff = row.type() == kCoinSpeed;
    m_ImgBuffIcon.node->SetActive(isBuff);
    m_ImgIcon.node->SetActive(!isBuff);
    Tool::LoadImage(isBuff ? *m_ImgBuffIcon.image : *m_ImgIcon.image, row.icon());
    m_TxtSpeed.text->text = isBuff ? fmt::format("+{}%", row.attribute()) : "";
    // The hours are kept as text and cut to whole days: "72" gives 3 and "36" gives 1. The result
    // is used for buffs only.
    const int days = std::atoi(row.param1().c_str()) / 24;
    m_TextTime.text->text = isBuff ? CfgData::GetText("tian", days) : std::to_string(item.count());
}

}  // namespace

// Sells the one gift in a box of the special shop.
class ShopSpecialGiftPopup : public PopupBase {
public:
    using PopupBase::PopupBase;
    void Start() override;

protected:
    // These two are what a derived popup changes. They are called from SetData, which first runs
    // in Start, when the derived object is complete.
    virtual int BoxType() const { return ShopGiftType::Special; }
    virtual std::string Tip(const CfgUndineShopItem&) const { return ""; }

private:
    void SetData();
    void ShowAwards(const List<pb::Item>& awards);
    void DoBuy();

    CloseButton m_BtnClose{*this, "BtnClose"};
    Bound<ExButton> m_BtnBuy{*this, "BtnBuy"};
    Bound<engine::Text> m_TextBuy{*this, "TextBuy"}, m_TextTip{*this, "TextTip"}, m_TxtDiscount{*this, "TxtDiscount"};
    Record<pb::UndineGift> curUndineGift;
};

COMPONENT(ShopSpecialGiftPopup);

// The same for the box of buffs, which explains them.
class ShopSpecialBuffPopup : public ShopSpecialGiftPopup {
public:
    using ShopSpecialGiftPopup::ShopSpecialGiftPopup;

private:
    int BoxType() const override { return ShopGiftType::Buff; }
    std::string Tip(const CfgUndineShopItem& row) const override { return CfgData::GetText(row.buffInfo()); }
};

COMPONENT(ShopSpecialBuffPopup);

void ShopSpecialGiftPopup::Start() {
    m_BtnBuy.exButton->onClick += Call<&ShopSpecialGiftPopup::DoBuy>(*this);
    EventManager::Listen(EventIds::RefreshUndineShop, Call<&ShopSpecialGiftPopup::SetData>(*this));
    EventManager::Listen(EventIds::RefreshShopUndine, Call<&ShopSpecialGiftPopup::SetData>(*this));
    SetData();
    ShowOpenEffect();
}

void ShopSpecialGiftPopup::SetData() {
    const auto box = Global::playerData->GetUndineGiftBox(BoxType());
    // Just the first gift of the box is looked at.
    curUndineGift = LIST(box, gifts)[0];
    // This has to come before anything reads the box or the gift. It also closes a popup that is
    // already open when an event brings a shop without this box.
    if (!curUndineGift) return ClosePopup();  // the special shop is over
    const CfgUndineShopItem& row = CfgData::CfgUndineShop->Row(box->id());
    const bool isOnSale = curUndineGift->state() == ShopGiftState::Open;
    ShowAwards(LIST(curUndineGift, awards));
    m_TextTip.text->text = Tip(row);
    m_TxtDiscount.text->text = CfgData::GetText("huodong_zhekong", row.dicount());
    // A gift that was bought keeps its button, disabled and with the text for bought. One that is
    // still open but not for sale has no button.
    m_BtnBuy.node->SetActive(!isOnSale || CfgData::IsForSale(curUndineGift->shopid()));
    m_BtnBuy.exButton->SetEnable(isOnSale);
    // The end of the time matters only for a gift that can still be bought.
    m_BtnBuy.exButton->SetObstacle(isOnSale ? OverText(Global::playerData->UndineShop->leftms()) : "");
    m_TextBuy.text->text =
        isOnSale ? PriceText(CfgData::CfgShop->Row(curUndineGift->shopid()).price()) : CfgData::GetText("yigoumai");
}

// The layout has a group of places for each number of them.
void ShopSpecialGiftPopup::ShowAwards(const List<pb::Item>& awards) {
    constexpr int kMost = 4;
    // Awards past the fourth aren't shown.
    const int count = std::min(awards.Size(), kMost);
    // All the groups are visited, so that the one from an earlier call is hidden. With 3 awards,
    // Content3 is shown and its Item0 to Item2 are filled; with none, all four groups are hidden.
    for (int size = 1; size <= kMost; ++size) {
        const std::string group = fmt::format("Offset/Content{}", size);
        engine::Need(node, group).SetActive(size == count);
        for (int i = 0; size == count && i < count; ++i)
            engine::Need<ShopSpecialBuffItem>(node, fmt::format("{}/Item{}", group, i)).SetData(*awards[i]);
    }
}

void ShopSpecialGiftPopup::DoBuy() {
    // The state is checked here too, so a gift that is already paid for isn't paid for again.
    if (curUndineGift->state() == ShopGiftState::Open) Pay(curUndineGift->shopid());
}

}  // namespace VX
