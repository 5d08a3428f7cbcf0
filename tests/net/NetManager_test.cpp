/*
 * Drives the connection layer with raw frames and socket events. Frames go in through Tell, are
 * decoded by their message id and reach the registered handlers, which leave their traces in
 * received, while the listener counts restarts and collects connection outcomes. Received messages
 * wait for time to run before they are handled, so the tests call Run before they look. The
 * handlers stay registered beyond a test unless they are removed.
 */
#include "net/NetManager.h"

#include "core/EventManager.h"
#include "data/events/ProgramEvents.h"
#include "tests/FakeServer.h"

namespace VX {
namespace {

// The handlers are free functions without an object, so they write here, and the constructor
// clears it for each test.
std::string received;

void OnRank(const Record<pb::STC_QUERY_RANK_MSG>& message) {
    received += "rank " + std::to_string(message->errorcode()) + "; ";
}
// Throws to prove that one failing handler doesn't keep later messages from theirs.
void OnSign(const Record<pb::STC_SIGN_QUERY_MSG>&) { throw std::runtime_error("a broken handler"); }
// Closes the connection while messages are being handled, which must drop those still queued
// behind this one.
void OnMail(const Record<pb::STC_MAILBOX_MSG>&) { NetManager::Instance()->CloseSocket(); }

struct Listener : engine::Object {
    void Restart() { ++restarts; }
    void Outcome(SocketState state) { outcomes.push_back(state); }
    int restarts = 0;
    std::vector<SocketState> outcomes;
};

class NetManagerTest : public FakeServer {
protected:
    NetManagerTest() {
        EventManager::Listen(EventIds::Event_SDK_LogoutResult, engine::Call<&Listener::Restart>(listener));
        Net().Register(OnRank);
        Net().Register(OnSign);
        Net().Register(OnMail);
        received.clear();
    }
    // The manager is a single shared instance, so handlers left here would still be called in
    // later tests.
    ~NetManagerTest() override {
        Net().Unregister<pb::STC_QUERY_RANK_MSG>();
        Net().Unregister<pb::STC_SIGN_QUERY_MSG>();
        Net().Unregister<pb::STC_MAILBOX_MSG>();
    }
    static std::string Frame(const google::protobuf::Message& message, int id) {
        return NetManager::Serialize(id, message);
    }
    Listener listener;
};

TEST_F(NetManagerTest, FramesCarryTheirLengthAndTheMessageId) {
    // An empty message is just the header: four bytes of length, 8 with the header counted in,
    // then four bytes of id, high byte first. 0x2743 is 10051. The size is passed because the text
    // contains zero bytes.
    EXPECT_EQ(Frame(pb::CTS_SPIN_START_MSG(), pb::CTS_SPIN_START), std::string("\0\0\0\x08\0\0\x27\x43", 8));
    Connect();
    pb::CTS_SPIN_START_MSG spin;
    spin.set_bet(5);
    Net().SendMSg(spin);
    EXPECT_EQ(Sent<pb::CTS_SPIN_START_MSG>().bet(), 5);
}

TEST_F(NetManagerTest, WhatCantBeReadHoldsNothingUp) {
    Connect();
    pb::STC_QUERY_RANK_MSG rank;
    rank.set_errorcode(pb::RESULT_CODE(3));
    std::string wrongLength = Frame(rank, pb::STC_QUERY_RANK);
    // Changes the highest byte of the length, so it claims far more than the frame holds.
    wrongLength[0] = 77;
    // Covers a missing and a short header, an unknown id, a body with a stray byte and a handler
    // that throws. The last one is a bare header without a body.
    for (const std::string& frame :
         {std::string(), std::string(7, 'x'), Frame(rank, 99999), Frame(rank, pb::STC_QUERY_RANK) + "\xff",
          Frame(rank, pb::STC_SIGN_QUERY), wrongLength, std::string("\0\0\0\x08\0\0\x2a\x98", 8)})
        Tell(SocketEvent::kData, frame);
    Tell(SocketEvent::kData, Frame(rank, pb::STC_QUERY_RANK));
    Run(0.02);
    // The bare header gives rank 0, since a field that wasn't sent reads as 0. The good frame
    // after the list gives the final rank 3, so nothing before it blocked the queue.
    EXPECT_EQ(received, "rank 3; rank 0; rank 3; ");
    EXPECT_EQ(Net().GetNetState(), SocketState::Open);
}

TEST_F(NetManagerTest, ClosingDropsWhatStillWaits) {
    Connect();
    // The mailbox handler closes the socket, so the rank message behind it must never arrive.
    // Closing on purpose causes no restart, and sending afterwards does nothing.
    Tell(SocketEvent::kData, Frame(pb::STC_MAILBOX_MSG(), pb::STC_MAILBOX));
    Tell(SocketEvent::kData, Frame(pb::STC_QUERY_RANK_MSG(), pb::STC_QUERY_RANK));
    Run(5);
    EXPECT_EQ(received, "");
    EXPECT_EQ(listener.restarts, 0);
    Net().SendMSg(pb::CTS_SPIN_START_MSG());
    EXPECT_EQ(SentNames(), "");
}

TEST_F(NetManagerTest, ALostConnectionRestartsOnceAndOneThatNeverOpenedDoesnt) {
    Net().Init(engine::Call<&Listener::Outcome>(listener));
    // The error comes before the socket has opened, so the caller learns of the failure and no
    // restart follows.
    Tell(SocketEvent::kError, "refused");
    Run(5);
    EXPECT_EQ(listener.outcomes, std::vector{SocketState::Closed});
    EXPECT_EQ(listener.restarts, 0);

    Connect();
    // Two close events for one connection must lead to a single restart. It is pending at 2.9 and
    // has come once by 7.9.
    Tell(SocketEvent::kClose);
    Tell(SocketEvent::kClose);
    Run(2.9);
    EXPECT_EQ(listener.restarts, 0);
    EXPECT_TRUE(Net().IsRestartPending());
    Run(5);
    EXPECT_EQ(listener.restarts, 1);

    Connect();
    Tell(SocketEvent::kClose);
    Run(1);
    // Closing on purpose during the wait cancels the pending restart, so the count stays at 1.
    Net().CloseSocket();
    Run(5);
    EXPECT_EQ(listener.restarts, 1);
}

TEST_F(NetManagerTest, KeepsTheConnectionAlive) {
    Connect();
    // Nothing is sent by 9.9 and two texts by 20.1, which fits one every 10. Once the socket is
    // closing, no more may follow.
    Run(9.9);
    EXPECT_EQ(mSocket->texts, 0);
    Run(10.2);
    EXPECT_EQ(mSocket->texts, 2);
    mSocket->state = SocketState::Closing;
    Run(30);
    EXPECT_EQ(mSocket->texts, 2);
}

}  // namespace
}  // namespace VX
