/*
 * Shows the player's pets side by side and lets the one in front be hatched, selected and fed.
 * MakePets builds the cells, and mCurPetIndex tells which one is in front; panels and buttons get
 * its data through Front. The buttons for hatching, selecting and feeding just send requests: the
 * screen changes when the server's answer arrives as an event, which updates the cells and ends in
 * ShowPet. Hunger and free food are counted down apart from that, by Update and by a coroutine.
 * Code that uses the front pet needs at least one cell.
 */
#include "core/EventManager.h"
#include "core/GameUtils.h"
#include "data/CfgData.h"
#include "data/Global.h"
#include "data/WithId.h"
#include "data/events/PetEvents.h"
#include "data/events/PlayerEvents.h"
#include "data/tables/ActivityTables.h"
#include "data/tables/CardTables.h"
#include "engine/scene/Need.h"
#include "engine/tween/Tween.h"
#include "engine/widgets/Slider.h"
#include "game/pets/PetItem.h"
#include "net/NetProxy.h"
#include "net/SyncAtEnd.h"
#include "ui/boxes/Tip.h"
#include "ui/lists/AddCell.h"
#include "ui/players/PetFigure.h"
#include "ui/screens/PopupBase.h"
#include "ui/widgets/ShowProgress.h"

namespace VX {

using engine::Bound, engine::Call, engine::Tween;
using Anim = PetItem::PetAnimationType;

namespace {

// The table has one key for type and level together: type 2 at level 15 is row 2015. This holds
// apart the types as long as levels stay below 1000.
const CfgPetLevelItem& LevelOf(const CfgPetItem& row, int level) {
    return CfgData::CfgPetLevel->Row(row.type() * 1000 + level);
}

}  // namespace

// The three pets. What is told below, and what the buttons do, is about the one in front.
class PetsPopup : public PopupBase {
public:
    using PopupBase::PopupBase;
    void Awake() override { ShowOpenEffect(); }
    void Start() override;
    void Update() override;

private:
    using enum PetItem::EggState;

    // Without pet data this gives the empty default message, so counts read as 0 and no pet counts
    // as selected.
    static const pb::PlayerPet& Pets() {
        const auto& pets = Global::playerData->playerPet;
        return pets ? *pets : pb::PlayerPet::default_instance();
    }
    Record<pb::Pet> Front() const {  // as it was last shown when the server tells no more of it
        const auto& shown = mItems[size_t(mCurPetIndex)]->PetData();
        // The cell keeps the record it was last given, so the current one is looked up by id in
        // the player data.
        const auto pet = LIST(Global::playerData->playerPet, pets).Find(WithId(shown->id()));
        return pet ? pet : shown;
    }
    void MakePets();
    void Listen();
    void PlacePets(bool animated);
    void Turn(int by);
    void ShowArrows();

    void ShowPet();
    static std::string UnlockText(const CfgPetItem& row);
    void ShowAttributes(const pb::Pet& pet, const CfgPetItem& row);
    static void TellPower(const CfgPetItem& row, int level, engine::Text& name, engine::Text& power);
    void ShowHunger();
    void ShowFreeFood();
    engine::Routine CountFreeFood();

    void OnPet(PetItem& pet);
    void OnFront() { OnPet(*mItems[size_t(mCurPetIndex)]); }
    void Feed(PetFoodType food) { NetProxy::ReqFeedPetFood(Front()->id(), food); }
    template <Anim animation>
    void Play(const Record<pb::Pet>& pet);
    void OnRefreshed();
    void OnFed(const Record<pb::STC_PET_FEED_MSG>& reply);

    // Read from the scene node, with these defaults: the distance between pets, the height and
    // scale of those not in front, and the seconds a turn takes.
    const float petMoveX = node.Setting("petMoveX", 482.0f), petMoveToY = node.Setting("petMoveToY", 69.0f),
                petAnimScale = node.Setting("petAnimScale", 0.8f), duration = node.Setting("duration", 0.6f);
    // In the order of the player's list. MakePets fills it once, and mCurPetIndex is a position in
    // it.
    std::vector<PetItem*> mItems;
    int mCurPetIndex = 0;
    int countTime = 0;  // frames until the hunger is looked at again

