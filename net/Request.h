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

// The player as a sync brings them. Open screens show what has changed.
void TakeOver(const Record<pb::Player>& player);
void ShowNextChapter();
void UseTicketTaken();  // for an ad, when the reply was lost
void RefreshQuests();
void RefreshShop();

// Whether a refusal means that the client shows something else than what the server has: it greys out what can't be
// done. Not so after a failure of the server, nor where the refusal leads to what is missing.
bool IsOutdated(int errorCode);

// An error is shown, and whoever was refused gets fresh data: a sync, and by "refresh" what that doesn't bring. True
// when there is no error, and the reply may be applied.
template <class Message>
bool IsFine(const Record<Message>& reply, void (*refresh)() = nullptr) {
    NetProxy::ResolveErrorCode(reply->errorcode());
    if (refresh && IsOutdated(reply->errorcode())) refresh();
    return reply->errorcode() == pb::SUCCESS;
}

// The same without a word.
template <class Message>
bool IsFineQuietly(const Record<Message>& reply, void (*refresh)() = nullptr) {
    if (!IsOutdated(reply->errorcode())) return reply->errorcode() == pb::SUCCESS;
    NetProxy::ReqGetSyncData();
    if (refresh) refresh();
    return false;
}

// The same as IsFine for the reply of a request that showed the waiting mask.
template <class Message>
bool EndsWait(const Record<Message>& reply, void (*refresh)() = nullptr) {
    CloseWait(reply);
    return IsFine(reply, refresh);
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
