/*
 * Runs an attack on a rival's village as one coroutine: wait for a tap, shoot, ask the server,
 * show the result. Attack alone decides what comes next, while the handlers only leave values for
 * it: isAttacking and attackIndex from a tap, mOutcome and resultData from the server. A change of
 * rival redraws the village through InitUI at whatever point it comes. The run ends either in
 * ShowResultPage or in GiveUp, which closes the popup and ends the spin.
 */
#include <array>
#include <optional>
#include <set>

#include "core/CoroutineRunner.h"
#include "core/EventManager.h"
#include "core/GameUtils.h"
#include "data/ControllerManager.h"
#include "data/Global.h"
#include "data/GlobalParam.h"
#include "data/Villages.h"
#include "data/events/FightEvents.h"
#include "data/popups/FightPopups.h"
#include "engine/program/Log.h"
#include "game/village/AttackScene.h"
#include "game/village/VillageBuildings.h"
#include "game/village/VillagePicture.h"
#include "net/NetProxy.h"
#include "ui/boxes/ToastManager.h"
#include "ui/players/ShowPlayer.h"
#include "ui/screens/UIManager.h"
#include "ui/sound/SoundConst.h"
#include "ui/sound/SoundManager.h"
#include "ui/widgets/ExButton.h"

namespace VX {

using engine::Animator, engine::Call, engine::Node, engine::Routine, engine::Seconds, engine::Until;

// The village of a rival, with three targets to choose from. The player may first search for another rival, or
// take revenge on one who attacked.
class AttackPopup : public AttackScene {
public:
    using AttackScene::AttackScene;
    void Start() override { StartRoutine(Attack()); }
    void OnMessage(std::string_view method, const std::string& text) override;

private:
    Routine Attack();
    Routine Open();
    Routine Shoot(int index);
    Routine Ask(int64_t rival);
    Routine ElfAttack();
    void ShowResultPage();
    void GiveUp();

    void InitUI();
    void UpdateGateInfo(int chapter);
    void ShowTargets();
    void OnAttackClick(int index);
    void OnAttackComplete(const Record<pb::STC_ATTACK_MSG>& reply);

    engine::Bound<engine::RawImage> m_CityContainer{*this, "CityContainer"},
        m_CityContainer_Icon{*this, "CityContainer_Icon"};
    engine::Bound<> m_SkeNode{*this, "SkeNode"};
    engine::Bound<VillageBuildings> m_VillageBuildings{*this, "VillageBuildings"};
    engine::Bound<engine::Text> m_PlayerName{*this, "PlayerInfoSelf/PlayerNameBg/PlayerName"},
        m_TextCoinValue{*this, "TextCoinValue"}, m_TextCupValue{*this, "TextCupValue"},
        m_TextSearchCost{*this, "TextSearchCost"};
    engine::Bound<engine::Image> m_PlayerIcon{*this, "PlayerInfoSelf/IconBG/Icon"}, m_HeadBox{*this, "HeadBox"};
    engine::Bound<ExButton> m_BtnSearch{*this, "BtnSearch"}, m_BtnRevenge{*this, "BtnRevenge"};
    std::array<engine::Bound<ExButton, Animator>, 3> btnAttackList{
        {{*this, "BtnAttack1"}, {*this, "BtnAttack2"}, {*this, "BtnAttack3"}}};

