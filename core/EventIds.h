/*
 * Names the events that pass through EventManager and ties each number to a payload type. Listen,
 * Register and Broadcast take one of these constants: its type decides at compile time what a
 * sender must give and a handler must accept, and its number picks the handlers at run time.
 * Received records travel in shared pointers, small values and structs by themselves, and a few
 * screen items as plain pointers. The first use of a number settles its type in EventManager,
 * where a constant with the same number and another type then throws.
 */
#pragma once
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/Math.h"
#include "engine/base/Signal.h"

namespace com::vantorel::game::message::proto {
// A declaration is enough to name these inside a shared_ptr or a reference. Code that reads a
// field of a record has to include the header that defines it.
class Building;
class Card;
class Friend;
class FriendMessage;
class GuildMessage;
class Item;
class Pet;
class PlayerSimpleInfo;
class RazurAward;
class STC_ACTIVITY_DRAW_AWARD_MSG;
class STC_ADD_VIP_COIN_TIME_MSG;
class STC_ADVERTISEMENT_ATTACK_MSG;
class STC_ATTACK_MSG;
class STC_CARD_LOTTO_MSG;
class STC_FRIEND_RECOMMEND_MSG;
class STC_FRIEND_SEARCH_MSG;
class STC_PATA_CHALLENGE_MSG;
class STC_PET_FEED_MSG;
class STC_QUERY_RANK_MSG;
class STC_SHOP_LOTTO_TICKET_NOTIFY_MSG;
class STC_SHOP_LOTTO_USE_TICKET_MSG;
class STC_SPIN_MINE_ATTACK_MSG;
class STC_STEAL_DIG_MSG;
class STC_TECHNOLOGY_FRAGMENTS_RECYCLE_MSG;
class STC_TECHNOLOGY_ROULETTE_MSG;
class STC_TECHNOLOGY_WATCH_ADS_MSG;
class Technology;
// The fixed underlying type makes the enum complete here, so PageJump and SkipShopAndScrollTo can
// hold it by value without knowing its enumerators. It has to agree with the definition, or a file
// that sees both doesn't compile.
enum ShopItemType : int;
}  // namespace com::vantorel::game::message::proto

