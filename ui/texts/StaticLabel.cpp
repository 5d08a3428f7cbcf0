/*
 * Fills the label from CfgData by its id and values, at the start and again whenever the language
 * changes or values are set.
 */
#include "ui/texts/StaticLabel.h"

#include "core/EventManager.h"
#include "data/CfgData.h"
#include "data/events/PlayerEvents.h"

namespace VX {

WIDGET(StaticLabel);

void StaticLabel::Start() {
    SetText();
    EventManager::Listen(EventIds::Event_Language_Change, engine::Call<&StaticLabel::SetText>(*this));
}

void StaticLabel::SetText() {
    auto* label = node.Get<engine::Text>();
    if (!label) return;
    const std::string text = CfgData::GetText(textId, objs);
    // Without values, "Level {0}" stays blank rather than showing its placeholder.
    const bool waits = objs.empty() && text.find("{0}") != text.npos;  // for what code will put in
    label->text = waits ? "" : text.empty() ? "error" : text;
}

void StaticLabel::CopyFrom(const Component& original) {
    auto& other = static_cast<const StaticLabel&>(original);
    textId = other.textId;
    objs = other.objs;
}

}  // namespace VX
