/*
 * Shows the mines as pictures that change with level, damage, buffs and what is ready to exchange,
 * and leads on to the upgrade, speed and exchange popups. SetData redraws from the shared player
 * data and OwnMine, so the events that call it need to carry no values. The exchange hints are
 * redrawn apart from it, by OnMysteryMineRedDotUpdate; OnRefreshed does both. A routine refreshes
 * the buffs every second between events.
 */
#include <array>

#include "core/EventManager.h"
#include "core/GameUtils.h"
#include "core/Tool.h"
#include "data/CfgData.h"
#include "data/GlobalParam.h"
#include "data/Mines.h"
#include "data/events/MineEvents.h"
#include "data/events/PlayerEvents.h"
#include "data/popups/CommonPopups.h"
#include "data/popups/MinePopups.h"
#include "engine/motion/Animation.h"
#include "engine/widgets/RawImage.h"
#include "ui/boxes/Tip.h"
#include "ui/effects/EffectUtils.h"
#include "ui/screens/PopupBase.h"
#include "ui/screens/UIManager.h"
#include "ui/texts/StaticLabel.h"
#include "ui/widgets/ExButton.h"

namespace VX {

using engine::Bound, engine::Call, engine::RawImage;

// The player's three mines, and the ways to their upgrades and to the exchange of what they make. What goes on there
// is told by others on the same node: CoinMine, MineMerchant, MineQuest and MineWorks.
class GoldHolePopup : public PopupBase {
public:
    using PopupBase::PopupBase;
    void Start() override;
    // Whoever listens for ForceUpdateInfo is told once this screen goes away, since levels and
    // stocks may have changed while it was open.
    void OnDestroy() override { EventManager::Broadcast(EventIds::ForceUpdateInfo); }

private:
    using Smoke = std::array<Bound<>, 3>;  // by how badly the mine is damaged
    struct Buff {                          // makes a mine faster for a while
        int mine;
        Bound<ExButton> badge;
        Tip tip;
        Bound<StaticLabel> value;
        Bound<engine::Text> time;
    };

    void BindButtons();
    void OpenUpgrade();
    void OpenExchange();

    // A refresh of the player may alter both the pictures and the number of possible exchanges, so
    // both parts are redrawn. An upgrade redraws SetData alone.
    void OnRefreshed() { SetData(), OnMysteryMineRedDotUpdate(); }
    void SetData();
    void ShowPictures();
    static void ShowSmoke(const Smoke& smoke, int damageLevel);
    void ShowBuffs();
    engine::Routine CountdownTime();
    void OnMysteryMineRedDotUpdate();

    void OnCollected();

