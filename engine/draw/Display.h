#pragma once
#include <memory>
#include <unordered_map>

#include "engine/draw/Loader.h"
#include "engine/draw/Painter.h"
#include "engine/draw/Surface.h"

namespace engine {

// Shows on a surface what a painter has collected, and brings the pictures there that it needs.
class Display {
public:
    explicit Display(Surface& surface) : mSurface(surface) {}

    // Pictures that are still on their way show once they are here: it answers whether all are.
    bool Show(const Painter& painter);
    bool IsReady(const Painter& painter);  // it fills the screen, and hardly any of its pictures is on its way
    void Settle();                         // waits until they are here
    void Forget() { mTextures.clear(); }   // the graphics device has lost them

private:
    struct Entry {
        std::unique_ptr<Surface::Texture> texture;
        size_t changes = 0;                  // of its page that it has
        bool asked = false, coming = false;  // asked for and neither here nor coming: it can't be had
        double seen = 0;
    };
    Surface::Texture* TextureOf(const Pixels& pixels);
    bool Ask(const Pixels& pixels);
    Surface::Texture* Nearest(const Pixels& pixels);
    void TakeLoaded();
    void DropUnseen();

    Surface& mSurface;
    std::unordered_map<const Pixels*, Entry> mTextures;
    std::unique_ptr<Loader> mLoader = std::make_unique<Loader>(mSurface);
    bool mWhole = true;
};

}  // namespace engine
