/*
 * Turns a protobuf message into JSON by reflection, so a new message type needs no code here.
 * Object walks the fields of the descriptor, Value reads one field or element and calls Object
 * again for a nested record, and Text treats strings and bytes. The formatter starts this walk
 * only when the log line is formatted; the message is held by reference and must live until then.
 */
#include "protocol/MessageText.h"

#include <fmt/format.h>

#include <cctype>
#include <nlohmann/json.hpp>
#include <set>

#include "protocol/Protocol.h"

namespace VX {
namespace {

using google::protobuf::FieldDescriptor;
using google::protobuf::Message;
using Json = nlohmann::ordered_json;

// The schema writes "techDiamond1x", the log "TechDiamond1X".
std::string PascalCase(const std::string& field) {
    std::string name = field;
    for (size_t i = 0; i < name.size(); ++i) {
        // At 0 the first test decides, so name[i - 1] is never read before the start.
        if (i == 0 || std::isdigit(name[i - 1])) name[i] = char(std::toupper(name[i]));
    }
    return name;
}

Json Text(const FieldDescriptor& field, const std::string& value) {
    // This comes before the check of names, so a bytes field shows its length even if it has a
    // secret name.
    if (field.type() == FieldDescriptor::TYPE_BYTES) return value.size();
    // Compared with the schema's spelling, not the PascalCase one; a new secret field has to be
    // added here. An empty value stays empty, so the log still tells a missing secret from a
    // masked one.
    static const std::set<std::string> kSecrets{"token", "sessionId", "openId", "channelUserId"};
    return kSecrets.contains(field.name()) && !value.empty() ? "***" : value;
}

Json Object(const Message& message);

// Each kind of field has an accessor pair of its own: one for a single value, one for an element.
Json Value(const Message& message, const FieldDescriptor* field, int index = -1) {
    const auto* in = message.GetReflection();
    // Reflection treats a single-value accessor on a repeated field, or the reverse, as a fatal
    // error, so the index must fit the field.
    const bool one = index < 0;
    switch (field->cpp_type()) {
        case FieldDescriptor::CPPTYPE_INT32:
            return one ? in->GetInt32(message, field) : in->GetRepeatedInt32(message, field, index);
        case FieldDescriptor::CPPTYPE_INT64:
            return one ? in->GetInt64(message, field) : in->GetRepeatedInt64(message, field, index);
        case FieldDescriptor::CPPTYPE_ENUM:
            return one ? in->GetEnumValue(message, field) : in->GetRepeatedEnumValue(message, field, index);
        case FieldDescriptor::CPPTYPE_STRING:
            return Text(*field, one ? in->GetString(message, field) : in->GetRepeatedString(message, field, index));
        case FieldDescriptor::CPPTYPE_MESSAGE:
            if (!one) return Object(in->GetRepeatedMessage(message, field, index));
            // An absent record becomes null. GetMessage would give the default instance instead,
            // and a record type that contains itself would then recurse without end.
            return in->HasField(message, field) ? Object(in->GetMessage(message, field)) : Json();
        case FieldDescriptor::CPPTYPE_BOOL:
            return in->GetBool(message, field);
        case FieldDescriptor::CPPTYPE_FLOAT:  // by its shortest text, else 0.1 reads 0.10000000149011612
            return std::stod(fmt::format("{}", in->GetFloat(message, field)));
        default:
            // Kinds without a case above, such as unsigned integers and doubles, show as a
            // question mark.
            return "?";
    }
}

Json Object(const Message& message) {
    Json object = Json::object();
    for (int i = 0; i < message.GetDescriptor()->field_count(); ++i) {
        const auto* field = message.GetDescriptor()->field(i);
        // The ordered JSON keeps the descriptor's order of fields. The reference stays valid
        // because no other key is added to object while it is in use.
        Json& value = object[PascalCase(field->name())];
        if (!field->is_repeated()) {
            value = Value(message, field);
            continue;
        }
        // Set before the loop, so an empty list shows as [] and not as null.
        value = Json::array();
        const int size = message.GetReflection()->FieldSize(message, field);
        for (int index = 0; index < size; ++index) value.push_back(Value(message, field, index));
    }
    return object;
}

}  // namespace

std::string MessageName(int id) {
    if (!COMMAND_ID_IsValid(id)) return std::to_string(id);
    std::string name;
    bool first = true;
    for (char letter : COMMAND_ID_Name(id)) {
        if (letter != '_') name += first ? letter : char(std::tolower(letter));
        first = letter == '_';
    }
    return name;
}

// Without the replace handler, dump would throw on text that isn't valid UTF-8. The indent of -1
// keeps everything on one line.
std::string MessageText::Text() const { return Object(mMessage).dump(-1, ' ', false, Json::error_handler_t::replace); }

}  // namespace VX

fmt::format_context::iterator fmt::formatter<VX::MessageText>::format(const VX::MessageText& message,
                                                                      format_context& context) const {
    return format_to(context.out(), "{}", message.Text());
}
