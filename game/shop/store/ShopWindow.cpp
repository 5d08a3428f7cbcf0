/*
 * Builds the shop's list from player data and tables, and takes it down when the player leaves.
 * SetData is the one way to fill it: it clears what was placed and then adds the special shop, the
 * boards and a row for each configured section, both on MoveIn and on a refresh event. Scrolling
 * comes some frames after the fill and takes its target from Global::playerData->ShopItemType. It
 * counts on sections without offers still having a hidden row.
 */
#include <algorithm>
#include <iterator>

#include "core/CoroutineRunner.h"
#include "core/EventManager.h"
#include "core/Tool.h"
#include "data/CfgData.h"
#include "data/Global.h"
#include "data/GlobalParam.h"
#include "data/events/ShopEvents.h"
#include "game/shop/store/ShopBoxItem.h"
#include "game/shop/store/ShopWindow_ShopItem.h"
#include "net/NetProxy.h"
#include "ui/lists/AddCell.h"
#include "ui/lists/MainUIScrollRectInsideCtrl.h"
#include "ui/lists/ScrollViewNevigation.h"
#include "ui/screens/MainWindowBase.h"

namespace VX {

using engine::Bound, engine::Call;

// The shop: one list with the special shop, the prize boards, the subscription and then all that is for sale. It
// is filled while the player is there.
class ShopWindow : public MainWindowBase {
public:
    using MainWindowBase::MainWindowBase;
    void MoveIn() override;
    void MoveOut() override;
    // Lets a caller that knows only the method's name start the scroll. Other names are ignored,
    // and so is the second argument.
    void Invoke(const std::string& method, const std::string&) override {
        if (method == "ScrollTo") ScrollTo();
    }

private:
    static constexpr float distanceGrid = 150, itemHei = 280, itemWidth = 680;

    void SetData();
    void Clear();
    void ShowSpecials();
    void ShowBoxes();
    void ShowGoods(int type);
    void ScrollTo();
    void ScrollNow();

