/*
 * The parameter names what was won, and Start picks the effect, the sound and the target for it.
 * Play loads the effect, sets it off from the middle and closes the popup three seconds later.
 * What happens at the counter is timed apart, by calls that belong to the player data and so don't
 * depend on this popup.
 */
#include "core/CoroutineRunner.h"
#include "core/EventManager.h"
#include "core/ResourceManager.h"
#include "core/Tool.h"
#include "data/Global.h"
#include "data/events/SlotEvents.h"
#include "data/popups/CommonPopups.h"
#include "engine/scene/Bound.h"
#include "ui/effects/ParticleSystemMove.h"
#include "ui/screens/ITopResBar.h"
#include "ui/screens/PopupBase.h"
#include "ui/sound/SoundConst.h"
#include "ui/sound/SoundManager.h"

namespace VX {

// Something won flies from the middle of the screen to where it is counted.
class RewardEffectPopup : public PopupBase {
public:
    using PopupBase::PopupBase;
    void SetParameter(const engine::Payload& parameter) override {
        mType = ParameterOf(PopupConst::RewardEffectPopup, parameter);
    }
    void Start() override {
        // Item ids and RewardEffectType values share this switch, so no two of them may be equal.
        switch (mType) {
            case pb::BELONG_GOLD_COIN:
            case RewardEffectType::Coin:
                // The bar is looked up when the 1.4 seconds are over, as the main window may have
                // closed in the meantime.
                CoroutineRunner::DelayCall(1.4f, {*Global::playerData, [] {
                                                      if (ITopResBar::Instance) ITopResBar::Instance->PlayCoinCollect();
                                                  }});
                return Play("Fx_RewardCoin", SoundConst::CollectCoins, PlaceOf(&ITopResBar::GetCoinIconPosition));
            case pb::BELONG_DIAMOND:
                return Play("Fx_RewardDiamond", SoundConst::CollectDiamonds,
                            PlaceOf(&ITopResBar::GetDiamondIconPosition));
            case pb::BELONG_SPINS:
                // Whoever shows the spins hears of it by an event after 1.2 seconds; the bar has
                // no part in it.
                CoroutineRunner::DelayCall(1.2f, {*Global::playerData, [] {
                                                      EventManager::Broadcast(EventIds::Event_PlaySpinCollectEffect);
                                                  }});
                // Spins fly to a node of this popup, not to the bar. The 0 means that Play makes
                // no sound.
                return Play("Fx_RewardSpin", 0, m_SlotEnergy.node->transform.Position());
            case RewardEffectType::Leaf:
                return Play("Fx_RewardLeaf", SoundConst::CollectPoints, PlaceOf(&ITopResBar::GetPlayerIconPosition));
            default:
                // A type without an effect closes the popup at once.
                ClosePopup();
        }
    }

private:
    // Takes the getter as a pointer to member, so that one check for a missing bar serves all
    // targets. Without a bar the target is a default Vector3.
    static engine::Vector3 PlaceOf(engine::Vector3 (ITopResBar::*place)() const) {
        const auto* bar = ITopResBar::Instance.Get();
        return bar ? (bar->*place)() : engine::Vector3();
    }

    void Play(const std::string& name, int sound, engine::Vector3 to) {
        // Sounds at once, without waiting for the effect to load. The target is fixed by now too:
        // a bar that moves during the load isn't followed.
        if (sound) SoundManager::PlayFx(sound);
        ResourceManager::LoadAssetAsync<engine::ObjectTemplate>(
            name, {*this, [this, to](std::shared_ptr<const engine::ObjectTemplate> asset) {
                       // Without the effect nothing would close the popup later, as the closing
                       // call is made at the end of this callback.
                       if (!asset) return ClosePopup();
                       engine::Node& effect = engine::Node::Make(asset->layout, asset->name, *m_ReawardsContainr.node);
                       // The target is set before the effect becomes active, so its particles
                       // don't start without one.
                       if (auto* move = effect.Get<ParticleSystemMove>()) move->SetTargetPos(to);
                       Tool::FixEffectDepth(effect, GetBaseOrderId());
                       effect.SetActive(true);
                       Tool::ResetLocalTrans(effect);
                       // Comes after ResetLocalTrans, which would otherwise undo the starting
                       // place.
                       effect.transform.SetPosition(m_SlotBarCenter.node->transform.Position());
                       // Counted from the moment the effect appears, so a slow load doesn't
                       // shorten it.
                       CoroutineRunner::DelayCall(3, {*this, [this] { ClosePopup(); }});
                   }});
    }

    engine::Bound<> m_ReawardsContainr{*this, "ReawardsContainr"}, m_SlotBarCenter{*this, "SlotBarCenter"},
        m_SlotEnergy{*this, "SlotEnergy"};
    int mType = 0;
};

COMPONENT(RewardEffectPopup);

}  // namespace VX
