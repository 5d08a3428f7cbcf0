/*
 * Runs one attack on a rival's mine as a single coroutine, Attack, which opens the screen, waits
 * for a tap, fires, asks the server and plays the outcome. The steps pass data on through three
 * fields: attackData is the rival, mChosen the tapped mine and resultData the server's reply.
 * Button and event callbacks fill these fields, redraw the mines or send requests, while the
 * coroutine polls the fields with Until and decides when to go on. The hit waits for the reply,
 * because the reply tells whether a shield took the shot.
 */
#include <array>

#include "core/CoroutineRunner.h"
#include "core/EventManager.h"
#include "core/GameUtils.h"
#include "core/Tool.h"
#include "data/CfgData.h"
#include "data/ControllerManager.h"
#include "data/GlobalParam.h"
#include "data/Mines.h"
#include "data/events/MineEvents.h"
#include "data/popups/CommonPopups.h"
#include "data/popups/MinePopups.h"
#include "engine/program/Log.h"
#include "engine/tween/Tween.h"
#include "game/village/AttackScene.h"
#include "net/NetProxy.h"
#include "ui/screens/UIManager.h"
#include "ui/sound/SoundConst.h"
#include "ui/sound/SoundManager.h"
#include "ui/widgets/ExButton.h"

namespace VX {

using engine::Bound, engine::Call, engine::Node, engine::Routine, engine::Seconds, engine::Tween;

// The three mines of a rival, one of which the player can hit, with a single shot. Before that another rival can be
// searched for, or found among those who attacked.
class MysteryMineAttackPopup : public AttackScene {
public:
    using AttackScene::AttackScene;
    void Start() override { StartRoutine(Attack()); }

private:
    // One slot on the screen: the id that finds the mine in the rival's data, and the scene nodes
    // that show it. The slot stays the same when the rival changes.
    struct Mine {
        int id;
        Bound<ExButton, engine::Animator> target;
        Bound<engine::RawImage> picture;
        Bound<> smoke, stock;
        Bound<engine::Text> count;
    };

    Routine Attack();
    Routine Open();
    Routine Shoot();
    Routine Ask();
    Routine PlayHitEffect();
    void ShowResultPage();

    void InitUI();
    // Looks the mine up anew on every call, since InitUI can replace attackData and with it the
    // data behind the reference.
    const pb::MineObject& DataOf(const Mine& mine) const;
    void ShowMine(const Mine& mine);
    // Storing the reply is what ends the wait in Ask.
    void OnAttackComplete(const Record<pb::STC_SPIN_MINE_ATTACK_MSG>& reply) { resultData = reply; }

    // The order counts: Shoot hands the animators over by position and gives the position of
    // mChosen as the index. The button callbacks and mChosen point into this array, so its
    // elements must stay where they are.
    std::array<Mine, 3> mMines{{{GoldHoleType::Gold,
                                 {*this, "BtnAttackMine"},
                                 {*this, "ImgMineDoor1"},
                                 {*this, "mineSmokeEff"},
                                 {*this, "ResCoinNode"},
                                 {*this, "ResCoinNum"}},
                                {GoldHoleType::Water,
                                 {*this, "BtnAttackWater"},
                                 {*this, "Tree"},
                                 {*this, "treeSmokeEff"},
                                 {*this, "ResWaterNode"},
                                 {*this, "ResWaterNum"}},
                                {GoldHoleType::crystal,
                                 {*this, "BtnAttackCrystal"},
                                 {*this, "Cristal"},
                                 {*this, "crystalSmokeEff"},
                                 {*this, "ResCrystalNode"},
                                 {*this, "ResCrystalNum"}}}};
    Bound<engine::Image> m_PlayerIcon{*this, "PlayerIcon"};
    Bound<engine::Text> m_TextPlayerName{*this, "TextPlayerName"}, m_TextSearchCost{*this, "TextSearchCost"};
    Bound<ExButton> m_BtnSearch{*this, "BtnSearch"}, m_BtnRevenge{*this, "BtnRevenge"};
    Bound<> m_ArrowCenterHitNode{*this, "ArrowCenterHitNode"};

