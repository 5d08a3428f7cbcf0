/*
 * Runs the settings: music and sound, the bound account, the language, and extra buttons on test
 * servers. Awake decides which of the extra buttons are seen, then Start binds the buttons and
 * shows the present state. That state lives outside the popup, in SoundManager, LanguageData and
 * platformData; handlers change it there and the Show methods read it back, so the view keeps no
 * copy that could differ.
 */
#include <algorithm>
#include <array>

#include "core/EventManager.h"
#include "data/CfgData.h"
#include "data/ClientNetConfig.h"
#include "data/Global.h"
#include "data/LanguageData.h"
#include "data/Languages.h"
#include "data/events/PlayerEvents.h"
#include "data/events/ProgramEvents.h"
#include "data/popups/SettingsPopups.h"
#include "data/tables/TextTables.h"
#include "engine/program/Application.h"
#include "engine/scene/Need.h"
#include "engine/widgets/LayoutGroup.h"
#include "net/NetConst.h"
#include "net/NetProxy.h"
#include "services/SdkPlugin.h"
#include "ui/boxes/Tip.h"
#include "ui/lists/RowList.h"
#include "ui/screens/PopupBase.h"
#include "ui/screens/UIManager.h"
#include "ui/sound/SoundManager.h"
#include "ui/widgets/ExButton.h"

namespace VX {
namespace {

using engine::Bound, engine::Call, engine::Text;

bool IsTestServer() {
    constexpr std::array kTestEnvironments{VX_EN_Debug,   VX_N_DebugEnv,      VX_N_PersonalTest, VX_N_ReleaseEnv,
                                           VX_N_TestTime, VX_Wifi_ReleaseEnv, VX_WWW_ReleaseEnv};
    return std::ranges::any_of(kTestEnvironments, [](ApkNetEnum environment) {
        const std::string server = ClientNetConfig::GetServerConfig(environment).serverUrl;
        // An empty address has to be skipped, since find reports it at position 0 of any string
        // and every server would then pass for a test one. The match is on a part of the text, so
        // ServerUrl may be longer than the configured address.
        return !server.empty() && NetConst::ServerUrl.find(server) != std::string::npos;
    });
}

// A language to choose.
class SettingPopup_LangItem : public engine::Component {
public:
    using Component::Component;
    void SetData(const CfgLanguageParamItem& row) {
        LangType = LanguageType(row.id());
        m_TextLang.text->text = row.text();
        m_ImgSelect.node->SetActive(LangType == LanguageData::Instance().LangType);
        // Assigned and not added, so a row that is filled again still reacts once to a tap.
        // OnClickAction is read at the moment of the tap, which lets the caller set it after
        // SetData.
        node.Get<ExButton>()->onClick = {*this, [this] { OnClickAction(LangType); }};
    }
    engine::Callback<LanguageType> OnClickAction;

private:
    LanguageType LangType = English;
    Bound<Text> m_TextLang{*this, "TextLang"};
    Bound<> m_ImgSelect{*this, "ImgSelect"};
};

COMPONENT(SettingPopup_LangItem);

}  // namespace

// Sound, language and account.
class SettingPopup : public PopupBase {
public:
    using PopupBase::PopupBase;
    void Awake() override;
    void Start() override;

private:
    void BindButtons();
    void ShowSwitches();
    void ShowBinding();
    void FitBackground();
    void ShowLanguage();
    void ChooseLanguage();
    void OnLanguage(LanguageType language);
    static void ChangeAccount();

