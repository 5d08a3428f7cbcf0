/*
 * Sends command lines, either typed or preset. The four grant buttons and the send button all end
 * in SendDebugCMD, which hands lines for the client to ResolveClientDebug and sends the rest to
 * the server as they stand. The send button is enabled only while the input field holds text, as
 * checked at the start and after each edit.
 */
#include "data/DebugConfig.h"
#include "data/SplitInts.h"
#include "engine/program/Log.h"
#include "engine/widgets/InputField.h"
#include "game/shop/store/Purchase.h"
#include "net/NetManager.h"
#include "net/NetProxy.h"
#include "services/SdkPlugin.h"
#include "ui/screens/PopupBase.h"
#include "ui/widgets/ExButton.h"

namespace VX {

using engine::Bound, engine::Call;

// The testers' console. Lines that begin with "sys " are for the client, all others for the server.
class GmPopup : public PopupBase {
public:
    using PopupBase::PopupBase;
    void Awake() override { ShowOpenEffect(); }
    void Start() override;

private:
    void SendDebugCMD(const std::string& line);
    void ResolveClientDebug(std::string_view line);
    void UpdateButton() { m_BtnSend.exButton->SetEnable(!m_InputField.inputField->GetText().empty()); }

    CloseButton m_CloseBtn{*this, "CloseBtn"};
    Bound<ExButton> m_BtnSpin{*this, "BtnSpin"}, m_BtnCoin{*this, "BtnCoin"}, m_BtnDiamond{*this, "BtnDiamond"},
        m_BtnPetExp{*this, "BtnPetExp"}, m_BtnSend{*this, "BtnSend"};
    Bound<engine::InputField> m_InputField{*this, "InputField"};
};

COMPONENT(GmPopup);

void GmPopup::Start() {
    const auto grant = [this](const Bound<ExButton>& button, int item, int count) {
        // The finished line is stored in the handler, because item and count are gone by the time
        // of a tap.
        button.exButton->onClick +=
            {*this, [this, line = fmt::format("item {} {}", item, count)] { SendDebugCMD(line); }};
    };
    grant(m_BtnSpin, pb::BELONG_SPINS, 100);
    grant(m_BtnCoin, pb::BELONG_GOLD_COIN, 10'000'000);
    grant(m_BtnDiamond, pb::BELONG_DIAMOND, 1000);
    grant(m_BtnPetExp, pb::BELONG_PET_EXP, 10'000);
    m_BtnSend.exButton->onClick += {*this, [this] { SendDebugCMD(m_InputField.inputField->GetText()); }};
    m_InputField.inputField->SetText("coin 10000000");
    m_InputField.inputField->onEndEdit += Call<&GmPopup::UpdateButton>(*this);
    // Sets the button for the preset text; later calls come from onEndEdit.
    UpdateButton();
}

void GmPopup::SendDebugCMD(const std::string& line) {
    // The space belongs to the prefix, so a line such as "system 1" still goes to the server.
    if (line.starts_with("sys ")) return ResolveClientDebug(line);
    pb::CTS_GM_COMMAND_MSG request;
    request.set_command(line);
    NetManager::Instance()->SendMSg(request);
}

void GmPopup::ResolveClientDebug(std::string_view line) {
    // Gives the number behind a command, so "sys gate 12" yields 12. It gives nothing if the line
    // begins otherwise or ParseInt finds no number; the line then falls through to the next
    // checks, and one that matches none of them is ignored.
    const auto numberAfter = [line](std::string_view command) {
        return line.starts_with(command) ? ParseInt(line.substr(command.size())) : std::nullopt;
    };
    if (const auto chapter = numberAfter("sys gate ")) {
        // Numbers below 1 are all stored as -1: "sys gate 5" stores 5, "sys gate 0" stores -1.
        DebugConfig::lockGateNum = *chapter >= 1 ? *chapter : -1;
    } else if (const auto offer = numberAfter("sys buy ")) {
        // The id is looked up first, so an unknown offer is logged and never reaches Pay.
        if (!CfgData::CfgShop->Get(*offer)) return engine::Log::Error("goodsId : {0} cannot find", *offer);
        Pay(*offer);
    } else if (line == "sys change") {
        ClosePopup();
        NetProxy::ReqGetPlayerRoleList();
    } else if (line == "sys forceconsume") {
        SdkPlugin::HavixConsumeOrder();
    }
}

}  // namespace VX
