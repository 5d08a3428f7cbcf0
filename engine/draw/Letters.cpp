#include "engine/draw/Letters.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_STROKER_H

#include <algorithm>
#include <deque>
#include <filesystem>
#include <map>
#include <tuple>
#include <unordered_map>
#include <utility>
#include <vector>

#include "engine/Application.h"
#include "engine/Log.h"
#include "engine/draw/Pixels.h"

namespace engine {
namespace {

constexpr int kPage = 1024;  // pixels each way
constexpr int kMeasured = 256;

struct Face {
    FT_Face face = nullptr;
    int size = 0;

    void SetSize(int pixels) {
        if (std::exchange(size, pixels) != pixels) FT_Set_Pixel_Sizes(face, 0, FT_UInt(pixels));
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
        for (const std::filesystem::path& file :
             {fonts / "latin.woff2", fonts / "latin-ext.woff2",
              std::filesystem::path("/usr/share/fonts/opentype/noto/NotoSansCJK-Bold.ttc")}) {
            Face face;
            if (FT_New_Face(Library(), file.c_str(), 0, &face.face) == 0) {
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
    return Faces().front();  // whose missing letter is a box
}

// Rows of letters, from the top of a page down.
class Shelves {
public:
    Letter Put(const FT_Bitmap& bitmap) {
        const int width = int(bitmap.width), height = int(bitmap.rows);
        if (mPages.empty() || !Fits(width, height)) Begin();
        Pixels& page = mPages.back();
        for (int y = 0; y < height; ++y)
            for (int x = 0; x < width; ++x) {
                uint8_t* pixel = page.page.At(mX + x, mY + y);
                pixel[0] = pixel[1] = pixel[2] = 255;
                pixel[3] = bitmap.buffer[y * bitmap.pitch + x];
            }
        ++page.changes;
        Letter letter;
        letter.page = &page;
        letter.part = {Vector2{float(mX), float(mY)} * (1.0f / kPage),
                       Vector2{float(mX + width), float(mY + height)} * (1.0f / kPage)};
        mX += width + 1;
        mHeight = std::max(mHeight, height + 1);
        return letter;
    }

private:
    bool Fits(int width, int height) {
        if (mX + width > kPage) mX = 0, mY += std::exchange(mHeight, 0);
        return mY + height <= kPage;
    }
    void Begin() {
        mPages.emplace_back().page = Bitmap(kPage, kPage);
        mX = mY = mHeight = 0;
    }

    std::deque<Pixels> mPages;
    int mX = 0, mY = 0, mHeight = 0;
};

Letter Draw(char32_t character, int pixels, bool edge) {
    static Shelves shelves;
    Face& face = FaceOf(character);
    face.SetSize(pixels);
    FT_Glyph glyph;
    if (FT_Load_Char(face.face, character, FT_LOAD_NO_BITMAP | FT_LOAD_NO_HINTING) != 0 ||
        FT_Get_Glyph(face.face->glyph, &glyph) != 0)
        return {};
    if (edge) {
        FT_Stroker stroker;
        FT_Stroker_New(Library(), &stroker);
        FT_Stroker_Set(stroker, FT_Fixed(float(pixels) * Letters::kEdge * 64), FT_STROKER_LINECAP_ROUND,
                       FT_STROKER_LINEJOIN_ROUND, 0);
        FT_Glyph_StrokeBorder(&glyph, stroker, false, true);
        FT_Stroker_Done(stroker);
    }
    Letter letter;
    if (FT_Glyph_To_Bitmap(&glyph, FT_RENDER_MODE_NORMAL, nullptr, true) == 0) {
        const auto* drawn = reinterpret_cast<FT_BitmapGlyph>(glyph);
        if (drawn->bitmap.width > 0) {
            letter = shelves.Put(drawn->bitmap);
            const float left = float(drawn->left), top = float(drawn->top);
            letter.box = {Vector2{left, top - float(drawn->bitmap.rows)} * (1.0f / float(pixels)),
                          Vector2{left + float(drawn->bitmap.width), top} * (1.0f / float(pixels))};
        }
    }
    FT_Done_Glyph(glyph);
    return letter;
}

}  // namespace

float Letters::Advance(char32_t character) {
    static std::unordered_map<char32_t, float> known;
    auto [advance, isNew] = known.try_emplace(character);
    if (isNew) {
        Face& face = FaceOf(character);
        face.SetSize(kMeasured);
        if (FT_Load_Char(face.face, character, FT_LOAD_NO_BITMAP | FT_LOAD_NO_HINTING) == 0)
            advance->second = float(face.face->glyph->advance.x) / 64 / kMeasured;
    }
    return advance->second;
}

const Letter& Letters::Get(char32_t character, int pixels, bool edge) {
    static std::map<std::tuple<char32_t, int, bool>, Letter> known;
    auto [letter, isNew] = known.try_emplace({character, pixels, edge});
    if (isNew) letter->second = Draw(character, pixels, edge);
    return letter->second;
}

}  // namespace engine
