#pragma once
#include "data/Global.h"
#include "ui/texts/StaticLabel.h"

namespace VX {

// How many cards the player may still give away today.
inline int CardGiftsLeft() {
    const auto& friends = Global::playerData->playerFriends;
    return friends ? friends->maxcardsendcount() - friends->cardsendcount() : 0;
}

inline void ShowCardGiftsLeft(StaticLabel& label) {
    label.SetParameter(fmt::format("<color=#DE3B02>{}</color>", CardGiftsLeft()));
}

}  // namespace VX
