/*
 * Runs the board's screen from opening to draw. A start button checks the tickets and sends a spin
 * request; the won cells come back with the RefreshRazur event, which starts a routine that moves
 * the light, shows the prizes and redraws the cells. While that routine runs, isPlaying holds back
 * new spins, closing and redraws, so that the cells don't change under the light. A timer keeps
 * the time label going and redraws when the model has another board than the one on show.
 */
#include <algorithm>

#include "core/EventManager.h"
#include "core/GameUtils.h"
#include "data/CfgData.h"
#include "data/Global.h"
#include "data/RazurPrizes.h"
#include "data/events/OfferEvents.h"
#include "data/events/PlayerEvents.h"
#include "data/popups/CommonPopups.h"
#include "data/popups/OfferPopups.h"
#include "data/tables/CardTables.h"
#include "game/shop/offers/PrizeCell.h"
#include "game/shop/store/Purchase.h"
#include "net/NetProxy.h"
#include "net/SyncAtEnd.h"
#include "ui/boxes/HelpBox.h"
#include "ui/boxes/ToastManager.h"
#include "ui/screens/UIManager.h"
#include "ui/texts/StaticLabel.h"

namespace VX {

using engine::Bound, engine::Call;

namespace {

class RazurItem : public PrizeCell {
public:
    using PrizeCell::PrizeCell;
    void SetData(const pb::RazurAward& grid) { ShowPrize(grid.item(), grid.state() != 0); }
};

COMPONENT(RazurItem);

// The board as the player's model has it, which a spin can replace.
auto& Board() { return Global::playerData->MyRazur; }

}  // namespace

// A board of prizes, each of which can be won once. A ticket wins one, and a new board comes when all are gone.
class RazurPopup : public engine::Component {
public:
    using Component::Component;
    void Start() override;

private:
    // The layout names its cells Item1 to Item7. Awards past the seventh get no cell.
    static constexpr int maxIndex = 7;

    void SetData();
    // Nothing is lost by skipping this during a draw, as ShowResult calls SetData itself.
    void OnRefreshed() {
        if (!isPlaying) SetData();
    }
    void RefreshRazurCard();
    engine::Routine TimeChange();
    void DoShowHelp() { m_HelpBox.helpBox->Show(CfgData::GetText("razur_bangzhu")); }
    void DoBuyTicket() { UIManager::ShowPopup(PopupConst::RazurCardBuyPopup); }
    void DoOnClose();
    void DoStart1() { StartRazur(1); }
    void DoStart5() { StartRazur(5); }
    void StartRazur(int num);
    void PlayRazur(const List<pb::RazurAward>& won);
    engine::Routine ShowResult(List<pb::RazurAward> won);

