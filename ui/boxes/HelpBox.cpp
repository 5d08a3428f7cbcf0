/*
 * Opens the help box with a text and fits the background to it.
 */
#include "ui/boxes/HelpBox.h"

namespace VX {

COMPONENT(HelpBox);

void HelpBox::Show(const std::string& text) {
    constexpr float kMargin = 60;
    node.SetActive(true);
    m_TxtHelp.text->text = text;
    engine::Transform& background = m_Bg0.node->transform;
    // Measured after the text is set: a height of 200 gives 260, and the width stays.
    background.SetSize({background.Size().x, m_TxtHelp.text->PreferredHeight() + kMargin});
}

}  // namespace VX
