#pragma once
// What the files of the server API share: how a request goes out and how a reply comes in.
#include "core/CoroutineRunner.h"
#include "data/ControllerManager.h"
#include "data/Global.h"
#include "net/NetManager.h"
#include "net/NetProxy.h"
#include "ui/MaskManager.h"

namespace VX {

template <class Message>
void Send(const Message& message) {
    NetManager::Instance()->SendMSg(message);
}

template <class Message>
void Register(void (*handler)(const Record<Message>&)) {
    NetManager::Instance()->Register(handler);
}

// An error is shown. True when there is none, and the reply may be applied.
template <class Message>
bool IsFine(const Record<Message>& reply) {
    NetProxy::ResolveErrorCode(reply->errorcode());
    return reply->errorcode() == pb::SUCCESS;
}

// The same for the reply of a request that showed the waiting mask.
template <class Message>
bool EndsWait(const Record<Message>& reply) {
    MaskManager::CloseNetWaiting();
    return IsFine(reply);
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

// A request whose reply somebody waits for, and which has no time-out of its own: after 12 s of game time
// without a reply it is given up. It ends with the player's model.
class Pending {
public:
    void Await(std::function<void()> onGivenUp) {
        mWaits = true;
        engine::Callback<> giveUp(*Global::playerData, [this, turn = ++mTurn, onGivenUp] {
            if (turn == mTurn && std::exchange(mWaits, false)) onGivenUp();
        });
        CoroutineRunner::DelayCall(12, giveUp);
    }
    bool Arrived() { return std::exchange(mWaits, false); }  // false: nobody waits for it any more

private:
    long mTurn = 0;
    bool mWaits = false;
};

}  // namespace VX
