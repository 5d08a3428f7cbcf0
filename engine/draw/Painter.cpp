/*
 * Turns the items of a stage into one list of coloured triangles and a list of batches that cut it
 * into runs. Draw makes an item current and lets it call back into the Show, Fill and Triangles
 * methods, which read its placement, tint, alpha and clip through mItem, so they work only while
 * that is set. Each of these ends the same way: Add carries corners from the node to the world and
 * on to pixels, then Close assigns them to a batch. Nothing here empties the lists, so what is
 * drawn later lies behind the earlier corners in them.
 */
#include "engine/draw/Painter.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "engine/assets/Asset.h"
#include "engine/draw/Pixels.h"
#include "engine/stage/Canvas.h"
#include "engine/stage/Drawn.h"
#include "engine/stage/Screen.h"

namespace engine {
namespace {

// What a dark material leaves of red, green and blue; alpha is untouched.
constexpr float kDark = 0.45f;

// Without the last digits: what is meant to be on a pixel's edge but lies a hair before it would be cut off there, and
// a picture of several parts would show gaps.
float Snapped(float pixels) { return NearestPixel(pixels * 16) / 16; }

// The cast cuts off, so the added half makes it round: 0.5 gives 128. Tints beyond 1 end at 255
// instead of wrapping.
uint8_t Byte(float part) { return uint8_t(std::clamp(part, 0.0f, 1.0f) * 255 + 0.5f); }

}  // namespace

Painter::Painter() : Painter(Screen::width) {}

// The scale comes from the screen and not from the width, so a wider window shows more of the
// world at the same size.
Painter::Painter(int width)
    : mWidth(float(width)), mHeight(float(Screen::height)), mPerUnit(Screen::pixel / kWorldUnit) {}

void Painter::Draw(const Stage& stage) {
    for (const auto& item : stage.Items()) {
        if (item.alpha <= 0 || item.clip.min.x >= item.clip.max.x || item.clip.min.y >= item.clip.max.y) continue;
        mItem = &item;
        const auto* material = item.drawn->material.get();
        mGrey = material && material->shader == "Gray";
        mDark = material && material->shader == "Dark";
        const Vector2 drift = material ? material->textureOffset : Vector2();
        // Just the part within one repeat counts, and it is made positive: 1.25 becomes 0.25 and
        // -0.25 becomes 0.75, as ShowDrifting needs it.
        mDrift = {drift.x - std::floor(drift.x), drift.y - std::floor(drift.y)};
        // An item may set this while it draws, and the next one must not inherit it.
        glow = false;
        item.drawn->Draw(*this);
    }
    mItem = nullptr;
}

// As large as it must be to fill its side, with its lower corner at the screen's.
void Painter::ShowBeside(const Picture& picture) {
    const Rect screen = Screen::Area();
    const float edge = mWidth / 2 / mPerUnit;
    const Vector2 side{edge - screen.max.x, screen.Size().y};
    if (side.x <= 0) return;
    // The methods below read the current item, and no stage gives one here. This one lives on the
    // stack, so mItem has to be cleared before the return.
    Stage::Item item{};
    item.clip = {{-edge, screen.min.y}, {edge, screen.max.y}};
    item.alpha = 1;
    mItem = &item;
    // The larger ratio covers the side, and what is too much is cut off at the left and the top.
    // With a side of 100 by 200 and a picture of 100 by 100, the scale is 2 and `from` is {0.5,
    // 0}: its right half is seen.
    const float scale = std::max(side.x / picture.size.x, side.y / picture.size.y);
    const Vector2 whole = picture.size * scale, from{1 - side.x / whole.x, 1 - side.y / whole.y};
    const Pixels& pixels = PixelsOf(picture, whole);
    Show(pixels, {item.clip.min, {screen.min.x, screen.max.y}}, {from, {1, 1}}, {});
    // Left and right of the part are swapped, which mirrors it.
    Show(pixels, {{screen.max.x, screen.min.y}, item.clip.max}, {{1, from.y}, {from.x, 1}}, {});
    mItem = nullptr;
}

float Painter::StepSince(const Painter& before) const {
    constexpr float kEndless = std::numeric_limits<float>::infinity(), kShades = 8;  // are as much as a pixel
    // Batches are compared first, with their pages, clips and ends: only when they agree do
    // corners of the same index belong together.
    if (mBatches != before.mBatches || mCorners.size() != before.mCorners.size()) return kEndless;
    float farthest = 0;
    for (size_t i = 0; i < mCorners.size(); ++i) {
        const Corner &now = mCorners[i], &then = before.mCorners[i];
        if (now == then) continue;
        if (now.part != then.part) return kEndless;
        // A corner that changes by 16 shades counts as one that moved 2 pixels. Of the four
        // channels the one that changed most decides.
        const int shades = std::max(
            {std::abs(now.r - then.r), std::abs(now.g - then.g), std::abs(now.b - then.b), std::abs(now.a - then.a)});
        farthest = std::max({farthest, (now.at - then.at).Length(), float(shades) / kShades});
    }
    return farthest;
}

bool Painter::Sees(const Rect& on) const {
    constexpr float kAhead = 300 * kWorldUnit;  // so that the pictures of what scrolls in are ready
    // The bounds are taken in the world, where the clip is too, so a turned rectangle may count as
    // seen though only the box around it touches the clip.
    const Rect bounds = mItem->place.Bounds(on), &clip = mItem->clip;
    return bounds.min.x <= clip.max.x + kAhead && bounds.min.y <= clip.max.y + kAhead &&
           bounds.max.x >= clip.min.x - kAhead && bounds.max.y >= clip.min.y - kAhead;
}

float Painter::Fineness() const { return Vector2(mItem->place.up).Length() * mPerUnit; }

float Painter::RestingFineness() const {
    constexpr float kStretch = 1.3f;  // which letters and the like bear
    const float pixel = mPerUnit * kWorldUnit, scale = Fineness() / pixel;
    // The scale goes to a power of two, which is left behind only when letters would be stretched
    // by more than 1.3. From just above 0.65 up to 1.3 it gives 1, while 1.4 gives 2. A scale of 0
    // has no logarithm and is taken as 1.
    return scale > 0 ? pixel * std::exp2(std::ceil(std::log2(scale / kStretch))) : pixel;
}

Vector2 Painter::OnPixel(Vector2 local) const {
    constexpr float kClose = 1e-3f;
    const Vector2 right = Vector2(mItem->place.right) * mPerUnit, up = Vector2(mItem->place.up) * mPerUnit;
    const float pixel = mPerUnit * kWorldUnit;
    // In a node that is turned or scaled a shift to whole pixels would do no good, so the place is
    // returned as it came.
    if (std::abs(right.x - pixel) > kClose || std::abs(up.y - pixel) > kClose || std::abs(up.x) > kClose) return local;
    const Vector2 world = mItem->place.ToWorld(local);
    const float x = mWidth / 2 + world.x * mPerUnit, y = mHeight / 2 - world.y * mPerUnit;
    // From pixels back to steps of the node. The second difference is the other way round because
    // y grows upwards in the node and downwards on the screen.
    return local + Vector2{std::round(x) - x, y - std::round(y)} * (1 / pixel);
}

const Pixels& Painter::PixelsOf(const Picture& picture, Vector2 size) const {
    const float there = picture.size.x * kPicturePixels,
                shown = size.x * Vector2(mItem->place.right).Length() * mPerUnit;
    // Cutting off the fraction keeps the page at least as wide as it is shown: 512 pixels shown on
    // 120 give log2(4.27), so 2 halvings and 128 pixels. An enlarged picture gets 0, and 4 is the
    // most.
    const int halved = shown > 0 ? std::clamp(int(std::log2(there / shown)), 0, 4) : 0;
    return *Pixels::Of(picture.pixels, mGrey, halved);
}

// Corners keep their size, edges and middle are stretched.
void Painter::Show(const Picture& picture, const Rect& on, Color color) {
    if (picture.pixels.empty() || !Sees(on)) return;
    // A drifting picture is shown as a whole, without regard to its border.
    if (mDrift != Vector2()) return ShowDrifting(picture, on, color);
    const auto& border = picture.border;
    if (border.left + border.right + border.top + border.bottom == 0) return Show(picture, on, kWhole, color);
    const Vector2 size = on.Size();
    // Borders shrink when the place is too small for them: 30 and 30 on a width of 40 give 2/3, so
    // 20 each. One factor for both directions keeps the corners in shape, and the 1 avoids a
    // division by zero where there is no border.
    const float fit = std::min({1.0f, size.x / std::max(border.left + border.right, 1.0f),
                                size.y / std::max(border.top + border.bottom, 1.0f)});
    float x[] = {on.min.x, on.min.x + border.left * fit, on.max.x - border.right * fit, on.max.x};
    float y[] = {on.max.y, on.max.y - border.top * fit, on.min.y + border.bottom * fit, on.min.y};
    const Placement& place = mItem->place;
    // Only for a node that isn't turned, and the shifts below divide by both scales, so neither
    // may be 0.
    if (std::abs(place.right.y) + std::abs(place.up.x) < 1e-6f && place.right.x != 0 && place.up.y != 0)
        for (int i = 0; i < 4; ++i) {  // each edge to where a pixel begins, else gaps show
            const float right = mWidth / 2 + place.ToWorld({x[i], 0}).x * mPerUnit,
                        down = mHeight / 2 - place.ToWorld({0, y[i]}).y * mPerUnit;
            x[i] += (std::round(right) - right) / (place.right.x * mPerUnit);
            y[i] += (down - std::round(down)) / (place.up.y * mPerUnit);
        }
    const float across[] = {0, border.left / picture.size.x, 1 - border.right / picture.size.x, 1};
    const float down[] = {0, border.top / picture.size.y, 1 - border.bottom / picture.size.y, 1};
    // The corners decide how fine the page must be, as they are shown at this scale however far
    // the middle is stretched.
    const Pixels& pixels = PixelsOf(picture, picture.size * fit);
    // The width of one pixel of the page, in the units of the picture's size: each halving doubles
    // it.
    const float perPixel = float(1 << pixels.halved) / kPicturePixels;
    const auto part = [](const float* edges, float pixel) {  // borders may meet: what is stretched between them is seen
        const float middle = (edges[0] + edges[1]) / 2, half = std::max(edges[1] - edges[0], pixel) / 2;
        return std::pair(middle - half, middle + half);
    };
    for (int i = 0; i < 3; ++i)
        for (int j = 0; j < 3; ++j) {
            // Patches without any width or height are left out, as those of a missing border. The
            // heights run from the top down, hence the opposite comparison.
            if (x[i] >= x[i + 1] || y[j] <= y[j + 1]) continue;
            const auto [left, right] = part(across + i, perPixel / picture.size.x);
            const auto [top, bottom] = part(down + j, perPixel / picture.size.y);
            Show(pixels, {{x[i], y[j + 1]}, {x[i + 1], y[j]}}, {{left, top}, {right, bottom}}, color);
        }
}

void Painter::Show(const Picture& picture, const Rect& on, const Rect& part, Color color) {
    if (picture.pixels.empty() || !Sees(on)) return;
    // The page is chosen for the whole picture: a part of 0.25 shown 100 wide asks for one fit for
    // 400. The height may be 0, since PixelsOf looks at the width alone.
    Show(PixelsOf(picture, {on.Size().x / std::max(part.Size().x, 1e-3f), 0}), on, part, color);
}

// What leaves it on one side comes in on the other.
void Painter::ShowDrifting(const Picture& picture, const Rect& on, Color color) {
    const Pixels& pixels = PixelsOf(picture, on.Size());
    const Vector2 size = on.Size();
    // With a drift of 0.25 across, the left three quarters show the picture from 0.25 to 1 and the
    // last quarter shows 0 to 0.25. Downwards it is the reverse: the top quarter shows the
    // picture's lowest one, from 0.75 to 1.
    const float x[] = {0, 1 - mDrift.x, 1}, y[] = {0, mDrift.y, 1};  // of the place, from its top left
    for (int i = 0; i < 2; ++i)
        for (int j = 0; j < 2; ++j) {
            if (x[i] == x[i + 1] || y[j] == y[j + 1]) continue;
            const Vector2 from{i ? 0 : mDrift.x, j ? 0 : 1 - mDrift.y};
            Show(pixels,
                 {{on.min.x + size.x * x[i], on.max.y - size.y * y[j + 1]},
                  {on.min.x + size.x * x[i + 1], on.max.y - size.y * y[j]}},
                 {from, from + Vector2{x[i + 1] - x[i], y[j + 1] - y[j]}}, color);
        }
}

void Painter::Show(const Picture& picture, const Placement& on, Color color) {
    if (picture.pixels.empty()) return;
    const Rect area = on.Area();
    const Corner brush = Brush(color);
    // Two triangles that share a diagonal. ToWorld of `on` leads only into the node's space, and
    // Add goes on from there to the world.
    for (const auto& part : {Vector2{0, 0}, {1, 0}, {1, 1}, {0, 0}, {1, 1}, {0, 1}})
        Add(on.ToWorld({area.min.x + area.Size().x * part.x, area.max.y - area.Size().y * part.y}), part, brush);
    Close(PixelsOf(picture, on.size * Vector2(on.right).Length()));
}

void Painter::Show(const Pixels& pixels, const Rect& on, const Rect& part, Color color) {
    Add(on, part, color);
    Close(pixels);
}

void Painter::Add(const Rect& on, const Rect& part, Color color) {
    // Both lists go round from the top left in the same order. The upper edge is max.y in the node
    // but min.y in the picture.
    const Vector2 corners[] = {{on.min.x, on.max.y}, on.max, {on.max.x, on.min.y}, on.min};
    const Vector2 parts[] = {part.min, {part.max.x, part.min.y}, part.max, {part.min.x, part.max.y}};
    const Corner brush = Brush(color);
    for (const int corner : {0, 1, 2, 0, 2, 3}) Add(corners[corner], parts[corner], brush);
}

void Painter::Fill(const Rect& on, Color color) {
    // A single white pixel, made at the first call and kept. As its address stays the same, fills
    // that follow each other can share a batch.
    static const Pixels white = [] {
        Pixels page;
        page.page = Bitmap(1, 1);
        std::ranges::fill(page.page.data, 255);
        return page;
    }();
    Show(white, on, kWhole, color);
}

void Painter::Triangles(const Pixels& pixels, std::span<const Vector2> at, std::span<const Vector2> parts,
                        Color color) {
    // `parts` must be at least as long as `at`, and the length of `at` a multiple of three, else
    // later triangles would be put together from the wrong corners.
    const Corner brush = Brush(color);
    for (size_t i = 0; i < at.size(); ++i) Add(at[i], parts[i], brush);
    Close(pixels);
}

Painter::Corner Painter::Brush(Color color) const {
    const Color& tint = mItem->tint;
    color = {color.r * tint.r, color.g * tint.g, color.b * tint.b, color.a * tint.a};
    // This greys only the tint. The picture itself is greyed in the page that PixelsOf asks for,
    // so both are needed.
    if (mGrey) {
        const float light = color.r * 0.3f + color.g * 0.59f + color.b * 0.11f;
        color = {light, light, light, color.a};
    }
    if (mDark) color = {color.r * kDark, color.g * kDark, color.b * kDark, color.a};
    return {{}, Byte(color.r), Byte(color.g), Byte(color.b), Byte(color.a * mItem->alpha), {}};
}

void Painter::Add(Vector2 local, Vector2 part, Corner corner) {
    const Vector2 world = mItem->place.ToWorld(local);
    // The world has its origin in the middle of the picture and y upwards, pixels count from the
    // top left and downwards.
    corner.at = {Snapped(mWidth / 2 + world.x * mPerUnit), Snapped(mHeight / 2 - world.y * mPerUnit)};
    corner.part = part;
    mCorners.push_back(corner);
}

void Painter::Close(const Pixels& pixels) {
    const Rect& clip = mItem->clip;
    const Batch batch{&pixels,
                      {{mWidth / 2 + clip.min.x * mPerUnit, mHeight / 2 - clip.max.y * mPerUnit},
                       {mWidth / 2 + clip.max.x * mPerUnit, mHeight / 2 - clip.min.y * mPerUnit}},
                      glow,
                      mCorners.size()};
    Batch* last = mBatches.empty() ? nullptr : &mBatches.back();
    // Only the last batch may grow. Joining an earlier one would change the order of drawing, and
    // with it what covers what.
    if (last && last->pixels == &pixels && last->clip == batch.clip && last->glow == glow) {
        last->end = batch.end;
    } else {
        mBatches.push_back(batch);
    }
}

}  // namespace engine
