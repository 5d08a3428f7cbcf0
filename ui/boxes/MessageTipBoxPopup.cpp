/*
 * Shows a question with OK and, if wanted, Cancel, and reports the button pressed. Awake wires the
 * buttons once, while SetParameter fills in the words and keeps the callback that Answer calls
 * later. The buttons look the callback up when pressed, so it need not be there when they are
 * wired.
 */
#include "data/CfgData.h"
#include "data/popups/CommonPopups.h"
#include "engine/scene/Bound.h"
#include "ui/screens/PopupBase.h"
#include "ui/widgets/ExButton.h"

namespace VX {

// A question to the player. Whoever asked hears of the answer before the box closes.
class MessageTipBoxPopup : public PopupBase {
public:
    using PopupBase::PopupBase;
    void Awake() override {
        ShowOpenEffect();
        m_OkBtn.exButton->onClick += {*this, [this] { Answer(MessageTipBoxParameter::Click::OK); }};
        m_Cancel.exButton->onClick += {*this, [this] { Answer(MessageTipBoxParameter::Click::Cancel); }};
    }
    void SetParameter(const engine::Payload& parameter) override {
        const MessageTipBoxParameter& box = ParameterOf(PopupConst::MessageTipBoxPopup, parameter);
        // Words left empty by the asker fall back to a usual text: no BtnOkName means the text of
        // "ok_text".
        const auto show = [](engine::Text* label, const std::string& text, const char* usual) {
            label->text = text.empty() ? CfgData::GetText(usual) : text;
        };
        m_ContentText.text->text = box.Context;
        // Every type other than OKAndCancel leaves OK as the only button.
        m_Cancel.node->SetActive(box.SelBtnType == MessageTipBoxParameter::OKAndCancel);
        // Kept in a member because the press comes long after this call has returned.
        m_OnClick = box.OnClickCallback;
        show(m_TxtTitle.text, box.Title, "hint_text");
        show(m_CancelBtnText.text, box.BtnCancelName, "cancel_text");
        show(m_OkBtnText.text, box.BtnOkName, "ok_text");
    }

private:
    void Answer(MessageTipBoxParameter::Click button) {
        // The callback runs while the box is still open, so a popup it shows is asked for before
        // this one closes.
        m_OnClick(button);
        ClosePopup();
    }

    engine::Bound<engine::Text> m_TxtTitle{*this, "TxtTitle"}, m_ContentText{*this, "ContentText"};
    engine::Bound<ExButton> m_OkBtn{*this, "OkBtn"}, m_Cancel{*this, "Cancel"};
    engine::Bound<engine::Text> m_OkBtnText{*this, "OkBtnText"}, m_CancelBtnText{*this, "CancelBtnText"};
    engine::Callback<MessageTipBoxParameter::Click> m_OnClick;
};

COMPONENT(MessageTipBoxPopup);

}  // namespace VX
