/*
 * Keeps the player's mailbox in step with the server, announces new mail and shows what a claim
 * brings. Replies and pushes change the shared list in the player data and then broadcast a
 * refresh. A claim splits its items: ordinary ones go into one reward popup, and cards wait in
 * MailCardsReward to be shown singly after it closes. Claims whose outcome is in doubt lead to a
 * new query of the mailbox instead.
 */
#include <algorithm>
#include <set>

#include "core/EventManager.h"
#include "data/CfgData.h"
#include "data/LanguageData.h"
#include "data/events/MessageEvents.h"
#include "data/popups/CardPopups.h"
#include "data/popups/CommonPopups.h"
#include "data/popups/MessagePopups.h"
#include "data/tables/CardTables.h"
#include "data/tables/PresentationTables.h"
#include "net/Request.h"
#include "ui/boxes/ToastManager.h"
#include "ui/screens/UIManager.h"

namespace VX {
namespace {

// Compared with the type in the item's table row, not with the item's id.
constexpr int kCardItem = 5;

// The id is captured by value, so the returned test doesn't depend on the caller's string.
auto WithId(const std::string& id) {
    return [id](const pb::Mail& mail) { return mail.mailid() == id; };
}

void Refresh() { EventManager::Broadcast(EventIds::RefreshMail); }

// What a mail brings is told at once. Newcomers are led by their guide.
void Announce(const Record<pb::Mail>& mail) {
    if (mail && Global::playerData->Level > 1)
        ToastManager::ShowToast(CfgData::GetText("mail_new_text", mail->title()));
}

// Once for each mail, whatever becomes of the connection.
bool IsNews(const pb::Mail& mail) {
    // Lives as long as the program, so a reconnect doesn't announce old mail again. The emplace
    // stands first in the condition on purpose: a mail that is already read or brings nothing is
    // recorded too and can't become news later.
    static std::set<std::pair<int64_t, std::string>> known;  // by the player who has it
    return known.emplace(Global::playerData->PlayerId, mail.mailid()).second && mail.state() == int(MailType::Unread) &&
           mail.items_size();
}

void ResStcMailbox(const Record<pb::STC_MAILBOX_MSG>& reply) {
    if (!EndsWait(reply)) return;
    reply->mutable_mailbox();  // without one it is empty
    // Replaces the whole list, so mails the server no longer sends disappear.
    Global::playerData->Mails = LIST(RECORD(reply, mailbox), mails);
    Refresh();
    Record<pb::Mail> latest;
    // The smallest createpasstime wins: of 30 and 120 the mail with 30 is taken, and on a tie the
    // later in the list. IsNews is asked first so that each mail is recorded, including those that
    // lose.
    for (const auto& mail : Global::playerData->Mails)
        if (IsNews(*mail) && (!latest || mail->createpasstime() <= latest->createpasstime())) latest = mail;
    // A query for data only announces the latest news. Otherwise the popup opens and no toast is
    // shown, though the mails count as known from then on.
    reply->sceneid() == QueryScene::DataOnly ? Announce(latest) : Open(PopupConst::MailPopup, reply);
}

void LookAgain() { NetProxy::ReqMailBox(QueryScene::DataOnly); }

void ResStcMailRead(const Record<pb::STC_MAIL_READ_MSG>& reply) {
    if (!IsFine(reply)) return;
    // Looks for unread mail only, so a late reply can't turn a received mail back into a read one.
    const auto unread = Global::playerData->Mails.Find([&](const pb::Mail& mail) {
        return mail.mailid() == reply->mailid() && mail.state() == int(MailType::Unread);
    });
    if (unread) unread->set_state(int(MailType::Read));
    Refresh();
}

// The cards of a claim, each when the one before has closed, and then what they complete.
void CheckCard() {
    PlayerData& player = *Global::playerData;
    while (!player.MailCardsReward.empty()) {
        const auto card = player.MailCardsReward.front();
        // Taken out before the popup opens, because its closing calls CheckCard again and would
        // find the same card. With cards 7, 99 and 8, where 99 has no row, 7 is shown, then 99 is
        // skipped and 8 is shown, and the next call goes on to the group rewards.
        player.MailCardsReward.erase(player.MailCardsReward.begin());
        if (const auto* row = CfgData::CfgCards->Get(card->id()))
            return UIManager::ShowPopup(PopupConst::CardShowPopup, {row->groupId(), row->index()}, {player, CheckCard});
    }
    player.CheckCardGroupReward();
}

void ShowReward(const List<pb::Item>& items) {
    PlayerData& player = *Global::playerData;
    player.MailCardsReward.clear();
    List<pb::Item> others;
    for (const auto& item : items) {
        const auto* row = CfgData::CfgItem->Get(item->id());
        // An item without a row is treated as an ordinary one, so it still reaches the reward
        // popup.
        if (row && row->type() == kCardItem)
            player.MailCardsReward.push_back(item);
        else
            others.Add(*item);
    }
    // Asked for even when the claim holds nothing but cards, since closing this popup is what
    // starts CheckCard.
    UIManager::ShowPopup(PopupConst::CommonRewardPopup, others, {player, CheckCard});
}

void ResStcMailAward(const Record<pb::STC_MAIL_AWARD_MSG>& reply) {
    if (!IsFine(reply)) return;
    // The mail may have left the list in the meantime. The reward is shown anyway, as it comes
    // from the reply.
    if (const auto mail = Global::playerData->Mails.Find(WithId(reply->mailid()))) {
        mail->set_state(int(MailType::Received));
        Refresh();
    }
    ShowReward(LIST(reply, items));
}

void ResStcMailAwardAll(const Record<pb::STC_MAIL_AWARD_ALL_MSG>& reply) {
    if (!IsFine(reply)) return;
    for (const auto& mail : Global::playerData->Mails)
        if (std::ranges::count(reply->mailid(), mail->mailid())) mail->set_state(int(MailType::Received));
    // The return below skips ShowReward, which would otherwise drop the cards left from an earlier
    // claim.
    Global::playerData->MailCardsReward.clear();
    if (!reply->items_size()) return;
    Refresh();
    ShowReward(LIST(reply, items));
}

// An id that isn't in the list is ignored, so a repeated deletion does no harm.
void Remove(const std::string& id) {
    auto& mails = Global::playerData->Mails;
    if (const int index = mails.IndexOf(WithId(id)); index >= 0) mails.Remove(index);
}

void ResMailDelete(const Record<pb::STC_MAIL_DELETE_MSG>& reply) {
    if (!IsFine(reply)) return;
    Remove(reply->mailid());
    Refresh();
}

void ResMailDeleteRead(const Record<pb::STC_MAIL_DELETE_READ_MSG>& reply) {
    if (!IsFine(reply)) return;
    std::ranges::for_each(reply->mailid(), Remove);
    Refresh();
}

void ResmailAddNotify(const Record<pb::STC_MAIL_ADD_NOTIFY_MSG>& push) {
    if (!IsFine(push)) return;
    auto& mails = Global::playerData->Mails;
    // Before the first mailbox reply there is no list to add to, but the mail can still be
    // announced. Matching by id replaces a mail that is pushed twice instead of doubling it.
    if (mails && push->has_mail()) mails.ReplaceOrAdd(push->mail(), &pb::Mail::mailid);
    Refresh();
    // A push without a mail yields an empty one, which has no items and so is no news.
    if (IsNews(push->mail())) Announce(RECORD(push, mail));
}

}  // namespace

void NetProxy::RegisterMailEvent() {
    Register(ResStcMailbox);
    Register(ResStcMailRead);
    Register(ResStcMailAward);
    Register(ResStcMailAwardAll);
    Register(ResMailDelete);
    Register(ResMailDeleteRead);
    Register(ResmailAddNotify);
}

void NetProxy::ReqMailBox(int sceneId) {
    pb::CTS_MAILBOX_MSG request;
    request.set_languagetype(LanguageData::Instance().LangType);
    request.set_sceneid(sceneId);
    SendAndWait(request);
}

void NetProxy::ReqMailRead(const std::string& id) {
    pb::CTS_MAIL_READ_MSG request;
    request.set_mailid(id);
    Send(request);
}

void NetProxy::ReqMailAward(const std::string& id) {
    pb::CTS_MAIL_AWARD_MSG request;
    request.set_mailid(id);
    // If the outcome is unknown, the mailbox is fetched to learn the mail's state, without opening
    // the popup.
    Send(request).InDoubt(LookAgain);
}

void NetProxy::ReqMailAwardAll() { Send(pb::CTS_MAIL_AWARD_ALL_MSG()).InDoubt(LookAgain); }

void NetProxy::ReqMailDelete(const std::string& id) {
    pb::CTS_MAIL_DELETE_MSG request;
    request.set_mailid(id);
    Send(request);
}

// Asks for the deletion of read mail. The reply names the mails concerned, and ResMailDeleteRead
// removes just those.
void NetProxy::ReqMailDeleteAll() { Send(pb::CTS_MAIL_DELETE_READ_MSG()); }

}  // namespace VX
