/*
 * Shows the rewards of one spin and, where the roulette cell allows it, a button to double them
 * for an ad. The spin's reply is handed in before Start, which fills the grid and listens for the
 * doubling. When that event comes, the same rewards are added a second time from the stored reply.
 */
#include "core/EventManager.h"
#include "data/CfgData.h"
#include "data/Global.h"
#include "data/events/PlayerEvents.h"
#include "data/events/TravelEvents.h"
#include "data/popups/TravelPopups.h"
#include "data/tables/TechnologyTables.h"
#include "game/travel/RewardGrid.h"
#include "net/NetConst.h"
#include "net/NetProxy.h"
#include "ui/screens/PopupBase.h"
#include "ui/widgets/ExButton.h"

namespace VX {

using engine::Call;

// The reward of a spin with a bet of one. An ad or an ad ticket doubles it.
class TechAdventureOneRewardPopup : public PopupBase {
public:
    using PopupBase::PopupBase;
    void SetParameter(const engine::Payload& parameter) override {
        data = ParameterOf(PopupConst::TechAdventureOneRewardPopup, parameter);
    }
    void Start() override;
    // Sent on destruction rather than by the close button, so it goes out whichever way the popup
    // ends.
    void OnDestroy() override { EventManager::Broadcast(EventIds::ForceUpdateInfo); }

private:
    bool CanDouble() const;
    void OnWatchAds();
    // The cells are added behind those from Start, so a spin with one reward ends with two cells.
    // The pause of 0.2 seconds comes before each new one.
    void OnResultDouble() { StartRoutine(m_Content.rewardGrid->AddOneByOne(LIST(data, rouletteresults), 0.2)); }

    engine::Bound<RewardGrid> m_Content{*this, "Rewards"};
    CloseButton m_CloseBtn{*this, "CloseBtn"};
    engine::Bound<ExButton> m_BtnAds{*this, "BtnAds"};
    Record<pb::STC_TECHNOLOGY_ROULETTE_MSG> data;
};

COMPONENT(TechAdventureOneRewardPopup);

void TechAdventureOneRewardPopup::Start() {
    m_BtnAds.node->SetActive(CanDouble());
    m_Content.rewardGrid->SetScrolls(false);
    for (const auto& result : LIST(data, rouletteresults)) m_Content.rewardGrid->Add(result->item(), true);
    m_BtnAds.exButton->onClick += Call<&TechAdventureOneRewardPopup::OnWatchAds>(*this);
    EventManager::Listen(EventIds::Event_TechAdventure_Result_Double,
                         Call<&TechAdventureOneRewardPopup::OnResultDouble>(*this));
}

bool TechAdventureOneRewardPopup::CanDouble() const {
    // The record is tested first, because the bet is read from it. A bet of 2, for example, gives
    // no button, whatever the cell allows.
    if (!data || data->bet() != 1 || NetConst::isFestivitiesActivity) return false;
    const auto* cell = Global::playerData->GetRouletteItem(data->zoneid(), data->position());
    // A position without a roulette cell counts as one that can't be doubled.
    return cell && cell->canAds() == 1;
}

// What was paid for is fetched, even if the player has closed this meanwhile.
void TechAdventureOneRewardPopup::OnWatchAds() {
    // The reference turns null once the popup is gone, so the button is left alone then, while the
    // request is sent in either case.
    const auto fetch = [self = engine::Ref<TechAdventureOneRewardPopup>(this)](AdTicketUseType paid) {
        if (self) self->m_BtnAds.node->SetActive(false);
        NetProxy::ReqRouletteDoubleReward(int(paid));
    };
    // The callback belongs to the player data and not to the popup, so closing the popup doesn't
    // drop it.
    Global::playerData->CheckAdCard({.costNum = 1, .sceneId = ModuleId::Travel}, {*Global::playerData, fetch});
}

}  // namespace VX
