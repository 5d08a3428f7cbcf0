#pragma once
#include <cstdint>
#include <span>
#include <vector>

#include "engine/stage/Stage.h"

namespace engine {

struct Picture;
struct Pixels;

// Collects what a frame shows, as triangles. Whatever draws itself names places in the space of its node, and
// parts of pictures from 0 to 1, from the top left.
class Painter {
public:
    struct Corner {
        Vector2 at;  // in pixels, from the top left
        uint8_t r, g, b, a;
        Vector2 part;
        bool operator==(const Corner&) const = default;
    };
    struct Batch {  // drawn at once
        const Pixels* pixels;
        Rect clip;   // in pixels, from the top left
        bool glow;   // adds its light to what is behind it
        size_t end;  // of its corners, of which three make a triangle
        bool operator==(const Batch&) const = default;
    };

    Painter();                    // for a picture of the screen
    explicit Painter(int width);  // or of a wider window, in whose middle the screen is
    void Draw(const Stage& stage);
    void ShowBeside(const Picture& picture);  // left of the screen, and mirrored on its right
    float PixelCount() const { return mWidth * mHeight; }
    const std::vector<Corner>& Corners() const { return mCorners; }
    const std::vector<Batch>& Batches() const { return mBatches; }
    // How much the picture differs from the one before: the longest way, in pixels, that a corner has moved, or as much
    // for a change of colour. Endless when other things are shown.
    float StepSince(const Painter& before) const;

    // For what draws itself
    Rect Area() const { return mItem->place.Area(); }  // of its node
    const Placement& Place() const { return mItem->place; }
    bool Sees(const Rect& on) const;  // else nothing of it shows, nor is about to
    static constexpr Rect kWhole{{0, 0}, {1, 1}};
    void Show(const Picture& picture, const Rect& on, Color color = {});  // in nine parts if it has a border
    void Show(const Picture& picture, const Rect& on, const Rect& part, Color color = {});
    void Show(const Pixels& pixels, const Rect& on, const Rect& part, Color color = {});
    void Show(const Picture& picture, const Placement& on, Color color = {});  // turned as that is, in the node
    void Fill(const Rect& on, Color color);
    void Triangles(const Pixels& pixels, std::span<const Vector2> at, std::span<const Vector2> parts, Color color = {});
    const Pixels& PixelsOf(const Picture& picture, Vector2 size) const;  // as fine as that size on the screen needs
    float Fineness() const;                                              // pixels of the screen for a step in the node
    float RestingFineness() const;         // likewise, but it stays the same while a clip scales the node somewhat
    Vector2 OnPixel(Vector2 local) const;  // the nearest place where a pixel begins, unless it is turned or scaled
    bool glow = false;                     // for what is drawn next of the same node

private:
    void Add(const Rect& on, const Rect& part, Color color);
    void ShowDrifting(const Picture& picture, const Rect& on, Color color);
    Corner Brush(Color color) const;  // as the item shows that
    void Add(Vector2 local, Vector2 part, Corner corner);
    void Close(const Pixels& pixels);

    const float mWidth, mHeight, mPerUnit;  // pixels for a step in the world
    const Stage::Item* mItem = nullptr;
    bool mGrey = false, mDark = false;  // as its material has it
    Vector2 mDrift;                     // likewise, in parts of its picture
    std::vector<Corner> mCorners;
    std::vector<Batch> mBatches;
};

}  // namespace engine
