/*
 * Swaps the picture of a bet button and shifts its children to suit it. Start has to run first,
 * because it records the resting places from which Show measures, so repeated shifts don't add up.
 */
#include "game/slots/BetButtonBehaviour.h"

#include "core/Tool.h"

namespace VX {

WIDGET(BetButtonBehaviour);

void BetButtonBehaviour::Start() {
    for (engine::Node* child : node.Children()) mPlaces.emplace_back(child, child->transform.Position());
    ShowNormal();
}

void BetButtonBehaviour::ShowNormal() {
    mIsPressed = false;
    ShowHighlighted();
}

void BetButtonBehaviour::ShowHighlighted() {
    Show("normalSprite");
    ShowDisabled();
}

void BetButtonBehaviour::ShowPressed() {
    mIsPressed = true;
    Show("pressedSprite", 0.01f);
    ShowDisabled();
}

void BetButtonBehaviour::HandleSpinEnd() {
    // After ShowPressed this does nothing, and only ShowNormal clears the flag.
    if (!mIsPressed) ShowNormal();
}

void BetButtonBehaviour::Show(const char* sprite, float lowered) {
    Tool::LoadImage(*node.Get<engine::Image>(), node.Setting<std::string>(sprite));
    for (const auto& [child, place] : mPlaces) child->transform.SetPosition(place - engine::Vector3(0, lowered));
}

}  // namespace VX
