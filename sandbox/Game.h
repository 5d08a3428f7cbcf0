#pragma once
#include <fmt/format.h>

#include <functional>
#include <random>

#include "data/Deed.h"
#include "sandbox/Character.h"
#include "sandbox/Exchange.h"
#include "sandbox/Tables.h"

namespace VX::sandbox {

// Whoever plays. Requests change them and the world around them by the game's tables; what a client is told of both is
// what the records of the character hold. Each topic has its rules in a file of its own (Rules.h).
class Game : public Exchange, public Character {
public:
    // The file keeps the account's first character, and those beside it, as server-2.json beside server.json, the
    // others. Whoever played last plays. What can't be read, or is no longer in the tables, is left out with a
    // warning.
    explicit Game(
        const std::filesystem::path& first = {},
        std::function<void(const std::string&)> warn = [](const std::string&) {}, Tables tables = {});

    // ---- The account's characters: Characters.cpp ----
    std::vector<Character> others;        // who rest, as they were left
    void Play(const Character& another);  // from the next login on. Throws when it can't, and all stays as it is
    Character Nobody() const;             // who becomes somebody with that login

    void MakePlayer(const std::string& name);

    void Pass(int64_t ms);  // lets all happen that time brings
    int64_t Today() const;  // days since 1970, by this clock
    void Save();            // what has been changed, if a file keeps it
    void Changed() { mChanged = true; }

    // ---- What they own, by item id: Wallet.cpp. The client hears of each change ----
    int64_t Owned(int item);
    void Give(int item, int64_t count);
    void Give(const pb::Item& item) { Give(item.id(), item.count()); }
    void Pay(int item, int64_t count, pb::RESULT_CODE otherwise);  // throws this refusal when there is too little
    void Open(int item, int count);
    pb::Item Prize(int size) const;  // for what no table names a reward

    // What gives or costs coins follows the price of a building, also what was offered in an earlier chapter.
    int64_t CoinsOf(int64_t inTheFirstChapter) const {
        return inTheFirstChapter * PriceLevel(information.player().civilization().id());
    }
    int64_t PriceLevel(int chapter) const;  // 1 in the first
    void RaiseOffers(int fromChapter);
    // What is won by spinning grows more slowly, so that a later chapter takes longer.
    int64_t WinningsOf(int64_t inTheFirstChapter) const {
        return inTheFirstChapter * information.player().civilization().id();
    }

    // ---- Shop.cpp ----
    void Paid(int shopId);  // an order of CfgShop, whose goods it brings
    pb::Item Goods(const CfgShopItem& row) const;
    pb::ShopItem Offer(const CfgShopItem& row) const;

    // ---- Gifts.cpp ----
    enum class Pack { Level = 1, NoSpins = 7 };  // types of CfgShopGift
    void OfferPack(Pack kind, int value = 0);    // unless it is on offer already
    void PaidPack(int shopId);

    // ---- Boards.cpp, Specials.cpp ----
    void GiveLottoTickets(int count);
    bool PaidSpecial(int shopId);  // whether its goods come later

    // ---- Cards.cpp, Pets.cpp, Mines.cpp ----
    std::vector<int> DrawCards(int count);  // by chance
    void GiveCards(const std::vector<int>& ids);
    void GiveCard(int id, const std::string& giver);  // who is named
    void TakeCards(const google::protobuf::RepeatedPtrField<pb::Card>& given);
    void LayEggs();  // of pets that have been earned
    enum class PetKind { Raid = 1, Attack, Protect };
    int PetPercent(PetKind kind) const;                      // by which the one at the player's side raises what is won
    pb::PlayerMine MakeMines(int level, int minutes) const;  // that have worked for so long
    void LoseMineFight(const pb::PlayerSimpleInfo& attacker, bool lost);  // or stand it, by a shield or by strength

    // ---- Travel.cpp ----
    void Explore(int percent);  // of the first zone, then of those behind it

    // ---- Villages: Village.cpp ----
    pb::Civilization MakeVillage(int chapter, int level) const;
    void OpenChapter(pb::Civilization& village, int chapter) const;
    void SetLevel(pb::Civilization& village, pb::Building& building, int level) const;
    static void Raise(pb::Civilization& village, pb::AttrType attribute, int value);
    void TellPlayer();  // when no reply says what has changed
    void BoostCoins(int percent, int64_t ms);
    void OfferCoins();  // that the village has made, when they are worth it

