/*
 * Keeps a toggle's state, its mark and its group in step. OnEnable finds the group and enters the
 * toggle in the group's list, which SetIsOn then walks to switch the others off. Presses and code
 * both change the state through SetIsOn, while CopyFrom takes it over silently, leaving mark and
 * group to OnEnable.
 */
#include "engine/widgets/Toggle.h"

#include <algorithm>

#include "engine/widgets/ScrollRect.h"

namespace engine {
namespace {

// What shows that it is on.
void ShowMark(const Toggle& toggle) {
    if (Node* mark = toggle.node.Find("Checkmark")) mark->SetActive(toggle.IsOn());
}

// By a name, the nearest around a node.
template <class Kind>
Kind* Near(const Node& node, const std::string& name) {
    for (const Node* above = node.Parent(); above; above = above->Parent())
        if (const Node* found = above->Find(name)) return found->Get<Kind>();
    return nullptr;
}

}  // namespace

ToggleGroup* Toggle::FindGroup() const {
    const auto name = node.Setting<std::string>("group");
    return name.empty() ? node.GetAbove<ToggleGroup>() : Near<ToggleGroup>(node, name);
}

void Toggle::OnEnable() {
    ShowMark(*this);
    // Enabled again, it must not enter the list twice.
    if (mGroup) return;
    mGroup = FindGroup();
    if (mGroup) mGroup->mToggles.emplace_back(this);
}

void Toggle::SetIsOn(bool on) {
    if (on == mOn) return;
    // Set before the others hear of it, so a handler that asks already sees the new state.
    mOn = on;
    ShowMark(*this);
    if (on && mGroup) {
        std::erase_if(mGroup->mToggles, [](auto& toggle) { return !toggle; });
        // Walks a copy, since handlers may add toggles to the list meanwhile.
        for (const auto& other : std::vector(mGroup->mToggles))
            if (other && other.Get() != this) other->SetIsOn(false);
        const auto list = mGroup->node.Setting<std::string>("list");
        if (auto* view = list.empty() ? nullptr : Near<ScrollRect>(mGroup->node, list))
            view->SetNormalizedPosition({0, 1});
    }
    // A handler of another toggle may have switched this one back; then its own signals for the
    // old value are dropped.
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