    Bound<ScrollViewNevigation, MainUIScrollRectInsideCtrl> m_ScrollView{*this, "ScrollView"};
    Bound<> m_Content{*this, "Content"};
    Bound<> m_ShopSpecial{*this, "ShopSpecial"}, m_ShopSpeBoxCon{*this, "ShopSpeBoxCon"};
    Bound<> m_ShopBox{*this, "ShopBox"}, m_ShopBoxCon{*this, "ShopBoxCon"};
    Bound<> m_ShopSpecialBox{*this, "ShopSpecialBox"}, m_ShopBoxItem{*this, "ShopBoxItem"},
        m_ShopItem{*this, "ShopItem"};  // what is placed are copies of these
    // Holds the hidden rows as well. Clear uses it to remove just these rows and leave the rest of
    // m_Content standing.
    std::vector<ShopWindow_ShopItem*> shopItemList;
};

COMPONENT(ShopWindow);

void ShopWindow::MoveIn() {
    m_ScrollView.mainUIScrollRectInsideCtrl->anotherScrollRect = node.GetAbove<ScrollRectBase>();
    // This must be read before SetData, which fills the list. MoveOut empties it, so rows at this
    // point mean that MoveIn came again without a MoveOut, and the scroll position is then left
    // alone.
    const bool wasThere = !shopItemList.empty();  // only the screen's size has changed
    SetData();
    if (!wasThere) ScrollTo(), NetProxy::ReqShopQuery();  // a day may have begun since
    EventManager::Listen(EventIds::RefreshShopGift, Call<&ShopWindow::SetData>(*this));
}

void ShopWindow::MoveOut() {
    Clear();
    EventManager::Unregister(EventIds::RefreshShopGift, Call<&ShopWindow::SetData>(*this));
}

void ShopWindow::Clear() {
    m_ShopSpeBoxCon.node->DestroyChildren();
    m_ShopBoxCon.node->DestroyChildren();
    // The exchange empties the member first, so no pointer to a destroyed row stays behind and the
    // test in MoveIn holds.
    for (auto* row : std::exchange(shopItemList, {})) row->node.Destroy();
}

void ShopWindow::SetData() {
    Clear();
    ShowSpecials();
    ShowBoxes();
    for (const int type : CfgData::GetParamInts(GlobalParam::ShopSections)) ShowGoods(type);
}

void ShopWindow::ShowSpecials() {
    const auto& shop = Global::playerData->UndineShop;
    // A missing record and an id of 0 both count as closed. The heading is hidden then and no box
    // is copied.
    const bool isOpen = shop && shop->id() > 0;
    m_ShopSpecial.node->SetActive(isOpen);
    if (isOpen) engine::Node::Copy(*m_ShopSpecialBox.node, *m_ShopSpeBoxCon.node).SetActive(true);
}

void ShopWindow::ShowBoxes() {
    const auto add = [this](ActivityShop type) {
        auto& box = AddCell<ShopBoxItem>(*m_ShopBoxItem.node, *m_ShopBoxCon.node);
        box.SetData(type);
        return box.node.transform.Size();
    };
    // The lottery board is always there and sets the width. Heights add up: boards 200 and 300
    // high give 150 + 500 = 650.
    engine::Vector2 size = add(ActivityShop::Lottery);
    const auto& razur = Global::playerData->MyRazur;
    if (razur && razur->lefttime() != 0) size.y += add(ActivityShop::Razur).y;
    m_ShopBox.node->transform.SetSize({size.x, distanceGrid + size.y});
}

void ShopWindow::ShowGoods(int type) {
    constexpr int kColumns = 3;
    constexpr float kSpacing = 10;
    const auto& shop = Global::playerData->ShopDic;
    std::vector<Record<pb::ShopItem>> offers;
    // A type that is missing from ShopDic and the daily type both leave the offers empty, so they
    // go on as a section with nothing for sale.
    if (const auto found = shop.find(type); found != shop.end() && type != pb::SHOP_DAILY)
        std::ranges::copy_if(found->second, std::back_inserter(offers),
                             [](const auto& offer) { return CfgData::IsForSale(offer->id()); });
    const bool isForSale = !offers.empty();
    // These two have their place in the special shop and the boards above, so they get no row, not
    // even a hidden one. The subscription loses its row only when it isn't for sale.
    const bool isAbove = type == pb::SHOP_LOTTO || type == pb::SHOP_UNDINE;
    if (isAbove || (type == pb::SHOP_SUBSCRIBE && !isForSale)) return;

    auto& row = AddCell<ShopWindow_ShopItem>(*m_ShopItem.node, *m_Content.node);
    shopItemList.push_back(&row);
    row.node.SetActive(isForSale);  // a hidden one keeps the section's place for ScrollNow
    // A row can't be filled from an empty list, because its SetData reads the first offer.
    if (!isForSale) return;
    row.SetData(offers);
    // Rounds up to whole lines: 7 offers give (7 + 2) / 3 = 3 lines, and a height of 150 + 3 * 280
    // + 2 * 10 = 1010.
    const int lines = (int(offers.size()) + kColumns - 1) / kColumns;
    row.node.transform.SetSize({itemWidth, distanceGrid + float(lines) * itemHei + float(lines - 1) * kSpacing});
}

void ShopWindow::ScrollTo() {
    constexpr int kFramesToLayOut = 5;
    // Rows that were just added need some frames to get their final places, and an earlier scroll
    // would aim at old ones.
    CoroutineRunner::DelayFrameCall(kFramesToLayOut, Call<&ShopWindow::ScrollNow>(*this));
}

// The list's parts stand in the order of the shop's sections.
void ShopWindow::ScrollNow() {
    // A reference, so the assignment at the end changes the player data itself. A requested
    // section is thus used once, and later scrolls go to SHOP_UNDINE unless another is set.
    auto& type = Global::playerData->ShopItemType;
    m_ScrollView.scrollViewNevigation->ScrollTo(ScrollViewNevigation::GetShopIndex(type), 0.5f);
    type = pb::SHOP_UNDINE;
}

}  // namespace VX
