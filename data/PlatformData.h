#pragma once
#include <string>

namespace VX {

namespace SDKLoginType {
inline constexpr const char *None = "none", *Facebook = "facebook", *Apple = "apple", *Guest = "visitor";
}

// What the platform's login answered. One lives per login, in Global::platformData.
class PlatformData {
public:
    bool IsSdkLoginSuccess = false;
    std::string PlatformUserId, PlatformChannelUserId, PlatformServerId, Nickname;
    std::string PlatformToken;  // never stored nor logged
    bool IsBinding = false;     // the account is no guest

    const std::string& UserType() const { return mUserType; }
    void UpdateUserType(const std::string& type) {
        mUserType = type;
        IsBinding = type != SDKLoginType::Guest;
    }

private:
    std::string mUserType;
};

}  // namespace VX
