/*
 * Declares the model in which server replies, screens and the tick meet. Replies come in through
 * the Set, Init, Update and Add methods, many of which simply replace a record or a list; screens
 * read the public fields or ask the getters. SetPreLoginInfo comes first and installs the tick,
 * and InitData follows with the full data and sets isLogin. Since the tick changes records in
 * place, a value read in one frame may be lower, or its record gone, in the next.
 */
#pragma once
#include <cstdint>
#include <map>
#include <set>
#include <string>
#include <unordered_map>
#include <vector>

#include "core/OrderedMap.h"
#include "data/AdTicket.h"
#include "engine/scene/Node.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/Text.h"
#include "protocol/Protocol.h"
#include "protocol/Record.h"

namespace VX {

// Declared without their tables, since the methods below only pass pointers to these rows.
class CfgTechnologyItem;
class CfgTechnologyRouletteItem;
class CfgTechnologyZoneItem;

enum class MailType { Unread, Read, Received };  // the state of a mail
// Starts at 1, so a state of 0 is neither of the two.
enum AskCardState { AskOpen = 1, AskAnswered };

// All that the server has told about the logged-in player. It keeps the very records of the replies,
// which screens share, and counts their countdowns down between messages. One lives per login, in
// Global::playerData. The topics below have a source file each.
class PlayerData : public engine::Object {
public:
    // ---- Who the player is: PlayerData.cpp ----
    bool isLogin = false;
    // PlayerId comes with the login reply and is set again from the player's record. GetMyRank
    // uses it to find the player among the members of a team.
    int64_t PlayerId = 0, UserId = 0;
    std::string PlayerCode, PlayerName, PlayerIcon, SessionId;
    // Taken from the player's values. Whether there is a union is asked of JoinUnion, not of this
    // id.
    int UnionId = 0;
    bool VIP = false;
    // Null until InitData or UpdateShader has stored one.
    Record<pb::AdjustShare> AdjustShare;
    Record<pb::Share> ShareData;
    Record<pb::PlayerSign> PlayerSign;
    // True if some day of the sign week is in the state SIGN_CAN, and false while there is no sign
    // data.
    bool CanSign() const;  // for today's gift

    // Takes the record without a null check, so the caller must have one.
    void SetPreLoginInfo(const Record<pb::STC_LOGIN_MSG>& msg);
    // Expects SetPreLoginInfo to have run, and Global::questData to exist, as the quests are
    // filled from here.
    void InitData(const Record<pb::STC_GET_PLAYER_INFOMATION_MSG>& msg);
    // Overwrites the account, wallet, village and shop fields from one full record and tells the
    // screens at the end. A record without values or village is logged and changes nothing.
    void UpdatePlayerData(const Record<pb::Player>& player);
    // Changes the id alone; the session and UserId stay.
    void UpdatePlayerId(int64_t id) { PlayerId = id; }
    void UpdatePlayerName(const std::string& name);
    void UpdateShareData(const Record<pb::Share>& share);
    // Stores the record only. The inviter isn't reported again from here, as InitData does that.
    void UpdateShader(const Record<pb::AdjustShare>& share) { AdjustShare = share; }
    void UpdateVIP(bool vip) { VIP = vip; }
    void SendShaderInfo();
    // Makes a new record at each call, so the caller may change it without touching the model.
    Record<pb::PlayerSimpleInfo> ToPlayerSimpleInfo();

    // ---- Wallet: PlayerWallet.cpp ----
    int64_t Coin = 0, Diamond = 0, RazurCard = 0;
    int Star = 0, Cup = 0;
    int AdCard = 0, TravelCard = 0;
    // While this is null, the card getters find nothing and card updates are dropped.
    Record<pb::Bag> Bag;
    Record<pb::SpinResult> LastSlotResult;
    int ResultBet = 0;
    int SpinCounter = 0;

    void UpdateItem(const Record<pb::STC_BELONGINGS_CHANGE_MSG>& msg);
    // Takes the new total and not a difference, and sends no event; the same holds for the
    // one-line setters below.
    void UpdateCoin(int64_t value) { Coin = value; }
    void UpdateDiamond(int64_t value) { Diamond = value; }
    void UpdateStar(int value) { Star = value; }
    void UpdateCup(int value) { Cup = value; }
    void UpdateSpins(int value);
    // There is no field for spins: the number lives in the village record, so it is 0 until a
    // village is there.
    int Spins() const { return CivilizationData ? CivilizationData->spin() : 0; }
    void UpdateAdCard(int value) { AdCard = value; }
    void UpdateTravelCard(int value) { TravelCard = value; }
    void UpdateRazurCard(int value) { RazurCard = value; }
    void UpdateBag(const Record<pb::Bag>& bag);
    void UpdateLastSpinResult(const Record<pb::SpinResult>& result);

