/*
 * Exchanges what the player's crystal and water mines hold for goods. The popup makes two cells
 * from one template and gives each its mine; a cell looks up the offer, keeps the chosen number
 * and sends the request. Events lead back in two ways: Fill sets the cells up anew with the
 * largest possible number, while OnRefreshed keeps the player's choice as far as it still can be
 * paid.
 */
#include "core/EventManager.h"
#include "core/GameUtils.h"
#include "core/Tool.h"
#include "data/CfgData.h"
#include "data/Mines.h"
#include "data/events/MineEvents.h"
#include "data/events/PlayerEvents.h"
#include "net/NetProxy.h"
#include "ui/boxes/ToastManager.h"
#include "ui/lists/AddCell.h"
#include "ui/screens/PopupBase.h"
#include "ui/widgets/ExButton.h"

namespace VX {

using engine::Bound, engine::Call;

namespace {

// What a mine made, to be exchanged for something else, as often as the player chooses.
class GoldHoleExchangeItem : public engine::Component {
public:
    using Component::Component;
    void SetData(int mine);
    // A choice of 5 becomes 3 when just 3 are possible now, and stays 5 when 9 are. A choice of 0
    // wasn't the player's wish but a shortage, so it becomes the largest possible number.
    void KeepChoice() { Choose(curNum > 0 ? std::min(curNum, Possible()) : Possible()); }

    void Start() override;

private:
    // Compared with the offer's materialId, so the values have to match the table; Crystal follows
    // as 99.
    enum Material { HolyWater = 98, Crystal };

    int Possible() const;
    std::string Shortage() const {
        return CfgData::GetText(mMaterial == HolyWater ? "error_code_315" : "error_code_316");
    }
    void Choose(int number);
    void OnExchange();

    Bound<engine::Image> m_ImgIcon{*this, "ImgIcon"}, m_ImgCoinCost{*this, "ImgCoinCost"};
    Bound<engine::Text> m_TextItemNum{*this, "TextItemNum"}, m_TextCoinCost{*this, "TextCoinCost"},
        m_TextNum{*this, "TextNum"};
    Bound<ExButton> m_BtnMinus{*this, "BtnMinus"}, m_BtnAdd{*this, "BtnAdd"}, m_BtnBuy{*this, "BtnBuy"};
    int mMine = 0, mMaterial = 0, curNum = 0;
};

COMPONENT(GoldHoleExchangeItem);

void GoldHoleExchangeItem::Start() {
    m_BtnMinus.exButton->onClick += {*this, [this] {
                                         // Stops at 1; a choice of 0 comes about only when nothing
                                         // is possible.
                                         if (curNum > 1) Choose(curNum - 1);
                                     }};
    m_BtnAdd.exButton->onClick += {*this, [this] {
                                       // Possible is asked again at the press, as the stock may
                                       // have changed since the number was chosen.
                                       if (curNum < Possible()) Choose(curNum + 1);
                                   }};
    m_BtnBuy.exButton->onClick += Call<&GoldHoleExchangeItem::OnExchange>(*this);
}

void GoldHoleExchangeItem::SetData(int mine) {
    // Two lookups: the mine's row names its shop item, and that row holds the goods, the material
    // and the price.
    const CfgMineShopItem& offer = CfgData::CfgMineShop->Row(CfgData::CfgMineType->Row(mine).shopId());
    mMine = mine;
    // Has to be set before Choose below, as Possible and Shortage both depend on it.
    mMaterial = offer.materialId();
    Tool::LoadImage(*m_ImgIcon.image, CfgData::GetItemIconPath(offer.itemId()));
    Tool::LoadImage(*m_ImgCoinCost.image, CfgData::GetItemIconPath(offer.materialId()));
    m_TextCoinCost.text->text = GameUtils::ConvertNumberToString(offer.materialCount());
    if (mMaterial == HolyWater) m_TextItemNum.text->text = "10";
    if (mMaterial == Crystal) m_TextItemNum.text->text = "1";
    Choose(Possible());
}

int GoldHoleExchangeItem::Possible() const {
    if (mMaterial == HolyWater) return Global::playerData->GetWaterChangeNum();
    // Any other material gives 0, so nothing can be chosen or sent for it.
    return mMaterial == Crystal ? Global::playerData->GetCrystalChangeNum() : 0;
}

// Changes of curNum go through here, so that the number and the three buttons stay in step. With 3
// possible, 1 turns minus off and leaves add free, while 3 turns minus on and gives add the
// shortage text as its obstacle. With 0, buying is gray as well.
void GoldHoleExchangeItem::Choose(int number) {
    curNum = number;
    m_TextNum.text->text = std::to_string(number);
    m_BtnMinus.exButton->SetEnable(number > 1);
    m_BtnAdd.exButton->SetObstacle(number < Possible() ? "" : Shortage());
    m_BtnBuy.exButton->SetGray(number < 1);
}

void GoldHoleExchangeItem::OnExchange() {
    // With nothing to exchange no request is sent, and the player is told which material is short.
    if (curNum >= 1)
        NetProxy::GoldHoleExchange(mMine, curNum);
    else if (mMaterial == HolyWater || mMaterial == Crystal)
        ToastManager::ShowToast(Shortage());
}

}  // namespace

// Goods for holy water and crystals.
class GoldHoleExchangePopup : public PopupBase {
public:
    using PopupBase::PopupBase;
    void Awake() override { ShowOpenEffect(); }
    void Start() override;

private:
    void Fill();
    void OnRefreshed();
    void ShowStock();

    CloseButton m_CloseBtn{*this, "CloseBtn"};
    Bound<engine::Text> m_Textcrystal{*this, "Textcrystal"}, m_TextWater{*this, "TextWater"};
    Bound<> m_Content{*this, "Content"}, _myItem{*this, "GoldHoleExchangeItem"};
    GoldHoleExchangeItem *mCrystals = nullptr, *mHolyWater = nullptr;
};

COMPONENT(GoldHoleExchangePopup);

void GoldHoleExchangePopup::Start() {
    EventManager::Listen(EventIds::GoldHoleCombineSuc, Call<&GoldHoleExchangePopup::Fill>(*this));
    EventManager::Listen(EventIds::PlayerRefreshed, Call<&GoldHoleExchangePopup::OnRefreshed>(*this));
    EventManager::Listen(EventIds::RefreshGoldHole, Call<&GoldHoleExchangePopup::OnRefreshed>(*this));
    // Both cells have to exist before Fill and before any of the events above arrives, as the
    // handlers use them without a test.
    mCrystals = &AddCell<GoldHoleExchangeItem>(*_myItem.node, *m_Content.node);
    mHolyWater = &AddCell<GoldHoleExchangeItem>(*_myItem.node, *m_Content.node);
    // Both come from the same template, so this one gets a name of its own to be told apart.
    mHolyWater->node.name = "HolyWater";
    Fill();
}

void GoldHoleExchangePopup::Fill() {
    ShowStock();
    mCrystals->SetData(GoldHoleType::crystal);
    mHolyWater->SetData(GoldHoleType::Water);
}

void GoldHoleExchangePopup::OnRefreshed() {
    ShowStock();
    // SetData would put the number back to the maximum at every refresh, even while the player is
    // choosing.
    mCrystals->KeepChoice();
    mHolyWater->KeepChoice();
}

void GoldHoleExchangePopup::ShowStock() {
    m_Textcrystal.text->text = GameUtils::ConvertNumberToString(OwnMine(GoldHoleType::crystal).count());
    m_TextWater.text->text = GameUtils::ConvertNumberToString(OwnMine(GoldHoleType::Water).count());
}

}  // namespace VX
