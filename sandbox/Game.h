#pragma once
#include <fmt/format.h>

#include <chrono>
#include <filesystem>
#include <functional>
#include <list>
#include <map>
#include <memory>
#include <random>

#include "protocol/Protocol.h"
#include "sandbox/Tables.h"

namespace VX::sandbox {

// A client's connection, as the game sees it.
class Client {
public:
    virtual ~Client() = default;
    virtual void Send(std::string frame) = 0;
    virtual void Cut() = 0;  // without a word

    bool loggedIn = false;  // at the gate: until then it gets no further
};

// What quests, timed events and the carnival count, as CfgTask numbers it.
enum class Deed {
    Spin = 1,
    Attack,
    Raid,
    OpenCardBox = 5,
    CollectCoins,
    WinCoins,
    ClimbTower,
    ReachChapter,
    Build,
    GiveSpins,
    MeetLuckyEvent,
    WinShield,
    FeedPet,
    RaisePet,
    HatchPet,
    Jackpot,
    FinishDailyQuest,
    RaiseTechnology,
    CompleteCardSet = 21,
    RaiseVillage,
    RaiseGoldMine,
    Travel = 25,
    SignIn = 29,
    RaiseSpring,
    RaiseCrystalMine
};

// Thrown by whoever answers a request: the client gets the code and nothing else.
struct Refusal {
    pb::RESULT_CODE code;
};

// The one player and the world around them. Requests change them by the game's tables; what a client is told
// of both is what the records here hold. Each topic answers its requests in a file of its own (Answers.h).
class Game {
public:
    explicit Game(std::filesystem::path file = {});  // that keeps the player

    // ---- The player: NewPlayer.cpp makes a new one ----
    pb::STC_GET_PLAYER_INFOMATION_MSG information;  // what a client gets when it logs in
    pb::PlayerActivity activities;
    pb::STC_CARD_RECYCLE_INFO_MSG recycling;
    pb::PlayerAdvertisement ads;
    pb::MiaoSha sale;
    pb::Guild guild;  // without an id: none
    pb::VillageNews news;
    pb::MailBox mails;

    pb::Player& Player() { return *information.mutable_player(); }
    pb::PlayerValue& Values() { return *Player().mutable_values(); }
    pb::Civilization& Village() { return *Player().mutable_civilization(); }
    bool HasPlayer() const { return information.player().id() != 0; }
    void MakePlayer(const std::string& name);

    void Pass(int64_t ms);  // runs all countdowns, and refills the spins
    void BeginDay();        // sign-in, daily offers
    void Save();            // what requests have changed, if a file keeps it
    static int64_t Now();   // ms since 1970

    // ---- What they own, by item id: Wallet.cpp. The client hears of each change ----
    int64_t Owned(int item);
    void Give(int item, int64_t count);
    void Give(const pb::Item& item) { Give(item.id(), item.count()); }
    void Pay(int item, int64_t count, pb::RESULT_CODE otherwise);  // throws this refusal when there is too little
    void Open(int item, int count);
    static pb::Item Prize(int size);  // for what no table names a reward

    // ---- Shop.cpp, SignIn.cpp ----
    void MakeShop();
    void Paid(int shopId);  // an order of CfgShop, whose goods it brings
    static pb::Item Goods(const CfgShopItem& row);
    static pb::ShopItem Offer(const CfgShopItem& row);
    void MakeSignIn();

    // ---- Boards.cpp, Specials.cpp ----
    void MakeBoards();
    void SetUpRazur(int round);
    void GiveLottoTickets(int count);
    void MakeSpecials();
    bool PaidSpecial(int shopId);  // whether its goods come later

    // ---- Cards.cpp, Pets.cpp, Mines.cpp ----
    void MakeCards();
    std::vector<int> DrawCards(int count);  // by chance
    void GiveCards(const std::vector<int>& ids);
    void TakeCards(const google::protobuf::RepeatedPtrField<pb::Card>& given);
    void MakePets();
    void LayEggs();  // of pets that have been earned
    enum class PetKind { Raid = 1, Attack, Protect };
    int PetPercent(PetKind kind) const;  // by which it raises what is won
    pb::PlayerMine MakeMines(int level) const;
    void WorkMines(pb::PlayerMine& mines, int64_t minutes) const;

    // ---- Villages: Village.cpp ----
    pb::Civilization MakeVillage(int chapter, int level) const;
    void OpenChapter(pb::Civilization& village, int chapter) const;
    void SetLevel(pb::Civilization& village, pb::Building& building, int level) const;
    static void Raise(pb::Civilization& village, pb::AttrType attribute, int value);
    int64_t CollectCoins();  // that the buildings have made