    // ---- Countdowns: PlayerCountdowns.cpp ----
    bool isSpinDataRequesting = false;  // the refill countdown ran out and new spin data is awaited
    bool isActInfoDue = false;          // an activity has ended since the last such request
    bool isActInfoRequesting = false;   // an activity request of the tick is in its block
    // Seconds until the block on activity requests ends. It is refilled when the block ends, not
    // when the request is sent, so it must be full at the start.
    float cdTimer = activityUpdateCdTime;
    // Grows in the tick up to its maximum, and only after the login.
    int64_t CoinDurationMs = 0, MaxCoinDurationMs = 0;  // the building coin time as the village screen reads it
    // Both are seconds, counted with Elapsed::seconds, unlike the server's times, which run in
    // milliseconds.
    static constexpr float activityUpdateCdTime = 5, GoldHoleIntervalTime = 60;

    // Runs through the hook that SetPreLoginInfo installs, so it may be called before InitData has
    // filled anything. A new step must therefore cope with null records or ask for isLogin.
    void Update();  // once a frame

    // ---- Village, level and targets: PlayerVillage.cpp ----
    int Level = 0;  // the lowest level of the village's buildings
    int CivilizationId = 0;
    // The first is the player's own village, from which spins, coin time and mine buffs are read.
    // The second belongs to another player and isn't touched by the tick.
    Record<pb::Civilization> CivilizationData, TargetCivilizationData;
    Record<pb::Richling> RichlingData;
    Record<pb::PlayerSimpleInfo> AttackTarget, RaidTarget;
    List<pb::PlayerSimpleInfo> AttackList;

    // Also gives the level that other players see in ToPlayerSimpleInfo.
    int GetCiviUpdateLv() const;
    Record<pb::Building> GetBuildingByType(int type) const;
    // UpdatePlayerData calls this before it reads the coin time and the spins from the same
    // record.
    void UpdateSelfCivilizationData(const Record<pb::Civilization>& data);
    void UpdateBuildingInfo(const List<pb::Building>& buildings);
    // InitData calls this at the end of the login and doesn't use the answer.
    bool OpenNextCivilizationCheck();
    // Starts the model's own copy of the coin time. From then on it runs apart from the time in
    // the village record.
    void InitCoinDurationMs(int64_t coinDurationMs, int64_t maxCoinDurationMs);
    void UpdateBuildingRewardTime(int64_t coinDurationMs);
    void UpdateSpinCDTime(int64_t cdTime);
    void UpdateKingPlayer(const Record<pb::Richling>& info);
    void UpdateRichlingCivilizationData(const Record<pb::Civilization>& data) { TargetCivilizationData = data; }
    void UpdateAttackTarget(const Record<pb::PlayerSimpleInfo>& target) { AttackTarget = target; }
    void UpdateRaidTarget(const Record<pb::PlayerSimpleInfo>& target) { RaidTarget = target; }
    void UpdateAttackList(const List<pb::PlayerSimpleInfo>& players) { AttackList = players; }

    // ---- Cards: PlayerCards.cpp ----
    List<pb::CardPackageAward> cardGroupReawrds;
    // The tick runs the cdtime of each box down. At 0 a box may count for GetCardRecycleRedNum, if
    // the spare stars reach its maxstar.
    List<pb::CardRecycle> CardRecycles;
    int CardRecycleNum = 0;  // stars chosen on the recycle screen
    // The tick sets this to null once its time is up, so check it before each use and don't rely
    // on an earlier check.
    Record<pb::AskCard> MyAskCard;
    std::vector<Record<pb::Item>> MailCardsReward;  // cards of a mail that wait to be shown one by one
    std::map<int, std::vector<int>> newGroupCard;   // new cards by their group, until the album shows them

