/*
 * Shows the result of a tower fight on top of FightRewardsPopup: who won, both fighters, the
 * awards and the picture of the floor's boss. SetParameter writes the two names into the server's
 * message, so it has to run before Start passes the fighters on. Closing it also ends the attack
 * screen and broadcasts a call for fresh info.
 */
#include "core/EventManager.h"
#include "core/Tool.h"
#include "data/CfgData.h"
#include "data/Global.h"
#include "data/events/PlayerEvents.h"
#include "data/popups/TowerPopups.h"
#include "data/tables/VillageTables.h"
#include "game/village/FightRewardsPopup.h"
#include "ui/screens/UIManager.h"

namespace VX {

// How the fight for a floor of the challenge tower went.
class ChallengeTowerAttackResultPopup : public FightRewardsPopup {
public:
    using FightRewardsPopup::FightRewardsPopup;
    void SetParameter(const engine::Payload& parameter) override;
    void Start() override;

private:
    void OnCloseClick() override;

    Record<pb::STC_PATA_CHALLENGE_MSG> data;
};

COMPONENT(ChallengeTowerAttackResultPopup);

// Both names are the client's own: the guard's is a text.
void ChallengeTowerAttackResultPopup::SetParameter(const engine::Payload& parameter) {
    data = ParameterOf(PopupConst::ChallengeTowerAttackResultPopup, parameter);
    data->mutable_attacker()->set_playername(Global::playerData->PlayerName);
    data->mutable_defender()->set_playername(CfgData::GetText("tips_boss"));
}

void ChallengeTowerAttackResultPopup::Start() {
    constexpr int kWon = 1;
    FightRewardsPopup::Start();
    ShowFight(data->fightresult() == kWon, RECORD(data, attacker), RECORD(data, defender));
    for (const auto& award : LIST(data, awards)) AddReward(award);
    // A floor that the table doesn't have gives null here, and the enemy's icon then stays as
    // ShowFight left it.
    if (const auto* floor = CfgData::CfgPata->Get(data->patalayer().id()))
        Tool::LoadImage(m_EnemyInfo.fighterPanel->Icon(), floor->bossIcon());
}

void ChallengeTowerAttackResultPopup::OnCloseClick() {
    ClosePopup();
    // The attack screen hid its own back button when the shot was fired, so after a result it is
    // closed from here.
    UIManager::ClosePopup(PopupConst::ChallengeTowerAttackPopup);
    EventManager::Broadcast(EventIds::ForceUpdateInfo);
}

}  // namespace VX
