/*
 * Keeps the figures around the reels in step with the player's data. Events refresh the rival and
 * the pet, the page's onMoveIn refreshes the sky, and Update looks again at the pet and the finger
 * every so many frames, for changes that come with time and not with an event. UpdateElf loads a
 * newly chosen pet, ShowElf decides which figure is visible, and PlayElf picks its animation.
 */
#include "core/CoroutineRunner.h"
#include "core/EventManager.h"
#include "core/GameUtils.h"
#include "core/Tool.h"
#include "data/CfgData.h"
#include "data/Global.h"
#include "data/events/PetEvents.h"
#include "data/events/PlayerEvents.h"
#include "data/events/SlotEvents.h"
#include "data/popups/PetPopups.h"
#include "data/tables/ActivityTables.h"
#include "engine/motion/Skeleton.h"
#include "game/main/Leaving.h"
#include "game/slots/MysteryMachineWindow.h"
#include "ui/players/PetFigure.h"
#include "ui/screens/PopupBase.h"
#include "ui/screens/UIManager.h"
#include "ui/widgets/ExButton.h"

namespace VX {

using engine::Call;

// Who and what stands around the reels: the richest rival, the player's pet or an egg, the sky of the hour, and
// the finger that shows new players where to press.
class SlotFigures : public engine::Component {
public:
    using Component::Component;
    void Awake() override;
    void Start() override;
    void Update() override;

private:
    void UpdateKingPlayer();
    // A change of rival shows after a second, whereas ForceUpdateInfo goes straight to
    // UpdateKingPlayer.
    void KingPlayerLater() { CoroutineRunner::DelayCall(1, Call<&SlotFigures::UpdateKingPlayer>(*this)); }
    void UpdateElf();
    void ShowElf();
    void PlayElf();
    void OpenPets();
    void UpdateSlotBg();
    void CheckFinger();
    static bool HasPets() { return !LIST(Global::playerData->playerPet, pets).Empty(); }
    // A pet is hungry once its countdown has reached 0.
    static bool IsHungry(const pb::Pet& pet) { return pet.hungercdtime() < 1; }

