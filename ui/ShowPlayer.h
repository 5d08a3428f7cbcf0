#pragma once
#include "data/Global.h"

namespace VX {

// Another player's picture in its frame, and the name in its colour.
inline void ShowPlayer(const Record<pb::PlayerSimpleInfo>& info, engine::Image* picture, engine::Image* frame,
                       engine::Text* name, bool keepsPlainColor = false) {
    const PlayerData& player = *Global::playerData;
    player.LoadOtherHeadImg(RECORD(info, headimage), picture);
    player.LoadHeadBox(frame, info->vip());
    player.SetPlayerNameColor(name, info->vip(), keepsPlainColor);
    name->text = info->playername();
}

}  // namespace VX
