/*
 * Shows one union, with its details and members, and sends a request to join it. The union comes
 * in through SetParameter and must be there before Start, which reads it without a check. Whether
 * the player already belongs to a union is looked up once in Start and decides if the button
 * appears. Join checks the level before it sends the request.
 */
#include "core/Tool.h"
#include "data/CfgData.h"
#include "data/Global.h"
#include "data/popups/UnionPopups.h"
#include "game/social/union/MemberItem.h"
#include "net/NetProxy.h"
#include "ui/boxes/ToastManager.h"
#include "ui/lists/RowList.h"
#include "ui/screens/PopupBase.h"

namespace VX {

using engine::Bound, engine::Call, engine::Text;

// A union and its members. Who has none can join it.
class ApplicationUnionPopup : public PopupBase {
public:
    using PopupBase::PopupBase;
    // The record is kept for the life of the popup, since Join needs its level limit and id after
    // Start.
    void SetParameter(const engine::Payload& parameter) override {
        m_union = ParameterOf(PopupConst::ApplicationUnionPopup, parameter);
    }
    void Start() override;

private:
    void Join();

    Bound<engine::Image> m_UnionIcon{*this, "UnionIcon"};
    Bound<Text> m_UnionName{*this, "UnionName"}, m_UnionPersonCount{*this, "UnionPersonCount"},
        m_LVLimit{*this, "LVLimit"}, m_CupLV{*this, "CupLV"}, m_UnionDesContext{*this, "UnionDesContext"};
    RowList<MemberItem> m_Members{*this, "MemberItem", "Content"};
    Bound<> m_Notice{*this, "Notice"};
    CloseButton m_CloseBtn{*this, "CloseBtn"};
    Bound<ExButton> m_JoinBtn{*this, "JoinBtn"};
    Bound<> m_bg1{*this, "bg1"}, m_bg1_ectype{*this, "bg1_ectype"};  // behind it with the button, and without
    Record<pb::Guild> m_union;
};

COMPONENT(ApplicationUnionPopup);

void ApplicationUnionPopup::Start() {
    m_JoinBtn.exButton->onClick += Call<&ApplicationUnionPopup::Join>(*this);

    m_UnionName.text->text = m_union->guildname();
    // With the label \"Members\", 12 present and room for 30 this reads \"Members:12/30\".
    m_UnionPersonCount.text->text =
        fmt::format("{}:{}/{}", CfgData::GetText("gonghui_chengyuan"), m_union->count(), m_union->maxcount());
    m_LVLimit.text->text = CfgData::GetText("gonghui_dengjixianzhi") + std::to_string(m_union->limitlevel());
    m_CupLV.text->text = std::to_string(m_union->star());
    m_UnionDesContext.text->text = m_union->notice();
    // The notice area disappears when the union has written nothing.
    m_Notice.node->SetActive(!m_union->notice().empty());
    Tool::LoadImage(*m_UnionIcon.image, m_union->icon());
    m_Members.Fill(LIST(m_union, members), &MemberItem::SetDate);

    // Exactly one of the two backgrounds is on, matching whether the button is there.
    const bool isMember = Global::playerData->HasJoinUnion();
    m_JoinBtn.node->SetActive(!isMember);
    m_bg1.node->SetActive(!isMember);
    m_bg1_ectype.node->SetActive(isMember);
}

void ApplicationUnionPopup::Join() {
    // The limit itself is enough: with a limit of 10, level 9 gets the toast and level 10 goes on
    // to the request.
    if (Global::playerData->Level < m_union->limitlevel())
        return ToastManager::ShowToastWithTextKey("gonghui_gonghuidengji_tips");
    NetProxy::ReqApplicationJoinUnion(m_union->id());
}

}  // namespace VX
