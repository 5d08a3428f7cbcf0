#pragma once
#include "core/GameUtils.h"
#include "data/CfgData.h"
#include "data/Global.h"

namespace VX {

// Another player's picture in its frame, and the name in its colour. The server may have told nothing about them.
inline void ShowPlayer(const Record<pb::PlayerSimpleInfo>& info, engine::Image* picture, engine::Image* frame,
                       engine::Text* name, bool keepsPlainColor = false) {
    const PlayerData& player = *Global::playerData;
    player.LoadOtherHeadImg(RECORD(info, headimage), picture);
    const bool vip = info && info->vip();
    player.LoadHeadBox(frame, vip);
    player.SetPlayerNameColor(name, vip, keepsPlainColor);
    name->text = info ? info->playername() : "";
}

// Whether another player is in the game, or how long ago they were.
inline void ShowOnline(const pb::PlayerSimpleInfo& info, engine::Text& text, const engine::Color& online,
                       const engine::Color& offline) {
    text.text = info.online() ? CfgData::GetText("online_text") : GameUtils::GetOfflineTimerString(info.offlinems());
    text.color = info.online() ? online : offline;
}

}  // namespace VX
