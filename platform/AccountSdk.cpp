#include "platform/AccountSdk.h"

#include <fmt/format.h>

#include <nlohmann/json.hpp>

#include "engine/Application.h"
#include "engine/Http.h"
#include "engine/Log.h"
#include "engine/Scene.h"
#include "engine/Settings.h"
#include "platform/Later.h"

namespace platform {
namespace {

using nlohmann::ordered_json;

enum Code { kDone = 1, kOther = 0, kFailed = -1 };

std::string Outcome(const char* operation) {
    return engine::Settings::Get<engine::Layout>("accountSdk").at(operation).get<std::string>();
}

int CodeOf(const std::string& outcome) { return outcome == "done" ? kDone : outcome == "failed" ? kFailed : kOther; }

void Send(const std::string& node, const char* callback, const ordered_json& answer) {
    Later([=, text = answer.dump()] {
        if (engine::Node* receiver = engine::Scene::Find(node)) receiver->Send(callback, text);
    });
}

}  // namespace

void AccountSdk::Call(const std::string& method, const std::vector<std::string>& arguments) {
    constexpr size_t kKept = 100;
    if (calls.size() == kKept) calls.erase(calls.begin());
    calls.push_back(fmt::format("{}({})", method, fmt::join(arguments, ", ")));

    const std::string node = arguments.empty() ? "" : arguments[0];
    if (method == "HavixInit") {
        Send(node, "onInitFinish", {{"code", CodeOf(Outcome("start"))}});
    } else if (method == "HavixLogin") {
        Login(node, ordered_json::parse(arguments[1]).at("loginType"), "onLoginFinish", Outcome("login"));
    } else if (method == "HavixBindAccount") {
        Login(node, ordered_json::parse(arguments[1]).at("bindType"), "onBindAccountFinish", Outcome("bind"));
    } else if (method == "HavixLogout") {
        Send(node, "onLogoutFinish", {{"code", kDone}});
    } else if (method == "HavixPay") {
        Pay(arguments);
    } else if (method == "HavixCheckOrder") {
        Send(node, "onCheckOrderFinish", ordered_json::object());
    } else if (method == "HavixFacebookShare") {
        Send(node, "onShareFinish", {{"code", CodeOf(Outcome("share"))}});
    } else if (method == "HavixExit") {
        Send(node, "onExitFinish", ordered_json::object());
    }
}

// One account a device, whichever way it logs in.
void AccountSdk::Login(const std::string& node, const std::string& type, const char* callback,
                       const std::string& outcome) {
    const std::string device = engine::Application::DeviceId();
    ordered_json answer{{"code", CodeOf(outcome)}};
    if (outcome == "done") {
        answer["token"] = "token-" + device;
        answer["userId"] = "user-" + device;
        answer["channelUserId"] = "channel-" + device;
        answer["userType"] = type;
        answer["nickname"] = type == "visitor" ? "Guest" : "Player";
    }
    Send(node, callback, answer);
}

// A paid order reaches the game server first, which delivers the goods.
void AccountSdk::Pay(const std::vector<std::string>& arguments) {
    const std::string outcome = Outcome("pay");
    if (outcome == "done") engine::Http::Post(engine::Settings::Get<std::string>("paidOrders"), arguments.at(2), 10);
    Send(arguments[0], "onPayFinish", {{"code", CodeOf(outcome)}});
}

}  // namespace platform
