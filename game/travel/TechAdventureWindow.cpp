/*
 * Runs the page outside a spin: it fills the map and roulette from the player's data, handles the
 * bet and opens the related popups. Awake wires the buttons once, while MoveIn and MoveOut add and
 * remove the listeners needed only while the page is shown. InitUI copies the player's area, zone
 * and lit cell into the members that the other updates read. The bet is checked again whenever the
 * player's info is updated, so that it stays within what can be paid where possible.
 */
#include "game/travel/TechAdventureWindow.h"

#include <algorithm>

#include "core/EventManager.h"
#include "core/Tool.h"
#include "data/CfgData.h"
#include "data/FunctionOpenManager.h"
#include "data/Global.h"
#include "data/events/PlayerEvents.h"
#include "data/events/TravelEvents.h"
#include "data/popups/TravelPopups.h"
#include "data/tables/GlobalTables.h"
#include "engine/program/Log.h"
#include "ui/screens/UIManager.h"

namespace VX {

COMPONENT(TechAdventureWindow);

using engine::Call;

void TechAdventureWindow::Awake() {
    betList = Global::playerData->GetTechAdventureBetList();
    // The nodes are numbered from 1, so Item1 lands at index 0 and Item18 at index 17.
    for (int i = 1; i <= _maxIndex; ++i)
        _magicItems.push_back(
            engine::Part<TechAdventurePreviewItem>(*this, fmt::format("ItemContainer/Item{}", i)).component);
    const auto open = [this](ExButton* button, ScreenName<> popup) {
        button->onClick += {*this, [popup] { UIManager::ShowPopup(popup); }};
    };
    open(m_BtnBox.exButton, PopupConst::TechRewardPopup);
    open(m_BtnTechAdventure.exButton, PopupConst::TechAdventureAreaPopup);
    open(m_BtnTech.exButton, PopupConst::TechPopup);
    // Captures the window and not the id, so a click uses the area of that moment rather than the
    // one at Awake.
    m_BtnEvent.exButton->onClick +=
        {*this, [this] { UIManager::ShowPopup(PopupConst::TechAdventureEventsPopup, areaId); }};
    m_BtnPlay.exButton->onClick += Call<&TechAdventureWindow::OnclickGridStart>(*this);
    m_BtnBet_L.exButton->onClick += Call<&TechAdventureWindow::OnBetLeftClick>(*this);
    m_BtnBet_R.exButton->onClick += Call<&TechAdventureWindow::OnBetRightClick>(*this);
    m_TextBet.exButton->onClick += Call<&TechAdventureWindow::OnBetRightClick>(*this);
    m_ImgTip.exButton->onClick += {*this, [this] { m_ImgHelp.helpBox->Show(CfgData::GetText("lvxing_shuoming")); }};
    // Kept apart from ForEvents, since a reply may arrive after the player has left the page and
    // must still be taken.
    EventManager::Listen(EventIds::Event_TechAdventure_Slot, Call<&TechAdventureWindow::ResStartRoulette>(*this));
}

// What it listens to while the player is here.
template <class Each>
void TechAdventureWindow::ForEvents(Each each) {
    // One list serves both MoveIn and MoveOut, so an event added here is both listened to and
    // unregistered.
    each(EventIds::ForceUpdateInfo, Call<&TechAdventureWindow::UpdateBet>(*this));
    each(EventIds::Event_TechAdventure_ChangeMap, Call<&TechAdventureWindow::InitUI>(*this));
    each(EventIds::PlayerRefreshed, Call<&TechAdventureWindow::OnRefreshed>(*this));
    each(EventIds::Event_Language_Change, Call<&TechAdventureWindow::InitUI>(*this));
    each(EventIds::Event_TechAdventure_ZoneStateChanged, Call<&TechAdventureWindow::ZoneStateChangeCheck>(*this));
    each(EventIds::NetEvent_Req_TechAdventureSlot, Call<&TechAdventureWindow::OnWaitSlotTimeout>(*this));
    each(EventIds::RefreshAdventureTechRed, Call<&TechAdventureWindow::RefreshTechRed>(*this));
}

void TechAdventureWindow::MoveIn() {
    // Also releases the spin routines that wait in IsIn.
    mIsIn = true;
    ForEvents([](auto event, auto handler) { EventManager::Listen(event, handler); });
    RefreshTechRed();
    InitUI();
    m_ImgHelp.node->SetActive(false);
}

void TechAdventureWindow::MoveOut() {
    mIsIn = false;
    ForEvents([](auto event, auto handler) { EventManager::Unregister(event, handler); });
    // The light may still be running when the player leaves, and its sound would otherwise go on
    // over another page.
    m_Plate.loopSound->Stop();
    Global::playerData->TechReward.clear();
}

// What the hints of the main window lead to. Whether to travel is up to the player.
void TechAdventureWindow::Invoke(const std::string& method, const std::string&) {
    if (method == "AiOpenTechUpgrade") UIManager::ShowPopup(PopupConst::TechPopup);
}

void TechAdventureWindow::InitUI() {
    const PlayerData& player = *Global::playerData;
    areaId = player.TechAdventureAreaId;
    // Compared before zoneId is overwritten; afterwards the two would always be equal.
    const bool hasMoved = zoneId != player.TechAdventureZoneId;
    zoneId = player.TechAdventureZoneId;
    lastGridIndex = std::clamp(player.TechAdventureLastGridIndex, 1, _maxIndex);  // 0 before the first spin
    UpdateBet();
    UpdateMap();
    UpdateGrid();
    m_Map->UpdateZoneBox(areaId);
    if (hasMoved) m_Map->UpdateMapPoint(zoneId, false);
}

// A zone without a whole roulette gives way to the first one.
void TechAdventureWindow::UpdateGrid() {
    const PlayerData& player = *Global::playerData;
    auto rows = player.GetRouletteItemList(zoneId);
    // A roulette needs 18 rows, one for each cell. With fewer, both ids change together, so that
    // the title below matches the cells.
    if (rows.size() < _maxIndex) {
        areaId = 10, zoneId = 101;
        rows = player.GetRouletteItemList(zoneId);
    }
    const auto* area = CfgData::CfgTechnologyArea->Get(areaId);
    m_TxtTitle.text->text = area ? CfgData::GetText(area->areaName()) : "";
    for (size_t i = 0; i < std::min(rows.size(), _magicItems.size()); ++i) {
        // Positions count from 1 and the index from 0: a lastGridIndex of 4 lights index 3.
        _magicItems[i]->SetDefaultLight(int(i) == lastGridIndex - 1);
        _magicItems[i]->SetData(*rows[i]);
    }
}

void TechAdventureWindow::RefreshTechRed() {
    const auto ready = Global::playerData->UpPlayerTechRed();
    m_ImgRed.node->SetActive(std::ranges::any_of(ready, [](const auto& kind) { return kind.second > 0; }));
}

void TechAdventureWindow::ZoneStateChangeCheck(const std::vector<int>& zones) {
    const auto isHere = [this](int zone) { return CfgData::CfgTechnologyZone->Row(zone).areaId() == areaId; };
    const auto changed = std::ranges::find_if(zones, isHere);
    // Zones of other areas are ignored, as this map doesn't show them.
    if (changed == zones.end()) return;
    // Kept until the results of a spin have been shown; ShowResult then takes it and opens the
    // popup. If several zones match, the first one counts.
    OpenNextZoneNotice = *changed;
    UpdateMap();
}

// ---- The bet ----

int TechAdventureWindow::GetBet() const {
    // Covers an empty list too, where even index 0 is out of range; the bet is then 1.
    if (betIndex < betList.size()) return betList[betIndex];
    engine::Log::Error("The tech adventure has no bet {}", betIndex);
    return 1;
}

// Each travel card pays for one, diamonds for the rest.
bool TechAdventureWindow::CanPay(int bet) const {
    const PlayerData& player = *Global::playerData;
    // The 64-bit cost makes the products below 64-bit too, so large bets or card counts don't
    // overflow an int.
    const int64_t cost = player.TechAdventureBaseCost;
    // With a cost of 50, 3 cards and 100 diamonds come to 250, enough for a bet of 5 but not of 6.
    return player.Diamond + player.TravelCard * cost >= bet * cost;
}

// Steps down to the highest bet in the list, from the chosen one, that can be paid. The lowest
// stays even if it can't be.
void TechAdventureWindow::UpdateBet() {
    while (betIndex > 0 && !CanPay(GetBet())) --betIndex;
    const PlayerData& player = *Global::playerData;
    // For a bet of 5 with 3 cards and a cost of 50, the cards show 3 and the diamonds 2 * 50 =
    // 100. With 5 cards, no diamonds are needed and their item is hidden.
    const int bet = GetBet(), cost = player.TechAdventureBaseCost, cards = std::min(bet, player.TravelCard);
    m_TextBet.staticLabel->SetParameter(bet);
    m_TextTravalCost.text->text = std::to_string(cards);
    m_TextDiamondCost.text->text = std::to_string((bet - cards) * cost);
    m_TravalItem.node->SetActive(cards * cost > 0);
    const bool costsDiamonds = (bet - cards) * cost > 0;
    m_DiaItem.node->SetActive(costsDiamonds);
    Tool::LoadImage(*m_BtnPlay.image, costsDiamonds ? "btn_green" : "btn_red");
    ShowObstacles();
}

void TechAdventureWindow::ShowObstacles() {
    // True when the lowest bet is chosen and the next one can't be paid, so that raising would
    // only lead back to the lowest.
    const bool isLowest = betIndex == 0, isOnly = isLowest && betList.size() > 1 && !CanPay(betList[1]);
    m_BtnBet_L.exButton->SetObstacle(isLowest ? CfgData::GetText("travel_lowest_bet_text") : "");
    m_BtnBet_R.exButton->SetObstacle(isOnly ? CfgData::GetText("error_code_121") : "");
    const int level = CfgData::CfgFunctionOpen->Row(FunctionType::Tech).openLv();
    m_BtnPlay.exButton->SetObstacle(
        FunctionOpenManager::IsOpen(FunctionType::Tech) ? "" : CfgData::GetText("jiesuo_tips", level));
}

void TechAdventureWindow::OnBetLeftClick() {
    if (betIndex > 0) --betIndex;
    UpdateBet();
}

void TechAdventureWindow::OnBetRightClick() {
    const size_t next = betIndex + 1;
    // Raising goes round: with bets 1, 5 and 10, a click at 10 returns to 1, and so does one at 5
    // if 10 can't be paid.
    betIndex = next < betList.size() && CanPay(betList[next]) ? next : 0;
    UpdateBet();
}

}  // namespace VX