    Bound<StaticLabel> m_TextStart5{*this, "BtnStart0/Text"}, m_TextStart1{*this, "BtnStart1/Text"},
        m_TextTime{*this, "TextTime"};
    Bound<ExButton> m_BtnStart0{*this, "BtnStart0"}, m_BtnStart1{*this, "BtnStart1"}, m_BtnHelp{*this, "BtnHelp"},
        m_BtnTicket{*this, "BtnTicket"}, m_BtnClose{*this, "BtnClose"};
    Bound<engine::Text> m_TextTicket{*this, "TextTicket"};
    Bound<HelpBox> m_HelpBox{*this, "HelpBox"};
    std::vector<RazurItem*> list;
    std::vector<PrizeCell*> ids;  // the cells that the light passes: those unclaimed when the screen opened
    Record<pb::Razur> mShown;
    // Set when a reply is taken, not when a spin is requested, so a second request can go out
    // before the first reply.
    bool isPlaying = false;
};

COMPONENT(RazurPopup);

void RazurPopup::Start() {
    for (int i = 1; i <= maxIndex; ++i)
        list.push_back(engine::Part<RazurItem>(*this, fmt::format("ItemContainer/Item{}", i)).component);
    // Awards and cells go by the same index, and state 0 means not won yet.
    const auto awards = LIST(Board(), awards);
    for (int i = 0; i < std::min(awards.Size(), maxIndex); ++i)
        if (awards[i]->state() == 0) ids.push_back(list[size_t(i)]);
    m_BtnHelp.exButton->onClick += Call<&RazurPopup::DoShowHelp>(*this);
    m_BtnClose.exButton->onClick += Call<&RazurPopup::DoOnClose>(*this);
    m_BtnTicket.exButton->onClick += Call<&RazurPopup::DoBuyTicket>(*this);
    // BtnStart0 draws five and BtnStart1 draws one: the digit in the name is no count.
    m_BtnStart0.exButton->onClick += Call<&RazurPopup::DoStart5>(*this);
    m_BtnStart1.exButton->onClick += Call<&RazurPopup::DoStart1>(*this);
    EventManager::Listen(EventIds::RefreshRazur, Call<&RazurPopup::PlayRazur>(*this));
    EventManager::Listen(EventIds::RefreshRazurCardNum, Call<&RazurPopup::RefreshRazurCard>(*this));
    EventManager::Listen(EventIds::RefreshRazurRed, Call<&RazurPopup::RefreshRazurCard>(*this));
    EventManager::Listen(EventIds::PlayerRefreshed, Call<&RazurPopup::OnRefreshed>(*this));
    m_TextStart5.staticLabel->SetParameter(5);
    m_TextStart1.staticLabel->SetParameter(1);
    StartRoutine(TimeChange());
    SetData();
    // Opening the screen uses up the red mark. The broadcast makes ShopBoxItem hide it, and also
    // runs this screen's own RefreshRazurCard.
    Global::playerData->RazurReaBool = false;
    EventManager::Broadcast(EventIds::RefreshRazurRed);
}

void RazurPopup::SetData() {
    RefreshRazurCard();
    mShown = Board();
    const auto awards = LIST(mShown, awards);
    for (int i = 0; i < std::min(awards.Size(), maxIndex); ++i) {
        list[size_t(i)]->node.SetAsLastSibling();  // the light has lifted some of them
        list[size_t(i)]->SetData(*awards[i]);
    }
}

void RazurPopup::RefreshRazurCard() {
    const auto tickets = Global::playerData->RazurCard;
    m_TextTicket.text->text = std::to_string(tickets);
    // No board counts as no time left, which blocks all three buttons.
    const std::string over = OverText(Board() ? Board()->lefttime() : 0);
    for (ExButton* button : {m_BtnStart0.exButton, m_BtnStart1.exButton, m_BtnTicket.exButton})
        button->SetObstacle(over);
    if (!over.empty()) return UIManager::ClosePopup(PopupConst::RazurCardBuyPopup);
    // With 3 tickets the button for five turns gray and the one for a single draw doesn't.
    m_BtnStart0.exButton->SetGray(tickets < 5);
    m_BtnStart1.exButton->SetGray(tickets < 1);
}

engine::Routine RazurPopup::TimeChange() {
    // The wait is in the loop's header, so the continue below still waits a second. During a draw
    // the label counts on and the rest is put off.
    for (SyncAtEnd next;; co_await engine::Seconds(1)) {
        const int64_t leftMs = Board() ? Board()->lefttime() : 0;
        m_TextTime.staticLabel->SetParameter(GameUtils::GetTimerString(leftMs, true));
        if (isPlaying) continue;
        next.Watch(leftMs);
        if (mShown != Board()) SetData();
    }
}

void RazurPopup::DoOnClose() {
    if (!isPlaying) UIManager::ClosePopup(PopupConst::RazurPopup);
}

void RazurPopup::StartRazur(int num) {
    if (isPlaying) return;
    // With 3 tickets and num 5, the toast names the 5, the ticket popup opens and no request is
    // sent.
    if (Global::playerData->RazurCard < num) {
        ToastManager::ShowToast(CfgData::GetText("razur_few_text", num));
        return DoBuyTicket();
    }
    NetProxy::ReqRazurSpin(num);
}

void RazurPopup::PlayRazur(const List<pb::RazurAward>& won) {
    if (won.Empty()) return;
    RefreshRazurCard();
    // The light can't play two draws at once, so these prizes are shown straight away.
    if (isPlaying)  // the reply to an earlier draw came late
        return UIManager::ShowPopup(PopupConst::CommonRewardPopup, RazurPrizes(won));
    isPlaying = true;
    StartRoutine(ShowResult(won));
}

// The list is taken by value because the routine runs on after PlayRazur has returned.
engine::Routine RazurPopup::ShowResult(List<pb::RazurAward> won) {
    for (RazurItem* cell : list) cell->PlayStartIndex();
    // The light stops for the first prize, even when five were drawn. Place 3 is list[2]; a place
    // outside 1 to 7 gives no cell to stop at.
    const int place = CfgData::CfgRazurAward->Row(won[0]->id()).grid();  // from 1 on
    co_await PlayDraw(*this, {ids, list.size(), {18, 12, 6}},
                      place >= 1 && place <= maxIndex ? list[size_t(place - 1)] : nullptr, RazurPrizes(won));
    for (RazurItem* cell : list) cell->PlayStartIndex();
    // The old board is drawn with its new wins before a next one takes its place.
    SetData();
    EventManager::Broadcast(EventIds::ForceUpdateInfo);
    if (auto& next = Global::playerData->NewRazur) {
        // The exchange empties NewRazur, so that the same board isn't brought in again after a
        // later draw. For the half second that follows, isPlaying keeps the timer from drawing it
        // early.
        Board() = std::exchange(next, nullptr);
        co_await engine::Seconds(0.5);
        ToastManager::ShowToastWithTextKey("razur_tishi");
        SetData();
    }
    isPlaying = false;
}

}  // namespace VX
