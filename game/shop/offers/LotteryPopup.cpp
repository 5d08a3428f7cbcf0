/*
 * Runs the lotto board from the press on the start button to the shown prize. StartLottery only
 * checks and sends the request; the result comes back as the event Lottery_Result, and
 * PlayLotteryEffect then plays the draw. Counts and cells are drawn from the board in the player
 * data. While isPlaying is set, refreshes change the counts but not the cells, a second draw can't
 * be started and the close button does nothing; the cells are brought up to date when the effect
 * ends.
 */
#include "core/EventManager.h"
#include "core/GameUtils.h"
#include "data/CfgData.h"
#include "data/Global.h"
#include "data/events/OfferEvents.h"
#include "data/events/PlayerEvents.h"
#include "data/popups/CommonPopups.h"
#include "data/popups/OfferPopups.h"
#include "game/shop/offers/PrizeCell.h"
#include "net/NetProxy.h"
#include "net/SyncAtEnd.h"
#include "ui/boxes/HelpBox.h"
#include "ui/boxes/ToastManager.h"
#include "ui/screens/MaskManager.h"
#include "ui/screens/PopupBase.h"
#include "ui/screens/UIManager.h"
#include "ui/texts/StaticLabel.h"
#include "ui/widgets/ExButton.h"

namespace VX {

using engine::Bound, engine::Call, engine::Routine;

namespace {

class LotteryItem : public PrizeCell {
public:
    using PrizeCell::PrizeCell;
    void SetData(const pb::ShopLottoGrid& grid) {
        // The cell shows only the first award; a grid without awards keeps what the cell showed
        // before.
        if (grid.awards_size()) ShowPrize(grid.awards(0), grid.state() != 0);
    }
};

COMPONENT(LotteryItem);

}  // namespace

// The lotto board. Each draw costs a ticket; a light hops over the cells that are still closed and stops at the one
// that the server has drawn.
class LotteryPopup : public PopupBase {
public:
    using PopupBase::PopupBase;
    void Start() override;

private:
    using Reply = Record<pb::STC_SHOP_LOTTO_USE_TICKET_MSG>;

    void MakeCells();
    void ShowCells();
    void ShowCounts();
    void OnRefreshed();
    void OnBoard();
    Routine UpdateCountTime();
    void StartLottery();
    void OnLotteryShowResult(const Reply& reply);
    Routine PlayLotteryEffect(Reply reply);
    std::vector<PrizeCell*> ClosedCells() const;
    void OnHelpClick() { m_HelpBox.helpBox->Show(CfgData::GetText("letou_shuoming")); }
    // The default instance has 0 in its number fields, so callers see no tickets, no draws and no
    // time left, and need no null check.
    static const pb::ShopLotto& Board() {  // an empty one once the player has none any more
        const auto& board = Global::playerData->ShopLotto;
        return board ? *board : pb::ShopLotto::default_instance();
    }

