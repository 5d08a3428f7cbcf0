/*
 * Runs tables of requests against the server in memory and compares each step as text. Popups, the
 * slot page and the events listened for add their words to one shared string as they happen; Play
 * takes and empties it after each case. Requests are decoded from the bytes the socket collected,
 * and answers are parsed from protobuf's text format and sent through the same socket. Hear and
 * Watch have to come before Play, or their events and popups leave no word.
 */
#pragma once
#include <google/protobuf/text_format.h>

#include <list>

#include "core/EventManager.h"
#include "data/ControllerManager.h"
#include "data/Global.h"
#include "net/NetProxy.h"
#include "tests/FakeServer.h"
#include "ui/boxes/ErrorCodeToast.h"
#include "ui/boxes/ToastManager.h"
#include "ui/screens/MaskManager.h"
#include "ui/screens/PopupBase.h"

// What a message of the server brings about, one word each.
struct Told {
    static inline std::string text;
    static void Add(std::string& text, const std::string& word) { text += (text.empty() ? "" : " ") + word; }
    static void Add(const std::string& word) { Add(text, word); }
};

// Stands for a popup.
struct WatchedPopup : VX::PopupBase {
    using PopupBase::PopupBase;
    void SetParameter(const engine::Payload& with) override { Told::Add(node.name), parameter = with; }
    void OnClose() override { Told::Add("-" + node.name); }
    static inline engine::Payload parameter;  // of the last one
};
// The name is what the layouts offered in Watch refer to with "@is", so any popup name can be
// given this component.
inline const bool kWatchedPopup = engine::Register(
    "WatchedPopup",
    {[](engine::Node& node) -> std::unique_ptr<engine::Component> { return std::make_unique<WatchedPopup>(node); },
     true});

// Stands for the slot page.
struct WatchedSlotPage : engine::Object, VX::ISlotMachineController {
    WatchedSlotPage() { VX::ControllerManager::SlotMachineController = this; }
    engine::Node* GetProgressContainer() override { return nullptr; }
    engine::Node* GetActItemContainer() override { return nullptr; }
    void Activate() override {}
    void Deactivate() override {}
    void CheckAutoSpin() override {}
    void SpinComplete() override { Told::Add("SpinComplete"); }
    void DeactivateAutoSpin(const std::string&) override {}
    float PlayAnimationWithName(const std::string&, engine::Vector3, int, int) override { return 0; }
    void PlayNextSpinSound() override {}
};

// The server API with a player who is in the game. Tests are tables: a request, what it sends, what the
// server answers, and what that brings about: events by number, popups by name, closed ones with a "-",
// toasts by their text.
//     Hear(EventIds::Event_Update_AdsData);
//     Watch({"AdsPopup"});
//     Play({{[] { NetProxy::ReqAdvertisementData(1); }, "CTS_ADVERTISEMENT_DATA sceneId: 1 (masked)",
//            "STC_ADVERTISEMENT_DATA sceneId: 1", "20101 AdsPopup"}});
class ApiTest : public FakeServer {
protected:
    struct Case {
        std::function<void()> ask;  // none for what the server sends by itself
        std::string sent, reply, brings;
    };

    ApiTest() {
        VX::NetProxy::Init();
        LogIn();
        VX::ToastManager::Preload();
        Connect();
        // Comes last, so that nothing the login and the connection brought about counts towards
        // the first case.
        Told::text.clear();
    }
    ~ApiTest() override { VX::Global::Reset(); }

    static void LogIn() {
        using namespace VX;
        Global::Reset();
        Global::playerData->UpdatePlayerData(Message<pb::Player>(
            "id: 7 values { playerName: 'Ada' diamond: 5 } civilization { id: 1 spin: 50 } bag {}"));
        Global::playerData->isLogin = true;
    }

    template <class T>
    static VX::Record<T> Message(const std::string& fields) {
        auto message = VX::NewRecord<T>();
        // EXPECT, because ASSERT needs a function that returns void. After a parse error the test
        // is marked as failed but goes on with this message.
        EXPECT_TRUE(google::protobuf::TextFormat::ParseFromString(fields, message.get())) << fields;
        return message;
    }

