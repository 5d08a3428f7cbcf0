/*
 * Makes a new toast from a template for every message, sets its words and lets it rise; the toast
 * then ends itself. The template is loaded once and kept here for all later toasts.
 */
#include "ui/boxes/ToastManager.h"

#include "core/ResourceManager.h"
#include "data/CfgData.h"
#include "ui/boxes/ErrorCodeToast.h"
#include "ui/screens/UIManager.h"

namespace VX {
namespace {

std::shared_ptr<const engine::ObjectTemplate> toast;  // the template, once it has loaded

ErrorCodeToast* NewToast() {
    // Until the template is there, a request only starts the load and its message is not shown.
    // Calling Preload early avoids that.
    if (!toast) {
        ToastManager::Preload();
        return nullptr;
    }
    engine::Node* root = UIManager::ToastRoot();
    return root ? engine::Node::Make(toast->layout, "ErrorCodeToast", *root).Get<ErrorCodeToast>() : nullptr;
}

}  // namespace

void ToastManager::Preload() {
    ResourceManager::LoadAssetAsync<engine::ObjectTemplate>(
        "ErrorCodeToast",
        {engine::Process(), [](std::shared_ptr<const engine::ObjectTemplate> loaded) { toast = loaded; }});
}

void ToastManager::ShowToast(const std::string& text) {
    // The words go in before Rise starts the movement.
    if (auto* toast = NewToast()) toast->SetToastConetnt(text), toast->Rise();
}

void ToastManager::ShowToastWithTextKey(const std::string& textKey) { ShowToast(CfgData::GetText(textKey)); }

void ToastManager::ShowUnlockLevel(int level) { ShowToast(CfgData::GetText("jiesuo_tips", level)); }

void ToastManager::ShowErrorCodeTips(int errorCode) {
    if (auto* toast = NewToast()) toast->SetErrorCode(errorCode), toast->Rise();
}

}  // namespace VX
