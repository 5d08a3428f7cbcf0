/*
 * Shows the outcome of a mine attack from the reply it gets as its parameter, and ends the spin
 * when it is closed. SetParameter has to run before Start, which reads the reply throughout. The
 * video button and the closing text take turns: SetAdsView shows one and hides the other. Closing
 * this popup also closes the attack screen that was left open beneath it.
 */
#include "core/Tool.h"
#include "data/ControllerManager.h"
#include "data/Global.h"
#include "data/popups/MinePopups.h"
#include "game/village/FightRewardsPopup.h"
#include "net/NetConst.h"
#include "net/NetProxy.h"
#include "ui/rewards/RewardItem.h"
#include "ui/screens/UIManager.h"
#include "ui/texts/StaticLabel.h"

namespace VX {

using engine::Bound, engine::Call;

// How the attack on a mine went. A video adds a gift; the button ends the attack and the spin that won it.
class MysteryMineAttackResultPopup : public FightRewardsPopup {
public:
    using FightRewardsPopup::FightRewardsPopup;
    void SetParameter(const engine::Payload& parameter) override {
        data = ParameterOf(PopupConst::MysteryMineAttackResultPopup, parameter);
    }
    void Start() override;

private:
    void ShowGift(const Record<pb::Item>& gift);
    void SetAdsView(bool isActive);
    void OnBtnAdsClick();
    void OnCloseClick() override;

    Bound<StaticLabel> m_TextBet{*this, "TextBet"};
    Bound<ExButton> m_BtnAds{*this, "BtnAds"};
    Bound<engine::Image> m_AdsImage{*this, "BtnAds/Image (1)"};
    Bound<engine::Text> m_AdsText{*this, "BtnAds/Text"};
    Bound<> m_TextClose{*this, "TextClose"};
    Record<pb::STC_SPIN_MINE_ATTACK_MSG> data;
};

COMPONENT(MysteryMineAttackResultPopup);

void MysteryMineAttackResultPopup::Start() {
    FightRewardsPopup::Start();
    ShowFight(data->win(), RECORD(data, attacker), RECORD(data, defender));
    m_TextBet.staticLabel->SetParameter(data->bet());
    // The reply need not hold a won item; without one no reward is added.
    if (const auto won = RECORD(data, winitem)) AddReward(won);
    m_BtnAds.exButton->onClick += Call<&MysteryMineAttackResultPopup::OnBtnAdsClick>(*this);
    ShowGift(RECORD(data, watchaditem));
}

// Without a gift the video button is hidden and the method ends, as the lines below read the gift.
void MysteryMineAttackResultPopup::ShowGift(const Record<pb::Item>& gift) {
    SetAdsView(bool(gift));
    if (!gift) return;
    Tool::LoadImage(*m_AdsImage.image, RewardItem::IconOf(gift->id()), true);
    m_AdsText.text->minFontSize = 10;  // a count may be long
    m_AdsText.text->text = RewardItem::AmountOf(*gift);
}

void MysteryMineAttackResultPopup::SetAdsView(bool isActive) {
    // A gift alone is not enough: while isFestivitiesActivity is set, the button stays hidden and
    // the closing text is shown.
    const bool offers = isActive && !NetConst::isFestivitiesActivity;
    m_BtnAds.node->SetActive(offers);
    m_TextClose.node->SetActive(!offers);
}

// What was paid for is fetched, even if the player has closed the result meanwhile.
void MysteryMineAttackResultPopup::OnBtnAdsClick() {
    const AdTicketParam offer{.costNum = 1, .sceneId = ModuleId::GoldHole};
    // The popup may be gone when the callback runs, so it is held by a Ref and checked before its
    // view is touched. The request needs nothing from it.
    const auto fetch = [self = engine::Ref<MysteryMineAttackResultPopup>(this)](AdTicketUseType paid) {
        if (self) self->SetAdsView(false);
        NetProxy::ReqAdvertisementMineAttack(paid);
    };
    // The callback is tied to the player data instead of this popup, so closing the popup does not
    // drop it.
    Global::playerData->CheckAdCard(offer, {*Global::playerData, fetch});
}

// The attack screen is closed by its id, since it stays open while this result is shown, and the
// spin ends after both are closed.
void MysteryMineAttackResultPopup::OnCloseClick() {
    ClosePopup();
    UIManager::ClosePopup(PopupConst::MysteryMineAttackPopup);
    SpinComplete();
}

}  // namespace VX