    template <class... T>
    void Hear(VX::EventId<T>... events) {
        (VX::EventManager::Register(events, engine::Call<&Ear::Heard>(mEars.emplace_back(events.id))), ...);
    }
    static void Watch(std::initializer_list<const char*> popups) {
        for (const char* popup : popups) Offer(popup, R"({"@is": "WatchedPopup"})");
    }

    // The words are not cleared between request and answer, so `brings` also holds what the
    // request itself caused. The waiting mask must be gone at the end of each case, even one
    // without a reply; closing it afterwards keeps one failure from spreading to the next case.
    void Play(const std::vector<Case>& cases) {
        for (const Case& each : cases) {
            SCOPED_TRACE(each.sent + " → " + each.reply);
            if (each.ask) each.ask();
            EXPECT_EQ(TakeSent(), each.sent);
            if (!each.reply.empty()) Answer(each.reply);
            EXPECT_EQ(TakeTold(), each.brings);
            EXPECT_FALSE(Masked());
            VX::MaskManager::CloseNetWaiting();
        }
    }
    void Answer(const std::string& text) {
        // "STC_ADVERTISEMENT_DATA sceneId: 1" splits into the name and " sceneId: 1". A name alone
        // has no space, so find gives npos, substr takes the whole text, and the message stays
        // empty.
        const std::string name = text.substr(0, text.find(' '));
        VX::pb::COMMAND_ID id{};
        ASSERT_TRUE(VX::pb::COMMAND_ID_Parse(name, &id)) << text;
        const auto message = New(name);
        ASSERT_TRUE(google::protobuf::TextFormat::ParseFromString(text.substr(name.size()), message.get())) << text;
        Tell(VX::SocketEvent::kData, VX::NetManager::Serialize(id, *message));
        // Lets frames pass, so that the answer has been handled before Play looks at what it
        // brought about.
        Run(0.02);
    }
    // Takes the command's name without "_MSG", for either direction. The name must have a message
    // type, as the lookup's result is used unchecked.
    static std::unique_ptr<google::protobuf::Message> New(const std::string& name) {
        using namespace google::protobuf;
        const std::string package = VX::pb::Player::descriptor()->file()->package();
        const auto* type = DescriptorPool::generated_pool()->FindMessageTypeByName(package + "." + name + "_MSG");
        return std::unique_ptr<google::protobuf::Message>(
            MessageFactory::generated_factory()->GetPrototype(type)->New());
    }
    std::string TakeSent() {
        std::string sent;
        // SentName reads the front of the queue, so a message is removed only once its name and
        // content have been taken.
        for (; !mSocket->sent.empty(); mSocket->sent.pop_front()) {
            const auto message = New(SentName());
            // The first 8 bytes are the header, whose last four hold the command id that SentName
            // reads.
            EXPECT_TRUE(message->ParseFromString(mSocket->sent.front().substr(8)));
            Told::Add(sent, SentName());
            // A message with no content leaves just its name, without a trailing space.
            if (message->ByteSizeLong()) Told::Add(sent, message->ShortDebugString());
        }
        // Looks at the mask as it is now, once for the whole batch: two requests under one mask
        // give a single "(masked)" at the end.
        if (Masked()) Told::Add(sent, "(masked)");
        return sent;
    }
    std::string TakeTold() {
        // Toasts leave no word of their own when they appear, so their texts come after all events
        // and popups, whatever the real order was. Each is destroyed once read, so that the next
        // case doesn't find it again.
        for (auto* toast : Find("ToastRoot").GetAll<VX::ErrorCodeToast>()) {
            Told::Add(toast->node.Find("TextToast")->Get<engine::Text>()->text);
            toast->node.Destroy();
        }
        return std::exchange(Told::text, {});
    }
    bool Masked() const { return Open<VX::MaskManager>()->node.Find("NetMask")->Active(); }

private:
    struct Ear : engine::Object {
        explicit Ear(int event) : event(event) {}
        void Heard() { Told::Add(std::to_string(event)); }
        int event;
    };
    // A list, because it never moves an Ear when more are added, and the calls registered in Hear
    // refer to them.
    std::list<Ear> mEars;
};
