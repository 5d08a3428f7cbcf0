#pragma once
#include <memory>
#include <span>

#include "engine/draw/Painter.h"
#include "engine/draw/Pixels.h"

struct SDL_Window;

namespace engine {

// What a display draws on.
class Surface {
public:
    struct Texture {
        virtual ~Texture() = default;
    };

    static std::unique_ptr<Surface> Of(SDL_Window& window);  // by its graphics card, or without one
    virtual ~Surface() = default;

    virtual std::unique_ptr<Texture> Make(const Bitmap& bitmap) = 0;  // null: it can't
    virtual bool MakesOnAnyThread() const { return false; }           // also while it draws
    virtual void Change(Texture& texture, const Bitmap& page, const Pixels::Change& part) = 0;

    virtual void Begin() = 0;  // with black
    virtual void Draw(Texture& texture, const Painter::Batch& batch, std::span<const Painter::Corner> corners) = 0;
    virtual void Finish() = 0;                     // shows it
    virtual void Lost() {}                         // what it showed: somebody drew over it
    virtual bool Changed() const { return true; }  // what it last showed looks different from before
    virtual bool Waits() const { return false; }   // for the screen, when it shows something
};

}  // namespace engine
