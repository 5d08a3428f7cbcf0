/*
 * Draws the map of an area from its zones' config rows and puts the player's marker on it. Map
 * pieces, names and boxes are kept in lists that are cleared and built anew on each update, so
 * nothing carries over from the area shown before. Map and boxes update separately, and a caller
 * that changes the area needs both calls.
 */
#include "game/travel/TechAdventureMap.h"

#include "core/ResNameFix.h"
#include "core/Tool.h"
#include "data/CfgData.h"
#include "data/Global.h"
#include "engine/base/Random.h"
#include "engine/tween/Tween.h"
#include "game/travel/Zones.h"

namespace VX {

COMPONENT(TechAdventureMap);

void TechAdventureMap::Awake() {
    // The zone is read at the tap and not captured here, as UpdateMap sets it later and changes it
    // with the area.
    m_LockDowm.exButton->onClick += {*this, [this] { Zones::AskToExplore(mFirstZone); }};
}

void TechAdventureMap::UpdateMap(int areaId) {
    _mapFragmentList.Clear();
    _mapNameList.Clear();
    const auto zones = Global::playerData->GetZoneItems(areaId);
    for (const auto* zone : zones) {
        engine::Text& name = _mapNameList.Add();
        name.text = Zones::NameOf(zone->id());
        name.node.transform.SetLocalPosition(Tool::Str2Vector3(zone->zoneNamePos(), ','));
        name.node.SetActive(Zones::IsOpen(zone->id()));
        AddPiece(zone->inAreaMapRes(), zone->inAreaMapPos()).SetActive(Zones::IsOpen(zone->id()));
    }
    // An index past the end counts as not closed, so an area with one zone hides the second lock
    // and an empty area hides both.
    const auto isClosed = [&zones](size_t index) { return index < zones.size() && !Zones::IsOpen(zones[index]->id()); };
    m_LockUp.node->SetActive(isClosed(0));
    m_LockDowm.node->SetActive(isClosed(1));
    // The locks are set before this, so they are right for an empty area too; front and back below
    // need at least one zone.
    if (zones.empty()) return;
    mFirstZone = zones.front()->id();
    // The seam is added after the zones' own pieces. It is taken from the last zone and stays
    // visible even if that zone is closed.
    AddPiece(ResNameFix::GetMapSeamIcon(zones.back()), zones.back()->mapSeamPos());
}

engine::Node& TechAdventureMap::AddPiece(const std::string& picture, const std::string& position) {
    engine::RawImage& piece = _mapFragmentList.Add();
    Tool::LoadImage(piece, picture, true);
    piece.node.transform.SetLocalPosition(Tool::Str2Vector3(position, ','));
    return piece.node;
}

void TechAdventureMap::UpdateZoneBox(int areaId) {
    _boxItems.Clear();
    for (const auto* zone : Global::playerData->GetZoneItems(areaId)) {
        TechAdventureZoneBoxItem& box = _boxItems.Add();
        box.node.transform.SetLocalPosition(Tool::Str2Vector3(zone->boxPos(), ','));
        box.SetData(zone);
        box.node.SetActive(Zones::IsOpen(zone->id()));
    }
}

// To any of the zone's places.
void TechAdventureMap::UpdateMapPoint(int zoneId, bool needAnim) {
    const auto places = Global::playerData->GetZoneMapPositions(zoneId);
    if (places.empty()) return;
    const engine::Vector3 to(places[size_t(engine::Random::Below(int(places.size())))]);
    // Ends a move that is still running; it would otherwise go on pulling the marker towards the
    // old place.
    engine::Tween::Kill(*m_ImgPos.node);
    if (needAnim) {
        engine::Tween::Move(*m_ImgPos.node, to, 0.8).SetEase(engine::Tween::Linear);
    } else {
        m_ImgPos.node->transform.SetLocalPosition(to);
    }
}

}  // namespace VX
