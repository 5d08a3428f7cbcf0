#pragma once
#include <google/protobuf/message.h>

#include <string_view>

namespace VX {

// Reads a received message, false when the bytes are malformed. Texts that are not valid UTF-8, for
// which the library alone refuses the whole message, are read with U+FFFD for what is wrong in them.
bool ParseMessage(std::string_view bytes, google::protobuf::Message& message);

}  // namespace VX
