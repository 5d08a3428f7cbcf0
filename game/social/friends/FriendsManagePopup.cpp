/*
 * Runs three tabs over two lists: recommended players and requests take turns in one, and search
 * results have the other to themselves. A tab switch goes through OnTab, which sets up the view
 * and then draws from the model or asks the server. Answers come back as events, and those for the
 * shared list are drawn only while their tab is on. The add and agree buttons also depend on
 * whether the friends list is full.
 */
#include "core/EventManager.h"
#include "data/CfgData.h"
#include "data/events/FriendEvents.h"
#include "engine/widgets/InputField.h"
#include "engine/widgets/Toggle.h"
#include "game/social/friends/FriendCount.h"
#include "game/social/friends/FriendsItem.h"
#include "net/NetProxy.h"
#include "ui/lists/RowList.h"
#include "ui/screens/PopupBase.h"
#include "ui/widgets/RedDot.h"

namespace VX {

using engine::Bound, engine::Call, engine::Toggle;

namespace {

// Zero is the state in which a row offers its add button, so adding all reaches the same players.
bool IsStranger(const pb::PlayerSimpleInfo& player) { return player.friendstate() == 0; }

}  // namespace

// Where new friends come from: players to ask, a search by code, and those who ask the player.
class FriendsManagePopup : public PopupBase {
public:
    using PopupBase::PopupBase;
    void Awake() override { ShowOpenEffect(); }
    void Start() override;

private:
    void OnTab(const Toggle& tab);
    void RefreshRecommended();
    void ShowCount() { ShowFriendCount(*m_TextFriendsNum.staticLabel); }
    void RefreshRequests();
    // The requests use the same rows, so an answer that comes while another tab is on must not
    // overwrite them.
    void OnRecommended() {
        if (m_ToggleRecommend.toggle->IsOn()) RefreshRecommended();
    }
    // Same rule the other way round; the dot on the tab has its own event and is kept right on any
    // tab.
    void OnRequest() {
        if (m_ToggleApply.toggle->IsOn()) RefreshRequests();
    }
    void OnSearched(const Record<pb::STC_FRIEND_SEARCH_MSG>& reply);
    void RefreshRedDot() { ShowRedDot(*m_ToggleApply.node, Global::playerData->GetFriendsRequestNum()); }
    void Search();
    void ShowWhetherToAdd();
    static void AddAll();

    Bound<engine::Text> m_TxtTitle{*this, "TxtTitle"};
    Bound<StaticLabel> m_TextFriendsNum{*this, "TextFriendsNum"};
    Bound<Toggle> m_ToggleRecommend{*this, "ToggleRecommend"}, m_ToggleSearch{*this, "ToggleSearch"},
        m_ToggleApply{*this, "ToggleApply"};
    Bound<> m_Node1{*this, "Node1"}, m_Node2{*this, "Node2"}, m_RecommendButtons{*this, "RecommendButtons"},
        m_ApplyButtons{*this, "ApplyButtons"}, m_FriendsReqEmpty{*this, "FriendsReqEmpty"},
        m_SearchHint{*this, "SearchHint"}, m_FriendsEmpty{*this, "FriendsEmpty"};
    CloseButton m_CloseBtn{*this, "CloseBtn"};
    Bound<ExButton> m_BtnRefresh{*this, "BtnRefresh"}, m_BtnAddAll{*this, "BtnAddAll"},
        m_BtnAllAgree{*this, "BtnAllAgree"}, m_BtnAllRefuse{*this, "BtnAllRefuse"}, m_BtnSearch{*this, "BtnSearch"};
    Bound<engine::InputField> m_InputField{*this, "InputField"};

