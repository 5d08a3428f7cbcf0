/*
 * Ties each popup's name to the type of the parameter that goes with it, so that callers and
 * popups agree on what is handed over. Entries with empty brackets are shown by the constant
 * alone, as OpenNextCivilizationCheck does with AlertNextTimesPopup. Closing needs only the name
 * member, as the same method does with BuildingShopPopup. The constants hold no popup and no
 * state. Where several share a parameter type, only the choice of constant tells them apart.
 */
#pragma once
#include "core/ScreenName.h"
#include "data/PopupParams.h"
#include "engine/Asset.h"
#include "protocol/Protocol.h"
#include "protocol/Record.h"

namespace VX {

// The popups, each with the type of the parameter that it takes.
struct PopupConst {
    // The text repeats the constant's name by hand. The compiler doesn't compare the two, so a
    // rename has to change both.
    static constexpr ScreenName<> SplashPopup{"SplashPopup"};
    // Shares its parameter type with CommonSurePopup, so mixing up the two still compiles.
    static constexpr ScreenName<SureParam> MessageBoxPopup{"MessageBoxPopup"};
    static constexpr ScreenName<SureParam> CommonSurePopup{"CommonSurePopup"};
    static constexpr ScreenName<Record<pb::STC_USER_ALL_PLAYER_MSG>> ChangeRolePopup{"ChangeRolePopup"};
    static constexpr ScreenName<> ConnectionErrorPopup{"ConnectionErrorPopup"};
    static constexpr ScreenName<> ServerMaintainPopup{"ServerMaintainPopup"};
    // Showing it goes with a number, whereas closing it by name needs none.
    static constexpr ScreenName<int> BuildingShopPopup{"BuildingShopPopup"};
    // OpenNextCivilizationCheck shows it when all buildings are at the top level and a further
    // chapter exists.
    static constexpr ScreenName<> AlertNextTimesPopup{"AlertNextTimesPopup"};
    static constexpr ScreenName<EnterCivilizationType> AttackPopup{"AttackPopup"};
    // Takes the same message as AttackDefenseResultPopup. The type can't tell an attack from a
    // defence, so the caller must pick the right constant.
    static constexpr ScreenName<Record<pb::STC_ATTACK_MSG>> AttackResultPopup{"AttackResultPopup"};
    static constexpr ScreenName<Record<pb::STC_ATTACK_MSG>> AttackDefenseResultPopup{"AttackDefenseResultPopup"};
    // The parameter has the same type as that of AttackPopup, so one value fits both.
    static constexpr ScreenName<EnterCivilizationType> AttackListPopup{"AttackListPopup"};
    static constexpr ScreenName<int> CardsPreviewPopup{"CardsPreviewPopup"};  // the group
    // The shared pointer keeps the texture alive for as long as the popup holds it, even if the
    // caller lets go. Being const, the texture can't be changed through it.
    static constexpr ScreenName<std::shared_ptr<const engine::Texture>> StealPopup{"StealPopup"};
    static constexpr ScreenName<> GmPopup{"GmPopup"};
    static constexpr ScreenName<Record<pb::STC_CARD_LOTTO_MSG>> CardsGachaRewardPopup{"CardsGachaRewardPopup"};
    static constexpr ScreenName<Record<pb::STC_CARD_PACKAGE_COMPLETE_MSG>> CardGroupRewardPopup{"CardGroupRewardPopup"};
    static constexpr ScreenName<> ExtendMenuPopup{"ExtendMenuPopup"};
    static constexpr ScreenName<> FriendsPopup{"FriendsPopup"};
    static constexpr ScreenName<Record<pb::PlayerSimpleInfo>> FriendsDeletePopup{"FriendsDeletePopup"};
    static constexpr ScreenName<> FriendsManagePopup{"FriendsManagePopup"};
    // The id is 64 bits wide; putting it through an int on the way would damage values above
    // 2147483647.
    static constexpr ScreenName<int64_t> FriendsSendCardGroupPopup{"FriendsSendCardGroupPopup"};  // the friend
    static constexpr ScreenName<SendCardParam> FriendsSendCardPopup{"FriendsSendCardPopup"};
    static constexpr ScreenName<> PlayerInfoPopup{"PlayerInfoPopup"};
    static constexpr ScreenName<> PropertyHelpPopup{"PropertyHelpPopup"};
    static constexpr ScreenName<> SettingPopup{"SettingPopup"};
    static constexpr ScreenName<> AboutUsPopup{"AboutUsPopup"};
    static constexpr ScreenName<ToolTip> ToolTipPopup{"ToolTipPopup"};
    static constexpr ScreenName<ChangeNickNameType> ChangePlayerNamePopup{"ChangePlayerNamePopup"};
    static constexpr ScreenName<> QuestPopup{"QuestPopup"};
    // A whole list goes in at once, so several rewards need only one popup.
    static constexpr ScreenName<List<pb::Item>> CommonRewardPopup{"CommonRewardPopup"};
    static constexpr ScreenName<int> RewardEffectPopup{"RewardEffectPopup"};
    static constexpr ScreenName<CardShowParam> CardShowPopup{"CardShowPopup"};
    static constexpr ScreenName<> RankActClockPopup{"RankActClockPopup"};
    static constexpr ScreenName<> RankActPopup{"RankActPopup"};
    static constexpr ScreenName<> CollegeSmeltPopup{"CollegeSmeltPopup"};
    static constexpr ScreenName<> ChapterChoicePopup{"ChapterChoicePopup"};
    // Groups, chapters, pets and areas are all plain ints in this list, so a wrong kind of id
    // compiles without complaint.
    static constexpr ScreenName<int> SectionStoryPopup{"SectionStoryPopup"};  // the chapter
    static constexpr ScreenName<> GoldProductPopup{"GoldProductPopup"};
    // Takes the simple player info, as FriendsDeletePopup does. FriendChatPopup wants a pb::Friend
    // instead, so the records can't be swapped.
    static constexpr ScreenName<Record<pb::PlayerSimpleInfo>> FriendInfoPopup{"FriendInfoPopup"};
    static constexpr ScreenName<GuideParam> NewPlayerGuidePopup{"NewPlayerGuidePopup"};
    static constexpr ScreenName<Record<pb::STC_NEWS_VILLAGE_DATA_MSG>> MessagePopup{"MessagePopup"};
    static constexpr ScreenName<> RandomEventPopup{"RandomEventPopup"};
    static constexpr ScreenName<> AdsPopup{"AdsPopup"};
    static constexpr ScreenName<> PetsPopup{"PetsPopup"};
    static constexpr ScreenName<Record<pb::STC_QUERY_RANK_MSG>> RankBranchFriendPopup{"RankBranchFriendPopup"};
    static constexpr ScreenName<Record<pb::STC_MAILBOX_MSG>> MailPopup{"MailPopup"};
    static constexpr ScreenName<Record<pb::Mail>> MailReadPopup{"MailReadPopup"};
    // Null carries a meaning here: a caller that wants to delete one mail must make sure its
    // record is set, or the request covers all read mails.
    static constexpr ScreenName<Record<pb::Mail>> MailDeletePopup{"MailDeletePopup"};  // null: all that were read
    static constexpr ScreenName<> DailySignPopup{"DailySignPopup"};
    static constexpr ScreenName<> ChallengeTowerPopup{"ChallengeTowerPopup"};
    static constexpr ScreenName<TowerFight> ChallengeTowerAttackPopup{"ChallengeTowerAttackPopup"};
    // Works from the challenge message, while ChallengeTowerAttackPopup takes a TowerFight.
    static constexpr ScreenName<Record<pb::STC_PATA_CHALLENGE_MSG>> ChallengeTowerAttackResultPopup{
        "ChallengeTowerAttackResultPopup"};
    // A gift record fits this popup and GiftNoSpinPopup alike, so the caller decides between them.
    static constexpr ScreenName<Record<pb::Gift>> GiftPopup{"GiftPopup"};
    static constexpr ScreenName<Record<pb::Gift>> GiftNoSpinPopup{"GiftNoSpinPopup"};
    static constexpr ScreenName<> BountyPopup{"BountyPopup"};
    static constexpr ScreenName<> DailyDealPopup{"DailyDealPopup"};
    static constexpr ScreenName<int> AttackElfAnimationPopup{"AttackElfAnimationPopup"};  // the pet
    static constexpr ScreenName<> TechAdventurePopup{"TechAdventurePopup"};
    static constexpr ScreenName<> TechAdventureAreaPopup{"TechAdventureAreaPopup"};
    // TechAdventureOneRewardPopup takes the same roulette message, so the type doesn't show which
    // of the two is meant.
    static constexpr ScreenName<Record<pb::STC_TECHNOLOGY_ROULETTE_MSG>> TechAdventureRewardPopup{
        "TechAdventureRewardPopup"};
    static constexpr ScreenName<List<pb::Item>> TechAdventureAdsRewardPopup{"TechAdventureAdsRewardPopup"};
    static constexpr ScreenName<ZoneProgressParam> TechAdventureAreaProgressPopup{"TechAdventureAreaProgressPopup"};
    static constexpr ScreenName<SpecialItem> TechAdventureShowSpecialItemPopup{"TechAdventureShowSpecialItemPopup"};
    // Expects an area id, though events are stored by zone. PlayerData::GetZoneItems lists the
    // zones of an area, and GetEventsDataByZoneId gives the events for each of them.
    static constexpr ScreenName<int> TechAdventureEventsPopup{"TechAdventureEventsPopup"};  // the area
    // Fits the records that GetEventsDataByZoneId returns, including those it makes up for events
    // not met.
    static constexpr ScreenName<Record<pb::TechnologyEvent>> TechAdventureEventRewardPopup{
        "TechAdventureEventRewardPopup"};
    static constexpr ScreenName<Record<pb::STC_TECHNOLOGY_ROULETTE_MSG>> TechAdventureOneRewardPopup{
        "TechAdventureOneRewardPopup"};
    static constexpr ScreenName<UnlockedPlace> TechAdventureUnlockAreaPopup{"TechAdventureUnlockAreaPopup"};
    static constexpr ScreenName<> TechPopup{"TechPopup"};
    // PlayerData::GetTechnology gives a fitting record, but null for a technology that isn't held,
    // so check before passing it on.
    static constexpr ScreenName<Record<pb::Technology>> TechLvUpPopup{"TechLvUpPopup"};
    static constexpr ScreenName<> TechPiecePopup{"TechPiecePopup"};
    static constexpr ScreenName<> TechRewardPopup{"TechRewardPopup"};
    static constexpr ScreenName<> RoleHeadChoicePopup{"RoleHeadChoicePopup"};
    static constexpr ScreenName<> CarnivalPopup{"CarnivalPopup"};
    // Despite the name, the parameter is a card and not a friend.
    static constexpr ScreenName<Record<pb::Card>> FriendsChoicePopup{"FriendsChoicePopup"};
    static constexpr ScreenName<> GameHelpPopup{"GameHelpPopup"};
    // The same ticket parameter serves TravelAdTicketCostPopup.
    static constexpr ScreenName<AdTicketParam> CommonAdTicketCostPopup{"CommonAdTicketCostPopup"};
    static constexpr ScreenName<AdTicketParam> TravelAdTicketCostPopup{"TravelAdTicketCostPopup"};
    static constexpr ScreenName<> LotteryPopup{"LotteryPopup"};
    static constexpr ScreenName<> LotteryTicketBuyPopup{"LotteryTicketBuyPopup"};
    static constexpr ScreenName<> RazurPopup{"RazurPopup"};
    static constexpr ScreenName<> RazurCardBuyPopup{"RazurCardBuyPopup"};
    static constexpr ScreenName<> MysteryMineAttackPopup{"MysteryMineAttackPopup"};
    static constexpr ScreenName<Record<pb::STC_SPIN_MINE_ATTACK_MSG>> MysteryMineAttackResultPopup{
        "MysteryMineAttackResultPopup"};
    // Takes a list of players, where FriendInfoPopup takes a single one.
    static constexpr ScreenName<List<pb::PlayerSimpleInfo>> MysteryMineRevengeListPopup{"MysteryMineRevengeListPopup"};
    static constexpr ScreenName<> MinerUpgradePopup{"MinerUpgradePopup"};
    static constexpr ScreenName<> MinerPopup{"MinerPopup"};
    static constexpr ScreenName<> MinerSpeedPopup{"MinerSpeedPopup"};
    static constexpr ScreenName<> CardRecTotalPopup{"CardRecTotalPopup"};
    static constexpr ScreenName<Record<pb::CardRecycle>> CardRecyclePopup{"CardRecyclePopup"};
    static constexpr ScreenName<> BuyThemeCardsPopup{"BuyThemeCardsPopup"};
    static constexpr ScreenName<> GoldHolePopup{"GoldHolePopup"};
    static constexpr ScreenName<> GoldHoleLvUpPopup{"GoldHoleLvUpPopup"};
    static constexpr ScreenName<> GoldHoleExchangePopup{"GoldHoleExchangePopup"};
    static constexpr ScreenName<> GoldHoleNoticePopup{"GoldHoleNoticePopup"};
    static constexpr ScreenName<> ShopSpecialBuffPopup{"ShopSpecialBuffPopup"};
    static constexpr ScreenName<> ShopSpecialRandomPopup{"ShopSpecialRandomPopup"};
    static constexpr ScreenName<> ShopSpecialGiftPopup{"ShopSpecialGiftPopup"};
    static constexpr ScreenName<> GlobalGiftPopup{"GlobalGiftPopup"};
    // The text is supplied by the caller, not looked up by an id.
    static constexpr ScreenName<std::string> MinerDiamondTipPopup{"MinerDiamondTipPopup"};
    static constexpr ScreenName<> UnionInfoPopup{"UnionInfoPopup"};
    static constexpr ScreenName<UnionMemberParam> UnionPlayerInfoPopup{"UnionPlayerInfoPopup"};
    // The answer comes back through the callback instead of a return value. Whatever the callback
    // captures must still exist when a card is chosen.
    static constexpr ScreenName<engine::Callback<int>> UnionReqCardGroupPopup{"UnionReqCardGroupPopup"};  // gets a card
    static constexpr ScreenName<AskCardParam> UnionReqCardPopup{"UnionReqCardPopup"};
    static constexpr ScreenName<MessageTipBoxParameter> MessageTipBoxPopup{"MessageTipBoxPopup"};
    // Takes several guilds; ApplicationUnionPopup takes one.
    static constexpr ScreenName<List<pb::Guild>> UnionOtherPopup{"UnionOtherPopup"};
    static constexpr ScreenName<Record<pb::Guild>> ApplicationUnionPopup{"ApplicationUnionPopup"};
    // To edit an existing union its record has to be set. Passing PlayerData's JoinUnion while it
    // is null would mean creating a new one.
    static constexpr ScreenName<Record<pb::Guild>> CreateUnionPopup{"CreateUnionPopup"};  // null: a new union
    static constexpr ScreenName<Record<pb::Friend>> FriendChatPopup{"FriendChatPopup"};
    // The one name here that doesn't end in Popup, so code must not count on that ending.
    static constexpr ScreenName<> CardsWindow{"CardsWindow"};
    static constexpr ScreenName<> InviteFriendsPopup{"InviteFriendsPopup"};
};

}  // namespace VX
