/*
 * Fetches the device's address from the configured service and looks it up in the server list. The
 * answer must have arrived, and the list must have been read, before IsLetIn is called.
 */
#include "app/PublicAddress.h"

#include <algorithm>

#include "data/CfgData.h"
#include "engine/program/Log.h"
#include "engine/program/Settings.h"

namespace VX {

PublicAddress::Answer PublicAddress::Ask() {
    return engine::Http::Get(engine::Settings::Get<std::string>("addressEcho"), 30);
}

bool PublicAddress::IsLetIn(const Answer& answer) {
    const std::string text = answer.Result().Text();
    engine::Log::Info("ip: {}", text);
    std::string address = text.substr(text.find(':') + 1);  // npos + 1 is 0
    while (!address.empty() && std::isspace(static_cast<unsigned char>(address.back()))) address.pop_back();
    // An empty answer lets nobody in, even if the list had an empty entry.
    return !address.empty() && std::ranges::count(CfgData::ServerlistObject->ips, address) > 0;
}

}  // namespace VX
