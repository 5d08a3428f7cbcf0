/*
 * Lists the output of the three mines and, on a fourth line, the diamonds that come with the gold
 * mine. Start draws once and then RefreshGoldHole redraws, so a speed that changes while the popup
 * is open is shown.
 */
#include "core/EventManager.h"
#include "core/GameUtils.h"
#include "data/Mines.h"
#include "data/events/MineEvents.h"
#include "ui/screens/PopupBase.h"
#include "ui/texts/StaticLabel.h"
#include "ui/widgets/ExButton.h"

namespace VX {

using engine::Bound, engine::Call;

// How much the mines make in a minute.
class MinerSpeedPopup : public PopupBase {
public:
    using PopupBase::PopupBase;
    void Start() override;

private:
    using Label = Bound<engine::Text, StaticLabel>;
    void ShowSpeeds();
    static void ShowSpeed(const Label& label, const pb::MineObject& mine);

    CloseButton m_CloseBtn{*this, "CloseBtn"}, m_BtnConfirm{*this, "BtnConfirm"};
    Label m_TextProduce1{*this, "TextProduce1"}, m_TextProduce2{*this, "TextProduce2"},
        m_TextProduce3{*this, "TextProduce3"}, m_TextProduce4{*this, "TextProduce4"};
};

COMPONENT(MinerSpeedPopup);

void MinerSpeedPopup::Start() {
    EventManager::Listen(EventIds::RefreshGoldHole, Call<&MinerSpeedPopup::ShowSpeeds>(*this));
    ShowSpeeds();
}

void MinerSpeedPopup::ShowSpeeds() {
    // Without a mine record there are no speeds to show, so the popup closes before any of the
    // lines is filled.
    if (!RECORD(Global::playerData->CivilizationData, playermine)) return ClosePopup();
    m_TextProduce1.staticLabel->SetParameter(GameUtils::ConvertNumberToString(OwnMine(GoldHoleType::Gold).speed()));
    ShowSpeed(m_TextProduce2, OwnMine(GoldHoleType::crystal));
    ShowSpeed(m_TextProduce3, OwnMine(GoldHoleType::Water));
    m_TextProduce4.staticLabel->SetParameter(
        GameUtils::ConvertDecimalToString(OwnMine(GoldHoleType::Gold).speeddiamond()));
}

void MinerSpeedPopup::ShowSpeed(const Label& label, const pb::MineObject& mine) {
    const bool isFaster = mine.minebuff().leftms() > 0;
    // The colour is set in both cases, so a label that was green returns to the default once the
    // buff has run out.
    label.text->color = isFaster ? engine::Color::Hex("#6EFA7A") : engine::Color();
    // The buff's value is added, not multiplied: speed 40 with a buff of 20 shows 60 while time is
    // left, and 40 afterwards.
    label.staticLabel->SetParameter(mine.speed() + (isFaster ? mine.minebuff().value() : 0));
}

}  // namespace VX
