/*
 * Shows the rewards of a lucky event and carries out the player's choice. The popup makes one item
 * for each reward in the player's RandomEvent; a click on an item starts its Choose routine, which
 * tells all the items by the event OverRandomChoice that the choice is made. The chosen one plays
 * its flight, sends the choice to the server, clears RandomEvent and closes the popup, while the
 * others only fade.
 */
#include "core/EventManager.h"
#include "core/GameUtils.h"
#include "core/Tool.h"
#include "data/CfgData.h"
#include "data/Global.h"
#include "data/events/SlotEvents.h"
#include "data/popups/FightPopups.h"
#include "data/tables/PresentationTables.h"
#include "engine/motion/Animation.h"
#include "engine/tween/Tween.h"
#include "engine/widgets/CanvasGroup.h"
#include "engine/widgets/GridLayoutGroup.h"
#include "net/NetProxy.h"
#include "protocol/Protocol.h"
#include "ui/lists/AddCell.h"
#include "ui/screens/PopupBase.h"
#include "ui/screens/UIManager.h"
#include "ui/widgets/ExButton.h"

namespace VX {
namespace {

// One of the rewards. Once the player has chosen, it flies aside and the others fade.
class RandomEventItem : public PopupBase {
public:
    using PopupBase::PopupBase;
    void Awake() override;
    void SetData(const pb::Item& item);

private:
    void OnClick() { StartRoutine(Choose()); }
    engine::Routine Choose();
    void OnOverRandomChoice();

    engine::Bound<engine::Image> m_ImgType{*this, "ImgType"}, m_ImgAttr{*this, "ImgAttr"};
    engine::Bound<engine::Text> m_TextDes{*this, "TextDes"}, m_TextAttr{*this, "TextAttr"};
    engine::Bound<ExButton> m_BtnChoice{*this, "BtnChoice"};
    int mItemId = 0;
    // This flag, not the item id, tells the items apart, so of two rewards with the same id just
    // the clicked one stays visible.
    bool mChosen = false;
};

COMPONENT(RandomEventItem);

void RandomEventItem::Awake() {
    ShowOpenEffect();
    m_BtnChoice.exButton->onClick += engine::Call<&RandomEventItem::OnClick>(*this);
    EventManager::Listen(EventIds::OverRandomChoice, engine::Call<&RandomEventItem::OnOverRandomChoice>(*this));
}

void RandomEventItem::SetData(const pb::Item& item) {
    mItemId = item.id();
    const bool coins = mItemId == pb::BELONG_GOLD_COIN;
    // Coins are not looked up in the item table; their attribute stays 0 and is not used for the
    // texts and pictures below.
    const int attribute = coins ? 0 : CfgData::CfgItem->Row(mItemId).attribute();
    Tool::LoadImage(*m_ImgAttr.image, coins ? "icon_coin" : CfgData::GetAttrIcon(attribute));
    Tool::LoadImage(*m_ImgType.image, coins ? "rankEventGold" : "rankEventAttr");
    m_TextDes.text->text = coins ? CfgData::GetText("shop_text_jinbi") : CfgData::GetAttrStr(attribute);
    // An attribute reward of 3 reads "+3", whereas coins go through the format for amounts and get
    // no plus sign.
    m_TextAttr.text->text = coins ? GameUtils::GetFormatAmountString(item.count()) : "+" + std::to_string(item.count());
}

engine::Routine RandomEventItem::Choose() {
    // It must be set before the broadcast, which reaches this item too and would fade it like the
    // rest.
    mChosen = true;
    EventManager::Broadcast(EventIds::OverRandomChoice, mItemId);
    node.GetAbove<engine::GridLayoutGroup>()->SetEnabled(false);  // it would hold the reward in its place
    engine::Tween::Move(node, {320, -300, 0}, 0.5);
    // The move takes 0.5 of these 1.2 seconds, so the reward rests for 0.7 before its animation
    // starts. The request leaves about 1.5 seconds after the click.
    co_await engine::Seconds(1.2);
    node.Get<engine::Animation>()->Play();
    co_await engine::Seconds(0.3);
    NetProxy::ReqChoiceEvent(mItemId);  // whose reply ends the spin
    Global::playerData->RandomEvent = nullptr;
    // Closing comes last, because the routine runs on an item inside this popup.
    UIManager::ClosePopup(PopupConst::RandomEventPopup);
}

void RandomEventItem::OnOverRandomChoice() {
    // All the buttons go dead, the chosen one's included, so neither a second click nor a second
    // reward can send another choice.
    m_BtnChoice.exButton->SetEnableNoGray(false);
    if (!mChosen) engine::Tween::Fade(*node.Get<engine::CanvasGroup>(), 0, 0.5);
}

}  // namespace

// A lucky event that a spin has won: the player chooses one of its rewards.
class RandomEventPopup : public PopupBase {
public:
    using PopupBase::PopupBase;
    void Start() override;

private:
    engine::Bound<> m_Content{*this, "Content"}, m_RandomEventItem{*this, "RandomEventItem"};
};

COMPONENT(RandomEventPopup);

void RandomEventPopup::Start() {
    for (const auto& item : LIST(Global::playerData->RandomEvent, items))
        AddCell<RandomEventItem>(*m_RandomEventItem.node, *m_Content.node).SetData(*item);
}

}  // namespace VX
