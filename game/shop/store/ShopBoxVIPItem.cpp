/*
 * Shows the subscription in one of two states, to be bought or to be collected from. Awake
 * connects the buttons and the UpdateVIP event, Start writes the price and the number of days, and
 * SetData draws what depends on the player and runs again on each UpdateVIP. Buying goes through
 * Pay, collecting through a request to the server.
 */
#include "core/EventManager.h"
#include "core/Tool.h"
#include "data/Global.h"
#include "data/events/PlayerEvents.h"
#include "data/tables/PresentationTables.h"
#include "engine/scene/Bound.h"
#include "engine/scene/Need.h"
#include "game/shop/store/Purchase.h"
#include "net/NetProxy.h"
#include "ui/texts/StaticLabel.h"
#include "ui/widgets/ExButton.h"

namespace VX {

using engine::Bound, engine::Call;

// The subscription on the shop page: sold until the player has it, then a reward a day.
class ShopBoxVIPItem : public engine::Component {
public:
    using Component::Component;
    void Awake() override;
    void Start() override;

private:
    void SetData();
    void AddReward(const pb::Item& item);
    void OnClickBuytBtn() { Pay(m_cfgSubscribeItem.shopId()); }
    void OnClickGetBtn();

    const CfgSubscribeItem& m_cfgSubscribeItem = CfgData::CfgSubscribe->Row(CfgData::GetConfigVIPId());
    Bound<engine::Text> m_Price{*this, "Price"};
    Bound<StaticLabel> m_Explain_Day{*this, "Explain_Day"}, m_CountTime{*this, "CountTime"},
        m_GetText{*this, "GetText"};
    Bound<ExButton> m_BuytBtn{*this, "BuytBtn"}, m_GetBtn{*this, "GetBtn"};
    Bound<> m_GetRed{*this, "GetRed"}, m_VIPItemGroup{*this, "VIPItemGroup"}, m_Cell{*this, "Cell"};
};

COMPONENT(ShopBoxVIPItem);

void ShopBoxVIPItem::Awake() {
    m_BuytBtn.exButton->onClick += Call<&ShopBoxVIPItem::OnClickBuytBtn>(*this);
    m_GetBtn.exButton->onClick += Call<&ShopBoxVIPItem::OnClickGetBtn>(*this);
    EventManager::Listen(EventIds::UpdateVIP, Call<&ShopBoxVIPItem::SetData>(*this));
}

void ShopBoxVIPItem::Start() {
    m_Price.text->text = ShortPriceText(CfgData::CfgShop->Row(m_cfgSubscribeItem.shopId()).price());
    m_Explain_Day.staticLabel->SetParameter(m_cfgSubscribeItem.day());
    SetData();
}

void ShopBoxVIPItem::SetData() {
    PlayerData& player = *Global::playerData;
    // The player's record is looked up on first use and stored. The reference below is taken
    // afterwards, so it sees the stored one.
    if (!player.SubscribeItem) player.SetVIPData(player.TryGetSubscribeItem(m_cfgSubscribeItem.id()));
    const auto& item = player.SubscribeItem;
    const bool isPaid = item && item->ispay(), canCollect = item && item->cancollect();
    // A player who hasn't paid sees neither button when the pack isn't for sale.
    m_BuytBtn.node->SetActive(!isPaid && CfgData::IsForSale(m_cfgSubscribeItem.shopId()));
    m_GetBtn.node->SetActive(isPaid);
    m_CountTime.node->SetActive(isPaid);
    // isPaid is true only with an item, so item can be read here without another check.
    if (isPaid) m_CountTime.staticLabel->SetParameter(item->leftday());
    m_GetText.staticLabel->textId = canCollect ? "claim_text" : "lingqu";
    m_GetText.staticLabel->SetText();
    // Once today's reward is taken, the button stays visible but has an obstacle, and its label
    // changes with it.
    m_GetBtn.exButton->SetObstacle(canCollect ? "" : CfgData::GetText("error_code_270"));
    m_GetRed.node->SetActive(canCollect);

    // SetData runs more than once, and the old cells would otherwise stay beside the new ones.
    m_VIPItemGroup.node->DestroyChildren();
    for (const auto& award : LIST(item, awards)) AddReward(*award);
}

// It shows once its picture is there.
void ShopBoxVIPItem::AddReward(const pb::Item& item) {
    // Cell is the template. It has to be inactive itself, or its copies would show before their
    // pictures have loaded.
    engine::Node& cell = engine::Node::Copy(*m_Cell.node, *m_VIPItemGroup.node);
    engine::Need<engine::Text>(cell, "Numb").text = std::to_string(item.count());
    // The callback is bound to the cell, because a later SetData may destroy the cell while its
    // picture is still loading.
    Tool::LoadImage(engine::Need<engine::Image>(cell, "Icon"), CfgData::CfgItem->Row(item.id()).icon(), false,
                    {cell, [&cell] { cell.SetActive(true); }});
}

void ShopBoxVIPItem::OnClickGetBtn() {
    const auto& item = Global::playerData->SubscribeItem;
    // The state is read again at the click, so nothing is requested without a subscription or when
    // there is nothing to collect.
    if (item && item->cancollect()) NetProxy::ReqGetVipItem(item->id());
}

}  // namespace VX
