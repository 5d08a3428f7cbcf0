#pragma once
#include <string>
#include <vector>

namespace platform {

// Stands in for the phone's account and payment library. Its methods are called by name with texts; the
// answers go by name to the node that the first text names. The setting "accountSdk" says how each operation
// ends: done, cancelled, failed, or late, which for a payment means that only HavixCheckOrder finds it paid. With "ask"
// the player decides about a payment, as on a phone.
class AccountSdk {
public:
    void Call(const std::string& method, const std::vector<std::string>& arguments);
    static inline std::vector<std::string> calls;  // "HavixPay(SdkPlugin, 4.99, …)", the last ones

private:
    void Login(const std::string& node, const std::string& type, const char* callback, int code);
    static void Pay(const std::vector<std::string>& arguments);
    static void EndPayment(const std::vector<std::string>& arguments, int code);
};

}  // namespace platform
