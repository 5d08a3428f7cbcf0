#include "app/PublicAddress.h"

#include <algorithm>

#include "data/CfgData.h"
#include "engine/Log.h"
#include "engine/Settings.h"

namespace VX {

PublicAddress::Answer PublicAddress::Ask() {
    return engine::Http::Get(engine::Settings::Get<std::string>("addressEcho"), 30);
}

bool PublicAddress::IsLetIn(const Answer& answer) {
    if (!answer.Succeeded()) return false;
    const std::string& body = answer.Result().body;
    const std::string address = body.substr(body.find(':') + 1);  // npos + 1 is 0
    engine::Log::Info("ip: {}", address);
    return !address.empty() && std::ranges::count(CfgData::ServerlistObject->ips, address) > 0;
}

}  // namespace VX
