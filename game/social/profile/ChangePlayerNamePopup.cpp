/*
 * Takes a name from the player and sends it to the server, for a first name as well as for a later
 * change. SetParameter stores which of the two it is in mType. That decides whether there is a
 * close button, and whether Send also saves a step of the guide. Send does not close the popup
 * itself.
 */
#include "data/CfgData.h"
#include "data/GuideConst.h"
#include "data/popups/ProfilePopups.h"
#include "data/tables/PresentationTables.h"
#include "engine/base/Utf8.h"
#include "net/NetProxy.h"
#include "ui/screens/PopupBase.h"
#include "ui/texts/LimitWidth.h"

namespace VX {

// Asks the player for a name. It closes once the server has taken the name.
class ChangePlayerNamePopup : public PopupBase {
public:
    using PopupBase::PopupBase;
    void Awake() override { ShowOpenEffect(); }
    void SetParameter(const engine::Payload& parameter) override {
        mType = ParameterOf(PopupConst::ChangePlayerNamePopup, parameter);
        // A player who is creating a first name gets no close button, and so cannot use it to skip
        // the naming.
        m_CloseBtn.node->SetActive(mType == ChangeNickNameType::ChangeNickname);
    }
    void Start() override {
        m_BtnOk.exButton->onClick += engine::Call<&ChangePlayerNamePopup::Send>(*this);
        LimitWidth(*m_InputField.inputField, upperLimit, *m_BtnOk.exButton);
    }

private:
    void Send() {
        // Blanks at both ends are cut off, so a name typed with a space before and after it is
        // sent without them.
        NetProxy::ReqChangeName(std::string(engine::Trim(m_InputField.inputField->GetText())));
        // Saved along with a first name alone, so a later change of name leaves the guide's
        // progress as it is.
        if (mType == ChangeNickNameType::CreateNickname)
            NetProxy::ReqSaveGuide(CfgData::CfgNewPlayerGuide->Row(GuideConst::InitialPlot1).node());
    }

    static constexpr int upperLimit = 12;
    ChangeNickNameType mType = ChangeNickNameType::ChangeNickname;

    engine::Bound<engine::InputField> m_InputField{*this, "InputField"};
    CloseButton m_CloseBtn{*this, "CloseBtn"};
    engine::Bound<ExButton> m_BtnOk{*this, "BtnOk"};
};

COMPONENT(ChangePlayerNamePopup);

}  // namespace VX
