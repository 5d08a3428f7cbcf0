/*
 * Fills a popup with the gifts of the player's random box and lets the player buy, collect or look
 * into them. The popup takes the box from the player data and hands a gift to each
 * ShopSpecialRandomBox, which in turn hands an award to each ShopSpecialRandomItem. A tap changes
 * no gift here: it pays or sends a request, and the popup fills itself again when one of two
 * refresh events comes. A tapped pack broadcasts its place and item id, and the popup moves its
 * one tip box there.
 */
#include "core/EventManager.h"
#include "core/Tool.h"
#include "data/Global.h"
#include "data/events/ItemTip.h"
#include "data/events/ShopEvents.h"
#include "data/tables/PresentationTables.h"
#include "game/shop/store/Purchase.h"
#include "game/shop/store/ShopGiftType.h"
#include "net/NetProxy.h"
#include "ui/boxes/Tip.h"
#include "ui/boxes/ToastManager.h"
#include "ui/lists/RowList.h"
#include "ui/rewards/RewardItem.h"
#include "ui/screens/PopupBase.h"
#include "ui/widgets/ExButton.h"

namespace VX {

using engine::Bound, engine::Call;

namespace {

// Something that belongs to a gift. A pack of other items can tell what is in it.
class ShopSpecialRandomItem : public engine::Component {
public:
    using Component::Component;
    void SetData(const Record<pb::Item>& item);
    void Start() override { m_ImgInfo.exButton->onClick += Call<&ShopSpecialRandomItem::ShowInfo>(*this); }

private:
    void ShowInfo() { EventManager::Broadcast(EventIds::ShowRandomTip, {node.transform.Position(), curItemId}); }

    Bound<RewardItem> m_RewardItem{*this, "RewardItem"};
    Bound<ExButton> m_ImgInfo{*this, "ImgInfo"};
    // Read at the moment of the click, so a row can be filled again without a new handler.
    int curItemId = 0;
};

COMPONENT(ShopSpecialRandomItem);

void ShopSpecialRandomItem::SetData(const Record<pb::Item>& item) {
    constexpr int kPack = 2;
    curItemId = item->id();
    m_RewardItem.rewardItem->SetData(item, true, false);
    // Only packs show the info button. ShowRandomTip relies on this, as it reads the pack's fields
    // without checking the type.
    m_ImgInfo.node->SetActive(CfgData::CfgItem->Row(curItemId).type() == kPack);
}

// A gift of the random box. The free ones open with the paid ones before them.
class ShopSpecialRandomBox : public engine::Component {
public:
    using Component::Component;
    void SetData(const Record<pb::UndineGift>& gift);
    void Start() override;

private:
    RowList<ShopSpecialRandomItem> mBoxItems{*this, "ShopSpecialRandomItem", "Content"};
    Bound<> m_BtnComplete{*this, "BtnComplete"};
    Bound<ExButton> m_BtnBuy{*this, "BtnBuy"}, m_BtnFree{*this, "BtnFree"}, m_BtnGet{*this, "BtnGet"};
    Bound<engine::Text> m_TextBuy{*this, "TextBuy"};
    Record<pb::UndineGift> curUndineGift;
};

COMPONENT(ShopSpecialRandomBox);

void ShopSpecialRandomBox::Start() {
    // The handlers are added once and look up curUndineGift when clicked, so SetData may swap the
    // gift under them.
    m_BtnBuy.exButton->onClick += {*this, [this] { Pay(curUndineGift->shopid()); }};
    m_BtnFree.exButton->onClick += {*this, [] { ToastManager::ShowToastWithTextKey("wendini_jiesuo"); }};
    // Collecting goes by the gift's own id, while paying goes by its shopid.
    m_BtnGet.exButton->onClick += {*this, [this] { NetProxy::ReqUndineRandomShop(curUndineGift->id()); }};
}

void ShopSpecialRandomBox::SetData(const Record<pb::UndineGift>& gift) {
    curUndineGift = gift;
    mBoxItems.Fill(LIST(gift, awards), &ShopSpecialRandomItem::SetData);
    const int state = gift->state();
    // Get gives null when the shop table has no row for the shopid, and that is what makes a gift
    // free here.
    const CfgShopItem* offer = CfgData::CfgShop->Get(gift->shopid());
    // One of the four nodes shows for any state: Open with an offer gives BtnBuy, Open without one
    // gives BtnFree, Paid gives BtnGet, and any other state gives BtnComplete.
    m_BtnBuy.node->SetActive(state == ShopGiftState::Open && offer);
    // BtnGet is left out, so the time left in the shop puts no obstacle on a gift that is already
    // paid for.
    for (ExButton* button : {m_BtnBuy.exButton, m_BtnFree.exButton})
        button->SetObstacle(OverText(Global::playerData->UndineShop->leftms()));
    m_BtnFree.node->SetActive(state == ShopGiftState::Open && !offer);
    m_BtnGet.node->SetActive(state == ShopGiftState::Paid);
    m_BtnComplete.node->SetActive(state != ShopGiftState::Open && state != ShopGiftState::Paid);
    // A free gift keeps the old price text, which doesn't matter because BtnBuy is hidden then.
    if (offer) m_TextBuy.text->text = PriceText(offer->price());
}

}  // namespace

// The random box of the special shop: a row of gifts to pay for, and then to collect.
class ShopSpecialRandomPopup : public PopupBase {
public:
    using PopupBase::PopupBase;
    void Start() override;

private:
    void SetData();
    void ShowRandomTip(const ItemTip& tip);

