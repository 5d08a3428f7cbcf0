#pragma once
#include <string>

namespace VX {

// A message id as the traffic log shows it: "StcLogin" for STC_LOGIN, the number when the id has no name.
std::string MessageName(int id);

}  // namespace VX
