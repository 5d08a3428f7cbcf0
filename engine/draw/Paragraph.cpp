#include "engine/draw/Paragraph.h"

#include <algorithm>
#include <charconv>

#include "engine/Utf8.h"
#include "engine/draw/Letters.h"

namespace engine {
namespace {

constexpr float kLargest = 4;  // of a letter beside its text: names of players may hold tags too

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
        const auto last = std::find_if(mOpen.rbegin(), mOpen.rend(), [&](auto& open) { return open.name == tag.name; });
        if (last != mOpen.rend()) mOpen.erase(std::next(last).base());
    }
    Paragraph::Glyph Make(char32_t character) const {
        Paragraph::Glyph glyph{character, Letters::kPlain, 1, 0, {}};
        for (const Tag& tag : mOpen) {
            if (tag.name == "b") glyph.style |= Letters::kBold;
            if (tag.name == "i") glyph.style |= Letters::kItalic;
            if (tag.name == "color") glyph.color = Color::Hex(tag.value);
            int size = 0;
            if (tag.name == "size") std::from_chars(tag.value.data(), tag.value.data() + tag.value.size(), size);
            if (size > 0) glyph.size = std::min(float(size) / mFontSize, kLargest);
        }
        glyph.width = Letters::Advance(character) * glyph.size;
        return glyph;
    }

private:
    const float mFontSize;
    std::vector<Tag> mOpen;
};

bool IsBreakingSpace(char32_t character) { return character == ' ' || character == '\t' || character == 0x200B; }
bool IsIdeograph(char32_t character) { return character >= 0x2E80 && character != 0xFEFF; }

bool BeginsNoLine(char32_t character) {
    constexpr std::u32string_view kClosing =
        U"!%),.:;?]}¢°·’”†‡›℃∶、。々〃〆〕〗〞﹚﹜！＂％＇），．：；？］｝～｠」』】》〉…‥・ー–—"
        U"ぁぃぅぇぉっゃゅょゎァィゥェォッャュョヮヵヶ";
    return kClosing.find(character) != kClosing.npos;
}
bool EndsNoLine(char32_t character) {
    constexpr std::u32string_view kOpening = U"$(£¥[{‘“‹〈《「『【〔〖〝﹙﹛＄（．［｛￡￥";
    return kOpening.find(character) != kOpening.npos;
}

}  // namespace

float Paragraph::Line::Height() const { return size * Letters::kLineHeight; }

Paragraph::Paragraph(std::string_view text, bool tags, float fontSize) {
    Tags open(std::max(fontSize, 1.0f));
    while (!text.empty()) {
        if (const auto tag = tags ? TakeTag(text) : std::nullopt) {
            open.Take(*tag);
        } else {
            mGlyphs.push_back(open.Make(TakeCharacter(text)));
        }
    }
}

std::string Paragraph::WithoutTags(std::string_view text) {
    std::string shown;
    while (!text.empty()) {
        if (TakeTag(text)) continue;
        shown += text.front();
        text.remove_prefix(1);
    }
    return shown;
}

bool Paragraph::MayBreakBefore(size_t glyph) const {
    const char32_t before = mGlyphs[glyph - 1].character, after = mGlyphs[glyph].character;
    if (IsBreakingSpace(after)) return false;  // it stays at the end of its line
    if (IsBreakingSpace(before)) return true;
    return (IsIdeograph(before) || IsIdeograph(after)) && !IsSpace(before) && !IsSpace(after) && !EndsNoLine(before) &&
           !BeginsNoLine(after);
}

Paragraph::Line Paragraph::Between(size_t first, size_t end, bool broken) const {
    Line line{first, end};
    while (broken && line.end > first && IsBreakingSpace(mGlyphs[line.end - 1].character)) --line.end;
    if (line.end > first) line.size = 0;
    for (size_t i = first; i < line.end; ++i) {
        line.width += mGlyphs[i].width;
        line.size = std::max(line.size, mGlyphs[i].size);
    }
    return line;
}

std::vector<Paragraph::Line> Paragraph::Lines(float most) const {
    constexpr float kRounding = 1e-3f;  // a text fits into its own width
    std::vector<Line> lines;
    size_t first = 0, chance = 0;  // where the line begins, and where it can end
    float width = 0;
    for (size_t i = 0; i < mGlyphs.size(); ++i) {
        const Glyph& glyph = mGlyphs[i];
        if (glyph.character == '\n') {
            lines.push_back(Between(first, i, false));
            first = i + 1;
            width = 0;
            continue;
        }
        if (i > first && MayBreakBefore(i)) chance = i;
        while (i > first && width + glyph.width > most + kRounding && !IsBreakingSpace(glyph.character)) {
            const bool partsWord = chance <= first;
            const size_t end = partsWord ? i : chance;
            lines.push_back(Between(first, end, true));
            lines.back().partsWord = partsWord;
            first = end;
            width = Between(first, i, false).width;
        }
        width += glyph.width;
    }
    lines.push_back(Between(first, mGlyphs.size(), false));
    return lines;
}

}  // namespace engine
