/*
 * Lays a string out in lines and paints its letters. Drawing and measuring both go through Lay,
 * which keeps one Laid and builds another when the text, its font settings or the node's size
 * differ. Building it breaks the text into lines, shrinks the letters until they fit, and may cut
 * off what still has no room. Paragraph counts in units of the font size, so widths are divided by
 * that before breaking and multiplied afterwards. The preferred sizes come from the whole text,
 * while Draw and Caret use what was fitted.
 */
#include "engine/widgets/Text.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Utf8.h"
#include "engine/draw/Painter.h"
#include "engine/draw/Paragraph.h"
#include "engine/widgets/Outline.h"

namespace engine {
namespace {

// The weights add up to 1, so pure green at 0.59 still counts as dark and yellow at 0.89 as light.
bool IsLight(Color color) { return color.r * 0.3f + color.g * 0.59f + color.b * 0.11f > 0.6f; }

float PartOf(const std::string& wanted, std::string_view least, std::string_view most) {
    return wanted == least ? 0 : wanted == most ? 1 : 0.5f;
}

std::vector<Paragraph::Line> Break(const Paragraph& paragraph, float width, float fontSize) {
    // A width of 300 at size 24 is 12.5 units; a width of 0 sets no limit.
    return paragraph.Lines(width > 0 ? width / fontSize : INFINITY);
}

}  // namespace

// A text in its lines, kept until something changes that decides them.
struct Text::Laid {
    const std::string text;
    const int fontSize, minFontSize;
    const bool richText;
    const Vector2 size;
    const std::string outline;  // as the layout has it
    const double since;         // when it got that text

    Paragraph whole{text, richText, float(fontSize)}, cut{};
    // Points at a member of this very object, so a copy would point into the original; Lay holds
    // it by unique_ptr, which leaves it where it is.
    const Paragraph* paragraph = &whole;         // of which the lines are
    float shown = float(std::max(fontSize, 1));  // the font size that fits
    std::vector<Paragraph::Line> lines = Break(whole, size.x, shown);

