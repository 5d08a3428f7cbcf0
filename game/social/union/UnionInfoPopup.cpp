/*
 * Shows the joined union from the player data, with one row per member and buttons to edit it,
 * look at others or leave. Start attaches the buttons and two listeners and then draws once; after
 * that both events run the same SetData. SetData reads everything again from JoinUnion, so the
 * popup keeps no union data of its own.
 */
#include "core/EventManager.h"
#include "core/Tool.h"
#include "data/CfgData.h"
#include "data/Global.h"
#include "data/events/UnionEvents.h"
#include "data/popups/UnionPopups.h"
#include "game/social/union/MemberItem.h"
#include "net/NetProxy.h"
#include "ui/boxes/Confirm.h"
#include "ui/lists/RowList.h"
#include "ui/screens/PopupBase.h"
#include "ui/texts/StaticLabel.h"

namespace VX {

using engine::Bound, engine::Call, engine::Text;

// The player's union and its members. It closes when the player is no longer in it.
class UnionInfoPopup : public PopupBase {
public:
    using PopupBase::PopupBase;
    void Start() override;

private:
    void SetData();
    void Leave();

    Bound<engine::Image> m_ImgIcon{*this, "ImgIcon"};
    Bound<Text> m_TxtName{*this, "TxtName"}, m_TxtCup{*this, "TxtCup"}, m_TxtLimitLv{*this, "TxtLimitLv"},
        m_TxtDes{*this, "TxtDes"};
    Bound<StaticLabel> m_TxtNum{*this, "TxtNum"};
    Bound<> m_Notice{*this, "Notice"};
    CloseButton m_CloseBtn{*this, "CloseBtn"};
    Bound<ExButton> m_BtnEdit{*this, "BtnEdit"}, m_BtnLookFor{*this, "BtnLookFor"}, m_BtnOut{*this, "BtnOut"};
    RowList<MemberItem> mItemList{*this, "UnionInfoItem", "Content"};
};

COMPONENT(UnionInfoPopup);

void UnionInfoPopup::Start() {
    // JoinUnion is read at the press, so the edit popup gets the record as it is then and not as
    // it was when this popup started.
    m_BtnEdit.exButton->onClick +=
        {*this, [] { UIManager::ShowPopup(PopupConst::CreateUnionPopup, Global::playerData->JoinUnion); }};
    // The OpenList scene goes with the request, whereas the page itself asks for the same
    // recommendations with FillPage.
    m_BtnLookFor.exButton->onClick += {*this, [] { NetProxy::ReqRecommendUnion(UnionScene::OpenList); }};
    m_BtnOut.exButton->onClick += Call<&UnionInfoPopup::Leave>(*this);
    EventManager::Listen(EventIds::UnionMsgUpdate, Call<&UnionInfoPopup::SetData>(*this));
    EventManager::Listen(EventIds::UpDateUnion, Call<&UnionInfoPopup::SetData>(*this));
    SetData();
}

void UnionInfoPopup::SetData() {
    const auto& own = Global::playerData->JoinUnion;
    // This check has to stay first, since everything below reads through the record.
    if (!own) return ClosePopup();
    mItemList.Fill(LIST(own, members), &MemberItem::SetDate);
    m_TxtName.text->text = own->guildname();
    m_TxtCup.text->text = std::to_string(own->star());
    m_TxtNum.staticLabel->SetParameter(own->members_size(), own->maxcount());
    m_TxtLimitLv.text->text = CfgData::GetText("gonghui_dengjixianzhi") + std::to_string(own->limitlevel());
    m_TxtDes.text->text = own->notice();
    m_Notice.node->SetActive(!own->notice().empty());
    // Worked out on every update, so the edit button follows when the leadership changes while the
    // popup is open.
    m_BtnEdit.node->SetActive(Global::playerData->IsChairman());
    Tool::LoadImage(*m_ImgIcon.image, own->icon());
}

void UnionInfoPopup::Leave() {
    // Nothing is sent until the player confirms. The popup then closes at once, without waiting
    // for the reply to the exit request.
    Confirm(CfgData::GetText("gonghui_tuichu_tips"), {*this, [this] {
                                                          NetProxy::unionExit();
                                                          ClosePopup();
                                                      }});
}

}  // namespace VX
