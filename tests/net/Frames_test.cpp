#include <cstdlib>
#include <random>

#include "tests/ApiTest.h"

namespace VX {
namespace {

using google::protobuf::FieldDescriptor;

// Frames as a broken or hostile server could send them: most are messages with any content.
class FramesTest : public ApiTest {
protected:
    bool Chance(unsigned oneIn) { return random() % oneIn == 0; }
    template <class List>
    auto AnyOf(const List& list) {
        return list[random() % std::size(list)];
    }
    std::string AnyFrame() {
        const int id = AnyOf(ids);
        std::string frame = NetManager::Serialize(id, *AnyMessage(id));
        if (Chance(8)) frame[random() % frame.size()] = char(random());
        if (Chance(8)) frame.resize(random() % frame.size());
        if (Chance(50)) frame.assign(random() % 100, char(random()));
        return frame;
    }

private:
    std::unique_ptr<google::protobuf::Message> AnyMessage(int id) {
        auto message = New(pb::COMMAND_ID_Name(pb::COMMAND_ID(id)));
        Fill(*message, 5);
        return message;
    }
    int64_t AnyNumber() {
        static const int64_t known[] = {0, 1, 2, 3, 4, 5, 7, 11, 93, 101, 201011, -1, INT32_MAX, INT64_MAX, INT64_MIN};
        return AnyOf(known);
    }
    void Fill(google::protobuf::Message& message, int depth) {
        for (int i = 0; i < message.GetDescriptor()->field_count(); ++i) {
            const auto* field = message.GetDescriptor()->field(i);
            if (field->name() == "errorCode" ? !Chance(20) : Chance(4)) continue;
            for (size_t count = field->is_repeated() ? random() % 4 : 1; count > 0; --count)
                Fill(message, field, depth);
        }
    }
    void Fill(google::protobuf::Message& message, const FieldDescriptor* field, int depth) {
        const auto* in = message.GetReflection();
        const auto set = [&](auto add, auto set, auto value) {
            field->is_repeated() ? (in->*add)(&message, field, value) : (in->*set)(&message, field, value);
        };
        using google::protobuf::Reflection;
        switch (field->cpp_type()) {
            case FieldDescriptor::CPPTYPE_INT32:
                return set(&Reflection::AddInt32, &Reflection::SetInt32, int32_t(AnyNumber()));
            case FieldDescriptor::CPPTYPE_INT64:
                return set(&Reflection::AddInt64, &Reflection::SetInt64, AnyNumber());
            case FieldDescriptor::CPPTYPE_ENUM:
                return set(&Reflection::AddEnumValue, &Reflection::SetEnumValue, int(AnyNumber()));
            case FieldDescriptor::CPPTYPE_BOOL:
                return set(&Reflection::AddBool, &Reflection::SetBool, Chance(2));
            case FieldDescriptor::CPPTYPE_FLOAT:
                return set(&Reflection::AddFloat, &Reflection::SetFloat, float(AnyNumber()));
            case FieldDescriptor::CPPTYPE_STRING:
                return set(&Reflection::AddString, &Reflection::SetString, std::to_string(AnyNumber()));
            case FieldDescriptor::CPPTYPE_MESSAGE:
                if (depth)
                    Fill(field->is_repeated() ? *in->AddMessage(&message, field) : *in->MutableMessage(&message, field),
                         depth - 1);
                return;
            default:
                return;
        }
    }
    static std::vector<int> Ids() {
        std::vector<int> ids;
        const auto* all = pb::COMMAND_ID_descriptor();
        for (int i = 0; i < all->value_count(); ++i)
            if (all->value(i)->name().starts_with("STC_")) ids.push_back(all->value(i)->number());
        return ids;
    }

    std::mt19937 random;
    const std::vector<int> ids = Ids();
};

TEST_F(FramesTest, LeaveTheClientRunningAndConnected) {
    engine::Log::sink = [](auto, const std::string& text) {
        EXPECT_FALSE(text.starts_with("message: ")) << "a handler threw " << text;
    };
    const char* count = std::getenv("FRAMES");
    for (int left = count ? std::atoi(count) : 5000; left > 0; --left) {
        Tell(SocketEvent::kData, AnyFrame());
        if (!Chance(20)) continue;
        Run(Chance(50) ? 15 : 0.02);
        UIManager::CloseAllPopup();
        mSocket->sent.clear();
        ASSERT_EQ(Net().GetNetState(), SocketState::Open) << left;
    }
}

}  // namespace
}  // namespace VX
