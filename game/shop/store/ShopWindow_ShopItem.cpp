/*
 * Draws one section of the shop as a title over its offers, and turns a tap on an offer into a
 * purchase. The section copies a cell for each offer and gives it the record, which the cell
 * keeps, draws from in Show and reads again in BuyItem. Section and cells listen for a language
 * change separately, each rebuilding its own texts from what it kept. SetData therefore has to
 * come before the first redraw or tap.
 */
#include "game/shop/store/ShopWindow_ShopItem.h"

#include "core/EventManager.h"
#include "core/GameUtils.h"
#include "core/ResNameFix.h"
#include "core/Tool.h"
#include "data/FunctionOpenManager.h"
#include "data/events/PlayerEvents.h"
#include "data/tables/GlobalTables.h"
#include "game/shop/store/Purchase.h"
#include "ui/boxes/ToastManager.h"
#include "ui/lists/AddCell.h"
#include "ui/widgets/ExButton.h"

namespace VX {

using engine::Bound, engine::Call;

namespace {

// An offer. All of it is the button that buys it.
class ShopWindow_ShopItem_ShopGoodsItem : public engine::Component {
public:
    using Component::Component;
    void SetData(const Record<pb::ShopItem>& offer);
    void Start() override;

private:
    void Show();
    std::string AmountText() const;
    void BuyItem();

    bool IsCardBox() const { return shopItem->itemtype() == pb::SHOP_CARD_BOX; }
    // Looked up anew on each use. The result is a reference, so the offer's id needs a row in the
    // shop table.
    const CfgShopItem& Row() const { return CfgData::CfgShop->Row(shopItem->id()); }

    Bound<ExButton> m_ShopGoodsBg1{*this, "ShopGoodsBg1"};
    Bound<engine::Image> m_ShopGoodsItemIcon{*this, "ShopGoodsItemIcon"};
    Bound<engine::Text> m_TextGoodsNum{*this, "TextGoodsNum"}, m_TextGoodsCount{*this, "TextGoodsCount"},
        m_TxtNum{*this, "TxtNum"};
    Bound<> m_BuyCoinType{*this, "BuyCoinType"}, m_BuyDiaType{*this, "BuyDiaType"}, m_ZheKou{*this, "ZheKou"};
    Record<pb::ShopItem> shopItem;
};

COMPONENT(ShopWindow_ShopItem_ShopGoodsItem);

void ShopWindow_ShopItem_ShopGoodsItem::Start() {
    m_ShopGoodsBg1.exButton->onClick += Call<&ShopWindow_ShopItem_ShopGoodsItem::BuyItem>(*this);
    EventManager::Listen(EventIds::Event_Language_Change, Call<&ShopWindow_ShopItem_ShopGoodsItem::Show>(*this));
}

void ShopWindow_ShopItem_ShopGoodsItem::SetData(const Record<pb::ShopItem>& offer) {
    shopItem = offer;
    Show();
}

void ShopWindow_ShopItem_ShopGoodsItem::Show() {
    m_ShopGoodsBg1.exButton->buttonSoundType = IsCardBox() ? ExButton::Box : ExButton::Normal;
    // The look is settled when the cell is drawn, while BuyItem tests the function again at the
    // tap. A box drawn gray can therefore be bought as soon as cards have opened.
    m_ShopGoodsBg1.exButton->SetGray(IsCardBox() && !FunctionOpenManager::IsOpen(FunctionType::Card));
    m_ZheKou.node->SetActive(shopItem->promotecount() > 0);
    m_TxtNum.text->text = CfgData::GetText("huodong_zhekong", shopItem->addpercent());
    m_TextGoodsNum.text->text = AmountText();

    const auto cost = shopItem->costtype();
    m_BuyDiaType.node->SetActive(cost == pb::COST_DIAMOND);
    // Both kinds of coin share one icon. Any other cost shows neither icon, only the text from
    // PriceText.
    m_BuyCoinType.node->SetActive(cost == pb::COST_COIN || cost == pb::COST_FLOAT_COIN);
    m_TextGoodsCount.text->text = PriceText(*shopItem);
    Tool::LoadImage(*m_ShopGoodsItemIcon.image, ResNameFix::GetShopIcon(Row().icon()), true);
}

std::string ShopWindow_ShopItem_ShopGoodsItem::AmountText() const {
    // A promotion replaces the usual count and isn't added to it: with a count of 100 and a
    // promotecount of 150 the cell shows 150. The ZheKou node appears under the same condition.
    const int64_t count = shopItem->promotecount() > 0 ? shopItem->promotecount() : shopItem->item().count();
    switch (shopItem->itemtype()) {
        case pb::SHOP_CARD_BOX:
            // A card box goes by its name, so the count plays no part in its text.
            return CfgData::GetText(Row().itemName());
        case pb::SHOP_COIN:
            return GameUtils::GetFormatAmountString(count);
        case pb::SHOP_PET_FOOD:
            return GameUtils::GetFormatAmountString(count) + " " + CfgData::GetText("shop_itemname_shiwu");
        default:
            return GameUtils::ConvertNumberToString(count);
    }
}

void ShopWindow_ShopItem_ShopGoodsItem::BuyItem() {
    switch (shopItem->itemtype()) {
        case pb::SHOP_CARD_BOX:
            // A card box is bought through its table row, the plain goods below by their id alone.
            // While cards are locked, a tap tells the level that opens them.
            if (FunctionOpenManager::IsOpen(FunctionType::Card)) return BuyCardBox(Row());
            return ToastManager::ShowUnlockLevel(CfgData::CfgFunctionOpen->Row(FunctionType::Card).openLv());
        case pb::SHOP_SPIN:
        case pb::SHOP_COIN:
        case pb::SHOP_DIAMOND:
        case pb::SHOP_PET_FOOD:
            return Pay(shopItem->id());
        default:
            return;  // has a screen of its own that sells it
    }
}

}  // namespace

COMPONENT(ShopWindow_ShopItem);

void ShopWindow_ShopItem::Start() {
    // Only the title is redrawn here, since the cells listen for themselves.
    EventManager::Listen(EventIds::Event_Language_Change, Call<&ShopWindow_ShopItem::ShowTitle>(*this));
}

// Needs at least one offer. It adds cells without removing earlier ones, so it is meant to be
// called once for a new row, as ShopWindow does.
void ShopWindow_ShopItem::SetData(const std::vector<Record<pb::ShopItem>>& offers) {
    for (const auto& offer : offers)
        if (offer->item().count() > 0)
            AddCell<ShopWindow_ShopItem_ShopGoodsItem>(*m_ShopGoodsItem.node, *m_ContentItem.node).SetData(offer);
    // The id is kept rather than the text, so that the title can be looked up again in another
    // language. It stands for the whole section, whose offers are taken to share a title.
    mFirstOffer = offers.front()->id();
    ShowTitle();
}

void ShopWindow_ShopItem::ShowTitle() {
    m_TextTitle.text->text = CfgData::GetText(CfgData::CfgShop->Row(mFirstOffer).titleName());
}

}  // namespace VX
