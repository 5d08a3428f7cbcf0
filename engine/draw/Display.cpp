#include "engine/draw/Display.h"

#include <chrono>
#include <stdexcept>
#include <utility>

#include "engine/assets/Content.h"
#include "engine/base/Time.h"
#include "engine/program/Log.h"

namespace engine {

bool Display::Show(const Painter& painter) {
    TakeLoaded();
    mWhole = true;
    mSurface.Begin();
    size_t from = 0;
    for (const auto& batch : painter.Batches()) {
        const size_t first = std::exchange(from, batch.end);
        if (Surface::Texture* texture = TextureOf(*batch.pixels))
            mSurface.Draw(*texture, batch, std::span(painter.Corners()).subspan(first, batch.end - first));
    }
    mSurface.Finish();
    DropUnseen();
    return mWhole;
}

void Display::Settle() { mLoader->Wait(); }

Surface::Texture* Display::TextureOf(const Pixels& pixels) {
    Entry& entry = mTextures[&pixels];
    entry.seen = Time::real;
    if (pixels.file.empty()) {
        if (!entry.texture) entry = {mSurface.Make(pixels.page), pixels.changes.size(), false, false, Time::real};
        for (; entry.texture && entry.changes < pixels.changes.size(); ++entry.changes)
            mSurface.Change(*entry.texture, pixels.page, pixels.changes[entry.changes]);
    }
    if (entry.texture || pixels.file.empty()) return entry.texture.get();
    if (!std::exchange(entry.asked, true)) entry.coming = Ask(pixels);
    if (entry.coming) mWhole = false;
    return Nearest(pixels);
}

bool Display::Ask(const Pixels& pixels) {
    bool found = false;
    Guarded("picture " + pixels.file, [&] {
        const auto* file = Content::InUse().FindFile(pixels.file);
        if (!file) throw std::runtime_error("not in the catalogue");
        mLoader->Ask(pixels, Content::Read(*file));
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
    const auto end = Clock::now() + std::chrono::milliseconds(3);
    for (std::pair<const Pixels*, Bitmap> loaded; Clock::now() < end && mLoader->Take(loaded);) {
        const auto& [pixels, bitmap] = loaded;
        Entry& entry = mTextures[pixels];
        entry.coming = false;
        if (bitmap.width > 0) {
            entry.texture = mSurface.Make(bitmap);
        } else {
            Log::Warning("picture {} can't be read", pixels->file);
        }
    }
}

void Display::DropUnseen() {
    constexpr double kUnseen = 30;  // seconds after which a picture's pixels go
    std::erase_if(mTextures, [](auto& each) {
        return each.second.texture && !each.first->file.empty() && Time::real >= each.second.seen + kUnseen;
    });
}

}  // namespace engine
