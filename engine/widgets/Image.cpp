/*
 * Draws a sprite into its node's area, whole or filled up to a part. Draw picks the sprite and the
 * area, then cuts both by the fill amount for straight fills, or leaves a round one to DrawRound.
 * SetFillAmount keeps the amount from 0 to 1, which the exact comparisons in Draw build on.
 */
#include "engine/widgets/Image.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <vector>

#include "engine/assets/Assets.h"
#include "engine/draw/Painter.h"

namespace engine {
namespace {

// The largest rectangle of a shape within another, in its middle.
Rect Fitting(Vector2 shape, const Rect& within) {
    const Vector2 room = within.Size();
    // The tighter side decides: 200 x 100 within 100 x 100 is scaled by 0.5 to 100 x 50.
    const float scale = std::min(room.x / shape.x, room.y / shape.y);
    return {within.Center() - shape * (scale / 2), within.Center() + shape * (scale / 2)};
}

}  // namespace

Image::Image(Node& node) : Graphic(node), mKeepShape(node.Setting("keepShape", false)) {
    sprite = Assets::Named<Sprite>(node.Setting<std::string>("sprite"));
    const auto fill = node.Setting<std::string>("fill");
    // Any other word, or none, fills across.
    mFill = fill == "round" ? Fill::Round : fill == "up" ? Fill::Up : Fill::Across;
}

// Asked this way round, a part that is not a number becomes 0 too.
void Image::SetFillAmount(float part) { mFillAmount = part > 0 ? std::min(part, 1.0f) : 0; }

void Image::SetNativeSize() {
    if (sprite) node.transform.SetOwnSize(sprite->size);
}

void Image::Draw(Painter& painter) const {
    const Sprite* shown = sprite.get();
    for (const Pose* pose : node.poses)
        if (pose->sprite) shown = pose->sprite.get();
    if (!shown || mFillAmount == 0) return;
    Rect on = painter.Area();
    if (mKeepShape) on = Fitting(shown->size, on);
    if (mFillAmount == 1) return painter.Show(*shown, on, color);
    const Vector2 size = on.Size();
    switch (mFill) {
        case Fill::Across:
            // Area and sprite are cut by the same part, so the picture is uncovered, not squeezed.
            on.max.x = on.min.x + size.x * mFillAmount;
            return painter.Show(*shown, on, {{0, 0}, {mFillAmount, 1}}, color);
        case Fill::Up:
            on.max.y = on.min.y + size.y * mFillAmount;
            // Parts of the sprite count from its top, the area's y from below: at 0.25 the lowest
            // quarter, 0.75 to 1, is shown.
            return painter.Show(*shown, on, {{0, 1 - mFillAmount}, {1, 1}}, color);
        case Fill::Round:
            return DrawRound(painter, *shown, on);
    }
}

// Clockwise from the top, as a fan of triangles from the middle to the edge.
void Image::DrawRound(Painter& painter, const Sprite& shown, const Rect& on) const {
    std::vector<Vector2> at, parts;
    const auto add = [&](float turn) {
        const float angle = turn * 2 * std::numbers::pi_v<float>, x = std::sin(angle), y = std::cos(angle);
        // Stretches the direction until its longer side is 0.5, which puts it on the edge of the
        // square: an eighth of a turn lands in the corner.
        const Vector2 way = Vector2{x, y} * (0.5f / std::max(std::abs(x), std::abs(y)));
        at.push_back(on.Center() + way * on.Size());
        parts.push_back({0.5f + way.x, 0.5f - way.y});
    };
    const auto middle = [&] { at.push_back(on.Center()), parts.push_back({0.5f, 0.5f}); };
    constexpr float kEighth = 0.125f;  // from corner to side
    // Steps of an eighth put a point in each corner passed, so the edges stay straight. 0.3 makes
    // three triangles, ending at 0.125, 0.25 and 0.3.
    for (float turn = 0; turn < mFillAmount; turn += kEighth) {
        middle();
        add(turn);
        add(std::min(turn + kEighth, mFillAmount));
    }
    painter.Triangles(painter.PixelsOf(shown, on.Size()), at, parts, color);
}

void Image::CopyFrom(const Component& original) {
    Graphic::CopyFrom(original);
    auto& other = static_cast<const Image&>(original);
    sprite = other.sprite;
    mFillAmount = other.mFillAmount;
}

WIDGET(Image);

}  // namespace engine
