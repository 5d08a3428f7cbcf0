#pragma once
#include "data/popups/CommonPopups.h"
#include "ui/screens/UIManager.h"

namespace VX {

// Asks the player, and goes on only with a press of OK. This is the question to take. The other boxes:
//     MessageTipBoxPopup    the same with a title, words on its buttons, or an answer to "Cancel"
//     CommonSurePopup       a notice with one button, which has to be pressed
//     MessageBoxPopup       a notice that the player may leave by its cross
//     TipPopup::Ask         before the game's tables and texts are there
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
