#include "engine/widgets/Toggle.h"

#include <algorithm>

namespace engine {
namespace {

// What shows that it is on.
void ShowMark(const Toggle& toggle) {
    if (Node* mark = toggle.node.Find("Checkmark")) mark->SetActive(toggle.IsOn());
}

}  // namespace

ToggleGroup* Toggle::FindGroup() const {
    const auto name = node.Setting<std::string>("group");
    if (name.empty()) return node.GetAbove<ToggleGroup>();
    for (const Node* above = node.Parent(); above; above = above->Parent())
        if (const Node* found = above->Find(name)) return found->Get<ToggleGroup>();
    return nullptr;
}

void Toggle::OnEnable() {
    ShowMark(*this);
    if (mGroup) return;
    mGroup = FindGroup();
    if (mGroup) mGroup->mToggles.emplace_back(this);
}

void Toggle::SetIsOn(bool on) {
    if (on == mOn) return;
    mOn = on;
    ShowMark(*this);
    if (on && mGroup) {
        std::erase_if(mGroup->mToggles, [](auto& toggle) { return !toggle; });
        for (const auto& other : std::vector(mGroup->mToggles))
            if (other && other.Get() != this) other->SetIsOn(false);
    }
    if (mOn == on) onValueChanged(on);
    if (mOn && on) onSwitchedOn();
}

void Toggle::OnPointerClick(const Pointer&) {
    if (!Usable() || (mOn && mGroup && !mGroup->allowSwitchOff)) return;
    SetIsOn(!mOn);
}

void Toggle::CopyFrom(const Component& original) {
    Control::CopyFrom(original);
    mOn = static_cast<const Toggle&>(original).mOn;
}

WIDGET(Toggle);

}  // namespace engine
