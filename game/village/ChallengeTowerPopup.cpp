/*
 * Lists the tower's floors in recycled cells, from which a fight can be started or a chest looked
 * into. Floors turns the player's records into payloads, and each cell finds the table row for the
 * payload it is given. A click on a chest goes through the list's callback to the popup, which
 * shows the reward. A click on the challenge button stays in the cell, which loads the background
 * and then opens the attack screen with it.
 */
#include <algorithm>

#include "core/EventManager.h"
#include "core/ResourceManager.h"
#include "data/Global.h"
#include "data/events/PlayerEvents.h"
#include "data/events/TowerEvents.h"
#include "data/popups/TowerPopups.h"
#include "engine/widgets/RecyclingList.h"
#include "game/village/TowerFloor.h"
#include "services/CoinAdjust.h"
#include "ui/boxes/Tip.h"
#include "ui/rewards/RewardItem.h"
#include "ui/screens/PopupBase.h"
#include "ui/screens/UIManager.h"
#include "ui/texts/StaticLabel.h"
#include "ui/widgets/ExButton.h"

namespace VX {

using engine::Bound, engine::Call, engine::Payload;

namespace {

// A floor: its guard, and the chest that the guard keeps. Those that the player can't reach yet are covered.
class ChallengeTowerItem : public engine::Component, public engine::IListCell {
public:
    using Component::Component;
    void Start() override;
    void ScrollCellContent(const Payload& floor) override;
    void SetItemClickAction(engine::Callback<const Payload&> action) override { mCallback = std::move(action); }

    // Valid only once ScrollCellContent has run, as cfgPata is null until then.
    const CfgPataItem& Floor() const { return *cfgPata; }
    engine::Vector3 ChestPosition() const { return m_ImgBoxOpen.node->transform.Position(); }

private:
    void ShowState(const pb::PataLayer& floor);
    // The payload is the cell itself, which is what the popup's OnCellClickHandler takes.
    void OnRewardClick() { mCallback(this); }
    void OnChallengeClick();

    Bound<StaticLabel> m_TextTowerLevel{*this, "TextTowerLevel"}, m_TextPower{*this, "TextPower"};
    Bound<> m_NodeCloud{*this, "NodeCloud"}, m_ImgMask{*this, "ImgMask"}, m_ImgPass{*this, "ImgPass"},
        m_ImgLight{*this, "ImgLight"}, m_ImgBoxOpen{*this, "ImgBoxOpen"};
    Bound<ExButton> m_BtnChallenge{*this, "BtnChallenge"}, m_BtnBoxClose{*this, "BtnBoxClose"};
    TowerFloorParts m_ImgIcons{{{*this, "ImgIcon1"}, {*this, "ImgIcon2"}, {*this, "ImgIcon3"}}};
    Bound<engine::RawImage> m_ImgBg2{*this, "ImgBg2"};
    const CfgPataItem* cfgPata = nullptr;
    engine::Callback<const Payload&> mCallback;
};

COMPONENT(ChallengeTowerItem);

void ChallengeTowerItem::Start() {
    m_BtnBoxClose.exButton->onClick += Call<&ChallengeTowerItem::OnRewardClick>(*this);
    m_BtnChallenge.exButton->onClick += Call<&ChallengeTowerItem::OnChallengeClick>(*this);
}

// The list reuses cells, so whatever differs between floors has to be set here each time, or the
// floor shown before would shine through. The payload must hold a Record<pb::PataLayer>, as Floors
// supplies it, because the cast throws on another type.
void ChallengeTowerItem::ScrollCellContent(const Payload& floor) {
    const auto& serverData = std::any_cast<const Record<pb::PataLayer>&>(floor);
    cfgPata = &CfgData::CfgPata->Row(serverData->id());
    node.name = fmt::format("Floor{}", cfgPata->id());
    m_TextTowerLevel.staticLabel->SetParameter(cfgPata->id());
    m_TextPower.staticLabel->SetParameter(cfgPata->power());
    ShowState(*serverData);
    ShowTowerFloor(*cfgPata, m_ImgIcons,
                   {cfgPata->layerIconPos1(), cfgPata->layerIconPos2(), cfgPata->layerIconPos3()});
    // The picture loads later, so the old one is cleared first to keep another floor's background
    // from showing meanwhile.
    m_ImgBg2.rawImage->texture = nullptr;
    Tool::LoadImage(*m_ImgBg2.rawImage, cfgPata->layerBg());
}

// A locked floor is covered. An unlocked one that isn't won yet gets the light and the challenge
// button. A won floor gets the pass mark, and its chest stays closed until the state is
// AWARD_COLLECT.
void ChallengeTowerItem::ShowState(const pb::PataLayer& floor) {
    const bool isWon = floor.state() != pb::AWARD_INCOMPLETE, isCollected = floor.state() == pb::AWARD_COLLECT;
    const bool isNext = !isWon && floor.isunlock();
    m_NodeCloud.node->SetActive(!floor.isunlock());
    m_ImgMask.node->SetActive(!floor.isunlock());
    m_ImgPass.node->SetActive(isWon);
    m_BtnChallenge.node->SetActive(isNext);
    m_ImgLight.node->SetActive(isNext);
    m_BtnBoxClose.node->SetActive(!isCollected);
    m_ImgBoxOpen.node->SetActive(isCollected);
}

void ChallengeTowerItem::OnChallengeClick() {
    // The id is copied now because the cell may show another floor by the time the texture has
    // loaded.
    const auto fight = [layer = cfgPata->id()](std::shared_ptr<const engine::Texture> texture) {
        // Two quick taps start two loads, and the second to arrive finds the attack screen open
        // and does nothing. Without a texture no fight opens.
        if (texture && !UIManager::ContainsOpenPopup(PopupConst::ChallengeTowerAttackPopup))
            UIManager::ShowPopup(PopupConst::ChallengeTowerAttackPopup, {layer, texture});
    };
    ResourceManager::LoadAssetAsync<engine::Texture>(cfgPata->bgPath(), {*this, fight});
}

}  // namespace

// The floors of the challenge tower, the first at the bottom. It opens at the player's.
class ChallengeTowerPopup : public PopupBase {
public:
    using PopupBase::PopupBase;
    void Awake() override { CoinAdjust::TrackChallengeTowerOpen(); }
    void Start() override;

private:
    static std::vector<Payload> Floors();
    void OnChallengeTowerUpdate();
    // Swaps the data without naming a floor to go to, unlike OnChallengeTowerUpdate.
    void OnRefreshed() { mScroll.recyclingList->Replace(Floors()); }
    void OnCellClickHandler(ChallengeTowerItem* cell);

