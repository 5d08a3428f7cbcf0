/*
 * Edits one line of text for the single field that has the focus. Typing, erasing and stepping
 * change mText and mCaret, a byte offset into it, and set mMoved; LateUpdate then brings label,
 * placeholder and caret mark up to date in one go. What an input method composes stays apart in
 * mComposed, shown at the caret, until Insert replaces it or End takes it in. ShowPart picks the
 * part of the text that has room, and mFirst, where that part begins, translates between offsets
 * in the text and in the label.
 */
#include "engine/widgets/InputField.h"

#include <algorithm>

#include "engine/base/Utf8.h"
#include "engine/draw/Paragraph.h"
#include "engine/stage/Canvas.h"
#include "engine/stage/Screen.h"
#include "engine/stage/Stage.h"
#include "engine/widgets/Caret.h"
#include "engine/widgets/Text.h"

namespace engine {
namespace {

Ref<InputField> focused;

// Where its letters begin, and its end.
std::vector<size_t> LettersOf(const std::string& text) {
    std::vector<size_t> letters;
    const Paragraph paragraph(text, false, 1);
    for (const auto& character : paragraph.Characters())
        if (character.glyphs > 0) letters.push_back(character.at);
    // The end counts as a place for the caret, so the list is never empty.
    letters.push_back(text.size());
    return letters;
}

// On one line, without what is no letter.
std::string Cleaned(std::string_view text) {
    std::string cleaned;
    while (!text.empty()) {
        const std::string_view rest = text;
        const char32_t character = TakeCharacter(text);
        if (character == '\r' || character == 0xFFFD) continue;
        // Line breaks and other control characters become spaces; the rest is copied with its own
        // bytes.
        cleaned += character < ' ' ? " " : rest.substr(0, rest.size() - text.size());
    }
    return cleaned;
}

}  // namespace

InputField* InputField::Focused() { return focused.Get(); }

void InputField::SetText(std::string text) {
    if (text == mText) return;
    mText = std::move(text);
    // The new text may be shorter or have other characters at the caret, so it is moved to the
    // start of one or to the end.
    mCaret = mCaret < mText.size() ? LastCharacter(std::string_view(mText).substr(0, mCaret + 1)) : mText.size();
    onValueChanged(std::string(mText));  // who hears of it may change it again
}

std::string_view InputField::Fitting(std::string_view text, std::string_view others) const {
    constexpr int kMost = 2000;  // a whole book that is pasted would hold up the game
    int room = characterLimit > 0 ? characterLimit : kMost;
    // Counts as UTF-16 does: a character above 0xFFFF takes two. With a limit of 5 and three
    // letters in others, a letter and an emoji need 3 of the 2 left, and only the letter stays.
    const auto take = [&room](std::string_view& from) { room -= TakeCharacter(from) > 0xFFFF ? 2 : 1; };
    while (!others.empty()) take(others);
    for (std::string_view rest = text; !rest.empty();) {
        const size_t before = text.size() - rest.size();
        take(rest);
        if (room < 0) return text.substr(0, before);
    }
    return text;
}

void InputField::Type(std::string_view text) {
    SetText(std::string(Fitting(text)));
    // End reports the edit's end itself, so it is sent below only without the focus.
    if (focused.Get() == this) return End();
    onEndEdit(std::string(mText));
}

void InputField::Insert(std::string_view text) {
    mComposed.clear();
    const std::string cleaned = Cleaned(text), typed(Fitting(cleaned, mText));
    const std::string before = mText;
    const size_t caret = mCaret;
    std::string whole = mText;
    whole.insert(mCaret, typed);
    // Moved ahead of SetText, which fits the caret to whatever text results.
    mCaret += typed.size();
    mMoved = true;
    SetText(whole);
    // Typing X after the a of "abcd", with a listener that cuts to 4, gives "aXbc": the d would be
    // lost, so the old text comes back. Text typed at the end may be cut, and a listener's other
    // changes stand.
    if (caret == before.size() || mText == whole || !whole.starts_with(mText)) return;
    SetText(before);  // whoever limits it has cut off its end for what was typed before that
    mCaret = caret;
}

void InputField::Erase(int letters) {
    // A negative count erases before the caret, a positive one after it.
    const auto [first, end] = std::minmax({mCaret, Beside(letters)});
    mCaret = first;
    mMoved = true;
    SetText(mText.substr(0, first) + mText.substr(end));
}

void InputField::Step(int letters) {
    mCaret = Beside(letters);
    mMoved = true;
}

size_t InputField::Beside(int letters) const {
    const auto all = LettersOf(mText);
    const auto here = std::ranges::lower_bound(all, mCaret) - all.begin();
    // Held within the list: from the end of "ab", -1 leads to 1 and -5 to 0.
    return all[size_t(std::clamp(here + letters, 0L, long(all.size()) - 1))];
}

void InputField::StepLines(int lines) {
    if (!mMark) return;
    const auto places = mMark->Places();
    // Places count from the beginning of the shown part, the caret from that of the text.
    const auto here = std::ranges::lower_bound(places, mCaret - mFirst, {}, &Caret::Place::at);
    // y grows upwards, so a positive count of lines leads down.
    if (here != places.end()) StepTo(here->Beginning() - Vector2{0, here->where.Size().y * float(lines)});
}

void InputField::StepTo(Vector2 place) {
    const auto distance = [place](const Caret::Place& letter) {
        constexpr float kLine = 10;  // the nearest line matters more than the nearest letter
        const Vector2 way = letter.Beginning() - place;
        return std::abs(way.x) + std::abs(way.y) * kLine;
    };
    const auto places = mMark->Places();
    // The label is renewed only in LateUpdate and may still show more than mText has.
    mCaret = std::min(mFirst + std::ranges::min(places, {}, distance).at, mText.size());
    mMoved = true;
}

void InputField::Compose(std::string_view text) {
    mComposed = text;
    mMoved = true;
}

void InputField::Submit() {
    const auto name = node.Setting<std::string>("enter");
    Node* button = name.empty() ? nullptr : node.Parent()->Find(name);
    if (!button) return End();
    if (Touch::Press(*button).empty()) Touch::Up();
    // The press may have hidden this field, which then stays without the focus.
    if (ActiveAndEnabled()) focused = this;  // for the next message
}

// What is seen counts, also if an input method was still at it.
void InputField::End() {
    if (focused.Get() != this) return;
    // Passed as a copy, since Insert clears mComposed before it reads its text.
    if (Composes()) Insert(std::string(mComposed));
    // Given up before the signal, so that an End called by a listener does nothing.
    focused = nullptr;
    onEndEdit(std::string(mText));
}

void InputField::OnPointerClick(const Pointer& pointer) {
    if (!Usable()) return;
    if (focused.Get() != this) {
        // The other field ends properly, with its composed text taken in and its signal sent.
        if (focused) focused->End();
        focused = this;
        mCaret = mText.size();
    }
    mMoved = true;
    // The mark exists only after a first LateUpdate; until then the caret stays at the end.
    if (!mMark || Composes()) return;
    const Vector2 world = Screen::Area().min + pointer.position * kWorldUnit;
    if (const auto place = Placement::Of(mMark->node).ToLocal(world)) StepTo(*place);
}

void InputField::LateUpdate() {
    const bool edited = focused.Get() == this;
    std::string shown = mText;
    shown.insert(mCaret, mComposed);
    const Node *text = node.Find("Text"), *placeholder = node.Find("Placeholder");
    if (placeholder) const_cast<Node*>(placeholder)->SetActive(shown.empty());
    auto* label = text ? text->Get<Text>() : nullptr;
    // Fitting the text measures it many times, so it is done only after a change.
    if (!label || (shown == mShown && edited == mEdited && !mMoved)) return;
    // Without the focus, the text is shown from its beginning.
    const size_t at = edited ? mCaret + mComposed.size() : 0;
    ShowPart(*label, shown, at);
    if (!mMark) mMark = &label->node.Add<Caret>();
    mMark->SetEnabled(edited);
    mMark->at = at - mFirst;
    // If the beginning of the composed text is cut off at the front, the underline starts with the
    // shown part.
    mMark->composed = mCaret > mFirst ? mCaret - mFirst : 0;
    // Blinking starts over, so the caret is visible right after a move.
    mMark->since = Time::real;
    mShown = std::move(shown), mEdited = edited, mMoved = false;
}

// What has room, around the caret. It moves on only when that leaves it.
void InputField::ShowPart(Text& label, const std::string& text, size_t caret) {
    label.richText = false;
    // One character gives the height of a line. Text that wraps beyond the room is too high, which
    // is how fits notices that it is too long; each try overwrites the label's text.
    label.text = "|";
    const float line = label.PreferredHeight(),
                room = label.align.y == 1 ? std::max(label.node.transform.Size().y, line) : line;
    const auto fits = [&](size_t first, size_t end) {
        label.text = text.substr(first, end - first);
        return label.PreferredHeight() <= room;
    };
    const auto letters = LettersOf(text);
    // From the old beginning, or the caret if that is earlier, it moves on until the text up to
    // the caret fits: with room for 10 letters and the caret after 12, it begins at 2.
    auto first = std::partition_point(std::ranges::lower_bound(letters, std::min(mFirst, caret)), letters.end(),
                                      [&](size_t at) { return at < caret && !fits(at, caret); });
    // Goes back if the whole rest fits from further ahead, so that erasing leaves no empty room at
    // the end.
    first = std::partition_point(letters.begin(), first, [&](size_t at) { return !fits(at, text.size()); });
    const auto end = std::partition_point(first, letters.end(), [&](size_t at) { return fits(*first, at); });
    mFirst = *first;
    // The last offset that still fitted is where the text is cut.
    label.text = text.substr(mFirst, *std::prev(end) - mFirst);
}

// Whoever hid it has no use for the edit's end any more.
void InputField::OnDisable() {
    if (focused.Get() == this) focused = nullptr;
    mComposed.clear();
}

void InputField::CopyFrom(const Component& original) {
    Control::CopyFrom(original);
    auto& other = static_cast<const InputField&>(original);
    characterLimit = other.characterLimit;
    // Set directly, so onValueChanged is not sent.
    mText = other.mText;
}

WIDGET(InputField);

}  // namespace engine
