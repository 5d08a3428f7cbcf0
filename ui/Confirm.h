#pragma once
#include "data/PopupConst.h"
#include "ui/UIManager.h"

namespace VX {

// Asks the player, and goes on only when he presses OK.
inline void Confirm(const std::string& question, engine::Callback<> onOk) {
    using Box = MessageTipBoxParameter;
    const auto answer = [onOk = std::move(onOk)](Box::Click button) {
        if (button == Box::Click::OK) onOk();
    };
    Box box;
    box.SelBtnType = Box::OKAndCancel;
    box.Context = question;
    box.OnClickCallback = {engine::Process(), answer};
    UIManager::ShowPopup(PopupConst::MessageTipBoxPopup, box);
}

}  // namespace VX
