#include "engine/draw/Display.h"

#include <SDL2/SDL.h>

#include <cmath>
#include <stdexcept>

#include "engine/Content.h"
#include "engine/Log.h"
#include "engine/Time.h"

namespace engine {
namespace {

constexpr double kUnseen = 30;  // seconds after which a picture's pixels go

SDL_Texture* MakeTexture(SDL_Renderer* renderer, const Bitmap& bitmap) {
    SDL_Texture* texture = SDL_CreateTexture(renderer, SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_STATIC, bitmap.width,
                                             bitmap.height);
    if (!texture) return Log::Warning("no texture: {}", SDL_GetError()), nullptr;
    SDL_UpdateTexture(texture, nullptr, bitmap.data.data(), bitmap.width * 4);
    SDL_SetTextureScaleMode(texture, SDL_ScaleModeLinear);
    return texture;
}

}  // namespace

Display::Display(SDL_Window& window)
    : mRenderer(SDL_CreateRenderer(&window, -1, SDL_RENDERER_ACCELERATED | SDL_RENDERER_PRESENTVSYNC)) {
    if (!mRenderer) mRenderer = SDL_CreateRenderer(&window, -1, 0);
    if (!mRenderer) throw std::runtime_error(SDL_GetError());
    SDL_RendererInfo info{};
    SDL_GetRendererInfo(mRenderer, &info);
    mWaits = info.flags & SDL_RENDERER_PRESENTVSYNC;
}

Display::Display(int width, int height)
    : mSurface(SDL_CreateRGBSurfaceWithFormat(0, width, height, 32, SDL_PIXELFORMAT_ARGB8888)),
      mRenderer(SDL_CreateSoftwareRenderer(mSurface)) {
    if (!mRenderer) throw std::runtime_error(SDL_GetError());
}

Display::~Display() {
    Forget();
    SDL_DestroyRenderer(mRenderer);
    SDL_FreeSurface(mSurface);
}

void Display::Forget() {
    for (auto& [pixels, entry] : mTextures)
        if (entry.texture) SDL_DestroyTexture(entry.texture);
    mTextures.clear();
}

bool Display::Show(const Painter& painter) {
    TakeLoaded();
    mWhole = true;
    SDL_SetRenderDrawColor(mRenderer, 0, 0, 0, 255);
    SDL_RenderClear(mRenderer);
    size_t from = 0;
    for (const auto& batch : painter.Batches()) {
        const size_t first = std::exchange(from, batch.end);
        SDL_Texture* texture = TextureOf(*batch.pixels);
        if (!texture) continue;
        const SDL_Rect clip{int(std::lround(batch.clip.min.x)), int(std::lround(batch.clip.min.y)),
                            int(std::lround(batch.clip.max.x) - std::lround(batch.clip.min.x)),
                            int(std::lround(batch.clip.max.y) - std::lround(batch.clip.min.y))};
        if (clip.w <= 0 || clip.h <= 0) continue;
        SDL_RenderSetClipRect(mRenderer, &clip);
        SDL_SetTextureBlendMode(texture, batch.glow ? SDL_BLENDMODE_ADD : SDL_BLENDMODE_BLEND);
        const auto& corner = painter.Corners()[first];
        constexpr int kStep = sizeof(Painter::Corner);
        static_assert(sizeof(SDL_Color) == 4 && kStep == 20);
        SDL_RenderGeometryRaw(mRenderer, texture, &corner.at.x, kStep, reinterpret_cast<const SDL_Color*>(&corner.r),
                              kStep, &corner.part.x, kStep, int(batch.end - first), nullptr, 0, 0);
    }
    SDL_RenderSetClipRect(mRenderer, nullptr);
    SDL_RenderPresent(mRenderer);
    DropUnseen();
    return mWhole;
}

void Display::Settle() { mLoader->Wait(); }

SDL_Texture* Display::TextureOf(const Pixels& pixels) {
    Texture& entry = mTextures[&pixels];
    entry.seen = Time::real;
    if (pixels.file.empty()) {
        if (!entry.texture) entry = {MakeTexture(mRenderer, pixels.page), pixels.changes.size(), false, Time::real};
        for (; entry.texture && entry.changes < pixels.changes.size(); ++entry.changes) {
            const auto& [x, y, width, height] = pixels.changes[entry.changes];
            const SDL_Rect part{x, y, width, height};
            SDL_UpdateTexture(entry.texture, &part, pixels.page.At(x, y), pixels.page.width * 4);
        }
    }
    if (entry.texture || pixels.file.empty()) return entry.texture;
    if (!std::exchange(entry.asked, true))
        Guarded("picture", [&] {
            if (const auto* file = Content::InUse().FindFile(pixels.file)) mLoader->Ask(pixels, Content::Read(*file));
        });
    mWhole = false;
    return Nearest(pixels);
}

// The same picture as another size needed it, so that nothing blinks while it grows.
SDL_Texture* Display::Nearest(const Pixels& pixels) {
    for (auto& [other, entry] : mTextures)
        if (entry.texture && other->file == pixels.file && other->grey == pixels.grey) return entry.texture;
    return nullptr;
}

void Display::TakeLoaded() {
    for (std::pair<const Pixels*, Bitmap> loaded; mLoader->Take(loaded);)
        if (loaded.second.width > 0) mTextures[loaded.first].texture = MakeTexture(mRenderer, loaded.second);
}

void Display::DropUnseen() {
    std::erase_if(mTextures, [](auto& each) {
        auto& entry = each.second;
        if (!entry.texture || each.first->file.empty() || Time::real < entry.seen + kUnseen) return false;
        SDL_DestroyTexture(entry.texture);
        return true;
    });
}

Bitmap Display::Read() {
    int width = 0, height = 0;
    SDL_GetRendererOutputSize(mRenderer, &width, &height);
    Bitmap shown(width, height);
    SDL_RenderReadPixels(mRenderer, nullptr, SDL_PIXELFORMAT_RGBA32, shown.data.data(), width * 4);
    return shown;
}

}  // namespace engine