    // ---- Other players are the robots of the table: Rivals.cpp ----
    pb::PlayerSimpleInfo Rival(int64_t playerId) const;                    // refuses when there is none
    pb::PlayerSimpleInfo AnyRival(const std::set<int64_t>& without = {});  // about as strong as the player
    pb::PlayerSimpleInfo MeetRival();                                      // for an attack: never one who is there
    // As an attack's screen shows them: with what it can win there, by its bet.
    pb::PlayerSimpleInfo AttackTarget(pb::PlayerSimpleInfo rival);
    pb::PlayerSimpleInfo MineTarget(pb::PlayerSimpleInfo rival);
    static int64_t RobotId(int row);
    int64_t RobotAt(int place) const;  // in the table, from 1: rows may be gone
    void ChooseRichling();             // whom the next raid robs: the richest of those
    void Rob(int64_t rivalId, int64_t coins);

    // Strength decides, luck has a say.
    bool Wins(const pb::Civilization& attacker, const pb::Civilization& defender);
    bool IsNew() const;  // in the first spins, whose fights are won
    void Fight(bool won, pb::FighterInfo& attacker, const pb::PlayerSimpleInfo& rival, pb::FighterInfo& defender);

    // ---- What others do to the player, and mail: Visits.cpp, News.cpp ----
    void SufferRaid(const pb::PlayerSimpleInfo& rival);
    void SufferAttack(const pb::PlayerSimpleInfo& rival);
    void AddNews(pb::News entry, const pb::PlayerSimpleInfo& rival);
    std::vector<pb::PlayerSimpleInfo> Attackers(pb::NewsType deed);  // on whom revenge can be taken
    // What something that ends still has for the player. All that ends at once, as in an absence, comes in one mail.
    template <class Items>
    void MailLeft(const Items& items) {
        for (const pb::Item& item : items) memory.left[item.id()] += item.count();
    }
    std::string Say(const std::string& key, const std::vector<std::string>& values = {}) const;  // as the player speaks
    // The words may be text keys.
    void SendMail(const std::string& title, const std::string& content, const std::vector<pb::Item>& items = {});

    // ---- Friends.cpp ----
    pb::Friend& AddFriend(int64_t playerId);
    // Exactly so many, of whom some wrote, gave spins or are here now. Some strangers ask to be one.
    void KeepFriends(int count);

    // ---- Union.cpp ----
    void JoinLively(int members);                  // a union of so many, who write and ask a lot
    static constexpr int64_t kUntilHelp = 10'000;  // ms, of members and friends

    // ---- Timed events: Activities.cpp, Ranks.cpp ----
    static constexpr int kScoreRank = 2;  // type of the event in which groups compete
    static constexpr int64_t kEventMs = 3 * 24 * 3'600'000LL;
    google::protobuf::RepeatedPtrField<pb::Activity> Score(Deed deed, int bet);  // the activities that this changed
    pb::ActRankTeam League(const pb::Activity& league) const;
    void EndLeague(const pb::Activity& league);

    // ---- Quests.cpp, Plans.cpp ----
    void Did(Deed deed, int64_t times = 1);
    void Reached(Deed deed, int64_t value);
    void OpenQuests();  // for which the village has been too small
    void Grow();        // opens the steps that the village's level has reached
    void TellGifts();   // plans, carnival and packs
    void PaidPlan(int shopId, pb::STC_SHOP_PAY_NOTIFY_MSG& push);
    void ScoreCarnival(int points);

    // ---- What is still to be played out ----
    void StartRaid(int bet);
    void Promise(int64_t coins);  // that the screen shows: they are owed
    void Settle();                // what was left in the middle: its coins come by mail

    const Tables tables;
    struct ServerList {
        std::string version;
        bool maintenance = false;
        std::string notice = "The servers are being looked after. Please come back later.";
        std::vector<std::string> allowed;                    // addresses that may play all the same
        std::string package = "https://example.com/client";  // where older clients get a newer one
    } serverList;
    std::map<std::string, std::string> files;  // over HTTP, by name: what is answered in the place of the real one

    std::string session;  // of the last account login, which the gate asks for
    std::mt19937 random{std::random_device()()};
    int Between(int lowest, int highest) { return std::uniform_int_distribution(lowest, highest)(random); }

private:
    void SendLeft();  // once all topics have told what they leave
    void Advance(Deed deed, const std::function<int64_t(int64_t)>& value);
    void Answer(const Message& request, Message& reply) override;
    void Complete(Message& reply) override;

    std::filesystem::path FileOf(int number) const;
    Character ReadFile(int number, int64_t newId = 0) const;
    void FindCharacters();
    Character Returned(const Character& left);  // with all that time has brought since
    int64_t IdFor(int number) const;
    void TellLost();

    const std::filesystem::path mFirst;
    const std::function<void(const std::string&)> mWarn;
    bool mChanged = false;
};

}  // namespace VX::sandbox
