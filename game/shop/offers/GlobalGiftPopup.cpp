/*
 * Lists the goods of a flash sale with stock, price and time left, and sends a press on to the
 * payment. Everything is read from the shared MiaoSha record in the player data: SetData rebuilds
 * the rows when RefreshGlobalGift comes, while CountTime updates the clock each second and asks
 * the server for data when the time has run out. A row works out with Obstacle whether its good
 * can be bought, once to draw itself and again on a press.
 */
#include "core/EventManager.h"
#include "core/GameUtils.h"
#include "core/Tool.h"
#include "data/Global.h"
#include "data/events/OfferEvents.h"
#include "data/tables/PresentationTables.h"
#include "game/shop/store/Purchase.h"
#include "net/NetProxy.h"
#include "ui/boxes/ToastManager.h"
#include "ui/lists/RowList.h"
#include "ui/screens/PopupBase.h"
#include "ui/texts/StaticLabel.h"
#include "ui/widgets/ExButton.h"

namespace VX {

using engine::Bound, engine::Call;

namespace {

// A good of the sale. All players share its stock, and each can buy it once.
class GlobalGiftItem : public engine::Component {
public:
    using Component::Component;
    void SetData(const Record<pb::MiaoShaItem>& good);
    void Start() override { m_BtnBuy.exButton->onClick += Call<&GlobalGiftItem::DoBuy>(*this); }

private:
    // The one obstacle under which a row still shows its price.
    static constexpr const char* kLimit = "error_code_313";
    std::string Obstacle() const;  // the key of the text that tells why it can't be bought, empty if it can
    void DoBuy();

    Bound<engine::Image> m_ImgIcon{*this, "ImgIcon"};
    Bound<engine::Text> m_TxtNum{*this, "TxtNum"}, m_TxtDiscount{*this, "TxtDiscount"},
        m_TxtTotalNum{*this, "TxtTotalNum"}, m_TxtPrice{*this, "TxtPrice"};
    Bound<ExButton> m_BtnBuy{*this, "BtnBuy"};
    Record<pb::MiaoShaItem> curMiaoSha;
};

COMPONENT(GlobalGiftItem);

void GlobalGiftItem::SetData(const Record<pb::MiaoShaItem>& good) {
    curMiaoSha = good;
    const pb::ShopItem& offer = good->shopitem();
    Tool::LoadImage(*m_ImgIcon.image, CfgData::CfgItem->Row(offer.item().id()).icon(), true);
    m_TxtNum.text->text = std::to_string(offer.item().count());
    // With a stock of 100 and 30 sold to all players, the text gets 70.
    m_TxtTotalNum.text->text = CfgData::GetText("shengyu", good->sysmaxbuycount() - good->sysbuycount());
    m_TxtDiscount.text->text = CfgData::GetText("huodong_zhekong", CfgData::CfgShop->Row(offer.id()).percent());
    const std::string obstacle = Obstacle();
    m_BtnBuy.exButton->SetGray(!obstacle.empty());
    const bool showsPrice = obstacle.empty() || obstacle == kLimit;
    m_TxtPrice.text->text = showsPrice ? PriceText(offer.price()) : CfgData::GetText(obstacle);
}

// The order decides which reason is told: the player's own limit over the whole sale comes first,
// then the stock of this good, then whether the player has bought it already. With 2 of 2 buys
// used, a sold-out good still reports the limit.
std::string GlobalGiftItem::Obstacle() const {
    const auto& sale = Global::playerData->MiaoSha;
    if (sale && sale->selfbuycount() >= sale->selfmaxbuycount()) return kLimit;
    if (curMiaoSha->sysbuycount() >= curMiaoSha->sysmaxbuycount()) return "shouqing";
    return curMiaoSha->selfbuycount() >= 1 ? "yigoumai" : "";
}

void GlobalGiftItem::DoBuy() {
    // Asked again, because the sale may have changed since the row was drawn.
    const std::string obstacle = Obstacle();
    if (!obstacle.empty()) return ToastManager::ShowToastWithTextKey(obstacle);
    Pay(curMiaoSha->shopitem().id());
}

}  // namespace

// The flash sale.
class GlobalGiftPopup : public PopupBase {
public:
    using PopupBase::PopupBase;
    void Start() override;

private:
    void SetData();
    void ShowTime();
    engine::Routine CountTime();

    Bound<engine::Text> m_TextLastTime{*this, "TextLastTime"};
    Bound<StaticLabel> m_TextTip{*this, "TextTip"};
    Bound<> m_Empty{*this, "Empty"};
    CloseButton m_CloseBtn{*this, "CloseBtn"};
    RowList<GlobalGiftItem> mBoxItems{*this, "GlobalGiftItem", "Content"};
};

COMPONENT(GlobalGiftPopup);

void GlobalGiftPopup::Start() {
    EventManager::Listen(EventIds::RefreshGlobalGift, Call<&GlobalGiftPopup::SetData>(*this));
    SetData();
    StartRoutine(CountTime());
}

void GlobalGiftPopup::SetData() {
    const auto& sale = Global::playerData->MiaoSha;
    // Cleared before the check, so that a sale that is missing or over leaves no rows, and Empty
    // is shown.
    mBoxItems.Clear();
    if (sale && sale->leftms() > 0)
        for (const auto& good : LIST(sale, items))
            if (CfgData::IsForSale(good->shopitem().id())) mBoxItems.Add().SetData(good);
    const bool isOn = !mBoxItems.Empty();
    for (engine::Node* node : {m_TextLastTime.node, m_TextTip.node}) node->SetActive(isOn);
    m_Empty.node->SetActive(!isOn);
    // Rows are added only when there is a sale, so past this line sale isn't empty.
    if (!isOn) return;
    ShowTime();
    const int limit = sale->selfmaxbuycount();
    m_TextTip.staticLabel->SetParameter(1, limit - sale->selfbuycount(), limit);
}

// It needs a sale to exist; both callers have checked that.
void GlobalGiftPopup::ShowTime() {
    const int64_t leftMs = Global::playerData->MiaoSha->leftms();
    m_TextLastTime.text->text = CfgData::GetText("time_left_text", GameUtils::GetTimerString(leftMs, true));
}

// A sale that is over stays until the server tells of the next one.
engine::Routine GlobalGiftPopup::CountTime() {
    for (;; co_await engine::Seconds(1)) {
        const auto& sale = Global::playerData->MiaoSha;
        // Below 1 ms a request goes out on each tick until the record changes; the rows stay until
        // SetData runs.
        if (sale) sale->leftms() < 1 ? NetProxy::ReqMiaoShaQuery(QueryScene::DataOnly) : ShowTime();
    }
}

}  // namespace VX
