/*
 * Shows the technology cards and events of one zone at a time, with a tab for each zone of the
 * area. Switching a tab on refills both lists. Cells don't know the popup: they broadcast a tap
 * with themselves as the argument, and the popup passes the cell to the tip of its kind. Each tip
 * fills its fields from the cell's data and then places itself above the cell. The area id has to
 * be set before Start, which builds the tabs from it.
 */
#include "core/EventManager.h"
#include "core/Tool.h"
#include "data/CfgData.h"
#include "data/Global.h"
#include "data/events/TravelEvents.h"
#include "data/popups/TravelPopups.h"
#include "engine/scene/Need.h"
#include "engine/widgets/Toggle.h"
#include "game/travel/TechAdventureEventItem.h"
#include "game/travel/TechAdventureRewardItem.h"
#include "game/travel/TechGridItem.h"
#include "game/travel/Technologies.h"
#include "ui/boxes/Tip.h"
#include "ui/lists/RowList.h"
#include "ui/screens/PopupBase.h"
#include "ui/texts/StaticLabel.h"
#include "ui/widgets/ShowProgress.h"

namespace VX {

using engine::Bound, engine::Call;

namespace {

// Tells more of a cell, above it and over the popup until it is touched.
class CellTip : public engine::Component {
public:
    using Component::Component;
    void Awake() override { HideWhenTouched(node); }

protected:
    // Moves just the bubble, and just in height, to 0.5 above the cell. The bubble keeps its x,
    // and the node around it, which takes the touch that hides the tip, stays in place.
    void ShowAbove(const engine::Node& cell) {
        node.SetActive(true);
        engine::Vector3 place = m_Tip.node->transform.Position();
        place.y = cell.transform.Position().y + 0.5f;
        m_Tip.node->transform.SetPosition(place);
    }

private:
    Bound<> m_Tip{*this, "Tip"};
};

class TechCardTip : public CellTip {
public:
    using CellTip::CellTip;
    void Show(const TechGridItem& card);

private:
    Bound<engine::Image> m_TipCardIcon{*this, "TipCardIcon"}, m_TipCardIconBg{*this, "TipCardIconBg"};
    Bound<engine::Text> m_TipCardTextName{*this, "TipCardTextName"}, m_TipCardTextAttr{*this, "TipCardTextAttr"};
};

COMPONENT(TechCardTip);

void TechCardTip::Show(const TechGridItem& card) {
    const int id = card.Technology()->id();
    const CfgTechnologyItem& row = CfgData::CfgTechnology->Row(id);
    // The attribute comes from the row for the card's present upgrade, while picture, name and
    // quality come from the technology's own row.
    const CfgTechnologyUpgradeItem& level = Technologies::Now(*card.Technology());
    Tool::LoadImage(*m_TipCardIcon.image, CfgData::GetItemIconPath(id), true);
    // The background goes by quality: 3 loads "kapaik_3", so each quality in the table needs a
    // picture of that name.
    Tool::LoadImage(*m_TipCardIconBg.image, fmt::format("kapaik_{}", row.quality()));
    m_TipCardTextName.text->text = CfgData::GetText(row.language());
    m_TipCardTextAttr.text->text =
        fmt::format("{}<color=#4afc4e> +{}</color>", CfgData::GetAttrStr(level.attrType()), level.attrValue());
    // Comes last, so that the tip appears with its new contents and not with those of the card
    // before.
    ShowAbove(card.node);
}

class TechEventTip : public CellTip {
public:
    using CellTip::CellTip;
    void Show(const TechAdventureEventItem& item);

private:
    Bound<engine::Image> m_TipEventIcon{*this, "TipEventIcon"};
    Bound<engine::Text> m_TipEventTextName{*this, "TipEventTextName"}, m_CountText{*this, "CountText"};
    Bound<engine::Slider> m_TipEventProgress{*this, "TipEventProgress"};
    RowList<TechAdventureRewardItem> tipsItemList{*this, "TipReward", "TipEventRewardNode"};
};

COMPONENT(TechEventTip);

void TechEventTip::Show(const TechAdventureEventItem& item) {
    const auto& event = item.Event();
    const CfgTechnologyEventItem& row = CfgData::CfgTechnologyEvent->Row(event->id());
    Tool::LoadImage(*m_TipEventIcon.image, row.icon(), true);
    m_TipEventTextName.text->text = CfgData::GetText(row.key());
    // Taken from the cell, so the tip and the cell show the same text, with the same red for an
    // unfinished count.
    m_CountText.text->text = item.Count();
    ShowProgress(*m_TipEventProgress.slider, event->count(), event->maxcount());
    // A lambda instead of a plain SetData pointer, because the reward cell wants a second
    // argument, here no effect, and a size for the tip.
    tipsItemList.Fill(LIST(event, awards), [](TechAdventureRewardItem& cell, const auto& award) {
        cell.SetData(*award, false);
        cell.SetSize(0.78125f, 100);
    });
    ShowAbove(item.node);
}

}  // namespace

// What there is in the zones of an area: technologies and events, with a tab for each zone.
class TechAdventureEventsPopup : public PopupBase {
public:
    using PopupBase::PopupBase;
    void SetParameter(const engine::Payload& parameter) override {
        areaId = ParameterOf(PopupConst::TechAdventureEventsPopup, parameter);
    }
    void Awake() override { ShowOpenEffect(); }
    void Start() override;

private:
    void ShowZone(int zoneId);
    // The cell pointer is used at once and not kept, so it doesn't matter if the lists are
    // refilled while the tip is open.
    void OnCard(TechGridItem* card) { m_TipCardNode->Show(*card); }
    void OnEvent(TechAdventureEventItem* event) { m_TipEventNode->Show(*event); }

