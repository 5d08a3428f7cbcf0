/*
 * Turns text into placed glyphs, and glyphs into pixels on shared pages. Letters::Shape cuts text
 * into runs of one script, and ShapeWith shapes each with the first font and hands what that lacks
 * to the next. Letters::Get looks a glyph up in the Shelves and, on a miss, has FreeType draw it
 * into the newest page. A glyph names its font by its place in Faces, so that order must hold as
 * long as glyphs exist. Faces and Shelves change without a lock, so one thread at a time may use
 * them.
 */
#include "engine/draw/Letters.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_OUTLINE_H
#include FT_STROKER_H
#include <hb-ft.h>

#include <algorithm>
#include <cmath>
#include <deque>
#include <filesystem>
#include <future>
#include <memory>
#include <set>
#include <span>
#include <stdexcept>
#include <string>
#include <unordered_map>
#include <utility>
#include <vector>

#include "engine/draw/Pixels.h"
#include "engine/program/Application.h"
#include "engine/program/Log.h"

namespace engine {
namespace {

constexpr int kPage = 1024;              // pixels each way
// At 4 bytes a pixel a page takes 4 MiB, so twelve take 48.
constexpr size_t kMostPages = 12;        // after which the oldest is written anew, as when a window is resized for long
constexpr int kLargest = 400;            // pixels
constexpr int kSmall = 36, kShifts = 4;  // smaller letters are drawn at quarters of pixels
// Parts of the font size: at 26 pixels the edge is 2 pixels wide, and at 48 bold adds 2.
constexpr float kEdgeWidth = 1 / 13.0f, kBolder = 1 / 24.0f, kSlant = 0.2f;

template <class T, void (*kDestroy)(T*)>
struct Owner {
    void operator()(T* owned) const { kDestroy(owned); }
};
template <class T, void (*kDestroy)(T*)>
using Owned = std::unique_ptr<T, Owner<T, kDestroy>>;

// A font as both libraries see it: FreeType draws from it, HarfBuzz shapes with it. The FT_Face is
// a plain pointer that isn't freed here, and size is what SetSize was last given, 0 before that.
struct Face {
    FT_Face face = nullptr;
    Owned<hb_font_t, hb_font_destroy> shaper;
    int size = 0;

    void FindShapes() {
        const Owned<hb_face_t, hb_face_destroy> tables{hb_ft_face_create_referenced(face)};
        // The font keeps its own reference to the tables, so they may be released here. Its scale
        // stays at the units of the face, so shaping needs no SetSize and one result serves for
        // all sizes.
        shaper.reset(hb_font_create(tables.get()));
    }

    bool Painted() const { return !FT_IS_SCALABLE(face); }  // of pictures in one size

    // Answers how much larger than in the face its letters are then.
    float SetSize(int pixels) {
        const bool isNew = std::exchange(size, pixels) != pixels;
        if (!Painted()) {
            if (isNew) FT_Set_Pixel_Sizes(face, 0, FT_UInt(pixels));
            return 1;
        }
        if (isNew) FT_Select_Size(face, 0);
        // With pictures of 100 pixels, a wish for 50 gives 0.9 * 50 / 100 = 0.45, by which Shrink
        // then scales them.
        return kAmongLetters * float(pixels) / float(face->size->metrics.y_ppem);
    }
    float Unit() const {  // of its measures, in parts of the font size
        // With 1000 units to the font size, an advance of 600 becomes 0.6, or 0.54 in a painted
        // font.
        return (Painted() ? kAmongLetters : 1) / float(hb_face_get_upem(hb_font_get_face(shaper.get())));
    }
    bool Load(uint16_t shape) {
        // Draw works on outlines, so bitmaps inside the font are passed over. Without hinting the
        // shapes keep to the advances, which are measured in font units.
        return FT_Load_Glyph(face, shape, Painted() ? FT_LOAD_COLOR : FT_LOAD_NO_BITMAP | FT_LOAD_NO_HINTING) == 0;
    }

