/*
 * Shows the results of one roulette reply as a grid that fills cell by cell. SetParameter stores
 * the reply, and Start then runs Show, which sizes the grid, adds the rewards and only at the end
 * lets the mask close the popup. Destroying it broadcasts RefreshAdventureTechRed, on which the
 * tech adventure window recomputes its red mark.
 */
#include "core/EventManager.h"
#include "data/events/TravelEvents.h"
#include "data/popups/TravelPopups.h"
#include "game/travel/RewardGrid.h"
#include "ui/screens/PopupBase.h"
#include "ui/widgets/ExButton.h"

namespace VX {

// The rewards of a spin with a higher bet, one by one.
class TechAdventureRewardPopup : public PopupBase {
public:
    using PopupBase::PopupBase;
    void SetParameter(const engine::Payload& parameter) override {
        data = ParameterOf(PopupConst::TechAdventureRewardPopup, parameter);
    }
    void Start() override { StartRoutine(Show()); }
    void OnDestroy() override { EventManager::Broadcast(EventIds::RefreshAdventureTechRed); }

private:
    engine::Routine Show();

    engine::Bound<RewardGrid> m_Content{*this, "Rewards"};
    engine::Bound<engine::Text> m_TxtTitle{*this, "TxtTitle"};
    engine::Bound<> m_ImgTitleBg{*this, "ImgTitleBg"};
    engine::Bound<ExButton> m_Mask{*this, "Mask"};
    Record<pb::STC_TECHNOLOGY_ROULETTE_MSG> data;
};

COMPONENT(TechAdventureRewardPopup);

engine::Routine TechAdventureRewardPopup::Show() {
    const auto results = LIST(data, rouletteresults);
    // Without results there would be nothing to add, so it closes at once.
    if (results.Empty()) {
        ClosePopup();
        co_return;
    }
    RewardGrid& grid = *m_Content.rewardGrid;
    const int count = results.Size(), columns = grid.Columns();
    grid.Centre(count == 1);
    // With 4 columns, 4 results take one row, 8 take two, and 9 get a height of 2.5 and scrolling.
    grid.SetHeight(count <= columns ? 1 : count <= 2 * columns ? 2 : 2.5f);
    grid.SetScrolls(count > 2 * columns);
    m_ImgTitleBg.node->SetActive(data->bet() > 1);
    if (data->bet() > 1) m_TxtTitle.text->color = {};
    co_await grid.AddOneByOne(results, 0.08);
    co_await engine::Seconds(0.2);
    // Hooked up last, so a tap can't close the popup while rewards are still appearing.
    m_Mask.exButton->onClick += engine::Call<&TechAdventureRewardPopup::ClosePopup>(*this);
}

}  // namespace VX
