#pragma once
#include <memory>
#include <unordered_map>

#include "engine/draw/Loader.h"
#include "engine/draw/Painter.h"

struct SDL_Renderer;
struct SDL_Surface;
struct SDL_Texture;
struct SDL_Window;

namespace engine {

// Shows what a painter has collected: in a window, or in memory where there is none.
class Display {
public:
    explicit Display(SDL_Window& window);
    Display(int width, int height);
    ~Display();

    // Pictures that are still on their way show once they are here: it answers whether all are.
    bool Show(const Painter& painter);
    void Settle();  // waits until they are here
    bool Waits() const { return mWaits; }  // for the screen, whenever it has shown something
    Bitmap Read();  // what it shows
    void Forget();  // all textures: the graphics device has lost them

private:
    struct Texture {
        SDL_Texture* texture = nullptr;
        size_t changes = 0;  // of its page that it has
        bool asked = false;
        double seen = 0;
    };
    SDL_Texture* TextureOf(const Pixels& pixels);
    SDL_Texture* Nearest(const Pixels& pixels);
    void TakeLoaded();
    void DropUnseen();

    SDL_Surface* mSurface = nullptr;
    SDL_Renderer* mRenderer = nullptr;
    std::unordered_map<const Pixels*, Texture> mTextures;
    std::unique_ptr<Loader> mLoader = std::make_unique<Loader>();
    bool mWhole = true, mWaits = false;
};

}  // namespace engine