    static constexpr float kAmongLetters = 0.9f;  // else painted ones would touch the lines above and below
};

FT_Library Library() {
    // If this throws, the static counts as not yet made, and the next call tries again.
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
        const std::filesystem::path noto = "/usr/share/fonts/truetype/noto";
        std::vector<std::pair<std::filesystem::path, FT_Long>> files = {
            {fonts / "latin.woff2", 0},
            {fonts / "latin-ext.woff2", 0},
            {"/usr/share/fonts/opentype/noto/NotoSansCJK-Bold.ttc", 2},
            {noto / "NotoColorEmoji.ttf", 0}};
        // The set also sorts them: a directory lists its files in no fixed order, and the order
        // decides which font is asked first.
        std::set<std::filesystem::path> scripts;  // Thai and Devanagari, for example, have a file each
        std::error_code none;
        // With the error code, a missing folder gives an empty loop instead of an exception.
        for (const auto& file : std::filesystem::directory_iterator(noto, none)) {
            const std::string name = file.path().filename();
            if (name.starts_with("NotoSans") && name.ends_with("UI-Bold.ttf")) scripts.insert(file.path());
        }
        for (const auto& file : scripts) files.emplace_back(file, 0);
        files.emplace_back("/usr/share/fonts/truetype/dejavu/DejaVuSans-Bold.ttf", 0);
        for (const auto& [file, index] : files) {
            Face face;
            if (FT_New_Face(Library(), file.c_str(), index, &face.face) == 0) {
                face.FindShapes();
                found.push_back(std::move(face));
            } else {
                Log::Warning("no font {}", file.string());
            }
        }
        if (found.empty()) throw std::runtime_error("there is no font");
        return found;
    }();
    return faces;
}

// A font that lacks a letter would make it of a plain one and its accent, badly placed. Another may have it whole.
hb_unicode_funcs_t* KeepWhole() {
    static hb_unicode_funcs_t* const functions = [] {
        auto* made = hb_unicode_funcs_create(hb_unicode_funcs_get_default());
        // The answer false means that a character has no parts. So é stays one character, which
        // comes out as lacking, rather than e and an accent.
        const auto keep = [](auto...) -> hb_bool_t { return false; };
        hb_unicode_funcs_set_decompose_func(made, keep, nullptr, nullptr);
        return made;
    }();
    return functions;
}

// With a font, and what that lacks with those after it.
void ShapeWith(size_t font, std::u32string_view text, size_t first, size_t end, bool toLeft,
               std::vector<Glyph>& glyphs) {
    const Face& face = Faces()[font];
    const bool isLast = font + 1 == Faces().size();  // its box stands for what no font has
    const Owned<hb_buffer_t, hb_buffer_destroy> buffer{hb_buffer_create()};
    if (!isLast) hb_buffer_set_unicode_funcs(buffer.get(), KeepWhole());
    // HarfBuzz gets the whole text and the range in it, so that letters at the ends are shaped
    // with regard to their neighbours. Clusters therefore count from the start of the text, which
    // is why first is taken off them below.
    hb_buffer_add_utf32(buffer.get(), reinterpret_cast<const uint32_t*>(text.data()), int(text.size()), unsigned(first),
                        int(end - first));
    hb_buffer_set_direction(buffer.get(), toLeft ? HB_DIRECTION_RTL : HB_DIRECTION_LTR);
    hb_buffer_set_language(buffer.get(), hb_language_from_string(Letters::language.c_str(), -1));
    // Fills in only what isn't set yet, here the script, so direction and language have to come
    // before it.
    hb_buffer_guess_segment_properties(buffer.get());
    hb_shape(face.shaper.get(), buffer.get(), nullptr, 0);
    unsigned count = 0;
    const hb_glyph_info_t* shapes = hb_buffer_get_glyph_infos(buffer.get(), &count);
    const hb_glyph_position_t* places = hb_buffer_get_glyph_positions(buffer.get(), &count);

    enum : char { kJoined, kFound, kLacking };  // kJoined: shown by the character before it
    // A character that no glyph names as its cluster stays joined: for "fi" as one ligature the
    // states are found, joined.
    std::string states(end - first, kJoined);
    for (const auto& shape : std::span(shapes, count)) {
        char& state = states[shape.cluster - first];
        // Shape 0 is the font's sign for a missing letter. One such shape makes its whole cluster
        // lacking, even if others in it are found, so that a letter and its accent come from the
        // same font.
        state = state == kLacking || (shape.codepoint == 0 && !isLast) ? kLacking : kFound;
    }
    constexpr char32_t kInColours = 0xFE0F;  // says so of the character before it
    for (size_t i = 0, letter = 0; i < states.size(); ++i) {
        if (states[i] != kJoined) letter = i;
        // A plain heart followed by this mark is passed on although the font has it, until a
        // painted font takes it. If none does, the last font draws it plain.
        if (text[first + i] == kInColours && !face.Painted() && !isLast) states[letter] = kLacking;
    }
    const float unit = face.Unit();
    // Glyphs from later fonts are added behind these, so the list isn't in the order of the text;
    // the cluster tells where each belongs.
    for (unsigned i = 0; i < count; ++i)
        if (states[shapes[i].cluster - first] == kFound)
            glyphs.push_back({uint16_t(font), uint16_t(shapes[i].codepoint), shapes[i].cluster,
                              Vector2{float(places[i].x_offset), float(places[i].y_offset)} * unit,
                              float(places[i].x_advance) * unit});
    // Each stretch runs from a lacking character to the next found one, joined ones included. With
    // lacking, joined, lacking, found, joined, lacking, the next font gets 0 to 2 and then 5. The
    // last font marks nothing as lacking, which ends the recursion.
    for (size_t i = states.find(kLacking), next; i != states.npos; i = states.find(kLacking, next)) {
        next = std::min(states.find(kFound, i), states.size());
        ShapeWith(font + 1, text, first + i, first + next, toLeft, glyphs);
    }
}

// The letters that were drawn, in rows from the top of a page down.
class Shelves {
public:
    using Key = uint64_t;

