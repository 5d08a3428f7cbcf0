/*
 * Fills and animates one reward cell. SetData chooses the icon by item type, sets the amount and
 * can end with the punch of ShowEffect. SetSize separates how large the content is drawn from the
 * room the cell takes in a layout.
 */
#include "game/travel/TechAdventureRewardItem.h"

#include "core/GameUtils.h"
#include "core/Tool.h"
#include "data/CfgData.h"
#include "data/tables/PresentationTables.h"
#include "data/tables/TechnologyTables.h"
#include "engine/tween/Tween.h"

namespace VX {

COMPONENT(TechAdventureRewardItem);

void TechAdventureRewardItem::SetData(const pb::Item& data, bool showEffect) {
    // kFragments follows as 11. Both types use the technology icon, but only fragments have a
    // quality row to read.
    enum { kTechnology = 10, kFragments };
    const int type = CfgData::CfgItem->Row(data.id()).type();
    const bool isTech = type == kTechnology || type == kFragments;
    m_ImgQuality.node->SetActive(type == kFragments);
    if (type == kFragments) {
        const int quality = CfgData::CfgTechnologyFragments->Row(data.id()).quality();
        Tool::LoadImage(*m_ImgQuality.image, fmt::format("suipian_{}", quality));
    }
    m_ImgIcon.node->SetActive(!isTech);
    m_ImgTechIcon.node->SetActive(isTech);
    Tool::LoadImage(isTech ? *m_ImgTechIcon.image : *m_ImgIcon.image, CfgData::GetItemIconPath(data.id()));
    // A single item shows no number: a count of 1 gives empty text.
    m_TextNum.text->text = data.count() > 1 ? GameUtils::GetFormatAmountString(data.count()) : "";
    m_Glow.node->SetActive(true);
    if (showEffect) ShowEffect();
}

void TechAdventureRewardItem::SetSize(float scale, float size) {
    m_Node.node->transform.localScale = engine::Vector3(1, 1, 1) * scale;
    node.transform.SetSize({size, size});
}

void TechAdventureRewardItem::ShowEffect() {
    // Finishes a punch still running, so that quick repeats don't start from a half-scaled node.
    engine::Tween::Complete(*m_Node.node);
    engine::Tween::PunchScale(*m_Node.node, engine::Vector3(1, 1, 1) * 0.1f, 0.12, 2, 1);
}

}  // namespace VX
