#pragma once
#include <cstdint>
#include <string>

#include "data/AdTicket.h"
#include "net/Outcome.h"
#include "protocol/Protocol.h"
#include "protocol/Record.h"

namespace VX {

// What a list of activities is asked for.
enum class ActivityClientScene {
    None,
    ReqInitAllActData,
    UpdateAccumulationActData,
    UpdateScoreRankActData,
    ActivityTimerCheck,
};
// Why a topic with a screen of its own is asked for. The reply tells it again.
struct QueryScene {
    enum { OpenScreen = 1, DataOnly };
};
struct UnionScene {
    enum { FillPage, Quietly, OpenList };
};
enum class OfflineRewardType { Normal = 1, WatchVideo };
enum class PetFoodType { Free = 1, BigFood };
enum class TechAdventureCostType { Diamond = 1, Ads };

// The server API: an operation for each request, and a handler for each message that the server sends.
// The handlers apply replies to the player's model, tell the screens by events, and open or close some.
// Each topic has a file of its own in net/proxy/, with its handlers, which register themselves once.
class NetProxy {
public:
    static void Init();
    static void ResolveErrorCode(int code);  // shows it, and asks for fresh data; nothing for 0

    // ---- Common.cpp ----
    static void ReqShareAward();
    static void CTSSendAsstesVersion(const std::string& assetsVersion, bool hotSuccess);

    // ---- Login.cpp ----
    static void ReqLogin();
    static void ReqCreateRole(const std::string& nickname);
    static void ReqGateLogin();
    static void ReqGetPlayerInfo();
    static void ReqConfigBin();
    static void ReqSendFcmToken();
    static void ReqGetPlayerRoleList();
    static void ReqChangePlayerRole(int64_t playerId);
    static void ReqChangeNewPlayerRole();

    // ---- Sync.cpp: the player anew ----
    static void ReqGetSyncData();

    // ---- Profile.cpp: the player, guide steps, the village's coins and what no other topic owns ----
    static void Ask4OfflineReward();
    static void ReqChangeName(const std::string& name);
    static void ReqSaveGuide(int key);         // counts as done at once
    static void ReqGetPlayerInfo(int64_t id);  // of anybody
    static void ReqLangSetting(pb::LanguageType languageType);
    static void ReqSetHeadImage(const Record<pb::HeadImage>& image);  // worn at once, unless it is refused
    static void GetOfflineReward(OfflineRewardType type);
    static void ReqMyCivi();
    static void ReqPromoteGoin(int type);  // 1: for a video, 2: for diamonds

    // ---- Activity.cpp ----
    static void ReqActivityInfo(ActivityClientScene sceneId, engine::Callback<Outcome> onOutcome = {});
    static void ReqActivityReward(int actItemId, engine::Callback<Outcome> onOutcome = {});
    static void ReqRankActTeam();
    static void ReqRankActReward(int64_t teamId);

    // ---- Ads.cpp: rewarded ads, and the tickets that stand in for them ----
    static void ReqAdvertisementData(int sceneId);
    static void ReqAdvertisementReward(int adId, AdTicketUseType adsType);
    static void ReqCostAdCard(int ticketNum, ModuleId moduleId, int adid);

    // ---- SlotMachine.cpp: spins, attacks and raids ----
    static void ReqSlotMachineStart(int bet);
    static void ReqAttackBuilding(int64_t playerId, engine::Callback<Outcome> onOutcome = {});
    static void ReqAttackResultAds(int attackAdVersion, AdTicketUseType adTicketUseType);
    static void ReqGetAttackList();
    static void ReqGetRevengeList();
    static void ReqQueryPlayerCivilizationData();
    static void ReqStealCtrl(int posId);
    static void ReqSpinResume();

    // ---- LuckyEvent.cpp ----
    static void ReqChoiceEvent(int itemId);

