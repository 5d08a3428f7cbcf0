/*
 * Draws a cell of the lotto board and plays its light. PlayUnselect is the passing hop, PlaySelect
 * the flashing that a caller can wait for; both start from PlayStartIndex, which puts the light
 * out, and pulse the size.
 */
#include "game/shop/offers/LotteryItem.h"

#include "core/Tool.h"
#include "data/CfgData.h"
#include "engine/tween/Tween.h"
#include "ui/SoundManager.h"

namespace VX {

COMPONENT(LotteryItem);

using engine::Tween;

void LotteryItem::SetData(const Record<pb::ShopLottoGrid>& grid) {
    const auto prize = LIST(grid, awards)[0];
    // Without a prize the icon and the amount stay as they were.
    if (prize) {
        Tool::LoadImage(*_imgIcon.image, CfgData::CfgItem->Row(prize->id()).icon());
        _textNum.text->text = CfgData::FormatNumberToString(prize->id(), prize->count());
    }
    const bool isOpened = grid->state() != 0;
    _textNum.node->SetActive(!isOpened);
    for (engine::Image* image : {_imageLight1.image, _imgIcon.image, _bg0.image})
        image->material = isOpened ? Tool::GrayMaterialMaterial() : nullptr;
}

void LotteryItem::PlayStartIndex() {
    // A fade that is still running would go on changing the alpha that is set next.
    Tween::Kill(*_imageLight1.image);
    _imageLight1.image->SetAlpha(0);
}

void LotteryItem::PlayUnselect() {
    SoundManager::PlayFx(1401);
    PlayStartIndex();
    _imageLight1.image->SetAlpha(1);
    Tween::Fade(*_imageLight1.image, 0, 1);
    PlayScale();
}

engine::Routine LotteryItem::PlaySelect() {
    constexpr int kFlashes = 5;
    SoundManager::PlayFx(1402);
    PlayStartIndex();
    PlayScale();
    co_await Tween::Fade(*_imageLight1.image, 1, 0.15).BackAndForth(kFlashes);
}

void LotteryItem::PlayScale() {
    const engine::Vector3 small{1, 1, 1}, large = small * 1.1f;
    node.SetAsLastSibling();  // it covers the others
    node.transform.localScale = large;
    // The node is large already, so the first step only holds that size for 0.26 before the second
    // shrinks it in 0.12, which makes 0.38 in all.
    engine::Sequence()
        .Append(Tween::Scale(node, large, 0.26))
        .Append(Tween::Scale(node, small, 0.12).SetEase(Tween::OutBack));
}

}  // namespace VX
