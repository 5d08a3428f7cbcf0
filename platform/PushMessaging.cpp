/*
 * Plays the push service from the setting that holds the token. Requests return a Pending at once,
 * which an answer queued with Later completes. Subscribe also raises OnToken, queued ahead of its
 * own result.
 */
#include "platform/PushMessaging.h"

#include "engine/program/Settings.h"
#include "platform/Later.h"

namespace platform {
namespace {

std::string Token() { return engine::Settings::Get<std::string>("pushToken"); }

template <class T>
engine::Pending<T> Answer(T answer) {
    // The closure holds a copy of pending, and mutable lets it call Succeed on that copy after
    // this function has returned.
    engine::Pending<T> pending;
    Later([=]() mutable { pending.Succeed(answer); });
    return pending;
}

}  // namespace

engine::Pending<int> PushMessaging::CheckDependencies() {
    constexpr int kMissing = 1;
    return Answer(Token().empty() ? kMissing : kAvailable);
}

engine::Pending<bool> PushMessaging::Subscribe(const std::string&) {
    Later([] { OnToken()(Token()); });
    return Answer(true);
}

engine::Pending<bool> PushMessaging::RequestPermission() { return Answer(true); }

engine::Signal<const std::string&>& PushMessaging::OnToken() {
    // Made on first use, so listeners can register during start-up in whatever order files are
    // initialized.
    static engine::Signal<const std::string&> event;
    return event;
}

engine::Signal<const PushMessaging::Message&>& PushMessaging::OnMessage() {
    static engine::Signal<const Message&> event;
    return event;
}

}  // namespace platform
