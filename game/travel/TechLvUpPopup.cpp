/*
 * Shows one technology with its pieces and its attribute, and sends the request to upgrade it. The
 * record has to arrive through SetParameter before Start draws it. After that SetData replaces the
 * record and redraws everything, either with the one that the upgrade event carries or with one
 * looked up by id when the player is refreshed. The button changes nothing on the screen itself;
 * the new level appears when one of those events comes in.
 */
#include "core/EventManager.h"
#include "core/Tool.h"
#include "data/CfgData.h"
#include "data/Global.h"
#include "data/events/PlayerEvents.h"
#include "data/events/TravelEvents.h"
#include "data/popups/TravelPopups.h"
#include "game/travel/Technologies.h"
#include "net/NetProxy.h"
#include "ui/screens/PopupBase.h"
#include "ui/widgets/ExButton.h"

namespace VX {

using engine::Bound, engine::Call;

// A technology, and the pieces that raise it to its next level.
class TechLvUpPopup : public PopupBase {
public:
    using PopupBase::PopupBase;
    void SetParameter(const engine::Payload& parameter) override {
        curTechnology = ParameterOf(PopupConst::TechLvUpPopup, parameter);
    }
    void Awake() override { ShowOpenEffect(); }
    void Start() override;

private:
    void SetData(const Record<pb::Technology>& technology);
    // The lookup can come back empty, and then the popup goes on showing the record it has.
    void OnRefreshed() {
        if (const auto now = Global::playerData->GetTechnology(curTechnology->id())) SetData(now);
    }
    void ShowLevel();

    Bound<engine::Image> m_ImgQuality{*this, "ImgQuality"}, m_ImgIcon{*this, "ImgIcon"};
    Bound<> m_ImgBox{*this, "ImgBox"};
    // The attribute, and what the next level makes of it; at the top level its last value
    Bound<engine::Text> m_TextAttr0{*this, "TextAttr0"}, m_TextAttr1{*this, "TextAttr1"},
        m_TextAttr2{*this, "TextAttr2"};
    Bound<engine::Text> m_TextName{*this, "TextName"}, m_TextProgress{*this, "TextProgress"},
        m_TextGetWay{*this, "TextGetWay"};
    Bound<engine::Slider> m_MainProgress{*this, "MainProgress"};
    CloseButton m_CloseBtn{*this, "CloseBtn"};
    Bound<ExButton> m_RewardButton{*this, "RewardButton"};
    Record<pb::Technology> curTechnology;
};

COMPONENT(TechLvUpPopup);

void TechLvUpPopup::Start() {
    // The id is read at the click, so the request is for the record shown at that moment.
    m_RewardButton.exButton->onClick += {*this, [this] { NetProxy::ReqTechUpgrade(curTechnology->id()); }};
    EventManager::Listen(EventIds::RefreshTechUpgrade, Call<&TechLvUpPopup::SetData>(*this));
    EventManager::Listen(EventIds::PlayerRefreshed, Call<&TechLvUpPopup::OnRefreshed>(*this));
    SetData(curTechnology);
}

void TechLvUpPopup::SetData(const Record<pb::Technology>& technology) {
    curTechnology = technology;
    const CfgTechnologyItem& row = CfgData::CfgTechnology->Row(technology->id());
    m_TextName.text->text = CfgData::GetText(row.language());
    m_TextGetWay.text->text = Technologies::WhereToFind(technology->id());
    Tool::LoadImage(*m_ImgQuality.image, fmt::format("suipian_{}", row.quality()));
    Technologies::ShowIcon(*m_ImgIcon.image, technology->id());
    Technologies::ShowStars(*m_ImgBox.node, technology->level());
    Technologies::ShowPieces(*technology, *m_MainProgress.slider, *m_TextProgress.text, "Max");
    ShowLevel();
}

void TechLvUpPopup::ShowLevel() {
    const int level = curTechnology->level();
    // Level 0 doesn't count as rising: a technology that the player lacks shows one value, that of
    // the first level, and its button is disabled. Levels 1 to 4 show this value and the next, and
    // level 5 again just one.
    const bool rises = level > 0 && level < Technologies::kTopLevel;
    const CfgTechnologyUpgradeItem& now = Technologies::Now(*curTechnology);
    // Both labels get the same text because only one of them is visible: TextAttr0 next to the
    // coming value, or TextAttr2 alone.
    m_TextAttr0.text->text = m_TextAttr2.text->text =
        fmt::format("{} +{}", CfgData::GetAttrStr(now.attrType()), now.attrValue());
    if (rises) m_TextAttr1.text->text = fmt::format("+{}", Technologies::Next(*curTechnology).attrValue());
    m_TextAttr0.node->SetActive(rises);
    m_TextAttr1.node->SetActive(rises);
    m_TextAttr2.node->SetActive(!rises);
    m_RewardButton.exButton->SetEnable(rises);
    // This is apart from the enabling above: at level 2 the button stays enabled even when
    // CheckTechCanUpgrade says no, and gets the error text as its obstacle.
    m_RewardButton.exButton->SetObstacle(
        Global::playerData->CheckTechCanUpgrade(*curTechnology) ? "" : CfgData::GetText("error_code_11"));
}

}  // namespace VX
