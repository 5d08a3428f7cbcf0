/*
 * The shared base of popups with a text and an OK action. SetParameter stores what OK will do, and
 * OnOk reads it at the press. A subclass that overrides Awake has to call this one, or OK stays
 * unwired.
 */
#pragma once
#include "data/popups/CommonPopups.h"
#include "engine/scene/Bound.h"
#include "ui/screens/PopupBase.h"
#include "ui/widgets/ExButton.h"

namespace VX {

// A text with one action behind its OK button.
class SurePopup : public PopupBase {
public:
    using PopupBase::PopupBase;
    void Awake() override {
        ShowOpenEffect();
        m_BtnOk.exButton->onClick += engine::Call<&SurePopup::OnOk>(*this);
    }
    void SetParameter(const engine::Payload& parameter) override {
        mParam = ParameterOf(PopupConst::CommonSurePopup, parameter);
        m_TextContent.text->text = mParam.contentStr;
    }

private:
    void OnOk() {
        // Settled before the action runs, so an action that changes mParam can't alter it. With no
        // action, OK just closes the box.
        const bool closes = mParam.isCallbackAndClose || !mParam.action;
        mParam.action();
        if (closes) ClosePopup();
    }

    engine::Bound<engine::Text> m_TextContent{*this, "TextContent"};
    engine::Bound<ExButton> m_BtnOk{*this, "BtnOk"};
    SureParam mParam;
};

}  // namespace VX
