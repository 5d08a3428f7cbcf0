#include "engine/draw/Letters.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_OUTLINE_H
#include FT_STROKER_H

#include <algorithm>
#include <cmath>
#include <deque>
#include <filesystem>
#include <memory>
#include <stdexcept>
#include <unordered_map>
#include <utility>
#include <vector>

#include "engine/Application.h"
#include "engine/Log.h"
#include "engine/draw/Pixels.h"

namespace engine {
namespace {

constexpr int kPage = 1024;        // pixels each way
constexpr size_t kMostPages = 12;  // after which the oldest is written anew, as when a window is resized for long
constexpr int kMeasured = 256, kLargest = 400;  // pixels
constexpr int kSmall = 36, kShifts = 4;         // smaller letters are drawn at quarters of pixels
constexpr float kEdgeWidth = 1 / 13.0f, kBolder = 1 / 24.0f, kSlant = 0.2f;

struct Face {
    FT_Face face = nullptr;
    int size = 0;

    bool Painted() const { return !FT_IS_SCALABLE(face); }  // of pictures in one size

    // Answers how much larger than in the face its letters are then.
    float SetSize(int pixels) {
        const bool isNew = std::exchange(size, pixels) != pixels;
        if (!Painted()) {
            if (isNew) FT_Set_Pixel_Sizes(face, 0, FT_UInt(pixels));
            return 1;
        }
        constexpr float kAmongLetters = 0.9f;  // else they would touch the lines above and below
        if (isNew) FT_Select_Size(face, 0);
        return kAmongLetters * float(pixels) / float(face->size->metrics.y_ppem);
    }
    bool Load(char32_t character) {
        return FT_Load_Char(face, character, Painted() ? FT_LOAD_COLOR : FT_LOAD_NO_BITMAP | FT_LOAD_NO_HINTING) == 0;
    }
};

FT_Library Library() {
    static const FT_Library library = [] {
        FT_Library made;
        if (FT_Init_FreeType(&made) != 0) throw std::runtime_error("no letters can be drawn");
        return made;
    }();
    return library;
}

// In the order in which a letter is looked for.
std::deque<Face>& Faces() {
    static std::deque<Face> faces = [] {
        std::deque<Face> found;
        const auto fonts = Application::DataPath() / "fonts";
        const bool traditional = Application::language == Application::Language::ChineseTraditional;
        const std::pair<std::filesystem::path, FT_Long> files[] = {
            {fonts / "latin.woff2", 0},
            {fonts / "latin-ext.woff2", 0},
            {"/usr/share/fonts/opentype/noto/NotoSansCJK-Bold.ttc", traditional ? 3 : 2},
            {"/usr/share/fonts/truetype/noto/NotoColorEmoji.ttf", 0},
            {"/usr/share/fonts/truetype/dejavu/DejaVuSans-Bold.ttf", 0}};
        for (const auto& [file, index] : files) {
            Face face;
            if (FT_New_Face(Library(), file.c_str(), index, &face.face) == 0) {
                found.push_back(face);
            } else {
                Log::Warning("no font {}", file.string());
            }
        }
        if (found.empty()) throw std::runtime_error("there is no font");
        return found;
    }();
    return faces;
}

Face& FaceOf(char32_t character) {
    for (Face& face : Faces())
        if (FT_Get_Char_Index(face.face, character) != 0) return face;
    return Faces().back();  // whose missing letter is a box
}

// Marks that only tell how others join or what skin they have, and controls.
bool IsUnseen(char32_t character) {
    return character < ' ' || (character >= 0x7F && character < 0xA0) || character == 0xAD ||
           (character >= 0x200B && character <= 0x200F) || (character >= 0x202A && character <= 0x202E) ||
           (character >= 0x2060 && character <= 0x206F) || (character >= 0xFE00 && character <= 0xFE0F) ||
           character == 0xFEFF || (character >= 0x1F3FB && character <= 0x1F3FF) || character >= 0xE0000;
}

// The letters that were drawn, in rows from the top of a page down.
class Shelves {
public:
    using Key = uint64_t;

    Letter Get(char32_t character, int pixels, int style, int shift) {
        const Key key = Key(character) << 32 | Key(pixels) << 16 | Key(style) << 8 | Key(shift);
        const auto known = mKnown.find(key);
        return known != mKnown.end() ? known->second : mKnown[key] = Draw(character, pixels, style, shift);
    }

private:
    Letter Draw(char32_t character, int pixels, int style, int shift);
    Letter Shrink(const FT_GlyphSlotRec& painted, float scale);

    template <class Write>
    Letter Put(int width, int height, Write write) {  // write(pixel, x, y)
        if (width == 0 || width > kPage || height > kPage) return {};
        if (mPages.empty() || !Fits(width, height)) Begin();
        Pixels& page = *mPages.back();
        for (int y = 0; y < height; ++y)
            for (int x = 0; x < width; ++x) write(page.page.At(mX + x, mY + y), x, y);
        page.changes.push_back({mX, mY, width, height});
        Letter letter;
        letter.page = &page;
        letter.part = {Vector2{float(mX), float(mY)} * (1.0f / kPage),
                       Vector2{float(mX + width), float(mY + height)} * (1.0f / kPage)};
        mX += width + 1;
        mHeight = std::max(mHeight, height + 1);
        return letter;
    }
    bool Fits(int width, int height) {
        if (mX + width > kPage) mX = 0, mY += std::exchange(mHeight, 0);
        return mY + height <= kPage;
    }
    void Begin() {
        if (mPages.size() < kMostPages) {
            mPages.push_back(std::make_unique<Pixels>());
        } else {
            std::rotate(mPages.begin(), mPages.begin() + 1, mPages.end());
            std::erase_if(mKnown, [this](auto& known) { return known.second.page == mPages.back().get(); });
        }
        Pixels& page = *mPages.back();
        page.page = Bitmap(kPage, kPage);
        for (size_t i = 0; i < page.page.data.size(); ++i) page.page.data[i] = i % 4 == 3 ? 0 : 255;
        page.changes.push_back({0, 0, kPage, kPage});
        mX = mY = mHeight = 0;
    }

