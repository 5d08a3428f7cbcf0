/*
 * Lists the roles of one account as rows and adds a last row for a new role while the limit leaves
 * room. SetParameter stores the message with the players, Start turns it into rows, and a click on
 * a row comes back through OnClickCallback to OnChangeRoleClick. That asks for confirmation in a
 * message box, which receives the network request as its action. A null role stands for the new
 * one along the whole path, from the row to the request.
 */
#include "data/CfgData.h"
#include "data/Global.h"
#include "data/GlobalParam.h"
#include "data/popups/CommonPopups.h"
#include "data/popups/ProfilePopups.h"
#include "net/NetProxy.h"
#include "ui/boxes/ToastManager.h"
#include "ui/lists/AddCell.h"
#include "ui/screens/PopupBase.h"
#include "ui/screens/UIManager.h"
#include "ui/texts/StaticLabel.h"
#include "ui/widgets/ExButton.h"

namespace VX {
namespace {

using engine::Bound, engine::Image, engine::Text;

// One of the account's roles, or the place for a new one.
class PlayerRoleItem : public engine::Component {
public:
    using Component::Component;
    void SetRoleData(const Record<pb::PlayerSimpleInfo>& info);  // null: a new one
    engine::Callback<> OnClickCallback;

private:
    Bound<ExButton> m_Node{*this, "Node"};
    Bound<> m_ImgSelected{*this, "ImgSelected"}, m_PlayerInfoSelf{*this, "PlayerInfoSelf"},
        m_PlayerCreate{*this, "PlayerCreate"}, m_TextCreate{*this, "TextCreate"};
    Bound<Image> m_Icon{*this, "Icon"};
    Bound<Text> m_NameText{*this, "NameText"}, m_TextLvNum{*this, "TextLvNum"};
    Bound<StaticLabel> m_TextId{*this, "TextId"};
};

COMPONENT(PlayerRoleItem);

// Call it once for each row: it adds a click handler, so a second call would report every click
// twice. OnClickCallback is looked up only at the click, which lets AddRow assign it after this
// call.
void PlayerRoleItem::SetRoleData(const Record<pb::PlayerSimpleInfo>& info) {
    m_Node.exButton->onClick += {*this, [this] { OnClickCallback(); }};
    m_ImgSelected.node->SetActive(info && info->playerid() == Global::playerData->PlayerId);
    for (auto* node : {m_PlayerInfoSelf.node, &m_NameText.text->node, m_TextId.node}) node->SetActive(bool(info));
    for (auto* node : {m_PlayerCreate.node, m_TextCreate.node}) node->SetActive(!info);
    // The place for a new role ends here, since everything below reads from info.
    if (!info) return;
    Global::playerData->LoadOtherHeadImg(RECORD(info, headimage), m_Icon.image);
    m_NameText.text->text = info->playername();
    m_TextLvNum.text->text = std::to_string(info->level());
    m_TextId.staticLabel->SetParameter(info->playercode());
}

}  // namespace

// The players of this account. Going on as another one restarts the game.
class ChangeRolePopup : public PopupBase {
public:
    using PopupBase::PopupBase;
    void Awake() override { ShowOpenEffect(); }
    void SetParameter(const engine::Payload& parameter) override {
        msg = ParameterOf(PopupConst::ChangeRolePopup, parameter);
    }
    void Start() override;

private:
    void AddRow(const Record<pb::PlayerSimpleInfo>& role) {
        auto& row = AddCell<PlayerRoleItem>(*m_PlayerRoleItem.node, *m_Content.node);
        row.SetRoleData(role);
        // The role is captured by value, as the reference ends with this call while the row stays
        // clickable.
        row.OnClickCallback = {*this, [this, role] { OnChangeRoleClick(role); }};
    }
    // If the limit were 4, three players would leave room for the extra row and four would not.
    bool IsFull() const { return msg->players_size() >= CfgData::GetParamInt(GlobalParam::MostRoles); }
    void OnChangeRoleClick(const Record<pb::PlayerSimpleInfo>& role);

    Record<pb::STC_USER_ALL_PLAYER_MSG> msg;

    Bound<> m_Content{*this, "Content"}, m_PlayerRoleItem{*this, "PlayerRoleItem"};
    CloseButton m_CloseBtn{*this, "CloseBtn"};
};

COMPONENT(ChangeRolePopup);

void ChangeRolePopup::Start() {
    // Without a message there is nothing to list, and both the loop and IsFull would read through
    // null.
    if (!msg) return;
    for (const auto& role : LIST(msg, players)) AddRow(role);
    if (!IsFull()) AddRow(nullptr);
}

void ChangeRolePopup::OnChangeRoleClick(const Record<pb::PlayerSimpleInfo>& role) {
    if (!role && IsFull()) return ToastManager::ShowToastWithTextKey("error_code_313");
    SureParam question;
    if (role) {
        question.contentStr = CfgData::GetText("juese_qiehuan1", role->playername());
        // Only the id goes into the action, copied now, so the action does not need the role's
        // record later.
        question.action = {*this, [id = role->playerid()] { NetProxy::ReqChangePlayerRole(id); }};
    } else {
        question.contentStr = CfgData::GetText("juese_qiehuan2");
        question.action = {*this, &NetProxy::ReqChangeNewPlayerRole};
    }
    UIManager::ShowPopup(PopupConst::MessageBoxPopup, question);
}

}  // namespace VX