    Bound<engine::RecyclingList> mScroll{*this, "Scroll"};
    CloseButton m_CloseBtn{*this, "CloseBtn"};
    Tip m_ImgTip{*this, "ImgTip"};
    Bound<> m_TipBox{*this, "TipBox"};
    Bound<RewardItem> mPreviewItem{*this, "BoxTip/RewardItem"};
};

COMPONENT(ChallengeTowerPopup);

void ChallengeTowerPopup::Start() {
    mScroll.recyclingList->onCellClick += Call<&ChallengeTowerPopup::OnCellClickHandler>(*this);
    EventManager::Listen(EventIds::Event_ChallengeTower_Update,
                         Call<&ChallengeTowerPopup::OnChallengeTowerUpdate>(*this));
    EventManager::Listen(EventIds::PlayerRefreshed, Call<&ChallengeTowerPopup::OnRefreshed>(*this));
    OnChallengeTowerUpdate();
}

std::vector<Payload> ChallengeTowerPopup::Floors() {
    auto floors = Global::playerData->GetChallengeTowerArray();
    // Cells look their row up without a test, so floors that the table doesn't have are dropped
    // here.
    std::erase_if(floors, [](const auto& floor) { return !CfgData::CfgPata->Get(floor->id()); });
    // Reversed because the list runs from the top: floors 1, 2, 3 become 3, 2, 1.
    return std::vector<Payload>(floors.rbegin(), floors.rend());
}

void ChallengeTowerPopup::OnChallengeTowerUpdate() {
    // Start uses this for the first fill too. The position is one less than the player's index but
    // never below 0: 5 gives 4, and 0 stays 0.
    mScroll.recyclingList->Refill(Floors(), std::max(0, Global::playerData->GetCurChallengeTowerIndex() - 1));
}

// Shows what is in the chest of a floor.
void ChallengeTowerPopup::OnCellClickHandler(ChallengeTowerItem* cell) {
    engine::Transform& tip = m_TipBox.node->transform;
    // The chest's place is a world position, while the shift of 30 to the left is in local units,
    // so the tip is first put on the chest and then moved.
    tip.SetPosition(cell->ChestPosition());
    tip.SetLocalPosition(tip.LocalPosition() - engine::Vector3(30, 0));
    m_ImgTip.node->SetActive(true);
    // The reward is made up from the table row, so the chest of a covered floor can be previewed
    // as well.
    const auto reward = NewRecord<pb::Item>();
    reward->set_id(cell->Floor().itemId());
    reward->set_count(cell->Floor().itemValue());
    mPreviewItem.rewardItem->SetData(reward, true, false);
}

}  // namespace VX
