// What others did to the village, and the mail.
#include "data/LocalText.h"
#include "sandbox/Rules.h"

namespace VX::sandbox {
namespace {

// The order counts: ReadMail takes the greater of two states, so a claimed mail never falls back
// to read.
enum MailState { kUnread, kRead, kClaimed };
constexpr int kMostNews = 50;

void ListNews(Game& game, const pb::CTS_NEWS_VILLAGE_DATA_MSG&, pb::STC_NEWS_VILLAGE_DATA_MSG& reply) {
    *reply.mutable_villagenews() = game.news;
}

void ReadNews(Game& game, const pb::CTS_NEWS_READ_MSG&, pb::STC_NEWS_READ_MSG&) {
    for (auto& news : *game.news.mutable_newses()) news.set_read(true);
}

// The mail is returned by reference into the mailbox, so what callers set on it stays. An unknown
// id ends the request with a Refusal.
pb::Mail& Find(Game& game, const std::string& id) {
    for (auto& mail : *game.mails.mutable_mails())
        if (mail.mailid() == id) return mail;
    throw Refusal{pb::PARAMETER_ERROR};
}

// A mail whose words are text keys speaks the language of its reader. Behind a key stands what the text puts in:
// mail_league_title|9|10
void Translate(pb::Mail& mail, const CfgLang& texts, int language) {
    // Title and content are each handled on their own: the part before the first bar is looked up,
    // the others become values. The example above gives the key mail_league_title and the values 9
    // and 10.
    for (std::string* words : {mail.mutable_title(), mail.mutable_content()}) {
        std::istringstream parts(*words);
        std::string key;
        std::getline(parts, key, '|');
        // Words that aren't a key, such as plain text with a bar in it, stay whole.
        if (!texts.Get(key)) continue;
        std::vector<std::string> values;
        for (std::string value; std::getline(parts, value, '|');) values.push_back(value);
        *words = LocalText(texts, key, language, values);
    }
}

void ListMails(Game& game, const pb::CTS_MAILBOX_MSG& request, pb::STC_MAILBOX_MSG& reply) {
    *reply.mutable_mailbox() = game.mails;
    // Only the copy in the reply is translated. The stored mail keeps its keys, so the next
    // request can ask for another language.
    for (auto& mail : *reply.mutable_mailbox()->mutable_mails())
        Translate(mail, game.tables.CfgLang, request.languagetype());
}

void ReadMail(Game& game, const pb::CTS_MAIL_READ_MSG& request, pb::STC_MAIL_READ_MSG&) {
    auto& mail = Find(game, request.mailid());
    mail.set_state(std::max<int>(mail.state(), kRead));
}

// Gives what the mail holds and lists it in the reply. The state isn't looked at here: callers
// must leave out claimed mails, or the items would be given again.
void Claim(Game& game, pb::Mail& mail, google::protobuf::RepeatedPtrField<pb::Item>& items) {
    mail.set_state(kClaimed);
    for (const auto& item : mail.items()) game.Give(*items.Add() = item);
}

void ClaimMail(Game& game, const pb::CTS_MAIL_AWARD_MSG& request, pb::STC_MAIL_AWARD_MSG& reply) {
    auto& mail = Find(game, request.mailid());
    if (mail.state() == kClaimed) throw Refusal{pb::AWARD_COLLECTED};
    Claim(game, mail, *reply.mutable_items());
}

void ClaimMails(Game& game, const pb::CTS_MAIL_AWARD_ALL_MSG&, pb::STC_MAIL_AWARD_ALL_MSG& reply) {
    for (auto& mail : *game.mails.mutable_mails()) {
        // A mail without items isn't marked as claimed, so it still has to be read before
        // DeleteMails takes it.
        if (mail.state() == kClaimed || mail.items().empty()) continue;
        Claim(game, mail, *reply.mutable_items());
        reply.add_mailid(mail.mailid());
    }
}

template <class Condition>
void Delete(Game& game, Condition condition) {
    auto& mails = *game.mails.mutable_mails();
    // remove_if asks the condition exactly once for each mail. DeleteMails needs that, as its
    // condition also writes the ids into the reply.
    mails.erase(std::remove_if(mails.begin(), mails.end(), condition), mails.end());
}

void DeleteMail(Game& game, const pb::CTS_MAIL_DELETE_MSG& request, pb::STC_MAIL_DELETE_MSG&) {
    Delete(game, [&](const pb::Mail& mail) { return mail.mailid() == request.mailid(); });
}

// All that hold nothing any more.
void DeleteMails(Game& game, const pb::CTS_MAIL_DELETE_READ_MSG&, pb::STC_MAIL_DELETE_READ_MSG& reply) {
    Delete(game, [&](const pb::Mail& mail) {
        // An unread mail stays even when it is empty, and a read one stays while it has items to
        // claim.
        const bool done = mail.state() == kClaimed || (mail.state() == kRead && mail.items().empty());
        if (done) reply.add_mailid(mail.mailid());
        return done;
    });
}

const Topic news([](Rules& rules) {
    rules.Answer(ListNews);
    rules.Answer(ReadNews);
    rules.Answer(ListMails);
    rules.Answer(ReadMail);
    rules.Answer(ClaimMail);
    rules.Answer(ClaimMails);
    rules.Answer(DeleteMail);
    rules.Answer(DeleteMails);
});

}  // namespace

void Game::AddNews(pb::News entry, const pb::PlayerSimpleInfo& rival) {
    entry.set_playerid(rival.playerid());
    entry.set_playername(rival.playername());
    *entry.mutable_headimage() = rival.headimage();
    // An untilVisit below zero says how long ago the visit was due: -5000 gives 5000 ms, while
    // anything above zero gives 0.
    entry.set_pasttimems(std::max<int64_t>(-memory.untilVisit, 0));  // who came while time passed came when due
    pb::STC_NEWS_NOTIFY_MSG push;
    *push.mutable_news() = entry;
    Push(push);
    auto& newses = *news.mutable_newses();
    *newses.Add() = entry;
    // Brings the new entry from the end to the front, so the list runs from newest to oldest and
    // RemoveLast drops the oldest.
    std::rotate(newses.begin(), newses.end() - 1, newses.end());
    while (newses.size() > kMostNews) newses.RemoveLast();
}

// Lists each player once, however often they did this, with the latest first because the news is
// kept in that order.
std::vector<pb::PlayerSimpleInfo> Game::Attackers(pb::NewsType deed) {
    std::vector<pb::PlayerSimpleInfo> attackers;
    for (const auto& entry : news.newses())
        if (entry.type() == deed &&
            std::ranges::find(attackers, entry.playerid(), &pb::PlayerSimpleInfo::playerid) == attackers.end())
            attackers.push_back(Rival(entry.playerid()));
    for (const auto& attacker : attackers) met.push_back(attacker.playerid());  // any of whom may be chosen now
    return attackers;
}

void Game::SendLeft() {
    std::vector<pb::Item> items;
    // The exchange empties memory.left as it is read, so the same items can't go out in a second
    // mail.
    for (const auto& [id, count] : std::exchange(memory.left, {})) {
        auto& item = items.emplace_back();
        item.set_id(id);
        item.set_count(count);
    }
    if (!items.empty()) SendMail("mail_left_title", "mail_left_text", items);
}

std::string Game::Say(const std::string& key, const std::vector<std::string>& values) const {
    return LocalText(tables.CfgLang, key, information.player().values().languagetype(), values);
}

// The mailbox keeps title and content as they come, keys included, while the push carries a copy
// that is already in the player's language.
void Game::SendMail(const std::string& title, const std::string& content, const std::vector<pb::Item>& items) {
    pb::Mail mail;
    mail.set_mailid(fmt::format("{:08x}", random()));
    mail.set_title(title);
    mail.set_content(content);
    for (const auto& item : items) *mail.add_items() = item;
    pb::STC_MAIL_ADD_NOTIFY_MSG push;
    *push.mutable_mail() = mail;
    Translate(*push.mutable_mail(), tables.CfgLang, Values().languagetype());
    Push(push);
    *mails.add_mails() = mail;
}

}  // namespace VX::sandbox
