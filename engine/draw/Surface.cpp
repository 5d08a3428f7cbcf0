#include "engine/draw/Surface.h"

#include <SDL2/SDL.h>

#include "engine/draw/Card.h"
#include "engine/draw/Raster.h"

namespace engine {

std::unique_ptr<Surface> Surface::Of(SDL_Window& window) {
    SDL_Renderer* renderer = SDL_CreateRenderer(&window, -1, SDL_RENDERER_ACCELERATED | SDL_RENDERER_PRESENTVSYNC);
    if (Card::Serves(renderer)) return std::make_unique<Card>(renderer);
    if (renderer) SDL_DestroyRenderer(renderer);
    SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0");  // else the same program shows it again
    return std::make_unique<Raster>(window);
}

}  // namespace engine
