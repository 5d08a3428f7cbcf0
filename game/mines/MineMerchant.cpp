/*
 * Runs the merchant's figures, his speech bubble and the collecting of his diamonds. Two endless
 * routines started in Start drive what is seen: one swaps the figures and refreshes the diamonds,
 * the other shows and hides the bubble. Both clicks end in DoDiamond, which either sends the
 * request or explains why there is nothing to take. All state is read afresh from the gold mine,
 * so nothing here has to be kept in step with it.
 */
#include "core/EventManager.h"
#include "core/GameUtils.h"
#include "data/CfgData.h"
#include "data/GlobalParam.h"
#include "data/Mines.h"
#include "data/events/MineEvents.h"
#include "data/popups/MinePopups.h"
#include "engine/scene/Bound.h"
#include "engine/tween/Tween.h"
#include "engine/widgets/CanvasGroup.h"
#include "net/NetProxy.h"
#include "ui/screens/UIManager.h"
#include "ui/widgets/ExButton.h"

namespace VX {

using engine::Bound, engine::Call, engine::Routine, engine::Seconds, engine::Tween;

// On the player's mines: the merchant at the coin mine, who brings diamonds for its coins.
class MineMerchant : public engine::Component {
public:
    using Component::Component;
    void Start() override;

private:
    static const pb::MineObject& Mine() { return OwnMine(GoldHoleType::Gold); }
    static bool IsOpen() { return Mine().level() >= CfgData::GetParamInt(GlobalParam::MerchantLevel); }
    // Ten diamonds are the least he hands over: at 9 this is false, at 10 true.
    static bool PaysOut() { return Mine().diamond() > 9; }
    static std::string TipText();

    void showBtnDiamondState();
    void DoDiamond();
    void OnTips();
    Routine PlayDiamondRebackAnim();
    Routine CheckPopTips();

    Bound<ExButton> m_BtnDiamondReback{*this, "BtnDiamondReback"};
    Bound<ExButton, engine::CanvasGroup> m_DiamondRebackTips{*this, "DiamondRebackTips"};
    Bound<engine::Text> m_DiamondRebackTipsText{*this, "DiamondRebackTipsText"};
    Bound<> m_ImgHuman1{*this, "ImgHuman1"}, m_ImgHuman2{*this, "ImgHuman2"}, m_ImgDiamond{*this, "ImgDiamond"},
        m_ImgDiamondGlowNode{*this, "ImgDiamondGlowNode"};
};

COMPONENT(MineMerchant);

void MineMerchant::Start() {
    m_BtnDiamondReback.exButton->onClick += Call<&MineMerchant::DoDiamond>(*this);
    m_DiamondRebackTips.exButton->onClick += Call<&MineMerchant::OnTips>(*this);
    EventManager::Listen(EventIds::MineCollectDiamond, Call<&MineMerchant::showBtnDiamondState>(*this));
    StartRoutine(PlayDiamondRebackAnim());
    StartRoutine(CheckPopTips());
}

// Called both by the event after collecting, so the diamonds vanish at once, and by the figure
// routine, which picks up newly earned ones within 0.8 seconds.
void MineMerchant::showBtnDiamondState() {
    m_ImgDiamond.node->SetActive(PaysOut());
    m_ImgDiamondGlowNode.node->SetActive(PaysOut());
}

Routine MineMerchant::PlayDiamondRebackAnim() {
    // The bobbing runs on its own beside the loop below, which does not wait for it.
    Tween::MoveBy(*m_BtnDiamondReback.node, {0, 10, 0}, 2).SetEase(Tween::InOutFlash).BackAndForth();
    for (bool first = true;; first = !first) {
        showBtnDiamondState();
        m_ImgHuman1.node->SetActive(first);
        m_ImgHuman2.node->SetActive(!first);
        co_await Seconds(0.8);
    }
}

Routine MineMerchant::CheckPopTips() {
    engine::Node& tips = *m_DiamondRebackTips.node;
    // Starts invisible so that the first fade has something to fade in from.
    m_DiamondRebackTips.canvasGroup->alpha = 0;
    while (true) {
        tips.SetActive(true);
        // The text is set once per round, so it does not follow changes while the bubble is
        // visible.
        m_DiamondRebackTipsText.text->text = TipText();
        // This fade is not awaited and so falls within the ten seconds that follow. A round lasts
        // 10 + 1 + 20 = 31 seconds, with the bubble away for the last 20.
        Tween::Fade(*m_DiamondRebackTips.canvasGroup, 1, 0.5);
        co_await Seconds(10);
        co_await Tween::Fade(*m_DiamondRebackTips.canvasGroup, 0, 1);
        tips.SetActive(false);
        co_await Seconds(20);
    }
}

std::string MineMerchant::TipText() {
    // The level comes first, since a locked merchant has no stock worth telling of. The stock is
    // then held against MerchantStock, a different bound from the ten in PaysOut.
    if (!IsOpen()) return CfgData::GetText("shangren_jiesuo2", CfgData::GetParamInt(GlobalParam::MerchantLevel));
    if (Mine().diamond() < CfgData::GetParamInt(GlobalParam::MerchantStock))
        return CfgData::GetText("shangren_maoyizhong");
    return CfgData::GetText("shangren_kelingqu", Mine().diamond());
}

void MineMerchant::OnTips() {
    // Hides the bubble for now; the next round of CheckPopTips turns it on again. With too little
    // to pay out, the click does no more than this, without a popup.
    m_DiamondRebackTips.node->SetActive(false);
    if (PaysOut()) DoDiamond();
}

void MineMerchant::DoDiamond() {
    // Both conditions must hold before the request is sent. Otherwise the popup says either how
    // fast diamonds come in, if he is open, or which level he needs.
    if (IsOpen() && PaysOut()) return NetProxy::ReqCollectDiamond();
    UIManager::ShowPopup(
        PopupConst::MinerDiamondTipPopup,
        IsOpen() ? CfgData::GetText("shangren_tishi", GameUtils::ConvertDecimalToString(Mine().speeddiamond()))
                 : CfgData::GetText("shangren_jiesuo", CfgData::GetParamInt(GlobalParam::MerchantLevel)));
}

}  // namespace VX
