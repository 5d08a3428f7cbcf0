/*
 * Shows the coin mine's stock and lets the player claim it. Two routines share goldCount:
 * CountGoldNum raises it every second, and PlayGoldCarAnimation puts it on the screen once per
 * trip of the car. A message from the server goes through Refresh, which replaces the estimate
 * with the real count and restarts the counting, while the car drives on undisturbed.
 */
#include "core/AddUpTo.h"
#include "core/CoroutineRunner.h"
#include "core/EventManager.h"
#include "core/Tool.h"
#include "data/CfgData.h"
#include "data/Mines.h"
#include "data/events/MineEvents.h"
#include "data/events/PlayerEvents.h"
#include "engine/tween/Tween.h"
#include "engine/widgets/Slider.h"
#include "net/NetProxy.h"
#include "ui/screens/PopupBase.h"
#include "ui/sound/SoundConst.h"
#include "ui/sound/SoundManager.h"
#include "ui/texts/CountCashEffect.h"
#include "ui/widgets/ExButton.h"
#include "ui/widgets/ShowProgress.h"

namespace VX {

using engine::Bound, engine::Call, engine::Routine, engine::Seconds, engine::Tween;

// On the player's mines: how much the coin mine holds. It grows here between two messages of the server, and the
// number follows whenever the car has brought coins.
class CoinMine : public engine::Component {
public:
    using Component::Component;
    void Start() override;

private:
    // Asked for anew at each use, so the latest count, speed and level are what counts.
    static const pb::MineObject& Mine() { return OwnMine(GoldHoleType::Gold); }
    static int64_t MaxValue() { return LevelRow(Mine()).maxValue(); }

    void Refresh();
    void ShowStock();
    void UpdateGoldIcon();
    void DoBtnClaim();
    Routine CountGoldNum();
    Routine PlayGoldCarAnimation();

    Bound<engine::Slider> m_Progress{*this, "Progress"};
    Bound<engine::Text> m_TextProgress{*this, "TextProgress"};
    Bound<ExButton> m_BtnClaim{*this, "BtnClaim"};
    Bound<> m_Gold1{*this, "Gold1"}, m_Gold2{*this, "Gold2"}, m_Gold3{*this, "Gold3"},
        m_ImgCarCoin{*this, "ImgCarCoin"}, m_FxCoin{*this, "FxCoin"};
    Bound<engine::Image> m_ImgGoldCar{*this, "ImgGoldCar"};
    int64_t goldCount = 0, lastGoldNum = 0;  // now, and what the number last ran up to
};

COMPONENT(CoinMine);

void CoinMine::Start() {
    m_BtnClaim.exButton->onClick += Call<&CoinMine::DoBtnClaim>(*this);
    EventManager::Listen(EventIds::GoldHoleCollectSuc, Call<&CoinMine::Refresh>(*this));
    EventManager::Listen(EventIds::PlayerRefreshed, Call<&CoinMine::Refresh>(*this));
    EventManager::Listen(EventIds::RefreshGoldHole, Call<&CoinMine::Refresh>(*this));
    EventManager::Listen(EventIds::GoldHoleUpgradeSuc, Call<&CoinMine::ShowStock>(*this));
    Tool::FixEffectDepth(*m_FxCoin.node, GetBaseOrderId(*this));
    Refresh();
    StartRoutine(PlayGoldCarAnimation());
}

void CoinMine::Refresh() {
    constexpr const char* kCount = "CountGoldNum";
    // Both are set before ShowStock, which writes goldCount. With lastGoldNum equal to it, the
    // car's next run starts from the server's number.
    goldCount = lastGoldNum = Mine().count();
    ShowStock();
    UpdateGoldIcon();
    // The old counter is stopped by its name first; two at once would add the yield twice a
    // second.
    StopRoutine(kCount);
    StartRoutine(CountGoldNum(), kCount);
}

void CoinMine::ShowStock() {
    ShowProgress(*m_Progress.slider, Mine().count(), MaxValue());
    CountCashEffect::StartCountCashEffect(*m_TextProgress.text, goldCount, goldCount, true);  // ends one that runs
}

void CoinMine::UpdateGoldIcon() {
    // A limit of 0 never counts as full; otherwise an empty mine without a limit would show its
    // piles.
    const bool isFull = MaxValue() > 0 && goldCount >= MaxValue();
    for (engine::Node* pile : {m_Gold1.node, m_Gold2.node, m_Gold3.node}) pile->SetActive(isFull);
    ShowProgress(*m_Progress.slider, goldCount, MaxValue());
}

Routine CoinMine::CountGoldNum() {
    while (true) {
        // Waits before adding, as Refresh has just set the exact count.
        co_await Seconds(1);
        // The speed is per minute: 600 adds 10 each second. It is read every time, so a new speed
        // or limit holds from the next second on.
        goldCount = AddUpTo(MaxValue(), goldCount, Mine().speed() / 60);
    }
}

Routine CoinMine::PlayGoldCarAnimation() {
    constexpr float kInside = -250, kOutside = -20;
    engine::Node& car = *m_ImgGoldCar.node;
    Tool::LoadImage(*m_ImgGoldCar.image, node.Setting<std::string>("carState2Res"));
    while (true) {
        // Back to the start of the way, with its height unchanged.
        car.transform.SetLocalPosition({kInside, car.transform.LocalPosition().y});
        m_ImgCarCoin.node->SetActive(true);
        Tween::MoveX(car, kOutside, 2).SetEase(Tween::InSine);
        co_await Seconds(2);

        Tool::PlayEffect(*m_FxCoin.node);
        SoundManager::PlayFx(SoundConst::MineCar);
        co_await Seconds(0.4);
        m_ImgCarCoin.node->SetActive(false);
        co_await Seconds(0.4);

        SoundManager::PlayFx(SoundConst::MineCar);
        // The count grows every second, but piles, bar and number change here, so that they seem
        // to come from the car's load.
        UpdateGoldIcon();
        // Hands over the old number as the start and keeps the present one for the next trip: with
        // 100 shown and 160 now, it runs from 100 to 160, and the next run starts at 160.
        CountCashEffect::StartCountCashEffect(*m_TextProgress.text, std::exchange(lastGoldNum, goldCount), goldCount,
                                              true);
        co_await Seconds(0.2);
        Tween::MoveX(car, kInside, 2);
        // The way back takes 2 seconds, so the car stays inside for about one more before it sets
        // out again. A whole round takes 6.02 seconds.
        co_await Seconds(3.02);
    }
}

void CoinMine::DoBtnClaim() {
    ExButton& button = *m_BtnClaim.exButton;
    // Locked before the request goes out, so that quick taps don't send several. The delayed call
    // unlocks it after 10 seconds, whatever the answer.
    button.SetEnable(false);
    CoroutineRunner::DelayCall(10, {button, [&button] { button.SetEnable(true); }});
    NetProxy::GoldHoleCollect();
}

}  // namespace VX
