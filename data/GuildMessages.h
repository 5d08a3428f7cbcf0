#pragma once
#include "engine/program/Log.h"
#include "protocol/Protocol.h"

namespace VX {

// What members of a union write: words, and asks for spins or a card.
struct GuildMessageType {
    enum { News, Spin, Card, End };
};

// Not what only a newer client knows.
inline bool CanShow(const pb::GuildMessage& message) {
    const bool isKnown = message.type() >= 0 && message.type() < GuildMessageType::End;
    if (!isKnown) engine::Log::Info("unknown message of a guild: {}", message.type());
    return isKnown;
}

}  // namespace VX
