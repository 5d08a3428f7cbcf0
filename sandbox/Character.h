#pragma once
#include <cmath>
#include <filesystem>
#include <map>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "protocol/Protocol.h"
#include "sandbox/Tables.h"

namespace VX::sandbox {

// A player and the world around them. An account has several, of whom one plays (Game.h).
struct Character {
    int number = 1;  // among the account's characters, by which they have their file and their id

    // ---- The file: Storage.cpp ----
    int64_t savedAt = 0;         // ms since 1970; 0: never
    int64_t playedAt = 0;        // likewise, but later than all who played before, whatever the clock said
    std::set<std::string> lost;  // rows of tables that the file still has something of, and nobody else
    // Without what is lost. A new id makes a copy somebody else.
    static Character Read(const std::filesystem::path& file, const Tables& tables, int64_t newId = 0);
    void Write(const std::filesystem::path& file, int64_t now);
    std::string AsItWas(const std::filesystem::path& file) const;  // the copy that stays when something is lost

    // ---- What the file keeps ----
    pb::STC_GET_PLAYER_INFOMATION_MSG information;  // what a client gets when it logs in
    pb::PlayerActivity activities;
    pb::STC_CARD_RECYCLE_INFO_MSG recycling;
    pb::PlayerAdvertisement ads;
    pb::MiaoSha sale;
    pb::Guild guild;                   // without an id: none
    pb::STC_GUILD_SEARCH_MSG founded;  // guilds of the player's making, once left
    pb::VillageNews news;
    pb::MailBox mails;
    int64_t day = 0;  // since 1970, that has begun; 0: none
    // What the rules remember and clients aren't told.
    struct Memory {
        int64_t time = 0;                     // ms since 1970; ahead of the real one when time was made to pass
        std::map<int, int64_t> deeds;         // counted for quests, by their pack × 100 + deed
        std::map<int64_t, double> robbed;     // by rival: coins that are gone and come back with time
        int64_t untilVisit = 6 * 3'600'000;   // ms, by a rival
        int leaguePoints = 150;               // of the player in the last league: the next one's rivals are as good
        std::map<int, int64_t> leagueAwards;  // for its rank, by item, until they are claimed
        std::map<int, int64_t> boosts;        // of the coin production: ms left, by the percent that they add
        std::map<int, int> technologies;      // what each has given to the village
        int64_t owed = 0;                     // coins, for an attack, a raid or an event that isn't over
        std::map<int, int64_t> left;          // by item, for the next mail
        std::set<int64_t> gaveSpins;          // today, to these players
        std::set<int> delivered;              // orders of the shop, by their numbers
    } memory;

    std::vector<std::pair<const char*, google::protobuf::Message*>> Records();  // by their names in the file
    pb::Player& Player() { return *information.mutable_player(); }
    pb::PlayerValue& Values() { return *Player().mutable_values(); }
    pb::Civilization& Village() { return *Player().mutable_civilization(); }
    int64_t Id() const { return information.player().id(); }  // 0 until the first login
    bool HasPlayer() const { return Id() != 0; }
    pb::PlayerSimpleInfo Self() const;  // as others see them

    // ---- What time has brought in part, of what only counts as a whole ----
    class Part {
    public:
        int64_t Add(double more) {  // the whole ones that this makes
            const double all = mPart + more;
            mPart = all - std::floor(all);
            return int64_t(all);
        }

    private:
        double mPart = 0;
    };
    struct Begun {
        Part coins;                           // of the village
        std::map<int, Part> mined, diamonds;  // by mine
        int64_t offered = 0;                  // ms since the village's coins were
    } begun;

    // ---- What is still to be played out ----
    int attackBet = 0, mineAttackBet = 0;  // 0: none
    std::vector<int64_t> met;              // the last rivals, who aren't found again so soon
    struct Raid {
        int bet = 0;
        std::map<int, int64_t> holes;  // still closed, with their coins
        int64_t coins = 0;             // dug up so far
    } raid;
    pb::RandomEvent luckyEvent;
    pb::STC_ATTACK_MSG lastAttack;  // until an ad has improved it
    pb::Item mineAttackAd;
    std::vector<pb::RouletteResult> lastTravel;  // which an ad doubles

    // ---- What can be made to happen ----
    pb::SpinAwardType nextAward = pb::SPIN_AWARD_NULL;  // of the next spin, when it isn't left to chance
    std::map<pb::SpinAwardType, int> weights;           // of awards left to chance
    std::vector<int> nextReels;                         // likewise, of a spin for coins
    std::optional<bool> fightsWon;                      // all of them, until they are left to chance again
    std::map<int64_t, std::string> names;               // of rivals who aren't called as the table says
};

}  // namespace VX::sandbox
