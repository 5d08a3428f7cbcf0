#pragma once
#include <functional>
#include <map>
#include <string>
#include <vector>

namespace platform {

// Stands in for the phone's account and payment library. Its methods are called by name with texts; the
// answers go by name to the node that the first text names. The setting "accountSdk" says what they are.
class AccountSdk {
public:
    void Call(const std::string& method, const std::vector<std::string>& arguments);
    static inline std::vector<std::string> calls;  // "HavixPay(SdkPlugin, 4.99, …)", the last ones

private:
    void Login(const std::string& node, const std::string& type, const char* callback, const std::string& outcome);
    void Pay(const std::vector<std::string>& arguments);
};

}  // namespace platform
