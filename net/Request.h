#pragma once
// What the files of the server API share: how a request goes out and how a reply comes in.
#include "core/CoroutineRunner.h"
#include "data/ControllerManager.h"
#include "net/Awaited.h"
#include "net/NetManager.h"
#include "net/NetProxy.h"
#include "ui/screens/MaskManager.h"
#include "ui/screens/UIManager.h"

namespace VX {

template <class Message>
void Send(const Message& message) {
    NetManager::Instance()->SendMSg(message);
}

// What a request and its reply have in common: their name without its direction.
template <class Message>
std::string_view TopicOf() {
    constexpr size_t kDirection = 4;  // "CTS_"
    return std::string_view(Message::descriptor()->name()).substr(kDirection);
}

// With the waiting mask, which the reply closes.
template <class Message>
void SendAndWait(const Message& message, float seconds = 10, EventId<> timeOut = {}) {
    MaskManager::ShowNetWaiting(seconds, timeOut, TopicOf<Message>());
    Send(message);
}

template <class Message>
void CloseWait(const Record<Message>&) {
    MaskManager::CloseNetWaiting(TopicOf<Message>());
}

// With the mask in one scene only.
template <class Message>
void Send(const Message& message, int maskedScene) {
    message.sceneid() == maskedScene ? SendAndWait(message) : Send(message);
}

template <class Message>
void Register(void (*handler)(const Record<Message>&)) {
    NetManager::Instance()->Register(handler);
}

// Whoever is refused gets fresh data: the client greys out what can't be done, so it showed something else than what
// the server has. Not after a failure of the server, nor where the refusal leads to what is missing.
void SyncAfter(int errorCode);

// An error is shown. True when there is none, and the reply may be applied.
template <class Message>
bool IsFine(const Record<Message>& reply) {
    NetProxy::ResolveErrorCode(reply->errorcode());
    return reply->errorcode() == pb::SUCCESS;
}

// The same without a word.
template <class Message>
bool IsFineQuietly(const Record<Message>& reply) {
    SyncAfter(reply->errorcode());
    return reply->errorcode() == pb::SUCCESS;
}

// An error is shown, for the reply of a request that showed the waiting mask.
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