    CloseButton m_CloseBtn{*this, "CloseBtn"};
    Tip m_ImgTip{*this, "ImgTip"};
    RowList<ShopSpecialRandomBox> mBoxItems{*this, "ShopSpecialRandomBox", "Content"};
    Bound<> m_TipBox{*this, "TipBox"};
    Bound<engine::Text> m_TxtDiscount{*this, "TxtDiscount"}, m_TxtTipNum{*this, "TxtTipNum"};
    Bound<engine::Image> m_ImgTipIcon{*this, "ImgTipIcon"};
};

COMPONENT(ShopSpecialRandomPopup);

void ShopSpecialRandomPopup::Start() {
    // Both events lead to the same full refill, so it makes no difference which one comes or
    // whether both do.
    EventManager::Listen(EventIds::RefreshUndineShop, Call<&ShopSpecialRandomPopup::SetData>(*this));
    EventManager::Listen(EventIds::RefreshShopUndine, Call<&ShopSpecialRandomPopup::SetData>(*this));
    EventManager::Listen(EventIds::ShowRandomTip, Call<&ShopSpecialRandomPopup::ShowRandomTip>(*this));
    SetData();
    ShowOpenEffect();
}

void ShopSpecialRandomPopup::SetData() {
    const auto box = Global::playerData->GetUndineGiftBox(ShopGiftType::Random);
    // This runs on refreshes too, so a popup that is already open closes itself when the box is
    // gone.
    if (!box) return ClosePopup();  // the special shop is over
    mBoxItems.Fill(LIST(box, gifts), &ShopSpecialRandomBox::SetData);
    // The discount belongs to the box's row in the table, so one text serves all its gifts.
    m_TxtDiscount.text->text = CfgData::GetText("huodong_zhekong", CfgData::CfgUndineShop->Row(box->id()).dicount());
}

void ShopSpecialRandomPopup::ShowRandomTip(const ItemTip& tip) {
    const CfgItemItem& pack = CfgData::CfgItem->Row(tip.itemId);
    m_ImgTip.node->SetActive(true);
    // The pack's attribute() is itself an item id: the icon comes from that second item and not
    // from the pack, while the number text is the pack's param1().
    Tool::LoadImage(*m_ImgTipIcon.image, CfgData::CfgItem->Row(pack.attribute()).icon());
    m_TxtTipNum.text->text = pack.param1();
    m_TipBox.node->transform.SetPosition(tip.position);
}

}  // namespace VX
