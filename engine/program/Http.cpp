/*
 * Runs web requests on threads of their own and hands the results back within the frame. Ask
 * starts a thread for each request, where Fetch runs one Exchange after another as long as the
 * answer points elsewhere, and the result goes into a promise. Deliver, hooked to
 * Frame::OnIncoming, passes progress and finished results to the Pending objects, which the
 * request threads don't touch. Threads share the atomic progress of each request and `ending`,
 * which makes waiting exchanges give up when the program ends.
 */
#include "engine/program/Http.h"

#include <openssl/ssl.h>

#include <algorithm>
#include <atomic>
#include <boost/beast/core/flat_buffer.hpp>
#include <boost/beast/http.hpp>
#include <chrono>
#include <future>
#include <list>
#include <optional>
#include <stdexcept>

#include "engine/program/Address.h"
#include "engine/program/Wire.h"
#include "engine/scene/Frame.h"

namespace engine {
namespace {

namespace asio = boost::asio;
namespace beast = boost::beast;
using boost::system::error_code;
using Clock = std::chrono::steady_clock;

// 64 MiB, or 67108864 bytes; a longer body, of a download too, makes the reading fail.
constexpr auto kLargestBody = 64 << 20;
std::atomic<bool> ending = false;  // with the program

Address Read(const std::string& text) {
    const auto address = Address::Read(text);
    if (!address || !address->scheme.starts_with("http")) throw std::invalid_argument("no web address");
    return *address;
}

// One question and its answer, on a thread of their own.
class Exchange {
public:
    Exchange(Address address, std::optional<std::string> posted, Clock::time_point end, Clock::duration patience,
             std::atomic<float>& arrived)
        : mAddress(std::move(address)), mPosted(std::move(posted)), mEnd(end), mPatience(patience), mArrived(arrived) {}

    Http::Answer Run() {
        asio::ip::tcp::resolver::results_type places;
        Await([&](auto done) {
            mResolver.async_resolve(mAddress.Place(), mAddress.port, [&, done](error_code failure, auto found) {
                places = found;
                done(failure);
            });
        });
        Await([&](auto done) { mWire.Connect(places, done); });
        if (mAddress.IsSecure()) Await([&](auto done) { mWire.Secure(mAddress.host, done); });
        return Ask();
    }

    std::optional<Address> movedTo;  // as the answer tells

private:
    Http::Answer Ask() {
        const auto verb = mPosted ? beast::http::verb::post : beast::http::verb::get;
        beast::http::request<beast::http::string_body> request(verb, mAddress.path, 11, mPosted.value_or(""));
        request.set(beast::http::field::host, mAddress.Site());
        request.set(beast::http::field::user_agent, "client");  // some turn away who doesn't say
        // The body is handed on as it comes and isn't unpacked here, so compression is declined.
        request.set(beast::http::field::accept_encoding, "identity");
        request.set(beast::http::field::connection, "close");
        request.prepare_payload();
        beast::flat_buffer buffer;
        beast::http::response_parser<beast::http::string_body> answer;
        answer.body_limit(kLargestBody);
        Await([&](auto done) { beast::http::async_write(mWire, request, done); });
        while (!answer.is_done()) {
            Await([&](auto done) { beast::http::async_read_some(mWire, buffer, answer, done); });
            // With a patience of 10 seconds, a piece that comes after 8 moves the end from 10 to
            // 18. A plain request has a patience of zero, which gives it no more time.
            mEnd = std::max(mEnd, Clock::now() + mPatience);
            // Without a stated length, as in a chunked answer, progress stays as it was; a length
            // of zero must not be divided by.
            if (const auto size = answer.content_length(); size && *size > 0)
                mArrived = float(answer.get().body().size()) / float(*size);
        }
        const int status = int(answer.get().result_int());
        // 301 / 100 is 3. A post isn't sent on to another place: its 3xx answer goes back to the
        // caller.
        if (status / 100 == 3 && !mPosted) ReadPlace(std::string(answer.get()[beast::http::field::location]));
        return {status, std::move(answer.get().body())};
    }

    void ReadPlace(std::string place) {
        if (place.starts_with("//")) {
            place = mAddress.scheme + ":" + place;
        } else if (place.starts_with('/')) {
            place = mAddress.scheme + "://" + mAddress.Site() + place;
        }
        const auto address = Address::Read(place);
        // A move from http to https is followed, one from https to http is not; the 3xx answer
        // itself is then the result.
        if (address && (address->scheme == "https" || address->scheme == mAddress.scheme)) movedTo = address;
    }