    // Null if there is no bag or if it lacks the group.
    Record<pb::CardPackage> GetCardGroup(int groupId) const;
    Record<pb::Card> GetCard(int cardId) const;
    Record<pb::CardPackageAward> GetCardGroupAward(int groupId) const;
    // For single cards. Opens a group in the bag where there is none yet and, unlike the update
    // with a list of groups, marks nothing as new.
    void UpdateCards(const List<pb::Card>& cards);
    // Replaces or adds the whole group without marking new cards; a null group is ignored.
    void UpdateCardGroup(const Record<pb::CardPackage>& group);
    // The way to store groups if the album is to show what is new.
    void UpdateCardGroup(const List<pb::CardPackage>& groups);
    // True if a request was sent, false if no group is complete.
    bool CheckCardGroupReward();
    // Cards held more than once, up to four stars. The records are those of the bag, not copies.
    std::vector<Record<pb::Card>> GetAllCardsNumMoreOne() const;
    int GetAllCardsNumMoreOneStar() const;
    int GetCardRecycleRedNum() const;
    bool HasNewCard(int groupId) const;
    // The reference lasts until the entry is erased, so don't use it after RemoveNewCards or
    // ClearNewCards.
    std::vector<int>& GetNewCards(int groupId);
    void RemoveNewCards(int groupId);
    void AddNewCards(int groupId, std::vector<int> ids);
    void ClearNewCards();

    // ---- Guides: PlayerGuide.cpp ----
    List<pb::GuideValue> GuideValues;
    // Steps (GuideConst): accounts, bets and pets, and those that the story adds. All others are for new players.
    std::set<int> GuidesAtEveryLevel{29, 30, 31, 32, 33, 34, 35, 36, 37, 38, 39, 40, 42, 43, 44};
    bool IsShowGuide = false;  // the guide popup is open
    bool NoShowGuide = false;

    bool CheckGuideOver(int id) const;
    bool IsGuiding() const;                              // a step shows, or is about to
    bool MayGuide(int guideType) const;                  // the step is for players like this one
    bool AddGuide(engine::Node& target, int guideType);  // shows a step unless another does; answers that
    void RemoveGuide();

    // ---- Head pictures and name colours: PlayerLooks.cpp ----
    Record<pb::HeadImage> HeadImage;
    int RoleHeadChoiceId = -1;

    void LoadMyHeadImg(engine::Image* image) const;
    void LoadOtherHeadImg(const Record<pb::HeadImage>& head, engine::Image* image) const;
    void LoadHeadBox(engine::Image* image, bool vip) const;
    void UpdateHeadImg(const Record<pb::HeadImage>& head);
    void SetPlayerNameColor(engine::Text* text, bool vip, bool unVipUseDefltColor = false) const;

    // ---- Shop, gifts, plans, lottery and ads: PlayerShop.cpp ----
    std::map<int, std::vector<Record<pb::ShopItem>>> ShopDic;  // by item type
    pb::ShopItemType ShopItemType = pb::SHOP_UNDINE;           // the tab to open next
    Record<pb::UndineShop> UndineShop;
    // Left as it was if the player information brings no shop.
    List<pb::SubscribeItem> SubscribeItems;
    // The single item that SetVIPData stores, kept apart from the list above.
    Record<pb::SubscribeItem> SubscribeItem;
    // Its cdtime runs down to 0 in the tick without an event, so a screen has to read it by
    // itself.
    Record<pb::ShopLotto> ShopLotto;
    // The tick takes out gifts whose time is up and clears the carnival plan, so an index into the
    // gifts doesn't outlast a frame.
    Record<pb::PlayerGift> PlayerGift;
    Record<pb::Gift> mNoSpinGiftData;
    std::vector<engine::Callback<Record<pb::STC_GIFT_NOTIFY_MSG>>> GiftActionList;  // each with the push at its index
    // Has to change together with GiftActionList: an entry dropped from one list alone would pair
    // each later action with the wrong push.
    std::vector<Record<pb::STC_GIFT_NOTIFY_MSG>> GiftMesList;
    // When its time runs out, the record stays and RefreshGlobalGift is sent.
    Record<pb::MiaoSha> MiaoSha;
    Record<pb::PlayerAdvertisement> mAdsData;
    engine::Callback<AdTicketUseType> AdCardUseBack;
    // The tick runs MyRazur down and leaves NewRazur alone.
    Record<pb::Razur> MyRazur, NewRazur;
    // Follows MyRazur after the login: true while that has time left, false once the time has run
    // out.
    bool RazurReaBool = true;

