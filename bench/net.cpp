#include <benchmark/benchmark.h>

#include "core/EventManager.h"
#include "data/Global.h"
#include "data/events/SlotEvents.h"
#include "engine/program/Log.h"
#include "net/NetManager.h"
#include "net/NetProxy.h"
#include "tests/LoadTables.h"

using namespace VX;

namespace {

// The server's end: what it tells waits in the client's queue until the next frame.
struct Server : Socket {
    // Keeps the client's sink; calling it stands for the arrival of data.
    explicit Server(Sink sink) : tell(std::move(sink)) {}
    Sink tell;
    void Open() override {}
    void Close() override {}
    void SendBinary(std::string) override {}
    void SendText(std::string) override {}
    // Open from the start, since no connection is ever made.
    SocketState State() const override { return SocketState::Open; }
};

std::shared_ptr<Server> Connect() {
    // Static, because the function stored in Socket::make outlives this call and still writes
    // here. It holds the socket made last.
    static std::shared_ptr<Server> server;
    engine::Log::level = engine::Log::kNone;
    // Has to be in place before Init, which is expected to make its socket through it; otherwise
    // the pointer returned below is null or an older one.
    Socket::make = [](const std::string&, Socket::Sink sink) {
        return server = std::make_shared<Server>(std::move(sink));
    };
    NetManager::Instance()->Init({});
    return server;
}

struct SlotPage : engine::Object {
    // A success adds 1 and a failure 0, so only successful spins count.
    void OnSpinResponse(bool success) { spins += success; }
    int64_t spins = 0;
};

// From the bytes of its reply to the event that the slot page waits for. Under 20 µs.
void SpinReply(benchmark::State& state) {
    // Runs once, however often the library calls this function to find its number of iterations.
    // The comma makes NetProxy's Init come first and keeps the result of LoadTables.
    static const bool ready = (NetProxy::Init(), LoadTables());
    const auto server = Connect();
    Global::Reset();
    Global::playerData->CivilizationData = NewRecord<pb::Civilization>();
    SlotPage page;
    EventManager::Register(EventIds::Event_Spin_Response, engine::Call<&SlotPage::OnSpinResponse>(page));
    pb::STC_SPIN_START_MSG reply;
    reply.set_leftspin(50);
    reply.mutable_spinresult()->set_awardtype(pb::SPIN_AWARD_COIN);
    for (int symbol : {1, 2, 3}) reply.mutable_spinresult()->add_slotid(symbol);
    // Written once before the loop, so that encoding isn't timed. Copying the bytes into each
    // event is.
    const std::string frame = NetManager::Serialize(pb::STC_SPIN_START, reply);
    for (auto _ : state) {
        server->tell({SocketEvent::kData, frame});
        NetManager::Instance()->Update();
    }
    // Each round must have brought exactly one spin to the page. Otherwise the time would belong
    // to a path that ended early.
    if (!ready || page.spins != state.iterations()) state.SkipWithError("spins got lost");
}
BENCHMARK(SpinReply);

std::string LongMessage() {
    pb::CTS_GUILD_SEND_MESSAGE_MSG message;
    // Long enough that a copy of each message would show clearly in the time.
    message.set_content(std::string(4096, 'x'));
    constexpr int kNobodyListens = 9999999;
    return NetManager::Serialize(kNobodyListens, message);
}

// 10,000 in one frame take little longer than to free them: nothing copies what they carry.
void DispatchQueued(benchmark::State& state) {
    const auto server = Connect();
    const std::string frame = LongMessage();
    for (auto _ : state) {
        // Filling the queue copies about 41 MB a round, which would drown what is measured, so the
        // clock stands still meanwhile.
        state.PauseTiming();
        for (int i = 0; i < 10'000; ++i) server->tell({SocketEvent::kData, frame});
        state.ResumeTiming();
        NetManager::Instance()->Update();
    }
}
BENCHMARK(DispatchQueued)->Unit(benchmark::kMillisecond);

void FreeQueued(benchmark::State& state) {
    const std::string frame = LongMessage();
    for (auto _ : state) {
        state.PauseTiming();
        std::vector<SocketEvent> events;
        for (int i = 0; i < 10'000; ++i) events.push_back({SocketEvent::kData, frame});
        state.ResumeTiming();
        // Destroys all the events with their strings, the least that any handling of them must
        // cost.
        events.clear();
    }
}
BENCHMARK(FreeQueued)->Unit(benchmark::kMillisecond);

}  // namespace
