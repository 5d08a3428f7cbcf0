#pragma once
#include "engine/program/Http.h"

namespace VX {

// The address that the internet sees this device at, as an outside service tells it.
namespace PublicAddress {

using Answer = engine::Pending<engine::Http::Answer>;

Answer Ask();
bool IsLetIn(const Answer& answer);  // the server list names it: it may play while the servers are closed

}  // namespace PublicAddress
}  // namespace VX
