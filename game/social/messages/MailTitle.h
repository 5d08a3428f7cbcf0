#pragma once
#include "data/CfgData.h"
#include "protocol/Protocol.h"

namespace VX {

// Some mails have none.
inline std::string TitleOf(const pb::Mail& mail) {
    return mail.title().empty() ? CfgData::GetText("mail_title_text") : mail.title();
}

}  // namespace VX
