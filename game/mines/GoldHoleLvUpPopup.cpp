/*
 * Fills a popup with a cell for each of the three mines, where the player upgrades or repairs it.
 * The popup's Start clones a template cell per mine and hands it the mine's id. From then on the
 * cell looks after itself: it reads the current mine through OwnMine whenever it redraws and keeps
 * nothing but the id. Buttons send a request and change nothing on screen; the new level appears
 * when an event comes back and triggers UpdateUI.
 */
#include "core/EventManager.h"
#include "core/GameUtils.h"
#include "core/Tool.h"
#include "data/CfgData.h"
#include "data/Mines.h"
#include "data/events/MineEvents.h"
#include "data/events/PlayerEvents.h"
#include "game/village/LevelUpEffect.h"
#include "net/NetProxy.h"
#include "ui/boxes/ToastManager.h"
#include "ui/lists/AddCell.h"
#include "ui/screens/PopupBase.h"
#include "ui/widgets/ExButton.h"

namespace VX {

using engine::Bound, engine::Call;

namespace {

// A mine: what it makes, and what its next level or its repair costs.
class GoldHoleLvUpItem : public engine::Component {
public:
    using Component::Component;
    // Adds click handlers and event listeners besides storing the id, so it is meant to run once
    // per cell, as Start does.
    void SetData(int mine, int baseOrderId);

private:
    void UpdateUI();
    void OnUpgraded(const int& mine);
    void DoBuy();
    // Repair sends the same request as an upgrade, but without the check of the gold mine's level
    // that DoBuy makes first.
    void DoRepair() { NetProxy::GoldHoleLvUp(mMine); }

    Bound<engine::Image> m_ImgBg{*this, "ImgBg"}, m_ImgIcon{*this, "ImgIcon"};
    Bound<engine::Text> m_TextName{*this, "TextName"}, m_TextLv{*this, "TextLv"}, m_TextAttr{*this, "TextAttr"},
        m_TextCoinCost{*this, "TextCoinCost"}, m_TextDiaCost{*this, "TextDiaCost"}, m_TextCount{*this, "TextCount"};
    Bound<> m_ItemCoin{*this, "ItemCoin"}, m_ItemDia{*this, "ItemDia"};
    Bound<ExButton> m_BtnBuy{*this, "BtnBuy"}, m_BtnRepair{*this, "BtnRepair"};
    Bound<LevelUpEffect> m_Fx_shengjianniu{*this, "Fx_shengjianniu"};
    int mMine = 0;
};

COMPONENT(GoldHoleLvUpItem);

void GoldHoleLvUpItem::SetData(int mine, int baseOrderId) {
    mMine = mine;
    m_BtnBuy.exButton->onClick += Call<&GoldHoleLvUpItem::DoBuy>(*this);
    m_BtnRepair.exButton->onClick += Call<&GoldHoleLvUpItem::DoRepair>(*this);
    EventManager::Listen(EventIds::GoldHoleUpgradeSuc, Call<&GoldHoleLvUpItem::OnUpgraded>(*this));
    EventManager::Listen(EventIds::PlayerRefreshed, Call<&GoldHoleLvUpItem::UpdateUI>(*this));
    EventManager::Listen(EventIds::RefreshGoldHole, Call<&GoldHoleLvUpItem::UpdateUI>(*this));
    Tool::FixEffectDepth(*m_Fx_shengjianniu.node, baseOrderId);
    UpdateUI();
}

void GoldHoleLvUpItem::UpdateUI() {
    static constexpr struct {
        const char *name, *background, *icon;
        int lastLevel;
    } kLooks[] = {{"mine_gold_title", "klvd", "wakuangb", 1000},
                  {"mine_water_title", "kland", "shengshuib", 200},
                  {"mine_crystal_title", "kzid", "shuijingb", 200}};
    // Mine ids start at 1 and the table at 0, so its rows must stay in id order: gold, water,
    // crystal. A new mine needs a row here too.
    const auto& look = kLooks[mMine - 1];
    const pb::MineObject& mine = OwnMine(mMine);
    m_TextName.text->text = CfgData::GetText(look.name);
    Tool::LoadImage(*m_ImgBg.image, look.background);
    Tool::LoadImage(*m_ImgIcon.image, look.icon, true);
    m_TextLv.text->text = CfgData::GetText("text_lv_n", mine.level());
    m_TextAttr.text->text =
        CfgData::GetText("kuangdong_chanchu", GameUtils::ConvertNumberToString(mine.speed())) + "/min";

    // Any damage swaps the buy button for the repair button, so a damaged mine cannot be upgraded
    // from here until it is repaired.
    const bool isDamaged = mine.damagelevel() >= 1;
    m_BtnRepair.node->SetActive(isDamaged);
    m_BtnBuy.node->SetActive(!isDamaged);
    m_BtnBuy.exButton->SetGray(mine.level() == look.lastLevel);
    m_ItemCoin.node->SetActive(mine.costcoin() > 0);
    m_ItemDia.node->SetActive(mine.costdiamond() > 0);
    m_TextCoinCost.text->text = GameUtils::ConvertNumberToString(mine.costcoin());
    m_TextDiaCost.text->text = GameUtils::ConvertNumberToString(mine.costdiamond());
    m_TextCount.node->SetActive(mine.cutdown() > 0);
    m_TextCount.text->text = fmt::format("{}%", mine.cutdown());
}

// Every cell hears this event, whichever mine was upgraded. The id keeps the effect from playing
// on the other two.
void GoldHoleLvUpItem::OnUpgraded(const int& mine) {
    if (mine != mMine) return;
    UpdateUI();
    m_Fx_shengjianniu.levelUpEffect->Play();
}

void GoldHoleLvUpItem::DoBuy() {
    // The requirement comes from the row of this mine's present level and is measured against the
    // gold mine, whichever mine is being raised. If the row asks for 30 and the gold mine is at
    // 29, a toast names 30 and no request goes out; at 30 it does.
    const int needed = LevelRow(OwnMine(mMine)).needMineLevel();
    if (OwnMine(GoldHoleType::Gold).level() < needed)
        return ToastManager::ShowToast(CfgData::GetText("kuangdong_xianzhi", needed));
    NetProxy::GoldHoleLvUp(mMine);
}

}  // namespace

// The player's three mines, to raise or repair them.
class GoldHoleLvUpPopup : public PopupBase {
public:
    using PopupBase::PopupBase;
    void Start() override;

private:
    CloseButton m_CloseBtn{*this, "CloseBtn"};
    Bound<> m_Content{*this, "Content"}, _myItem{*this, "GoldHoleLvUpItem"};
};

COMPONENT(GoldHoleLvUpPopup);

void GoldHoleLvUpPopup::Start() {
    for (const int mine : {GoldHoleType::Gold, GoldHoleType::Water, GoldHoleType::crystal}) {
        AddCell<GoldHoleLvUpItem>(*_myItem.node, *m_Content.node).SetData(mine, GetBaseOrderId());
    }
}

}  // namespace VX
