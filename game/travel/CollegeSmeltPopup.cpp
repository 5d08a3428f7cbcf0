/*
 * Lists the technology pieces that can be smelted, sends the exchange request and plays the
 * result. The reply starts two routines side by side: Collect flies the pieces into the fire and
 * then rebuilds the list, while ShowDiamonds reveals the gain on a fixed timetable. Refreshes of
 * the player data redraw the list too, except while Collect runs.
 */
#include "core/EventManager.h"
#include "core/Tool.h"
#include "data/CfgData.h"
#include "data/Global.h"
#include "data/events/PlayerEvents.h"
#include "data/events/TravelEvents.h"
#include "engine/tween/Tween.h"
#include "game/travel/TechPieceItem.h"
#include "net/NetProxy.h"
#include "ui/boxes/HelpBox.h"
#include "ui/lists/AddCell.h"
#include "ui/screens/PopupBase.h"
#include "ui/sound/SoundConst.h"
#include "ui/sound/SoundManager.h"

namespace VX {

using engine::Bound, engine::Call, engine::Routine, engine::Seconds, engine::Tween;

// Makes diamonds of the pieces that are left over of technologies at their top level.
class CollegeSmeltPopup : public PopupBase {
public:
    using PopupBase::PopupBase;
    void Start() override;

private:
    void SetData();
    void OnRefreshed() {
        // A refresh during the animation would destroy the cells that are still flying. It can be
        // skipped, because Collect calls SetData itself at the end.
        if (!mSmelting.Running()) SetData();
    }
    void OnSmelted(const Record<pb::STC_TECHNOLOGY_FRAGMENTS_RECYCLE_MSG>& reply);
    Routine Collect();
    Routine ShowDiamonds(int count);

    Bound<> m_Content{*this, "Content"}, mCardGroupItem{*this, "TechPieceItem"}, m_TetNoSmelt{*this, "TetNoSmelt"},
        m_EffNode{*this, "EffNode"}, m_Fx_Smelt_Diamond{*this, "Fx_Smelt_Diamond"};
    Bound<engine::Animator> m_Fx_Smelt{*this, "Fx_Smelt"};
    CloseButton m_CloseBtn{*this, "CloseBtn"};
    Bound<ExButton> m_BtnSmelt{*this, "BtnSmelt"}, m_next{*this, "next"}, m_BtnHelp{*this, "BtnHelp"};
    Bound<HelpBox> m_ImgHelp{*this, "ImgHelp"};
    Bound<engine::Text> m_TxtGetDiamond{*this, "TxtGetDiamond"};
    std::vector<engine::Ref<TechPieceItem>> cardGroupList;
    engine::RoutineHandle mSmelting;
};

COMPONENT(CollegeSmeltPopup);

void CollegeSmeltPopup::Start() {
    SetData();
    m_TetNoSmelt.node->SetActive(cardGroupList.empty());
    Tool::FixEffectDepth(*m_Fx_Smelt.node, GetBaseOrderId());
    Tool::FixEffectDepth(*m_Fx_Smelt_Diamond.node, GetBaseOrderId());
    m_Fx_Smelt.node->SetActive(true);
    m_TxtGetDiamond.text->text = "0";

    // Both buttons send the same request; nothing moves until the reply arrives.
    for (auto* button : {m_BtnSmelt.exButton, m_next.exButton})
        button->onClick += {*this, [] { NetProxy::ReqScienceExchange(1); }};
    m_BtnHelp.exButton->onClick += {*this, [this] { m_ImgHelp.helpBox->Show(CfgData::GetText("science_shuoming")); }};
    EventManager::Listen(EventIds::ScienceExchange, Call<&CollegeSmeltPopup::OnSmelted>(*this));
    EventManager::Listen(EventIds::PlayerRefreshed, Call<&CollegeSmeltPopup::OnRefreshed>(*this));
}

void CollegeSmeltPopup::SetData() {
    m_Content.node->DestroyChildren();
    // The references belong to the cells just destroyed, so the list is emptied along with them.
    cardGroupList.clear();
    for (const auto& technology : Global::playerData->GetCanSmeltTech()) {
        auto& item = AddCell<TechPieceItem>(*mCardGroupItem.node, *m_Content.node);
        item.SetData(technology, true);
        cardGroupList.emplace_back(&item);
    }
    // Without pieces, both buttons carry a text saying why they can't be used.
    const std::string obstacle = cardGroupList.empty() ? CfgData::GetText("science_ronglian_tips1") : "";
    for (auto* button : {m_BtnSmelt.exButton, m_next.exButton}) button->SetObstacle(obstacle);
}

void CollegeSmeltPopup::OnSmelted(const Record<pb::STC_TECHNOLOGY_FRAGMENTS_RECYCLE_MSG>& reply) {
    // Only this handle is kept, since OnRefreshed has to know whether the pieces are flying, not
    // whether the diamonds are still being shown.
    mSmelting = StartRoutine(Collect());
    StartRoutine(ShowDiamonds(reply->recyclediamond()));
}

// The pieces fly into the fire one after another.
Routine CollegeSmeltPopup::Collect() {
    // Both buttons are off until the routine ends, so no second smelting can be started from them
    // in between.
    m_BtnSmelt.exButton->SetEnableNoGray(false);
    m_next.exButton->SetEnableNoGray(false);
    Tool::PlayEffect(*m_Fx_Smelt.node);
    m_Fx_Smelt.animator->Play("Smelt_Collect");
    co_await Seconds(1);
    // Runs over a copy, because the loop pauses between pieces and a SetData in such a pause would
    // empty the list under it.
    for (const auto& item : std::vector(cardGroupList)) {
        // A reference can have lost its cell during a pause.
        if (!item) continue;
        Tween::WorldMove(item->node, m_EffNode.node->transform.Position(), 0.5);
        Tween::Scale(item->node, {0, 0, 0}, 0.6);
        SoundManager::PlayFx(SoundConst::Smelt);
        // A piece sets off every 0.1 seconds while its own flight takes 0.5, so several are in the
        // air together. With 10 pieces, the whole routine takes 1 + 1 + 1.5 = 3.5 seconds.
        co_await Seconds(0.1);
    }
    // Leaves the last piece time to finish its 0.6 seconds of shrinking before SetData destroys
    // the cells.
    co_await Seconds(1.5);
    m_Fx_Smelt.animator->Play("Smelt_Idle");
    SetData();
    m_BtnSmelt.exButton->SetEnableNoGray(true);
    m_next.exButton->SetEnableNoGray(true);
}

// Takes the count by value, as it is needed long after the reply's handler has returned. Counted
// from the reply, the effect starts at 4 seconds, the number appears at 6 and the effect is hidden
// at 7.
Routine CollegeSmeltPopup::ShowDiamonds(int count) {
    constexpr double destroyTime = 4;  // until the fire has done its work
    co_await Seconds(destroyTime);
    Tool::PlayEffect(*m_Fx_Smelt_Diamond.node);
    co_await Seconds(2);
    m_TxtGetDiamond.text->text = std::to_string(count);
    co_await Seconds(1);
    m_Fx_Smelt_Diamond.node->SetActive(false);
}

}  // namespace VX