    // ---- Civilization.cpp: buildings and chapters ----
    static void ReqBuildingUpgrade(int buildingId);  // -1: whichever the server chooses
    static void ReqOpenNextCivilization();
    static void ReqBuildingRewardCollect();
    static void ReqBuildingFix(int buildingId);

    // ---- DailySign.cpp ----
    static void ReqDailySignQuery();  // opens the sign-in
    static void ReqDailySignReward(int id);

    // ---- Cards.cpp ----
    static void ReqCardGacha(pb::CardBoxType boxType);
    static void ReqGetCardGroupReward(int cardGroupId);
    static void ReqGetCardRecycleInfo(int sceneId);
    static void ReqGetCardRecycle(int id, const std::vector<Record<pb::Card>>& cards);

    // ---- ChallengeTower.cpp ----
    static void ReqChallengeTowerResult(int layer);

    // ---- Plans.cpp: the growth plan and the carnival plan ----
    static void ReqGrowthPlanAward(int planItemId, int awardType);  // 0: the free one, 1: the paid one
    static void ReqCarnivalQuery();
    static void ReqCarnivalAward(int planItemId, int awardType);  // 0: the free one, 1: the paid one

    // ---- Friends.cpp: -1 stands for every friend or request ----
    static void ReqFriendsData(int sceneId);
    static void ReqFreshFriends();
    static void ReqFriendsSearchData(const std::string& playerCode);
    static void ReqFriednsAdd(const std::string& playerCode, int64_t playerId);
    static void ReqFriednsAgree(int64_t playerId);
    static void ReqFriednsRefuse(int64_t playerId);
    static void ReqFriendsDelete(int64_t playerId);
    static void ReqFriensRecommend();
    static void ReqFriendsSpinSend(int64_t playerId);
    static void ReqFriendsSpinCollect(int64_t playerId);
    static void ReqFriendChatData(int64_t friendId, const std::string& message);
    static void ReqFriendChatState(int64_t friendId);  // it was read

    // ---- FriendCards.cpp: cards between friends ----
    static void ReqFriendsCardSend(int64_t playerId, const std::vector<Record<pb::Card>>& cards);
    static void ReqfriendscardCollect(int64_t playerId, int cardId);
    static void ReqFriendsAskCard(int cardId);
    static void ReqFriendsDonateCard(int64_t playerId, int cardId);

    // ---- Gift.cpp: gift packs and the flash sale ----
    static void ReqMiaoShaQuery(int sceneId);
    static void ReqGiftQuery();

    // ---- GoldHole.cpp: the player's own mines ----
    static void onPlayerMineQuery(int sceneId);
    static void GoldHoleLvUp(int mineId);
    static void GoldHoleExchange(int mineId, int count);
    static void GoldHoleCollect();
    static void GetGradeDraws(int taskId);
    static void ReqCollectDiamond();

    // ---- Shop.cpp: offers, the special shop, subscriptions and what was paid ----
    static void ReqShopQuery(pb::ShopItemType itemType);  // which opens next
    static void ReqShopQuery();
    static void ReqUndineShopQuery();
    static void ReqUndineRandomShop(int id);
    static void ReqGetVipItem(int subscribeid);
    static void ReqShopBuy(int shopItemId);

    // ---- Pet.cpp ----
    static void ReqPetUnlock(int petId);
    static void ReqPetSelect(int petId);
    static void ReqFeedPetFood(int petId, PetFoodType foodType);
    static void ReqFeedPetExp(int petId);

    // ---- Quest.cpp ----
    static void ReqGetQuestData();  // opens them
    static void ReqFreshQuests();
    static void ReqQuestReward(int taskId);
    static void ReqQuestBoxReward(int boxId);
    static void ReqWatchAds(int id);

    // ---- MysteryMiner.cpp: attacks on the mines of others ----
    static void ReqUpdateMysteryMineTarget();
    static void ReqMysteryMineRevengeList();
    static void ReqAttackMysteryMine(int64_t playerId, int mineId);
    static void ReqAdvertisementMineAttack(AdTicketUseType adTicketUseType);

