/*
 * Switches between the union panel, the panel for players without a union, and the friends panel,
 * by the tab and by whether the player has a union. Awake asks the server, and the union update
 * event then brings OnUpdate, which shows the fitting panel and has it draw from the player data.
 * Until that first event, the union panels are left as they are. The red dots depend on two flags
 * in UnionRed: the window sets one as it moves in and out, the union panel sets the other.
 */
#include "core/EventManager.h"
#include "core/PlayerPrefsEncrypt.h"
#include "data/Global.h"
#include "data/events/FriendEvents.h"
#include "data/events/UnionEvents.h"
#include "engine/widgets/Toggle.h"
#include "game/social/union/UnionDefaultPanelItem.h"
#include "game/social/union/UnionPanelItem.h"
#include "net/NetProxy.h"
#include "ui/screens/MainWindowBase.h"
#include "ui/widgets/RedDot.h"

namespace VX {

using engine::Bound, engine::Call;

// The union page, with a tab for the player's union, or for all others while there is none, and one for friends.
class UnionWindow : public MainWindowBase {
public:
    using MainWindowBase::MainWindowBase;
    void MoveIn() override;
    void MoveOut() override;
    void Invoke(const std::string& method, const std::string&) override {
        if (method == "ShowFriend") ShowFriend();
    }

    void Awake() override;
    void OnApplicationQuit() override;

private:
    static constexpr const char* UNIONREDDOT = "unionRedDot";

    void AskForUnion();
    void ShowFriend();
    static void AskForFriends() { NetProxy::ReqFriendsData(0); }
    bool IsUnionTab() const { return !m_Friend.toggle->IsOn(); }
    void OnUpdate();
    void ShowPanels();
    void OnToggleValueChanged(bool isFriends);
    void FriendsRedDotUpdaste();
    void UnionRedDotUpdaste();

    Bound<> m_Union{*this, "Union"}, m_UnionTitle{*this, "UnionTitle"}, m_FriendsTitle{*this, "FriendsTitle"};
    Bound<engine::Toggle> m_Friend{*this, "Friend"};
    engine::Part<UnionPanelItem> m_UnionPanelItem{*this, "UnionPanelItem"};
    engine::Part<UnionDefaultPanelItem> m_UnionDefaultPanelItem{*this, "UnionDefaultPanelItem"};
    Bound<> m_FriendPanelItem{*this, "FriendPanelItem"};
    bool mIsKnown = false;  // whether the player has a union; until then its panels are hidden
    // Time of the last request, from which MoveIn tells whether a reply is overdue.
    double mAsked = 0;
};

COMPONENT(UnionWindow);

void UnionWindow::Awake() {
    m_Friend.toggle->onValueChanged += Call<&UnionWindow::OnToggleValueChanged>(*this);
    EventManager::Listen(EventIds::UpDateUnion, Call<&UnionWindow::OnUpdate>(*this));
    EventManager::Listen(EventIds::FriendsRedDotUpdaste, Call<&UnionWindow::FriendsRedDotUpdaste>(*this));
    EventManager::Listen(EventIds::UnionRedDotUpdaste, Call<&UnionWindow::UnionRedDotUpdaste>(*this));
    // Comes after the listeners, so the reply finds OnUpdate in place.
    AskForUnion();
}

void UnionWindow::AskForUnion() {
    mAsked = engine::Time::now;
    if (Global::playerData->UnionId > 0)
        NetProxy::ReqJoinUnion(UnionScene::FillPage);
    else
        NetProxy::ReqRecommendUnion(UnionScene::FillPage);
}

void UnionWindow::OnUpdate() {
    // Has to precede ShowPanels, which otherwise returns before it reaches the union panels. The
    // panels in turn are switched on before they are filled.
    mIsKnown = true;
    ShowPanels();
    if (Global::playerData->HasJoinUnion())
        m_UnionPanelItem->OnUpdateBasicInfo();
    else
        m_UnionDefaultPanelItem->OnUpdateBasicInfo();
}

void UnionWindow::ShowPanels() {
    const bool isUnionTab = IsUnionTab(), isMember = Global::playerData->HasJoinUnion();
    // The titles and the friends panel depend on the tab alone, so they work before the union is
    // known.
    m_UnionTitle.node->SetActive(isUnionTab);
    m_FriendsTitle.node->SetActive(!isUnionTab);
    m_FriendPanelItem.node->SetActive(!isUnionTab);
    if (!mIsKnown) return;
    if (isMember) m_UnionPanelItem->node.SetActive(true);  // from now on, since it listens while it can't be seen
    // A panel that was never switched on is left alone. One that was stays active after the player
    // leaves the union, and is hidden here through SetShow(false).
    if (m_UnionPanelItem->node.Active()) m_UnionPanelItem->SetShow(isUnionTab && isMember);
    m_UnionDefaultPanelItem->node.SetActive(isUnionTab && !isMember);
}

void UnionWindow::OnToggleValueChanged(bool isFriends) {
    ShowPanels();
    if (isFriends) AskForFriends();
    FriendsRedDotUpdaste();
}

void UnionWindow::ShowFriend() {
    // Turning the toggle on leads to OnToggleValueChanged, which asks for the friends. If the tab
    // is open already, nothing would change, so the request is made directly.
    if (IsUnionTab()) return m_Friend.toggle->SetIsOn(true);
    AskForFriends();
}

void UnionWindow::MoveIn() {
    constexpr double kPatience = 12;
    // With a request made at second 100 and no answer, moving in at 110 still waits, while moving
    // in at 113 asks again.
    if (!mIsKnown && engine::Time::now - mAsked > kPatience) AskForUnion();  // the reply was lost or a refusal
    if (!IsUnionTab()) NetProxy::ReqFreshFriends();
    FriendsRedDotUpdaste();
    // Has to be set before the call below, which does nothing while the page counts as closed.
    Global::playerData->UnionRed.IsUnionPage = true;
    UnionRedDotUpdaste();
}

void UnionWindow::MoveOut() {
    // Leaving from the union tab counts its messages as seen; leaving from the friends tab keeps
    // the count.
    if (IsUnionTab()) Global::playerData->CleraUnionRed();
    Global::playerData->UnionRed.IsUnionPage = false;
}

// Whoever looks at the friends needs no hint at them.
void UnionWindow::FriendsRedDotUpdaste() {
    ShowRedDot(*m_Friend.node, IsUnionTab() ? Global::playerData->FriendsRedDot() : 0);
}

void UnionWindow::UnionRedDotUpdaste() {
    PlayerData& player = *Global::playerData;
    if (!player.UnionRed.IsUnionPage) return;
    // With the chat in view, new messages count as seen at once, so the count is cleared before
    // the dot is drawn from it.
    if (player.UnionRed.IsUnionChatPage) player.CleraUnionRed();
    ShowRedDot(*m_Union.node, player.currUnionRedCount);
}

void UnionWindow::OnApplicationQuit() {
    const PlayerData& player = *Global::playerData;
    const int unseen = player.currUnionRedCount;
    PlayerPrefsEncrypt::SetInt(UNIONREDDOT, unseen > 0 ? unseen : player.UnionMessages.Size());
}

}  // namespace VX
