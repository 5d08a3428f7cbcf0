/*
 * Lists the packs of one period at a time, with a toggle for each period. A toggle points mTab at
 * its entry of mTabs and calls SetData, which sorts the player's offers of that type and builds
 * the rows anew; the shop events lead to the same redraw. Each row keeps its offer, from which it
 * works out whether it is sold out and how a click pays for it.
 */
#include <algorithm>
#include <array>

#include "core/EventManager.h"
#include "core/Tool.h"
#include "data/Global.h"
#include "data/events/ShopEvents.h"
#include "engine/widgets/Toggle.h"
#include "game/shop/store/Purchase.h"
#include "net/NetProxy.h"
#include "ui/lists/RowList.h"
#include "ui/rewards/ActRewardItem.h"
#include "ui/screens/PopupBase.h"
#include "ui/widgets/ExButton.h"

namespace VX {

using engine::Bound, engine::Call;

namespace {

// A pack, with what is in it and how often it can still be bought.
class ShopGiftItem : public engine::Component {
public:
    using Component::Component;
    void SetData(const Record<pb::ShopItem>& offer, const char* titleKey);
    void Start() override { m_BtnBuy.exButton->onClick += Call<&ShopGiftItem::BuyItem>(*this); }

private:
    void BuyItem();
    void AddReward(const Record<pb::Item>& item);
    // Reads the offer that was kept, so SetData must have run before this or Row is called.
    bool IsSoldOut() const { return shopItem->buycount() >= shopItem->buylimit(); }
    const CfgShopItem& Row() const { return CfgData::CfgShop->Row(shopItem->id()); }

    Bound<ExButton> m_BtnBuy{*this, "BtnBuy"};
    Bound<engine::Text> m_TxtTitle{*this, "TxtTitle"}, m_TxtBuyNum{*this, "TxtBuyNum"}, m_TxtNum{*this, "TxtNum"},
        m_TextGoodsCount{*this, "TextGoodsCount"};
    Bound<> m_ImgHot{*this, "ImgHot"};
    RowList<ActRewardItem> tipRewardItems{*this, "ActRewardItem", "ItemBox"};
    Record<pb::ShopItem> shopItem;
};

COMPONENT(ShopGiftItem);

void ShopGiftItem::SetData(const Record<pb::ShopItem>& offer, const char* titleKey) {
    // This comes first, since Row, IsSoldOut and AddReward work from shopItem and not from the
    // parameter.
    shopItem = offer;
    const int limit = offer->buylimit();
    m_TxtTitle.text->text = CfgData::GetText(titleKey);
    m_ImgHot.node->SetActive(Row().isHot() > 0);
    m_TxtNum.text->text = CfgData::GetText("huodong_zhekong", Row().percent());
    m_TextGoodsCount.text->text = PriceText(*offer);
    // With a limit of 3 and 1 bought, the text gets 2 and 3.
    m_TxtBuyNum.text->text = CfgData::GetText("huodong_xiangou", limit - offer->buycount(), limit);
    m_BtnBuy.exButton->SetObstacle(IsSoldOut() ? CfgData::GetText("shouqing") : "");

    tipRewardItems.Clear();
    const auto item = RECORD(offer, item);
    const auto parts = LIST(item, subitems);
    // An item with subitems is a bundle and shows its parts in its place; one without them shows
    // itself.
    if (item && parts.Empty()) AddReward(item);
    for (const auto& part : parts) AddReward(part);
}

void ShopGiftItem::AddReward(const Record<pb::Item>& item) {
    ActRewardItem& cell = tipRewardItems.Add();
    cell.SetData(item);
    cell.SetBgAct(true);
    cell.SetGetAct(IsSoldOut());
}

void ShopGiftItem::BuyItem() {
    if (IsSoldOut()) return;
    // A card box is asked for from the server, while the other types go to the phone's store.
    shopItem->itemtype() == pb::SHOP_CARD_BOX ? BuyCardBox(Row()) : Pay(shopItem->id());
}

}  // namespace

// The packs of the day, the week and the month.
class DailyDealPopup : public PopupBase {
public:
    using PopupBase::PopupBase;
    void Awake() override { ShowOpenEffect(); }
    void Start() override;

private:
    // What a toggle switches: the type of offers, the title picture, the message, and the text key
    // that is the title of each pack.
    struct Tab {
        engine::Toggle* toggle;
        pb::ShopItemType type;
        const char *title, *message, *pack;
    };
    void SetData();
    static int SortValue(const Record<pb::ShopItem>& offer) { return CfgData::CfgShop->Row(offer->id()).sortValue(); }

    Bound<engine::Toggle> m_ToggleDaily{*this, "ToggleDaily"}, m_ToggleWeekly{*this, "ToggleWeekly"},
        m_ToggleMonth{*this, "ToggleMonth"};
    Bound<engine::Image> m_TitleBg{*this, "TitleBg"};
    Bound<engine::Text> m_TxtMess{*this, "TxtMess"};
    CloseButton m_CloseBtn{*this, "CloseBtn"};
    RowList<ShopGiftItem> items{*this, "ShopGiftItem", "Content"};
    // Members are initialised in the order of their declaration, so this must stay below the
    // toggles whose pointers it copies, and above mTab, which points into it.
    const std::array<Tab, 3> mTabs{
        {{m_ToggleDaily.toggle, pb::SHOP_DAILY, "dailyDeal0", "libao_rilibao", "shop_libao_meiri"},
         {m_ToggleWeekly.toggle, pb::SHOP_WEEK, "dailyDeal1", "libao_zhoulibao", "shop_libao_zhou"},
         {m_ToggleMonth.toggle, pb::SHOP_MONTH, "dailyDeal2", "libao_yuelibao", "shop_libao_yue"}}};
    const Tab* mTab = mTabs.data();
};

COMPONENT(DailyDealPopup);

void DailyDealPopup::Start() {
    // The handler keeps a reference to the entry, which holds because mTabs is a member and not a
    // local copy.
    for (const Tab& tab : mTabs)
        tab.toggle->onSwitchedOn += {*this, [this, &tab] {
                                         mTab = &tab;
                                         SetData();
                                     }};
    EventManager::Listen(EventIds::RefreshShopGift, Call<&DailyDealPopup::SetData>(*this));
    EventManager::Listen(EventIds::RefreshShop, Call<&DailyDealPopup::SetData>(*this));  // a new day
    // The handlers are in place by now, so switching this on can fill the first page.
    m_ToggleDaily.toggle->SetIsOn(true);
    NetProxy::ReqShopQuery();  // what is here may be of the day before
}

void DailyDealPopup::SetData() {
    m_TxtMess.text->text = CfgData::GetText(mTab->message);
    Tool::LoadImage(*m_TitleBg.image, mTab->title);
    // A reference, so the sort reorders the player's own list. Offers with equal sort values keep
    // their order.
    auto& offers = Global::playerData->ShopDic[mTab->type];
    std::ranges::stable_sort(offers, {}, SortValue);
    items.Clear();
    for (const auto& offer : offers)
        if (CfgData::CfgShop->Row(offer->id()).isShow() == 1) items.Add().SetData(offer, mTab->pack);
}

}  // namespace VX
