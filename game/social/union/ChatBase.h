#pragma once
#include <array>

#include "data/GuildMessages.h"
#include "engine/scene/Bound.h"
#include "protocol/Protocol.h"
#include "protocol/Record.h"

namespace VX {

// What a message in the union's feed says, by its kind.
class IChatMsgTypeItem : public engine::Component {
public:
    using Component::Component;
    virtual void SetDate(const Record<pb::GuildMessage>& msg) = 0;
};

// A message in the union's feed, below its sender.
class ChatBase : public engine::Component {
public:
    using MsgType = GuildMessageType;

    using Component::Component;
    void OnUpdateData(const Record<pb::GuildMessage>& msg);

protected:
    virtual void ShowSender(const Record<pb::PlayerSimpleInfo>& info) = 0;

private:
    using Content = engine::Part<IChatMsgTypeItem>;
    const std::array<Content, 3> mContents{
        {{*this, "NewsMsgitem"}, {*this, "SpinMsgitem"}, {*this, "CardMsgitem"}}};  // by kind
};

}  // namespace VX
