/*
 * Draws a leaderboard from one of two sources, chosen by the toggles. For the friends it reads the
 * lists in Global::playerData, while for the other two tabs a toggle sends a query and the board
 * is drawn when RefreshRank delivers it. ShowBoard is the common entry to drawing: it clears the
 * list and branches on the friends' toggle. curType, the measure in use, is shared by the queries,
 * the friends' list and the player's own row, and curMsg keeps the latest server board meanwhile.
 */
#include "core/EventManager.h"
#include "data/events/FriendEvents.h"
#include "data/popups/ProfilePopups.h"
#include "engine/widgets/Toggle.h"
#include "net/NetProxy.h"
#include "ui/lists/RowList.h"
#include "ui/players/ShowPlace.h"
#include "ui/players/ShowPlayer.h"
#include "ui/screens/PopupBase.h"
#include "ui/widgets/ExButton.h"

namespace VX {
namespace {

using engine::Bound, engine::Call, engine::Image, engine::Text, engine::Toggle;

// What players are compared by.
struct Measure {
    pb::RankType type;
    const char* icon;
    float iconScale;
    const char* medals;  // of the boards that the server makes
    // Getter for the compared figure, so that one row routine serves all four measures.
    int (pb::PlayerSimpleInfo::*value)() const;
};

// Returns null for a type outside the table. The rows are static, so the pointers stay valid and
// curType can keep one.
const Measure* MeasureOf(int type) {
    using pb::PlayerSimpleInfo;
    static constexpr Measure kMeasures[] = {
        {pb::RANK_LEVEL, "LV", 1, "dengji_", &PlayerSimpleInfo::level},
        {pb::RANK_POWER, "icon_power", 0.3f, "zhanli_", &PlayerSimpleInfo::power},
        {pb::RANK_CUP, "icon_cup", 0.3f, "jiangbei_", &PlayerSimpleInfo::cup},
        {pb::RANK_STAR, "yellow_star", 0.4f, "xingxing_", &PlayerSimpleInfo::star},
    };
    const auto* found = std::ranges::find(kMeasures, type, &Measure::type);
    return found == std::end(kMeasures) ? nullptr : found;
}

// A player on a leaderboard.
class RankBranchFriendPopup_RankActItem : public engine::Component {
public:
    using Component::Component;
    // For an entry of a server board, which brings its own measure, score and place.
    void SetGlobalData(const Record<pb::PlayerRankInfo>& entry);
    // For a friend: the value comes from the player's info through the measure, and the caller
    // counts the place.
    void SetData(const Measure& measure, const Record<pb::PlayerSimpleInfo>& info, int rank);
    // For the player's own row, whose name and pictures come from Global::playerData.
    void SetOwn(const Measure& measure, int64_t score, int64_t rank);

private:
    void ShowValue(const Measure& measure, int64_t value);
    void ShowInfo(const Record<pb::PlayerSimpleInfo>& info);

