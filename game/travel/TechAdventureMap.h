#pragma once
#include "engine/widgets/RawImage.h"
#include "engine/widgets/Text.h"
#include "game/travel/TechAdventureZoneBoxItem.h"
#include "ui/lists/RowList.h"

namespace VX {

// The map of an area: its open zones with their names and boxes, what is still closed, and where the player is.
class TechAdventureMap : public engine::Component {
public:
    using Component::Component;
    void UpdateMap(int areaId);
    void UpdateZoneBox(int areaId);
    void UpdateMapPoint(int zoneId, bool needAnim);
    engine::Vector3 Position() const { return m_MapNode.node->transform.Position(); }
    void Awake() override;

private:
    engine::Node& AddPiece(const std::string& picture, const std::string& position);

    RowList<engine::RawImage> _mapFragmentList{*this, "ImgMapFragment", "MapNode"};
    RowList<engine::Text> _mapNameList{*this, "TextCache", "MapNameNode"};
    RowList<TechAdventureZoneBoxItem> _boxItems{*this, "ZoneBoxItem", "BoxNode"};
    engine::Bound<> m_MapNode{*this, "MapNode"}, m_LockUp{*this, "LockUp"}, m_ImgPos{*this, "ImgPos"};
    engine::Bound<ExButton> m_LockDowm{*this, "LockDowm"};
    int mFirstZone = 0;
};

}  // namespace VX
