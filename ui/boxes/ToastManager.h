#pragma once
#include <string>

namespace VX {

// Short messages that rise over everything else and fade. The first ones are lost while their template
// still loads.
class ToastManager {
public:
    static void Preload();
    static void ShowToast(const std::string& text);
    static void ShowToastWithTextKey(const std::string& textKey);
    static void ShowErrorCodeTips(int errorCode);
    static void ShowUnlockLevel(int level);  // of what can't be used yet
};

}  // namespace VX