    void UpdateShopData(const Record<pb::Shop>& shop);
    // Static, so it can be handed to a sort without a model.
    static bool SortShopItemById(const Record<pb::ShopItem>& a, const Record<pb::ShopItem>& b);
    void UpdateShopLottery(const Record<pb::ShopLotto>& lotto);
    void SetAdsData(const Record<pb::PlayerAdvertisement>& ads) { mAdsData = ads; }
    void SetVIPData(const Record<pb::SubscribeItem>& item) { SubscribeItem = item; }
    Record<pb::SubscribeItem> TryGetSubscribeItem(int id) const;
    Record<pb::Gift> GetGift(int id) const;
    Record<pb::GrowthPlan> GetBounty(int id) const;
    Record<pb::GrowthPlan> GetCurrentBounty() const;
    int GetBountyItemRed(int id) const;
    int GetBountyRed() const;
    int GetCarnivalRed() const;
    void UpdateCarnivalPlan(const Record<pb::CarnivalPlan>& plan);
    Record<pb::UndineGiftBox> GetUndineGiftBox(int type) const;
    bool GetGiftCanBuy(int itemId) const;
    void SetNoSpinGiftData(const Record<pb::Gift>& gift);
    void NoSpinGistCheck();
    void CheckAdCard(const AdTicketParam& param, engine::Callback<AdTicketUseType> action);
    // Compares only and spends nothing: with 2 cards, a count of 2 is enough and 3 is not.
    bool isEnoughAdTicekt(int count) const { return AdCard >= count; }
    int GetAdvRedDot() const;

    // ---- Activities: PlayerActivities.cpp ----
    List<pb::Activity> PlayerActivityList, SlotMachineActivityChange;
    // Several teams may carry the same activity id, which GetMyRank allows for.
    List<pb::ActRankTeam> ActRankTeams;
    // Awards of different activities share this list, so a lookup needs both the activity and the
    // rank.
    List<pb::ActRankAward> actRankAwards;
    Record<pb::RandomEvent> RandomEvent;  // the lucky event of the last spin

    // Replaces the whole list, while UpdateActivityProgress works on single activities in it.
    void InitActivityData(const List<pb::Activity>& activities) { PlayerActivityList = activities; }
    void UpdateActivityProgress(const List<pb::Activity>& changed);
    // Each call replaces the changes of the one before, so GetActivityChangeValue speaks of the
    // latest only.
    void UpdateSlotMachineActivityChange(const List<pb::Activity>& changed) { SlotMachineActivityChange = changed; }
    Record<pb::Activity> GetActivity(int id) const;
    // Searches by the type in the config row and gives the first match, while GetActivity goes by
    // the id.
    Record<pb::Activity> GetFullActivityData(int type) const;
    Record<pb::ActivityItem> GetActivityItemByActId(int itemId) const;
    Record<pb::ActivityItem> GetCurActItemByMainActId(int id) const;
    Record<pb::ActivityItem> GetActivityFinalItem(int id) const;
    int GetActivityChangeValue(int type) const;
    // Reads the config table alone and gives 0 if no row fits both numbers.
    int GetActIntegralSore(int id, int scoreType) const;
    std::vector<Record<pb::ActivityItem>> GetScoreRankSectionData(int itemId) const;
    std::string GetRankActBoxProgress() const;
    List<pb::RankMember> GetRankTeamMembers(int activityId) const;
    Record<pb::RankMember> GetMyRank(int activityId) const;
    List<pb::Item> GetRankActReward(int activityId, int rank) const;

    // ---- Friends: PlayerFriends.cpp ----
    Record<pb::PlayerFriend> playerFriends;
    List<pb::PlayerSimpleInfo> recommendList;
    Record<pb::PlayerSimpleInfo> ChoiceFriendToSendCard;
    std::map<int, std::vector<Record<pb::PlayerSimpleInfo>>> FriendRankDic;  // by rank type