    // The search has its own container, so its rows outlast a visit to the other tabs.
    RowList<FriendsItem> mFriendItems{*this, "FriendsItem", "Content"}, mSearchItems{*this, "FriendsItem", "Content2"};
    bool isRecommendInit = false;  // the players to ask have arrived once
};

COMPONENT(FriendsManagePopup);

void FriendsManagePopup::Start() {
    constexpr int kEveryRequest = -1;
    m_BtnRefresh.exButton->onClick += {*this, &NetProxy::ReqFriensRecommend};
    m_BtnAddAll.exButton->onClick += {*this, &FriendsManagePopup::AddAll};
    m_BtnAllAgree.exButton->onClick += {*this, [] { NetProxy::ReqFriednsAgree(kEveryRequest); }};
    m_BtnAllRefuse.exButton->onClick += {*this, [] { NetProxy::ReqFriednsRefuse(kEveryRequest); }};
    m_BtnSearch.exButton->onClick += Call<&FriendsManagePopup::Search>(*this);
    EventManager::Listen(EventIds::UpdateFriendsRecommendContent, Call<&FriendsManagePopup::OnRecommended>(*this));
    EventManager::Listen(EventIds::Event_Friends_Update_RequestList, Call<&FriendsManagePopup::OnRequest>(*this));
    EventManager::Listen(EventIds::FriendsRedDotUpdaste, Call<&FriendsManagePopup::RefreshRedDot>(*this));
    // One player's state may decide whether anybody is left to add.
    EventManager::Listen(EventIds::Event_Update_FriendState, Call<&FriendsManagePopup::ShowWhetherToAdd>(*this));
    EventManager::Listen(EventIds::RefreshFriendsList, Call<&FriendsManagePopup::ShowCount>(*this));
    EventManager::Listen(EventIds::UpdateFriendsSearchContent, Call<&FriendsManagePopup::OnSearched>(*this));

    RefreshRedDot();
    ShowWhetherToAdd();
    // The tabs are hooked up before the first is switched on below, so that this switch reaches
    // OnTab too and fills the popup.
    for (auto* tab : {m_ToggleRecommend.toggle, m_ToggleSearch.toggle, m_ToggleApply.toggle})
        tab->onSwitchedOn += {*this, [this, tab] { OnTab(*tab); }};
    m_ToggleRecommend.toggle->SetIsOn(true);
}

void FriendsManagePopup::OnTab(const Toggle& tab) {
    const bool isSearch = &tab == m_ToggleSearch.toggle, isApply = &tab == m_ToggleApply.toggle;
    m_TxtTitle.text->text = CfgData::GetText(isSearch ? "search_text" : isApply ? "apply_text" : "recommend_text");
    m_Node1.node->SetActive(!isSearch);
    m_Node2.node->SetActive(isSearch);
    m_RecommendButtons.node->SetActive(!isSearch && !isApply);
    m_ApplyButtons.node->SetActive(isApply);
    // Hidden for every tab first; RefreshRequests shows it again if there are no requests.
    m_FriendsReqEmpty.node->SetActive(false);
    ShowCount();
    if (isSearch) return;  // what was found last is still there
    if (isApply) return RefreshRequests();
    // Once a list has arrived, coming back shows it from the model without a new request. Before
    // that, the rows are cleared, as they may still hold requests, and OnRecommended fills them
    // when the answer comes.
    if (isRecommendInit) return RefreshRecommended();
    mFriendItems.Clear();
    NetProxy::ReqFriensRecommend();
}

void FriendsManagePopup::RefreshRecommended() {
    isRecommendInit = true;
    mFriendItems.Fill(Global::playerData->recommendList, &FriendsItem::SetRecommendData);
    ShowWhetherToAdd();
}

void FriendsManagePopup::RefreshRequests() {
    mFriendItems.Fill(LIST(Global::playerData->playerFriends, requests),
                      [](FriendsItem& row, const auto& request) { row.SetRequestData(RECORD(request, info)); });
    // Empty() tells of the rows just filled, so these lines have to follow Fill.
    m_FriendsReqEmpty.node->SetActive(mFriendItems.Empty());
    for (const auto* button : {&m_BtnAllAgree, &m_BtnAllRefuse}) button->exButton->SetEnable(!mFriendItems.Empty());
    // A full friends list blocks agreeing only; refusing stays possible, as it needs no room.
    m_BtnAllAgree.exButton->SetObstacle(FriendsObstacle());
}

void FriendsManagePopup::OnSearched(const Record<pb::STC_FRIEND_SEARCH_MSG>& reply) {
    mSearchItems.Fill(LIST(reply, simpleinfos), &FriendsItem::SetSearchData);
    // The hint gives way with the first answer and is not shown again by this popup; from then on
    // an empty result shows its own notice.
    m_SearchHint.node->SetActive(false);
    m_FriendsEmpty.node->SetActive(mSearchItems.Empty());
}

void FriendsManagePopup::Search() {
    const std::string& code = m_InputField.inputField->GetText();
    // An empty field sends nothing and leaves the last results in place.
    if (!code.empty()) NetProxy::ReqFriendsSearchData(code);
}

void FriendsManagePopup::ShowWhetherToAdd() {
    // With states 1, 0 and 2 in the list the button is enabled, as one player can still be asked;
    // with 1 and 2 it is not. A full friends list is a separate obstacle, with its own text.
    m_BtnAddAll.exButton->SetEnable(bool(Global::playerData->recommendList.Find(IsStranger)));
    m_BtnAddAll.exButton->SetObstacle(FriendsObstacle());
}

void FriendsManagePopup::AddAll() {
    // Sends one request for each player not yet asked and skips the others. The button changes
    // only when the new states come in.
    for (const auto& player : Global::playerData->recommendList)
        if (IsStranger(*player)) NetProxy::ReqFriednsAdd(player->playercode(), player->playerid());
}

}  // namespace VX
