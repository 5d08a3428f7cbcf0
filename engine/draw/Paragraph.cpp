/*
 * Turns a text, with or without tags, into shaped characters and breaks these into lines. The
 * constructor reads the text once: what passes the filter takes its style, size and colour from
 * the tags open at that point, and is then shaped in runs of one direction, which gives it glyphs
 * and a width. Breaking into lines only reads these results, so one paragraph can be laid out for
 * several widths. Characters stay in the order of the text; a line's own order says how they stand
 * from left to right.
 */
#include "engine/draw/Paragraph.h"

#include <fribidi.h>

#include <algorithm>
#include <charconv>
#include <numeric>

#include "engine/base/Utf8.h"

namespace engine {
namespace {

struct Tag {
    std::string_view name, value;
    bool closes = false;
};

// Takes the tag off with which a text begins, if it is one.
std::optional<Tag> TakeTag(std::string_view& text) {
    const size_t end = text.starts_with('<') ? text.find('>') : text.npos;
    if (end == text.npos) return {};
    Tag tag{text.substr(1, end - 1), {}};
    if (tag.name.starts_with('/')) tag.closes = true, tag.name.remove_prefix(1);
    if (const size_t equals = tag.name.find('='); equals != tag.name.npos)
        tag.value = tag.name.substr(equals + 1), tag.name = tag.name.substr(0, equals);
    // Decided before the text is moved on, so that an unknown name, as in "<3 you>", leaves it
    // whole, to be shown as letters.
    if (tag.name != "b" && tag.name != "i" && tag.name != "color" && tag.name != "size") return {};
    text.remove_prefix(end + 1);
    return tag;
}

// What the open tags say of the letters that follow.
class Tags {
public:
    explicit Tags(float fontSize) : mFontSize(fontSize) {}