    std::unordered_map<Key, Letter> mKnown;
    std::vector<std::unique_ptr<Pixels>> mPages;  // the last one is being written
    int mX = 0, mY = 0, mHeight = 0;
};

Letter Shelves::Draw(char32_t character, int pixels, int style, int shift) {
    Face& face = FaceOf(character);
    const float scale = face.SetSize(pixels);
    if (IsUnseen(character) || !face.Load(character)) return {};
    if (face.Painted()) return style & Letters::kEdge ? Letter() : Shrink(*face.face->glyph, scale);
    FT_Glyph glyph;
    FT_Outline& outline = face.face->glyph->outline;
    if (style & Letters::kBold) FT_Outline_Embolden(&outline, FT_Pos(float(pixels) * kBolder * 64));
    constexpr FT_Matrix kSlanted{0x10000, FT_Fixed(kSlant * 0x10000), 0, 0x10000};
    if (style & Letters::kItalic) FT_Outline_Transform(&outline, &kSlanted);
    FT_Outline_Translate(&outline, shift * 64 / kShifts, 0);
    if (FT_Get_Glyph(face.face->glyph, &glyph) != 0) return {};
    if (style & Letters::kEdge) {
        FT_Stroker stroker;
        FT_Stroker_New(Library(), &stroker);
        FT_Stroker_Set(stroker, FT_Fixed(float(pixels) * kEdgeWidth * 64), FT_STROKER_LINECAP_ROUND,
                       FT_STROKER_LINEJOIN_ROUND, 0);
        FT_Glyph_StrokeBorder(&glyph, stroker, false, true);
        FT_Stroker_Done(stroker);
    }
    Letter letter;
    if (FT_Glyph_To_Bitmap(&glyph, FT_RENDER_MODE_NORMAL, nullptr, true) == 0) {
        const auto* drawn = reinterpret_cast<FT_BitmapGlyph>(glyph);
        const FT_Bitmap& bitmap = drawn->bitmap;
        letter = Put(int(bitmap.width), int(bitmap.rows),
                     [&](uint8_t* pixel, int x, int y) { pixel[3] = bitmap.buffer[y * bitmap.pitch + x]; });
        const float left = float(drawn->left), top = float(drawn->top);
        letter.box = {{left, top - float(drawn->bitmap.rows)}, {left + float(drawn->bitmap.width), top}};
    }
    FT_Done_Glyph(glyph);
    return letter;
}

// Each pixel is the mean of those that it stands for.
Letter Shelves::Shrink(const FT_GlyphSlotRec& painted, float scale) {
    const FT_Bitmap& bitmap = painted.bitmap;
    if (bitmap.pixel_mode != FT_PIXEL_MODE_BGRA) return {};
    const int fullWidth = int(bitmap.width), fullHeight = int(bitmap.rows);
    const float part = std::min(scale, 1.0f);
    const int width = std::max(int(std::lround(float(fullWidth) * part)), 1),
              height = std::max(int(std::lround(float(fullHeight) * part)), 1);
    Letter letter = Put(width, height, [&](uint8_t* pixel, int x, int y) {
        int sum[4] = {}, count = 0;  // blue, green and red, each weighed by the alpha behind them
        for (int row = y * fullHeight / height; row < (y + 1) * fullHeight / height; ++row)
            for (int column = x * fullWidth / width; column < (x + 1) * fullWidth / width; ++column, ++count)
                for (int i = 0; i < 4; ++i) sum[i] += bitmap.buffer[row * bitmap.pitch + column * 4 + i];
        for (int i = 0; i < 3; ++i) pixel[i] = uint8_t(sum[3] ? std::min(sum[2 - i] * 255 / sum[3], 255) : 255);
        pixel[3] = uint8_t(sum[3] / std::max(count, 1));
    });
    const Vector2 corner{std::round(float(painted.bitmap_left) * scale), std::round(float(painted.bitmap_top) * scale)};
    const Vector2 size = Vector2{float(width), float(height)} * (scale / part);
    letter.box = {{corner.x, corner.y - size.y}, {corner.x + size.x, corner.y}};
    letter.painted = true;
    return letter;
}

}  // namespace

float Letters::Advance(char32_t character) {
    static std::unordered_map<char32_t, float> known;
    auto [advance, isNew] = known.try_emplace(character);
    if (isNew && !IsUnseen(character)) {
        Face& face = FaceOf(character);
        const float scale = face.SetSize(kMeasured);
        if (face.Load(character)) advance->second = float(face.face->glyph->advance.x) / 64 * scale / kMeasured;
    }
    return advance->second;
}

Letter Letters::Get(char32_t character, int pixels, int style, float pen) {
    static Shelves shelves;
    pixels = std::clamp(pixels, 1, kLargest);
    const int steps = int(std::lround(pixels < kSmall ? pen * kShifts : std::round(pen) * kShifts));
    Letter letter = shelves.Get(character, pixels, style, steps % kShifts);
    const Vector2 whole{float(steps / kShifts), 0};
    letter.box = {letter.box.min + whole, letter.box.max + whole};
    return letter;
}

}  // namespace engine
