/*
 * Counts down in the popup's own text, then unlocks the button, whose click closes the popup and
 * broadcasts a retry. A login result that reports success closes it too, even in the middle of the
 * count.
 */
#include "core/EventManager.h"
#include "data/CfgData.h"
#include "data/events/ProgramEvents.h"
#include "engine/widgets/Text.h"
#include "ui/screens/PopupBase.h"
#include "ui/widgets/ExButton.h"

namespace VX {

// The account service has refused the login: after five seconds the player may try again.
class ConnectionErrorPopup : public PopupBase {
public:
    using PopupBase::PopupBase;
    void Awake() override {
        m_BtnOk.exButton->SetEnable(false);
        m_TextContent.text->text = "5";
    }
    void Start() override {
        StartRoutine(CountDown());
        EventManager::Listen(EventIds::Event_SDK_LoginResult,
                             engine::Call<&ConnectionErrorPopup::OnLoginResult>(*this));
    }

private:
    engine::Routine CountDown() {
        // The 5 is there from Awake. After each second comes 4, 3, 2, 1 and at last the retry
        // text, which makes five waits.
        for (int left = 4; left >= 0; --left) {
            co_await engine::Seconds(1);
            m_TextContent.text->text = left ? std::to_string(left) : CfgData::GetText("text_retry");
        }
        // Attached only now, so no click can reach the handler during the count.
        m_BtnOk.exButton->onClick += engine::Call<&ConnectionErrorPopup::OnClickConfirm>(*this);
        m_BtnOk.exButton->SetEnable(true);
    }
    void OnLoginResult(bool succeeded) {  // a later try may have
        if (succeeded) ClosePopup();
    }
    void OnClickConfirm() {
        ClosePopup();
        // LoginWindow listens for this and begins its login anew.
        EventManager::Broadcast(EventIds::Event_Net_Retry);
    }

    engine::Bound<engine::Text> m_TextContent{*this, "TextContent"};
    engine::Bound<ExButton> m_BtnOk{*this, "BtnOk"};
};

COMPONENT(ConnectionErrorPopup);

}  // namespace VX
