/*
 * Shows the technologies that the player has, one kind to a tab, and opens the upgrade popup for
 * the one that is clicked. Show does the whole redraw: switching a tab calls it with another kind,
 * and four events call it through Refresh with the kind shown last. It filters and sorts a copy of
 * the player's records, refills the list, and then renews the red dots, which depend on the kind
 * just chosen.
 */
#include <algorithm>
#include <functional>

#include "core/EventManager.h"
#include "core/Tool.h"
#include "data/CfgData.h"
#include "data/Global.h"
#include "data/events/PlayerEvents.h"
#include "data/events/TravelEvents.h"
#include "data/popups/TravelPopups.h"
#include "engine/tween/Tween.h"
#include "engine/widgets/Toggle.h"
#include "game/travel/Technologies.h"
#include "ui/lists/RowList.h"
#include "ui/screens/PopupBase.h"
#include "ui/screens/UIManager.h"
#include "ui/widgets/ExButton.h"
#include "ui/widgets/RedDot.h"

namespace VX {

using engine::Bound, engine::Call, engine::Toggle;

namespace {

// A technology that the player has. It leads to its upgrade.
class TechItem : public engine::Component {
public:
    using Component::Component;
    void SetData(const Record<pb::Technology>& technology);
    void Start() override;

private:
    Bound<ExButton> m_Node{*this, "Node"};
    Bound<engine::Image> m_Light{*this, "Light"}, m_ImgIcon{*this, "ImgIcon"};
    Bound<engine::Text> m_TextName{*this, "TextName"};
    Bound<> m_ImgStarBox{*this, "ImgStarBox"}, m_ImgRed{*this, "ImgRed"};
    Record<pb::Technology> curTech;
};

COMPONENT(TechItem);

void TechItem::Start() {
    // The record is read at the click, so an item that was given another one in the meantime opens
    // that.
    m_Node.exButton->onClick += {*this, [this] { UIManager::ShowPopup(PopupConst::TechLvUpPopup, curTech); }};
    // Set up here and not in SetData, so that drawing a record again can't add a second movement
    // to the same icon.
    engine::Tween::MoveBy(*m_ImgIcon.node, {0, 5}, 2).SetEase(engine::Tween::InOutFlash).BackAndForth();
}

void TechItem::SetData(const Record<pb::Technology>& technology) {
    curTech = technology;
    const CfgTechnologyItem& row = CfgData::CfgTechnology->Row(technology->id());
    m_TextName.text->text = CfgData::GetText(row.language());
    Tool::LoadImage(*m_ImgIcon.image, CfgData::GetItemIconPath(technology->id()), true);
    Tool::LoadImage(*m_Light.image, fmt::format("pinzhig_{}", row.quality()));
    // Level 1 has no star of its own, so the box stays hidden until level 2, when ShowStars lights
    // the first.
    m_ImgStarBox.node->SetActive(technology->level() > 1);
    Technologies::ShowStars(*m_ImgStarBox.node, technology->level());
    m_ImgRed.node->SetActive(Global::playerData->CheckTechCanUpgrade(*technology));
}

}  // namespace

// The technologies that the player has, a tab for each kind.
class TechPopup : public PopupBase {
public:
    using PopupBase::PopupBase;
    void Start() override;

private:
    void Show(int type);
    void Refresh() { Show(curType); }
    void RefreshRed();
    void Close();

    Bound<Toggle> mTabs[5]{{*this, "ToggleTab0"},
                           {*this, "ToggleTab1"},
                           {*this, "ToggleTab2"},
                           {*this, "ToggleTab3"},
                           {*this, "ToggleTab4"}};
    Bound<ExButton> m_BtnSmelt{*this, "BtnSmelt"}, m_BtnPiece{*this, "BtnPiece"}, m_CloseBtn{*this, "CloseBtn"};
    RowList<TechItem> items{*this, "TechItem", "ContentMain"};
    Bound<> m_TetNoSmelt{*this, "TetNoSmelt"}, m_Tabs{*this, "Tabs"};  // these wait for the first
    // Kinds count from 1 and tabs from 0, so this is the kind of mTabs[0].
    int curType = 1;
};

COMPONENT(TechPopup);

void TechPopup::Start() {
    for (int type = 1; const auto& tab : mTabs) {
        // Each handler captures its own copy of type; a reference would outlive the loop variable.
        tab.toggle->onSwitchedOn += {*this, [this, type] { Show(type); }};
        ++type;
    }
    // The handlers are attached before this, so that switching on the first tab can call Show(1)
    // and fill the list. Above the loop it would find no handler.
    mTabs[0].toggle->SetIsOn(true);
    m_BtnSmelt.exButton->onClick += {*this, [] { UIManager::ShowPopup(PopupConst::CollegeSmeltPopup); }};
    m_BtnPiece.exButton->onClick += {*this, [] { UIManager::ShowPopup(PopupConst::TechPiecePopup); }};
    m_CloseBtn.exButton->onClick += Call<&TechPopup::Close>(*this);
    EventManager::Listen(EventIds::RefreshTechUpgrade, Call<&TechPopup::Refresh>(*this));
    EventManager::Listen(EventIds::RefreshTech, Call<&TechPopup::Refresh>(*this));
    EventManager::Listen(EventIds::PlayerRefreshed, Call<&TechPopup::Refresh>(*this));
    EventManager::Listen(EventIds::ScienceExchange, Call<&TechPopup::Refresh>(*this));
}

void TechPopup::Show(int type) {
    curType = type;
    const PlayerData& player = *Global::playerData;
    const auto isOwned = [](const Record<pb::Technology>& technology) { return technology->level() > 0; };
    std::vector<Record<pb::Technology>> owned;
    // A copy, so that the erasing and sorting below leave the player's own list alone. A kind
    // without an entry gives an empty list.
    if (const auto* known = player.TechDict.Find(type)) owned = *known;
    // The dictionary can also hold records at level 0, for instance for their pieces, and these
    // are not owned yet.
    std::erase_if(owned, std::not_fn(isOwned));
    std::ranges::sort(owned, [&player](const auto& a, const auto& b) { return player.SortTech(a, b); });
    items.Fill(owned, &TechItem::SetData);
    m_TetNoSmelt.node->SetActive(items.Empty());
    // This looks at all kinds and not only the one shown: if the player owns a single technology
    // of kind 3, kind 1 is empty but the tabs stay, so that kind 3 can be reached.
    m_Tabs.node->SetActive(std::ranges::any_of(
        player.TechDict, [&](const auto& kind) { return std::ranges::any_of(kind.second, isOwned); }));
    RefreshRed();
}

// What can be upgraded here is marked itself.
void TechPopup::RefreshRed() {
    const auto counts = Global::playerData->UpPlayerTechRed();
    for (int type = 1; const auto& tab : mTabs) {
        // With kind 2 open, the other tabs get the counts of kinds 1, 3, 4 and 5, so counts needs
        // an entry for each of them.
        ShowRedDot(*tab.node, type == curType ? 0 : counts.at(type));
        ++type;
    }
}

// Runs from a plain ExButton instead of a CloseButton, so that the broadcast follows whenever that
// button closes the popup.
void TechPopup::Close() {
    ClosePopup();
    EventManager::Broadcast(EventIds::RefreshAdventureTechRed);
}

}  // namespace VX