    // First shrinks, down to minFontSize, until no word is parted and the height suffices. If
    // words are parted even then, it starts over and heeds the height alone. Numbers come next and
    // may go below minFontSize, down to 5. Without minFontSize just the numbers can shrink the
    // text, and nothing is cut.
    void Fit() {
        constexpr float kLeast = 5;  // of a number: else it would read as another one
        const auto smaller = [this](float least, auto misfits) {
            for (; shown > least && misfits(); lines = Break(whole, size.x, shown)) --shown;
        };
        const auto partsWord = [this] { return std::ranges::any_of(lines, &Paragraph::Line::partsWord); };
        const auto isTooHigh = [this] { return LinesWithin(size.y) < lines.size(); };
        if (minFontSize > 0) smaller(float(minFontSize), [&] { return partsWord() || isTooHigh(); });
        if (minFontSize > 0 && partsWord()) {  // in vain: so only the height decides
            shown = float(std::max(fontSize, 1));
            lines = Break(whole, size.x, shown);
            smaller(float(minFontSize), isTooHigh);
        }
        smaller(kLeast, [this] { return std::ranges::any_of(lines, &Paragraph::Line::partsNumber); });
        if (minFontSize > 0 && size.y > 0) Cut();
    }
    size_t LinesWithin(float height) const {
        constexpr float kBelow = 0.2f;  // the last line needs no room to the next
        // Lines of 24 at size 20 need 20, 44 and 68 in turn, so a height of 50 holds two.
        float needed = -kBelow * shown;
        const auto beyond = std::ranges::find_if(
            lines, [&](const auto& line) { return (needed += line.Height() * shown) > std::max(height, 1.0f); });
        return size_t(beyond - lines.begin());
    }
    // What has no room even in the smallest letters ends early, and says so.
    void Cut() {
        constexpr float kTolerance = 1.15f;  // its last line may stick out a little
        const size_t most = std::max<size_t>(LinesWithin(size.y * kTolerance), 1);
        if (lines.size() <= most) return;
        paragraph = &cut;
        // Gives up one character after another until the text with its "…" breaks into no more
        // than the lines that fit.
        for (size_t end = lines[most - 1].end; lines.size() > most; --end) {
            while (end > 0 && whole.Characters()[end].glyphs == 0) --end;  // not within a letter
            const std::string_view begin = std::string_view(text).substr(0, whole.Characters()[end].at);
            cut = Paragraph(std::string(TrimEnd(begin)) + "…", richText, float(fontSize));
            lines = Break(cut, size.x, shown);
            // Just the "…" is left, and stepping back from 0 would wrap round, as size_t has no
            // sign.
            if (end == 0) return;
        }
    }
};

Text::Text(Node& node)
    : Graphic(node),
      text(node.Setting<std::string>("text")),
      fontSize(node.Setting("fontSize", 24)),
      minFontSize(node.Setting("minFontSize", 0)),
      richText(node.Setting("richText", false)),
      align{PartOf(node.Setting<std::string>("align"), "left", "right"),
            PartOf(node.Setting<std::string>("valign"), "bottom", "top")} {}

Text::~Text() = default;

// The reference holds until a later call finds something changed. The colour isn't compared, as
// Draw reads it anew, so a fade lays nothing out again.
const Text::Laid& Text::Lay(Vector2 size) const {
    if (!mLaid || mLaid->text != text || mLaid->fontSize != fontSize || mLaid->minFontSize != minFontSize ||
        mLaid->richText != richText || mLaid->size != size) {
        // A new size or font keeps the time; another text starts it afresh.
        const double since = mLaid && mLaid->text == text ? mLaid->since : Time::real;
        auto laid = std::unique_ptr<Laid>(
            new Laid{text, fontSize, minFontSize, richText, size, node.Setting<std::string>("outline"), since});
        laid->Fit();
        if (align.x == 0.5f && size.x > 0) laid->lines = laid->paragraph->EvenLines(size.x / laid->shown);
        mLaid = std::move(laid);
    }
    return *mLaid;
}

std::string Text::Shown() const {
    constexpr std::string_view kNoBreakingSpace = "\u00A0";
    std::string shown = Paragraph::Shown(text, richText);
    for (size_t at = 0; (at = shown.find(kNoBreakingSpace, at)) != shown.npos;)
        shown.replace(at, kNoBreakingSpace.size(), " ");
    return shown;
}

float Text::PreferredWidth() const {
    float widest = 0;
    for (const auto& line : Lay(node.transform.Size()).whole.Lines(INFINITY)) widest = std::max(widest, line.width);
    return widest * float(fontSize);
}

float Text::HeightIn(int letters) const {
    const Vector2 size = node.transform.Size();
    // Breaks at the asked size, since smaller letters fit more into a line; the least of 1 guards
    // the division in Break.
    return Paragraph::HeightOf(Break(Lay(size).whole, size.x, float(std::max(letters, 1)))) * float(letters);
}

float Text::PreferredHeight() const { return HeightIn(fontSize); }
float Text::LeastHeight() const { return HeightIn(minFontSize > 0 ? minFontSize : fontSize); }

double Text::Since() const { return Lay(node.transform.Size()).since; }

Rect Text::Caret() const {
    constexpr float kWidth = 0.08f;
    const Rect area = node.transform.LocalRect();
    const Laid& laid = Lay(area.Size());
    Vector2 end;
    Paragraph::Visit(laid.lines, area, align, laid.shown,
                     [&](const Paragraph::Line& line, Vector2 pen) { end = {pen.x + line.width * laid.shown, pen.y}; });
    // Leaves room for the caret's own width when the line reaches the right edge.
    end.x = std::min(end.x, area.max.x - kWidth * laid.shown);
    return {end - Vector2{0, Letters::kBelow} * laid.shown, end + Vector2{kWidth, Letters::kAbove} * laid.shown};
}

// The outline component decides, then the layout's "@outline". Without either, a text with any light letter has a dark
// edge around all of its letters, and one with dark letters alone has none.
Color Text::EdgeColor() const {
    if (const auto* outline = node.Get<Outline>()) {
        constexpr float kSoft = 0.3f;  // a full one would fill the eyes of dark letters
        Color edge = outline->color;
        // A disabled outline means no edge; the layout's setting doesn't step in.
        edge.a *= !outline->Enabled() ? 0 : IsLight(color) ? 1 : kSoft;
        return edge;
    }
    // Reads mLaid directly, so Lay must have run before; Draw sees to that.
    if (mLaid->outline == "none") return {0, 0, 0, 0};
    if (!mLaid->outline.empty()) return Color::Hex(mLaid->outline);
    const bool light = std::ranges::any_of(mLaid->paragraph->Characters(), [this](const auto& character) {
        return IsLight(character.color.value_or(color));
    });
    static const Color kDarkViolet = Color::Hex("#3b1d5e");
    return light ? kDarkViolet : Color{0, 0, 0, 0};
}

void Text::Draw(Painter& painter) const {
    const Rect area = painter.Area();
    const Laid& laid = Lay(area.Size());  // whatever is seen of it: Since() tells when it came to say that
    if (text.empty() || color.a <= 0) return;
    const Color edgeColor = EdgeColor();
    const float fineness = painter.RestingFineness();
    // Edges of the whole text come first, so that no letter's edge covers the face of its
    // neighbour.
    for (const int edge : {int(Letters::kEdge), 0}) {
        if (edge && edgeColor.a <= 0) continue;
        Paragraph::Visit(laid.lines, area, align, laid.shown, [&](const Paragraph::Line& line, Vector2 start) {
            const float height = line.size * laid.shown;
            if (!painter.Sees({start - Vector2{0, height}, start + Vector2{line.width * laid.shown, height}})) return;
            start = painter.OnPixel(start);
            float way = 0;
            for (const size_t i : line.order) {
                const auto& character = laid.paragraph->Characters()[i];
                const float size = laid.shown * character.size;
                Color shown = edge ? edgeColor : character.color.value_or(color);
                // The text's own colour brings its alpha along; multiplying that too would turn
                // 0.5 into 0.25.
                if (edge || character.color) shown.a *= color.a;
                for (const Glyph& glyph : laid.paragraph->GlyphsOf(character)) {
                    // Letters are asked for at the finer scale and shown scaled back: size 24 at
                    // fineness 2 asks for 48, and the box is halved.
                    const Letter letter = Letters::Get(glyph, int(std::lround(size * fineness)), character.style | edge,
                                                       (Vector2{way * laid.shown, 0} + glyph.place * size) * fineness);
                    // Nothing to paint, but the character's width still counts below.
                    if (!letter.page) continue;
                    // Painted letters have colours of their own, so they get white and just the
                    // alpha.
                    painter.Show(*letter.page,
                                 {start + letter.box.min * (1 / fineness), start + letter.box.max * (1 / fineness)},
                                 letter.part, letter.painted ? Color{1, 1, 1, shown.a} : shown);
                }
                way += character.width;
            }
        });
    }
}

void Text::CopyFrom(const Component& original) {
    Graphic::CopyFrom(original);
    auto& other = static_cast<const Text&>(original);
    text = other.text;
    fontSize = other.fontSize;
    minFontSize = other.minFontSize;
    richText = other.richText;
    align = other.align;
}

WIDGET(Text);

}  // namespace engine
