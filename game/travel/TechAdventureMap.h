#pragma once
#include "engine/widgets/RawImage.h"
#include "engine/widgets/Text.h"
#include "ui/ExButton.h"
#include "ui/RowList.h"

namespace VX {

// The map of an area: its open zones with their names, what is still closed, and where the player is.
class TechAdventureMap : public engine::Component {
public:
    using Component::Component;
    void UpdateMap(int areaId);
    void UpdateMapPoint(int zoneId, bool needAnim);
    engine::Vector3 Position() const { return m_MapNode.node->transform.Position(); }
    void Awake() override;

private:
    engine::Node& AddPiece(const std::string& picture, const std::string& position);

    RowList<engine::RawImage> _mapFragmentList{*this, "ImgMapFragment", "MapNode"};
    RowList<engine::Text> _mapNameList{*this, "TextCache", "MapNameNode"};
    engine::Bound<> m_MapNode{*this, "MapNode"}, m_LockUp{*this, "LockUp"}, m_ImgPos{*this, "ImgPos"};
    engine::Bound<ExButton> m_LockDowm{*this, "LockDowm"};
    int mFirstZone = 0;
};

}  // namespace VX
