/*
 * Draws a technology's pieces as a reduced icon on the frame of its quality, with a count that can
 * be left blank.
 */
#include "game/travel/TechPieceItem.h"

#include "core/Tool.h"
#include "data/CfgData.h"
#include "game/travel/Technologies.h"

namespace VX {

COMPONENT(TechPieceItem);

void TechPieceItem::SetData(const Record<pb::Technology>& technology, bool isShowNum) {
    constexpr float kSmall = 0.8f;
    const int held = technology->fragments().count();
    Tool::LoadImage(*m_ImgQuality.image,
                    fmt::format("suipian_{}", CfgData::CfgTechnology->Row(technology->id()).quality()));
    Technologies::ShowIcon(*m_ImgIcon.image, technology->id(), kSmall);
    // Until the technology has a level, the count is set against what level 1 takes, such as 3/10.
    // Later it is only the number held.
    m_TextNum.text->text = !isShowNum ? ""
                           : technology->level() > 0
                               ? std::to_string(held)
                               : fmt::format("{}/{}", held, Technologies::Next(*technology).fragmentsCount());
}

}  // namespace VX
