/*
 * Parses a message directly and, if that fails, once more through a twin type that has bytes in
 * place of strings, which escape the UTF-8 check. MakeTextsValid repairs the twin's texts, guided
 * by the original descriptor, and the twin is then serialized and parsed into the real message.
 * The twin schema is static and grows by a file when a message first needs it.
 */
#include "protocol/ParseMessage.h"

#include <google/protobuf/descriptor.pb.h>
#include <google/protobuf/dynamic_message.h>

#include <memory>
#include <nlohmann/json.hpp>
#include <vector>

namespace VX {
namespace {

using namespace google::protobuf;

// The schema once more with bytes for every text: these the library takes as they come.
class BytesSchema {
public:
    std::unique_ptr<Message> NewMessage(const Descriptor* type) {
        // The file must be in the pool first, else the lookup by name finds nothing.
        Add(type->file());
        return std::unique_ptr<Message>(mMessages.GetPrototype(mTypes.FindMessageTypeByName(type->full_name()))->New());
    }

private:
    void Add(const FileDescriptor* file) {
        if (mTypes.FindFileByName(file->name())) return;
        // Imports go first, since BuildFile resolves types against files already in the pool. The
        // check above keeps shared imports from being built twice.
        for (int i = 0; i < file->dependency_count(); ++i) Add(file->dependency(i));
        FileDescriptorProto copy;
        file->CopyTo(&copy);
        for (auto& type : *copy.mutable_message_type()) {
            for (auto& field : *type.mutable_field()) {
                // Strings and bytes have the same form on the wire, so the twin reads the same
                // data.
                if (field.type() == FieldDescriptorProto::TYPE_STRING) field.set_type(FieldDescriptorProto::TYPE_BYTES);
            }
        }
        mTypes.BuildFile(copy);
    }

    // Declared before the factory and so destroyed after it, as the factory's messages use these
    // descriptors.
    DescriptorPool mTypes;
    DynamicMessageFactory mMessages;
};

std::string ValidText(const std::string& text) {
    using nlohmann::json;
    // Dumping puts U+FFFD for invalid bytes, and parsing takes the quotes and escapes off again.
    // Valid text comes back unchanged.
    return json::parse(json(text).dump(-1, ' ', false, json::error_handler_t::replace));
}

void MakeTextsValid(Message& message, const Descriptor* type) {
    const auto* in = message.GetReflection();
    std::vector<const FieldDescriptor*> fields;
    // Lists only fields that are set, so MutableMessage below doesn't create records that were
    // absent.
    in->ListFields(message, &fields);
    for (const auto* field : fields) {
        // In the twin, texts and real bytes look alike; only the original field tells which to
        // repair.
        const auto* original = type->FindFieldByNumber(field->number());
        const int size = field->is_repeated() ? in->FieldSize(message, field) : 0;
        if (original->type() == FieldDescriptor::TYPE_STRING) {
            if (!field->is_repeated()) in->SetString(&message, field, ValidText(in->GetString(message, field)));
            for (int i = 0; i < size; ++i) {
                in->SetRepeatedString(&message, field, i, ValidText(in->GetRepeatedString(message, field, i)));
            }
        } else if (original->type() == FieldDescriptor::TYPE_MESSAGE) {
            if (!field->is_repeated()) MakeTextsValid(*in->MutableMessage(&message, field), original->message_type());
            for (int i = 0; i < size; ++i) {
                MakeTextsValid(*in->MutableRepeatedMessage(&message, field, i), original->message_type());
            }
        }
    }
}

}  // namespace

bool ParseMessage(std::string_view bytes, Message& message) {
    const LogSilencer silencer;  // the library writes each failure to stderr
    if (message.ParseFromArray(bytes.data(), int(bytes.size()))) return true;

    static BytesSchema schema;
    const auto twin = schema.NewMessage(message.GetDescriptor());
    // Failing here as well means that more than a text is wrong. The message may then still hold
    // what the first attempt read.
    if (!twin->ParseFromArray(bytes.data(), int(bytes.size()))) return false;
    MakeTextsValid(*twin, message.GetDescriptor());
    // Parsing clears the message first, so nothing of the failed attempt remains.
    return message.ParseFromString(twin->SerializeAsString());
}

}  // namespace VX
