/*
 * Makes random frames for the client to receive. Next picks one of the server's message kinds,
 * fills it through protobuf reflection, serializes it with NetManager and sometimes damages the
 * bytes. The kinds are read from the protobuf descriptors, so a new STC_ id joins in without a
 * change here. All choices draw on one generator with its default seed, so the same numbers and
 * the same calls in the same order give the same frames.
 */
#pragma once
#include <cstdlib>
#include <random>
#include <string>
#include <vector>

#include "net/NetManager.h"

// Frames as a broken or hostile server could send them: most are messages with any content.
class AnyFrames {
public:
    explicit AnyFrames(std::vector<int64_t> numbers) : mNumbers(std::move(numbers)) {}  // that fields get

    bool Chance(unsigned oneIn) { return mRandom() % oneIn == 0; }
    template <class List>
    auto AnyOf(const List& list) {
        // The list must not be empty, as its size is the divisor; this holds for the constructor's
        // numbers too.
        return list[mRandom() % std::size(list)];
    }
    std::string Next() {
        const Kind kind = AnyOf(mKinds);
        const std::unique_ptr<google::protobuf::Message> message(kind.empty->New());
        Fill(*message, 5);
        std::string frame = VX::NetManager::Serialize(kind.id, *message);
        // About three frames in four (7/8 × 7/8 × 49/50) skip all three kinds of damage. The cut
        // always shortens the frame, possibly to nothing, so it has to follow the overwritten
        // byte, which needs a frame that isn't empty.
        if (Chance(8)) frame[mRandom() % frame.size()] = char(mRandom());
        if (Chance(8)) frame.resize(mRandom() % frame.size());
        if (Chance(50)) frame.assign(mRandom() % 100, char(mRandom()));
        return frame;
    }
    // How many a test sends, unless FRAMES says otherwise.
    static int Count(int usual) {
        // Text that isn't a number counts as 0, by the rules of atoi.
        const char* count = std::getenv("FRAMES");
        return count ? std::atoi(count) : usual;
    }

private:
    using FieldDescriptor = google::protobuf::FieldDescriptor;
    struct Kind {
        int id;
        // Belongs to protobuf's message factory, so it is never deleted here; Next calls New on it
        // for a message of its own.
        const google::protobuf::Message* empty;
    };

    void Fill(google::protobuf::Message& message, int depth) {
        for (int i = 0; i < message.GetDescriptor()->field_count(); ++i) {
            const auto* field = message.GetDescriptor()->field(i);
            // errorCode is left out 19 times in 20, other fields once in 4, so that most messages
            // don't report an error.
            if (field->name() == "errorCode" ? !Chance(20) : Chance(4)) continue;
            for (size_t count = field->is_repeated() ? mRandom() % 4 : 1; count > 0; --count)
                Fill(message, field, depth);
        }
    }
    void Fill(google::protobuf::Message& message, const FieldDescriptor* field, int depth) {
        const auto* in = message.GetReflection();
        // Reflection has separate calls for repeated and single fields and aborts on the wrong
        // one, so both are passed in and the field decides.
        const auto set = [&](auto add, auto set, auto value) {
            field->is_repeated() ? (in->*add)(&message, field, value) : (in->*set)(&message, field, value);
        };
        using google::protobuf::Reflection;
        switch (field->cpp_type()) {
            case FieldDescriptor::CPPTYPE_INT32:
                // Large numbers wrap: 4294967297 arrives as 1.
                return set(&Reflection::AddInt32, &Reflection::SetInt32, int32_t(AnyOf(mNumbers)));
            case FieldDescriptor::CPPTYPE_INT64:
                return set(&Reflection::AddInt64, &Reflection::SetInt64, AnyOf(mNumbers));
            case FieldDescriptor::CPPTYPE_ENUM:
                return set(&Reflection::AddEnumValue, &Reflection::SetEnumValue, int(AnyOf(mNumbers)));
            case FieldDescriptor::CPPTYPE_BOOL:
                return set(&Reflection::AddBool, &Reflection::SetBool, Chance(2));
            case FieldDescriptor::CPPTYPE_FLOAT:
                return set(&Reflection::AddFloat, &Reflection::SetFloat, float(AnyOf(mNumbers)));
            case FieldDescriptor::CPPTYPE_STRING:
                return set(&Reflection::AddString, &Reflection::SetString, std::to_string(AnyOf(mNumbers)));
            case FieldDescriptor::CPPTYPE_MESSAGE:
                // Ends the recursion for types that contain themselves. Starting from 5, messages
                // nest at most five levels below the outermost; at 0 the field stays unset.
                if (depth)
                    Fill(field->is_repeated() ? *in->AddMessage(&message, field) : *in->MutableMessage(&message, field),
                         depth - 1);
                return;
            default:
                return;
        }
    }
    static std::vector<Kind> AllThatServersSend() {
        using namespace google::protobuf;
        std::vector<Kind> kinds;
        const std::string package = VX::pb::Player::descriptor()->file()->package();
        const auto* ids = VX::pb::COMMAND_ID_descriptor();
        for (int i = 0; i < ids->value_count(); ++i) {
            const std::string name = ids->value(i)->name();
            if (!name.starts_with("STC_")) continue;
            // For an id STC_X this looks up STC_X_MSG in the package of Player. Each STC_ id needs
            // such a type, because the result goes straight to GetPrototype.
            const auto* type = DescriptorPool::generated_pool()->FindMessageTypeByName(package + "." + name + "_MSG");
            kinds.push_back({ids->value(i)->number(), MessageFactory::generated_factory()->GetPrototype(type)});
        }
        return kinds;
    }

    std::mt19937 mRandom;
    const std::vector<int64_t> mNumbers;
    const std::vector<Kind> mKinds = AllThatServersSend();
};