    Bound<> m_Pets{*this, "Pets"}, m_PetItem{*this, "PetItem"};
    CloseButton m_CloseBtn{*this, "CloseBtn"};
    Tip m_HelpPanel{*this, "HelpPanel"};
    Bound<ExButton> m_BtnLeft{*this, "BtnLeft"}, m_BtnRight{*this, "BtnRight"}, m_BtnHelp{*this, "BtnHelp"},
        m_BtnSelect{*this, "BtnSelect"}, m_BtnFreeFood{*this, "BtnFreeFood"}, m_BtnBigFood{*this, "BtnBigFood"},
        m_BtnExp{*this, "BtnExp"}, m_SmallEgg{*this, "HatchTab/Egg"};
    Bound<> m_LevelPanel{*this, "LevelPanel"}, m_UnlockPanel{*this, "UnlockPanel"}, m_HatchTab{*this, "HatchTab"},
        m_AttrPanel{*this, "AttrPanel"}, m_NextPanel{*this, "NextPanel"}, m_ImgHungry{*this, "ImgHungry"},
        m_LabelSelected{*this, "LabelSelected"}, m_LabelSelect{*this, "LabelSelect"}, m_Promise{*this, "Promise"};
    Bound<engine::Slider> m_Exp{*this, "Exp"};
    Bound<engine::Text> m_TextLevel{*this, "TextLevel"}, m_TextExp{*this, "TextExp"}, m_TextName{*this, "TextName"},
        m_TextUnlock{*this, "TextUnlock"}, m_TextAttrName{*this, "TextAttrName"}, m_TextAttr{*this, "TextAttr"},
        m_TextNextAttr{*this, "TextNextAttr"}, m_TextStar{*this, "TextStar"}, m_TextHunger{*this, "TextHunger"},
        m_TextFreeFood{*this, "TextFreeFood"}, m_TextBigFood{*this, "TextBigFood"}, m_TextPetExp{*this, "TextPetExp"},
        m_TextPromiseName{*this, "TextPromiseName"}, m_TextPromise{*this, "TextPromise"};
    Bound<engine::Image> m_ImgFreeFood{*this, "ImgFreeFood"}, m_ImgBigFood{*this, "ImgBigFood"};
};

COMPONENT(PetsPopup);

void PetsPopup::Start() {
    m_BtnHelp.exButton->onClick += {*this, [this] { m_HelpPanel.node->SetActive(true); }};
    MakePets();
    // The popup closes before the code below reads the front pet, which does not exist without
    // cells.
    if (mItems.empty()) return ClosePopup();

    PlacePets(false);
    ShowArrows();
    m_BtnLeft.exButton->onClick += {*this, [this] { Turn(-1); }};
    m_BtnRight.exButton->onClick += {*this, [this] { Turn(1); }};
    // Both buttons act like a tap on the front pet; OnPet decides by the lock state whether that
    // hatches or selects it.
    for (ExButton* button : {m_BtnSelect.exButton, m_SmallEgg.exButton})
        button->onClick += Call<&PetsPopup::OnFront>(*this);
    m_BtnFreeFood.exButton->onClick += {*this, [this] { Feed(PetFoodType::Free); }};
    m_BtnBigFood.exButton->onClick += {*this, [this] { Feed(PetFoodType::BigFood); }};
    m_BtnExp.exButton->onClick += {*this, [this] { NetProxy::ReqFeedPetExp(Front()->id()); }};
    StartRoutine(CountFreeFood());
    Listen();
}

// An egg that becomes ready and a pet that gets hungry pass animations for which PetItem has no
// case, so their cells go to Rest and show the idle look of the new state.
void PetsPopup::Listen() {
    EventManager::Listen(EventIds::Event_Pet_Unlock, Call<&PetsPopup::Play<Anim::EggBoom>>(*this));
    EventManager::Listen(EventIds::Event_Pet_Egg_Notify, Call<&PetsPopup::Play<Anim::EggIdleJump>>(*this));
    EventManager::Listen(EventIds::Event_Pet_Upgrade, Call<&PetsPopup::Play<Anim::LevelUp>>(*this));
    EventManager::Listen(EventIds::Event_PetEnterHungry, Call<&PetsPopup::Play<Anim::UnActive>>(*this));
    EventManager::Listen(EventIds::Event_Pet_Feed_Update, Call<&PetsPopup::OnFed>(*this));
    EventManager::Listen(EventIds::Event_Pet_Selected_Change, Call<&PetsPopup::ShowPet>(*this));
    EventManager::Listen(EventIds::PlayerRefreshed, Call<&PetsPopup::OnRefreshed>(*this));
    EventManager::Listen(EventIds::ForceUpdateInfo, Call<&PetsPopup::ShowPet>(*this));
}

// ---- The pets ----

void PetsPopup::MakePets() {
    // A pet without a row of its own gets no cell, so mItems can be shorter than this list and
    // positions in one do not fit the other.
    for (const auto& pet : LIST(Global::playerData->playerPet, pets)) {
        if (CfgData::CfgPet->Row(pet->id()).id() != pet->id()) continue;  // newer than the tables
        auto& item = AddCell<PetItem>(*m_PetItem.node, *m_Pets.node);
        item.SetData(pet);
        item.OnClickAction = Call<&PetsPopup::OnPet>(*this);
        mItems.push_back(&item);
    }
    // The selected pet comes to the front. If none is selected, it is the first that can hatch,
    // and failing that the first cell: with a locked egg, a ready egg and another locked egg the
    // index is 1.
    const bool hasSelected = Pets().selectpetid() > 0;
    const auto front = std::ranges::find_if(mItems, [hasSelected](const PetItem* item) {
        const pb::Pet& pet = *item->PetData();
        return hasSelected ? pet.id() == Pets().selectpetid() : pet.lock() == CanHatch;
    });
    mCurPetIndex = front == mItems.end() ? 0 : int(front - mItems.begin());
}

// Places are relative to the front pet. With index 1 of three and the default settings, the pets
// stand at x -482, 0 and 482, and the outer two are raised by 69 and scaled to 0.8.
void PetsPopup::PlacePets(bool animated) {
    for (int i = 0; i < int(mItems.size()); ++i) {
        engine::Node& pet = mItems[size_t(i)]->node;
        const bool isFront = i == mCurPetIndex;
        const engine::Vector3 place{petMoveX * float(i - mCurPetIndex), isFront ? 0 : petMoveToY, 0};
        const engine::Vector3 scale = engine::Vector3(1, 1, 1) * (isFront ? 1 : petAnimScale);
        // The first placing is immediate, as there is no earlier arrangement to move from; a turn
        // glides there.
        if (animated) {
            Tween::Move(pet, place, duration);
            Tween::Scale(pet, scale, duration);
        } else {
            pet.transform.SetLocalPosition(place);
            pet.transform.localScale = scale;
        }
    }
    // The last sibling is drawn over the others, so the neighbours do not cover the front pet.
    mItems[size_t(mCurPetIndex)]->node.SetAsLastSibling();
    ShowPet();
}

void PetsPopup::Turn(int by) {
    // At either end the index stays where it is: with three pets, a step right from 2 gives 2.
    // Clamping needs at least one cell, or the upper bound would be below 0.
    mCurPetIndex = std::clamp(mCurPetIndex + by, 0, int(mItems.size()) - 1);
    ShowArrows();
    PlacePets(true);
}

// An arrow disappears when no pet is left on its side. Its red dot tells that a pet somewhere on
// that side can hatch, not just the next one; the front pet counts for neither.
void PetsPopup::ShowArrows() {
    const auto canHatch = [](const PetItem* item) { return item->PetData()->lock() == CanHatch; };
    const auto front = mItems.begin() + mCurPetIndex;
    m_BtnLeft.node->SetActive(front != mItems.begin());
    m_BtnRight.node->SetActive(front + 1 != mItems.end());
    engine::Need(*m_BtnLeft.node, "ImgRedDot").SetActive(std::any_of(mItems.begin(), front, canHatch));
    engine::Need(*m_BtnRight.node, "ImgRedDot").SetActive(std::any_of(front + 1, mItems.end(), canHatch));
}

// ---- The one in front ----

void PetsPopup::ShowPet() {
    // Everything is drawn anew from the current record, so this can be called after whatever
    // change, also one to another pet.
    const auto pet = Front();
    const CfgPetItem& row = CfgData::CfgPet->Row(pet->id());
    // Levels above the table's highest are cut down to it, so that LevelOf is not asked for a row
    // beyond the end.
    if (pet->level() > row.maxLevel()) pet->set_level(row.maxLevel());

    const bool isHatched = pet->lock() == Hatched;
    // These parts make sense for a hatched pet alone. An egg gets the hatch tab if it is ready or
    // the unlock panel if it is locked.
    for (engine::Node* shown :
         {m_BtnSelect.node, m_LevelPanel.node, m_BtnFreeFood.node, m_BtnBigFood.node, m_BtnExp.node, m_AttrPanel.node})
        shown->SetActive(isHatched);
    m_HatchTab.node->SetActive(pet->lock() == CanHatch);
    m_UnlockPanel.node->SetActive(pet->lock() == Locked);
    m_TextUnlock.text->text = UnlockText(row);
    ShowHunger();
    m_Promise.node->SetActive(!isHatched);
    // A hatched pet shows its own level; an egg promises what the pet will do at level 1.
    isHatched ? ShowAttributes(*pet, row) : TellPower(row, 1, *m_TextPromiseName.text, *m_TextPromise.text);
    m_TextBigFood.text->text = GameUtils::ConvertNumberToString(Pets().bigfoodcount());
    m_TextPetExp.text->text = GameUtils::ConvertNumberToString(Pets().petexp());
    ShowFreeFood();
}

// The meaning of the unlock value depends on the type: for type 1 it is the id of a card group,
// whose name goes into the text, and for type 2 it is the number itself. Other types give an empty
// text.
std::string PetsPopup::UnlockText(const CfgPetItem& row) {
    enum { kCardGroup = 1, kTimes };
    switch (row.unlockType()) {
        case kCardGroup:
            return CfgData::GetText("pet_unlock_with_card",
                                    CfgData::GetText(CfgData::CfgCardGroup->Row(row.unlockValue()).name()));
        case kTimes:
            return CfgData::GetText("pet_unlock_with_times", row.unlockValue());
        default:
            return "";
    }
}

// What it does for the player.
void PetsPopup::TellPower(const CfgPetItem& row, int level, engine::Text& name, engine::Text& power) {
    const auto kind = PetKind(row.type());
    // The start of a text key, completed below: a raid pet uses pet_attr_raid_lbl for the name and
    // pet_attr_raid_desc for the power. Kinds other than raid and attack get the texts for
    // protection.
    const std::string attribute = kind == PetKind::Raid     ? "pet_attr_raid"
                                  : kind == PetKind::Attack ? "pet_attr_attack"
                                                            : "pet_attr_protect";
    name.text = CfgData::GetText(attribute + "_lbl");
    // The table holds hundredths, so a value of 2500 is shown as 25.
    power.text = CfgData::GetText(attribute + "_desc", LevelOf(row, level).value() / 100);
}

void PetsPopup::ShowAttributes(const pb::Pet& pet, const CfgPetItem& row) {
    m_TextLevel.text->text = std::to_string(pet.level());
    ShowProgress(*m_Exp.slider, *m_TextExp.text, pet.exp(), pet.maxexp());
    m_TextName.text->text = CfgData::GetText(row.name());
    TellPower(row, pet.level(), *m_TextAttrName.text, *m_TextAttr.text);

    const bool isSelected = pet.id() == Pets().selectpetid();
    m_LabelSelected.node->SetActive(isSelected);
    m_LabelSelect.node->SetActive(!isSelected);

    const bool rises = pet.level() < row.maxLevel();
    m_NextPanel.node->SetActive(rises);
    // At the highest level there is no next row to read, so the method ends with the panel hidden.
    if (!rises) return;
    const CfgPetLevelItem& next = LevelOf(row, pet.level() + 1);
    m_TextNextAttr.text->text = CfgData::GetText("pet_next_attr_desc", next.value() / 100);
    m_TextStar.text->text = std::to_string(next.star());
}

void PetsPopup::Update() {
    constexpr int kFramesBetween = 30;
    // The counter starts at 0, so the first frame shows the hunger at once. After that it runs
    // from 30 down to 0, which gives one refresh in 30 frames.
    if (--countTime > 0) return;
    countTime = kFramesBetween;
    // Frames can still come after Start found no pets and closed the popup, and ShowHunger needs a
    // front pet.
    if (!mItems.empty()) ShowHunger();
}

void PetsPopup::ShowHunger() {
    const auto pet = Front();
    m_TextHunger.text->text = GameUtils::GetTimerString(pet->hungercdtime(), true);
    // The lock state is checked as well, or an egg with no hunger time left would be marked as
    // hungry.
    m_ImgHungry.node->SetActive(pet->hungercdtime() < 1 && pet->lock() == Hatched);
}

// With food in stock the button shows how much there is. At 0 it is disabled and shows the time
// until the next food instead.
void PetsPopup::ShowFreeFood() {
    const int count = Pets().freefoodcount();
    m_BtnFreeFood.exButton->SetEnable(count > 0);
    m_TextFreeFood.text->text =
        count > 0 ? std::to_string(count) : GameUtils::GetTimerString(Pets().freefoodcdtime(), true);
}

// New food comes without an event.
engine::Routine PetsPopup::CountFreeFood() {
    // The body runs at once and then after each second's wait. The watcher is made once, outside
    // the rounds, so it can follow the countdown from one round to the next.
    for (SyncAtEnd next;; co_await engine::Seconds(1)) {
        ShowFreeFood();
        next.Watch(Pets().freefoodcdtime());
    }
}

// ---- What the player does ----

void PetsPopup::OnPet(PetItem& item) {
    // Taps on the neighbours do nothing; they come to the front by the arrows.
    if (&item != mItems[size_t(mCurPetIndex)]) return;
    const auto pet = Front();
    // A ready egg asks to be unlocked, and a hatched pet asks to be selected unless it already is.
    // A locked egg sends nothing.
    if (pet->lock() == CanHatch) NetProxy::ReqPetUnlock(pet->id());
    if (pet->lock() == Hatched && pet->id() != Pets().selectpetid()) NetProxy::ReqPetSelect(pet->id());
}

// The animation is a template argument, so each event can be bound to its own version while the
// event itself carries just the pet.
template <Anim animation>
void PetsPopup::Play(const Record<pb::Pet>& pet) {
    if (!pet) return;
    for (auto* item : mItems)
        if (item->PetData()->id() == pet->id()) item->SetData(pet, animation);
    // The lock state may have changed, and the red dots depend on it. ShowPet redraws the front
    // pet even if the event was about another one.
    ShowArrows();
    ShowPet();
}

void PetsPopup::OnRefreshed() {
    for (auto* item : mItems)
        if (const auto pet = LIST(Global::playerData->playerPet, pets).Find(WithId(item->PetData()->id())))
            item->Renew(pet);
    ShowArrows();
    ShowPet();
}

void PetsPopup::OnFed(const Record<pb::STC_PET_FEED_MSG>& reply) {
    const auto pet = RECORD(reply, pet);
    // Starts the eating animation and updates the panels; for a reply without a pet it does
    // nothing, and the loop below then skips every cell.
    Play<Anim::Eat>(pet);
    // The food flies from the icon of the kind that was fed, so both the picture and the starting
    // point come from that icon.
    const auto& food = reply->foodtype() == int(PetFoodType::BigFood) ? m_ImgBigFood : m_ImgFreeFood;
    for (auto* item : mItems)
        if (pet && item->PetData()->id() == pet->id())
            item->PlayEatEffect(food.image->sprite, food.node->transform.Position());
}

}  // namespace VX