    void UpdateFriendsData(const Record<pb::PlayerFriend>& friends) { playerFriends = friends; }
    void UpdateRecommendList(const List<pb::PlayerSimpleInfo>& players);
    void UpdateFriendState(const Record<pb::PlayerSimpleInfo>& info);
    void AddFriendRequestData(const Record<pb::FriendRequest>& request);
    void RemoveFriendRequestData(int64_t playerId);
    void AddFriendData(const Record<pb::Friend>& data);
    void RemoveFriendData(int64_t playerId);
    void UpdateFriendGiftSpinData(const Record<pb::Friend>& data);
    void UpdateFriendCardData(const Record<pb::Friend>& data);
    void UpdateFriendsGiftSend(const List<pb::Friend>& friends);
    void UpdateFriendsGiftCollect(const List<pb::Friend>& friends);
    void UpdateFriendsCardCollect(const List<pb::Friend>& friends);
    int GetFriendsRequestNum() const;
    int GetFriendsCollectSpinNum() const;
    int GetFriendsAskCardNum() const;
    int GetFriendChatNum() const;
    int GetCurFriendChatNum(int64_t playerId) const;
    int GetFriendsCollectCardNum() const { return 0; }
    int FriendsRedDot() const;

    // ---- Union: PlayerUnion.cpp ----
    struct UnionRedStatus {
        bool IsUnionPage = false, IsUnionChatPage = false;
    };
    // Null means that the player is in no union. The tick runs the two cooldowns for asking down
    // in this record.
    Record<pb::Guild> JoinUnion;
    OrderedMap<int64_t, Record<pb::GuildMessage>> UnionMessages;
    bool HasUnionMessages = false;  // a union was stored at least once: messages before that are dropped
    List<pb::Guild> RecommendUnionList, SearchForUnionList;
    UnionRedStatus UnionRed;
    int currUnionRedCount = 0;

    bool HasJoinUnion() const { return bool(JoinUnion); }
    // Sets the id alone; JoinUnion, and with it HasJoinUnion, stays as it was.
    void UptateUnion(int id) { UnionId = id; }
    void AddJoinUnion(const Record<pb::Guild>& guild);
    // The cooldowns for asking are part of the record, so those of the new one replace what the
    // tick has counted so far. A null record means no union from here on.
    void UpdateUnionInfo(const Record<pb::Guild>& guild) { JoinUnion = guild; }
    void AddRecommendUnion(const List<pb::Guild>& guilds);
    void AddSearchForUnion(const List<pb::Guild>& guilds) { SearchForUnionList = guilds; }
    void AddUnionMessages(const List<pb::GuildMessage>& messages);
    void AddUnionMessage(const Record<pb::GuildMessage>& message);
    void RemoveUnionMessage(int64_t msgId);
    void AddUnionAskforCardTime(int64_t cdTimeMs);
    void AddUnionAskforSpinTime(int64_t cdTimeMs);
    void GuildMemberJoinExitNotity(const Record<pb::STC_GUILD_MEMBER_JOIN_EXIT_NOTITY_MSG>& msg);
    void EditorUnionNotify(const Record<pb::STC_GUILD_EDIT_NOTIFY_MSG>& msg);
    bool IsChairman() const;
    void AddUnionRedDot();
    // Clears the count and leaves the page flags in UnionRed alone.
    void CleraUnionRed() { currUnionRedCount = 0; }

    // ---- Technology and the tech adventure: PlayerTechnology.cpp; the older sciences: PlayerScience.cpp ----
    Record<pb::PlayerTechnology> PlayerTechnology;
    OrderedMap<int, std::vector<Record<pb::Technology>>> TechDict;  // by kind
    int TechAdventureAreaId = 0, TechAdventureZoneId = 0, TechAdventureLastGridIndex = 0;
    int TechAdventureAd2StartNum = 0, TechAdventureBaseCost = 0;
    std::vector<Record<pb::Item>> TechReward;  // won by the roulette, until the map has shown them

