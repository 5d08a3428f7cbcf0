/*
 * Announces a newly opened area or zone, depending on which id the parameter carries. Start picks
 * the buttons, title and photo from that one choice. Going to an area sends a request to change
 * the map, while the other two buttons broadcast a change of map and close the popup.
 */
#include "core/EventManager.h"
#include "core/ResNameFix.h"
#include "core/Tool.h"
#include "data/CfgData.h"
#include "data/Global.h"
#include "data/events/TravelEvents.h"
#include "data/popups/TravelPopups.h"
#include "data/tables/TechnologyTables.h"
#include "game/travel/Zones.h"
#include "net/NetProxy.h"
#include "ui/screens/PopupBase.h"
#include "ui/widgets/ExButton.h"

namespace VX {

using engine::Call;

// The last spin has opened an area, to which the player can go at once, or a zone.
class TechAdventureUnlockAreaPopup : public PopupBase {
public:
    using PopupBase::PopupBase;
    void SetParameter(const engine::Payload& parameter) override {
        mOpened = ParameterOf(PopupConst::TechAdventureUnlockAreaPopup, parameter);
    }
    void Awake() override { ShowOpenEffect(); }
    void Start() override;

private:
    void OnConfirmClick() { NetProxy::ReqChangeMap(mOpened.areaId); }
    void OnCancelClick();

    engine::Bound<engine::Text> m_TextTitle{*this, "TextTitle"};
    engine::Bound<engine::RawImage> m_Photo{*this, "Photo"};
    engine::Bound<ExButton> m_BtnGo{*this, "BtnGo"}, m_BtnCancel{*this, "BtnCancel"},
        m_BtnZoneConfirm{*this, "BtnZoneConfirm"};
    UnlockedPlace mOpened;
};

COMPONENT(TechAdventureUnlockAreaPopup);

void TechAdventureUnlockAreaPopup::Start() {
    // A spin fills in only one of the two ids, and a positive area id decides for the area.
    const bool isArea = mOpened.areaId > 0;
    m_BtnGo.node->SetActive(isArea);
    m_BtnCancel.node->SetActive(isArea);
    m_BtnZoneConfirm.node->SetActive(!isArea);
    m_BtnGo.exButton->onClick += Call<&TechAdventureUnlockAreaPopup::OnConfirmClick>(*this);
    m_BtnCancel.exButton->onClick += Call<&TechAdventureUnlockAreaPopup::OnCancelClick>(*this);
    // A zone offers no trip, so its confirm button does the same as cancel.
    m_BtnZoneConfirm.exButton->onClick += Call<&TechAdventureUnlockAreaPopup::OnCancelClick>(*this);
    m_TextTitle.text->text =
        isArea ? CfgData::GetText("ditu_jiesuo_tips",
                                  CfgData::GetText(CfgData::CfgTechnologyArea->Row(mOpened.areaId).areaName()))
               : CfgData::GetText("quyu_jiesuo_tips", Zones::NameOf(mOpened.zoneId));
    const auto zones = Global::playerData->GetZoneItems(mOpened.areaId);
    // An area is pictured by its first zone. If it has none, the lookup falls back to the zone id.
    const auto* shown = isArea && !zones.empty() ? zones.front() : CfgData::CfgTechnologyZone->Get(mOpened.zoneId);
    // The lookup can give null; the photo then stays as it is.
    if (shown) Tool::LoadImage(*m_Photo.rawImage, ResNameFix::GetMapPhoto(shown));
}

// The map behind it shows what is open now.
void TechAdventureUnlockAreaPopup::OnCancelClick() {
    // The tech adventure window answers this with InitUI while it is on show.
    EventManager::Broadcast(EventIds::Event_TechAdventure_ChangeMap);
    ClosePopup();
}

}  // namespace VX