    engine::Bound<> m_Rival{*this, "Rival"};
    engine::Bound<engine::Text> m_NameText{*this, "NameText"}, m_SteelNum{*this, "SteelNum"};
    engine::Bound<engine::Image> m_PlayerPic{*this, "PlayerPic"}, m_PicFrame{*this, "PicFrame"};
    engine::Bound<> m_SkPetNode{*this, "SkPetNode"}, m_ImgHungry{*this, "ImgHungry"}, m_ImgEgg{*this, "ImgEgg"},
        m_Finger{*this, "Finger"}, m_FingerToSpins{*this, "FingerToSpins"};
    engine::Bound<engine::Skeleton> m_SkPet{*this, "SkPet"}, m_SkEgg{*this, "SkEgg"};
    engine::Bound<ExButton> m_ImgSprite{*this, "ImgSprite"};
    engine::Bound<engine::RawImage> m_SlotBg{*this, "SlotBg"}, m_SlotCloud{*this, "SlotCloud"};
    int mPetId = 0;                              // at the player's side
    // Both start at their limits, so the first Update already runs the two checks; after that they
    // run every 101 and every 21 frames.
    int mCountTime = 100, mCountGuideTime = 20;  // frames
    float mPlayPetAnimTimer = 0;
};

COMPONENT(SlotFigures);

void SlotFigures::Awake() {
    // They stay hidden until Start calls UpdateElf, which knows which of them fits.
    for (engine::Node* figure : {m_SkEgg.node, m_SkPetNode.node, m_ImgEgg.node}) figure->SetActive(false);
}

void SlotFigures::Start() {
    m_ImgSprite.exButton->onClick += Call<&SlotFigures::OpenPets>(*this);
    EventManager::Listen(EventIds::Event_Update_KingPlayer, Call<&SlotFigures::KingPlayerLater>(*this));
    EventManager::Listen(EventIds::ForceUpdateInfo, Call<&SlotFigures::UpdateKingPlayer>(*this));
    EventManager::Listen(EventIds::Event_Pet_Selected_Change, Call<&SlotFigures::UpdateElf>(*this));
    EventManager::Listen(EventIds::PlayerRefreshed, Call<&SlotFigures::UpdateElf>(*this));
    EventManager::Listen(EventIds::HideSpinBtnFinger, Call<&SlotFigures::CheckFinger>(*this));
    UpdateKingPlayer();
    UpdateElf();
    UpdateSlotBg();
    node.Get<MysteryMachineWindow>()->onMoveIn += Call<&SlotFigures::UpdateSlotBg>(*this);
}

void SlotFigures::Update() {
    if (++mCountGuideTime > 20) {
        mCountGuideTime = 0;
        CheckFinger();
    }
    if (++mCountTime > 100) {
        mCountTime = 0;
        ShowElf();
    }
    constexpr float kPlayedAgain = 5;
    // The timer is exactly 0 at the start and after each reset, so the animation is started anew
    // about every 5 seconds.
    if (mPlayPetAnimTimer == 0) PlayElf();
    mPlayPetAnimTimer += float(engine::Time::delta);
    if (mPlayPetAnimTimer >= kPlayedAgain) mPlayPetAnimTimer = 0;
}

void SlotFigures::UpdateKingPlayer() {
    const auto& rival = Global::playerData->RichlingData;
    m_Rival.node->SetActive(rival != nullptr);
    // Without a rival the whole group is hidden and its old texts may stay.
    if (!rival) return;
    m_NameText.text->text = rival->playername();
    m_SteelNum.text->text = GameUtils::ConvertNumberToString(rival->totalcoin());
    Global::playerData->LoadOtherHeadImg(RECORD(rival, headimage), m_PlayerPic.image);
    Global::playerData->LoadHeadBox(m_PicFrame.image, rival->vip());
}

// ---- The pet ----

void SlotFigures::UpdateElf() {
    const auto pet = Global::playerData->GetSelectedPet();
    m_ImgSprite.exButton->SetObstacle(HasPets() ? "" : CfgData::GetText("pet_none_text"));
    ShowElf();
    const int id = pet ? pet->id() : 0;
    // The new id is stored even when there is no pet, as 0, so taking the same pet again later
    // loads it again. An update that finds the same pet leaves the loaded figure alone.
    if (std::exchange(mPetId, id) == id || !pet) return;
    LoadPetFigure(*m_SkPet.skeleton, pet->id(), Call<&SlotFigures::PlayElf>(*this));
}

void SlotFigures::ShowElf() {
    const auto pet = Global::playerData->GetSelectedPet();
    // A chosen pet shows its own figure, pets without a chosen one show the moving egg, and a
    // player without pets sees the egg picture.
    m_SkEgg.node->SetActive(!pet && HasPets());
    m_ImgEgg.node->SetActive(!HasPets());  // a picture can be grey
    m_SkPetNode.node->SetActive(bool(pet));
    m_ImgHungry.node->SetActive(pet && IsHungry(*pet));
}

void SlotFigures::PlayElf() {
    // It is called when the figure has loaded and again by the timer, which is how a pet that has
    // become hungry changes its animation without being loaded anew.
    const auto pet = Global::playerData->GetSelectedPet();
    if (!pet) return m_SkEgg.skeleton->Play("animation", false);
    const CfgPetItem& row = CfgData::CfgPet->Row(pet->id());
    m_SkPet.skeleton->Play(IsHungry(*pet) ? row.animElfUnactive() : row.animElfActive(), true);
}

void SlotFigures::OpenPets() {
    StopAutoSpin("pet_button");
    SwipeManager::Press(*m_ImgSprite.node, {*this, [] { UIManager::ShowPopup(PopupConst::PetsPopup); }});
}

// ---- Sky and finger ----

void SlotFigures::UpdateSlotBg() {
    const int hour = engine::Time::Local().tm_hour;
    // Hours 6 to 19 are both included: 19:59 still gets "zhuanpandb_", 20:00 gets "zhuanpandh_".
    // The hour is read only at the start and when the page comes to the front, so the sky doesn't
    // change under the player's eyes.
    const std::string time = hour >= 6 && hour <= 19 ? "zhuanpandb_" : "zhuanpandh_";
    Tool::LoadImage(*m_SlotBg.rawImage, time + "1");
    Tool::LoadImage(*m_SlotCloud.rawImage, time + "2");
}

void SlotFigures::CheckFinger() {
    const PlayerData& player = *Global::playerData;
    // The hint is for players with 2 to 16 counted spins and a civilization level of at most 4,
    // while the reels rest and no guide is running.
    const bool shows = node.Get<MysteryMachineWindow>()->IsSpinCompleted() && player.GetCiviUpdateLv() <= 4 &&
                       player.SpinCounter >= 2 && player.SpinCounter <= 16 && !player.IsShowGuide;
    // At most one finger shows: the first while there are spins to use, the other when there are
    // none.
    m_Finger.node->SetActive(shows && player.Spins() > 0);
    m_FingerToSpins.node->SetActive(shows && player.Spins() < 1);
}

}  // namespace VX
