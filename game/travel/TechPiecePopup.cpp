/*
 * Lists the technologies of which the player holds pieces, and shows the details of one in a tip
 * when it is clicked. Start gathers and sorts them once and adds an item for each, so the list is
 * not rebuilt while the popup is open. Each item's click handler keeps its own record, from which
 * ShowTip fills the single tip that the items share.
 */
#include <algorithm>

#include "data/CfgData.h"
#include "data/Global.h"
#include "game/travel/TechPieceItem.h"
#include "game/travel/Technologies.h"
#include "ui/boxes/Tip.h"
#include "ui/lists/RowList.h"
#include "ui/screens/PopupBase.h"

namespace VX {

using engine::Bound;

// The technologies of which the player has pieces. A touch tells more of one.
class TechPiecePopup : public PopupBase {
public:
    using PopupBase::PopupBase;
    void Awake() override { ShowOpenEffect(); }
    void Start() override;

private:
    void AddItem(const Record<pb::Technology>& technology);
    void ShowTip(const Record<pb::Technology>& technology);

    RowList<TechPieceItem> items{*this, "TechPieceItem", "Content"};
    Bound<> m_Tips{*this, "Tips"};
    CloseButton m_CloseBtn{*this, "CloseBtn"};
    Tip m_BoxTip{*this, "BoxTip"};
    Bound<TechPieceItem> m_TipTechPieceItem{*this, "TipTechPieceItem"};
    Bound<engine::Text> m_TxtTipName{*this, "TxtTipName"}, m_TxtTipAttr{*this, "TxtTipAttr"},
        m_TxtTipGet{*this, "TxtTipGet"}, m_TextProgress{*this, "TextProgress"};
    Bound<engine::Slider> m_TipProgress{*this, "TipProgress"};
};

COMPONENT(TechPiecePopup);

void TechPiecePopup::Start() {
    const PlayerData& player = *Global::playerData;
    std::vector<Record<pb::Technology>> technologies;
    // The kinds are merged into one list. The level plays no part, so a technology still at level
    // 0 is listed as soon as it has a piece.
    for (const auto& [type, known] : player.TechDict)
        std::ranges::copy_if(known, std::back_inserter(technologies),
                             [](const auto& technology) { return technology->fragments().count() > 0; });
    std::ranges::sort(technologies, [&player](const auto& a, const auto& b) { return player.SortTech(a, b); });
    for (const auto& technology : technologies) AddItem(technology);
    // This has to follow the loop, as the list is empty until then.
    m_Tips.node->SetActive(items.Empty());
}

void TechPiecePopup::AddItem(const Record<pb::Technology>& technology) {
    TechPieceItem& item = items.Add();
    item.SetData(technology, true);
    // The record is captured by value, since the vector it comes from is gone once Start returns.
    item.OnClick() += {*this, [this, technology] { ShowTip(technology); }};
}

// With the attribute that the pieces bring.
void TechPiecePopup::ShowTip(const Record<pb::Technology>& technology) {
    const int id = technology->id();
    // There is no row above the top level, so level 5 shows its own attribute. Level 0 shows that
    // of level 1, and level 2 that of level 3.
    const CfgTechnologyUpgradeItem& level = technology->level() < Technologies::kTopLevel
                                                ? Technologies::Next(*technology)
                                                : Technologies::Now(*technology);
    m_BoxTip.node->SetActive(true);
    // The item's own number is left out here, because the tip has a progress text for it.
    m_TipTechPieceItem.techPieceItem->SetData(technology, false);
    m_TxtTipName.text->text = CfgData::GetText(CfgData::CfgTechnology->Row(id).language());
    m_TxtTipAttr.text->text = fmt::format("{}+{}", CfgData::GetAttrStr(level.attrType()), level.attrValue());
    m_TxtTipGet.text->text = Technologies::WhereToFind(id);
    // The plain count is used only at the top level, where no further need is left to measure the
    // pieces against.
    Technologies::ShowPieces(*technology, *m_TipProgress.slider, *m_TextProgress.text,
                             std::to_string(technology->fragments().count()));
}

}  // namespace VX
