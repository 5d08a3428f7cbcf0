/*
 * Runs the client and its server in one thread and moves their time on only in Run, frame by
 * frame. The constructor puts its own functions in the place of sockets, HTTP and the log, then
 * opens the first scene. Do takes one line at a time: a mishap is only stored in mFault until a
 * request passes through FaultyLine, while touches act at once. What they set off needs a later
 * wait to play out.
 */
#include "monkey/Phone.h"

#include <nlohmann/json.hpp>
#include <sstream>

#include "data/Global.h"
#include "engine/assets/Assets.h"
#include "engine/base/Random.h"
#include "engine/program/Address.h"
#include "engine/program/Application.h"
#include "engine/program/Http.h"
#include "engine/program/Log.h"
#include "engine/program/Settings.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Scene.h"
#include "engine/stage/Screen.h"
#include "engine/touch/Touch.h"
#include "monkey/DirectLine.h"
#include "net/NetProxy.h"
#include "sandbox/Commands.h"

namespace VX {

using engine::Time;

namespace {

constexpr int64_t kBegin = 1'700'000'000'000;  // ms since 1970
constexpr double kFrame = 1 / 30.0;
constexpr int kTicks = 10;  // of the server, a second

// A missing or unreadable word gives 0, so a hold without a number takes no time.
double Number(std::istream& words) {
    double number = 0;
    words >> number;
    return number;
}

}  // namespace

struct Phone::FaultyLine final : DirectLine {
    FaultyLine(Phone& phone, Sink sink) : DirectLine(phone.server, std::move(sink)), phone(phone) {}
    void SendBinary(std::string bytes) override {
        int id = 0;
        // The command is in bytes 4 to 7, highest first: 0, 0, 1, 2 is 258. Without the cast a
        // byte from 0x80 up could turn negative and fill the higher bits.
        for (const char byte : bytes.substr(4, 4)) id = id << 8 | uint8_t(byte);
        // Before the login Arrives isn't asked, so a stored refuse, lose or late waits for a later
        // request.
        if (loggedIn && !phone.Arrives(pb::COMMAND_ID(id))) return;
        DirectLine::SendBinary(std::move(bytes));
        // The server has the request by now, but the line breaks after it. The fault is cleared
        // first, so that a request sent during the cut isn't cut as well.
        if (phone.mFault == "cut") phone.mFault.clear(), phone.server.Cut();
    }
    Phone& phone;
};

// The functions set here are shared by the whole program and hold this Phone, so it must outlive
// their use, and a second Phone would take them over. They have to be in place before the scene
// opens. The constructor returns only once the login button is found.
Phone::Phone() {
    server.memory.time = kBegin;
    Time::startUtcMs = kBegin;
    Do("chance 1");
    engine::Settings::Set("accountSdk", {{"pay", "done"}});
    engine::Log::sink = [this](engine::Log::Level level, const std::string& text) {
        if (level == engine::Log::kException) thrown.push_back(text);
    };
    Socket::make = [this](const std::string&, Socket::Sink sink) {
        return std::make_shared<FaultyLine>(*this, std::move(sink));
    };
    engine::Http::ask = [this](const std::string& verb, const std::string& address, const std::string& body) {
        const auto reply = mWeb.Answer(server, {verb, engine::Address::Read(address)->path, body, "127.0.0.1"});
        return engine::Http::Answer{reply.status, reply.body};
    };
    const std::string layout = engine::Assets::BuiltInText("Scenes/SplashScene");
    engine::Scene::Open(engine::ObjectTemplate("SplashScene", layout).layout, "SplashScene");
    while (!engine::Screen::Find("BtnGuestLogin")) Run(0.1);
}

void Phone::Run(double seconds) {
    engine::Log::level = engine::Log::kException;  // which the game chooses anew when it starts
    for (; seconds > 0; seconds -= kFrame) {
        engine::Frame::Run(kFrame);
        // True in the frame that crosses a tenth of a second: from 0.39 to 0.42 the floor goes
        // from 3 to 4, and the server gets its 100 ms.
        if (std::floor(Time::real * kTicks) > std::floor((Time::real - kFrame) * kTicks)) server.Pass(1000 / kTicks);
        // 0 means that nothing is held back.
        if (mReleaseAt && Time::real >= mReleaseAt) mReleaseAt = 0, server.Release();
    }
}

bool Phone::Arrives(pb::COMMAND_ID request) {
    // Taken out at once, so that a mishap meets one request only. With none stored, kind stays
    // empty and the request simply arrives.
    std::istringstream fault(std::exchange(mFault, ""));
    std::string kind;
    fault >> kind;
    // The server is told before the request reaches it, as SendBinary passes it on after this
    // returns.
    if (kind == "refuse") server.Refuse(request, pb::FAILURE);
    if (kind == "late") server.Hold(request), mReleaseAt = Time::real + Number(fault);
    if (kind == "cut") mFault = kind;  // once it has been heard
    return kind != "lose";
}

void Phone::Do(const std::string& line) {
    std::istringstream words(line);
    std::string verb;
    words >> verb;
    if (verb == "refuse" || verb == "lose" || verb == "late" || verb == "cut") {
        // A mishap that no request has used yet is replaced.
        mFault = line;
    } else if (verb == "server") {
        sandbox::Command(server, line.substr(verb.size()));
    } else if (verb == "window") {
        int width = 0, height = 0;
        words >> width >> height;
        engine::Screen::FitInto(width, height);
    } else if (verb == "characters") {
        if (Global::playerData->isLogin) NetProxy::ReqGetPlayerRoleList();
    } else if (verb == "chance") {
        const auto seed = unsigned(Number(words));
        engine::Random::Seed(seed), server.random.seed(seed);
    } else if (verb == "wait") {
        Run(Number(words));
    } else {
        // Any other verb ends here, "press" among them, which is a touch with nothing between down
        // and up.
        engine::Guarded("touch", [&] { Touch(verb, words); });
    }
}

void Phone::Touch(const std::string& verb, std::istringstream& words) {
    std::string name;
    words >> name;
    engine::Node* node = engine::Screen::Find(name);
    if (!node) return;
    if (verb == "type") return void(engine::Touch::Type(*node, "7"));
    // A text in return means the press did not take, so there is no finger to move or lift.
    if (!engine::Touch::Press(*node).empty()) return;
    if (verb == "hold") Run(Number(words));
    if (verb == "drag") {
        constexpr int kSteps = 6;
        // Braces read from left to right, so x is taken from the words before y; a call in
        // parentheses wouldn't promise that.
        const engine::Vector2 way{float(Number(words)), float(Number(words))};
        // "drag X 0 90" moves 15 a frame for six frames, so the game sees a movement and not a
        // jump.
        for (int i = 0; i < kSteps; ++i) engine::Touch::MoveBy(way * (1.0f / kSteps)), Run(kFrame);
    }
    engine::Touch::Up();
}

}  // namespace VX
