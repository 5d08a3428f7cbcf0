#pragma once
// What the files of the server API share: how a request goes out and how a reply comes in.
#include "core/CoroutineRunner.h"
#include "data/ControllerManager.h"
#include "data/Global.h"
#include "net/NetManager.h"
#include "net/NetProxy.h"
#include "ui/screens/MaskManager.h"
#include "ui/screens/ScreenIsFree.h"
#include "ui/screens/UIManager.h"

namespace VX {

inline Requests& Asked() { return NetManager::Instance()->requests; }
template <class Message>
std::string FrameOf(const Message& message) {
    return NetManager::Serialize(NetManager::IdOf<Message>(), message);
}

// Whether a refusal means that the client shows something else than what the server has: it greys out what can't be
// done. Not so after a failure of the server, nor where who has too little is led to what is missing.
bool IsOutdated(int errorCode);

// A request on its way. Whoever wants to know how it ends says so here, one for each: they are told when its reply has
// been applied, or after a while without one.
class Sent {
public:
    using Act = std::function<void()>;

    Sent() = default;  // nothing, which has no end
    explicit Sent(int number) : mNumber(number) {}

    void Then(Requests::Asker asker) const { Asked().Await(mNumber, std::move(asker)); }
    void OnNoAnswer(Act act) const {
        If([](Outcome outcome) { return outcome == Outcome::NoAnswer; }, std::move(act));
    }
    void OnFailure(Act act) const {
        If([](Outcome outcome) { return outcome != Outcome::Fine; }, std::move(act));
    }
    // For what a sync doesn't bring.
    void InDoubt(Act lookUp) const {
        If([](Outcome outcome) { return outcome == Outcome::NoAnswer || IsOutdated(Asked().Error()); },
           std::move(lookUp));
    }

private:
    void If(bool (*applies)(Outcome), Act act) const {
        Then({*Global::playerData, [=](Outcome outcome) {
                  if (applies(outcome)) act();
              }});
    }

    int mNumber = 0;  // in Requests
};

template <class Message>
Sent Send(const Message& message) {
    return Sent(NetManager::Instance()->SendMSg(message));
}

// What a request and its reply have in common: their name without its direction.
template <class Message>
std::string_view TopicOf() {
    constexpr size_t kDirection = 4;  // "CTS_"
    return std::string_view(Message::descriptor()->name()).substr(kDirection);
}

// With the waiting mask, which the reply closes.
template <class Message>
Sent SendAndWait(const Message& message, float seconds = 10, EventId<> timeOut = {}) {
    MaskManager::ShowNetWaiting(seconds, timeOut, TopicOf<Message>());
    return Send(message);
}

template <class Message>
void CloseWait(const Record<Message>&) {
    MaskManager::CloseNetWaiting(TopicOf<Message>());
}

// With the mask in one scene only.
template <class Message>
Sent Send(const Message& message, int maskedScene) {
    return message.sceneid() == maskedScene ? SendAndWait(message) : Send(message);
}

// Whether whoever wanted to know of the reply that is dealt with still waits for it: it may have come too late.
inline bool IsAwaited() { return Asked().IsAwaited(); }

// Whether there is one of this kind, besides, that will have a reply of its own.
template <class Message>
bool IsUnderWay() {
    return Asked().IsUnderWay(NetManager::IdOf<Message>());
}

// For whatever costs something: the same isn't paid again while nobody knows what became of it. Whoever presses once
// more waits for a sync, which shows that.
template <class Message, class... How>
Sent Spend(const Message& message, How... how) {
    if (!Asked().Contains(FrameOf(message))) return SendAndWait(message, how...);
    SendAndWait(pb::CTS_SYNC_PLAYER_INFOMATION_MSG());
    return {};
}

template <class Message>
void Register(void (*handler)(const Record<Message>&)) {
    NetManager::Instance()->Register(handler);
}

inline bool Succeeds(int errorCode) {
    Asked().SetError(errorCode);
    return errorCode == pb::SUCCESS;
}

// True when there is no error, and the reply may be applied. Else it is shown, and whoever was refused gets fresh data.
template <class Message>
bool IsFine(const Record<Message>& reply) {
    NetProxy::ResolveErrorCode(reply->errorcode());
    return Succeeds(reply->errorcode());
}

// The same without a word.
template <class Message>
bool IsFineQuietly(const Record<Message>& reply) {
    if (IsOutdated(reply->errorcode())) NetProxy::ReqGetSyncData();
    return Succeeds(reply->errorcode());
}

// The same for the reply of a request that showed the waiting mask.
template <class Message>
bool EndsWait(const Record<Message>& reply) {
    CloseWait(reply);
    return IsFine(reply);
}

// The same for a query that shows the mask in one of its scenes only. A refusal may not tell its scene.
template <class Message>
bool EndsWait(const Record<Message>& reply, int maskedScene) {
    if (reply->sceneid() == maskedScene || reply->errorcode()) CloseWait(reply);
    return IsFine(reply);
}

// A screen that a reply opens. Asked for twice, it opens once, with what came last.
inline void Open(ScreenName<> screen) {
    if (!UIManager::ContainsOpenPopup(screen)) UIManager::ShowPopup(screen);
}
template <class T>
void Open(ScreenName<T> screen, const std::type_identity_t<T>& shown) {
    UIManager::ClosePopup(screen);
    UIManager::ShowPopup(screen, shown);
}

// What a reply brings that comes after its screen was given up: it waits for its turn.
template <class T>
engine::Routine ShowOnceFree(const PlayerData&, ScreenName<T> screen, T shown) {
    co_await NothingElseComes();
    UIManager::ShowPopup(screen, shown);
}
template <class T>
void ShowLate(ScreenName<T> screen, const std::type_identity_t<T>& shown) {
    if (Asked().IsLate()) CoroutineRunner::instance().StartRoutine(ShowOnceFree(*Global::playerData, screen, shown));
}

// One reward to show, where the popup takes a list.
inline List<pb::Item> OneItem(const pb::Item& item) {
    List<pb::Item> items;
    items.Add(item);
    return items;
}
inline List<pb::Item> OneItem(int id, int64_t count) {
    pb::Item item;
    item.set_id(id);
    item.set_count(count);
    return OneItem(item);
}

}  // namespace VX
