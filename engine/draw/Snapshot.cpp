/*
 * Paints the current scene without a window and saves bitmaps as PNG. Taking a picture and drawing
 * share one canvas that is kept between calls; the first shows the scene again, settling the
 * display in between, until that succeeds, and then reads the pixels, while the second tries once
 * and returns the result.
 */
#include "engine/draw/Snapshot.h"

#include <SDL2/SDL_image.h>

#include <stdexcept>

#include "engine/draw/Display.h"
#include "engine/draw/Raster.h"
#include "engine/scene/Scene.h"
#include "engine/stage/Screen.h"

namespace engine {

namespace {

struct Canvas {  // kept with its pictures for the next one
    Raster raster{Screen::width, Screen::height};
    Display display{raster};

    static Canvas& OfScreen() {
        static std::unique_ptr<Canvas> kept;
        static std::pair<int, int> size;
        // A raster without a window can't change its size, so a canvas of another size is dropped
        // and made anew.
        if (std::exchange(size, {Screen::width, Screen::height}) != size) kept = nullptr;
        if (!kept) kept = std::make_unique<Canvas>();
        return *kept;
    }
};

Painter Paint() {
    Painter painter;
    painter.Draw(Stage(Scene::Root()));
    return painter;
}

}  // namespace

Bitmap Snapshot::Take() {
    auto& [raster, display] = Canvas::OfScreen();
    const Painter painter = Paint();
    while (!display.Show(painter)) display.Settle();
    return raster.Read();
}

bool Snapshot::Draw() { return Canvas::OfScreen().display.Show(Paint()); }

void Snapshot::Save(const Bitmap& bitmap, const std::filesystem::path& file) {
    // The surface only borrows the bitmap's pixels, so freeing it leaves them alone.
    SDL_Surface* surface =
        SDL_CreateRGBSurfaceWithFormatFrom(const_cast<uint8_t*>(bitmap.data.data()), bitmap.width, bitmap.height, 32,
                                           bitmap.width * 4, SDL_PIXELFORMAT_RGBA32);
    const bool saved = surface && IMG_SavePNG(surface, file.c_str()) == 0;
    SDL_FreeSurface(surface);
    if (!saved) throw std::runtime_error("can't write " + file.string() + ": " + SDL_GetError());
}

}  // namespace engine
