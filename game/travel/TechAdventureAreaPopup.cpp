/*
 * Lists the visible areas, each with its zones, and lets the player travel by tapping a zone.
 * Start hands the list one pointer per area, the area cell turns it back into a config row and
 * fills its zone cells, and each zone cell decides on its own what a tap does. Whether a zone is
 * open is asked anew on filling and on tapping, so a tap goes by the state of that moment and not
 * by the picture.
 */
#include "core/ResNameFix.h"
#include "core/Tool.h"
#include "data/CfgData.h"
#include "data/Global.h"
#include "data/tables/TechnologyTables.h"
#include "engine/widgets/RecyclingList.h"
#include "game/travel/Zones.h"
#include "net/NetProxy.h"
#include "ui/lists/RowList.h"
#include "ui/screens/PopupBase.h"
#include "ui/widgets/ExButton.h"

namespace VX {

using engine::Bound, engine::Call;

namespace {

// A zone of an area. An open one leads to its area.
class TechAdventureZoneItem : public engine::Component {
public:
    using Component::Component;
    void SetData(const CfgTechnologyZoneItem* zone);
    void Awake() override { node.Get<ExButton>()->onClick += Call<&TechAdventureZoneItem::OnItemClickHandler>(*this); }

private:
    void OnItemClickHandler();

    // Taken when the component is built, so the image must sit on the same node as this component.
    engine::RawImage& mZoneImg = *node.Get<engine::RawImage>();
    Bound<> m_ImgLock{*this, "ImgLock"};
    Bound<engine::Text> m_TextName{*this, "TextName"};
    const CfgTechnologyZoneItem* cfg = nullptr;
};

COMPONENT(TechAdventureZoneItem);

void TechAdventureZoneItem::SetData(const CfgTechnologyZoneItem* zone) {
    cfg = zone;
    const bool isOpen = Zones::IsOpen(zone->id());
    Tool::LoadImage(mZoneImg, ResNameFix::GetMapPhoto(zone));
    // A null material gives the picture its normal colours back. Both cases are set, so a cell
    // filled again for an open zone doesn't stay grey.
    mZoneImg.material = isOpen ? nullptr : Tool::GrayMaterialMaterial();
    m_ImgLock.node->SetActive(!isOpen);
    m_TextName.text->text = Zones::NameOf(zone->id());
}

// The checks go from the strictest on: a zone without player data ignores the tap, a closed one
// asks to explore the zone in front of it, and an open one requests its area unless the player is
// already there.
void TechAdventureZoneItem::OnItemClickHandler() {
    if (!Global::playerData->GetZoneData(cfg->id())) return;
    if (!Zones::IsOpen(cfg->id())) return Zones::AskToExplore(cfg->frontZoneId());
    if (cfg->areaId() != Global::playerData->TechAdventureAreaId) NetProxy::ReqChangeMap(cfg->areaId());
}

// An area with its zones. The player's own has a tick.
class TechAdventureAreaItem : public engine::Component, public engine::IListCell {
public:
    using Component::Component;
    void ScrollCellContent(const engine::Payload& row) override;

private:
    RowList<TechAdventureZoneItem> goList{*this, "ZoneItem", "AreaNode"};
    Bound<> m_ImgGou{*this, "ImgGou"};
    Bound<engine::Text> m_TextBigAreaName{*this, "TextBigAreaName"};
};

COMPONENT(TechAdventureAreaItem);

void TechAdventureAreaItem::ScrollCellContent(const engine::Payload& row) {
    // The cast must name the exact pointer type that Start puts in, const included; with another
    // type any_cast throws.
    const auto& data = *std::any_cast<const CfgTechnologyAreaItem*>(row);
    m_ImgGou.node->SetActive(data.id() == Global::playerData->TechAdventureAreaId);
    m_TextBigAreaName.text->text = CfgData::GetText(data.areaName());
    goList.Fill(Global::playerData->GetZoneItems(data.id()), &TechAdventureZoneItem::SetData);
}

}  // namespace

// All areas, to travel to another one.
class TechAdventureAreaPopup : public PopupBase {
public:
    using PopupBase::PopupBase;
    void Awake() override { ShowOpenEffect(); }
    void Start() override;

private:
    Bound<engine::RecyclingList> m_Scroll{*this, "Scroll"};
    CloseButton m_CloseBtn{*this, "CloseBtn"};
};

COMPONENT(TechAdventureAreaPopup);

void TechAdventureAreaPopup::Start() {
    std::vector<engine::Payload> areas;
    // The loop variable has to be a reference: the payloads keep its address, which must point
    // into the config table and not at a copy that dies with each pass.
    for (const CfgTechnologyAreaItem& area : CfgData::CfgTechnologyArea->items())
        if (area.isVisible()) areas.push_back(&area);
    m_Scroll.recyclingList->Refill(std::move(areas));
}

}  // namespace VX