    // ---- Other players are the robots of the table: Rivals.cpp ----
    pb::PlayerSimpleInfo Self();                         // the player as others see them
    pb::PlayerSimpleInfo Rival(int64_t playerId) const;  // refuses when there is none
    pb::PlayerSimpleInfo AnyRival();
    static int64_t RobotId(int row);
    void ChooseRichling();  // whom the next raid robs

    void Fight(bool won, pb::FighterInfo& attacker, const pb::PlayerSimpleInfo& rival, pb::FighterInfo& defender);

    // ---- What others do to the player, and mail: News.cpp ----
    void AddNews(pb::News entry);  // by anybody
    std::vector<pb::PlayerSimpleInfo> Attackers(pb::NewsType deed) const;
    void SendMail(const std::string& title, const std::string& content, const std::vector<pb::Item>& items = {});

    // ---- Friends.cpp, Ranks.cpp ----
    void MakeFriends();
    pb::Friend& AddFriend(int64_t playerId);
    void MakeRewards();  // of ranks, sharing and inviting

    // ---- Timed events: Activities.cpp ----
    static constexpr int kScoreRank = 2;  // type of the event in which groups compete
    google::protobuf::RepeatedPtrField<pb::Activity> Score(Deed deed, int bet);  // the activities that this changed

    // ---- Quests.cpp, Plans.cpp, Tower.cpp, Travel.cpp ----
    void MakeTravel();
    std::vector<pb::RouletteResult> lastTravel;  // which an ad doubles
    void MakeQuests(int pack);
    void Did(Deed deed, int64_t times = 1);
    void Reached(Deed deed, int64_t value);
    void MakePlans();
    bool BeginCarnival(int stage);  // whether there is one
    void Grow();                    // opens the steps that the village's level has reached
    void ScoreCarnival(int points);
    pb::PataLayer& OpenLayer(int id);

    // ---- Ads.cpp ----
    void MakeAds();

    // ---- Awards of spins that are still to be played out ----
    int attackBet = 0, mineAttackBet = 0;  // 0: none
    struct Raid {
        int bet = 0;
        std::map<int, int64_t> holes;  // still closed, with their coins
        int64_t coins = 0;             // dug up so far
    } raid;
    void StartRaid(int bet);
    pb::RandomEvent luckyEvent;
    pb::STC_ATTACK_MSG lastAttack;  // until an ad has improved it
    pb::Item mineAttackAd;

    // ---- What can be made to happen ----
    pb::SpinAwardType nextAward = pb::SPIN_AWARD_NULL;  // of the next spin, when it isn't left to chance
    std::map<pb::SpinAwardType, int> weights;           // of awards left to chance

    // The next request of this kind, each time it is called
    void Refuse(pb::COMMAND_ID request, pb::RESULT_CODE code);
    void Drop(pb::COMMAND_ID request);  // does it, and all that it brings is lost
    void Hold(pb::COMMAND_ID request);  // does it, and all that it brings waits for Release
    void Release();
    void Cut();  // the player's connection breaks
    void Push(const google::protobuf::Message& message);
    static std::unique_ptr<google::protobuf::Message> MakeMessage(const std::string& command);  // null when none

    const Tables tables;
    struct ServerList {
        std::string version;
        bool maintenance = false;
        std::string notice = "The servers are being looked after. Please come back later.";
        std::vector<std::string> allowed;                    // addresses that may play all the same
        std::string package = "https://example.com/client";  // where older clients get a newer one
    } serverList;

    // ---- Connections ----
    void Receive(const std::shared_ptr<Client>& client, std::string_view frame);
    std::string session;  // of the last account login, which the gate asks for
    void Enter();         // lets in whose request is being answered, and puts out whoever played until now
    std::function<void(const std::string&)> log = [](const std::string&) {};

    std::mt19937 random{std::random_device()()};
    int Between(int lowest, int highest) { return std::uniform_int_distribution(lowest, highest)(random); }

private:
    struct Fault {
        enum { kRefuse, kDrop, kHold } kind;
        pb::RESULT_CODE code;
    };
    static std::string Frame(const google::protobuf::Message& message);

    void Advance(Deed deed, const std::function<int64_t(int64_t)>& value);
    void Answer(const google::protobuf::Message& request, google::protobuf::Message& reply);
    bool Takes(int request, Fault& fault);

    // All that outlives the server.
    std::vector<std::pair<const char*, google::protobuf::Message*>> Kept();

    std::filesystem::path mFile;
    bool mChanged = false;
    int64_t mDay = 0;     // since 1970
    int64_t mMining = 0;  // ms that made no whole minute yet
    std::shared_ptr<Client> mAsking;
    std::vector<std::string> mBrought;  // by the request that is being answered
    std::weak_ptr<Client> mPlayer;
    std::multimap<int, Fault> mFaults;
    std::list<std::pair<std::weak_ptr<Client>, std::vector<std::string>>> mHeld;
};

}  // namespace VX::sandbox
