#pragma once
#include "engine/draw/Texels.h"
#include "engine/draw/Workers.h"

struct SDL_Surface;

namespace engine {

// Draws without a graphics card. Only where something has changed: each tile of the picture knows by a number what was
// drawn there.
class Raster final : public Surface {
public:
    Raster(int width, int height);
    explicit Raster(SDL_Window& window);
    ~Raster() override;

    std::unique_ptr<Texture> Make(const Bitmap& bitmap) override { return std::make_unique<Texels>(bitmap); }
    bool MakesOnAnyThread() const override { return true; }
    void Change(Texture& texture, const Bitmap& page, const Pixels::Change& part) override;
    void Begin() override;
    void Draw(Texture& texture, const Painter::Batch& batch, std::span<const Painter::Corner> corners) override;
    void Finish() override;
    void Lost() override { mShownTiles.clear(); }
    bool Changed() const override { return mChanged; }
    Bitmap Read() const;  // what it shows

private:
    using Corner = Painter::Corner;
    struct Shape {
        Texels* texels;
        Brush brush;
        Box box;  // of the pixels that it may touch
        Box all;  // of a rectangle, also where it is clipped; empty: it is a triangle
        Texels::Part part;
        std::array<Corner, 3> corners;
        Texels::Rows rows;  // of a rectangle as it is drawn, if they are kept
    };
    bool AddRectangle(const Shape& common, std::span<const Corner> corners);
    static bool Covers(const Shape& shape);  // all that is behind it
    void Add(const Shape& shape);
    std::vector<Box> FindChanges();  // since the last time, each in one row of tiles
    void FindRows(Shape& shape, Texels::Scaling& scaling);
    void Draw(const Box& box) const;
    void Draw(const Shape& shape, const Box& within) const;
    void DrawTriangle(const Shape& shape, const Box& box) const;
    Texel* Row(int x, int y) const;

    SDL_Window* mWindow = nullptr;
    SDL_Surface* mSurface = nullptr;
    std::vector<Shape> mShapes;
    std::vector<uint64_t> mTiles, mShownTiles;
    long mFrame = 0;
    bool mChanged = true;
    Workers mWorkers;
};

}  // namespace engine