    Bound<> m_Container{*this, "Container"};
    Bound<ExButton> m_BtnTicket{*this, "BtnTicket"}, m_BtnStart{*this, "BtnStart"}, m_BtnHelp{*this, "BtnHelp"},
        m_BtnClose{*this, "BtnClose"};
    Bound<engine::Text> m_TextTicket{*this, "TextTicket"};
    Bound<StaticLabel> m_TextTime{*this, "TextTime"};
    Bound<HelpBox> m_HelpBox{*this, "HelpBox"};
    std::vector<LotteryItem*> _magicItems;  // in the order of the board
    bool isPlaying = false;                 // until the prize was shown: it can't be closed before
};

COMPONENT(LotteryPopup);

void LotteryPopup::Start() {
    if (!Global::playerData->ShopLotto) return ClosePopup();
    MakeCells();
    ShowCells();
    ShowCounts();
    StartRoutine(UpdateCountTime());
    m_BtnHelp.exButton->onClick += Call<&LotteryPopup::OnHelpClick>(*this);
    m_BtnTicket.exButton->onClick += {*this, [] { UIManager::ShowPopup(PopupConst::LotteryTicketBuyPopup); }};
    m_BtnStart.exButton->onClick += Call<&LotteryPopup::StartLottery>(*this);
    m_BtnClose.exButton->onClick += {*this, [this] {
                                         if (!isPlaying) ClosePopup();
                                     }};
    EventManager::Listen(EventIds::Lottery_Result, Call<&LotteryPopup::OnLotteryShowResult>(*this));
    EventManager::Listen(EventIds::Lottery_Ticket_Update, Call<&LotteryPopup::OnBoard>(*this));
    EventManager::Listen(EventIds::PlayerRefreshed, Call<&LotteryPopup::OnRefreshed>(*this));
}

void LotteryPopup::OnRefreshed() {
    ShowCounts();
    // ShowCells would put out the hopping light and reorder the cells in the middle of a draw.
    if (!isPlaying) ShowCells();
}

// It may come before the reply to a draw, which shows what was drawn.
void LotteryPopup::OnBoard() { MaskManager::IsWaiting() ? ShowCounts() : OnRefreshed(); }

void LotteryPopup::ShowCounts() {
    m_BtnStart.exButton->SetGray(Board().cantickettimes() < 1);
    m_TextTicket.text->text = fmt::format("x{}", Board().ticket());
}

void LotteryPopup::MakeCells() {
    // The nodes count from 1 and the vector from 0, so Item1 becomes _magicItems[0]. The first
    // missing node ends the search, which keeps the two in step.
    for (int i = 1; i <= Board().grids_size(); ++i) {
        engine::Node* cell = m_Container.node->Find(fmt::format("ItemContainer/Item{}", i));
        if (!cell) break;
        cell->SetActive(true);
        _magicItems.push_back(cell->Get<LotteryItem>());
    }
}

void LotteryPopup::ShowCells() {
    const auto grids = LIST(Global::playerData->ShopLotto, grids);
    // The board may have more grids than nodes were found, or fewer after a refresh, so both ends
    // are checked.
    for (int i = 0; i < int(_magicItems.size()) && i < grids.Size(); ++i) {
        LotteryItem& cell = *_magicItems[size_t(i)];
        // Done for each cell in turn, this restores the order of the board.
        cell.node.SetAsLastSibling();  // the light has lifted some of them
        cell.PlayStartIndex();
        cell.SetData(*grids[i]);
    }
}

Routine LotteryPopup::UpdateCountTime() {
    // The watcher is declared in the loop's head, so that it lives across the ticks.
    for (SyncAtEnd draws;; co_await engine::Seconds(1)) {
        m_TextTime.staticLabel->SetParameter(GameUtils::GetTimerString(Board().cdtime(), true));
        m_TextTime.node->SetActive(Board().cdtime() > 0);
        if (!isPlaying) draws.Watch(Board().cdtime(), &NetProxy::ReqFreshLottery);
    }
}

void LotteryPopup::StartLottery() {
    if (isPlaying) return;
    // The draws left are checked before the tickets, so nobody is offered tickets that couldn't be
    // used now.
    if (Board().cantickettimes() < 1) return ToastManager::ShowToastWithTextKey("letou_tips");
    if (Board().ticket() < 1) return UIManager::ShowPopup(PopupConst::LotteryTicketBuyPopup);
    NetProxy::ReqStartLottery();
}

void LotteryPopup::OnLotteryShowResult(const Reply& reply) {
    ShowCounts();
    if (isPlaying)  // the reply to an earlier draw came late
        return UIManager::ShowPopup(PopupConst::CommonRewardPopup, LIST(RECORD(reply, grid), awards));
    StartRoutine(PlayLotteryEffect(reply));
}

// The reply is taken by value, because the routine goes on after the handler that got the
// reference has returned.
Routine LotteryPopup::PlayLotteryEffect(Reply reply) {
    isPlaying = true;
    for (auto* cell : _magicItems) cell->PlayStartIndex();
    // An id of 203 gives 3 and so _magicItems[2]; 200 gives 0, which matches no cell, and the draw
    // then ends without a flash but still shows the prizes.
    const int won = reply->grid().id() % 100;  // counts from 1
    co_await PlayDraw(*this, {ClosedCells(), _magicItems.size(), {10, 7, 4}},
                      won >= 1 && won <= int(_magicItems.size()) ? _magicItems[size_t(won - 1)] : nullptr,
                      LIST(RECORD(reply, grid), awards));
    // PlayDraw ends only once the reward popup is closed, so the board can't be closed underneath
    // it.
    isPlaying = false;
    ShowCells();
    EventManager::Broadcast(EventIds::ForceUpdateInfo);
}

std::vector<PrizeCell*> LotteryPopup::ClosedCells() const {
    std::vector<PrizeCell*> closed;
    const auto grids = LIST(Global::playerData->ShopLotto, grids);
    for (int i = 0; i < int(_magicItems.size()) && i < grids.Size(); ++i)
        if (grids[i]->state() == 0) closed.push_back(_magicItems[size_t(i)]);
    return closed;
}

}  // namespace VX
