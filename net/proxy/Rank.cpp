/*
 * Fetches rank lists from the server and builds the ranks among friends on the phone. ResQueryRank
 * passes the server's list on as it came, either to a popup that it opens or to whoever listens.
 * ResFriendRankData instead takes one list of friends, adds the player and sorts it by four scores
 * into FriendRankDic, so that changing from one score to another needs no new request.
 */
#include <algorithm>
#include <functional>

#include "core/EventManager.h"
#include "data/events/FriendEvents.h"
#include "data/popups/ProfilePopups.h"
#include "net/Request.h"

namespace VX {
namespace {

using pb::PlayerSimpleInfo;

void ResQueryRank(const Record<pb::STC_QUERY_RANK_MSG>& reply) {
    // An empty rank list neither opens the popup nor refreshes it.
    if (!EndsWait(reply) || !reply->rankinfos_size()) return;
    if (reply->sceneid() == QueryScene::OpenScreen) return Open(PopupConst::RankBranchFriendPopup, reply);
    EventManager::Broadcast(EventIds::RefreshRank, reply);
}

// The highest first, and of those that are equal the more powerful.
auto Sorted(std::vector<Record<PlayerSimpleInfo>> players, int (PlayerSimpleInfo::*score)() const) {
    // Pairs are compared by score first and by power second, so (5, 90), (7, 10), (5, 120) becomes
    // (7, 10), (5, 120), (5, 90). Players equal in both keep the order they came in. The list is
    // taken by value, so the caller can sort the same one again by another score.
    std::ranges::stable_sort(players, std::greater(), [score](const Record<PlayerSimpleInfo>& player) {
        return std::pair((*player.*score)(), player->power());
    });
    return players;
}

void ResFriendRankData(const Record<pb::STC_RANK_FRIEND_DATA_MSG>& reply) {
    const bool fine = IsFine(reply);
    auto& ranks = Global::playerData->FriendRankDic;
    // The old ranks go even when the reply is an error, but then nobody is told.
    ranks.clear();
    if (!fine) return;
    std::vector<Record<PlayerSimpleInfo>> players;
    for (const auto& each : LIST(RECORD(reply, playerfriend), friends))
        if (each->has_info()) players.push_back(RECORD(each, info));
    // The player is added by hand to the friends from the reply, so as to be ranked among them.
    players.push_back(Global::playerData->ToPlayerSimpleInfo());
    ranks[pb::RANK_LEVEL] = Sorted(players, &PlayerSimpleInfo::level);
    ranks[pb::RANK_POWER] = Sorted(players, &PlayerSimpleInfo::power);
    ranks[pb::RANK_STAR] = Sorted(players, &PlayerSimpleInfo::star);
    ranks[pb::RANK_CUP] = Sorted(players, &PlayerSimpleInfo::cup);
    EventManager::Broadcast(EventIds::ReFreshFriendsRank);
}

}  // namespace

void NetProxy::RegisterRankEvent() {
    Register(ResQueryRank);
    Register(ResFriendRankData);
}

void NetProxy::ReqQueryRank(pb::RankType type, int scienceId, bool globalRank) {
    pb::CTS_QUERY_RANK_MSG request;
    request.set_ranktype(type);
    request.set_sceneid(scienceId);
    request.set_globalrank(globalRank);
    SendAndWait(request);
}

void NetProxy::ReqFriendRank() { Send(pb::CTS_RANK_FRIEND_DATA_MSG()); }

}  // namespace VX