    Record<pb::PlayerSimpleInfo> attackData;
    // Null until the first tap, then a pointer into mMines.
    const Mine* mChosen = nullptr;
    // Stays empty when the wait in Ask runs out, which Attack takes as a failed attack.
    Record<pb::STC_SPIN_MINE_ATTACK_MSG> resultData;
};

COMPONENT(MysteryMineAttackPopup);

// From the opening to the result, which closes this screen and ends the spin.
Routine MysteryMineAttackPopup::Attack() {
    const auto giveUp = [] { EventManager::Broadcast(EventIds::Event_WaitMysteryMine_Attack_Msg); };
    // Without a target there is nothing to fill the screen with, as InitUI reads the target's
    // fields at once.
    if (!Global::playerData->MysteryMine_AttackTarget) co_return giveUp();
    co_await Open();
    co_await engine::Until([this] { return mChosen != nullptr; });
    co_await Shoot();
    co_await Ask();
    // Ask also returns when its time is over, and the steps below read the reply without a check.
    if (!resultData) co_return giveUp();
    co_await PlayHitEffect();
    ShowResultPage();
}

Routine MysteryMineAttackPopup::Open() {
    m_TextSearchCost.text->text = CfgData::GetParam(GlobalParam::MineSearchPrice);
    ShowLauncher();
    for (const Mine& mine : mMines) Tool::FixEffectDepth(*mine.smoke.node, GetBaseOrderId());
    engine::Guarded("mines of the rival", [this] { InitUI(); });
    co_await Ready();

    // The buttons get their handlers after Ready, so a tap during the opening neither sends a
    // request nor chooses a mine.
    m_BtnSearch.exButton->onClick += {*this, &NetProxy::ReqUpdateMysteryMineTarget};
    m_BtnRevenge.exButton->onClick += {*this, &NetProxy::ReqMysteryMineRevengeList};
    for (const Mine& mine : mMines)
        mine.target.exButton->onClick += {*this, [this, &mine] {
                                              // The first tap counts. Later ones are ignored, so
                                              // the target cannot change while the shot is under
                                              // way.
                                              if (!mChosen) mChosen = &mine;
                                          }};
    // A search or a choice in the revenge list ends in this event, and InitUI then shows the new
    // rival in the same three slots.
    EventManager::Listen(EventIds::Event_ChangeMySteryMine_AttackTarget, Call<&MysteryMineAttackPopup::InitUI>(*this));
}

Routine MysteryMineAttackPopup::Shoot() {
    // The distance from the start of the array is the index of the chosen mine: for the crystal
    // slot it is 2, which matches the third animator.
    Aim({mMines[0].target.animator, mMines[1].target.animator, mMines[2].target.animator},
        int(mChosen - mMines.data()));
    co_await Launch();
}

// The waiting mask ends the attack when no answer comes, unless the reply of a search has closed it before.
Routine MysteryMineAttackPopup::Ask() {
    constexpr double kLongestMask = 22;
    // The wait lasts a second longer than the mask: begun at time 100, it gives up at 123.
    const double end = engine::Time::now + kLongestMask + 1;
    // Listening starts before the request is sent, so the reply cannot slip through between the
    // two.
    EventManager::Listen(EventIds::Event_ChangeMySteryMine_AttackComplete,
                         Call<&MysteryMineAttackPopup::OnAttackComplete>(*this));
    // The player and the mine are both taken from attackData at this moment, so the two ids belong
    // to the same rival.
    NetProxy::ReqAttackMysteryMine(attackData->playerid(), DataOf(*mChosen).id());
    co_await engine::Until([this, end] { return resultData || engine::Time::now >= end; });
}

// A shielded shot flies to the common centre node and breaks the shield there; otherwise it flies
// to the chosen mine and hits it.
Routine MysteryMineAttackPopup::PlayHitEffect() {
    const bool shielded = resultData->defenseshield();
    const Node& target = shielded ? *m_ArrowCenterHitNode.node : *mChosen->target.node;
    co_await Fly(target);
    SoundManager::PlayFx(SoundConst::Hit);
    if (shielded) {
        // The breaking shield has a timer of its own, because it stays for 2 seconds while this
        // routine goes on after 1.
        AddEffect("Fx_HUDun_Posui", target,
                  [](Node& breaking) { CoroutineRunner::DelayCall(2, Call<&Node::Destroy>(breaking)); });
    } else {
        Hit(target);
    }
    co_await Seconds(1);
}

// Without a shield the result popup takes over and this screen stays open beneath it until that
// popup is closed. With a shield the common reward popup is shown, and its callback closes this
// screen and ends the spin.
void MysteryMineAttackPopup::ShowResultPage() {
    UIManager::ClosePopup(PopupConst::MysteryMineRevengeListPopup);  // which can be opened while the shot flies
    if (!resultData->defenseshield()) return UIManager::ShowPopup(PopupConst::MysteryMineAttackResultPopup, resultData);
    // May stay empty. The reward popup is opened even then, since its callback is what ends the
    // spin.
    List<pb::Item> won;
    if (resultData->has_winitem()) won.Add(resultData->winitem());
    UIManager::ShowPopup(PopupConst::CommonRewardPopup, won, {*this, [this] {
                                                                  ClosePopup();
                                                                  SpinComplete();
                                                              }});
}

void MysteryMineAttackPopup::InitUI() {
    // Must come first, as the lines below and DataOf read attackData.
    attackData = Global::playerData->MysteryMine_AttackTarget;
    Global::playerData->LoadOtherHeadImg(RECORD(attackData, headimage), m_PlayerIcon.image);
    m_TextPlayerName.text->text = attackData->playername();
    for (const Mine& mine : mMines) ShowMine(mine);
}

const pb::MineObject& MysteryMineAttackPopup::DataOf(const Mine& mine) const {
    return MineOf(attackData->civilization().playermine(), mine.id);
}

// Runs again for the same slot when the rival changes, so whatever the previous rival left behind
// has to be overwritten.
void MysteryMineAttackPopup::ShowMine(const Mine& mine) {
    const pb::MineObject& data = DataOf(mine);
    Tool::LoadImage(*mine.picture.rawImage, Global::playerData->GetMineIconPath(mine.id, data.level()));
    // From damage level 1 on the mine smokes; at 0 the smoke is switched off, also that of the
    // rival shown before.
    if (data.damagelevel() >= 1)
        Tool::PlayEffect(*mine.smoke.node);
    else
        mine.smoke.node->SetActive(false);
    mine.count.text->text = GameUtils::ConvertNumberToString(data.count());
    // The bob is relative to where the node is now. One still running from the previous rival is
    // completed first, or the new one would start from halfway and shift the resting place.
    Tween::Complete(*mine.stock.node);
    Tween::WorldMoveBy(*mine.stock.node, {0, 0.05f, 0}, 2).SetEase(Tween::InOutFlash).BackAndForth();

    mine.target.node->SetActive(false);
    mine.target.node->SetActive(true);
    mine.target.animator->Play("Target_icon_Mine");
}

}  // namespace VX
