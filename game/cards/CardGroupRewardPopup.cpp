/*
 * Shows one reward of a completed card group and leads on to the next. SetParameter stores the
 * server's message, from which Start takes the group's name and either an item or an attribute.
 * The button closes the popup by way of the closing effect, and OnDestroy then has the player's
 * data look for another reward.
 */
#include "core/EventManager.h"
#include "core/Tool.h"
#include "data/CfgData.h"
#include "data/Global.h"
#include "data/events/PlayerEvents.h"
#include "data/popups/CardPopups.h"
#include "data/tables/CardTables.h"
#include "data/tables/PresentationTables.h"
#include "ui/screens/PopupBase.h"
#include "ui/screens/UIManager.h"
#include "ui/texts/StaticLabel.h"
#include "ui/widgets/ExButton.h"

namespace VX {

// What a complete group of cards brought: the first item, else the first attribute. When it goes, the next complete
// group is claimed.
class CardGroupRewardPopup : public PopupBase {
public:
    using PopupBase::PopupBase;
    // Has to run before Start, which reads data without checking it.
    void SetParameter(const engine::Payload& parameter) override {
        data = ParameterOf(PopupConst::CardGroupRewardPopup, parameter);
    }
    void Start() override;
    void OnDestroy() override;

private:
    void ShowAward(const pb::Item& award);
    void ShowAttribute(const pb::AttrValue& attribute);
    void CloseButtonClicked();

    engine::Bound<StaticLabel> m_TextContent{*this, "TextContent"};
    engine::Bound<> m_Reward{*this, "Reward"}, m_RewardProp{*this, "RewardProp"};
    engine::Bound<engine::Image> m_ImgRewardIcon{*this, "ImgRewardIcon"}, m_ImgPropIcon{*this, "ImgPropIcon"};
    engine::Bound<engine::Text> m_TextRewardNum{*this, "TextRewardNum"}, m_TextPropNum{*this, "TextPropNum"};
    engine::Bound<ExButton> m_RewardButton{*this, "RewardButton"};
    Record<pb::STC_CARD_PACKAGE_COMPLETE_MSG> data;
};

COMPONENT(CardGroupRewardPopup);

void CardGroupRewardPopup::Start() {
    // The button gets its handler from the effect's callback, so a press before that doesn't close
    // the popup.
    ShowOpenEffect({*this, [this] {
                        m_RewardButton.exButton->onClick +=
                            engine::Call<&CardGroupRewardPopup::CloseButtonClicked>(*this);
                    }});
    m_TextContent.staticLabel->SetParameter(CfgData::GetText(CfgData::CfgCardGroup->Row(data->packageid()).name()));
    // Items go before attributes, and further entries aren't shown. With neither, the popup has
    // just its title.
    if (data->awards_size()) {
        ShowAward(data->awards(0));
    } else if (data->attrs_size()) {
        ShowAttribute(data->attrs(0));
    }
}

// Nothing here switches m_Reward or m_RewardProp off, so the layout has to start with both hidden.
void CardGroupRewardPopup::ShowAward(const pb::Item& award) {
    const CfgItemItem& item = CfgData::CfgItem->Row(award.id());
    m_Reward.node->SetActive(true);
    Tool::LoadImage(*m_ImgRewardIcon.image, item.icon(), true);
    // The table's scale is enlarged by half: 0.8 there gives 1.2 on each axis.
    m_ImgRewardIcon.node->transform.localScale = engine::Vector3(1, 1, 1) * (item.iconScale() * 1.5f);
    m_TextRewardNum.text->text = std::to_string(award.count());
}

void CardGroupRewardPopup::ShowAttribute(const pb::AttrValue& attribute) {
    m_RewardProp.node->SetActive(true);
    Tool::LoadImage(*m_ImgPropIcon.image, CfgData::GetAttrIcon(attribute.type()));
    m_TextPropNum.text->text = std::to_string(attribute.value());
}

void CardGroupRewardPopup::CloseButtonClicked() {
    // ClosePopup is left to the effect's callback; called directly, it wouldn't wait for the
    // effect.
    ShowCloseEffect({*this, [] { UIManager::ClosePopup(PopupConst::CardGroupRewardPopup); }});
}

// Tied to the end of the popup and not to its button, so closing it in another way goes on to the
// next reward too.
void CardGroupRewardPopup::OnDestroy() {
    EventManager::Broadcast(EventIds::ForceUpdateInfo);
    Global::playerData->CheckCardGroupReward();
}

}  // namespace VX
