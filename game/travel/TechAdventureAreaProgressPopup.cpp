/*
 * Shows how far one zone is explored, with its rewards placed along a slider, and moves the panel
 * to the height of the zone's box on the map. SetParameter must come first, as Start reads both
 * the zone and the box from it. A tap on a reward arrives as an event that carries the tapped
 * cell, and the popup answers with a tip that lists what the reward holds.
 */
#include "core/EventManager.h"
#include "core/GameUtils.h"
#include "core/Tool.h"
#include "data/CfgData.h"
#include "data/Global.h"
#include "data/events/TravelEvents.h"
#include "data/popups/TravelPopups.h"
#include "data/tables/PresentationTables.h"
#include "engine/scene/Need.h"
#include "engine/widgets/Slider.h"
#include "game/travel/TechAdventureZoneProgressRewardItem.h"
#include "game/travel/Zones.h"
#include "ui/boxes/Tip.h"
#include "ui/lists/AddCell.h"
#include "ui/screens/PopupBase.h"

namespace VX {

using engine::Bound, engine::Call;

// How far a zone is explored, and the rewards for it, above its box on the map.
class TechAdventureAreaProgressPopup : public PopupBase {
public:
    using PopupBase::PopupBase;
    void SetParameter(const engine::Payload& parameter) override {
        mZone = ParameterOf(PopupConst::TechAdventureAreaProgressPopup, parameter);
    }
    void Awake() override { ShowOpenEffect(); }
    void Start() override;

private:
    void SetData(int zoneId);
    void MoveToBox();
    void OnZoneAwardClick(TechAdventureZoneProgressRewardItem* item);

    CloseButton m_Mask{*this, "Mask"};
    Tip m_BoxTipNode{*this, "BoxTipNode"};
    Bound<> m_TechAdventureZoneProgressItem{*this, "TechAdventureZoneProgressItem"}, m_ImgMask{*this, "ImgMask"},
        m_BoxPreview{*this, "BoxPreview"}, m_BoxTip{*this, "BoxTip"}, m_TipNode{*this, "TipNode"},
        m_BoxTipItem{*this, "BoxTipItem"};
    Bound<engine::Text> m_TextZoneName{*this, "TextZoneName"}, m_TextProgress{*this, "TextProgress"};
    Bound<engine::Slider> m_Slider{*this, "Slider"};
    ZoneProgressParam mZone;
};

COMPONENT(TechAdventureAreaProgressPopup);

void TechAdventureAreaProgressPopup::Start() {
    EventManager::Listen(EventIds::Event_TechAdventure_ZoneProgressBox_Click,
                         Call<&TechAdventureAreaProgressPopup::OnZoneAwardClick>(*this));
    SetData(mZone.zoneId);
    MoveToBox();
}

// Runs once, from Start. It adds reward cells without removing earlier ones, so a second call
// would double them on the slider.
void TechAdventureAreaProgressPopup::SetData(int zoneId) {
    const int progress = Global::playerData->GetZoneProgress(zoneId);
    const bool isOpen = Zones::IsOpen(zoneId);
    m_TextZoneName.text->text = Zones::NameOf(zoneId);
    m_TextProgress.text->text = Zones::Percent(zoneId, progress);
    m_ImgMask.node->SetActive(!isOpen);
    m_Slider.slider->SetValue(Zones::Part(zoneId, progress));
    // The width of the slider goes to each reward cell together with its award, so all of them are
    // placed by the same scale.
    const float width = m_Slider.node->transform.Size().x;
    for (const auto& award : LIST(Global::playerData->GetZoneData(zoneId), awards))
        AddCell<TechAdventureZoneProgressRewardItem>(*m_BoxPreview.node, *m_Slider.node)
            .SetData(isOpen, zoneId, award, width);
}

void TechAdventureAreaProgressPopup::MoveToBox() {
    // Without a box the panel stays where the layout has it.
    if (!mZone.box) return;
    engine::Transform& panel = m_TechAdventureZoneProgressItem.node->transform;
    engine::Vector3 place = panel.Position();
    // Just the height follows the box, 0.2 above it: a box at y = 1.5 puts the panel at 1.7. The x
    // of the panel is kept, so it stays where it is sideways.
    place.y = mZone.box->transform.Position().y + 0.2f;
    panel.SetPosition(place);
}

// What a reward holds that can't be claimed.
void TechAdventureAreaProgressPopup::OnZoneAwardClick(TechAdventureZoneProgressRewardItem* item) {
    const auto rewards = LIST(item->Award(), awards);
    // A reward without contents leaves the tip as it is, rather than opening an empty one.
    if (rewards.Empty()) return;
    // Drops the lines of the reward tapped before, which would otherwise stay above the new ones.
    m_TipNode.node->DestroyChildren();
    for (const auto& reward : rewards) {
        engine::Node& line = engine::Node::Copy(*m_BoxTipItem.node, *m_TipNode.node);
        // Each copy is switched on by itself, so the line it is copied from can stay hidden.
        line.SetActive(true);
        Tool::LoadImage(engine::Need<engine::Image>(line, "ImgIcon"), CfgData::CfgItem->Row(reward->id()).icon(), true);
        engine::Need<engine::Text>(line, "TextNum").text = GameUtils::GetFormatAmountString(reward->count());
    }
    m_BoxTipNode.node->SetActive(true);
    // The tip is placed 0.3 above the box of the tapped reward, after its lines have been filled
    // in.
    PlaceInTip(*m_BoxTip.node, item->BoxPosition() + engine::Vector3(0, 0.3f));
}

}  // namespace VX
