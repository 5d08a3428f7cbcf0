#pragma once
#include "net/Socket.h"
#include "sandbox/Game.h"

namespace VX {

// Both ends of a connection between the client and a local server of the same thread.
struct DirectLine : Socket, sandbox::Client, std::enable_shared_from_this<DirectLine> {
    DirectLine(sandbox::Game& game, Sink sink) : game(game), sink(std::move(sink)) {}

    void Open() override { state = SocketState::Open, sink({SocketEvent::kOpen, ""}); }
    void Close() override { state = SocketState::Closed; }
    void SendBinary(std::string bytes) override { game.Receive(shared_from_this(), bytes); }
    void SendText(std::string) override {}
    SocketState State() const override { return state; }
    void Send(std::string frame) override { sink({SocketEvent::kData, std::move(frame)}); }
    void Cut() override { Close(), sink({SocketEvent::kClose, ""}); }

    sandbox::Game& game;
    const Sink sink;
    SocketState state = SocketState::Connecting;
};

}  // namespace VX
