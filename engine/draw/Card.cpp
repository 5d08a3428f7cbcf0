/*
 * Puts batches of textured triangles on the screen through SDL's renderer. A frame goes from
 * Begin, which clears to black, through a Draw for each batch to Finish, which presents it;
 * textures come from Make beforehand and Change rewrites parts of them. Change and Draw cast the
 * texture without a check, so they may only be given what Make returned.
 */
#include "engine/draw/Card.h"

#include <SDL2/SDL.h>

#include <cmath>
#include <string_view>

#include "engine/program/Log.h"

namespace engine {
namespace {

struct CardTexture : Surface::Texture {
    explicit CardTexture(SDL_Texture* texture) : texture(texture) {}
    ~CardTexture() override { SDL_DestroyTexture(texture); }
    SDL_Texture* const texture;
};

}  // namespace

// SDL frees a renderer's textures with it, so those from Make have to go first.
Card::~Card() { SDL_DestroyRenderer(mRenderer); }

bool Card::Serves(SDL_Renderer* renderer) {
    SDL_RendererInfo info{};
    if (!renderer || SDL_GetRendererInfo(renderer, &info) != 0 || info.flags & SDL_RENDERER_SOFTWARE) return false;
    using GetString = const char* (*)(unsigned);
    constexpr unsigned kRendererName = 0x1F01;
    const auto get = reinterpret_cast<GetString>(SDL_GL_GetProcAddress("glGetString"));
    // Asked only of an OpenGL renderer; with another the name stays null and the loop refuses
    // nothing.
    const char* name = get && std::string_view(info.name).starts_with("opengl") ? get(kRendererName) : nullptr;
    for (const char* program : {"llvmpipe", "softpipe", "swrast", "SwiftShader"})
        if (name && std::string_view(name).find(program) != std::string_view::npos) return false;
    return true;
}

std::unique_ptr<Surface::Texture> Card::Make(const Bitmap& bitmap) {
    SDL_Texture* texture =
        SDL_CreateTexture(mRenderer, SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_STATIC, bitmap.width, bitmap.height);
    if (!texture) return Log::Warning("no texture: {}", SDL_GetError()), nullptr;
    SDL_UpdateTexture(texture, nullptr, bitmap.data.data(), bitmap.width * 4);
    SDL_SetTextureScaleMode(texture, SDL_ScaleModeLinear);
    return std::make_unique<CardTexture>(texture);
}

void Card::Change(Texture& texture, const Bitmap& page, const Pixels::Change& change) {
    const SDL_Rect part{change.x, change.y, change.width, change.height};
    // The last number is the length of a row in the whole page, not in the part: at 1024 pixels it
    // is 4096 bytes, however narrow the part.
    SDL_UpdateTexture(static_cast<CardTexture&>(texture).texture, &part, page.At(part.x, part.y), page.width * 4);
}

void Card::Begin() {
    SDL_SetRenderDrawColor(mRenderer, 0, 0, 0, 255);
    SDL_RenderClear(mRenderer);
}

void Card::Draw(Texture& texture, const Painter::Batch& batch, std::span<const Painter::Corner> corners) {
    // The edges are rounded, not the width: 10.4 to 20.6 gives x 10 and width 11, and clips that
    // share an edge meet there.
    const SDL_Rect clip{int(std::lround(batch.clip.min.x)), int(std::lround(batch.clip.min.y)),
                        int(std::lround(batch.clip.max.x) - std::lround(batch.clip.min.x)),
                        int(std::lround(batch.clip.max.y) - std::lround(batch.clip.min.y))};
    if (clip.w <= 0 || clip.h <= 0) return;
    SDL_Texture* drawn = static_cast<CardTexture&>(texture).texture;
    SDL_RenderSetClipRect(mRenderer, &clip);
    SDL_SetTextureBlendMode(drawn, batch.glow ? SDL_BLENDMODE_ADD : SDL_BLENDMODE_BLEND);
    const auto& corner = corners.front();
    constexpr int kStep = sizeof(Painter::Corner);
    static_assert(sizeof(SDL_Color) == 4 && kStep == 20);
    // The three pointers lead into the same array and step by a whole Corner. Without indices,
    // three corners in a row make a triangle.
    SDL_RenderGeometryRaw(mRenderer, drawn, &corner.at.x, kStep, reinterpret_cast<const SDL_Color*>(&corner.r), kStep,
                          &corner.part.x, kStep, int(corners.size()), nullptr, 0, 0);
}

void Card::Finish() {
    SDL_RenderSetClipRect(mRenderer, nullptr);
    SDL_RenderPresent(mRenderer);
}

bool Card::Waits() const {
    SDL_RendererInfo info{};
    return SDL_GetRendererInfo(mRenderer, &info) == 0 && info.flags & SDL_RENDERER_PRESENTVSYNC;
}

}  // namespace engine