    Letter Get(const Glyph& glyph, int pixels, int style, int shift) {
        // Each part has bits of its own, so style and shift must stay below 256 and pixels below
        // 65536, or different letters would share a key.
        const Key key =
            Key(glyph.font) << 48 | Key(glyph.shape) << 32 | Key(pixels) << 16 | Key(style) << 8 | Key(shift);
        const auto known = mKnown.find(key);
        // The right side of an assignment runs first, so Draw may erase from mKnown in Begin
        // before the new slot is made. Empty letters are remembered too, so a glyph that fails is
        // tried once.
        return known != mKnown.end() ? known->second : mKnown[key] = Draw(glyph, pixels, style, shift);
    }

private:
    Letter Draw(const Glyph& glyph, int pixels, int style, int shift);
    Letter Shrink(const FT_GlyphSlotRec& painted, float scale);

    template <class Write>
    Letter Put(int width, int height, Write write) {  // write(pixel, x, y)
        // A space has no pixels and takes no room on a page.
        if (width == 0 || width > kPage || height > kPage) return {};
        if (mPages.empty() || !Fits(width, height)) Begin();
        Pixels& page = *mPages.back();
        for (int y = 0; y < height; ++y)
            for (int x = 0; x < width; ++x) write(page.page.At(mX + x, mY + y), x, y);
        // Tells Display to upload just this rectangle.
        page.changes.push_back({mX, mY, width, height});
        Letter letter;
        letter.page = &page;
        letter.part = {Vector2{float(mX), float(mY)} * (1.0f / kPage),
                       Vector2{float(mX + width), float(mY + height)} * (1.0f / kPage)};
        // One pixel stays free to the right and below, so that linear scaling doesn't mix in the
        // neighbour.
        mX += width + 1;
        mHeight = std::max(mHeight, height + 1);
        return letter;
    }
    bool Fits(int width, int height) {
        // Moves on to a new row as well as asking: at x 1000 a letter 40 wide would end at 1040,
        // so x goes back to 0 and y down by the height of the row.
        if (mX + width > kPage) mX = 0, mY += std::exchange(mHeight, 0);
        return mY + height <= kPage;
    }
    void Begin() {
        if (mPages.size() < kMostPages) {
            mPages.push_back(std::make_unique<Pixels>());
        } else {
            // The oldest page becomes the newest and its letters are forgotten. A Letter kept from
            // it elsewhere would then show something else, so callers should get theirs anew.
            std::rotate(mPages.begin(), mPages.begin() + 1, mPages.end());
            std::erase_if(mKnown, [this](auto& known) { return known.second.page == mPages.back().get(); });
        }
        Pixels& page = *mPages.back();
        // Waits if the prepared page isn't finished; the very first one is made on the spot.
        page.page = mNext.valid() ? mNext.get() : Blank();
        mNext = std::async(std::launch::async, Blank);  // it would take a frame too long
        // A page written anew keeps its address and so its texture, which this change overwrites
        // whole. The list must only grow, since Display remembers how many changes it has done.
        page.changes.push_back({0, 0, kPage, kPage});
        mX = mY = mHeight = 0;
    }
    static Bitmap Blank() {
        Bitmap page(kPage, kPage);
        // White but transparent: plain letters write only alpha, and no dark rim appears where
        // scaling mixes in the ground.
        for (size_t i = 0; i < page.data.size(); ++i) page.data[i] = i % 4 == 3 ? 0 : 255;
        return page;
    }

