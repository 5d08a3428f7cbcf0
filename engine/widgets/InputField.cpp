#include "engine/widgets/InputField.h"

#include <cmath>

#include "engine/Utf8.h"
#include "engine/draw/Painter.h"
#include "engine/widgets/Text.h"

namespace engine {
namespace {

Ref<InputField> focused;
double typed;  // when the player did so last

// Blinks behind the text of its node during the edit.
class Caret : public Drawn {
public:
    using Drawn::Drawn;
    void Draw(Painter& painter) const override {
        const auto& text = *node.Get<Text>();
        if (focused && focused.Get() == node.GetAbove<InputField>() && std::fmod(Time::real - typed, 1) < 0.5)
            painter.Fill(text.Caret(), text.color);
    }
};

// Leaves out what doesn't fit into the rectangle: the beginning during an edit, else the end.
void ShowPart(Text& label, std::string_view text, bool atEnd) {
    const Vector2 size = label.node.transform.Size();
    label.richText = false;
    label.text = "|";
    const float room = std::max(size.y, label.PreferredHeight());
    const auto without = [&](size_t characters) {
        std::string_view part = text;
        for (; characters > 0 && !part.empty(); --characters)
            atEnd ? void(TakeCharacter(part)) : part.remove_suffix(part.size() - LastCharacter(part));
        return std::string(part);
    };
    size_t least = 0;
    for (size_t most = CountCharacters(text); least < most;) {
        const size_t tried = (least + most) / 2;
        label.text = without(tried);
        label.PreferredHeight() > room ? least = tried + 1 : most = tried;
    }
    label.text = without(least);
}

}  // namespace

InputField* InputField::Focused() { return focused.Get(); }

void InputField::SetText(std::string text) {
    if (text == mText) return;
    mText = std::move(text);
    onValueChanged(std::string(mText));  // who hears of it may change it again
}

std::string_view InputField::Fitting(std::string_view text) const {
    std::string_view rest = text;
    for (int units = 0; characterLimit > 0 && !rest.empty();) {
        const size_t before = text.size() - rest.size();
        units += TakeCharacter(rest) > 0xFFFF ? 2 : 1;
        if (units > characterLimit) return text.substr(0, before);
    }
    return text;
}

void InputField::Type(std::string_view text) {
    SetText(std::string(Fitting(text)));
    if (focused.Get() == this) return End();
    onEndEdit(std::string(mText));
}

void InputField::Insert(std::string_view text) {
    typed = Time::real;
    mComposed.clear();
    SetText(std::string(Fitting(mText + std::string(text))));
}

void InputField::Erase() {
    typed = Time::real;
    SetText(mText.substr(0, LastCharacter(mText)));
}

void InputField::Compose(std::string_view text) {
    typed = Time::real;
    mComposed = text;
}

void InputField::End() {
    if (focused.Get() != this) return;
    focused = nullptr;
    mComposed.clear();
    onEndEdit(std::string(mText));
}

void InputField::OnPointerClick(const Pointer&) {
    typed = Time::real;
    if (!Usable() || focused.Get() == this) return;
    if (focused) focused->End();
    focused = this;
}

void InputField::Update() {
    if (focused.Get() == this && Touch::Finger() && !mTouched) End();
}

void InputField::LateUpdate() {
    const Node *text = node.Find("Text"), *placeholder = node.Find("Placeholder");
    const bool edited = focused.Get() == this;
    std::string shown = mText + mComposed;
    if (placeholder) const_cast<Node*>(placeholder)->SetActive(shown.empty());
    auto* label = text ? text->Get<Text>() : nullptr;
    if (!label || (shown == mShown && edited == mEdited)) return;
    if (edited && !label->node.Get<Caret>()) label->node.Add<Caret>();
    ShowPart(*label, shown, edited);
    mShown = std::move(shown), mEdited = edited;
}

// Whoever hid it has no use for the edit's end any more.
void InputField::OnDisable() {
    if (focused.Get() == this) focused = nullptr;
    mComposed.clear();
    mTouched = false;
}

void InputField::CopyFrom(const Component& original) {
    Control::CopyFrom(original);
    auto& other = static_cast<const InputField&>(original);
    characterLimit = other.characterLimit;
    mText = other.mText;
}

WIDGET(InputField);

}  // namespace engine
