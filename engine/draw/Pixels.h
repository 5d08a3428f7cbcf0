#pragma once
#include <cstdint>
#include <string>
#include <vector>

namespace engine {

// Red, green, blue and alpha of each, by rows from the top.
struct Bitmap {
    int width = 0, height = 0;
    std::vector<uint8_t> data;

    Bitmap() = default;
    Bitmap(int width, int height) : width(width), height(height), data(size_t(width) * size_t(height) * 4) {}
    uint8_t* At(int x, int y) { return &data[(size_t(y) * size_t(width) + size_t(x)) * 4]; }
    const uint8_t* At(int x, int y) const { return const_cast<Bitmap*>(this)->At(x, y); }
};

// Where the nearest pixel begins. Among such large floats are only whole numbers, so that adding one rounds.
inline float NearestPixel(float at) {
    constexpr float kLarge = 3 << 22;
    return at + kLarge - kLarge;
}

// What can be drawn from, by which a painter names it: a file, whose pixels are brought in when it is first
// seen, or a page that is written here. There is one of each, for as long as the program runs.
struct Pixels {
    std::string file;  // its hash; empty: a page
    bool grey = false;
    int halved = 0;  // so many times, for what is shown smaller than it is

    Bitmap page;
    struct Change {
        int x, y, width, height;
    };
    std::vector<Change> changes;  // parts of the page, in the order in which they were written

    static const Pixels* Of(const std::string& file, bool grey = false, int halved = 0);
};

}  // namespace engine
