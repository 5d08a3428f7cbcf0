/*
 * Asks for confirmation before one mail, or all read mails, are deleted. The parameter decides
 * which: SetParameter keeps the mail or null and sets the matching question, and Delete later
 * picks the request by the same field. The close and cancel buttons have no handler that sends a
 * request.
 */
#include "data/CfgData.h"
#include "data/popups/MessagePopups.h"
#include "net/NetProxy.h"
#include "ui/screens/PopupBase.h"
#include "ui/screens/UIManager.h"
#include "ui/widgets/ExButton.h"

namespace VX {

// Asks whether a mail, or all that were read, are really to be deleted.
class MailDeletePopup : public PopupBase {
public:
    using PopupBase::PopupBase;
    void SetParameter(const engine::Payload& parameter) override;
    void Start() override;

private:
    void Delete();

    engine::Bound<engine::Text> m_TextContent{*this, "TextContent"};
    CloseButton m_CloseBtn{*this, "CloseBtn"}, m_BtnCancel{*this, "BtnCancel"};
    engine::Bound<ExButton> m_BtnOk{*this, "BtnOk"};
    Record<pb::Mail> curMail;  // null: all that were read
};

COMPONENT(MailDeletePopup);

void MailDeletePopup::SetParameter(const engine::Payload& parameter) {
    curMail = ParameterOf(PopupConst::MailDeletePopup, parameter);
    m_TextContent.text->text =
        CfgData::GetText(curMail ? "youjian_shanchu_quedingshanchu" : "youjian_shanchu_suoyouyidu");
}

void MailDeletePopup::Start() { m_BtnOk.exButton->onClick += engine::Call<&MailDeletePopup::Delete>(*this); }

void MailDeletePopup::Delete() {
    // This is the same null test that chose the question, so the request matches what the player
    // was asked.
    curMail ? NetProxy::ReqMailDelete(curMail->mailid()) : NetProxy::ReqMailDeleteAll();
    ClosePopup();
    // The question about a single mail is raised from MailReadPopup, which would otherwise go on
    // showing the mail being deleted.
    UIManager::ClosePopup(PopupConst::MailReadPopup);
}

}  // namespace VX
