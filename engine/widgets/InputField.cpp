#include "engine/widgets/InputField.h"

#include "engine/Utf8.h"

namespace engine {

void InputField::SetText(std::string text) {
    if (text == mText) return;
    mText = std::move(text);
    onValueChanged(std::string(mText));  // who hears of it may change it again
}

void InputField::Type(std::string_view text) {
    std::string_view rest = text;
    size_t fits = text.size();
    for (int units = 0; characterLimit > 0 && !rest.empty();) {
        const size_t before = text.size() - rest.size();
        units += TakeCharacter(rest) > 0xFFFF ? 2 : 1;
        if (units <= characterLimit) continue;
        fits = before;
        break;
    }
    SetText(std::string(text.substr(0, fits)));
    onEndEdit(std::string(mText));
}

void InputField::CopyFrom(const Component& original) {
    Control::CopyFrom(original);
    auto& other = static_cast<const InputField&>(original);
    characterLimit = other.characterLimit;
    mText = other.mText;
}

WIDGET(InputField);

}  // namespace engine