    void InitPlayerTech(const Record<pb::PlayerTechnology>& technology);
    void UpdatePlayerTech(const Record<pb::PlayerTechnology>& technology);
    void UpdateAreaData(const Record<pb::TechnologyArea>& area);
    void UpdateTechArea(const Record<pb::TechnologyArea>& area);
    void UpdateTechnologyZone(const Record<pb::TechnologyZone>& zone);
    void UpdateTechDict();
    void SetTechAdventureAreaInfo(int areaId, int zoneId, int gridIndex);
    // Stores the given count; it doesn't add to the old one.
    void UpdateTechAdventureAdNum(int count) { TechAdventureAd2StartNum = count; }
    Record<pb::Technology> GetTechnology(int id) const;
    Record<pb::TechnologyZone> GetZoneData(int zoneId) const;
    int GetZoneProgress(int zoneId) const;
    bool IsZoneCanReward(int zoneId) const;
    Record<pb::TechnologyZoneAward> GetTechnologyZoneAward(int progressId) const;
    Record<pb::TechnologyEvent> GetTechnologyEventData(int zoneId, int eventId) const;
    std::vector<Record<pb::TechnologyEvent>> GetEventsDataByZoneId(int zoneId) const;
    std::vector<const CfgTechnologyItem*> GetTechCardsByZoneId(int zoneId) const;
    std::vector<const CfgTechnologyZoneItem*> GetZoneItems(int areaId) const;
    int GetZoneMaxProgress(int zoneId) const;
    std::vector<engine::Vector2> GetZoneMapPositions(int zoneId) const;
    std::vector<const CfgTechnologyRouletteItem*> GetRouletteItemList(int zoneId) const;
    const CfgTechnologyRouletteItem* GetRouletteItem(int zoneId, int gridIndex) const;
    std::vector<int> GetTechAdventureBetList() const;
    bool CheckTechCanUpgrade(const pb::Technology& technology) const;
    std::map<int, int> UpPlayerTechRed() const;
    // Not static, so a sort has to bring the model along, for example in a lambda.
    bool SortTech(const Record<pb::Technology>& a, const Record<pb::Technology>& b) const;
    std::vector<Record<pb::Technology>> GetCanSmeltTech() const;

    Record<pb::CivilizationScience> GetTimesTech(int groupId) const;

    // ---- Mines, pets, tower and shields: PlayerMines.cpp, PlayerPets.cpp, PlayerTower.cpp ----
    Record<pb::PlayerSimpleInfo> MysteryMine_AttackTarget;
    int MysteryMineAttackBackSpins = 0;
    Record<pb::SpinShield> SpinShieldData;
    Record<pb::Task> MineTask;
    bool isAutoOpenExchange = false;  // the gold hole opens the exchange by itself, once
    // May be null. The tick runs the free food time and the hunger time of each pet down in it.
    Record<pb::PlayerPet> playerPet;
    Record<pb::PlayerPata> pataData;

    void UpdateMysteryMineTarget(const Record<pb::PlayerSimpleInfo>& target) { MysteryMine_AttackTarget = target; }
    void UpdateMysteryMineAttackBackSpins(int spins) { MysteryMineAttackBackSpins = spins; }
    void UpdateMysteryMineSpinShield(const Record<pb::SpinShield>& shield);
    void UpdateShieldData(int shield);
    void UpdateMineTask(const Record<pb::TaskPack>& pack);
    void UpdateMineTask(const List<pb::Task>& tasks);
    int GetWaterChangeNum() const;
    int GetCrystalChangeNum() const;
    int GetGoldHoleExchangeNum() const;
    int GetMineIndex(int level) const;
    std::string GetMineIconPath(int mineType, int level) const;

    // Replaces all pets along with their countdowns. A pet that arrives with its hunger time at 0
    // causes no Event_PetEnterHungry, since the tick reports only a countdown that it has brought
    // to 0 itself.
    void UpdatePlayerPetData(const Record<pb::PlayerPet>& pets) { playerPet = pets; }
    void UpdatePet(const Record<pb::Pet>& pet);
    void UpdatePetSelected(int petId);
    Record<pb::Pet> GetSelectedPet() const;
    void UpdatePetExpData(int value);
    void UpdatePetBigFood(int value);
    void UpdatePetFreeFood(int value);

    void InitChallengeTowerData(const Record<pb::PlayerPata>& tower);
    void UpdateChallengeTowerData(const Record<pb::PataLayer>& layer);
    int GetCurChallengeTowerLayer() const;
    int GetCurChallengeTowerIndex() const;
    std::vector<Record<pb::PataLayer>> GetChallengeTowerArray() const;

    // ---- News and mail: PlayerMail.cpp ----
    Record<pb::VillageNews> VillageNews;
    List<pb::Mail> Mails;

    int GetNewNews() const;
    int GetMailRed() const;

