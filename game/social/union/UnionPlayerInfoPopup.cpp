/*
 * Shows one player's profile, with buttons to add them as a friend and, for the leader of the same
 * union, to remove them or hand over the leadership. SetParameter stores whom to show and whether
 * they belong to the player's union, and Start draws from that. Both leader actions share Ask,
 * which puts a confirmation before the request.
 */
#include "core/EventManager.h"
#include "data/CfgData.h"
#include "data/FindFriend.h"
#include "data/events/UnionEvents.h"
#include "data/popups/UnionPopups.h"
#include "game/social/profile/ProfileValues.h"
#include "net/NetProxy.h"
#include "ui/boxes/Confirm.h"
#include "ui/players/ShowPlayer.h"
#include "ui/screens/PopupBase.h"
#include "ui/widgets/ExButton.h"

namespace VX {

using engine::Bound, engine::Call, engine::Image;

// A member of a union. The leader of the player's own can send them away, or make them the leader.
class UnionPlayerInfoPopup : public PopupBase {
public:
    using PopupBase::PopupBase;
    void Awake() override { ShowOpenEffect(); }
    // Has to run before Start, which reads through the stored info without checking it.
    void SetParameter(const engine::Payload& parameter) override;
    void Start() override;

private:
    void AddFriend();
    void Kick() { Ask("gonghui_tichu", &NetProxy::unionKick); }
    void ChangeBoss() { Ask("gonghui_yijiaohuizhang", &NetProxy::unionSetMaster); }
    void Ask(const char* textKey, void (*act)(int64_t playerId));

    Bound<> m_Bg{*this, "Bg"};
    Bound<Image> m_HeadIcon{*this, "HeadIcon"}, m_HeadBox{*this, "HeadBox"};
    Bound<engine::Text> m_NameText{*this, "NameText"};
    engine::Part<PlayerValues> m_Values{*this, "PlayerValues"};
    CloseButton m_CloseBtn{*this, "CloseBtn"};
    Bound<ExButton> m_BtnAddFriend{*this, "BtnAddFriend"}, m_BtnKick{*this, "BtnKick"},
        m_BtnChangeBoss{*this, "BtnChangeBoss"};

    Record<pb::PlayerSimpleInfo> playerSimpleInfo;
    bool IsMineUnion = false;
};

COMPONENT(UnionPlayerInfoPopup);

void UnionPlayerInfoPopup::SetParameter(const engine::Payload& parameter) {
    const UnionMemberParam& member = ParameterOf(PopupConst::UnionPlayerInfoPopup, parameter);
    playerSimpleInfo = member.info;
    IsMineUnion = member.IsMineUnion;
}

void UnionPlayerInfoPopup::Start() {
    // The union panel listens for this and quietly asks for the union again, provided the player
    // has one.
    EventManager::Broadcast(EventIds::RefreshUnionMember);
    m_BtnAddFriend.exButton->onClick += Call<&UnionPlayerInfoPopup::AddFriend>(*this);
    m_BtnKick.exButton->onClick += Call<&UnionPlayerInfoPopup::Kick>(*this);
    m_BtnChangeBoss.exButton->onClick += Call<&UnionPlayerInfoPopup::ChangeBoss>(*this);

    ShowPlayer(playerSimpleInfo, m_HeadIcon.image, m_HeadBox.image, m_NameText.text);
    m_Values->Show(*playerSimpleInfo);
    // Both conditions are needed: a leader who looks at a member of some other union gets neither
    // of the two buttons.
    const bool isLedByPlayer = IsMineUnion && Global::playerData->IsChairman();
    m_BtnAddFriend.node->SetActive(!FindFriend(playerSimpleInfo->playerid()));
    m_BtnKick.node->SetActive(isLedByPlayer);
    m_BtnChangeBoss.node->SetActive(isLedByPlayer);
    // The background is 650 high with the two leader buttons and 530 without them.
    m_Bg.node->transform.SetSize({635, isLedByPlayer ? 650.0f : 530.0f});
}

void UnionPlayerInfoPopup::AddFriend() {
    // Hidden before the request goes out, so a second press can't send it again.
    m_BtnAddFriend.node->SetActive(false);
    NetProxy::ReqFriednsAdd(playerSimpleInfo->playercode(), playerSimpleInfo->playerid());
}

// The text key and the request differ between the callers; the name in the question and the id in
// the request come from the same stored player. Declining sends nothing.
void UnionPlayerInfoPopup::Ask(const char* textKey, void (*act)(int64_t playerId)) {
    Confirm(CfgData::GetText(textKey, playerSimpleInfo->playername()),
            {*this, [this, act] { act(playerSimpleInfo->playerid()); }});
}

}  // namespace VX
