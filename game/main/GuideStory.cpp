/*
 * Holds the new-player guide as a table of sequences, together with the conditions that start them
 * and the actions that follow a press. GuideStory hands the table out; the conditions read the
 * player's data afresh at each call, so the table itself stays constant. ExplainWin stands beside
 * it: it handles the first wins of the slot machine, which have no rows in the table, and passes
 * their steps to the player's data. The two meet where a sequence waits for one of those steps, as
 * the quests do for Attack1.
 */
#include "game/main/GuideStory.h"

#include <algorithm>

#include "core/EventManager.h"
#include "data/CfgData.h"
#include "data/FunctionOpenManager.h"
#include "data/Global.h"
#include "data/GlobalParam.h"
#include "data/Mines.h"
#include "data/events/MainEvents.h"
#include "data/popups/MinePopups.h"
#include "data/popups/VillagePopups.h"
#include "data/tables/GlobalTables.h"
#include "game/main/GameAssistantUtils.h"
#include "game/pets/PetItem.h"
#include "ui/screens/UIManager.h"

namespace VX {
namespace {

// Seconds, for the pause of a step: how long its node can already be reached before the step
// comes, so that the player first sees what has just happened.
constexpr double kToSeeWin = 1.2, kToSeeFind = 3, kToSeeBuildings = 3.2, kToTakeGift = 4;

// These four serve as the then of a step, which is a plain function pointer: they take no
// arguments and can't carry any state of their own.
void CloseShop() { UIManager::ClosePopup(PopupConst::BuildingShopPopup); }
void CloseUpgrades() { UIManager::ClosePopup(PopupConst::GoldHoleLvUpPopup); }
void CloseExchange() { UIManager::ClosePopup(PopupConst::GoldHoleExchangePopup); }
void GoToSlots() { EventManager::Broadcast(EventIds::Event_SkipToAnywhere, {MainWindowType::SlotMachine}); }

const PlayerData& Player() { return *Global::playerData; }
bool IsLevel(int level) { return Player().Level == level; }

// Counts the daily group alone; a red dot on other quests doesn't start the sequence.
bool CanCollectQuest() {
    return QuestData::GetRedDotNum(Global::questData->GetQuestGroup(int(QuestModuleType::Daily))) > 0;
}
// Having exactly the price is enough: at a cost of 500, 500 coins pass and 499 don't.
bool CanRaiseMine() { return Player().Coin >= OwnMine(GoldHoleType::Gold).costcoin(); }
bool CanExchange() { return Player().GetWaterChangeNum() > 0; }
// The condition of the last exchange step, and the exact opposite of the one that began its
// sequence: the way out is pointed at when nothing is left to exchange.
bool HasExchanged() { return !CanExchange(); }
// Equality, not a minimum: with an opening level of 4, a player at level 5 no longer qualifies.
bool IsTowerNew() { return IsLevel(CfgData::CfgFunctionOpen->Row(FunctionType::ChallengeTower).openLv()); }
bool IsBetNew() { return IsLevel(CfgData::GetParamInt(GlobalParam::BetLevel)); }
// A minimum here, so it stays true at higher levels until an account is bound.
bool CanBind() { return Player().Level >= GuideConst::BindFBLv && !Global::platformData->IsBinding; }
// Looks at the first pet of the list and no other, and tests it for null before reading lock().
// Level 21 is the first to pass, and a pet already selected rules it out.
bool CanHatch() {
    const auto first = LIST(Player().playerPet, pets)[0];
    return first && first->lock() == 1 && !Player().GetSelectedPet() && Player().Level > 20;
}

}  // namespace

// The table is built at the first call and the same object is returned ever after, so references
// to its steps stay valid.
const std::vector<GuideSequence>& GuideStory() {
    using enum GuideStep::Kind;
    using G = GuideConst;
    // The fields have to keep the order of their declaration, as designated initializers demand;
    // those left out keep their defaults. A node is a string_view, which copies no text, so it
    // must come from a literal or something else that lives as long as the program.
    static const std::vector<GuideSequence> story{
        // The first two spins
        {.steps = {{G::Slot1, Press, "MysteryMachineWindow/SlotButtonBox"}}},
        {.after = G::Slot1, .steps = {{G::Slot2, Press, "MysteryMachineWindow/SlotButtonBox", {.pause = kToSeeWin}}}},

        // The first attack, and then the quests, once they have something for the player
        {.steps = {{G::Attack2, Press, "AttackPopup/BtnAttack3"},
                   {G::Attack3, Read, "AttackResultPopup/GuideAttr"},
                   {G::Attack4, Read, "AttackResultPopup/GuideCup"}}},
        {.after = G::Attack1,
         .when = CanCollectQuest,
         .known = true,
         .steps = {{G::Task2, Press, "MysteryMachineWindow/BtnQuest"}, {G::Task4, Press, "QuestPopup/BtnCollect"}}},

        // The first raid: three holes
        {.steps = {{G::Steal1, Press, "StealPopup/StealTarget1", {.pause = 1}},
                   {G::Steal2, Press, "StealPopup/StealTarget2", {.pause = kToSeeFind}},
                   {G::Steal3, Press, "StealPopup/StealTarget3", {.pause = kToSeeFind}}}},

        // The first lucky event, where any gift will do
        {.steps = {{G::RandomEvent1, Press, "RandomEventPopup/Content"}}},

        // The first buildings, once the player can pay for all of them, and back
        {.after = G::Slot2,
         .when = GameAssistantUtils::IsCanAutoLvUp,
         .steps = {{G::Home1, Go, "HomeWindow", {.pause = kToSeeWin}},
                   {G::Home2, Press, "HomeWindow/BtnLevelUp"},
                   {G::Home2_1, Read, "BuildingShopPopup/Content"},
                   {G::Home3, Press, "BuildingShopPopup/BtnAutoBuy", {.then = CloseShop}}}},
        {.after = G::Home0, .steps = {{G::BackSpin, Go, "MysteryMachineWindow", {.pause = kToSeeBuildings}}}},

        // In the mines: the first upgrade, then the first exchange, once there is something for it
        {.after = G::Home0,
         .when = CanRaiseMine,
         .steps = {{G::OneGoldHole4, Press, "GoldHolePopup/BtnUpgrade"},
                   {G::OneGoldHole5, Read, "GoldHoleLvUpPopup/GoldHoleLvUpItem"},
                   {G::OneGoldHole6, Press, "GoldHoleLvUpPopup/BtnBuy", {.then = CloseUpgrades}}}},
        {.after = G::OneGoldHole2,
         .when = CanExchange,
         .steps = {{G::OneGoldHoleExc8, Press, "GoldHolePopup/BtnChange"},
                   {G::OneGoldHoleExc9, Read, "GoldHoleExchangePopup/Content"},
                   {G::OneGoldHoleExc11, Press, "GoldHoleExchangePopup/HolyWater/BtnBuy", {.then = CloseExchange}},
                   {G::OneGoldHoleExc12,
                    Press,
                    "GoldHolePopup/CloseBtn",
                    {.pause = kToTakeGift, .when = HasExchanged, .then = GoToSlots}}}},
        {.after = G::OneGoldHoleExc8, .steps = {{G::OneGoldHoleExc13, Read, "MysteryMachineWindow/ExchangeBtn"}}},

        // What a new level of the village opens: the tower, higher bets, and an account to keep it all
        {.when = IsTowerNew,
         .onUpgrade = true,
         .known = true,
         .steps = {{G::ChallengeTower0, Read, "HomeWindow/BtnChallengeTower"},
                   {G::ChallengeTower1, Press, "HomeWindow/BtnChallengeTower"},
                   {G::ChallengeTower2, Read, "ChallengeTowerPopup/Floor1/BtnBoxClose"},
                   {G::ChallengeTower3, Read, "ChallengeTowerPopup/Floor1/Power"},
                   {G::ChallengeTower4, Press, "ChallengeTowerPopup/Floor1/BtnChallenge"},
                   {G::ChallengeTower5, Press, "ChallengeTowerAttackPopup/BtnAttack1"}}},
        {.when = IsBetNew,
         .atEveryLevel = true,
         .onUpgrade = true,
         .steps = {{G::Bet1, Read, "MainWindow/BtnSlotMachine"},
                   {G::Bet2, Go, "MysteryMachineWindow"},
                   {G::Bet3, Read, "MysteryMachineWindow/BetButton"},
                   {G::Bet4, Press, "MysteryMachineWindow/BetButton"}}},
        {.when = CanBind,
         .atEveryLevel = true,
         .onUpgrade = true,
         .steps = {{G::BindingAccout1, Press, "MainWindow/Menu"},
                   {G::BindingAccout2, Press, "ExtendMenuPopup/BtnSetting", {.pause = 0.4}},
                   {G::BindingAccout3, Read, "SettingPopup/BtnBindingAccount"}}},

        // The first pet, in the second chapter
        {.when = CanHatch,
         .atEveryLevel = true,
         .steps = {{G::Pet1, Read, "MainWindow/BtnSlotMachine"},
                   {G::Pet2, Go, "MysteryMachineWindow"},
                   {G::Pet3, Press, "MysteryMachineWindow/ImgSprite"},
                   {G::Pet4, Press, "PetsPopup/PetItem"},
                   {G::Pet5, Read, "PetsPopup/AttrGuide", {.pause = PetItem::kHatchTime}},
                   {G::Pet7, Read, "PetsPopup/BtnExp"},
                   {G::Pet8, Read, "PetsPopup/BtnFreeFood"}}},
    };
    return story;
}

// The answer is what AddGuide returns. A win that is no longer new, or of a kind without a row
// here, is refused before that is called.
bool ExplainWin(int awardType, engine::Node& reels) {
    // One row for each kind of award; the search stops at the first match, so a second row for the
    // same award would not be reached.
    static constexpr struct {
        int award, step;
    } kFirstWins[] = {
        {pb::SPIN_AWARD_COIN, GuideConst::Slot1_2},       {pb::SPIN_AWARD_ATTACK, GuideConst::Attack1},
        {pb::SPIN_AWARD_STEAL, GuideConst::Steal0},       {pb::SPIN_AWARD_EVENT, GuideConst::RandomEvent0},
        {pb::SPIN_AWARD_MINE, GuideConst::FirstGoldHole}, {pb::SPIN_AWARD_SHIELD, GuideConst::FirstShield},
    };
    PlayerData& player = *Global::playerData;
    // With three guided spins, a SpinCounter up to 3 counts as new and 4 doesn't.
    const bool isNew = int(CfgData::GetParamInts(GlobalParam::GuidedSpins).size()) >= player.SpinCounter;
    const auto* win = std::ranges::find(kFirstWins, awardType, [](const auto& each) { return each.award; });
    // Has to come before win is read, since end points past the last row.
    if (!isNew || win == std::end(kFirstWins)) return false;
    if (win->step == GuideConst::Slot1_2 && player.CheckGuideOver(win->step)) return false;  // coins only once
    return player.AddGuide(reels, win->step);
}

}  // namespace VX
