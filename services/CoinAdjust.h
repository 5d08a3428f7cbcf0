#pragma once
#include <string>

#include "protocol/Protocol.h"

namespace VX {

// Tells the analytics service of the moments that count. CfgAdjust has the token of each on this platform;
// what has none isn't sent.
class CoinAdjust {
public:
    static std::string GetToken(const std::string& key);
    static void TrackKey(const std::string& key);

    static void TrackLevel(const pb::Civilization* village);  // once every building has its level
    static void TrackGuide(int guideNode) { TrackKey("guide_" + std::to_string(guideNode)); }
    static void TrackGachaWoodenBox() { TrackKey("gacha_card_woodenbox"); }
    static void TrackGachaGoldenBox() { TrackKey("gacha_card_goldenbox"); }
    static void TrackGachaDiamondBox() { TrackKey("gacha_card_diamondbox"); }
    static void TrackAdsTotal() { TrackKey("ads_total"); }
    static void TrackAdsProduceSpeed() { TrackKey("ads_produce_speed"); }
    static void TrackAdsRewardSpins() { TrackKey("ads_reward_spins"); }
    static void TrackAdsRewardDiamonds() { TrackKey("ads_reward_diamonds"); }
    static void TrackAdsRewardPetFood() { TrackKey("ads_reward_petfood"); }
    static void TrackAdsRewardCoins() { TrackKey("ads_reward_coins"); }
    static void TrackAdsAttackResult() { TrackKey("ads_attack_result"); }
    static void TrackChallengeTowerOpen() { TrackKey("tower_open"); }
    static void TrackChallengeTowerPass(int layer) { TrackKey("tower_" + std::to_string(layer)); }
    static void TrackRevenue(int productId);  // of CfgShop, when it was paid with money
};

}  // namespace VX
