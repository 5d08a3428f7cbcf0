#pragma once
#include "data/CfgData.h"
#include "engine/base/Utf8.h"
#include "engine/widgets/InputField.h"
#include "ui/widgets/ExButton.h"

namespace VX {

// How much of a text fits into a width. Latin letters count 1, others 2, and those beyond 16 bits 4.
inline size_t LengthWithin(int width, std::string_view text) {
    std::string_view rest = text;
    while (!rest.empty()) {
        const size_t length = text.size() - rest.size();
        const char32_t character = engine::TakeCharacter(rest);
        width -= character <= 0xFF ? 1 : character <= 0xFFFF ? 2 : 4;
        if (width < 0) return length;
    }
    return text.size();
}

// Cuts what is typed to this width. Its button waits until there is something.
inline void LimitWidth(engine::InputField& field, int width, ExButton& button) {
    const auto check = [&field, width, &button](const std::string& typed) {
        button.SetObstacle(engine::Trim(typed).empty() ? CfgData::GetText("write_first_text") : "");
        const size_t length = LengthWithin(width, typed);
        if (length < typed.size()) field.SetText(typed.substr(0, length));
    };
    check(field.GetText());
    field.onValueChanged += {button, check};
}

}  // namespace VX