namespace VX {

namespace pb = com::vantorel::game::message::proto;
// Handlers get it as const List<T>&, for which the declaration will do. Senders need the full
// template to build one.
template <class T>
class List;
// These three are sent as plain pointers, so this header needs no more than their names.
class TechAdventureEventItem;
class TechAdventureZoneProgressRewardItem;
class TechGridItem;

// An event of the bus by its number, with the type of what it sends.
template <class T = void>
struct EventId {
    using Handlers = engine::Signal<const T&>;
    // The only thing a constant stores. The payload type exists just in the template argument, so
    // EventManager compares the Handlers types at run time to notice two types under one number.
    int id;
};
// A reference to void isn't a type, so events without a payload need this form, whose handlers are
// called with no argument. EventId<> selects it through the default of T.
template <>
struct EventId<void> {
    using Handlers = engine::Signal<>;
    int id;
};

enum class MainWindowType { Home, Tech, SlotMachine, Union, Shop };

// An event sends a single value, so what belongs to one jump is bundled here. The defaults let a
// sender stop early: {MainWindowType::Tech} leaves shopItemType at 0 and both strings empty, so
// the page opens and no method is called on it. Senders that fill it by position depend on the
// order of the members.
struct PageJump {
    MainWindowType page = MainWindowType::Home;
    pb::ShopItemType shopItemType = {};      // on the shop page: where it scrolls to
    std::string method = {}, argument = {};  // then called on the page, unless empty
};

// Filled by position, {true, 200, 0.5f} means isIn, width, duration. The last two are both floats,
// so swapping them would still compile.
struct MenuMove {
    bool isIn = false;
    float width = 0, duration = 0;
};

// Sent by both ShowRanActBox and ShowRandomTip. These have different numbers, so a handler of one
// isn't called for the other. A sender that gives just the position leaves itemId at 0.
struct ItemTip {
    engine::Vector3 position;  // in the world, of the cell that was pressed
    int itemId = 0;
};

// Two numbers, 2011 and 200004, have two names each: who listens under one hears both. 2011, 3010, 3401 and
// 6014 also come without a payload, which then is null or empty.
class EventIds {
    // The alias is private, so other code writes std::shared_ptr<T> in its handlers. A handler
    // that needs the record after it returns can keep a copy of the pointer, which keeps the
    // record alive.
    template <class T>
    using Sent = std::shared_ptr<T>;  // a received record

public:
    // The list isn't sorted by number: 2031 stands before 2003, and 160023 after 9101. Search all
    // of it before giving a new event a number, because a number in use would join the handlers of
    // both events or, with another payload type, throw.
    static constexpr EventId<> EnterGamePopupLogicKey{90001};
    // The event by itself doesn't mean that the login worked, so a handler has to look at the
    // value.
    static constexpr EventId<bool> Event_SDK_LoginResult{301};  // success
    static constexpr EventId<> Event_SDK_LogoutResult{302};
    static constexpr EventId<> LoginTimeOut{303};
    static constexpr EventId<bool> SDK_Share_Result{311};  // success
    static constexpr EventId<> NetIsReconnect{100};
    static constexpr EventId<> Event_Binding{501};
    static constexpr EventId<> Event_Net_Retry{601};
    static constexpr EventId<> Event_Update_PalyerInfo{1000};
    static constexpr EventId<> Event_Update_KingPlayer{1101};
    static constexpr EventId<> ForceUpdateInfo{1201};
    static constexpr EventId<> Event_Update_BuildingInfo{2000};
    // The list reaches handlers by const reference and may end with the sender's call, so a
    // handler that needs it later must copy it.
    static constexpr EventId<List<pb::Building>> Event_Building_Upgrade{2001};
    static constexpr EventId<> Event_Building_Fix{2002};
    static constexpr EventId<> Event_Civilization_Changed{2010};
    // Shares its number, and so its handlers, with Event_AttackResult_AdsRewards. The payload
    // types of the two must change together: if they differed, whichever was used second would
    // throw. As the record can be null, handlers test the pointer before they read it.
    static constexpr EventId<Sent<pb::STC_ADVERTISEMENT_ATTACK_MSG>> Event_Update_GateInfo{2011};
    static constexpr EventId<> Player_LevelUp{2101};
    static constexpr EventId<> Event_Change_AttackTarget{2031};
    static constexpr EventId<Sent<pb::STC_STEAL_DIG_MSG>> Event_Steal_Success{2003};
    static constexpr EventId<> Event_Get_AttackList{2004};
    static constexpr EventId<Sent<pb::STC_ATTACK_MSG>> Event_Attack_Complete{2005};
    static constexpr EventId<int> Elf_Animation_Complete{2012};  // the elf
    static constexpr EventId<Sent<pb::STC_ADVERTISEMENT_ATTACK_MSG>> Event_AttackResult_AdsRewards{2011};
    static constexpr EventId<bool> Event_Spin_Response{3001};  // the reply brought a result
    static constexpr EventId<Sent<pb::STC_PATA_CHALLENGE_MSG>> Event_ChallengeTowerAttack_Complete{3301};
    static constexpr EventId<> Event_ChallengeTower_Update{3302};
    static constexpr EventId<> Event_Update_MinerData{3350};
    static constexpr EventId<> Event_Upgrade_Miner{3351};
    // This is a list and not a pointer to one, so a handler tests for empty, not for null.
    static constexpr EventId<List<pb::PlayerSimpleInfo>> Event_ChangeMySteryMine_AttackTarget{3401};
    static constexpr EventId<Sent<pb::STC_SPIN_MINE_ATTACK_MSG>> Event_ChangeMySteryMine_AttackComplete{3402};
    static constexpr EventId<> Event_WaitMysteryMine_Attack_Msg{3403};
    static constexpr EventId<> Event_MineTask_Update{3404};
    static constexpr EventId<> Event_Mine_RedDot_Update{3405};
    // The optional keeps "no number given" apart from 0 spins. Reading it with value() when it is
    // empty throws, so handlers check it first.
    static constexpr EventId<std::optional<int>> Event_SpinResume_Notice{3010};  // spins added
    static constexpr EventId<> Event_PlaySpinCollectEffect{3101};
    // The value is fixed for each of these three events. A method that listens to all of them can
    // tell 4001 from the others by its false, but can't tell 4002 from 4003, since both send true.
    static constexpr EventId<bool> ActivityDataInit{4001};     // false
    static constexpr EventId<bool> ActivityDataUpdate{4002};   // true
    static constexpr EventId<bool> ActivityTimerUpdate{4003};  // true
    static constexpr EventId<Sent<pb::STC_ACTIVITY_DRAW_AWARD_MSG>> ActivityRewardPush{4102};
    static constexpr EventId<bool> ActivityScoreRankDataUpdate{4202};  // true
    static constexpr EventId<Sent<pb::STC_TECHNOLOGY_ROULETTE_MSG>> Event_TechAdventure_Slot{5310};
    static constexpr EventId<> Event_TechAdventure_ChangeMap{5311};
    static constexpr EventId<int> Event_TechAdventure_ZoneProgressAward_Update{5312};  // the progress
    // The pointer doesn't own the item or keep it alive, so a handler shouldn't store it without
    // knowing how long the item lasts. The item itself isn't const and can be changed through it.
    static constexpr EventId<TechAdventureEventItem*> Event_TechAdventure_EventItem_Click{5313};
    static constexpr EventId<TechAdventureZoneProgressRewardItem*> Event_TechAdventure_ZoneProgressBox_Click{5314};
    static constexpr EventId<Sent<pb::STC_TECHNOLOGY_WATCH_ADS_MSG>> Event_TechAdventure_Result_Double{5315};
    // 5316 and 5317 send areas, 5318 and 5319 send zones, all as std::vector<int>. The compiler
    // can't notice when a handler is put on the wrong pair.
    static constexpr EventId<std::vector<int>> Event_TechAdventure_AreaStateChanged{5316};     // areas
    static constexpr EventId<std::vector<int>> Event_TechAdventure_AreaProgressChanged{5317};  // areas
    static constexpr EventId<std::vector<int>> Event_TechAdventure_ZoneStateChanged{5318};     // zones
    static constexpr EventId<std::vector<int>> Event_TechAdventure_ZoneProgressChanged{5319};  // zones
    static constexpr EventId<TechGridItem*> Event_TechAdventure_CardItem_Click{5320};
    static constexpr EventId<> TechGachaInfo{5100};
    static constexpr EventId<> ScienceUpgrade{5101};
    static constexpr EventId<Sent<pb::STC_TECHNOLOGY_FRAGMENTS_RECYCLE_MSG>> ScienceExchange{5102};
    static constexpr EventId<Sent<pb::STC_CARD_LOTTO_MSG>> CardGachaInfo{5200};
    static constexpr EventId<> CardsGroupInfoUpdate{5201};
    static constexpr EventId<Sent<pb::STC_FRIEND_SEARCH_MSG>> UpdateFriendsSearchContent{6001};
    static constexpr EventId<Sent<pb::STC_FRIEND_RECOMMEND_MSG>> UpdateFriendsRecommendContent{6002};
    // Can be null, so a handler that wants the friend tests the pointer first.
    static constexpr EventId<Sent<pb::Friend>> Event_Friends_Update_RequestList{6014};
    static constexpr EventId<Sent<pb::PlayerSimpleInfo>> Event_Update_FriendState{6015};
    static constexpr EventId<> RefreshFriendsList{6004};
    static constexpr EventId<> FriendsRedDotUpdaste{6005};
    static constexpr EventId<> RefreshFriendsCardCollect{6006};
    static constexpr EventId<> UnionRedDotUpdaste{6007};
    static constexpr EventId<MenuMove> ExtendMenuPopupPlayAnim{2201};
    static constexpr EventId<pb::ShopItemType> SkipShopAndScrollTo{2501};
    static constexpr EventId<> Event_TopResBar_Update_Coin{2601};
    static constexpr EventId<> Event_TopResBar_Update_Diamond{2602};
    // Five of the pet events send a shared_ptr, four of them to the same record type. Handlers are
    // kept by number, so these stay separate, and one method can listen to several but isn't told
    // which one called it.
    static constexpr EventId<Sent<pb::Pet>> Event_Pet_Unlock{7001};
    static constexpr EventId<int> Event_Pet_Selected_Change{7011};  // the pet
    static constexpr EventId<Sent<pb::STC_PET_FEED_MSG>> Event_Pet_Feed_Update{7021};
    static constexpr EventId<Sent<pb::Pet>> Event_Pet_Upgrade{7031};
    static constexpr EventId<Sent<pb::Pet>> Event_Pet_Egg_Notify{7041};
    static constexpr EventId<Sent<pb::Pet>> Event_PetEnterHungry{7051};
    static constexpr EventId<> Event_Language_Change{8001};
    static constexpr EventId<> Event_Name_Change_Update{8010};
    static constexpr EventId<Sent<pb::STC_SHOP_LOTTO_USE_TICKET_MSG>> Lottery_Result{8101};
    static constexpr EventId<> Lottery_Grid_EffectEnd{8102};
    static constexpr EventId<Sent<pb::STC_SHOP_LOTTO_TICKET_NOTIFY_MSG>> Lottery_Ticket_Update{8103};
    static constexpr EventId<> Lottery_RedDot_Update{8104};
    static constexpr EventId<> Event_Quest_RedDot{8100};
    static constexpr EventId<> Event_Quest_GetReward{8110};
    static constexpr EventId<> Event_Quest_GetBoxReward{8120};
    static constexpr EventId<> Event_Rank_Act_Ani0{8200};
    static constexpr EventId<> Event_Rank_Act_Ani1{8201};
    static constexpr EventId<> Event_Rank_Act_Ani0_Back{8202};
    static constexpr EventId<Sent<pb::STC_ADD_VIP_COIN_TIME_MSG>> AddVipCoin{10000};
    static constexpr EventId<> RefreshVipCoin{10001};
    static constexpr EventId<> SlotComplete{20001};
    static constexpr EventId<> ChangeName{20002};
    static constexpr EventId<> OverHome3{20003};
    static constexpr EventId<> ShowFind1{20004};
    static constexpr EventId<> ShowHome2{20005};
    static constexpr EventId<ItemTip> ShowRanActBox{20006};
    static constexpr EventId<> OverFind1{20007};
    static constexpr EventId<> ShowBet1{21000};
    static constexpr EventId<> ShowBet2{21001};
    static constexpr EventId<> OverBet1{21002};
    static constexpr EventId<> RefreshNews{20008};
    static constexpr EventId<> Event_Update_AdsData{20101};
    static constexpr EventId<> RefreshSmeltRed{30001};
    static constexpr EventId<> RefreshAdsRed{30002};
    // Carries the whole PageJump by const reference. Strings in it that a handler needs after
    // returning must be copied.
    static constexpr EventId<PageJump> Event_SkipToAnywhere{30020};
    static constexpr EventId<int> OverRandomChoice{40001};  // the item chosen
    static constexpr EventId<> ReFreshFriendsRank{50002};
    static constexpr EventId<> RefreshMail{60000};
    static constexpr EventId<> ShowTask1{100001};
    static constexpr EventId<> ShowFriend1{100002};
    static constexpr EventId<> ShowPetGuide{100003};
    static constexpr EventId<> ShowPetGuide2{100004};
    static constexpr EventId<> HideSpinBtnFinger{100005};
    static constexpr EventId<> ShowGuideSteal2{100006};
    static constexpr EventId<> ShowGuideSteal3{100007};
    static constexpr EventId<> ShowGuideTask3{100008};
    static constexpr EventId<> ShowGuideBind{100009};
    static constexpr EventId<> ShowGuideOneKey1{100010};
    static constexpr EventId<> ShowGuideOneKey2{100011};
    static constexpr EventId<> ShowGuideOneKey4{100012};
    static constexpr EventId<> ShowGuideTech2{100013};
    static constexpr EventId<> ShowGuideGoldHole4{100014};
    static constexpr EventId<> ShowGuideGoldHole5{100015};
    static constexpr EventId<> ShowGuideGoldHole7{100016};
    static constexpr EventId<> ShowGuideGoldHole8{100017};
    static constexpr EventId<> ShowMailBoxTip{110000};
    static constexpr EventId<Sent<pb::STC_QUERY_RANK_MSG>> RefreshRank{120000};
    static constexpr EventId<> RefreshDailySign{130000};
    static constexpr EventId<> RefreshGift{140000};
    static constexpr EventId<> RefreshShopGift{150000};
    static constexpr EventId<> RefreshFunctionOpen{151000};
    static constexpr EventId<> RefreshBounty{152000};
    static constexpr EventId<> RefreshCarnival{152001};
    static constexpr EventId<> RefreshShop{153000};
    static constexpr EventId<Sent<pb::Technology>> RefreshTechUpgrade{160001};
    static constexpr EventId<> RefreshTech{160002};
    static constexpr EventId<> ChoiceHeadIcon{160004};
    static constexpr EventId<> RefreshHeadIcon{160005};
    static constexpr EventId<> RefreshCarnivalRedPoint{160006};
    static constexpr EventId<> RefreshChoiceFriend{160007};
    static constexpr EventId<> RefreshSendCard{160008};
    static constexpr EventId<> RefreshAskCard{160009};
    static constexpr EventId<> FriendDonateCardSucc{160010};
    // Sends the cells themselves, while the Razur events below send nothing and leave their
    // handlers to get the state elsewhere.
    static constexpr EventId<List<pb::RazurAward>> RefreshRazur{160020};  // the cells won
    static constexpr EventId<> RefreshRazurCardNum{160021};
    static constexpr EventId<> RefreshRazurCardEffectEnd{160022};
    static constexpr EventId<> RefreshRazurRed{160025};
    static constexpr EventId<Sent<pb::Card>> ChangeCardRecycleNum{160030};
    static constexpr EventId<> NetEvent_Req_SlotMachine{9001};
    static constexpr EventId<> NetEvent_Req_TechAdventureSlot{9002};
    static constexpr EventId<> NetEvent_Req_StealDig{9003};
    static constexpr EventId<> NetEvent_NoAnswer{9004};  // to some request, in time
    static constexpr EventId<> Event_ShareData_Update{9101};
    static constexpr EventId<> RefreshAdventureTechRed{160023};
    static constexpr EventId<> RefreshGoldHole{170000};
    // Only the number of the mine is sent, so a handler has to look up its data itself.
    static constexpr EventId<int> GoldHoleUpgradeSuc{170001};             // the mine
    static constexpr EventId<List<pb::Item>> GoldHoleCollectSuc{170002};  // what was collected
    static constexpr EventId<> GoldHoleCombineSuc{170003};
    static constexpr EventId<> GoldHoleRefreshTask{170004};
    static constexpr EventId<> RefreshUndineShop{180000};
    static constexpr EventId<ItemTip> ShowRandomTip{180001};
    static constexpr EventId<> RefreshShopUndine{180002};
    static constexpr EventId<> RefreshGlobalGift{180010};
    static constexpr EventId<> MineCollectDiamond{180011};
    static constexpr EventId<int> MysteryGuide{180020};  // the step over
    static constexpr EventId<> GuideTower{180021};
    static constexpr EventId<> OneGoldHole1{190001};
    static constexpr EventId<> OneGoldHoleExchange{190002};
    static constexpr EventId<> OneGoldHoleExchangeOver{190003};
    static constexpr EventId<> ShowGuide22{190004};
    static constexpr EventId<> UpDateUnion{200000};
    // Sends the whole message, whereas UnionMsgRemove sends just a number and UnionMsgClear
    // nothing. A screen that keeps its own list of messages needs all three to stay in step.
    static constexpr EventId<Sent<pb::GuildMessage>> UnionMsgUpdate{200001};
    static constexpr EventId<> UnionMsgClear{200002};
    // 64 bits wide, unlike the other numbers sent here. Storing it in an int would cut off larger
    // values, and the wrong message could match.
    static constexpr EventId<int64_t> UnionMsgRemove{200003};  // the message
    // Has the same number as RefreshUnionMember, so sending either runs the handlers of both.
    // Listen adds a method once even if it is given under both names, while Register would add it
    // twice and make it run twice.
    static constexpr EventId<> RefreshUnionChatMsg{200004};
    static constexpr EventId<> RefreshUnionMember{200004};
    static constexpr EventId<> QuitUnion{200010};
    // Its record type differs from that of UnionMsgUpdate, so a method that takes one record can't
    // be registered for the other event; the static_assert in Register stops it.
    static constexpr EventId<Sent<pb::FriendMessage>> RefreshFriendMessage{200020};
    static constexpr EventId<> RefreshAdventureShopRed{210000};
    // Like the other events without a payload, it tells only that something happened. Handlers
    // read the new state for themselves, so a sender should store it before it broadcasts.
    static constexpr EventId<> UpdateVIP{210001};
    static constexpr EventId<> UpdateVIPCrown{210002};
};

}  // namespace VX
