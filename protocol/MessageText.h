#pragma once
#include <fmt/core.h>
#include <google/protobuf/message.h>

#include <string>

namespace VX {

// A message id as the log shows it: "StcLogin" for STC_LOGIN, the number when the id has no name.
std::string MessageName(int id);

// A message as the log shows it: JSON with every field present, secrets masked and bytes given as their
// length. The text is only built when it is written:
//     Log::Info("recv msgId: {0}-{1}, {2}", id, MessageName(id), MessageText(message));
class MessageText {
public:
    explicit MessageText(const google::protobuf::Message& message) : mMessage(message) {}
    std::string Text() const;

private:
    const google::protobuf::Message& mMessage;
};

}  // namespace VX

template <>
struct fmt::formatter<VX::MessageText> {
    constexpr auto parse(format_parse_context& context) { return context.begin(); }
    format_context::iterator format(const VX::MessageText& message, format_context& context) const;
};
