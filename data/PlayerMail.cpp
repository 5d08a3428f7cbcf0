/*
 * Counts unread village news and unread mails afresh at each call, so no stored counter has to be
 * kept up.
 */
#include "data/PlayerData.h"

namespace VX {

int PlayerData::GetNewNews() const {
    int unread = 0;
    for (const auto& news : LIST(VillageNews, newses)) unread += !news->read();
    return unread;
}

int PlayerData::GetMailRed() const {
    int unread = 0;
    for (const auto& mail : Mails) unread += mail->state() == int(MailType::Unread);
    return unread;
}

}  // namespace VX