    std::unordered_map<Key, Letter> mKnown;
    std::vector<std::unique_ptr<Pixels>> mPages;  // the last one is being written
    std::future<Bitmap> mNext;
    int mX = 0, mY = 0, mHeight = 0;
};

Letter Shelves::Draw(const Glyph& glyph, int pixels, int style, int shift) {
    Face& face = Faces()[glyph.font];
    const float scale = face.SetSize(pixels);
    if (!face.Load(glyph.shape)) return {};
    // Painted letters have no outline to widen, so they get no edge.
    if (face.Painted()) return style & Letters::kEdge ? Letter() : Shrink(*face.face->glyph, scale);
    FT_Glyph drawn;
    FT_Outline& outline = face.face->glyph->outline;
    if (style & Letters::kBold) FT_Outline_Embolden(&outline, FT_Pos(float(pixels) * kBolder * 64));
    // In 16.16 fixed point, where 0x10000 is 1: a point 10 above the baseline moves 2 to the
    // right.
    constexpr FT_Matrix kSlanted{0x10000, FT_Fixed(kSlant * 0x10000), 0, 0x10000};
    if (style & Letters::kItalic) FT_Outline_Transform(&outline, &kSlanted);
    // In 64ths of a pixel, so shift 1 is 16, a quarter. This must come before FT_Get_Glyph, which
    // copies the outline.
    FT_Outline_Translate(&outline, shift * 64 / kShifts, 0);
    if (FT_Get_Glyph(face.face->glyph, &drawn) != 0) return {};
    if (style & Letters::kEdge) {
        FT_Stroker stroker;
        FT_Stroker_New(Library(), &stroker);
        FT_Stroker_Set(stroker, FT_Fixed(float(pixels) * kEdgeWidth * 64), FT_STROKER_LINECAP_ROUND,
                       FT_STROKER_LINEJOIN_ROUND, 0);
        // Takes the outer border alone, which when filled gives the whole letter grown on each
        // side. The glyph it replaces is freed by the call.
        FT_Glyph_StrokeBorder(&drawn, stroker, false, true);
        FT_Stroker_Done(stroker);
    }
    Letter letter;
    // On success the outline is freed and replaced by the bitmap, on failure it stays, so
    // FT_Done_Glyph below is right for both.
    if (FT_Glyph_To_Bitmap(&drawn, FT_RENDER_MODE_NORMAL, nullptr, true) == 0) {
        const auto* flat = reinterpret_cast<FT_BitmapGlyph>(drawn);
        const FT_Bitmap& bitmap = flat->bitmap;
        letter = Put(int(bitmap.width), int(bitmap.rows),
                     [&](uint8_t* pixel, int x, int y) { pixel[3] = bitmap.buffer[y * bitmap.pitch + x]; });
        const float left = float(flat->left), top = float(flat->top);
        // Measured from the pen with y upwards: left 1, top 10, 7 wide and 12 high gives {1, -2}
        // to {8, 10}, so 2 pixels hang below the baseline.
        letter.box = {{left, top - float(flat->bitmap.rows)}, {left + float(flat->bitmap.width), top}};
    }
    FT_Done_Glyph(drawn);
    return letter;
}

// Each pixel is the mean of those that it stands for.
Letter Shelves::Shrink(const FT_GlyphSlotRec& painted, float scale) {
    const FT_Bitmap& bitmap = painted.bitmap;
    if (bitmap.pixel_mode != FT_PIXEL_MODE_BGRA) return {};
    const int fullWidth = int(bitmap.width), fullHeight = int(bitmap.rows);
    // Pixels are never multiplied: at scale 1.5 a picture 100 wide is stored as it is, and only
    // its box grows to 150.
    const float part = std::min(scale, 1.0f);
    const int width = std::max(int(std::lround(float(fullWidth) * part)), 1),
              height = std::max(int(std::lround(float(fullHeight) * part)), 1);
    Letter letter = Put(width, height, [&](uint8_t* pixel, int x, int y) {
        int sum[4] = {}, count = 0;  // blue, green and red, each weighed by the alpha behind them
        // Five rows made into two are split as 0 to 1 and 2 to 4, so each is used once.
        for (int row = y * fullHeight / height; row < (y + 1) * fullHeight / height; ++row)
            for (int column = x * fullWidth / width; column < (x + 1) * fullWidth / width; ++column, ++count)
                for (int i = 0; i < 4; ++i) sum[i] += bitmap.buffer[row * bitmap.pitch + column * 4 + i];
        // FreeType's colours are already multiplied by alpha, so the sum is divided by that of
        // alpha, and blue and red change places. One opaque red pixel and one empty one give full
        // red at alpha 127.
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

// One script at a time, since each joins its letters by rules of its own.
void Letters::Shape(std::u32string_view text, size_t first, size_t end, bool toLeft, std::vector<Glyph>& glyphs) {
    for (size_t next; first < end; first = next) {
        hb_script_t script = HB_SCRIPT_COMMON;
        for (next = first; next < end; ++next) {
            const hb_script_t here = hb_unicode_script(hb_unicode_funcs_get_default(), text[next]);
            // Spaces, digits and accents belong to no script of their own and stay in the run
            // around them, so "abc, где" is cut before the г.
            if (here == HB_SCRIPT_COMMON || here == HB_SCRIPT_INHERITED) continue;
            if (script != HB_SCRIPT_COMMON && script != here) break;
            script = here;
        }
        ShapeWith(0, text, first, next, toLeft, glyphs);
    }
}

Letter Letters::Get(const Glyph& glyph, int pixels, int style, Vector2 pen) {
    static Shelves shelves;
    pixels = std::clamp(pixels, 1, kLargest);
    const int shifts = pixels < kSmall ? kShifts : 1;
    // A small letter at 10.3 goes to 10.25, which is whole 10 and shift 1; at 10.9 it goes to 11
    // and shift 0. Larger ones have whole places only.
    const float x = std::round(pen.x * float(shifts)) / float(shifts), whole = std::floor(x);
    Letter letter = shelves.Get(glyph, pixels, style, int((x - whole) * kShifts));
    const Vector2 corner{whole, std::round(pen.y)};
    // Moves a copy: the remembered box stays relative to the pen and serves at any place.
    letter.box = {letter.box.min + corner, letter.box.max + corner};
    return letter;
}

}  // namespace engine
