/*
 * Lists the chapters as cards with their picture, levels and story button. Start turns the chapter
 * table into rows, the last chapter first, and hands them to the list, whose cells take a row in
 * ScrollCellContent and redraw with SetData. A cell may serve one chapter after another, so
 * SetData sets each of its parts anew. Closing broadcasts an event before the popup goes.
 */
#include <algorithm>

#include "core/EventManager.h"
#include "core/Tool.h"
#include "data/CfgData.h"
#include "data/Global.h"
#include "data/GlobalParam.h"
#include "data/events/FightEvents.h"
#include "data/popups/VillagePopups.h"
#include "data/tables/VillageTables.h"
#include "engine/tween/Tween.h"
#include "engine/widgets/RecyclingList.h"
#include "ui/screens/PopupBase.h"
#include "ui/screens/UIManager.h"
#include "ui/texts/StaticLabel.h"
#include "ui/widgets/ExButton.h"

namespace VX {

using engine::Bound, engine::RawImage;

namespace {

// A chapter: its village, its levels and its story. Later ones are covered.
class ChapterItem : public engine::Component, public engine::IListCell {
public:
    using Component::Component;
    // Connected once for the cell, not for each row: the handler reads mChapter at the click and
    // so follows the row shown then.
    void Start() override { m_BtnStory.exButton->onClick += engine::Call<&ChapterItem::OnClickReadStory>(*this); }
    void ScrollCellContent(const engine::Payload& row) override {
        // The cast has to name the very pointer type that the popup's Start stores; with another,
        // std::any_cast throws.
        SetData(*std::any_cast<const CfgCivilizationItem*>(row));
    }

private:
    void SetData(const CfgCivilizationItem& cfg);
    static void FadeIn(RawImage& picture, const std::string& name, bool nativeSize);
    void OnClickReadStory() { UIManager::ShowPopup(PopupConst::SectionStoryPopup, mChapter); }

    Bound<> m_ImgLine{*this, "ImgLine"}, m_DisabledArea{*this, "DisabledArea"}, m_GrayBg{*this, "GrayBg"};
    Bound<ExButton> m_BtnStory{*this, "BtnStory"};
    Bound<engine::Text> m_TxtLv{*this, "TxtLv"}, m_CardText{*this, "CardText"};
    Bound<RawImage> m_CardArtBg{*this, "CardArtBg"}, m_CardArtIcon{*this, "CardArtIcon"};
    Bound<StaticLabel> m_ChapterText{*this, "ChapterText"};
    int mChapter = 0;
};

COMPONENT(ChapterItem);

void ChapterItem::SetData(const CfgCivilizationItem& cfg) {
    mChapter = cfg.id();
    // The player's own chapter is open too: at chapter 3, cards 1 to 3 are open and card 4 is
    // covered.
    const bool isLocked = mChapter > Global::playerData->CivilizationId;
    m_ImgLine.node->SetActive(false);
    m_DisabledArea.node->SetActive(isLocked);
    m_GrayBg.node->SetActive(isLocked);
    m_BtnStory.node->SetActive(!isLocked && cfg.storyIsOn() == 1);
    m_TxtLv.node->SetActive(!isLocked);
    // From the end level of the chapter before to one below its own: end levels 20 and 40 give
    // "Lv20-39".
    m_TxtLv.text->text = fmt::format("Lv{}-{}", CfgData::GetEndLv(mChapter - 1), CfgData::GetEndLv(mChapter) - 1);
    m_CardText.text->text = CfgData::GetText(cfg.civiName());
    m_ChapterText.staticLabel->SetParameter(mChapter);
    FadeIn(*m_CardArtBg.rawImage, cfg.civiIconBg(), false);
    FadeIn(*m_CardArtIcon.rawImage, cfg.civiIcon(), true);
    m_CardArtIcon.node->transform.SetLocalPosition(Tool::Str2Vector3(cfg.iconOffset(), '|'));
}

void ChapterItem::FadeIn(RawImage& picture, const std::string& name, bool nativeSize) {
    // A fade left from the cell's last use would go on changing the alpha, so it ends first. The
    // picture then stays invisible until its image has loaded.
    engine::Tween::Kill(picture);
    picture.SetAlpha(0);
    Tool::LoadImage(picture, name, nativeSize, {picture, [&picture] { engine::Tween::Fade(picture, 1, 0.15); }});
}

}  // namespace

// All chapters, the first at the bottom. It opens at the player's.
class ChapterChoicePopup : public PopupBase {
public:
    using PopupBase::PopupBase;
    void Start() override;

private:
    void DoClose();

    Bound<engine::RecyclingList> m_Scroll{*this, "Scroll"};
    Bound<ExButton> m_CloseBtn{*this, "CloseBtn"};
};

COMPONENT(ChapterChoicePopup);

void ChapterChoicePopup::Start() {
    m_CloseBtn.exButton->onClick += engine::Call<&ChapterChoicePopup::DoClose>(*this);
    const auto chapters = CfgData::CfgCivilization->items();
    // The parameter can hold back chapters that the table has; the table's size keeps a larger
    // parameter from reading past the end.
    const int count = std::min(CfgData::GetParamInt(GlobalParam::Chapters), int(chapters.size()));
    int current = count - 1;
    std::vector<engine::Payload> rows;
    for (int i = count - 1; i >= 0; --i) {
        rows.push_back(&chapters[size_t(i)]);
        if (chapters[size_t(i)].id() == Global::playerData->CivilizationId) current = i;
    }
    m_Scroll.recyclingList->Refill(std::move(rows), current);
}

void ChapterChoicePopup::DoClose() {
    EventManager::Broadcast(EventIds::Event_Update_GateInfo, nullptr);
    ClosePopup();
}

}  // namespace VX
