/*
 * Finds a texture for the pixels of each batch and draws with it. Pages in memory are uploaded
 * here and then patched change by change, while files go to the loader and come back through
 * TakeLoaded, which Show and IsReady both run first. What is known of each picture stays in
 * mTextures from frame to frame under the address of its Pixels, which therefore have to outlive
 * their entry.
 */
#include "engine/draw/Display.h"

#include <algorithm>
#include <chrono>
#include <cmath>
#include <stdexcept>
#include <utility>

#include "engine/assets/Content.h"
#include "engine/base/Time.h"
#include "engine/program/Log.h"

namespace engine {
namespace {

// Of triangles that make rectangles, less where one sees through them.
float AreaOf(std::span<const Painter::Corner> corners, const Rect& clip) {
    // Corners outside are pulled to the clip's edge. A 10 by 10 rectangle under a clip 4 wide
    // becomes two triangles of 20 each, together 40.
    const auto seen = [&clip](const Painter::Corner& corner) {
        return Vector2{std::clamp(corner.at.x, clip.min.x, clip.max.x),
                       std::clamp(corner.at.y, clip.min.y, clip.max.y)};
    };
    float area = 0;
    // std::clamp needs a min that isn't above max, so a clip turned inside out must leave here.
    if (clip.min.x >= clip.max.x || clip.min.y >= clip.max.y) return area;
    for (size_t i = 0; i < corners.size(); i += 3) {
        const Vector2 a = seen(corners[i]), b = seen(corners[i + 1]) - a, c = seen(corners[i + 2]) - a;
        area += std::abs(b.x * c.y - b.y * c.x) / 2 * float(corners[i].a) / 255;
    }
    return area;
}

}  // namespace

bool Display::Show(const Painter& painter) {
    TakeLoaded();
    mWhole = true;
    mSurface.Begin();
    size_t from = 0;
    for (const auto& batch : painter.Batches()) {
        // A batch stores only its end: with ends 6 and 18 the corners are 0 to 5 and 6 to 17.
        const size_t first = std::exchange(from, batch.end);
        if (Surface::Texture* texture = TextureOf(*batch.pixels))
            mSurface.Draw(*texture, batch, std::span(painter.Corners()).subspan(first, batch.end - first));
    }
    mSurface.Finish();
    DropUnseen();
    return mWhole;
}

bool Display::IsReady(const Painter& painter) {
    constexpr float kLittle = 0.02f;  // of the picture
    TakeLoaded();
    float here = 0, coming = 0;
    size_t from = 0;
    for (const auto& batch : painter.Batches()) {
        const size_t first = std::exchange(from, batch.end);
        const float area = AreaOf(std::span(painter.Corners()).subspan(first, batch.end - first), batch.clip);
        if (TextureOf(*batch.pixels)) {
            here += area;
        } else if (mTextures[batch.pixels].coming) {
            coming += area;
        }
    }
    const float all = painter.PixelCount();
    return here > (1 - kLittle) * all && coming < kLittle * all;
}

void Display::Settle() { mLoader->Wait(); }

Surface::Texture* Display::TextureOf(const Pixels& pixels) {
    Entry& entry = mTextures[&pixels];
    entry.seen = Time::real;
    if (pixels.file.empty()) {
        // The page is uploaded as it is now, so its changes so far count as done.
        if (!entry.texture) entry = {mSurface.Make(pixels.page), pixels.changes.size(), false, false, Time::real};
        for (; entry.texture && entry.changes < pixels.changes.size(); ++entry.changes)
            mSurface.Change(*entry.texture, pixels.page, pixels.changes[entry.changes]);
    }
    if (entry.texture || pixels.file.empty()) return entry.texture.get();
    // The flag stays set after a failure, so a missing picture isn't looked for again in each
    // frame.
    if (!std::exchange(entry.asked, true)) entry.coming = Ask(pixels);
    if (entry.coming) mWhole = false;
    return Nearest(pixels);
}

bool Display::Ask(const Pixels& pixels) {
    bool found = false;
    Guarded("picture " + pixels.file, [&] {
        const auto* file = Content::Find(pixels.file);
        if (!file) throw std::runtime_error("not in the catalogue");
        mLoader->Ask(pixels, Content::Reader(*file));
        found = true;
    });
    return found;
}

// The same picture as another size needed it, so that nothing blinks while it grows.
Surface::Texture* Display::Nearest(const Pixels& pixels) {
    for (auto& [other, entry] : mTextures)
        if (entry.texture && other->file == pixels.file && other->grey == pixels.grey) return entry.texture.get();
    return nullptr;
}

// Those for which a frame has no time show in the next one.
void Display::TakeLoaded() {
    using Clock = std::chrono::steady_clock;
    // The time is checked before each picture, so a slow upload can still run past it.
    const auto end = Clock::now() + std::chrono::milliseconds(3);
    for (Loader::Loaded loaded; Clock::now() < end && mLoader->Take(loaded);) {
        Entry& entry = mTextures[loaded.pixels];
        entry.coming = false;
        if (loaded.fault.empty()) {
            entry.texture = loaded.texture ? std::move(loaded.texture) : mSurface.Make(loaded.bitmap);
        } else {
            Log::Warning("picture {}: {}", loaded.pixels->file, loaded.fault);
        }
    }
}

void Display::DropUnseen() {
    constexpr double kUnseen = 30;  // seconds after which a picture's pixels go
    std::erase_if(mTextures, [](auto& each) {
        // Entries without a texture stay, since they remember what was asked; a dropped one is
        // asked for anew when next seen.
        return each.second.texture && !each.first->file.empty() && Time::real >= each.second.seen + kUnseen;
    });
}

}  // namespace engine
