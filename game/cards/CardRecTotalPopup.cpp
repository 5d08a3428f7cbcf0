/*
 * Lists the recycling boxes with their state: locked by level, resting, or ready to be filled. The
 * popup rebuilds the whole list from the player's data at the start and whenever one of two events
 * comes. A box opens CardRecyclePopup with its record, or has the popup show its rewards beside
 * its picture. While it rests, its routine shows the time left and at the end sends the event that
 * rebuilds the list.
 */
#include "core/EventManager.h"
#include "core/GameUtils.h"
#include "core/ResNameFix.h"
#include "core/Tool.h"
#include "data/CfgData.h"
#include "data/Global.h"
#include "data/events/CardEvents.h"
#include "data/events/PlayerEvents.h"
#include "data/popups/CardPopups.h"
#include "data/tables/CardTables.h"
#include "ui/lists/AddCell.h"
#include "ui/rewards/RewardPreview.h"
#include "ui/screens/PopupBase.h"
#include "ui/screens/UIManager.h"
#include "ui/texts/StaticLabel.h"
#include "ui/widgets/ExButton.h"

namespace VX {

using engine::Bound, engine::Call, engine::Text;

namespace {

// A box that takes spare cards. After it was used it rests for a while.
class CardRecTotalItem : public engine::Component {
public:
    using Component::Component;
    // Set by the popup after SetData, which is early enough, as only a press calls it.
    engine::Callback<CardRecTotalItem&> Action;  // wants to know what is in it

    void SetData(const Record<pb::CardRecycle>& item);
    const Record<pb::CardRecycle>& Box() const { return curCardRecycle; }
    engine::Vector3 PicturePosition() const { return m_ImgBox.node->transform.Position(); }

private:
    engine::Routine TimeChange();
    void DoSure() { UIManager::ShowPopup(PopupConst::CardRecyclePopup, curCardRecycle); }
    void ShowTip() { Action(*this); }

    Bound<engine::Image, ExButton> m_ImgBox{*this, "ImgBox"};
    Bound<ExButton> m_BtnSure{*this, "BtnSure"};
    Bound<> m_ImageLock{*this, "ImageLock"}, m_BtnTime{*this, "BtnTime"};
    Bound<Text> m_TxtTime{*this, "TxtTime"}, m_TxtNum{*this, "TxtNum"};
    Bound<StaticLabel> m_TxtLv{*this, "TxtLv"};
    Record<pb::CardRecycle> curCardRecycle;
};

COMPONENT(CardRecTotalItem);

// Meant for one call on a fresh cell: it adds handlers and starts a routine without taking back
// earlier ones.
void CardRecTotalItem::SetData(const Record<pb::CardRecycle>& item) {
    curCardRecycle = item;
    const CfgCardRecycleItem& cfg = CfgData::CfgCardRecycle->Row(item->id());
    const bool isLocked = Global::playerData->Level < cfg.level(), rests = item->cdtime() > 0;
    m_ImageLock.node->SetActive(isLocked);
    // Locked and resting are independent: a box that is both shows the lock and the time, but not
    // this button.
    m_BtnSure.node->SetActive(!isLocked && !rests);
    const bool hasSpare = Global::playerData->GetAllCardsNumMoreOneStar() > 0;
    // Without spare cards the button stays in view and gets the reason as its obstacle.
    m_BtnSure.exButton->SetObstacle(hasSpare ? "" : CfgData::GetText("recycle_no_spare_text"));
    m_BtnTime.node->SetActive(rests);
    m_TxtNum.text->text = std::to_string(item->maxstar());
    m_TxtLv.staticLabel->SetParameter(cfg.level());
    Tool::LoadImage(*m_ImgBox.image, ResNameFix::GetBoxIcon(cfg.boxIcon()));
    m_BtnSure.exButton->onClick += Call<&CardRecTotalItem::DoSure>(*this);
    m_ImgBox.exButton->onClick += Call<&CardRecTotalItem::ShowTip>(*this);
    StartRoutine(TimeChange());
}

engine::Routine CardRecTotalItem::TimeChange() {
    // A box that doesn't rest must leave without the event below. Otherwise each rebuild would
    // start routines that ask for the next rebuild, without end.
    if (curCardRecycle->cdtime() < 1) co_return;
    // The loop reads cdtime anew each second but doesn't lower it; the countdown has to happen in
    // the record itself.
    for (; curCardRecycle->cdtime() > 0; co_await engine::Seconds(1))
        m_TxtTime.text->text = GameUtils::GetTimerString(curCardRecycle->cdtime(), true);
    // The popup answers by clearing its list, this cell included, so nothing may follow that uses
    // the cell.
    EventManager::Broadcast(EventIds::CardsGroupInfoUpdate);  // it can be filled again
}

}  // namespace

// The boxes for spare cards.
class CardRecTotalPopup : public PopupBase {
public:
    using PopupBase::PopupBase;
    void Start() override;

private:
    void SetData();
    void ShowTip(CardRecTotalItem& item) {
        m_RewardPreviewNode.rewardPreview->Show(LIST(item.Box(), awards), item.PicturePosition());
    }

    CloseButton m_CloseBtn{*this, "CloseBtn"};
    Bound<> m_Content{*this, "Content"}, mCardRecTotalItem{*this, "CardRecTotalItem"};
    Bound<StaticLabel> m_TxtStar{*this, "TxtStar"};
    Bound<RewardPreview> m_RewardPreviewNode{*this, "RewardPreviewNode"};
};

COMPONENT(CardRecTotalPopup);

// Listens for both events because either may change what a box shows: its rest, the player's level
// or the spare cards.
void CardRecTotalPopup::Start() {
    EventManager::Listen(EventIds::CardsGroupInfoUpdate, Call<&CardRecTotalPopup::SetData>(*this));
    EventManager::Listen(EventIds::PlayerRefreshed, Call<&CardRecTotalPopup::SetData>(*this));
    SetData();
}

void CardRecTotalPopup::SetData() {
    // Old cells go first, or each event would add the boxes once more.
    m_Content.node->DestroyChildren();
    for (const auto& box : Global::playerData->CardRecycles) {
        auto& item = AddCell<CardRecTotalItem>(*mCardRecTotalItem.node, *m_Content.node);
        item.SetData(box);
        item.Action = Call<&CardRecTotalPopup::ShowTip>(*this);
    }
    m_TxtStar.staticLabel->SetParameter(Global::playerData->GetAllCardsNumMoreOneStar());
}

}  // namespace VX
