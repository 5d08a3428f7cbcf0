#pragma once
#include <optional>
#include <string>

#include "engine/Http.h"

namespace VX {

// The address that the internet sees this device at, as an outside service tells it.
namespace PublicAddress {

engine::Pending<engine::Http::Answer> Ask();
std::string In(const engine::Http::Answer& answer);
bool IsLetIn(const std::string& address);  // the server list names it: it may play while the servers are closed

}  // namespace PublicAddress
}  // namespace VX