    // ---- Rank.cpp ----
    static void ReqQueryRank(pb::RankType type, int scienceId, bool globalRank);
    static void ReqFriendRank();

    // ---- Invitations.cpp: who invited the player ----
    static void ReqShader(int64_t shaderId);

    // ---- Lottery.cpp ----
    static void ReqOpenLottery();
    static void ReqFreshLottery();
    static void ReqStartLottery();

    // ---- Mail.cpp ----
    static void ReqMailBox(int sceneId);
    static void ReqMailRead(const std::string& id);
    static void ReqMailAward(const std::string& id);
    static void ReqMailAwardAll();
    static void ReqMailDelete(const std::string& id);
    static void ReqMailDeleteAll();

    // ---- News.cpp: who attacked or raided the village ----
    static void ReqNewsData(int sceneId);
    static void ReqNewsRead();

    // ---- Tech.cpp ----
    static void ReqScienceExchange(int groupId);
    static void ReqTechUpgrade(int id);

    // ---- TechAdventure.cpp ----
    static void ReqTechAdventureSlot(int areaId, int bet, TechAdventureCostType costType);
    static void ReqTechAdventureZoneAward(int progressId);
    static void ReqChangeMap(int areaId);
    static void ReqRouletteDoubleReward(int adType);

    // ---- Razur.cpp ----
    static void ReqRazurQuery(int sceneId);
    static void ReqRazurSpin(int bet);

    // ---- Union.cpp ----
    static void ReqRecommendUnion(int sceneId);
    static void ReqJoinUnion(int sceneId);  // the player's own
    static void ReqCreateUnion(const std::string& name, const std::string& notice, const std::string& icon,
                               int limitLevel);
    static void ReqEditUnion(const std::string& name, const std::string& notice, const std::string& icon,
                             int limitLevel);
    static void ReqSearchForUnion(const std::string& name);
    static void ReqApplicationJoinUnion(int unionId);
    static void ReqUnionMessage(const std::string& msg);
    static void ReqAskForSpinOfUnion();
    static void ReqDonateSpinUnion(int64_t msgId);
    static void ReqAskForOfCardUnion(int cardId);
    static void ReqDonateCardUnion(int cardId, int64_t msgId);
    static void unionKick(int64_t targetPlayerId);
    static void unionSetMaster(int64_t targetPlayerId);
    static void unionExit();

private:
    static void RegisterPlayerServices();
    static void RegisterCommon();
    static void RegisterLoginEvent();
    static void RegisterSyncEvent();
    static void RegisterSlotMachineEvent();
    static void RegisterActivityEvent();
    static void RegisterAdsEvent();
    static void RegisterBountyEvent();
    static void RegisterProfile();
    static void RegisterFriendsEvent();
    static void RegisterCivilizationEvent();
    static void RegisterCardsEvent();
    static void RegisterDailySignEvent();
    static void RegisterChallengeTowerEvent();
    static void RegisterGiftEvent();
    static void RegisterCarnivalEvent();
    static void RegisterGoldHoleEvent();
    static void RegisterGlobalGiftEvent();
    static void RegisterTechEvent();
    static void RegisterQuestEvent();
    static void RegisterShopEvent();
    static void RegisterPetEvent();
    static void RegisterMessagEvent();
    static void RegisterRankEvent();
    static void RegisterMailEvent();
    static void RegisterTechAdventureEvent();
    static void RegisterLotteryEvent();
    static void RegisterRazurEvent();
    static void RegisterMysteryMinerEvent();
    static void RegisterUnionNewEvent();
    static void RegisterUnionEvent();
    static void RegisterShaderEvent();
    static void RegisterLuckyEvent();
    static void RegisterFriendCards();
};

}  // namespace VX
