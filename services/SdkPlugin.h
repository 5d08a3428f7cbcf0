#pragma once
#include <string>

#include "engine/scene/Node.h"
#include "platform/AccountSdk.h"

namespace VX {

// How the game reaches the phone's account and payment service: logins, account binding, payment, shared
// links. Its answers arrive by name as messages to this node. A build without the service (UseSdk) asks
// nothing of it.
class SdkPlugin : public engine::Component {
public:
    explicit SdkPlugin(engine::Node& node) : Component(node) { Instance = this; }

    static void InitHavix();
    static void HavixLogin(const std::string& type, int autoLogin);  // autoLogin 1: without a press
    static void HavixBindAccount(const std::string& bindingType);
    static void HavixLogout();  // restarts the game, and forgets the login that was remembered
    static void HavixCreateRole();
    static void HavixEnterGame();
    // The goods come from the game server. `customInfo` is the offer's id, to which the player's is added.
    static void HavixPay(const std::string& amount, const std::string& customInfo, const std::string& productName,
                         const std::string& productId, const std::string& ext = "{}");
    static void PurchaseArrived();  // the game server has told of one
    static void HavixCheckOrder();  // delivers what was paid and never arrived
    static void HavixQueryProductList(const std::string& jsonStr);
    static void HavixConsumeOrder();
    static void FacebookShare(const std::string& title, const std::string& description, const std::string& contentURL,
                              const std::string& imageURL);
    static void FacebookFriendsShare(const std::string& url);
    static void HavixExit();

    void OnMessage(std::string_view method, const std::string& text) override;

private:
    static inline engine::Ref<SdkPlugin> Instance;
    static bool Ready();
    static void Call(const std::string& method, const std::vector<std::string>& arguments);

    static void onInitFinish(const std::string& text);
    static void onLoginFinish(const std::string& text);
    static void onBindAccountFinish(const std::string& text);
    static void onPayFinish(const std::string& text);
    static void onShareFinish(const std::string& text);
    static void onExitFinish(const std::string& text);
    static void onLogoutFinish(const std::string& text);
    static void onCheckOrderFinish(const std::string& text);
    static void onQueryProductFinish(const std::string& text);

    static inline std::unique_ptr<platform::AccountSdk> sSdk;  // once it was started
    static inline bool sHasArrived = false;                    // what was last paid for
};

}  // namespace VX
