/*
 * Presents either a technology or an event, whichever the parameter holds. SetParameter visits the
 * variant, and overload resolution picks the Show that fills in the texts, icon and details of
 * that kind. Both overloads only turn nodes on, and neither hides what the other shows.
 */
#include "core/Tool.h"
#include "data/CfgData.h"
#include "data/popups/TravelPopups.h"
#include "data/tables/PresentationTables.h"
#include "data/tables/TechnologyTables.h"
#include "game/travel/EventProgress.h"
#include "ui/screens/PopupBase.h"
#include "ui/widgets/ExButton.h"

namespace VX {

// A technology that a spin has completed, or an event that it has met.
class TechAdventureShowSpecialItemPopup : public PopupBase {
public:
    using PopupBase::PopupBase;
    void SetParameter(const engine::Payload& parameter) override;
    void Awake() override { ShowOpenEffect(); }

private:
    void Show(const pb::Technology& technology);
    void Show(const pb::TechnologyEvent& event);

    CloseButton m_ImgMask{*this, "ImgMask"};
    engine::Bound<engine::Text> m_TextTitle{*this, "TextTitle"}, m_TextItemName{*this, "TextItemName"},
        m_TextAttr1{*this, "TextAttr1"};
    engine::Bound<engine::Image> m_ImgEventIcon{*this, "ImgEventIcon"}, m_ImgTechCardIcon{*this, "ImgTechCardIcon"};
    engine::Bound<> m_ImgTechCardFrame{*this, "ImgTechCardFrame"};
    engine::Bound<EventProgress> m_Progress{*this, "Progress"};
};

COMPONENT(TechAdventureShowSpecialItemPopup);

void TechAdventureShowSpecialItemPopup::SetParameter(const engine::Payload& parameter) {
    std::visit(
        [this](const auto& record) {
            // An empty record leaves the popup's contents as they were.
            if (record) Show(*record);
        },
        ParameterOf(PopupConst::TechAdventureShowSpecialItemPopup, parameter));
}

// Rows are used here without a null check. The spin's ShowResult skips technologies that
// CfgTechnology lacks before it opens this popup.
void TechAdventureShowSpecialItemPopup::Show(const pb::Technology& technology) {
    constexpr float kSmall = 0.6f;
    const int id = technology.id();
    m_TextTitle.text->text = CfgData::GetText("yiji_hecheng");
    m_TextItemName.text->text = CfgData::GetText(CfgData::CfgTechnology->Row(id).language());
    m_ImgTechCardFrame.node->SetActive(true);
    Tool::LoadImage(*m_ImgTechCardIcon.image, CfgData::GetItemIconPath(id));
    // The table's scale is meant for the item's icon at full size, so an iconScale of 1.5 becomes
    // 0.9 here.
    const float scale = CfgData::CfgItem->Row(id).iconScale() * kSmall;
    m_ImgTechCardIcon.node->transform.localScale = engine::Vector3(1, 1, 1) * scale;
    // Upgrade rows are keyed by technology id times ten plus a level: id 305 reads row 3051, its
    // first level.
    const auto& level = CfgData::CfgTechnologyUpgrade->Row(id * 10 + 1);
    m_TextAttr1.node->SetActive(true);
    // The attribute's name keeps the label's own colour, and only the added value is green.
    m_TextAttr1.text->text =
        fmt::format("{}<color=#00ff00> +{}</color>", CfgData::GetAttrStr(level.attrType()), level.attrValue());
}

void TechAdventureShowSpecialItemPopup::Show(const pb::TechnologyEvent& event) {
    const auto& row = CfgData::CfgTechnologyEvent->Row(event.id());
    m_TextTitle.text->text = CfgData::GetText("shijian_chufa");
    m_TextItemName.text->text = CfgData::GetText(row.key());
    m_ImgEventIcon.node->SetActive(true);
    Tool::LoadImage(*m_ImgEventIcon.image, row.icon(), true);
    m_Progress.node->SetActive(true);
    // The progress part takes the whole event, as the table row holds only its fixed data.
    m_Progress.eventProgress->SetData(event);
}

}  // namespace VX
