/*
 * Names the popups for village news, mail and chat, which all take a protocol record.
 */
#pragma once
#include "core/ScreenName.h"
#include "protocol/Protocol.h"
#include "protocol/Record.h"

namespace VX::PopupConst {

inline constexpr ScreenName<Record<pb::STC_NEWS_VILLAGE_DATA_MSG>> MessagePopup{"MessagePopup"};
// Takes the message with the whole mailbox, while the two mail popups below take a single Mail.
inline constexpr ScreenName<Record<pb::STC_MAILBOX_MSG>> MailPopup{"MailPopup"};
inline constexpr ScreenName<Record<pb::Mail>> MailReadPopup{"MailReadPopup"};
inline constexpr ScreenName<Record<pb::Mail>> MailDeletePopup{"MailDeletePopup"};  // null: all that were read
inline constexpr ScreenName<Record<pb::Friend>> FriendChatPopup{"FriendChatPopup"};

}  // namespace VX::PopupConst