    // Turns one asynchronous step into a blocking one: the context runs until the step's handler
    // has stored its outcome. A failure, the deadline or the end of the program leaves as an
    // exception, which Ask's thread puts into the promise.
    template <class Start>
    void Await(Start start) {
        std::optional<error_code> result;
        start([&](error_code outcome, auto&&...) { result = outcome; });
        // A context that ran out of work in the step before stays stopped, and would run nothing
        // without this.
        mContext.restart();
        while (!result) {
            if (ending || Clock::now() >= mEnd) throw std::runtime_error("no answer in time");
            // Short turns, so that the deadline and `ending` are noticed even while the network is
            // silent.
            mContext.run_one_for(std::chrono::milliseconds(50));
        }
        if (*result) throw boost::system::system_error(*result);
    }

    // Comes first, since the resolver and the wire are built on it and must be destroyed before
    // it.
    asio::io_context mContext;
    asio::ip::tcp::resolver mResolver{mContext};
    Wire mWire{mContext};
    Address mAddress;
    std::optional<std::string> mPosted;
    Clock::time_point mEnd;
    Clock::duration mPatience;  // after each piece of the answer
    std::atomic<float>& mArrived;
};

Http::Answer Fetch(Address address, const std::optional<std::string>& posted, double seconds, bool isLarge,
                   std::atomic<float>& arrived) {
    constexpr int kMostMoves = 5;
    const auto patience = std::chrono::duration_cast<Clock::duration>(std::chrono::duration<double>(seconds));
    // Taken once for all moves, so a chain of them gets no extra time for each.
    const auto end = Clock::now() + patience;
    for (int moves = 0;; ++moves) {
        Exchange exchange(address, posted, end, isLarge ? patience : Clock::duration(), arrived);
        auto answer = exchange.Run();
        // Five moves make at most six exchanges; the sixth answer is returned even if it points
        // elsewhere again.
        if (!exchange.movedTo || moves == kMostMoves) return answer;
        address = *exchange.movedTo;
    }
}

struct Asked {
    Pending<Http::Answer> pending;
    // Taking the result makes this future invalid, which marks the request as delivered.
    std::future<Http::Answer> answer;
    std::future<void> thread;  // may take longer: a name is looked up to the end
    std::shared_ptr<std::atomic<float>> arrived;
};

struct AskedOnes {
    std::list<Asked> list;
    // Runs before the list is destroyed, whose futures from std::async wait for their threads.
    // With `ending` set these stop waiting for an answer within about 50 milliseconds, instead of
    // at their deadline.
    ~AskedOnes() { ending = true; }
} asked;

bool Ready(const auto& future) { return future.wait_for(std::chrono::seconds(0)) == std::future_status::ready; }

void Deliver() {
    for (Asked& each : asked.list) {
        each.pending.SetProgress(*each.arrived);
        if (!each.answer.valid() || !Ready(each.answer)) continue;
        try {
            each.pending.Succeed(each.answer.get());
        } catch (const std::exception& failure) {
            each.pending.Fail(failure.what());
        }
    }
    // An entry stays until its thread is over, since destroying the future of a running one would
    // block the frame.
    asked.list.remove_if([](auto& each) { return !each.answer.valid() && Ready(each.thread); });
}
[[maybe_unused]] const bool hooked = (Frame::OnIncoming() += Callback<>(Process(), Deliver), true);

Pending<Http::Answer> Ask(const std::string& address, std::optional<std::string> posted, double seconds,
                          bool isLarge = false) {
    Pending<Http::Answer> pending;
    if (Http::ask) {
        // The answer is settled before the caller gets the Pending; no thread or list entry is
        // made.
        pending.Succeed(Http::ask(posted ? "POST" : "GET", address, posted.value_or("")));
        return pending;
    }
    try {
        std::promise<Http::Answer> promise;
        std::future<Http::Answer> answer = promise.get_future();
        const auto arrived = std::make_shared<std::atomic<float>>(0.0f);
        // The address is read here in the caller's thread, while the lambda is made, so a bad one
        // fails the Pending at once and no thread starts.
        auto thread =
            std::async(std::launch::async, [=, target = Read(address), promise = std::move(promise)]() mutable {
                try {
                    promise.set_value(Fetch(target, posted, seconds, isLarge, *arrived));
                } catch (...) {
                    promise.set_exception(std::current_exception());
                }
                OPENSSL_thread_stop();  // by itself it may come after the end of the program
            });
        asked.list.push_back({pending, std::move(answer), std::move(thread), arrived});
    } catch (const std::exception& failure) {
        pending.Fail(failure.what());
    }
    return pending;
}

}  // namespace

Pending<Http::Answer> Http::Get(const std::string& address, double seconds) { return Ask(address, {}, seconds); }

Pending<Http::Answer> Http::Download(const std::string& address, double seconds) {
    return Ask(address, {}, seconds, true);
}

Pending<Http::Answer> Http::Post(const std::string& address, const std::string& body, double seconds) {
    return Ask(address, body, seconds);
}

}  // namespace engine
