/*
 * Takes clients' frames, has them answered and sends what comes of it, with faults where they were
 * ordered. Receive reads the request and lets AnswerOrRefuse fill the reply, while Push collects
 * in mBrought what the request brings, so that it goes out before the reply. Deliver then sends
 * the frames, or adds them to mHeld while something of the same client is held there. Late pushes
 * wait in mLate until SendLate is told that enough time has passed. mAsking is set only while a
 * request is being answered, and Enter needs it.
 */
#include "sandbox/Exchange.h"

#include <fmt/format.h>

#include "protocol/MessageText.h"
#include "protocol/ParseMessage.h"

namespace VX::sandbox {
namespace {

using google::protobuf::Message;

constexpr size_t kHeader = 8;  // the frame's length and the message's id, most significant byte first

uint32_t Number(std::string_view bytes) {
    uint32_t number = 0;
    // The cast matters where char is signed: a byte of 0x80 or more would otherwise set all higher
    // bits. The bytes 0, 0, 1, 2 give 258.
    for (const char byte : bytes.substr(0, 4)) number = number << 8 | uint8_t(byte);
    return number;
}

void SetNumber(char* to, uint32_t number) {
    for (int shift = 24; shift >= 0; shift -= 8) *to++ = char(number >> shift);
}

// What a reply repeats of its request: the scene that asks, the id it is about.
void Repeat(const Message& request, Message& reply) {
    for (int i = 0; i < request.GetDescriptor()->field_count(); ++i) {
        const auto* from = request.GetDescriptor()->field(i);
        const auto* to = reply.GetDescriptor()->FindFieldByName(from->name());
        // Only single fields with the same name and type on both sides are copied, and of these
        // only the types below.
        if (!to || from->is_repeated() || to->is_repeated() || from->type() != to->type()) continue;
        const auto* in = request.GetReflection();
        const auto* out = reply.GetReflection();
        if (to->type() == to->TYPE_INT32) out->SetInt32(&reply, to, in->GetInt32(request, from));
        if (to->type() == to->TYPE_INT64) out->SetInt64(&reply, to, in->GetInt64(request, from));
        if (to->type() == to->TYPE_BOOL) out->SetBool(&reply, to, in->GetBool(request, from));
        if (to->type() == to->TYPE_STRING) out->SetString(&reply, to, in->GetString(request, from));
        // By number, because request and reply may declare different enums for the field.
        if (to->type() == to->TYPE_ENUM) out->SetEnumValue(&reply, to, in->GetEnumValue(request, from));
    }
}

std::string Frame(const Message& message) {
    const std::string& name = message.GetDescriptor()->name();
    pb::COMMAND_ID id{};
    // The command is the message's name without its ending: STC_SPIN_START_MSG has the id of
    // STC_SPIN_START.
    pb::COMMAND_ID_Parse(name.substr(0, name.rfind("_MSG")), &id);
    std::string frame(kHeader, '\0');
    message.AppendToString(&frame);
    // Filled in last, when the size is known. It counts the header too: a message of 10 bytes
    // gives 18.
    SetNumber(frame.data(), uint32_t(frame.size()));
    SetNumber(frame.data() + 4, uint32_t(id));
    return frame;
}

}  // namespace

std::unique_ptr<Message> Exchange::MakeMessage(const std::string& command) {
    const std::string name = pb::Item::descriptor()->file()->package() + "." + command + "_MSG";
    const auto* kind = google::protobuf::DescriptorPool::generated_pool()->FindMessageTypeByName(name);
    if (!kind) return nullptr;
    return std::unique_ptr<Message>(google::protobuf::MessageFactory::generated_factory()->GetPrototype(kind)->New());
}

void Exchange::Receive(const std::shared_ptr<Client>& client, std::string_view frame) {
    // The size is checked first, since substr throws when a frame has fewer than 4 bytes.
    const int id = frame.size() < kHeader ? 0 : int(Number(frame.substr(4)));
    const std::string command = pb::COMMAND_ID_IsValid(id) ? pb::COMMAND_ID_Name(pb::COMMAND_ID(id)) : "";
    if (!command.starts_with("CTS_")) return log(fmt::format("no request: {} bytes, id {}", frame.size(), id));
    // CTS_SPIN_START is answered with STC_SPIN_START: the two names differ only in their first
    // three letters.
    const auto request = MakeMessage(command), reply = MakeMessage("STC" + command.substr(3));
    if (!request || !reply || !ParseMessage(frame.substr(kHeader), *request)) return log("can't be read: " + command);
    log(fmt::format("{} {}", command, MessageText(*request)));

    mAsking = client;
    client->slowness = mSlowness;
    const Fault fault = TakeFault(id);
    if (fault.kind == Fault::kRefuse) {
        // A request refused by order isn't carried out at all, unlike one whose reply is dropped
        // or held.
        SetError(*request, *reply, fault.code);
    } else {
        AnswerOrRefuse(*request, *reply);
    }
    mAsking = nullptr;
    auto brought = std::exchange(mBrought, {});
    if (fault.kind == Fault::kDrop) return;
    // Takes the pushes out of brought, so that only the reply goes now.
    if (PushesLate() && !brought.empty()) mLate.push_back({client, std::exchange(brought, {}), mLateness});
    brought.push_back(Frame(*reply));
    // Straight into mHeld, where Deliver finds it and lets all that follows for this client queue
    // up behind it.
    if (fault.kind == Fault::kHold) return mHeld.push_back({client, brought});
    Deliver(client, std::move(brought));
}

// In order: what comes after something that is held waits, too.
void Exchange::Deliver(const std::shared_ptr<Client>& client, std::vector<std::string> frames) {
    const bool waits = std::ranges::any_of(mHeld, [&](const auto& held) { return held.first.lock() == client; });
    if (waits) return mHeld.push_back({client, std::move(frames)});
    for (auto& frame : frames) client->Send(std::move(frame));
}

// None overtakes another.
bool Exchange::PushesLate() const { return mLateness > 0 || !mLate.empty(); }

void Exchange::SendLate(int64_t ms) {
    for (Late& late : mLate) late.left -= ms;
    // Only the front is looked at. With 1500 and 500 ms left, 600 ms later the second would be
    // due, but it waits until the first has gone.
    while (!mLate.empty() && mLate.front().left <= 0) {
        const auto client = mLate.front().client.lock();
        if (client) Deliver(client, std::move(mLate.front().frames));
        mLate.pop_front();
    }
}

void Exchange::SetError(const Message& request, Message& reply, pb::RESULT_CODE code) {
    // The handler may have filled a part of the reply before it threw, and none of that may reach
    // the client.
    reply.Clear();
    Repeat(request, reply);
    Complete(reply);
    const auto* field = reply.GetDescriptor()->FindFieldByName("errorCode");
    if (field) reply.GetReflection()->SetEnumValue(&reply, field, code);
}

void Exchange::AnswerOrRefuse(const Message& request, Message& reply) {
    // Messages are told apart by the .proto file that declares them, so whatever is declared
    // beside the two logins needs no login either.
    const auto* file = request.GetDescriptor()->file();
    const bool atTheDoor =
        file == pb::CTS_LOGIN_MSG::descriptor()->file() || file == pb::CTS_GATE_LOGIN_MSG::descriptor()->file();
    try {
        if (!atTheDoor && !mAsking->loggedIn) {
            mBrought.push_back(Frame(pb::STC_KICK_OUT_MSG()));  // who may have missed that another character plays
            throw Refusal{pb::FAILURE};
        }
        Repeat(request, reply);
        Answer(request, reply);
        Complete(reply);
    } catch (const Refusal& refusal) {
        // This handler has to stand before that for std::exception, from which Refusal derives, or
        // its code would be lost.
        log("refused: " + pb::RESULT_CODE_Name(refusal.code));
        SetError(request, reply, refusal.code);
    } catch (const std::exception& failure) {
        log(fmt::format("failed: {}", failure.what()));
        SetError(request, reply, pb::FAILURE);
    }
}

void Exchange::Enter() {
    const auto before = mPlayer.lock();
    // A client that logs in again on the same connection isn't put out.
    if (before && before != mAsking) {
        before->loggedIn = false;
        before->Send(Frame(pb::STC_KICK_OUT_MSG()));
    }
    mAsking->loggedIn = true;
    mPlayer = mAsking;
}

void Exchange::Leave() {
    if (const auto client = mPlayer.lock()) client->loggedIn = false;
    mPlayer.reset();
}

void Exchange::Refuse(pb::COMMAND_ID request, pb::RESULT_CODE code) {
    // Equal keys of a multimap stay in the order they came in, and TakeFault takes the first. Two
    // orders for the same request thus apply to the next two, one each.
    mFaults.insert({request, {Fault::kRefuse, code}});
}
void Exchange::Drop(pb::COMMAND_ID request) { mFaults.insert({request, {Fault::kDrop, pb::SUCCESS}}); }
void Exchange::Hold(pb::COMMAND_ID request) { mFaults.insert({request, {Fault::kHold, pb::SUCCESS}}); }

Exchange::Fault Exchange::TakeFault(int request) {
    const auto found = mFaults.lower_bound(request);
    if (found == mFaults.end() || found->first != request) return {Fault::kNone, pb::SUCCESS};
    const Fault fault = found->second;
    mFaults.erase(found);
    return fault;
}

void Exchange::Release() {
    // mHeld is emptied before the sending, and the frames go straight to the clients in the order
    // they were held. Those of a client that is gone are dropped.
    for (auto& [waiting, frames] : std::exchange(mHeld, {}))
        if (const auto client = waiting.lock())
            for (auto& frame : frames) client->Send(std::move(frame));
}

void Exchange::Push(const Message& message) {
    const auto client = mPlayer.lock();
    // Kept back for Receive, which puts it before the reply. A push while nobody is logged in is
    // dropped.
    if (client && client == mAsking) return mBrought.push_back(Frame(message));
    if (!client) return;
    if (PushesLate()) return mLate.push_back({client, {Frame(message)}, mLateness});
    Deliver(client, {Frame(message)});
}

void Exchange::Cut() {
    if (const auto client = mPlayer.lock()) client->Cut();
}

}  // namespace VX::sandbox
