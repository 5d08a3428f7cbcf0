/*
 * A single toast message: its words are set first, by code or directly, and then Rise plays it.
 */
#pragma once
#include "engine/scene/Bound.h"
#include "engine/widgets/CanvasGroup.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/Text.h"

namespace VX {

class ErrorCodeToast : public engine::Component {
public:
    using Component::Component;

    void SetErrorCode(int errorCode);
    void SetToastConetnt(const std::string& text) { m_TextToast.text->text = text; }
    // The node is destroyed at the end, so don't keep a pointer to the toast after this.
    void Rise();  // holds, fades, and ends itself

private:
    engine::Bound<engine::Image> m_ImgBg{*this, "ImgBg"};
    engine::Bound<engine::Text> m_TextToast{*this, "TextToast"};
};

}  // namespace VX
