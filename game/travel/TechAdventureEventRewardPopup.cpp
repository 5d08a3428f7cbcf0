/*
 * Shows a single finished event with its name, its progress and its rewards. The event record
 * comes in through SetParameter and must be there before Start, which looks up the name by its id
 * and passes the rest on to the progress display and the reward grid. Nothing is sent to the
 * server from here.
 */
#include "data/CfgData.h"
#include "data/popups/TravelPopups.h"
#include "data/tables/TechnologyTables.h"
#include "game/travel/EventProgress.h"
#include "game/travel/RewardGrid.h"
#include "ui/screens/PopupBase.h"
#include "ui/widgets/ExButton.h"

namespace VX {

using engine::Bound;

// An event that the last spin has finished, and what it brings.
class TechAdventureEventRewardPopup : public PopupBase {
public:
    using PopupBase::PopupBase;
    void SetParameter(const engine::Payload& parameter) override {
        data = ParameterOf(PopupConst::TechAdventureEventRewardPopup, parameter);
    }
    void Awake() override { ShowOpenEffect(); }
    void Start() override;

private:
    CloseButton m_ImgMask{*this, "ImgMask"};
    Bound<engine::Text> m_TextItemName{*this, "TextItemName"};
    Bound<EventProgress> m_Progress{*this, "Progress"};
    Bound<RewardGrid> m_Content{*this, "Rewards"};
    Record<pb::TechnologyEvent> data;
};

COMPONENT(TechAdventureEventRewardPopup);

void TechAdventureEventRewardPopup::Start() {
    m_TextItemName.text->text = CfgData::GetText(CfgData::CfgTechnologyEvent->Row(data->id()).key());
    // The text shows the full count, while the row of stars ends at 50.
    m_Progress.eventProgress->SetData(*data);
    m_Content.rewardGrid->Centre(true);
    for (const auto& award : LIST(data, awards)) m_Content.rewardGrid->Add(*award, true);
}

}  // namespace VX
