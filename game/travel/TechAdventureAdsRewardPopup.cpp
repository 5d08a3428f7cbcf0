/*
 * Shows the rewards of a spin in a grid and offers to double them for ad tickets. The list comes
 * in through SetParameter, which must run before Start, since the routine started there fills the
 * grid from it. Collecting only sends a request; the answer comes back as an event, which opens
 * the common reward popup and closes this one.
 */
#include "core/EventManager.h"
#include "data/events/TravelEvents.h"
#include "data/popups/CommonPopups.h"
#include "data/popups/TravelPopups.h"
#include "game/travel/RewardGrid.h"
#include "net/NetProxy.h"
#include "ui/screens/PopupBase.h"
#include "ui/screens/UIManager.h"
#include "ui/texts/StaticLabel.h"
#include "ui/widgets/ExButton.h"

namespace VX {

using engine::Call;

// After a spin with a higher bet: an ad ticket for each of these rewards doubles them.
class TechAdventureAdsRewardPopup : public PopupBase {
public:
    using PopupBase::PopupBase;
    void SetParameter(const engine::Payload& parameter) override;
    void Awake() override { ShowOpenEffect(); }
    void Start() override { StartRoutine(Show()); }

private:
    engine::Routine Show();
    void OnWatchAds() { NetProxy::ReqRouletteDoubleReward(int(AdTicketUseType::UseTicket)); }
    void OnResultDouble(const Record<pb::STC_TECHNOLOGY_WATCH_ADS_MSG>& reply);

    engine::Bound<RewardGrid> m_Content{*this, "Rewards"};
    engine::Bound<StaticLabel> m_TxtCost{*this, "TxtCost"};
    engine::Bound<engine::Text> m_TextCost{*this, "TextCost"};
    engine::Bound<ExButton> m_BtnCollect{*this, "BtnCollect"}, m_BtnClose{*this, "BtnClose"};
    List<pb::Item> itemsData;
};

COMPONENT(TechAdventureAdsRewardPopup);

void TechAdventureAdsRewardPopup::SetParameter(const engine::Payload& parameter) {
    itemsData = ParameterOf(PopupConst::TechAdventureAdsRewardPopup, parameter);
    m_TxtCost.staticLabel->SetParameter(itemsData.Size());
    m_TextCost.text->text = std::to_string(itemsData.Size());
}

engine::Routine TechAdventureAdsRewardPopup::Show() {
    // With nothing to show the popup closes at once, before any button or event is hooked up.
    if (itemsData.Empty()) {
        ClosePopup();
        co_return;
    }
    RewardGrid& grid = *m_Content.rewardGrid;
    grid.Centre(true);
    // With 5 columns, up to 5 rewards shrink the view to one row, 6 to 10 keep the height of the
    // layout, and from 11 on the grid scrolls.
    if (itemsData.Size() <= grid.Columns()) grid.SetHeight(1);
    grid.SetScrolls(itemsData.Size() > 2 * grid.Columns());
    for (const auto& item : itemsData) grid.Add(*item, false);
    co_await engine::Seconds(0.2);
    // Both buttons get their handlers after the short wait, so a tap during the first 0.2 seconds
    // does nothing.
    m_BtnCollect.exButton->onClick += Call<&TechAdventureAdsRewardPopup::OnWatchAds>(*this);
    m_BtnClose.exButton->onClick += Call<&TechAdventureAdsRewardPopup::ClosePopup>(*this);
    EventManager::Listen(EventIds::Event_TechAdventure_Result_Double,
                         Call<&TechAdventureAdsRewardPopup::OnResultDouble>(*this));
}

void TechAdventureAdsRewardPopup::OnResultDouble(const Record<pb::STC_TECHNOLOGY_WATCH_ADS_MSG>& reply) {
    const auto items = LIST(reply, item);
    // An answer without items opens no reward popup, but this one still closes.
    if (!items.Empty()) UIManager::ShowPopup(PopupConst::CommonRewardPopup, items);
    ClosePopup();
}

}  // namespace VX