    Bound<Image> m_ImgRank{*this, "ImgRank"}, m_Icon{*this, "Icon"}, m_IconFrame{*this, "IconFrame"},
        m_ImgIcon{*this, "ImgIcon"};
    Bound<Text> m_TextMyRank{*this, "TextMyRank"}, m_TextMyRanName{*this, "TextMyRanName"},
        m_TextValue{*this, "TextValue"};
    Bound<ExButton> m_PlayerInfo{*this, "PlayerInfo"};
    Bound<> m_Own{*this, "Own"};  // lights the player among the others
};

COMPONENT(RankBranchFriendPopup_RankActItem);

void RankBranchFriendPopup_RankActItem::SetGlobalData(const Record<pb::PlayerRankInfo>& entry) {
    const Measure* measure = MeasureOf(entry->ranktype());
    // With an unknown rank type the value and its icon stay untouched, and the place is drawn with
    // the \"rank\" pictures instead of a measure's own.
    if (measure) ShowValue(*measure, entry->score());
    ShowPlace(entry->rank(), *m_ImgRank.image, *m_TextMyRank.text, measure ? measure->medals : "rank");
    ShowInfo(RECORD(entry, info));
}

void RankBranchFriendPopup_RankActItem::SetData(const Measure& measure, const Record<pb::PlayerSimpleInfo>& info,
                                                int rank) {
    // Calls the getter stored in the measure on this player; for RANK_CUP this is info->cup().
    ShowValue(measure, (*info.*measure.value)());
    ShowPlace(rank, *m_ImgRank.image, *m_TextMyRank.text);
    ShowInfo(info);
}

void RankBranchFriendPopup_RankActItem::SetOwn(const Measure& measure, int64_t score, int64_t rank) {
    ShowValue(measure, score);
    ShowPlace(rank, *m_ImgRank.image, *m_TextMyRank.text);
    const PlayerData& player = *Global::playerData;
    m_TextMyRanName.text->text = player.PlayerName;
    player.SetPlayerNameColor(m_TextMyRanName.text, player.VIP, false);
    player.LoadMyHeadImg(m_Icon.image);
    player.LoadHeadBox(m_IconFrame.image, player.VIP);
}

void RankBranchFriendPopup_RankActItem::ShowValue(const Measure& measure, int64_t value) {
    Tool::LoadImage(*m_ImgIcon.image, measure.icon, true);
    m_ImgIcon.node->transform.localScale = {measure.iconScale, measure.iconScale, 1};
    m_TextValue.text->text = std::to_string(value);
}

void RankBranchFriendPopup_RankActItem::ShowInfo(const Record<pb::PlayerSimpleInfo>& info) {
    // An entry without player info keeps its value and place but gets no name, picture or click
    // handler.
    if (!info) return;
    ShowPlayer(info, m_Icon.image, m_IconFrame.image, m_TextMyRanName.text);
    m_Own.node->SetActive(info->playerid() == Global::playerData->PlayerId);
    // Assigned, not added, so filling the row again replaces the handler. The id is copied, as
    // info is only a reference here.
    m_PlayerInfo.exButton->onClick = {*this, [id = info->playerid()] { NetProxy::ReqGetPlayerInfo(id); }};
}

}  // namespace

// The leaderboards: all players, those of the region and the friends, each by four measures. The server makes
// the first two.
class RankBranchFriendPopup : public PopupBase {
public:
    using PopupBase::PopupBase;
    void Awake() override { ShowOpenEffect(); }
    void SetParameter(const engine::Payload& parameter) override {
        curMsg = ParameterOf(PopupConst::RankBranchFriendPopup, parameter);
    }
    void Start() override;

private:
    void OnTab();
    void OnBoard(const Record<pb::STC_QUERY_RANK_MSG>& board) {
        // Stored even while the friends are shown; ShowBoard then draws the friends again and
        // leaves this board for later.
        curMsg = board;
        ShowBoard();
    }
    void OnFriends() {
        // On the other tabs there is nothing to redraw, because ShowFriends reads the lists afresh
        // whenever it runs.
        if (m_ToggleFriend.toggle->IsOn()) ShowBoard();
    }
    void ShowBoard();
    void ShowServerBoard();
    void ShowFriends();

    // Dereferenced without a check, so every type that a toggle sets must have a row in kMeasures.
    const Measure* curType = MeasureOf(pb::RANK_LEVEL);
    Record<pb::STC_QUERY_RANK_MSG> curMsg;  // the last board that the server made

    CloseButton m_CloseBtn{*this, "CloseBtn"};
    Bound<Toggle> m_ToggleGlobal{*this, "ToggleGlobal"}, m_ToggleArea{*this, "ToggleArea"},
        m_ToggleFriend{*this, "ToggleFriend"}, m_ToggleLv{*this, "ToggleLv"}, m_TogglePower{*this, "TogglePower"},
        m_ToggleCup{*this, "ToggleCup"}, m_ToggleStar{*this, "ToggleStar"};
    Bound<> m_TopThree{*this, "TopThree"}, m_NoFriends{*this, "NoFriends"};
    engine::Part<RankBranchFriendPopup_RankActItem> m_MyRank{*this, "MyRank"};

