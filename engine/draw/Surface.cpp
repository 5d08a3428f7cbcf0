#include "engine/draw/Surface.h"

#include <SDL2/SDL.h>

#include <filesystem>
#include <string_view>

#include "engine/draw/Card.h"
#include "engine/draw/Raster.h"

namespace engine {
namespace {

// On Linux it takes half a second to find out by trying.
bool MayHaveCard() {
#ifdef __linux__
    for (const char* device : {"/dev/dri", "/dev/nvidiactl", "/dev/dxg"})
        if (std::filesystem::exists(device)) return true;
    return false;
#else
    return true;
#endif
}

}  // namespace

std::unique_ptr<Surface> Surface::Of(SDL_Window& window) {
    constexpr auto kWishes = SDL_RENDERER_ACCELERATED | SDL_RENDERER_PRESENTVSYNC;
    SDL_Renderer* renderer = MayHaveCard() ? SDL_CreateRenderer(&window, -1, kWishes) : nullptr;
    if (Card::Serves(renderer)) return std::make_unique<Card>(renderer);
    if (renderer) SDL_DestroyRenderer(renderer);
    // Else SDL shows the picture by a renderer, which is one more program without a card. On Wayland it can't do
    // without.
    if (std::string_view(SDL_GetCurrentVideoDriver()) != "wayland") SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0");
    return std::make_unique<Raster>(window);
}

}  // namespace engine