    Record<pb::PlayerSimpleInfo> attackTargetData;
    int attackIndex = 0;  // the target tapped last: a pet strikes there
    bool isAttacking = false;
    // It starts with a value so that a reply arriving before the first request is ignored.
    std::optional<Outcome> mOutcome = Outcome::NoAnswer;  // none while an attack is under way
    Record<pb::STC_ATTACK_MSG> resultData;
};

COMPONENT(AttackPopup);

// From the opening to the result screen, which closes this one and ends the spin. An attack that the server
// refuses can be tried again, once on each rival.
Routine AttackPopup::Attack() {
    // This comes before Open, whose InitUI reads the target's fields.
    if (!Global::playerData->AttackTarget) co_return GiveUp();
    co_await Open();
    std::set<int64_t> refused;
    do {
        // A tap made during the previous shot is forgotten here, so that another try needs a new
        // one.
        isAttacking = false;
        co_await Until([this] { return isAttacking; });
        // The index is passed by value: a tap while the shot flies changes attackIndex, and with
        // it where the pet strikes, but not the course of this shot.
        co_await Shoot(attackIndex);
        // Read after the shot, as the rival can be changed while it flies. The copy keeps the
        // request and the set of refusals on the same rival, even if another is chosen during the
        // wait.
        const int64_t rival = attackTargetData->playerid();
        co_await Ask(rival);
        if (mOutcome == Outcome::NoAnswer) co_return GiveUp();
        // insert reports false for a rival that is already in the set. If rival 7 refuses once,
        // the player may try again; a second refusal from 7 gives up, while rival 8 would still
        // have a first one to spare.
        if (mOutcome == Outcome::Refused && !refused.insert(rival).second) co_return GiveUp();
        // Without a result the loop goes round again, so the targets and the launcher are made
        // ready for the next tap.
        if (!resultData) ShowTargets(), Charge();
    } while (!resultData);
    if (resultData->attacepetcoin() != 0) co_await ElfAttack();
    ShowResultPage();
}

Routine AttackPopup::Open() {
    m_TextSearchCost.text->text = CfgData::GetParam(GlobalParam::RivalSearchPrice);
    ShowLauncher();
    engine::Guarded("attack target", [this] { InitUI(); });
    co_await Ready();

    // The buttons are connected only after Ready, so a tap during the opening does nothing.
    m_BtnSearch.exButton->onClick += {*this, &NetProxy::ReqGetAttackList};
    m_BtnRevenge.exButton->onClick += {*this, &NetProxy::ReqGetRevengeList};
    for (int i = 0; i < int(btnAttackList.size()); ++i)
        btnAttackList[size_t(i)].exButton->onClick += {*this, [this, i] { OnAttackClick(i); }};
    // The list of rivals stores its choice in the player's AttackTarget before it broadcasts this,
    // and InitUI reads it from there.
    EventManager::Listen(EventIds::Event_Change_AttackTarget, Call<&AttackPopup::InitUI>(*this));
    EventManager::Listen(EventIds::Event_Attack_Complete, Call<&AttackPopup::OnAttackComplete>(*this));
}

Routine AttackPopup::Shoot(int index) {
    const Node& target = *btnAttackList[size_t(index)].node;
    Aim({btnAttackList[0].animator, btnAttackList[1].animator, btnAttackList[2].animator}, index);
    co_await Launch();
    co_await Fly(target);
    SoundManager::PlayFx(SoundConst::Hit);
    Hit(target);
    co_await Seconds(1);
}

Routine AttackPopup::Ask(int64_t rival) {
    // Cleared before the request goes out, or the wait below would end at once on the previous
    // outcome. It also opens the way for OnAttackComplete to take a reply.
    mOutcome.reset();
    NetProxy::ReqAttackBuilding(rival, {*this, [this](Outcome outcome) { mOutcome = outcome; }});
    co_await Until([this] { return mOutcome.has_value(); });
}

void AttackPopup::OnAttackComplete(const Record<pb::STC_ATTACK_MSG>& reply) {
    // The reply therefore has to come before the callback in Ask sets the outcome, as a later one
    // is dropped.
    if (!mOutcome) resultData = reply;  // else it is of an attack that was given up
}

Routine AttackPopup::ElfAttack() {
    constexpr int kAttackPet = 2;
    // The pet's own popup closes after its 3 s, and only then does the second shot fly.
    co_await UIManager::ShowUntilClosed(PopupConst::AttackElfAnimationPopup, kAttackPet);
    const Node& target = *btnAttackList[size_t(attackIndex)].node;
    SoundManager::PlayFx(SoundConst::LauncherShot);
    co_await Fly(target);
    Hit(target);
    co_await Seconds(1);
}

void AttackPopup::ShowResultPage() {
    UIManager::ClosePopup(PopupConst::AttackListPopup);  // which can be opened while the shot flies
    UIManager::ShowPopup(AttackResultOf(*resultData), resultData);
}

void AttackPopup::GiveUp() {
    UIManager::ClosePopup(PopupConst::AttackListPopup);
    ToastManager::ShowToastWithTextKey("yichang_tips");
    ClosePopup();
    // No result screen follows on this way, so the spin has to be ended here.
    SpinComplete();
}

void AttackPopup::InitUI() {
    // Set first, because UpdateGateInfo takes the state of the rival's buildings from it.
    attackTargetData = Global::playerData->AttackTarget;
    m_TextCoinValue.text->text = GameUtils::ConvertNumberToString(attackTargetData->maxattackcoin());
    m_TextCupValue.text->text = std::to_string(attackTargetData->cup());
    ShowPlayer(attackTargetData, m_PlayerIcon.image, m_HeadBox.image, m_PlayerName.text);

    UpdateGateInfo(RivalChapter(attackTargetData));
    ShowTargets();
}

void AttackPopup::UpdateGateInfo(int chapter) {
    const CfgCivilizationItem& row = CfgData::CfgCivilization->Row(chapter);
    ShowVillage(row, *m_CityContainer.rawImage, *m_CityContainer_Icon.rawImage, *m_SkeNode.node);
    m_VillageBuildings.villageBuildings->Show(chapter, attackTargetData->civilization());
    const std::string places[] = {row.attackTargetPos1(), row.attackTargetPos2(), row.attackTargetPos3()};
    // Each place is a text with its coordinates parted by '|', and belongs to the button of the
    // same position in the array.
    for (size_t i = 0; i < btnAttackList.size(); ++i)
        btnAttackList[i].node->transform.SetLocalPosition(Tool::Str2Vector3(places[i], '|'));
}

// One after another.
void AttackPopup::ShowTargets() {
    float delay = 0;
    for (const auto& button : btnAttackList) {
        // Hidden first, so that the targets appear anew after a failed try or a change of rival.
        button.node->SetActive(false);
        // The delay is raised before it is used, so the three buttons appear after 0.2, 0.4 and
        // 0.6 s.
        CoroutineRunner::DelayCall(delay += 0.2f, {*button.node, [button] {
                                                       button.node->SetActive(true);
                                                       button.animator->Play("target_icon_Charge");
                                                   }});
    }
}

void AttackPopup::OnAttackClick(int index) {
    attackIndex = index;
    isAttacking = true;
}

// For whoever arranges a new chapter's village: shows it, and tells where its parts stand.
void AttackPopup::OnMessage(std::string_view method, const std::string& text) {
    if (method == "Test") UpdateGateInfo(std::atoi(text.c_str()));
    if (method != "PrintCfgParam") return;
    // An image that has no texture yet gives an empty name, so the line can be logged at any time.
    const auto name = [](const auto& image) { return image.rawImage->texture ? image.rawImage->texture->name : ""; };
    engine::Log::Error("{}  {}  {}  {}  {}  {}", name(m_CityContainer), name(m_CityContainer_Icon),
                       PlaceText(*m_CityContainer_Icon.node), PlaceText(*btnAttackList[0].node),
                       PlaceText(*btnAttackList[1].node), PlaceText(*btnAttackList[2].node));
}

}  // namespace VX