    Bound<RawImage, ExButton> m_ImgMineDoor1{*this, "ImgMineDoor1"}, m_ImgMine{*this, "ImgMine"},
        m_ImgTree{*this, "ImgTree"};
    Bound<RawImage> m_ImgBowl1{*this, "ImgBowl1"};
    Bound<engine::Image, ExButton> m_BtnHolyWater{*this, "BtnHolyWater"}, m_BtnCrystal{*this, "BtnCrystal"};
    CloseButton m_CloseBtn{*this, "CloseBtn"};
    Bound<ExButton> m_BtnChange{*this, "BtnChange"}, m_BtnUpgrade{*this, "BtnUpgrade"}, m_ImgTip{*this, "ImgTip"};
    Bound<> m_BtnChangeDot{*this, "BtnChange/reddot"}, m_ChangeGlow{*this, "ChangeGlow"};
    Bound<engine::Animation> m_BtnChangeIcon{*this, "BtnChangeIcon"};
    Bound<engine::Text> m_ImgShieldBoxNum{*this, "ImgShieldBoxNum"};
    // The index in each array is the damage level minus one: CoinSmoke_01 is for level 1,
    // CoinSmoke_03 for level 3 and above.
    const Smoke m_CoinSmoke{{{*this, "CoinSmoke_01"}, {*this, "CoinSmoke_02"}, {*this, "CoinSmoke_03"}}},
        m_TreeSmoke{{{*this, "TreeSmoke_01"}, {*this, "TreeSmoke_02"}, {*this, "TreeSmoke_03"}}},
        m_DiamondSmoke{{{*this, "DiamondSmoke_01"}, {*this, "DiamondSmoke_02"}, {*this, "DiamondSmoke_03"}}};
    // Gold has no entry here, so no buff badge is shown for it. Entries are matched to their mine
    // by the id in the first field, not by position.
    const std::array<Buff, 2> mBuffs{{{GoldHoleType::crystal,
                                       {*this, "ImgCrystale"},
                                       {*this, "ImgTipCrystale"},
                                       {*this, "TxtCrystaleTip"},
                                       {*this, "TxtCryStaleTime"}},
                                      {GoldHoleType::Water,
                                       {*this, "ImgWater"},
                                       {*this, "ImgTipWater"},
                                       {*this, "TxtWaterTip"},
                                       {*this, "TxtWaterTime"}}}};
};

COMPONENT(GoldHolePopup);

void GoldHolePopup::Start() {
    BindButtons();
    EventManager::Listen(EventIds::GoldHoleCollectSuc, Call<&GoldHolePopup::OnCollected>(*this));
    EventManager::Listen(EventIds::GoldHoleUpgradeSuc, Call<&GoldHolePopup::SetData>(*this));
    EventManager::Listen(EventIds::PlayerRefreshed, Call<&GoldHolePopup::OnRefreshed>(*this));
    EventManager::Listen(EventIds::Event_Mine_RedDot_Update, Call<&GoldHolePopup::OnRefreshed>(*this));
    // The smoke effects are sorted relative to this popup's own base order, so this has to be done
    // for all nine nodes, including those that are hidden at first.
    for (const Smoke* smoke : {&m_CoinSmoke, &m_TreeSmoke, &m_DiamondSmoke})
        for (const auto& level : *smoke) Tool::FixEffectDepth(*level.node, GetBaseOrderId());
    SetData();
    StartRoutine(CountdownTime());

    // The flag is set by GoldHoleNoticePopup before it asks for the mines. Reading and clearing it
    // in one step means the exchange opens by itself this once, and not again the next time the
    // player comes here.
    if (std::exchange(Global::playerData->isAutoOpenExchange, false)) OpenExchange();
    OnMysteryMineRedDotUpdate();
}

// Several pictures share one handler: the water, the crystals and the change button lead to the
// exchange, while the mines themselves and the upgrade button lead to the upgrades.
void GoldHolePopup::BindButtons() {
    m_ImgTip.exButton->onClick += {*this, [] { UIManager::ShowPopup(PopupConst::MinerSpeedPopup); }};
    for (ExButton* button : {m_BtnCrystal.exButton, m_BtnHolyWater.exButton, m_BtnChange.exButton})
        button->onClick += Call<&GoldHolePopup::OpenExchange>(*this);
    for (ExButton* button : {m_ImgMine.exButton, m_ImgTree.exButton, m_BtnUpgrade.exButton, m_ImgMineDoor1.exButton})
        button->onClick += Call<&GoldHolePopup::OpenUpgrade>(*this);
    for (const Buff& buff : mBuffs) {
        // The captured reference points at an element of the member array, not at a copy made by
        // the loop, so it stays valid for as long as the popup does.
        buff.badge.exButton->onClick += {*this, [&buff] { buff.tip.node->SetActive(true); }};
    }
}

void GoldHolePopup::OpenUpgrade() { UIManager::ShowPopup(PopupConst::GoldHoleLvUpPopup); }

void GoldHolePopup::OpenExchange() { UIManager::ShowPopup(PopupConst::GoldHoleExchangePopup); }

// ---- What it shows ----

void GoldHolePopup::SetData() {
    const auto& village = Global::playerData->CivilizationData;
    // The village record may be empty; the shield count then reads 0.
    m_ImgShieldBoxNum.text->text = std::to_string(village ? village->shield() : 0);
    ShowPictures();
    ShowSmoke(m_CoinSmoke, OwnMine(GoldHoleType::Gold).damagelevel());
    ShowSmoke(m_TreeSmoke, OwnMine(GoldHoleType::Water).damagelevel());
    ShowSmoke(m_DiamondSmoke, OwnMine(GoldHoleType::crystal).damagelevel());
    ShowBuffs();
}

void GoldHolePopup::ShowPictures() {
    // Picks one of ten numbered pictures by level. Gold at level 250 with 100 levels to a stage
    // gives 250 / 100 + 1 = 3, so goldHole_gold3. At level 1000 the sum is 11, and the cap brings
    // it back to 10, the last picture.
    const auto show = [](RawImage& image, const char* name, int level, int levelsOfAStage) {
        Tool::LoadImage(image, name + std::to_string(std::min(level / levelsOfAStage + 1, 10)));
    };
    show(*m_ImgMineDoor1.rawImage, "goldHole_gold", OwnMine(GoldHoleType::Gold).level(), 100);
    show(*m_ImgMine.rawImage, "goldHole_mine", OwnMine(GoldHoleType::crystal).level(), 20);
    show(*m_ImgTree.rawImage, "goldHole_tree", OwnMine(GoldHoleType::Water).level(), 20);

    // What the mines make lies in something that grows with them: two levels for each, in the order of their ids.
    const auto stageOf = [levels = CfgData::GetParamInts(GlobalParam::MineStages)](int mine) {
        // Mine 1 uses entries 0 and 1 of the list, mine 2 entries 2 and 3, mine 3 entries 4 and 5.
        // The stage starts at 1 and rises by one for each threshold reached: with thresholds 20
        // and 50, level 19 gives 1, level 20 gives 2 and level 50 gives 3. If the list is too
        // short, the missing thresholds are skipped rather than read past its end.
        int stage = 1;
        for (size_t i = size_t(mine - 1) * 2; i < std::min(size_t(mine) * 2, levels.size()); ++i)
            stage += OwnMine(mine).level() >= levels[i];
        return stage;
    };
    const PlayerData& player = *Global::playerData;
    Tool::LoadImage(*m_ImgBowl1.rawImage, fmt::format("goldHole_Pot{}", stageOf(GoldHoleType::Gold)));
    // The picture's name joins the stage with whether at least one exchange is possible, so both a
    // level change and a change in stock call for a new picture.
    Tool::LoadImage(*m_BtnHolyWater.image,
                    fmt::format("hu{}{}", stageOf(GoldHoleType::Water), player.GetWaterChangeNum() >= 1 ? "_f" : ""));
    Tool::LoadImage(*m_BtnCrystal.image, fmt::format("crystal_box{}_{}", stageOf(GoldHoleType::crystal),
                                                     player.GetCrystalChangeNum() >= 1 ? "full" : "empty"));
}

void GoldHolePopup::ShowSmoke(const Smoke& smoke, int damageLevel) {
    // Damage beyond 3 uses the third smoke. For damage 0 no level in the loop matches, which turns
    // all three off; otherwise exactly one stays on, so a change of damage never leaves two
    // burning.
    const int shown = std::min(damageLevel, int(smoke.size()));
    for (int level = 1; level <= int(smoke.size()); ++level) smoke[size_t(level - 1)].node->SetActive(level == shown);
}

// Redraws badge and time from the data and does not count down by itself: the remaining time has
// to be lowered where the mines are kept. A badge disappears on the first call after its time has
// reached zero.
void GoldHolePopup::ShowBuffs() {
    for (const Buff& buff : mBuffs) {
        const pb::MineBuff& now = OwnMine(buff.mine).minebuff();
        buff.badge.node->SetActive(now.leftms() > 0);
        buff.value.staticLabel->SetParameter(now.value());
        buff.time.text->text = GameUtils::GetTimerString(now.leftms(), true);
    }
}

// Waits before it draws, because Start has already called SetData and with it ShowBuffs.
engine::Routine GoldHolePopup::CountdownTime() {
    while (true) {
        co_await engine::Seconds(1);
        ShowBuffs();
    }
}

void GoldHolePopup::OnMysteryMineRedDotUpdate() {
    const bool exchanges = Global::playerData->GetGoldHoleExchangeNum() > 0;
    m_BtnChangeDot.node->SetActive(exchanges);
    m_ChangeGlow.node->SetActive(exchanges);
    EffectUtils::SetPlaying(*m_BtnChangeIcon.animation, exchanges);
    // With the animation off, the icon is set upright again instead of keeping whatever angle it
    // had reached.
    if (!exchanges) m_BtnChangeIcon.node->transform.localRotation = {};
}

void GoldHolePopup::OnCollected() {
    // The pictures are redrawn before the checks below, so the screen is up to date even when the
    // exchange is not opened.
    SetData();
    // Two late replies come at once: what the other one has brought is seen first.
    if (UIManager::ContainsOpenPopup(PopupConst::CommonRewardPopup)) return;
    if (Global::playerData->GetGoldHoleExchangeNum() > 0) OpenExchange();
}

}  // namespace VX
