/*
 * Builds and refreshes the rows of card groups. AddAll makes a row for each visible group and
 * wires its press, SetData fills it from the tables and the player's data, then has
 * UpdateCollectInfo show the progress and UpdateLockInfo the lock. A press goes from the button
 * through OnClick to OnClickAction, which either passes the group's id on or tells which chapter
 * opens it.
 */
#include "game/cards/CardGroupItem.h"

#include "core/ResNameFix.h"
#include "core/Tool.h"
#include "data/CfgData.h"
#include "data/Global.h"
#include "data/tables/CardTables.h"
#include "ui/boxes/ToastManager.h"
#include "ui/lists/AddCell.h"
#include "ui/widgets/ShowProgress.h"

namespace VX {

COMPONENT(CardGroupItem);

void CardGroupItem::Awake() { m_EnableArea.exButton->onClick += engine::Call<&CardGroupItem::OnClick>(*this); }

std::vector<CardGroupItem*> CardGroupItem::AddAll(const engine::Node& original, engine::Node& list,
                                                  const engine::Callback<int>& onChosen) {
    std::vector<CardGroupItem*> all;
    for (const CfgCardGroupItem& group : CfgData::CfgCardGroup->items()) {
        if (!group.isVisible()) continue;
        auto& item = AddCell<CardGroupItem>(original, list);
        // isUnlock and groupId are read from the row at the press, so SetData may follow later;
        // the chapter is kept by value.
        item.OnClickAction = {item, [onChosen, chapter = group.times()](CardGroupItem& pressed) {
                                  if (pressed.isUnlock) return onChosen(pressed.groupId);
                                  ToastManager::ShowToast(CfgData::GetText("card_group_unlock", chapter));
                              }};
        // Counts the rows made so far, so hidden groups leave no gap in the numbering.
        item.SetData(group.id(), int(all.size()));
        all.push_back(&item);
    }
    return all;
}

void CardGroupItem::SetData(int group, int index) {
    groupId = group;
    const CfgCardGroupItem& cfg = CfgData::CfgCardGroup->Row(groupId);
    isUnlock = Global::playerData->CivilizationId >= cfg.times();
    constexpr int kRowsToALine = 3;
    // The line shows at rows 0, 3, 6 and so on.
    m_ImgLine.node->SetActive(index % kRowsToALine == 0);
    m_CardGroupText.text->text = CfgData::GetText(cfg.name());
    Tool::LoadImage(*m_CardBagImg.image, ResNameFix::GetCardGroupRibbon(&cfg));
    Tool::LoadImage(*m_CardIconBg.rawImage, ResNameFix::GetCardGroupSetImageBg(&cfg));
    Tool::LoadImage(*m_CardIcon.rawImage, ResNameFix::GetCardGroupSetImage(&cfg));
    UpdateCollectInfo();
    // Has to come after the pictures are requested, as a locked row replaces its ribbon.
    UpdateLockInfo(isUnlock, cfg.times());
}

void CardGroupItem::UpdateCollectInfo() {
    const auto group = Global::playerData->GetCardGroup(groupId);
    // A group the player has no record of counts as 0 cards held.
    const int held = group ? group->cards_size() : 0, all = CfgData::CfgCardGroup->Row(groupId).cardNum();
    ShowProgress(*m_Progress.slider, *m_CountText.text, held, all);
    m_CountText.node->SetActive(held < all);
    m_CompleteText.node->SetActive(held >= all);
    m_NewText.node->SetActive(Global::playerData->HasNewCard(groupId));
}

// Changes the looks alone; the member isUnlock, which decides what a press does, is set in
// SetData.
void CardGroupItem::UpdateLockInfo(bool isOpen, int times) {
    constexpr engine::Color half{0.5f, 0.5f, 0.5f, 1}, white{1, 1, 1, 1};
    // Null gives an open row its usual material back, so a row can go from locked to open.
    const auto material = isOpen ? nullptr : Tool::GrayMaterialMaterial();
    m_CardGroupText.text->material = material;
    for (engine::Graphic* picture :
         std::initializer_list<engine::Graphic*>{m_CardBagFrame.image, m_CardBagImg.image, m_CardIcon.rawImage,
                                                 m_CardIconBg.rawImage, m_ImgArrowL.image, m_ImgArrowR.image}) {
        picture->material = material;
        picture->color = isOpen ? white : half;
    }
    m_Progress.node->SetActive(isOpen);
    m_CardGroupText.node->SetActive(isOpen);
    m_DisableNotice.node->SetActive(!isOpen);
    if (times > 0) m_LockText.staticLabel->SetParameter(times);
    if (!isOpen) Tool::LoadImage(*m_CardBagImg.image, "group_ribbon_3");
}

}  // namespace VX
