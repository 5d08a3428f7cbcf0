/*
 * Sells upgrades for the village's buildings, with one row for each type in the configured order
 * and a button that raises several at once. UpdateUI brings the rows up to date from the player
 * data, and ShowAutoBuy then adds up what the rows hold, so the rows must come first. Buying only
 * sends a request. The upgrade event later redraws the rows and plays the effect on those that
 * rose, while a change of coins or refreshed player data just redraws. If the player can go on to
 * the next chapter when the popup starts, none of this is set up.
 */
#include "core/CoroutineRunner.h"
#include "core/EventManager.h"
#include "core/GameUtils.h"
#include "core/Tool.h"
#include "data/CfgData.h"
#include "data/CfgDataEx.h"
#include "data/Global.h"
#include "data/GlobalParam.h"
#include "data/Villages.h"
#include "data/events/MainEvents.h"
#include "data/events/PlayerEvents.h"
#include "data/events/VillageEvents.h"
#include "game/village/LevelUpEffect.h"
#include "game/village/VillageBuildings.h"
#include "net/NetProxy.h"
#include "ui/screens/PopupBase.h"
#include "ui/texts/StaticLabel.h"
#include "ui/widgets/ExButton.h"

namespace VX {

using engine::Bound, engine::Call, engine::Color;

namespace {

// A building: what its level gives, and what the next one costs.
class BuildingShopItem : public engine::Component {
public:
    using Component::Component;
    // The id that the server knows the building by, not its type. UpdateUI fills it in, and both
    // Buy and the popup's RefreshUI rely on it.
    int buildingId = 0;
    int64_t levelUpCoinCost = 0;  // 0: it can't rise any more
    bool isMaxLv = false;         // it is done with the chapter, or waits for the others

    void Init(int type, int baseOrderId);
    void UpdateUI(int villageLevel);
    void Buy() { NetProxy::ReqBuildingUpgrade(buildingId); }
    void PlayLevelUp() { m_Fx_shengjianniu.levelUpEffect->Play(); }

private:
    void ShowCost(int64_t cost, bool waits);

