// Who invited the player, and whom the player invited.
#include "engine/program/Log.h"
#include "net/Request.h"
#include "protocol/MessageText.h"

namespace VX {
namespace {

// The reply is merely logged. What the player data knows of the share comes through the push
// handled by RecShaderInfo.
void RecShader(const Record<pb::STC_ADJUST_SHARE_MSG>& reply) {
    if (IsFine(reply)) engine::Log::Info("AdjustShare:{}", MessageText(reply->adjustshare()));
}

void RecShaderInfo(const Record<pb::STC_ADJUST_SHARE_NOTIFY_MSG>& push) {
    if (IsFine(push) && push->has_adjustshare()) Global::playerData->UpdateShader(RECORD(push, adjustshare));
}

}  // namespace

void NetProxy::RegisterShaderEvent() {
    Register(RecShader);
    Register(RecShaderInfo);
}

// The id travels as the player the share came from, not as the one who sends this request.
void NetProxy::ReqShader(int64_t shaderId) {
    pb::CTS_ADJUST_SHARE_MSG request;
    request.set_shardfromplayerid(shaderId);
    Send(request);
}

}  // namespace VX
