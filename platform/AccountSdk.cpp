/*
 * Answers account and payment calls, named by a string, with outcomes taken from the settings, or
 * from a question to the player where a payment is set to ask. Answers travel as JSON to a scene
 * node that the first argument names, and arrive later, not during the call. Paid orders are kept
 * in the preferences before they are posted to the game server, and stay there until it answers.
 * Its answer is only read on a later pass over the orders, which a completed payment or an order
 * check starts.
 */
#include "platform/AccountSdk.h"

#include <fmt/format.h>

#include <limits>
#include <map>
#include <nlohmann/json.hpp>
#include <sstream>

#include "engine/assets/Assets.h"
#include "engine/base/Random.h"
#include "engine/program/Application.h"
#include "engine/program/Http.h"
#include "engine/program/Log.h"
#include "engine/program/Preferences.h"
#include "engine/program/Settings.h"
#include "engine/scene/Need.h"
#include "engine/scene/Scene.h"
#include "engine/widgets/Button.h"
#include "platform/Later.h"
#include "platform/PaymentSheet.h"

namespace platform {
namespace {

using nlohmann::ordered_json;

enum Code { kDone = 1, kLate = 0, kFailed = -1 };

// The setting must be one of the four words, as map::at throws on others. Cancelled and failed
// give the same code, so the receiver can't tell them apart.
Code Outcome(const char* operation) {
    static const std::map<std::string, Code> kCodes{
        {"done", kDone}, {"late", kLate}, {"cancelled", kFailed}, {"failed", kFailed}};
    return kCodes.at(engine::Settings::Get<engine::Layout>("accountSdk").at(operation));
}

// The JSON text is made at once, but the node is looked up only on delivery, since it may be gone
// by then; the answer is then dropped. The callback is kept as a bare pointer, so it must be a
// string literal or live as long.
void Send(const std::string& node, const char* callback, const ordered_json& answer) {
    Later([=, text = answer.dump()] {
        if (engine::Node* receiver = engine::Scene::Find(node)) receiver->Send(callback, text);
    });
}

// What was paid for, with a number of its own each: "401,42,1234567 …". The game server, which delivers the goods, is
// told of each order until it answers, also after the game was closed.
constexpr const char* kOrders = "shopOrders";
// Held in memory only: after a restart it is empty, so the orders still in the preferences are
// posted anew.
std::map<std::string, engine::Pending<engine::Http::Answer>> reports;  // by order

void AskWhomToInvite() {  // which only a phone knows
    engine::Node& sheet =
        engine::Node::Make(engine::ObjectTemplate("invitation", R"({"@use": "InvitationSheet"})").layout,
                           "InvitationSheet", engine::Scene::Kept());
    engine::Need<engine::Button>(sheet, "BtnCancel").onClick += engine::Call<&engine::Node::Destroy>(sheet);
}

// The random number keeps two purchases of the same goods apart: "401,42" becomes "401,42,1234567
// ". The space ends an order when ReportOrders reads the list, so info must not contain any.
void AddOrder(const std::string& info) {
    const int number = engine::Random::Between(1, std::numeric_limits<int>::max());
    const auto orders = engine::Preferences::Get<std::string>(kOrders, "");
    engine::Preferences::Set(kOrders, fmt::format("{}{},{} ", orders, info, number));
}

bool IsAnswered(const std::string& order, const engine::Pending<engine::Http::Answer>& report) {
    if (!report.Succeeded()) return false;
    constexpr int kNotNow = 503;  // another of the account's characters plays
    const auto& [status, reason] = report.Result();
    // A 503 keeps the order for another try. Any other status settles it: 200 silently, 400 for
    // instance with an error in the log.
    if (status == kNotNow) return false;
    if (status != 200) engine::Log::Error("the game server refuses the order {}: {}", order, reason);
    return true;
}

// Reads the list, leaves out the answered orders and writes back the rest. It never waits for a
// post, so an order sent in this pass can be dropped at the next one at the earliest.
void ReportOrders() {
    std::istringstream orders(engine::Preferences::Get<std::string>(kOrders, ""));
    std::string open;
    for (std::string order; orders >> order;) {
        const auto [report, isNew] = reports.try_emplace(order);
        if (IsAnswered(order, report->second)) continue;
        open += order + ' ';
        // An order is posted when it is new or its last try has ended without settling it. One
        // still under way is kept but not posted a second time.
        if (isNew || report->second.Done())
            report->second = engine::Http::Post(engine::Settings::Get<std::string>("paidOrders"), order, 10);
    }
    engine::Preferences::Set(kOrders, open);
}

}  // namespace

void AccountSdk::Call(const std::string& method, const std::vector<std::string>& arguments) {
    constexpr size_t kKept = 100;
    // At 100 entries the oldest goes before the new one is added, so the record never grows beyond
    // that.
    if (calls.size() == kKept) calls.erase(calls.begin());
    calls.push_back(fmt::format("{}({})", method, fmt::join(arguments, ", ")));

    const std::string node = arguments.empty() ? "" : arguments[0];
    if (method == "HavixInit") {
        Send(node, "onInitFinish", {{"code", Outcome("start")}});
    } else if (method == "HavixLogin") {
        Login(node, ordered_json::parse(arguments[1]).at("loginType"), "onLoginFinish", Outcome("login"));
    } else if (method == "HavixBindAccount") {
        Login(node, ordered_json::parse(arguments[1]).at("bindType"), "onBindAccountFinish", Outcome("bind"));
    } else if (method == "HavixLogout") {
        Send(node, "onLogoutFinish", {{"code", kDone}});
    } else if (method == "HavixPay") {
        Pay(arguments);
    } else if (method == "HavixCheckOrder") {
        // Only starts the posts; the answer below doesn't wait for the server.
        ReportOrders();
        Send(node, "onCheckOrderFinish", ordered_json::object());
    } else if (method == "HavixQueryProductList") {
        Send(node, "onQueryProductFinish", ordered_json::object());
    } else if (method == "HavixFacebookShare") {
        Send(node, "onShareFinish", {{"code", Outcome("share")}});
    } else if (method == "HavixInviteFriends") {
        AskWhomToInvite();
    } else if (method == "HavixExit") {
        Send(node, "onExitFinish", ordered_json::object());
    }
}

// One account a device, whichever way it logs in.
void AccountSdk::Login(const std::string& node, const std::string& type, const char* callback, int code) {
    const std::string device = engine::Application::DeviceId();
    ordered_json answer{{"code", code}};
    // With any other code the answer holds the code alone, so a receiver must check it before
    // reading the token or the ids.
    if (code == kDone) {
        answer["token"] = "token-" + device;
        answer["userId"] = "user-" + device;
        answer["channelUserId"] = "channel-" + device;
        answer["userType"] = type;
        answer["nickname"] = type == "visitor" ? "Guest" : "Player";
    }
    Send(node, callback, answer);
}

void AccountSdk::Pay(const std::vector<std::string>& arguments) {
    if (engine::Settings::Get<engine::Layout>("accountSdk").at("pay") != "ask")
        return EndPayment(arguments, Outcome("pay"));
    // The arguments are copied into the callback because the player answers after this function
    // has returned.
    AskToBuy(arguments.at(4), [arguments](bool buys) { EndPayment(arguments, buys ? kDone : kFailed); });
}

// A late payment is stored but not reported yet; the next order check or completed payment sends
// it. A failed one leaves no order. Storing comes first, because ReportOrders reads its orders
// from the preferences.
void AccountSdk::EndPayment(const std::vector<std::string>& arguments, int code) {
    if (code != kFailed) AddOrder(arguments.at(2));
    if (code == kDone) ReportOrders();
    Send(arguments[0], "onPayFinish", {{"code", code}});
}

}  // namespace platform