    // Despite its name colorRed is a grey, as its three channels are nearly equal.
    static inline const Color colorYellow = Color::Hex("#AD7B4EFF"), colorRed = Color::Hex("#898B89FF");
    Bound<engine::Image> m_ImgBuilding{*this, "ImgBuilding"}, m_ImgAttr{*this, "ImgAttr"},
        m_ImgCoinCost{*this, "ImgCoinCost"}, m_ImgComplete{*this, "ImgComplete"};
    Bound<engine::Text> m_TextAttr{*this, "TextAttr"}, m_TextCoinCost{*this, "TextCoinCost"};
    Bound<ExButton> m_BtnBuy{*this, "BtnBuy"};
    Bound<LevelUpEffect> m_Fx_shengjianniu{*this, "Fx_shengjianniu"};
    int buildingType = BuildingType::None;
};

COMPONENT(BuildingShopItem);

// Runs once for each row, before the first UpdateUI, which finds the building by the type kept
// here. The click handler is added here because UpdateUI runs again and again and would add
// another each time.
void BuildingShopItem::Init(int type, int baseOrderId) {
    buildingType = type;
    Tool::LoadImage(*m_ImgBuilding.image,
                    VillageBuildings::PictureOf(ShownChapter(Global::playerData->CivilizationData), type));
    m_BtnBuy.exButton->onClick += Call<&BuildingShopItem::Buy>(*this);
    Tool::FixEffectDepth(*m_Fx_shengjianniu.node, baseOrderId);
}

void BuildingShopItem::UpdateUI(int villageLevel) {
    const auto building = Global::playerData->GetBuildingByType(buildingType);
    // A type that the player has no building for hides its row. If it never had one, its cost is
    // still 0, which keeps it out of the popup's sums.
    node.SetActive(bool(building));
    if (!building) return;
    buildingId = building->id();
    const int level = building->level();
    // A building may rise while it is level with the village or behind it: at village level 3, one
    // at level 3 can be bought, and one at level 4 waits.
    const bool isHighest = level == CfgData::GetMaxBuildingLv(), waits = level > villageLevel;
    const bool isChapterDone = level == CfgData::GetEndLv(Global::playerData->CivilizationId);
    // The cost is set to 0 without asking only when the level is both the highest of all and the
    // last of the chapter. At the end of other chapters, or while the building waits, the price is
    // still worked out and shown, although the button is gone.
    const int64_t cost = isHighest && isChapterDone ? 0 : UpgradeCost(*building);
    const auto& now = LevelRow(*building);

    isMaxLv = isChapterDone || waits || cost == 0;
    m_BtnBuy.node->SetActive(!isMaxLv);
    m_ImgComplete.node->SetActive(isMaxLv);
    ShowCost(cost, waits);

    Tool::LoadImage(*m_ImgAttr.image, CfgData::GetAttrIcon(now.type()), true);
    m_TextAttr.text->text =
        "+" + (now.type() == AttributeType::CoinProduce ? CfgData::GetText("attr_coin_speed_text", now.attrValue())
                                                        : std::to_string(now.attrValue()));
}

void BuildingShopItem::ShowCost(int64_t cost, bool waits) {
    levelUpCoinCost = cost;
    m_ImgCoinCost.node->SetActive(cost != 0);
    m_TextCoinCost.text->text = cost != 0 ? GameUtils::GetFormatAmountString(cost) : "";
    // Marks a price only if coins are what is missing. With 500 coins a price of 800 gets
    // colorRed, but on a row that waits for the others it stays yellow, since more coins wouldn't
    // help there.
    m_TextCoinCost.text->color = !waits && Global::playerData->Coin < cost ? colorRed : colorYellow;
}

}  // namespace

// The village's buildings, to raise one by one or all at once. They rise in step: one that is ahead waits until the
// others have caught up.
class BuildingShopPopup : public PopupBase {
public:
    using PopupBase::PopupBase;
    void Awake() override { ShowOpenEffect(); }
    void Start() override;
    void OnMessage(std::string_view method, const std::string&) override {
        if (method == "YieldAuto") YieldAuto();
    }

private:
    static bool GoesOn();
    void OnRefreshed() {
        if (!GoesOn()) UpdateUI();
    }
    void RefreshUI(const List<pb::Building>& changed);
    void UpdateUI();
    void ShowAutoBuy();
    void AutoLvUpdate();
    void YieldAuto();