    void Take(const Tag& tag) {
        if (!tag.closes) return mOpen.push_back(tag);
        // The last one opened under that name goes, even from among others: with b, i and b open,
        // "</b>" leaves b and i.
        const auto last = std::find_if(mOpen.rbegin(), mOpen.rend(), [&](auto& open) { return open.name == tag.name; });
        if (last != mOpen.rend()) mOpen.erase(std::next(last).base());
    }
    Paragraph::Character Make(char32_t code, size_t at) const {
        Paragraph::Character character{code, at, Letters::kPlain, 1, {}};
        for (const Tag& tag : mOpen) {
            if (tag.name == "b") character.style |= Letters::kBold;
            if (tag.name == "i") character.style |= Letters::kItalic;
            if (tag.name == "color") character.color = Color::Hex(tag.value);
            int size = 0;
            if (tag.name == "size") std::from_chars(tag.value.data(), tag.value.data() + tag.value.size(), size);
            // Sizes in tags are absolute, so nested ones replace each other instead of
            // multiplying: 30 in a text of 20 gives 1.5. What isn't a number above zero changes
            // nothing.
            if (size > 0) character.size = float(size) / mFontSize;
        }
        return character;
    }

private:
    const float mFontSize;
    std::vector<Tag> mOpen;
};

// Leaves out what players may write to disturb others: marks that turn the words behind them around, accents that climb
// into the lines above, and what a terminal takes for commands.
class Filter {
public:
    // Needs the characters one after another, as it counts the accents since the last letter; a
    // new text needs a new filter.
    bool Passes(char32_t code) {
        constexpr int kMostAccents = 3;  // on a letter
        constexpr char32_t kToLeft = 0x200F, kToLeftInArabic = 0x061C;
        const FriBidiCharType type = fribidi_get_bidi_type(code);
        // The two compared by code have the same types as ordinary letters, so the type alone
        // wouldn't tell them.
        if (FRIBIDI_IS_EXPLICIT(type) || FRIBIDI_IS_ISOLATE(type) || code == kToLeft || code == kToLeftInArabic)
            return false;
        if ((code < ' ' && code != '\n' && code != '\t') || (code >= 0x7F && code < 0xA0)) return false;
        if (type == FRIBIDI_TYPE_NSM) return ++mAccents <= kMostAccents;
        // A joiner that set the count back would let accents pile up without end, three between
        // each two joiners.
        if (type != FRIBIDI_TYPE_BN) mAccents = 0;  // else it joins what stands beside it
        return true;
    }

private:
    int mAccents = 0;
};

// Tells of a text's tags, if it has any, and of what else is shown: each character, and its bytes.
template <class OnTag, class OnCharacter>
void Read(std::string_view text, bool tags, const OnTag& onTag, const OnCharacter& onCharacter) {
    Filter filter;
    while (!text.empty()) {
        if (const auto tag = tags ? TakeTag(text) : std::nullopt) {
            onTag(*tag);
            continue;
        }
        // The sign that is left is taken as a character at once, with no second look for a tag:
        // "<<b>" shows "<b>".
        if (tags && text.starts_with("<<")) text.remove_prefix(1);  // which stands for "<", whatever follows
        const std::string_view before = text;
        const char32_t code = TakeCharacter(text);
        if (filter.Passes(code)) onCharacter(code, before.substr(0, before.size() - text.size()));
    }
}

constexpr char32_t kNoSpace = 0x200B;  // but a line may end there
bool IsBreakingSpace(char32_t character) { return character == ' ' || character == '\t' || character == kNoSpace; }
bool IsIdeograph(char32_t character) { return character >= 0x2E80 && character != 0xFEFF; }

bool BeginsNoLine(char32_t character) {
    constexpr std::u32string_view kClosing =
        U"!%),.:;?]}¢°·’”†‡›℃∶、。々〃〆〕〗〞﹚﹜！＂％＇），．：；？］｝～｠」』】》〉…‥・ー–—"
        U"ぁぃぅぇぉっゃゅょゎァィゥェォッャュョヮヵヶ";
    return kClosing.find(character) != kClosing.npos;
}
bool IsDigit(char32_t character) { return character >= '0' && character <= '9'; }
bool EndsNoLine(char32_t character) {  // nor does a digit, behind which stands what it counts
    constexpr std::u32string_view kOpening = U"$(£¥[{‘“‹〈《「『【〔〖〝﹙﹛＄（．［｛￡￥";
    return IsDigit(character) || kOpening.find(character) != kOpening.npos;
}

}  // namespace

float Paragraph::Line::Height() const { return size * Letters::kLineHeight; }

float Paragraph::HeightOf(const std::vector<Line>& lines) {
    return std::accumulate(lines.begin(), lines.end(), 0.0f,
                           [](float sum, const Line& line) { return sum + line.Height(); });
}

Paragraph::Paragraph(std::string_view text, bool tags, float fontSize) {
    // Sizes in tags are divided by it, so it can't be zero.
    Tags open(std::max(fontSize, 1.0f));
    Read(
        text, tags, [&open](const Tag& tag) { open.Take(tag); },
        [&](char32_t code, std::string_view bytes) {
            mCharacters.push_back(open.Make(code, size_t(bytes.data() - text.data())));
        });
    Shape();
}

// A control is nothing that is seen.
void Paragraph::Shape() {
    // Holds one code for each character, so that an index means the same in both. Line ends and
    // tabs are replaced only here; mCharacters keeps them for the breaking of lines.
    std::u32string text;
    for (const auto& character : mCharacters) text += character.code < ' ' ? kNoSpace : character.code;
    FindLevels(text);
    for (size_t first = 0, end; first < text.size(); first = end) {
        const int level = mCharacters[first].level;
        for (end = first + 1; end < text.size() && mCharacters[end].level == level;) ++end;
        Letters::Shape(text, first, end, level % 2, mGlyphs);
    }
    for (size_t i = 0; i < mGlyphs.size(); ++i) {
        Glyph& glyph = mGlyphs[i];
        Character& character = mCharacters[glyph.character];
        if (character.glyphs++ == 0) character.firstGlyph = i;
        // Glyphs of one character are moved by the widths before them. Places are without the
        // character's size, widths with it, hence the division: at size 2, with advances 0.5 and
        // 0.25, the second moves by 0.5 and the width becomes 1.5.
        glyph.place.x += character.width / character.size;
        character.width += glyph.advance * character.size;
    }
}

// The game's languages run to the right, and so do their texts, whatever names they hold.
void Paragraph::FindLevels(const std::u32string& text) {
    constexpr char32_t kHebrew = 0x590;  // no script before it runs to the left
    // Holds for an empty text too, so fribidi is never asked about one. The levels stay 0.
    if (std::ranges::all_of(text, [](char32_t code) { return code < kHebrew; })) return;
    const auto* codes = reinterpret_cast<const FriBidiChar*>(text.data());
    const auto length = FriBidiStrIndex(text.size());
    std::vector<FriBidiCharType> types(text.size());
    std::vector<FriBidiBracketType> brackets(text.size());
    std::vector<FriBidiLevel> levels(text.size());
    fribidi_get_bidi_types(codes, length, types.data());
    fribidi_get_bracket_types(codes, length, types.data(), brackets.data());
    // One letter that runs to the right fixes the direction of the whole. Without any, the weak
    // form lets the first strong letter decide, so that a text all in Hebrew runs to the left.
    FriBidiParType whole = std::ranges::count(types, FRIBIDI_TYPE_LTR) ? FRIBIDI_PAR_LTR : FRIBIDI_PAR_WLTR;
    if (!fribidi_get_par_embedding_levels_ex(types.data(), brackets.data(), length, &whole, levels.data())) return;
    for (size_t i = 0; i < levels.size(); ++i) mCharacters[i].level = levels[i];
}

std::string Paragraph::Shown(std::string_view text, bool tags) {
    std::string shown;
    Read(text, tags, [](const Tag&) {}, [&shown](char32_t, std::string_view bytes) { shown += bytes; });
    return shown;
}

std::string Paragraph::Escaped(std::string_view words) {
    std::string escaped;
    // Only for a text that is read with tags; without them both signs would show.
    for (const char letter : words) escaped.append(letter == '<' ? 2 : 1, letter);
    return escaped;
}

bool Paragraph::MayBreakBefore(size_t character) const {
    const char32_t before = mCharacters[character - 1].code, after = mCharacters[character].code;
    if (IsBreakingSpace(after) || mCharacters[character].glyphs == 0) return false;  // it stays at the end of its line
    if (IsBreakingSpace(before)) return true;
    // Without a space only an ideograph allows a break, and not beside a sign that belongs to its
    // neighbour: "3個" stays whole, since a digit holds on to what follows.
    return (IsIdeograph(before) || IsIdeograph(after)) && !IsSpace(before) && !IsSpace(after) && !EndsNoLine(before) &&
           !BeginsNoLine(after);
}

// With its signs, as in "+1,234.5K".
bool Paragraph::IsNumber(size_t first, size_t end) const {
    const auto word = std::span(mCharacters).subspan(first, end - first);
    // More than half have to be digits: the example has five in nine, while "5K" has only one in
    // two.
    return size_t(std::ranges::count_if(word, IsDigit, &Character::code)) * 2 > word.size();
}

Paragraph::Line Paragraph::Between(size_t first, size_t end, bool broken) const {
    Line line{first, end, {}};
    while (broken && line.end > first && IsBreakingSpace(mCharacters[line.end - 1].code)) --line.end;
    // An empty line keeps the size 1 and so takes up height; otherwise the largest is sought from
    // 0, so that small letters make a low line.
    if (line.end > first) line.size = 0;
    for (size_t i = first; i < line.end; ++i) {
        line.width += mCharacters[i].width;
        line.size = std::max(line.size, mCharacters[i].size);
    }
    return line;
}

// What runs to the left is turned around, then in it what runs to the right, as numbers do.
void Paragraph::Order(Line& line) const {
    line.order.resize(line.end - line.first);
    std::iota(line.order.begin(), line.order.end(), line.first);
    const auto levelOf = [this](size_t character) { return mCharacters[character].level; };
    // From the highest level down, each stretch of at least that level is turned around. Levels 0
    // 1 1 2 2 first give the order 0 1 2 4 3, then 0 3 4 2 1, in which 3 and 4 read to the right
    // again.
    for (int level = line.order.empty() ? 0 : levelOf(std::ranges::max(line.order, {}, levelOf)); level > 0; --level)
        for (size_t i = line.first, end; i < line.end; i = end + 1) {
            for (end = i; end < line.end && levelOf(end) >= level;) ++end;
            std::reverse(line.order.begin() + long(i - line.first), line.order.begin() + long(end - line.first));
        }
}

std::vector<Paragraph::Line> Paragraph::Lines(float most) const {
    constexpr float kRounding = 1e-3f;  // a text fits into its own width
    std::vector<Line> lines;
    size_t first = 0, chance = 0, hyphen = 0;  // where the line begins, and where it can end, there if need be
    float width = 0;
    for (size_t i = 0; i < mCharacters.size(); ++i) {
        const Character& character = mCharacters[i];
        if (character.code == '\n') {
            lines.push_back(Between(first, i, false));
            first = i + 1;
            width = 0;
            continue;
        }
        if (i > first && MayBreakBefore(i)) chance = i;
        // Spaces may hang over the end and never cause a break. As i is above first, a line gets
        // at least one character however narrow it is, and the loop ends.
        while (i > first && width + character.width > most + kRounding && !IsBreakingSpace(character.code)) {
            // Neither mark is set back after a break, so one that isn't behind the line's
            // beginning is out of date. Without a chance the word is cut behind its last hyphen,
            // else before this character.
            const bool partsWord = chance <= first;
            const size_t end = !partsWord ? chance : hyphen > first ? hyphen : i;
            lines.push_back(Between(first, end, true));
            lines.back().partsWord = partsWord;
            lines.back().partsNumber = partsWord && IsNumber(first, end);
            first = end;
            width = Between(first, i, false).width;
        }
        width += character.width;
        if (character.code == '-') hyphen = i + 1;
    }
    // Added even when nothing is left: an empty text has one line, and a line end at the very end
    // has an empty one behind it.
    lines.push_back(Between(first, mCharacters.size(), false));
    for (Line& line : lines) Order(line);
    return lines;
}

std::vector<Paragraph::Line> Paragraph::EvenLines(float most) const {
    constexpr int kSteps = 7;  // each halves what is left to narrow them by
    std::vector<Line> lines = Lines(most);
    if (lines.size() < 2 || std::ranges::any_of(lines, &Line::partsWord)) return lines;
    // At the width of the widest line the same lines still fit, so the search runs between it and
    // 0. From 12 it tries 6, then 3 or 9, and keeps the last lines that held.
    float fits = std::ranges::max(lines, {}, &Line::width).width, tooNarrow = 0;
    for (int step = 0; step < kSteps; ++step) {
        const float width = (fits + tooNarrow) / 2;
        std::vector<Line> narrower = Lines(width);
        const bool holds = narrower.size() == lines.size() && std::ranges::none_of(narrower, &Line::partsWord);
        (holds ? fits : tooNarrow) = width;
        if (holds) lines = std::move(narrower);
    }
    return lines;
}

}  // namespace engine