    // ---- Nothing uses these yet; each function is in the file of its topic ----
    int64_t createTimeMs = 0;
    bool isSpinAwardGuide = false, IsOverRandomEvent = false, IsCountUnionRed = false;
    List<pb::PlayerSimpleInfo> RevengeList;
    int MysteryMine_MaxShield = 0, MysteryMine_Shield = 0;
    Record<pb::PlayerMine> MysteryMine_PlayerMine;
    Record<pb::STC_MINE_QUERY_MSG> MinerData;

    void UpdateIcon(const std::string& icon) { PlayerIcon = icon; }
    void UpdateLevel(int level) { Level = level; }
    // Besides clearing fields it stops the play through the services, so it is more than a plain
    // reset.
    void ClearAllData();
    void UpdateCivilizationIndex(int id) { CivilizationId = id; }
    // Replaces the awards that InitData stored.
    void UpdateCardGroupReawrd(const List<pb::CardPackageAward>& awards) { cardGroupReawrds = awards; }
    void UpdateCardGroupRewardState(int groupId, int awardState);
    void PlayerData_Gift_Clear() { mNoSpinGiftData = nullptr; }
    void CheckUseMultAdCard(const AdTicketParam& param, engine::Callback<AdTicketUseType> action);
    void UpdateActivityItem(const Record<pb::ActivityItem>& item);
    void ModifyActivityData();
    // True while the activity is in the list. The tick removes it when its time is up, before any
    // message says so.
    bool IsOpenActivity(int id) const { return bool(GetActivity(id)); }
    std::vector<Record<pb::ActivityItem>> GetRankActList() const;
    void UpdateFriendData(const Record<pb::Friend>& data);
    int GetAreaProgress(int areaId) const;
    Record<pb::Science> GetCollege(int groupId, int scienceId) const;
    Record<pb::Science> GetTechItemData(int groupId, int index) const;
    void UpdateTechCard(const Record<pb::Science>& science);
    void RefreshTechGroupData(const Record<pb::CivilizationScience>& group);
    std::vector<Record<pb::Science>> GetCanSmeltScience(int groupId) const;
    int GetCanSmeltRedDot() const;

private:
    // Both members come from one reading of the clock. The seconds are uncut and feed the two
    // timers kept here, while the milliseconds are whole and feed the times in the server's
    // records.
    struct Elapsed {  // since the last tick
        float seconds;
        int64_t ms;
    };
    // The steps of the tick, in their order
    void ActivityTimeUpadte(Elapsed elapsed);
    // Grows the coin time and runs the VIP coin countdown down, both in the village record.
    void BuildingRewardTimerUpate(Elapsed elapsed);
    // Not clamped at 0 like the others: a value below 0 marks the refill as run out.
    void SpinCDTimeUpdate(Elapsed elapsed);
    void PetDataTimeUpdate(Elapsed elapsed);
    void GiftTimeUpdate(Elapsed elapsed);
    void CarnivalTimeUpdate(Elapsed elapsed);
    void FriendAskCardTimeUpdate(Elapsed elapsed);
    // This step and the four after it wait for isLogin; the others look only at their own records
    // or lists.
    void LotteryTimeUpdate(Elapsed elapsed);
    void MinerTimeUpdate(Elapsed elapsed);
    void RazurUpdateTime(Elapsed elapsed);
    void CardRecycleUpdateTime(Elapsed elapsed);
    // Sends a query and stores nothing; the mines come with the server's reply.
    void GetGoldHoleData(Elapsed elapsed);
    void GetUndineShop(Elapsed elapsed);
    void CountWaterBuff(Elapsed elapsed);
    void CountCrystalMineBuff(Elapsed elapsed);
    void CountMiaoSha(Elapsed elapsed);
    void CountUnionAskforCard(Elapsed elapsed);
    void CountUnionSpin(Elapsed elapsed);
    // Has to run before the groups are stored, since afterwards the bag would hold each card and
    // none would be new.
    void UpdateNewCards(const List<pb::CardPackage>& groups);

    bool mGuideComes = false;  // its popup opens some frames after the step was asked for
    // In seconds of engine::Time::real; 0 means that there was no tick yet.
    double _lastUpdateTime = 0;
    // Starts at 0, so the first mine query goes out about a minute after the login and not at
    // once.
    float GoldHoleCountTime = 0;
    // Less than 1 after each tick. Without it, frames of 16.7 ms would each lose 0.7 ms, and the
    // countdowns would run about 4% slow.
    double mCutOff = 0;  // parts of a millisecond that the last ticks cut off
};

}  // namespace VX
