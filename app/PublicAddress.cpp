#include "app/PublicAddress.h"

#include <algorithm>

#include "data/CfgData.h"
#include "engine/Settings.h"

namespace VX {

engine::Pending<engine::Http::Answer> PublicAddress::Ask() {
    return engine::Http::Get(engine::Settings::Get<std::string>("addressEcho"), 30);
}

std::string PublicAddress::In(const engine::Http::Answer& answer) {
    return answer.body.substr(answer.body.find(':') + 1);  // npos + 1 is 0
}

bool PublicAddress::IsLetIn(const std::string& address) {
    return !address.empty() && CfgData::ServerlistObject &&
           std::ranges::count(CfgData::ServerlistObject->ips, address) > 0;
}

}  // namespace VX
