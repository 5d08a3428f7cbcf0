/*
 * Keeps a picture as premultiplied pixels in main memory and draws it by the processor, two pixels
 * at a time. A bitmap goes in through the constructor or Change(), and rows come out through
 * Sample(), mixed as they are asked for, or through InSize(), which keeps scaled copies between
 * frames and leaves their making to the caller as work. Brush::Draw() then lays such a row,
 * tinted, over another one. Colours must stay weighed by their alpha on this way, as the blending
 * relies on it.
 */
#include "engine/draw/Texels.h"

#include <algorithm>
#include <cmath>
#include <cstring>
#include <utility>

namespace engine {
namespace {

using Bytes = uint8_t __attribute__((vector_size(8)));  // two pixels
using Words = int16_t __attribute__((vector_size(16)));
using Wide = uint16_t __attribute__((vector_size(16)));

Words Read(const Texel* from) {
    Bytes bytes;
    std::memcpy(&bytes, from, sizeof bytes);
    return __builtin_convertvector(bytes, Words);
}
void Write(Words words, Texel* to) {
    const Bytes bytes = __builtin_convertvector(words, Bytes);
    std::memcpy(to, &bytes, sizeof bytes);
}
// Divides by 255 with rounding but without a division: 255 * 255 + 128 = 65153, plus its own upper
// byte 254 is 65407, and shifted by 8 that is 255 again. The product needs unsigned lanes, as it
// can go beyond 32767.
Words Times(Words one, Words other) {  // as parts of 255
    const Wide product = Wide(one) * Wide(other) + 128;
    return Words((product + (product >> 8)) >> 8);
}

// Works on two colours at once, each with eight free bits beside it. The parts add up to 256, so a
// sum is at most 255 * 256 = 65280 and can't run into its neighbour.
Texel Mix(Texel one, Texel other, uint32_t part) {  // of 256
    constexpr uint32_t kEven = 0xFF00FF;
    const uint32_t rest = 256 - part;
    return (((one & kEven) * rest + (other & kEven) * part) >> 8 & kEven) |
           (((one >> 8 & kEven) * rest + (other >> 8 & kEven) * part) & ~kEven);
}

// Of four pixels, two above each other two, by how far a place is from them, in parts of 256.
Texel Mix(const Texel* upper, const Texel* lower, int16_t across, int16_t down) {
    const Wide above = Wide(Read(upper)), below = Wide(Read(lower));
    const auto both = Words((above * uint16_t(256 - down) + below * uint16_t(down)) >> 8);
    const auto left = int16_t(256 - across);
    const Words weights{left, left, left, left, across, across, across, across};
    // The left pixel fills the first four lanes and the right one the last four; adding the
    // swapped halves sums the two, so only the first pixel of the result counts.
    const auto weighed = Words(Wide(both) * Wide(weights));
    const auto sum = Wide(weighed) + Wide(__builtin_shufflevector(weighed, weighed, 4, 5, 6, 7, 0, 1, 2, 3));
    Texel mixed[2];
    Write(Words(sum >> 8), mixed);
    return mixed[0];
}

Texel Weighed(const uint8_t* pixel) {
    const uint32_t alpha = pixel[3];
    // A pixel nobody sees becomes 0 whatever its colour, so that Brush::Draw() can skip it.
    if (alpha == 0) return 0;
    const auto part = [alpha](uint32_t color) { return alpha == 255 ? color : (color * alpha + 127) / 255; };
    return alpha << 24 | part(pixel[0]) << 16 | part(pixel[1]) << 8 | part(pixel[2]);
}

}  // namespace

Box Box::Common(const Box& other) const {
    return {std::max(left, other.left), std::max(top, other.top), std::min(right, other.right),
            std::min(bottom, other.bottom)};
}

Texels::Texels(const Bitmap& bitmap)
    : width(bitmap.width),
      height(bitmap.height),
      data(static_cast<Texel*>(std::calloc(size_t(width) * size_t(height), sizeof(Texel)))) {
    if (!data) throw std::bad_alloc();
    const auto isBlank = [&bitmap](int y) {
        for (int x = 0; x < bitmap.width; ++x)
            if (bitmap.At(x, y)[3] > 0) return false;
        return true;
    };
    // Memory that is never written costs nothing, and most of a new page of letters is blank
    for (int y = 0; y < height; ++y)
        if (isBlank(y)) {
            // Stands for the zeros of this row, which Write() doesn't get to see; without it the
            // picture could pass for opaque.
            mCommon = 0;
        } else {
            Write(bitmap, {0, y, width, 1});
        }
}

void Texels::Change(const Bitmap& page, const Pixels::Change& part) {
    Write(page, part);
    // Clearing frees the memory that work from InSize() writes to, so none of it may still be
    // pending.
    if (part.width == width && part.height == height) id = ++sLastId, mScaled.clear();
}

void Texels::Write(const Bitmap& page, const Pixels::Change& part) {
    for (int y = part.y; y < part.y + part.height; ++y)
        for (int x = part.x; x < part.x + part.width; ++x) {
            const Texel texel = data[size_t(y) * size_t(width) + size_t(x)] = Weighed(page.At(x, y));
            // Overwritten pixels still count here, so IsOpaque() and IsPlain() may miss a case but
            // don't claim one wrongly.
            mCommon &= texel, mAny |= texel;
        }
}

void Texels::Sample(Vector2 from, Vector2 step, int skipped, int count, Texel* to) const {
    constexpr float kOne = 1 << 16;
    const auto fixed = [](float value) { return int64_t(std::lround(value * kOne)); };
    // Pixel centres lie at halves: 2.75 becomes 2.25, or 147456 in 65,536ths, which is column 2
    // with 64 of 256 parts of column 3.
    int64_t x = fixed(from.x - 0.5f), y = fixed(from.y - 0.5f);
    const int64_t right = fixed(step.x), down = fixed(step.y);
    // Multiplied in whole numbers, so a row drawn in pieces gets the same pixels as one drawn at
    // once.
    x += right * skipped, y += down * skipped;
    const auto isInside = [&](int i) {
        const int64_t column = (x + right * i) >> 16, row = (y + down * i) >> 16;
        return column >= 0 && column < width - 1 && row >= 0 && row < height - 1;
    };
    int first = 0, last = count;  // only at the ends of the row may a neighbour be missing
    while (first < last && !isInside(first)) to[first] = AtEdge(x + right * first, y + down * first), ++first;
    while (first < last && !isInside(last - 1)) --last, to[last] = AtEdge(x + right * last, y + down * last);
    x += right * first, y += down * first;
    for (int i = first; i < last; ++i, x += right, y += down) {
        const Texel* upper = Row(int(x >> 16), int(y >> 16));
        to[i] = Mix(upper, upper + width, int16_t(x >> 8 & 255), int16_t(y >> 8 & 255));
    }
}

Texel Texels::AtEdge(int64_t x, int64_t y) const {
    const int left = std::clamp(int(x >> 16), 0, width - 1), next = std::clamp(int(x >> 16) + 1, 0, width - 1);
    const Texel* upper = Row(0, std::clamp(int(y >> 16), 0, height - 1));
    const Texel* lower = Row(0, std::clamp(int(y >> 16) + 1, 0, height - 1));
    const uint32_t across = uint32_t(x >> 8) & 255, below = uint32_t(y >> 8) & 255;
    return Mix(Mix(upper[left], upper[next], across), Mix(lower[left], lower[next], across), below);
}

// A screen that has just come would scale all of its pictures in its second frame. What is put off is mixed as it is
// drawn, as in the first one.
Texels::Rows Texels::InSize(const Part& part, long frame, Scaling& scaling) {
    constexpr size_t kMost = 1 << 20;   // pixels, after which a frame begins no other picture
    constexpr size_t kShare = 1 << 15;  // pixels that are worth a core's while
    auto [known, isNew] = mScaled.try_emplace(part);
    Scaled& scaled = known->second;
    scaled.seen = frame;
    if (isNew) scaled.since = frame;
    // The limit is checked before the new size is added, so one large picture may exceed it but is
    // still begun.
    if (scaled.since == frame || (!scaled.data && scaling.pixels >= kMost)) return {};
    if (!scaled.data) {
        const size_t across = size_t(part[4]), down = IsPlain() ? 1 : size_t(part[5]);
        scaled.step = IsPlain() ? 0 : int(across);  // one row stands for all
        scaling.pixels += across * down;
        // Not filled with zeros, which takes as long as the work itself
        scaled.data = std::make_unique_for_overwrite<Texel[]>(across * down);
        const size_t rows = kShare / across + 1;
        for (size_t first = 0; first < down; first += rows)
            scaling.work.emplace_back(
                [this, part, across, first, end = std::min(first + rows, down), to = scaled.data.get()] {
                    for (size_t y = first; y < end; ++y) Sample(part, 0, int(y), int(across), to + y * across);
                });
    }
    return {scaled.data.get(), scaled.step};
}

void Texels::Sample(const Part& part, int x, int y, int count, Texel* to) const {
    const auto [left, top, right, bottom, across, down] = part;
    const Vector2 step{(right - left) / across, (bottom - top) / down};
    // Takes the middle of each target pixel: 100 pixels shrunk to 50 make a step of 2, and the
    // first is read at 1.
    Sample({left + step.x / 2, top + step.y * (float(y) + 0.5f)}, {step.x, 0}, x, count, to);
}

void Texels::DropUnseen(long frame) {
    constexpr long kKept = 20;
    if (std::exchange(mDropped, frame) == frame) return;  // many shapes have the same page of letters
    std::erase_if(mScaled, [frame](auto& each) { return each.second.seen < frame - kKept; });
}

void Brush::Draw(const Texel* from, int count, Texel* to) const {
    const auto part = [this](int color) { return int16_t((color * alpha + 127) / 255); };
    const int16_t r = part(red), g = part(green), b = part(blue), a = alpha;
    const Words tint{b, g, r, a, b, g, r, a}, most = Words{} + 255;
    const bool plain = IsPlain();
    for (; count > 0; count -= 2, from += 2, to += 2) {
        Texel last[2]{}, under[2]{};
        const bool single = count == 1;
        const Texel* source = from;
        // An odd last pixel goes through buffers of two, so that nothing beyond the row is read or
        // written.
        if (single) last[0] = *from, under[0] = *to, source = last;
        Texel* target = single ? under : to;
        uint64_t both;
        std::memcpy(&both, source, sizeof both);
        if (both == 0) continue;
        Words light = Read(source);
        if (!plain) light = Times(light, tint);
        Words behind = Read(target);
        // Lanes 3 and 7 hold the alphas; what is behind keeps the part that they leave. A glow
        // keeps all of it, and the minimum below then caps the sum, 200 + 100 becoming 255.
        if (!glow) behind = Times(behind, most - __builtin_shufflevector(light, light, 3, 3, 3, 3, 7, 7, 7, 7));
        Write(__builtin_elementwise_min(Words(light + behind), most), target);
        if (single) *to = under[0];
    }
}

}  // namespace engine
