/*
 * Draws triangles and rectangles into an SDL surface on the processor, and only in tiles that
 * differ from the last frame. Until Finish is called, drawing only collects shapes and mixes a
 * number for each into the tiles that it touches. Finish compares these numbers with those shown
 * before, prepares the rows of scaled textures, lets the workers draw the changed boxes and, if
 * there is a window, copies them there. Shapes hold pointers to their textures, which therefore
 * have to live until Finish.
 */
#include "engine/draw/Raster.h"

#include <SDL2/SDL.h>

#include <algorithm>
#include <bit>
#include <cmath>
#include <stdexcept>
#include <utility>

namespace engine {
namespace {

constexpr int kTile = 32;  // pixels each way

// Rounded up: 33 pixels take two tiles.
int Across(int pixels) { return (pixels + kTile - 1) / kTile; }

// Each pixel is one 32-bit number with alpha in its highest byte, which is how Row hands it out
// and Read takes it apart.
SDL_Surface* MakeSurface(int width, int height) {
    SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormat(0, width, height, 32, SDL_PIXELFORMAT_ARGB8888);
    if (!surface) throw std::runtime_error(SDL_GetError());
    return surface;
}

// Edges are rounded, not widened, so that rectangles with a common edge meet without gap or
// overlap: one that ends at 10.3 and one that begins there both get 10.
Box PixelsIn(const Rect& rect) {
    const auto pixel = [](float at) { return int(NearestPixel(at)); };
    return {pixel(rect.min.x), pixel(rect.min.y), pixel(rect.max.x), pixel(rect.max.y)};
}

// Where a core mixes the row that it is about to draw.
Texel* RowBuffer(int length) {
    // Each thread has its own, so cores don't disturb each other. It only grows, and the next call
    // on the same thread hands out the same memory again.
    thread_local std::vector<Texel> row;
    if (row.size() < size_t(length)) row.resize(size_t(length));
    return row.data();
}

// The same for the same values in the same order.
template <class... Values>
uint64_t Number(uint64_t number, Values... values) {
    ((number = std::rotl((number ^ uint64_t(values)) * 0x9E3779B97F4A7C15u, 29)), ...);
    return number;
}

}  // namespace

Raster::Raster(int width, int height) : mSurface(MakeSurface(width, height)) {}

// Has no surface until Begin has asked for the window's size.
Raster::Raster(SDL_Window& window) : mWindow(&window) {}

Raster::~Raster() { SDL_FreeSurface(mSurface); }

void Raster::Begin() {
    if (!mWindow) return;
    int width = 0, height = 0;
    SDL_GetWindowSizeInPixels(mWindow, &width, &height);
    if (mSurface && mSurface->w == width && mSurface->h == height) return;
    // Set to null before the new one is made: if that throws, the destructor must not free the old
    // one again.
    SDL_FreeSurface(std::exchange(mSurface, nullptr));
    mSurface = MakeSurface(width, height);
    Lost();
}

Texel* Raster::Row(int x, int y) const {
    return reinterpret_cast<Texel*>(static_cast<char*>(mSurface->pixels) + y * mSurface->pitch) + x;
}

void Raster::Change(Texture& texture, const Bitmap& page, const Pixels::Change& part) {
    static_cast<Texels&>(texture).Change(page, part);
}

void Raster::Draw(Texture& texture, const Painter::Batch& batch, std::span<const Corner> corners) {
    Shape shape{};
    shape.texels = static_cast<Texels*>(&texture);
    const Box clip = PixelsIn(batch.clip).Common({0, 0, mSurface->w, mSurface->h});
    for (size_t i = 0; i + 3 <= corners.size(); i += 3) {
        const Corner& first = corners[i];
        // The first corner's colour counts for the whole triangle.
        shape.brush = {first.r, first.g, first.b, first.a, batch.glow};
        if (first.a == 0) continue;
        shape.box = clip;
        if (i + 6 <= corners.size() && AddRectangle(shape, corners.subspan(i, 6))) {
            i += 3;
            continue;
        }
        std::ranges::copy(corners.subspan(i, 3), shape.corners.begin());
        const auto [left, right] = std::ranges::minmax({corners[i].at.x, corners[i + 1].at.x, corners[i + 2].at.x});
        const auto [top, bottom] = std::ranges::minmax({corners[i].at.y, corners[i + 1].at.y, corners[i + 2].at.y});
        shape.box =
            clip.Common({int(std::floor(left)), int(std::floor(top)), int(std::ceil(right)), int(std::ceil(bottom))});
        Add(shape);
    }
}

// Two triangles that make one, as most do.
bool Raster::AddRectangle(const Shape& common, std::span<const Corner> corners) {
    const Corner &first = corners[0], &second = corners[1], &third = corners[2], &last = corners[5];
    // The corners have to come as first, second, third, first, third, last, going around the
    // rectangle. Any other order is drawn as two triangles.
    if (!(corners[3] == first && corners[4] == third)) return false;
    if (first.at.y != second.at.y || second.at.x != third.at.x || third.at.y != last.at.y || last.at.x != first.at.x)
        return false;
    if (first.part.y != second.part.y || second.part.x != third.part.x || third.part.y != last.part.y ||
        last.part.x != first.part.x)
        return false;
    Vector2 from = first.part, to = third.part;
    Rect on{first.at, third.at};
    // The part of the texture is swapped along with the edges, so the picture still comes out
    // mirrored.
    if (on.min.x > on.max.x) std::swap(on.min.x, on.max.x), std::swap(from.x, to.x);  // mirrored
    if (on.min.y > on.max.y) std::swap(on.min.y, on.max.y), std::swap(from.y, to.y);
    Shape shape = common;
    shape.all = PixelsIn(on);
    // Only the box is clipped; the whole rectangle is kept, since places in the texture are
    // counted from its corner.
    shape.box = shape.box.Common(shape.all);
    const Vector2 size{float(common.texels->width), float(common.texels->height)};
    shape.part = {from.x * size.x, from.y * size.y,          to.x * size.x,
                  to.y * size.y,   float(shape.all.Width()), float(shape.all.Height())};
    constexpr int kMost = 1 << 23;  // pixels; what is larger is better not kept
    // Divided rather than multiplied, as the product could overflow: at a height of 2048 a width
    // of 4096 passes and 4097 doesn't. What is refused here is drawn as two triangles.
    if (!shape.all.Empty() && shape.all.Width() > kMost / shape.all.Height()) return false;
    Add(shape);
    return true;
}

bool Raster::Covers(const Shape& shape) {
    return !shape.all.Empty() && shape.texels->IsOpaque() && shape.brush.IsPlain() && !shape.brush.glow;
}

void Raster::Add(const Shape& shape) {
    if (shape.box.Empty()) return;
    const int across = Across(mSurface->w);
    mTiles.resize(size_t(across * Across(mSurface->h)));
    const auto& [red, green, blue, alpha, glow] = shape.brush;
    const auto& [left, top, right, bottom] = shape.box;
    // Whatever changes the pixels of a shape has to go into this number, or the tile would look
    // unchanged and keep its old picture.
    uint64_t number = Number(uint64_t(shape.texels->id), red, green, blue, alpha, glow, left, top, right, bottom);
    if (shape.all.Empty()) {
        for (const auto& [at, r, g, b, a, part] : shape.corners)
            for (const float value : {at.x, at.y, part.x, part.y})
                number = Number(number, std::bit_cast<uint32_t>(value));
    } else {
        number = Number(number, shape.all.left, shape.all.top);
        for (const float value : shape.part) number = Number(number, std::bit_cast<uint32_t>(value));
    }
    const bool covers = Covers(shape);
    // The box was clipped to the surface, so the tiles exist. One from 30 to 70 touches tiles 0, 1
    // and 2.
    for (int y = top / kTile; y < Across(bottom); ++y)
        for (int x = left / kTile; x < Across(right); ++x) {
            uint64_t& tile = mTiles[size_t(y * across + x)];
            const Box whole = Box{x * kTile, y * kTile, (x + 1) * kTile, (y + 1) * kTile}.Common(
                {0, 0, mSurface->w, mSurface->h});  // those at the edge are smaller
            const Box pixels = shape.box.Common(whole);
            const bool hides = covers && pixels.Width() == whole.Width() && pixels.Height() == whole.Height();
            tile = Number(hides ? 0 : tile, number);  // what changes behind it isn't seen
        }
    mShapes.push_back(shape);
}

std::vector<Box> Raster::FindChanges() {
    const int across = Across(mSurface->w), down = Across(mSurface->h);
    mTiles.resize(size_t(across * down));
    // The sizes differ in the first frame and after Lost, when there is nothing to compare with.
    const bool all = mShownTiles.size() != mTiles.size();
    const auto changed = [&](int x, int y) {
        const auto tile = size_t(y * across + x);
        return all || mTiles[tile] != mShownTiles[tile];
    };
    std::vector<Box> boxes;
    for (int y = 0; y < down; ++y)
        for (int x = 0; x < across; ++x) {
            if (!changed(x, y)) continue;
            // Changed neighbours in a row are joined into one box. The tile at which this stops is
            // unchanged, so the outer loop may step over it.
            const int left = x;
            while (x < across && changed(x, y)) ++x;
            boxes.push_back(
                {left * kTile, y * kTile, std::min(x * kTile, mSurface->w), std::min((y + 1) * kTile, mSurface->h)});
        }
    return boxes;
}

void Raster::Finish() {
    ++mFrame;
    const auto boxes = FindChanges();
    mChanged = !boxes.empty();
    Texels::Scaling scaling;
    for (Shape& shape : mShapes)
        if (std::ranges::any_of(boxes, [&](const Box& box) { return !shape.box.Common(box).Empty(); }))
            FindRows(shape, scaling);
    // The boxes are drawn from these rows, so they have to be ready first.
    mWorkers.Do(scaling.work.size(), [&](size_t part) { scaling.work[part](); });
    // The boxes don't overlap, so each core writes to pixels of its own.
    mWorkers.Do(boxes.size(), [&](size_t box) { Draw(boxes[box]); });
    // Only after drawing, since the rows of a shape may point into what its texture keeps.
    for (const Shape& shape : mShapes) shape.texels->DropUnseen(mFrame);
    mShapes.clear();
    mShownTiles = std::exchange(mTiles, {});
    if (!mWindow) return;
    std::vector<SDL_Rect> rects;
    SDL_Surface* shown = SDL_GetWindowSurface(mWindow);
    for (const auto& [left, top, right, bottom] : boxes) {
        // SDL cuts the second rectangle to what it really copied, and only that is brought to the
        // screen.
        SDL_Rect rect{left, top, right - left, bottom - top}, there = rect;
        if (shown && SDL_BlitSurface(mSurface, &rect, shown, &there) == 0) rects.push_back(there);
    }
    if (!rects.empty()) SDL_UpdateWindowSurfaceRects(mWindow, rects.data(), int(rects.size()));
}

// Before they are drawn on several cores, which change nothing that they share.
void Raster::FindRows(Shape& shape, Texels::Scaling& scaling) {
    if (shape.all.Empty()) return;
    const auto [left, top, right, bottom, width, height] = shape.part;
    const auto whole = [](float value) { return std::abs(value - std::round(value)) < 0.02f; };
    // Holds if the part begins at a whole texel and has as many texels as pixels; then the
    // texture's own rows serve. A mirrored part has a negative width or height and so never
    // passes.
    const bool asItIs =
        whole(left) && whole(top) && std::abs(right - left - width) < 0.02f && std::abs(bottom - top - height) < 0.02f;
    shape.rows = asItIs
                     ? Texels::Rows{shape.texels->Row(int(std::round(left)), int(std::round(top))), shape.texels->width}
                     : shape.texels->InSize(shape.part, mFrame, scaling);
}

void Raster::Draw(const Box& box) const {
    // Looks from the front for a shape that hides the whole box, as nothing behind it needs to be
    // drawn. Without one the box is first filled with opaque black.
    const auto hidesAll = [&box](const Shape& shape) { return Covers(shape) && shape.box.Common(box) == box; };
    const auto last = std::find_if(mShapes.rbegin(), mShapes.rend(), hidesAll);
    if (last == mShapes.rend())
        for (int y = box.top; y < box.bottom; ++y) std::fill_n(Row(box.left, y), box.Width(), 0xFF000000);
    const auto first = last == mShapes.rend() ? mShapes.begin() : std::prev(last.base());
    for (auto shape = first; shape != mShapes.end(); ++shape) Draw(*shape, box);
}

void Raster::Draw(const Shape& shape, const Box& within) const {
    const Box box = shape.box.Common(within);
    if (box.Empty()) return;
    if (shape.all.Empty()) return DrawTriangle(shape, box);
    const bool covers = Covers(shape);
    Texel* const sampled = RowBuffer(box.Width());
    for (int y = box.top; y < box.bottom; ++y) {
        const int across = box.left - shape.all.left, down = y - shape.all.top;
        const Texel* from = shape.rows.first ? shape.rows.first + down * shape.rows.step + across : sampled;
        if (!shape.rows.first) shape.texels->Sample(shape.part, across, down, box.Width(), sampled);
        covers ? void(std::copy_n(from, box.Width(), Row(box.left, y)))
               : shape.brush.Draw(from, box.Width(), Row(box.left, y));
    }
}

void Raster::DrawTriangle(const Shape& shape, const Box& box) const {
    const auto& [one, two, three] = shape.corners;
    const Vector2 a = two.at - one.at, b = three.at - one.at;
    const float area = a.x * b.y - b.x * a.y;
    if (std::abs(area) < 1e-3f) return;
    const Vector2 size{float(shape.texels->width), float(shape.texels->height)};
    const Vector2 origin = one.part * size, u = (two.part - one.part) * size, v = (three.part - one.part) * size;
    // How far the place in the texture moves for one pixel to the right and one down. With a =
    // (10, 0), b = (0, 10), u = (20, 0) and v = (0, 20) the area is 100, and right becomes (2, 0):
    // two texels a pixel.
    const Vector2 right = (u * b.y - v * a.y) * (1 / area), down = (v * a.x - u * b.x) * (1 / area);
    Texel* const sampled = RowBuffer(box.Width());
    for (int y = box.top; y < box.bottom; ++y) {
        const float middle = float(y) + 0.5f;
        float from = 1e9f, to = -1e9f;
        for (const auto& [start, end] : {std::pair(&one, &two), {&two, &three}, {&three, &one}}) {
            const auto [upper, lower] = std::minmax(start->at, end->at, [](Vector2 p, Vector2 q) { return p.y < q.y; });
            // The upper end counts and the lower doesn't, so a corner between two edges isn't met
            // twice. Level edges drop out too, which keeps the division below from being by zero.
            if (middle < upper.y || middle >= lower.y) continue;
            const float x = upper.x + (middle - upper.y) * (lower.x - upper.x) / (lower.y - upper.y);
            from = std::min(from, x), to = std::max(to, x);
        }
        // A pixel belongs to the triangle if its middle lies at or behind the left edge and before
        // the right one. From 2.5 to 6.5 that is 2 to 5, and a neighbour that begins at 6.5 goes
        // on with 6.
        const int first = std::max(box.left, int(std::ceil(from - 0.5f)));
        const int count = std::min(box.right, int(std::ceil(to - 0.5f))) - first;
        // No edge crosses this row if from is still above to.
        if (from > to || count <= 0) continue;
        const Vector2 way = Vector2{float(first) + 0.5f, middle} - one.at;
        shape.texels->Sample(origin + right * way.x + down * way.y, right, 0, count, sampled);
        shape.brush.Draw(sampled, count, Row(first, y));
    }
}

Bitmap Raster::Read() const {
    Bitmap shown(mSurface->w, mSurface->h);
    for (int y = 0; y < shown.height; ++y)
        for (int x = 0; x < shown.width; ++x) {
            const Texel texel = *Row(x, y);
            const uint8_t pixel[] = {uint8_t(texel >> 16), uint8_t(texel >> 8), uint8_t(texel), 255};
            std::copy_n(pixel, 4, shown.At(x, y));
        }
    return shown;
}

}  // namespace engine
