#pragma once
#include "data/Global.h"

namespace VX {

// Another player's picture in its frame, and the name in its colour. The server may have told nothing about him.
inline void ShowPlayer(const Record<pb::PlayerSimpleInfo>& info, engine::Image* picture, engine::Image* frame,
                       engine::Text* name, bool keepsPlainColor = false) {
    const PlayerData& player = *Global::playerData;
    player.LoadOtherHeadImg(RECORD(info, headimage), picture);
    const bool vip = info && info->vip();
    player.LoadHeadBox(frame, vip);
    player.SetPlayerNameColor(name, vip, keepsPlainColor);
    name->text = info ? info->playername() : "";
}

}  // namespace VX