    Bound<> m_Content{*this, "Content"}, m_BuildingShopItem{*this, "BuildingShopItem"};
    CloseButton m_CloseBtn{*this, "CloseBtn"};
    Bound<ExButton> m_BtnAutoBuy{*this, "BtnAutoBuy"};
    Bound<engine::Text> m_TxtBldLv{*this, "TxtBldLv"}, m_TextAutoCost{*this, "TextAutoCost"};
    Bound<> m_AutoCost{*this, "AutoCost"}, m_TextBuy{*this, "BtnAutoBuy/TextBuy"};
    Bound<StaticLabel> m_TextSome{*this, "TextSome"};
    std::vector<BuildingShopItem*> items;
};

COMPONENT(BuildingShopPopup);

// To the next chapter: the way there may have been refused, or its reply was lost.
bool BuildingShopPopup::GoesOn() {
    PlayerData& player = *Global::playerData;
    // The chapter is compared first, so in the last one the check for the next isn't run at all.
    return player.CivilizationId < CfgData::GetParamInt(GlobalParam::Chapters) && player.OpenNextCivilizationCheck();
}

void BuildingShopPopup::Start() {
    if (GoesOn()) return;

    m_BtnAutoBuy.exButton->onClick += Call<&BuildingShopPopup::AutoLvUpdate>(*this);
    EventManager::Listen(EventIds::Event_Building_Upgrade, Call<&BuildingShopPopup::RefreshUI>(*this));
    EventManager::Listen(EventIds::Event_TopResBar_Update_Coin, Call<&BuildingShopPopup::UpdateUI>(*this));
    EventManager::Listen(EventIds::PlayerRefreshed, Call<&BuildingShopPopup::OnRefreshed>(*this));

    for (const int type : CfgDataEx::buildingOrderList) {
        engine::Node& row = engine::Node::Copy(*m_BuildingShopItem.node, *m_Content.node);
        // The popup only borrows these pointers and never deletes them. The order of the list
        // matters, as it decides which buildings the coins are counted for first.
        items.push_back(row.Get<BuildingShopItem>());
        items.back()->Init(type, GetBaseOrderId());
    }
    UpdateUI();
}

void BuildingShopPopup::UpdateUI() {
    const int level = Global::playerData->GetCiviUpdateLv();
    m_TxtBldLv.text->text = CfgData::GetText("lv_x_text", level);
    for (auto* item : items) item->UpdateUI(level);
    ShowAutoBuy();
}

// The server raises one building after the other as far as the coins go. So does the button say, unless they are enough
// for all, or for none.
void BuildingShopPopup::ShowAutoBuy() {
    // Goes through the rows in order and takes each one that the coins left can still pay for.
    // With 100 coins and costs of 60, 50 and 30 it takes 60, passes over 50 because that would
    // make 110, and takes 30: some is 2, all is 3, costOfSome is 90 and costOfAll is 140.
    int all = 0, some = 0;
    int64_t costOfAll = 0, costOfSome = 0;
    for (const auto* item : items) {
        const int64_t cost = item->isMaxLv ? 0 : item->levelUpCoinCost;
        if (cost == 0) continue;
        ++all, costOfAll += cost;
        if (costOfSome + cost <= Global::playerData->Coin) ++some, costOfSome += cost;
    }
    // In the example above this is true, so the label says 2 of 3 and the price shown is 90. If
    // none or all can be paid for, the plain label and the full sum are shown.
    const bool isPart = some > 0 && some < all;
    m_TextBuy.node->SetActive(!isPart);
    m_TextSome.node->SetActive(isPart);
    m_TextSome.staticLabel->SetParameter(some, all);
    m_AutoCost.node->SetActive(all > 0);
    m_TextAutoCost.text->text = GameUtils::GetFormatAmountString(isPart ? costOfSome : costOfAll);
    m_BtnAutoBuy.exButton->SetObstacle(all > 0 ? "" : CfgData::GetText("build_done_text"));
    // Also holds when nothing is left to raise, since some can't be more than all.
    if (some == 0) m_BtnAutoBuy.exButton->SetGray(true);  // the server says why
}

void BuildingShopPopup::RefreshUI(const List<pb::Building>& changed) {
    // Comes before the effects because it refreshes the ids that the loop compares, including that
    // of a building whose row was hidden until now.
    UpdateUI();
    for (const auto& building : changed)
        for (auto* item : items)
            if (item->buildingId == building->id()) item->PlayLevelUp();
}

void BuildingShopPopup::AutoLvUpdate() {
    constexpr int kWhicheverTheServerChooses = -1;
    NetProxy::ReqBuildingUpgrade(kWhicheverTheServerChooses);
}

// For whoever tries out prices: raises each building once, as far as the coins go.
void BuildingShopPopup::YieldAuto() {
    int64_t sum = 0;
    for (auto* item : items) {
        // Uses the cost from the last UpdateUI. The sum is kept here because the requests go out
        // later, so the player's coins don't yet show what earlier rows will take. A row that is
        // too dear is passed over and cheaper ones after it are still bought: 100 coins and costs
        // of 60, 50 and 30 buy the first and the third.
        const int64_t cost = item->levelUpCoinCost;
        if (item->isMaxLv || cost <= 0 || Global::playerData->Coin < sum + cost) continue;
        sum += cost;
        CoroutineRunner::DelayCall(0.1f, Call<&BuildingShopItem::Buy>(*item));
    }
}

}  // namespace VX
