#pragma once

namespace VX {

enum class GameAssistantType { None, LevelUp, TechUpgrade, MailReward, ChallengeTower, Quest, Travel, End };

// What the player could usefully do next.
struct GameAssistantUtils {
    static bool IsCanAutoLvUp();  // all buildings of the lowest level at once
    static bool IsCanTechUpgrade();
    static bool IsCanRewardMail();
    static bool IsCanChallengeTower();
    static bool IsCanRewardQuest();
    static bool IsCanTravelNotice();

    static bool IsAdvised(GameAssistantType type);  // it can be done, and the player has the level for the hint
    static bool CheckShowTip();                     // there is a hint
    static void GoTo(GameAssistantType type);       // where the player can do it
};

}  // namespace VX
