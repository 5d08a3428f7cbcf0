/*
 * Shows the player how an attack ended: the victory or the defeat side, both fighters with their
 * change in cups, and an offer to watch an ad. Start fills all this in from the attack's data and
 * then listens for the ad's reply. A click on either ad button goes through the ad card check,
 * whose callback hides the offer and asks the server for the reward. The reply comes back as an
 * event and, after a defeat, counts the coin amounts up.
 */
#include "core/EventManager.h"
#include "core/Tool.h"
#include "data/Global.h"
#include "data/events/FightEvents.h"
#include "game/village/AttackCoinsPopup.h"
#include "game/village/FighterPanel.h"
#include "net/NetConst.h"
#include "net/NetProxy.h"
#include "services/CoinAdjust.h"
#include "ui/rewards/RewardItem.h"
#include "ui/sound/SoundConst.h"
#include "ui/sound/SoundManager.h"
#include "ui/texts/CountCashEffect.h"

namespace VX {

using engine::Call;

// Who won. An ad then adds a gift to a victory, and coins to a defeat.
class AttackResultPopup : public AttackCoinsPopup {
public:
    using AttackCoinsPopup::AttackCoinsPopup;
    void Start() override;

private:
    // These must match the winflag that the server sends, so kLost has to stay 2.
    enum { kWon = 1, kLost };  // winFlag

    void ShowAdOffer();
    void OnBtnAdsClick();
    void HideAdOffer();
    void ResAttackResultAdsRewards(const Record<pb::STC_ADVERTISEMENT_ATTACK_MSG>& reply);

    engine::Bound<> m_Win{*this, "Win"}, m_Lose{*this, "Lose"};
    engine::Bound<FighterPanel> m_SelfInfo{*this, "SelfInfo"}, m_EnemyInfo{*this, "EnemyInfo"};
    engine::Bound<ExButton> m_BtnLoseAds{*this, "BtnLoseAds"}, m_BtnWinAds{*this, "BtnWinAds"};
    engine::Bound<engine::Image> m_WinAdsImage{*this, "BtnWinAds/Image (1)"};
    engine::Bound<engine::Text> m_WinAdsText{*this, "BtnWinAds/Text"};
};

COMPONENT(AttackResultPopup);

void AttackResultPopup::Start() {
    AttackCoinsPopup::Start();
    const bool won = data->winflag() == kWon;
    SoundManager::PlayFxDelay(won ? SoundConst::Won : SoundConst::Lost, 0.2f);
    m_Win.node->SetActive(won);
    m_Lose.node->SetActive(!won);
    m_SelfInfo.fighterPanel->SetData(RECORD(data, attacker));
    m_SelfInfo.fighterPanel->SetCup(data->wincup());
    m_EnemyInfo.fighterPanel->SetData(RECORD(data, defender));
    // What one side gains the other loses: a wincup of 12 gives the attacker 12 and the defender
    // -12.
    m_EnemyInfo.fighterPanel->SetCup(-data->wincup());
    ShowAdOffer();

    EventManager::Listen(EventIds::Event_AttackResult_AdsRewards,
                         Call<&AttackResultPopup::ResAttackResultAdsRewards>(*this));
}

void AttackResultPopup::ShowAdOffer() {
    m_BtnLoseAds.exButton->onClick += Call<&AttackResultPopup::OnBtnAdsClick>(*this);
    m_BtnWinAds.exButton->onClick += Call<&AttackResultPopup::OnBtnAdsClick>(*this);
    m_BtnLoseAds.node->SetActive(data->winflag() == kLost);
    const auto gift = RECORD(data, watchaditem);
    // A victory's button needs a gift to show, and returning here leaves it as the layout has it.
    if (data->winflag() != kWon || !gift || NetConst::isFestivitiesActivity) return;
    m_BtnWinAds.node->SetActive(true);
    m_WinAdsText.text->minFontSize = 10;  // a count may be long
    m_WinAdsText.text->text = RewardItem::AmountOf(*gift);
    Tool::LoadImage(*m_WinAdsImage.image, RewardItem::IconOf(gift->id()), true);
}

// What was paid for is fetched, even if the player has closed the result meanwhile.
void AttackResultPopup::OnBtnAdsClick() {
    AdTicketParam offer;
    offer.sceneId = ModuleId::SlotAttack;
    // The popup may be gone by the time the ad is paid for, so only the hiding depends on self.
    const auto fetch = [self = engine::Ref<AttackResultPopup>(this)](AdTicketUseType paid) {
        if (self) self->HideAdOffer();
        CoinAdjust::TrackAdsAttackResult();
        NetProxy::ReqAttackResultAds(1, paid);
    };
    Global::playerData->CheckAdCard(offer, {*Global::playerData, fetch});
}

// Runs only from the callback of the ad card check. Until then the buttons stay, and the offer can
// still be taken.
void AttackResultPopup::HideAdOffer() {
    m_BtnLoseAds.node->SetActive(false);
    m_BtnWinAds.node->SetActive(false);
}

// The improved amounts are final, not those for a bet of one.
void AttackResultPopup::ResAttackResultAdsRewards(const Record<pb::STC_ADVERTISEMENT_ATTACK_MSG>& reply) {
    if (!reply || reply->spin() > 0 || data->winflag() == kWon) return;
    // Each text runs from the old amount to the new one, without adding them: with Coins() at 200
    // and a wincoin of 600 it ends at 600, not 800.
    CountCashEffect::StartCountCashEffect(*m_TextRewardValue.text, Coins(), reply->wincoin());
    CountCashEffect::StartCountCashEffect(*m_TextPetRewardValue.text, PetCoins(), reply->petcoin());
}

}  // namespace VX
