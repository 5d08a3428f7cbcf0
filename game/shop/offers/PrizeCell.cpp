/*
 * Draws a cell with a prize and plays a draw over a set of such cells. PlayDraw lets the light hop
 * over the given cells in random order, waits for the flashing of the winner and then for the
 * reward popup to be closed.
 */
#include "game/shop/offers/PrizeCell.h"

#include <cmath>

#include "core/Tool.h"
#include "data/CfgData.h"
#include "data/popups/CommonPopups.h"
#include "data/tables/PresentationTables.h"
#include "engine/base/Random.h"
#include "engine/tween/Tween.h"
#include "ui/effects/EffectUtils.h"
#include "ui/rewards/RewardItem.h"
#include "ui/rewards/Suspense.h"
#include "ui/screens/UIManager.h"
#include "ui/sound/SoundConst.h"
#include "ui/sound/SoundManager.h"

namespace VX {

using engine::Frames, engine::Tween;

void PrizeCell::ShowPrize(const pb::Item& prize, bool isWon) {
    Tool::LoadImage(*_imgIcon.image, CfgData::CfgItem->Row(prize.id()).icon());
    _textNum.text->text = RewardItem::AmountOf(prize);
    _textNum.node->SetActive(!isWon);
    // The null material takes the grey off again when a cell is refilled with a prize that isn't
    // won.
    for (engine::Image* image : {_imageLight1.image, _imgIcon.image, _bg0.image})
        image->material = isWon ? Tool::GrayMaterialMaterial() : nullptr;
}

void PrizeCell::PlayStartIndex() {
    Tween::Kill(*_imageLight1.image);
    _imageLight1.image->SetAlpha(0);
}

void PrizeCell::PlayUnselect() {
    SoundManager::PlayFx(SoundConst::LightHop);
    PlayStartIndex();
    _imageLight1.image->SetAlpha(1);
    Tween::Fade(*_imageLight1.image, 0, 1);
    PlayScale();
}

engine::Routine PrizeCell::PlaySelect() {
    constexpr int kFlashes = 5;
    SoundManager::PlayFx(SoundConst::LightResult);
    PlayStartIndex();
    PlayScale();
    co_await Tween::Fade(*_imageLight1.image, 1, 0.15).BackAndForth(kFlashes);
}

void PrizeCell::PlayScale() {
    node.SetAsLastSibling();  // it covers the others
    EffectUtils::Pulse(node);
}

engine::Routine PlayDraw(const engine::Component&, Hops hops, PrizeCell* won, List<pb::Item> prizes) {
    const Suspense suspense;
    auto& cells = hops.cells;
    const auto isUpTo = [&](double part) { return std::ssize(cells) <= std::lrint(part * double(hops.boardSize)); };
    // On a board of 16 the bounds are 5 (4.8 rounded) and 10 (9.6 rounded), so 5 cells use the
    // first pause, 10 the second and 11 the third. The pause is chosen before the loop and doesn't
    // change as cells drop out.
    const int pause = hops.pauses[isUpTo(0.3) ? 0 : isUpTo(0.6) ? 1 : 2];
    co_await Frames(1);
    while (!cells.empty()) {
        co_await Frames(pause);
        const auto next = cells.begin() + engine::Random::Below(int(cells.size()));
        (*next)->PlayUnselect();
        // A cell that was lit leaves the list, so none is lit twice and the loop comes to an end.
        cells.erase(next);
    }
    co_await Frames(pause);
    if (won) co_await won->PlaySelect();
    co_await UIManager::ShowUntilClosed(PopupConst::CommonRewardPopup, prizes);
}

}  // namespace VX
