/*
 * SetParameter collects the rewards worth showing, and Start, which needs that list, copies a card
 * or reward cell for each into a fixed arrangement or a scrolling grid. ShowItem notes what isn't
 * a card in mShown. OnDestroy goes through those notes and starts the flights, one popup for each
 * kind of currency entry.
 */
#include <fmt/core.h>

#include "core/CoroutineRunner.h"
#include "core/EventManager.h"
#include "core/Tool.h"
#include "data/CfgData.h"
#include "data/Global.h"
#include "data/events/PlayerEvents.h"
#include "data/popups/CommonPopups.h"
#include "data/tables/CardTables.h"
#include "engine/scene/Need.h"
#include "ui/rewards/ICardItem.h"
#include "ui/rewards/RewardItem.h"
#include "ui/screens/PopupBase.h"
#include "ui/screens/UIManager.h"
#include "ui/sound/SoundConst.h"
#include "ui/sound/SoundManager.h"
#include "ui/widgets/ExButton.h"

namespace VX {

// What the player got; of nothing it makes no feast. When it goes, coins, diamonds and spins fly to their counters.
class CommonRewardPopup : public PopupBase {
public:
    using PopupBase::PopupBase;
    void Awake() override {
        // The mask gets its click handler in the callback of the opening effect, so a tap before
        // that doesn't close the popup.
        ShowOpenEffect(
            {*this, [this] { m_Mask.exButton->onClick += engine::Call<&CommonRewardPopup::ClosePopup>(*this); }});
    }
    void SetParameter(const engine::Payload& parameter) override {
        // Drops entries with a count of zero or less and ids that the tables don't have, so the
        // count in Start matches what can be drawn.
        for (const auto& item : ParameterOf(PopupConst::CommonRewardPopup, parameter))
            if (item->count() > 0 && RewardItem::Knows(item->id())) mItems.push_back(item);
        if (mItems.empty()) ClosePopup();
    }
    void Start() override {
        constexpr int kMostFixed = 9;
        const int count = int(mItems.size());
        SoundManager::PlayFx(SoundConst::Reward);
        // Up to nine rewards have an arrangement of their own; from ten on they scroll.
        m_ScrollView.node->SetActive(count > kMostFixed);
        // Three rewards go to Node1, Node2 and Node3 of Container3; ten go one after another into
        // ContentGrid10.
        const engine::Node* fixed =
            count > kMostFixed ? nullptr : m_ReawardsContainer.node->Find(fmt::format("Container{}", count));
        int number = 0;
        for (const auto& item : mItems) {
            ++number;
            engine::Node& place = fixed ? engine::Need(*fixed, fmt::format("Node{}", number)) : *m_ContentGrid10.node;
            if (CfgData::IsCard(item->id())) {
                // A fixed place gives more room than the grid, hence the larger scales. The first
                // is for the whole card, the second for its body inside.
                ShowCard(item->id(), place, fixed ? 0.15f : 0.1f, fixed ? 1.5f : 1);
            } else {
                ShowItem(item, place, fixed ? 1.5f : 1);
            }
        }
    }
    void OnDestroy() override {
        EventManager::Broadcast(EventIds::ForceUpdateInfo);
        float delay = 0;
        for (const auto& item : mShown) {
            // Relies on coins, diamonds and spins lying between these two ids, both included.
            if (item->id() < pb::BELONG_GOLD_COIN || item->id() > pb::BELONG_SPINS) continue;
            // The call belongs to the player data, not to this popup, which is being destroyed.
            // For the same reason the id is copied into it.
            CoroutineRunner::DelayCall(delay, {*Global::playerData, [type = item->id()] {
                                                   UIManager::ShowPopup(PopupConst::RewardEffectPopup, type);
                                               }});
            // Flights start 0.1 seconds apart. Coins, a skipped item and spins start at 0 and 0.1:
            // what is skipped leaves no pause.
            delay += 0.1f;
        }
    }

private:
    void ShowCard(int id, engine::Node& place, float scale, float bodyScale) {
        const CfgCardsItem& card = CfgData::CfgCards->Row(id);
        engine::Node& view = engine::Node::Copy(*mCardItem.node, place);
        Tool::FixEffectDepth(view, GetBaseOrderId());
        view.SetActive(true);
        auto& cardItem = *view.Get<ICardItem>();
        cardItem.SetGroupCardView(card.groupId(), card.index(), false, true);
        cardItem.AnimatedContainerNode().transform.localScale = engine::Vector3(1, 1, 1) * bodyScale;
        Tool::ResetLocalTrans(view);
        // Set after ResetLocalTrans, so that the reset can't undo it.
        view.transform.localScale = engine::Vector3(1, 1, 1) * scale;
    }

    void ShowItem(const Record<pb::Item>& item, engine::Node& place, float scale) {
        engine::Node& cell = engine::Node::Copy(*mRewardItem.node, place);
        cell.SetActive(true);
        auto& reward = *cell.Get<RewardItem>();
        // Scales the inside of the cell and its size, not the cell's own localScale, so it can
        // come before the reset.
        reward.SetScaleSize(scale);
        Tool::ResetLocalTrans(cell);
        reward.SetData(item, true, false);
        // Cards go through ShowCard and are not noted here, so they don't fly.
        mShown.push_back(item);
    }

    engine::Bound<ExButton> m_Mask{*this, "Mask"};
    engine::Bound<> m_ReawardsContainer{*this, "ReawardsContainer"}, m_ScrollView{*this, "ScrollView"},
        m_ContentGrid10{*this, "ContentGrid10"}, mCardItem{*this, "CardItem"};
    engine::Bound<RewardItem> mRewardItem{*this, "RewardItem"};
    std::vector<Record<pb::Item>> mItems, mShown;  // also cards; what flies to its counter
};

COMPONENT(CommonRewardPopup);

}  // namespace VX