    using Rows = RowList<RankBranchFriendPopup_RankActItem>;
    // One list for each of the first three places, as each has its own spot in the layout.
    Rows mTop[3] = {{*this, "ThreeTop", "TopOne"}, {*this, "ThreeTop", "TopTwo"}, {*this, "ThreeTop", "Tophree"}};
    Rows rankItems{*this, "RankActItem", "Content"};
};

COMPONENT(RankBranchFriendPopup);

void RankBranchFriendPopup::Start() {
    for (const auto* tab : {&m_ToggleGlobal, &m_ToggleArea, &m_ToggleFriend})
        tab->toggle->onSwitchedOn += Call<&RankBranchFriendPopup::OnTab>(*this);
    const std::pair<Toggle*, pb::RankType> measures[] = {{m_ToggleLv.toggle, pb::RANK_LEVEL},
                                                         {m_TogglePower.toggle, pb::RANK_POWER},
                                                         {m_ToggleCup.toggle, pb::RANK_CUP},
                                                         {m_ToggleStar.toggle, pb::RANK_STAR}};
    for (const auto& [tab, type] : measures)
        tab->onSwitchedOn += {*this, [this, type] {
                                  // The measure must change before OnTab, which queries or draws
                                  // by it.
                                  curType = MeasureOf(type);
                                  OnTab();
                              }};
    EventManager::Listen(EventIds::RefreshRank, Call<&RankBranchFriendPopup::OnBoard>(*this));
    EventManager::Listen(EventIds::ReFreshFriendsRank, Call<&RankBranchFriendPopup::OnFriends>(*this));
    // Draws the board handed to SetParameter, if there was one; otherwise this only clears the
    // list.
    ShowBoard();
    NetProxy::ReqFriendRank();  // ready when their tab is chosen
}

void RankBranchFriendPopup::OnTab() {
    // The friends' list is local and can be drawn at once. For the others the old board stays on
    // screen until the new one arrives.
    if (m_ToggleFriend.toggle->IsOn()) return ShowBoard();
    // The last argument is true for all players and false for the region, the only tab left at
    // this point.
    NetProxy::ReqQueryRank(curType->type, QueryScene::DataOnly, m_ToggleGlobal.toggle->IsOn());
}

void RankBranchFriendPopup::ShowBoard() {
    const bool isOfFriends = m_ToggleFriend.toggle->IsOn();
    // Friends get no separate top three; all of them go into the one list.
    m_TopThree.node->SetActive(!isOfFriends);
    m_NoFriends.node->SetActive(false);
    rankItems.Clear();
    if (isOfFriends) {
        ShowFriends();
    } else if (curMsg) {
        ShowServerBoard();
    }
}

void RankBranchFriendPopup::ShowServerBoard() {
    // ShowBoard clears only the long list, so without this the top places would gather rows with
    // every new board.
    for (auto& place : mTop) place.Clear();
    size_t index = 0;
    for (const auto& entry : LIST(curMsg, rankinfos)) {
        // Indexes 0 to 2 fill the top places, and the fourth entry, index 3, is the first in the
        // long list. The server's order decides this, not the rank in the entry.
        Rows& rows = index < std::size(mTop) ? mTop[index] : rankItems;
        rows.Add().SetGlobalData(entry);
        ++index;
    }
    constexpr int kNotRanked = -1;
    // An unset selfrankinfo yields the default message, so the score can be read either way. Only
    // the rank needs the check, or its default would pass for a real place.
    const pb::PlayerRankInfo& own = curMsg->selfrankinfo();
    m_MyRank->SetOwn(*curType, own.score(), curMsg->has_selfrankinfo() ? own.rank() : kNotRanked);
}

void RankBranchFriendPopup::ShowFriends() {
    const auto own = Global::playerData->ToPlayerSimpleInfo();
    int rank = 0, ownRank = 1;
    // Places are counted while walking, so the list must already be in order. With the player
    // second of three, rank ends at 3 and ownRank at 2.
    for (const auto& player : Global::playerData->FriendRankDic[curType->type]) {
        rankItems.Add().SetData(*curType, player, ++rank);
        if (player->playerid() == own->playerid()) ownRank = rank;
    }
    // The value comes from the player's own current data, not from their entry in the list.
    m_MyRank->SetOwn(*curType, (*own.*curType->value)(), ownRank);
    m_NoFriends.node->SetActive(rank <= 1);  // the player stands there too
}

}  // namespace VX
