#pragma once
#include <functional>
#include <list>
#include <map>
#include <memory>
#include <stdexcept>
#include <string>
#include <vector>

#include "protocol/Protocol.h"

namespace VX::sandbox {

// A client's connection.
class Client {
public:
    virtual ~Client() = default;
    virtual void Send(std::string frame) = 0;
    virtual void Cut() = 0;  // without a word

    bool loggedIn = false;  // at the gate: until then it gets no further
    int slowness = 0;       // ms until what is sent arrives
};

// Thrown by whoever answers a request: the client gets the code and nothing else.
struct Refusal : std::runtime_error {
    Refusal(pb::RESULT_CODE code) : runtime_error(pb::RESULT_CODE_Name(code)), code(code) {}
    pb::RESULT_CODE code;
};

// The server's side of the protocol: reads requests, has them answered, and fails when it is told to.
class Exchange {
public:
    using Message = google::protobuf::Message;
    virtual ~Exchange() = default;

    void Receive(const std::shared_ptr<Client>& client, std::string_view frame);
    void Push(const Message& message);  // to the player; while a request is being answered, before its reply
    std::function<void(const std::string&)> log = [](const std::string&) {};

    // The next request of this kind, each time it is called
    void Refuse(pb::COMMAND_ID request, pb::RESULT_CODE code);
    void Drop(pb::COMMAND_ID request);  // does it, and all that it brings is lost
    void Hold(pb::COMMAND_ID request);  // does it, and all from then on waits for Release
    void Release();
    void Slow(int ms) { mSlowness = ms; }      // whatever is answered from now on
    void PushLate(int ms) { mLateness = ms; }  // so long after what brings it, also after the reply. 0: before it
    bool PushesLate() const;                   // or has still to push what was late
    void Cut();                                // the player's connection breaks

    // The player is whose request is being answered, and whoever was it until now is put out.
    void Enter();
    void Leave();  // there is no player until the next login

    static std::unique_ptr<Message> MakeMessage(const std::string& command);  // null when there is none

protected:
    // The reply already carries what it repeats of the request.
    virtual void Answer(const Message& request, Message& reply) = 0;
    virtual void Complete(Message& reply) = 0;  // adds what every reply tells, a refusal too
    void SendLate(int64_t ms);                  // what has waited long enough, now that so much time has passed

private:
    struct Fault {
        enum { kNone, kRefuse, kDrop, kHold } kind;
        pb::RESULT_CODE code;
    };
    Fault TakeFault(int request);
    void AnswerOrRefuse(const Message& request, Message& reply);
    void SetError(const Message& request, Message& reply, pb::RESULT_CODE code);
    void Deliver(const std::shared_ptr<Client>& client, std::vector<std::string> frames);

    std::shared_ptr<Client> mAsking;
    std::vector<std::string> mBrought;  // by the request that is being answered
    std::weak_ptr<Client> mPlayer;
    std::multimap<int, Fault> mFaults;
    std::list<std::pair<std::weak_ptr<Client>, std::vector<std::string>>> mHeld;
    struct Late {
        std::weak_ptr<Client> client;
        std::vector<std::string> frames;
        int64_t left;  // ms
    };
    std::list<Late> mLate;
    int mSlowness = 0, mLateness = 0;
};

}  // namespace VX::sandbox
