#pragma once
#include "engine/draw/Surface.h"

struct SDL_Renderer;

namespace engine {

// Draws with the graphics card.
class Card final : public Surface {
public:
    explicit Card(SDL_Renderer* renderer) : mRenderer(renderer) {}  // which it ends
    ~Card() override;
    static bool Serves(SDL_Renderer* renderer);  // false: a program stands in for the card

    std::unique_ptr<Texture> Make(const Bitmap& bitmap) override;
    void Change(Texture& texture, const Bitmap& page, const Pixels::Change& part) override;
    void Begin() override;
    void Draw(Texture& texture, const Painter::Batch& batch, std::span<const Painter::Corner> corners) override;
    void Finish() override;
    bool Waits() const override;

private:
    SDL_Renderer* const mRenderer;
};

}  // namespace engine