    Bound<engine::Text> m_TxtTitle{*this, "TxtTitle"};
    CloseButton m_Mask{*this, "Mask"}, m_CloseBtn{*this, "CloseBtn"};
    // The number of tabs is fixed by the layout, so this array sets how many zones the popup can
    // show.
    const Bound<engine::Toggle> toggleGoList[3]{{*this, "ToggleZone1"}, {*this, "ToggleZone2"}, {*this, "ToggleZone3"}};
    RowList<TechGridItem> m_Cards{*this, "TechGridItem", "Cards"};
    RowList<TechAdventureEventItem> m_Events{*this, "TechAdventureEventItem", "Events"};
    engine::Part<TechCardTip> m_TipCardNode{*this, "TipCardNode"};
    engine::Part<TechEventTip> m_TipEventNode{*this, "TipEventNode"};
    int areaId = 0;
};

COMPONENT(TechAdventureEventsPopup);

void TechAdventureEventsPopup::Start() {
    m_TxtTitle.text->text = CfgData::GetText(CfgData::CfgTechnologyArea->Row(areaId).areaName());
    // Cards and events have separate broadcasts, each with its own cell type as the argument, so
    // each handler must take exactly the type that its event sends.
    EventManager::Listen(EventIds::Event_TechAdventure_CardItem_Click, Call<&TechAdventureEventsPopup::OnCard>(*this));
    EventManager::Listen(EventIds::Event_TechAdventure_EventItem_Click,
                         Call<&TechAdventureEventsPopup::OnEvent>(*this));

    const auto zones = Global::playerData->GetZoneItems(areaId);
    // Stops at whichever is shorter: with 2 zones the third tab isn't touched and stays as the
    // layout has it, and with 5 zones the last 2 get no tab.
    for (size_t i = 0; i < zones.size() && i < std::size(toggleGoList); ++i) {
        engine::Toggle& tab = *toggleGoList[i].toggle;
        tab.node.SetActive(true);
        auto& label = engine::Need<StaticLabel>(tab.node, "Label");
        label.textId = zones[i]->zoneName();
        // Setting the id alone doesn't change what is shown; the label has to be told to set its
        // text again.
        label.SetText();
        // The id is captured by value, since the list of zones and the loop counter are gone by
        // the time a tab is tapped.
        tab.onSwitchedOn += {*this, [this, zoneId = zones[i]->id()] { ShowZone(zoneId); }};
    }
    // Has to follow the loop: the handler must be hooked up before the first tab goes on, because
    // the lists are filled from nowhere else. In an area without zones the tab has no handler, and
    // the lists stay unfilled.
    toggleGoList[0].toggle->SetIsOn(true);
}

// Both lists are filled for the same zone in one go, so cards and events can't belong to different
// tabs.
void TechAdventureEventsPopup::ShowZone(int zoneId) {
    const PlayerData& player = *Global::playerData;
    m_Cards.Fill(player.GetTechCardsByZoneId(zoneId), &TechGridItem::SetData);
    m_Events.Fill(player.GetEventsDataByZoneId(zoneId), &TechAdventureEventItem::SetData);
}

}  // namespace VX
