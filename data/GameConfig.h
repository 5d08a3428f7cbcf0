#pragma once
#include <string>

namespace VX {

enum class SdkType { None = 0, VXSDK_CN = 1, VXSDK_EN = 2, VX_PC = 99 };

// The server environments. VX_WWW_BanShuEnv is where the client is reviewed.
enum ApkNetEnum {
    VX_N_DebugEnv = 0,
    VX_N_ReleaseEnv = 1,
    VX_Wifi_ReleaseEnv = 2,
    VX_WWW_BanShuEnv = 3,
    VX_WWW_ReleaseEnv = 4,
    VX_EN_Release_New = 6,
    VX_EN_Debug = 7,
    VX_N_TestTime = 8,
    VX_N_PersonalTest = 9,
};

// What a build of the client decides, from its built-in text "Configs/GameConfig".
struct GameConfig {
    enum AnalyticsEnvironment { Sandbox, Production };

    VX::SdkType SdkType = VX::SdkType::None;
    bool UseSdk = true;  // else the device itself logs in
    ApkNetEnum NetType = VX_N_DebugEnv;
    int BundleVersionCode = 1;
    std::string Version = "1.0.1";
    bool IsRelease = false;
    std::string AdjustKey;
    bool UseAdjust = false;
    AnalyticsEnvironment AdjustEnvironment = Sandbox;
    bool UseObb = false;
    std::string RemoteLoadPath;

    static GameConfig Parse(const std::string& text);  // throws when it makes no sense
    static std::string WithoutSecrets(const std::string& text);
};

struct RemoteLoadPathConfig {
    static inline std::string RemoteLoadPath = "remote load path";  // the root of remote content
};

}  // namespace VX
