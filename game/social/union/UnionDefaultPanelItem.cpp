/*
 * Lets a player look through recommended unions or search for one by name. The text in the search
 * field decides which of the two lists in the player data is drawn. Requests go out through
 * NetProxy, and the window calls OnUpdateBasicInfo to draw once the union update event arrives.
 */
#include "game/social/union/UnionDefaultPanelItem.h"

#include "data/Global.h"
#include "data/popups/UnionPopups.h"
#include "engine/base/Utf8.h"
#include "net/NetProxy.h"
#include "ui/boxes/ToastManager.h"
#include "ui/screens/UIManager.h"

namespace VX {

using engine::Call;

COMPONENT(UnionDefaultPanelItem);

namespace {

void AskForUnions() { NetProxy::ReqRecommendUnion(UnionScene::FillPage); }

}  // namespace

void UnionDefaultPanelItem::Awake() {
    m_CreaetUnion.exButton->onClick += {*this, [] { UIManager::ShowPopup(PopupConst::CreateUnionPopup, nullptr); }};
    m_SearchForBtn.exButton->onClick += Call<&UnionDefaultPanelItem::Search>(*this);
    m_ClearSearchfor.exButton->onClick += Call<&UnionDefaultPanelItem::ClearSearch>(*this);
    m_SearchForName.inputField->onEndEdit += Call<&UnionDefaultPanelItem::OnSearchEdited>(*this);
}

void UnionDefaultPanelItem::OnEnable() {
    EmptySearch();
    AskForUnions();
}

void UnionDefaultPanelItem::OnUpdateBasicInfo() {
    const PlayerData& player = *Global::playerData;
    // The choice is made anew on each draw, so emptying the field is enough to return to the
    // recommendations.
    const auto& unions = SearchForing() ? player.SearchForUnionList : player.RecommendUnionList;
    m_NoDefaultUnion.node->SetActive(unions.Empty());
    if (!unions.Empty()) m_UnionItems.Fill(unions, &UnionItem::SetData);
}

// ---- The search ----

bool UnionDefaultPanelItem::SearchForing() const {
    // A field holding nothing but spaces trims to an empty text and counts as no search.
    return !engine::TrimEnd(m_SearchForName.inputField->GetText()).empty();
}

void UnionDefaultPanelItem::EmptySearch() {
    m_SearchForName.inputField->SetText("");
    m_ClearSearchfor.node->SetActive(false);
}

void UnionDefaultPanelItem::OnSearchEdited() {
    m_ClearSearchfor.node->SetActive(SearchForing());
    // Ending an edit with a blank field asks for fresh recommendations.
    if (!SearchForing()) AskForUnions();
}

void UnionDefaultPanelItem::Search() {
    Global::playerData->SearchForUnionList = {};
    const std::string name(engine::Trim(m_SearchForName.inputField->GetText()));
    if (name.empty()) return ToastManager::ShowToastWithTextKey("search_gonghui_tips_kong");
    // The old rows go before the request, so they aren't taken for results while the reply is on
    // its way.
    m_UnionItems.Clear();
    NetProxy::ReqSearchForUnion(name);
}

void UnionDefaultPanelItem::ClearSearch() {
    EmptySearch();
    // Draws the recommendations already in the player data, without a new request.
    OnUpdateBasicInfo();
}

}  // namespace VX