    Bound<> m_bg_1{*this, "bg_1"}, m_Btns{*this, "Btns"}, m_BtnGiftCode{*this, "BtnGiftCode"};
    CloseButton m_CloseBtn{*this, "CloseBtn"};
    Bound<ExButton> m_BtnBindingAccount{*this, "BtnBindingAccount"}, m_BtnChangeAccount{*this, "BtnChangeAccount"},
        m_BtnDebug{*this, "BtnDebug"}, m_BtnChangeRole{*this, "BtnChangeRole"}, m_AboutUs{*this, "AboutUs"},
        m_SoundSwitch{*this, "SoundSwitch"}, m_MusicSwitch{*this, "MusicSwitch"}, m_ChangeLan{*this, "ChangeLan"};
    Tip m_ChangeLanTip{*this, "ChangeLanTip"};
    Bound<Text> m_CurLan{*this, "CurLan"};
    RowList<SettingPopup_LangItem> items{*this, "LangItem", "BoxLan"};
};

COMPONENT(SettingPopup);

void SettingPopup::Awake() {
    ShowOpenEffect();
    const bool isTest = IsTestServer();
    m_BtnChangeAccount.node->SetActive(isTest);
    m_BtnDebug.node->SetActive(isTest);
    // Hidden on test servers and others alike.
    m_BtnGiftCode.node->SetActive(false);
}

void SettingPopup::Start() {
    BindButtons();
    ShowSwitches();
    ShowLanguage();
    ShowBinding();
    // The tap on the binding button changes nothing in the view itself; this event has the button
    // checked again.
    EventManager::Listen(EventIds::Event_Binding, Call<&SettingPopup::ShowBinding>(*this));
}

void SettingPopup::BindButtons() {
    // Adds a handler with the popup as its owner; act may be a lambda or a plain static function.
    const auto on = [this](const Bound<ExButton>& button, auto act) { button.exButton->onClick += {*this, act}; };
    on(m_MusicSwitch, [this] {
        SoundManager::SetMusicOn(!SoundManager::IsMusicOn());
        ShowSwitches();
    });
    on(m_SoundSwitch, [this] {
        SoundManager::SetFxOn(!SoundManager::IsFxOn());
        ShowSwitches();
    });
    on(m_BtnBindingAccount, [] { SdkPlugin::HavixBindAccount(SDKLoginType::Facebook); });
    on(m_BtnChangeAccount, &SettingPopup::ChangeAccount);
    on(m_BtnDebug, [] { UIManager::ShowPopup(PopupConst::GmPopup); });
    on(m_BtnChangeRole, &NetProxy::ReqGetPlayerRoleList);
    on(m_AboutUs, [] { UIManager::ShowPopup(PopupConst::AboutUsPopup); });
    on(m_ChangeLan, [this] { ChooseLanguage(); });
}

void SettingPopup::ShowSwitches() {
    // Each switch holds a picture for both states, and exactly one of the two is active.
    const auto show = [](const engine::Node& button, bool isOn) {
        engine::Need(button, "On").SetActive(isOn);
        engine::Need(button, "Off").SetActive(!isOn);
    };
    show(*m_MusicSwitch.node, SoundManager::IsMusicOn());
    show(*m_SoundSwitch.node, SoundManager::IsFxOn());
}

void SettingPopup::ShowBinding() {
    m_BtnBindingAccount.node->SetActive(!Global::platformData->IsBinding);
    // Hiding the button changes the size of the group, so the layout has to be rebuilt before
    // FitBackground measures it.
    engine::LayoutGroup::Rebuild(*m_Btns.node);
    FitBackground();
}

// It reaches from its own place to a little below the last button.
void SettingPopup::FitBackground() {
    constexpr float kMargin = 26;
    engine::Transform& background = m_bg_1.node->transform;
    const engine::Transform& buttons = m_Btns.node->transform;
    // The buttons' position is brought into the space of the background's parent, so that both
    // heights count from the same origin. With the background at 300, the buttons at -100 and a
    // group 400 high, the way is 400 and the new height 400 + 400 + 26 = 826. The width stays as
    // it is.
    const float way = background.LocalPosition().y - background.Parent()->ToLocal(buttons.Position()).y;
    background.SetSize({background.Size().x, std::abs(way) + buttons.Size().y + kMargin});
}

void SettingPopup::ShowLanguage() {
    m_CurLan.text->text = CfgData::CfgLanguageParam->Row(LanguageData::Instance().LangType).text();
}

void SettingPopup::ChooseLanguage() {
    m_ChangeLanTip.node->SetActive(true);
    const auto all = CfgData::CfgLanguageParam->items();
    // A copy, because rows are removed and sorted below while the table itself has to stay as it
    // is.
    std::vector languages(all.begin(), all.end());
    // A row stays only if LanguageIndex gives its id back unchanged. This has to happen before
    // SetData turns the id into a LanguageType.
    std::erase_if(languages, [](auto& each) { return int(LanguageIndex(each.id())) != each.id(); });  // newer ones
    // Stable, so languages of equal weight keep the order of the table.
    std::ranges::stable_sort(languages, {}, &CfgLanguageParamItem::weight);
    items.Fill(languages, [this](SettingPopup_LangItem& row, const CfgLanguageParamItem& language) {
        row.SetData(language);
        row.OnClickAction = Call<&SettingPopup::OnLanguage>(*this);
    });
}

void SettingPopup::OnLanguage(LanguageType language) {
    m_ChangeLanTip.node->SetActive(false);
    // The language has to change before the broadcasts, so that listeners who read their texts
    // anew find the new one. ShowLanguage comes after it for the same reason.
    LanguageData::Instance().ChangeLanguage(language);
    EventManager::Broadcast(EventIds::Event_Language_Change);
    EventManager::Broadcast(EventIds::ForceUpdateInfo);  // numbers have signs of the language, too
    ShowLanguage();
}

void SettingPopup::ChangeAccount() {
    using engine::Application;
    // On this platform the SDK is not called; the logout event is broadcast here directly, and
    // whoever listens for it can go on from there.
    if (Application::platform == Application::Platform::Other)
        return EventManager::Broadcast(EventIds::Event_SDK_LogoutResult);
    SdkPlugin::HavixLogout();
}

}  // namespace VX
