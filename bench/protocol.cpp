/*
 * Times the parsing of one large reply in two ways: through ParseMessage into a record, as the
 * client receives it, and by protobuf alone. Both read the same bytes, so the difference is what
 * the client's own layer costs.
 */
#include "protocol/Protocol.h"

#include <benchmark/benchmark.h>

#include "protocol/ParseMessage.h"
#include "protocol/Record.h"
#include "tests/protocol/Fill.h"

using namespace VX;

namespace {

// The player-information reply of a full account.
const std::string& Reply() {
    // Filled on the first call and shared from then on.
    static const std::string bytes = [] {
        STC_GET_PLAYER_INFOMATION_MSG reply;
        Fill(reply, 7, 4);
        return reply.SerializeAsString();
    }();
    return bytes;
}

void ParseReplyAsReceived(benchmark::State& state) {
    for (auto _ : state) {
        const auto reply = NewRecord<STC_GET_PLAYER_INFOMATION_MSG>();
        if (!ParseMessage(Reply(), *reply)) state.SkipWithError("refused");
    }
    // Lets the library report bytes per second as well as time per reply.
    state.SetBytesProcessed(state.iterations() * Reply().size());
}
BENCHMARK(ParseReplyAsReceived);

void ParseReplyByTheLibraryAlone(benchmark::State& state) {
    for (auto _ : state) {
        // A new message each round, as in the benchmark above, so that neither gains by reusing
        // memory.
        STC_GET_PLAYER_INFOMATION_MSG reply;
        if (!reply.ParseFromString(Reply())) state.SkipWithError("refused");
    }
    state.SetBytesProcessed(state.iterations() * Reply().size());
}
BENCHMARK(ParseReplyByTheLibraryAlone);

}  // namespace
