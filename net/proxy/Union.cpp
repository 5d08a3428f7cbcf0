// Unions of players: their lists, the player's own, and its feed of messages and requests for help.
#include "core/EventManager.h"
#include "data/CfgData.h"
#include "data/GuildMessages.h"
#include "data/WithId.h"
#include "data/events/MainEvents.h"
#include "data/events/PlayerEvents.h"
#include "data/events/UnionEvents.h"
#include "data/popups/UnionPopups.h"
#include "engine/program/Log.h"
#include "net/Request.h"
#include "ui/boxes/ToastManager.h"
#include "ui/screens/UIManager.h"

namespace VX {
namespace {

constexpr int kRequestOver = 2;  // the state of an ask

void RefreshUnion() { EventManager::Broadcast(EventIds::UpDateUnion); }

// A missing union is stored as id 0. The message feed is cleared on every call, even when the same
// union is stored again, as after an edit.
void StoreUnion(const Record<pb::Guild>& guild) {  // null: the player has none
    Global::playerData->AddJoinUnion(guild);
    Global::playerData->UptateUnion(guild ? guild->id() : 0);
    EventManager::Broadcast(EventIds::UnionMsgClear);
}

// The OpenList given to EndsWait matches the one ReqRecommendUnion passes to Send. A list that
// isn't empty, with a scene other than 0, opens the popup and skips the refresh; an empty list or
// scene 0 only refreshes what is on screen.
void RecRecommendUnion(const Record<pb::STC_GUILD_RECOMMEND_LIST_MSG>& reply) {
    if (!EndsWait(reply, UnionScene::OpenList)) return;
    const auto guilds = LIST(reply, guilds);
    Global::playerData->AddRecommendUnion(guilds);
    if (!guilds.Empty() && reply->sceneid()) return Open(PopupConst::UnionOtherPopup, guilds);
    RefreshUnion();
}

// Handles the player's own union, asked for by ReqJoinUnion, which starts no wait; hence IsFine
// rather than EndsWait. A quiet request only updates the stored union, without events or popups.
void RecJoinUnion(const Record<pb::STC_GUILD_SELF_MSG>& reply) {
    if (!IsFine(reply)) return;
    const auto guild = RECORD(reply, guild);
    if (reply->sceneid() == UnionScene::Quietly) return Global::playerData->UpdateUnionInfo(guild);
    // Read before StoreUnion, which changes the membership. A union for a player who had none is
    // stored and closes the create and apply popups; a member's union is just stored anew; no
    // union for a member clears it; no union for a non-member only refreshes.
    const bool isMember = Global::playerData->HasJoinUnion();
    if (guild || isMember) StoreUnion(guild);
    RefreshUnion();
    if (!guild || isMember) return;
    UIManager::ClosePopup(PopupConst::CreateUnionPopup);
    UIManager::ClosePopup(PopupConst::ApplicationUnionPopup);
}

void RecSearchForUnion(const Record<pb::STC_GUILD_SEARCH_MSG>& reply) {
    if (!EndsWait(reply)) return;
    // An empty result leaves the previous search list in the player's data; it is only logged, and
    // the refresh follows in both cases.
    if (reply->guilds_size())
        Global::playerData->AddSearchForUnion(LIST(reply, guilds));
    else
        engine::Log::Info("SearchFor Union  is 0");
    RefreshUnion();
}

void RecCreateUnion(const Record<pb::STC_GUILD_CREATE_MSG>& reply) {
    if (!EndsWait(reply)) return;
    if (reply->has_guild()) StoreUnion(RECORD(reply, guild));
    // The balance is taken over even if the reply brings no union.
    Global::playerData->UpdateDiamond(reply->currentdiamond());
    EventManager::Broadcast(EventIds::Event_TopResBar_Update_Diamond);
    RefreshUnion();
    UIManager::ClosePopup(PopupConst::CreateUnionPopup);
}

void RecEditUnion(const Record<pb::STC_GUILD_EDIT_MSG>& reply) {
    // Without a union in the reply nothing is stored and the edit popup stays open.
    if (!EndsWait(reply) || !reply->has_guild()) return;
    StoreUnion(RECORD(reply, guild));
    RefreshUnion();
    UIManager::ClosePopup(PopupConst::CreateUnionPopup);
}

void RecApplicationJoinUnion(const Record<pb::STC_GUILD_JOIN_MSG>& reply) {
    // A reply without a guild ends here too, since protobuf then reads its count as 0. The popup
    // stays open in that case.
    if (!EndsWait(reply) || reply->guild().count() <= 0) return;
    StoreUnion(RECORD(reply, guild));
    RefreshUnion();
    UIManager::ClosePopup(PopupConst::ApplicationUnionPopup);
}

// This is the answer to the member who asked for the removal, and it brings the union as it now
// stands. The one removed is told through StcGuildKickNotify.
void StcGuildKick(const Record<pb::STC_GUILD_KICK_MSG>& reply) {
    if (!EndsWait(reply) || !reply->has_guild()) return;
    StoreUnion(RECORD(reply, guild));
    RefreshUnion();
}

// Shared by leaving and being removed. The popups about members and card requests go first, as
// they concern a union that the player is about to lose.
void LeaveUnion() {
    UIManager::ClosePopup(PopupConst::UnionPlayerInfoPopup);
    UIManager::ClosePopup(PopupConst::UnionReqCardPopup);
    UIManager::ClosePopup(PopupConst::UnionReqCardGroupPopup);
    StoreUnion(nullptr);
    RefreshUnion();
}
void StcGuildExit(const Record<pb::STC_GUILD_EXIT_MSG>& reply) {
    if (EndsWait(reply)) LeaveUnion();
}
void StcGuildKickNotify(const Record<pb::STC_GUILD_KICK_NOTIFY_MSG>& push) {
    if (!EndsWait(push)) return;
    // Must come before LeaveUnion, which clears the membership tested here. A player who has no
    // union gets no toast.
    if (Global::playerData->HasJoinUnion()) ToastManager::ShowToastWithTextKey("union_removed_text");
    LeaveUnion();
}

void StcGuildMemberJoinExitNotity(const Record<pb::STC_GUILD_MEMBER_JOIN_EXIT_NOTITY_MSG>& push) {
    if (!EndsWait(push)) return;
    PlayerData& player = *Global::playerData;
    player.GuildMemberJoinExitNotity(push);
    // The push can find the player without a stored union; then there is no record to take the
    // stars and nothing to redraw.
    if (!player.JoinUnion) return;
    player.JoinUnion->set_star(push->guildstar());
    RefreshUnion();
}

void StcGuildEditNotify(const Record<pb::STC_GUILD_EDIT_NOTIFY_MSG>& push) {
    if (!IsFine(push)) return;
    Global::playerData->EditorUnionNotify(push);
    RefreshUnion();
}

// Asks the server for the player's own union, which RecJoinUnion stores. It changes nothing on the
// server, so it can be repeated whenever the local copy may be out of date.
void LookAgain() { NetProxy::ReqJoinUnion(UnionScene::FillPage); }

void StcSetMaster(const Record<pb::STC_GUILD_SET_MASTER_MSG>& reply) {
    // The new master isn't read from this reply; the union is asked for again instead.
    if (EndsWait(reply)) LookAgain();
}

struct Listener : engine::Object {
    void OnRefreshed(const PlayerBefore& before) {
        // Compares the id with the one noted before the sync. From 0 to 12, or from 12 to 0, the
        // union is asked for again; with the same id no request is made.
        if (Global::playerData->UnionId != before.guild) LookAgain();
    }
};

void Update(const Record<pb::GuildMessage>& message) {
    if (message) EventManager::Broadcast(EventIds::UnionMsgUpdate, message);
}
// Unlike Update, this reads the message without a check, so callers must make sure there is one.
void Finish(const Record<pb::GuildMessage>& message) {
    EventManager::Broadcast(EventIds::UnionMsgRemove, message->msgid());
}

// The message enters the player's data before the event, so that a listener can already find it
// there.
void Store(const Record<pb::GuildMessage>& message) {
    Global::playerData->AddUnionMessage(message);
    Update(message);
}

void RecUnionMessage(const Record<pb::STC_GUILD_SEND_MESSAGE_MSG>& reply) {
    if (EndsWait(reply)) Store(RECORD(reply, guildmessage));
}

void RecAskForSpinOfUnion(const Record<pb::STC_GUILD_ASK_SPIN_MSG>& reply) {
    if (!EndsWait(reply)) return;
    // The time is stored before the message, so that it is already in place when UnionMsgUpdate
    // goes out.
    Global::playerData->AddUnionAskforSpinTime(reply->askguildspincdtime());
    Store(RECORD(reply, guildmessage));
}

void RecAskForOfCardUnion(const Record<pb::STC_GUILD_ASK_CARD_MSG>& reply) {
    if (!EndsWait(reply)) return;
    Global::playerData->AddUnionAskforCardTime(reply->askguildcardcdtime());
    Store(RECORD(reply, guildmessage));
}

void RecDonateSpinUnion(const Record<pb::STC_GUILD_DONATE_SPIN_MSG>& reply) {
    if (!IsFine(reply) || !reply->has_guildmessage()) return;
    const auto message = RECORD(reply, guildmessage);
    // A request still short of its goal stays in the feed: 3 of 5 is stored again with its new
    // value, 5 of 5 is removed. The update event follows either way, after the removal.
    if (message->askvalue() < message->askmaxvalue())
        Global::playerData->AddUnionMessage(message);
    else
        Finish(message);
    Update(message);
}

// The count given is the new total, not a difference: with 4 owned and 3 in the reply, 3 remain.
// Every group is searched, so a card found in several is set in each; a card the player doesn't
// have is ignored.
void StoreCount(const pb::Card& given) {
    for (const auto& group : LIST(Global::playerData->Bag, cardpackages))
        if (const auto own = LIST(group, cards).Find(WithId(given.id()))) own->set_count(given.count());
}

void RecDonateCardUnion(const Record<pb::STC_GUILD_DONATE_CARD_MSG>& reply) {
    if (!EndsWait(reply)) return;
    // The card count is stored before the message is looked at, so it is right even when the reply
    // brings no message.
    if (reply->has_card()) StoreCount(reply->card());
    if (!reply->has_guildmessage()) return;
    // One card fulfils the request, so it is finished at once, whereas a request for spins may
    // take several gifts.
    Finish(RECORD(reply, guildmessage));
    Update(RECORD(reply, guildmessage));
}

void RecUnionMessageNotify(const Record<pb::STC_GUILD_MESSAGE_NOTIFY_MSG>& push) {
    if (!IsFine(push) || !push->has_guildmessage()) return;
    const auto message = RECORD(push, guildmessage);
    // Messages that can't be shown stop here, before they are stored or light the red dot.
    if (!CanShow(*message)) return;
    // The state only matters for requests: news is stored even if its askstate happens to equal
    // kRequestOver. A finished request is removed, yet still lights the red dot and sends the
    // update.
    const bool isRequest = message->type() != GuildMessageType::News;
    if (isRequest && message->askstate() == kRequestOver)
        Finish(message);
    else
        Global::playerData->AddUnionMessage(message);
    Global::playerData->AddUnionRedDot();
    EventManager::Broadcast(EventIds::UnionRedDotUpdaste);
    Update(message);
}

void StcGuildReceiveSpinNotify(const Record<pb::STC_GUILD_RECEIVE_SPIN_NOTIFY_MSG>& push) {
    // A push is dropped when it has neither a name nor spins. With 30 spins and no name the spins
    // are updated without a toast, as the text needs the giver's name.
    if (!EndsWait(push) || (push->playername().empty() && push->currentspin() < 1)) return;
    Global::playerData->UpdateSpins(push->currentspin());
    EventManager::Broadcast(EventIds::ForceUpdateInfo);
    if (!push->playername().empty()) ToastManager::ShowToast(CfgData::GetText("gonghui_songcishu", push->playername()));
}

void StcGuildReceiveCardNotify(const Record<pb::STC_GUILD_RECEIVE_CARD_NOTIFY_MSG>& push) {
    if (!EndsWait(push) || push->playername().empty()) return;
    ToastManager::ShowToast(CfgData::GetText("gonghui_songkapai", push->playername()));
}

// The create and edit messages are separate generated types with the same setters, so a template
// fills both. The request is taken by value, which lets callers pass a temporary.
template <class Request>
void SendSettings(Request request, const std::string& name, const std::string& notice, const std::string& icon,
                  int limitLevel) {
    request.set_guildname(name);
    request.set_notice(notice);
    request.set_icon(icon);
    request.set_limitlevel(limitLevel);
    Spend(request);
}

template <class Request>
void SendAboutMember(Request request, int64_t targetPlayerId) {
    // The popup closes when the request is made, not when the reply comes, so it is gone even if
    // the server refuses.
    UIManager::ClosePopup(PopupConst::UnionPlayerInfoPopup);
    request.set_targetplayerid(targetPlayerId);
    SendAndWait(request);
}

}  // namespace

void NetProxy::RegisterUnionNewEvent() {
    Register(StcGuildKick);
    Register(StcSetMaster);
    Register(StcGuildExit);
    Register(StcGuildReceiveSpinNotify);
    Register(StcGuildReceiveCardNotify);
    Register(StcGuildKickNotify);
}

void NetProxy::RegisterUnionEvent() {
    // Static, since the event manager goes on calling it after registration ends.
    static Listener listener;
    EventManager::Listen(EventIds::PlayerRefreshed, engine::Call<&Listener::OnRefreshed>(listener));
    Register(RecRecommendUnion);
    Register(RecJoinUnion);
    Register(RecCreateUnion);
    Register(RecEditUnion);
    Register(RecSearchForUnion);
    Register(RecApplicationJoinUnion);
    Register(RecUnionMessage);
    Register(RecAskForSpinOfUnion);
    Register(RecDonateSpinUnion);
    Register(RecAskForOfCardUnion);
    Register(RecDonateCardUnion);
    Register(RecUnionMessageNotify);
    Register(StcGuildMemberJoinExitNotity);
    Register(StcGuildEditNotify);
}

void NetProxy::ReqRecommendUnion(int sceneId) {
    // While sending isn't possible the request is silently dropped, and no wait begins.
    if (!NetManager::Instance()->isMayNetSend()) return;
    pb::CTS_GUILD_RECOMMEND_LIST_MSG request;
    request.set_sceneid(sceneId);
    Send(request, UnionScene::OpenList);
}

// The scene id decides how RecJoinUnion treats the answer: Quietly updates the data alone, other
// values also refresh the screen.
void NetProxy::ReqJoinUnion(int sceneId) {
    pb::CTS_GUILD_SELF_MSG request;
    request.set_sceneid(sceneId);
    Send(request);
}

void NetProxy::ReqCreateUnion(const std::string& name, const std::string& notice, const std::string& icon,
                              int limitLevel) {
    SendSettings(pb::CTS_GUILD_CREATE_MSG(), name, notice, icon, limitLevel);
}

void NetProxy::ReqEditUnion(const std::string& name, const std::string& notice, const std::string& icon,
                            int limitLevel) {
    SendSettings(pb::CTS_GUILD_EDIT_MSG(), name, notice, icon, limitLevel);
}

void NetProxy::ReqSearchForUnion(const std::string& name) {
    pb::CTS_GUILD_SEARCH_MSG request;
    request.set_searchkey(name);
    SendAndWait(request);
}

void NetProxy::ReqApplicationJoinUnion(int unionId) {
    pb::CTS_GUILD_JOIN_MSG request;
    request.set_guildid(unionId);
    SendAndWait(request);
}

void NetProxy::ReqUnionMessage(const std::string& msg) {
    pb::CTS_GUILD_SEND_MESSAGE_MSG request;
    request.set_content(msg);
    // LookAgain only reads the union, so running it when the message did arrive can't post it
    // twice.
    SendAndWait(request).InDoubt(LookAgain);
}

void NetProxy::ReqAskForSpinOfUnion() { SendAndWait(pb::CTS_GUILD_ASK_SPIN_MSG()); }

void NetProxy::ReqDonateSpinUnion(int64_t msgId) {
    pb::CTS_GUILD_DONATE_SPIN_MSG request;
    request.set_messageid(msgId);
    // No wait is started, which is why RecDonateSpinUnion checks with IsFine.
    Send(request).InDoubt(LookAgain);
}

void NetProxy::ReqAskForOfCardUnion(int cardId) {
    pb::CTS_GUILD_ASK_CARD_MSG request;
    request.set_cardid(cardId);
    SendAndWait(request);
}

void NetProxy::ReqDonateCardUnion(int cardId, int64_t msgId) {
    pb::CTS_GUILD_DONATE_CARD_MSG request;
    request.set_cardid(cardId);
    request.set_messageid(msgId);
    // In doubt the union is read again rather than the card given once more, which could cost the
    // player two.
    Spend(request).InDoubt(LookAgain);
}

void NetProxy::unionKick(int64_t targetPlayerId) { SendAboutMember(pb::CTS_GUILD_KICK_MSG(), targetPlayerId); }
void NetProxy::unionSetMaster(int64_t targetPlayerId) {
    SendAboutMember(pb::CTS_GUILD_SET_MASTER_MSG(), targetPlayerId);
}

void NetProxy::unionExit() { SendAndWait(pb::CTS_GUILD_EXIT_MSG()); }

}  // namespace VX
