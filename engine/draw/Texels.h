#pragma once
#include <array>
#include <atomic>
#include <cstdint>
#include <cstdlib>
#include <functional>
#include <map>
#include <memory>

#include "engine/draw/Pixels.h"
#include "engine/draw/Surface.h"

namespace engine {

using Texel = uint32_t;  // 0xAARRGGBB, its colours weighed by its alpha

struct Box {  // of pixels
    int left = 0, top = 0, right = 0, bottom = 0;
    int Width() const { return right - left; }
    int Height() const { return bottom - top; }
    bool Empty() const { return right <= left || bottom <= top; }
    Box Common(const Box& other) const;
    bool operator==(const Box&) const = default;
};

// A picture as the processor draws it.
struct Texels : Surface::Texture {
    explicit Texels(const Bitmap& bitmap);
    void Change(const Bitmap& page, const Pixels::Change& part);

    int width, height;
    struct Free {
        void operator()(Texel* texels) const { std::free(texels); }
    };
    std::unique_ptr<Texel[], Free> data;
    long id = ++sLastId;  // another one when all of it has changed

    bool IsOpaque() const { return mCommon >> 24 == 255; }
    bool IsPlain() const { return mCommon == mAny; }  // of one colour
    const Texel* Row(int x, int y) const { return &data[size_t(y) * size_t(width) + size_t(x)]; }
    struct Rows {
        const Texel* first = nullptr;
        int step = 0;  // to the next one
    };
    // A row of pixels, from a place in it by equal steps, each mixed of the four that are nearest.
    void Sample(Vector2 from, Vector2 step, int skipped, int count, Texel* to) const;

    // A part of it in another size. It is kept while it is drawn again and again in that size, else there is none. Its
    // pixels are there once the work is done.
    using Part = std::array<float, 6>;  // left, top, right, bottom, width, height
    struct Scaling {
        std::vector<std::function<void()>> work;  // in any order, on any thread
        size_t pixels = 0;                        // of the pictures that a frame has begun to scale
    };
    Rows InSize(const Part& part, long frame, Scaling& scaling);
    void Sample(const Part& part, int x, int y, int count, Texel* to) const;  // of a row of it
    void DropUnseen(long frame);

private:
    void Write(const Bitmap& page, const Pixels::Change& part);
    Texel AtEdge(int64_t x, int64_t y) const;  // in 65,536ths of a pixel

    struct Scaled {
        std::unique_ptr<Texel[]> data;
        int step = 0;
        long since = 0, seen = 0;
    };
    inline static std::atomic<long> sLastId = 0;  // pictures are made on several threads
    Texel mCommon = ~0u, mAny = 0;                // bits that all and some of its pixels have, or have had
    std::map<Part, Scaled> mScaled;
    long mDropped = 0;  // the frame in which it last dropped some
};

// Draws a row over another one.
struct Brush {
    uint8_t red, green, blue, alpha;
    bool glow;  // adds its light
    bool IsPlain() const { return (red & green & blue & alpha) == 255; }
    void Draw(const Texel* from, int count, Texel* to) const;
};

}  // namespace engine
