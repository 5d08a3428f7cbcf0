/*
 * Stages the attack on the guard of one tower floor. Start sets the floor up from its table row
 * and lets the launcher charge; a click then runs launch, flight and hit one after the other and
 * asks the server for the result. The attack button is also the target, so its place decides both
 * where the player taps and where the shot lands. SetParameter has to come before Start, which
 * already reads mFight.
 */
#include "data/popups/TowerPopups.h"
#include "engine/program/Log.h"
#include "game/village/AttackScene.h"
#include "game/village/TowerFloor.h"
#include "net/NetProxy.h"
#include "ui/sound/SoundConst.h"
#include "ui/sound/SoundManager.h"
#include "ui/texts/StaticLabel.h"
#include "ui/widgets/ExButton.h"

namespace VX {

using engine::Call, engine::Routine, engine::Seconds;

// The guard of a floor of the challenge tower. There is one shot, and from then on no way back: the result, or
// else the server's silence, closes the screen.
class ChallengeTowerAttackPopup : public AttackScene {
public:
    using AttackScene::AttackScene;
    void SetParameter(const engine::Payload& parameter) override {
        mFight = ParameterOf(PopupConst::ChallengeTowerAttackPopup, parameter);
    }
    void Start() override;

private:
    void InitUI();
    Routine ChargeLauncher();
    void OnAttackClick();
    Routine OnAttackClickRun();

    engine::Bound<StaticLabel> m_TextTowerLevel{*this, "TextTowerLevel"};
    engine::Bound<engine::RawImage> m_CityContainer{*this, "CityContainer"};
    TowerFloorParts m_LayerIcons{{{*this, "LayerIcon1"}, {*this, "LayerIcon2"}, {*this, "LayerIcon3"}}};
    CloseButton m_BtnBack{*this, "BtnBack"};
    engine::Bound<ExButton> m_BtnAttack1{*this, "BtnAttack1"};
    TowerFight mFight;
};

COMPONENT(ChallengeTowerAttackPopup);

void ChallengeTowerAttackPopup::Start() {
    m_TextTowerLevel.staticLabel->SetParameter(mFight.layer);
    engine::Guarded("tower floor", [this] { InitUI(); });
    m_BtnAttack1.exButton->onClick += Call<&ChallengeTowerAttackPopup::OnAttackClick>(*this);
    ShowLauncher();
    StartRoutine(ChargeLauncher());
}

void ChallengeTowerAttackPopup::InitUI() {
    const CfgPataItem& floor = CfgData::CfgPata->Row(mFight.layer);
    m_BtnAttack1.node->SetActive(true);
    m_CityContainer.rawImage->texture = mFight.texture;
    ShowTowerFloor(floor, m_LayerIcons, {floor.layerPos1(), floor.layerPos2(), floor.layerPos3()});
    // The table holds the place as text with its parts split by '|'. Moving the button moves the
    // end of the shot too.
    m_BtnAttack1.node->transform.SetLocalPosition(Tool::Str2Vector3(floor.attackPos(), '|'));
}

Routine ChallengeTowerAttackPopup::ChargeLauncher() {
    co_await Seconds(0.5);
    Charge();
}

void ChallengeTowerAttackPopup::OnAttackClick() {
    // Hidden before anything else, so a second tap can't start another shot.
    m_BtnAttack1.node->SetActive(false);
    m_BtnBack.node->SetActive(false);
    // A click in the first half second would otherwise let Charge run after the launch, bringing
    // back the hint and the hum. It must stay ahead of StartRoutine, or it would stop the attack
    // as well.
    StopRoutines();  // it may still charge
    StartRoutine(OnAttackClickRun());
}

Routine ChallengeTowerAttackPopup::OnAttackClickRun() {
    // The button is hidden by now, but its node still exists and gives the position.
    const engine::Node& target = *m_BtnAttack1.node;
    co_await Launch();
    co_await Fly(target);
    SoundManager::PlayFx(SoundConst::Hit);
    Hit(target);
    // Leaves the hit on view for a second before the result is asked for.
    co_await Seconds(1);
    NetProxy::ReqChallengeTowerResult(mFight.layer);
}

}  // namespace VX
