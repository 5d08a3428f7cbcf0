#pragma once
#include <fmt/core.h>

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "data/ClientNetConfig.h"
#include "data/GameConfig.h"
#include "data/ServerlistObject.h"
#include "data/tables/LoadedTables.h"
#include "engine/base/Callback.h"
#include "engine/base/Math.h"

namespace VX {

#define TABLE_NAME(Name) struct Name;
EACH_LOADED_TABLE(TABLE_NAME)
#undef TABLE_NAME
class CfgShopItem;

// The attributes of a village, which items, cards and technologies raise.
struct AttributeType {
    enum { Hp = 1, Attack, Defense, CoinProduce, Lucky, CoinProduceRate };
};

// The game's configuration: what doesn't belong to a player.
//     const std::string icon = CfgData::CfgItem->Row(id).icon();
class CfgData {
public:
    static VX::GameConfig GameConfig;
    static VX::ServerConfig ServerConfig;
    static std::optional<VX::ServerlistObject> ServerlistObject;
    static std::string FcmToken;      // of push messages, empty until there is one
    static inline int GatewayId = 0;  // from the login

    static void InitGameConfig(const std::string& text);
    static void InitServerConfig(ApkNetEnum netType);
    static void InitServerListConfig(const std::string& text);

    // One field a table, named like it: CfgData::CfgShop. Empty until Init has called back with true. Rows
    // may be kept until the next restart. Whoever reads one includes its header of data/tables/.
#define TABLE_FIELD(Name) static std::shared_ptr<const VX::Name> Name;
    EACH_LOADED_TABLE(TABLE_FIELD)
#undef TABLE_FIELD
    static inline bool IsInit = false;

    // Loads all tables. Calls back with false, and keeps what was there, when one can't be used.
    static void Init(engine::Callback<bool> callback);
    static bool TryInit();  // at once, to see whether the content in use can be played
    // Replaces tables with newer ones from the server.
    static void InitServerGameConfig(std::string_view bundle);

    // The text of a key in the player's language, its placeholders {0}, {1} … filled.
    template <class... Args>
    static std::string GetText(std::string_view id, const Args&... args) {
        return GetText(id, std::vector<std::string>{fmt::format("{}", args)...});
    }
    static std::string GetText(std::string_view id, const std::vector<std::string>& args);
    static std::string GetTimesName(int times);  // of a chapter
    static std::string GetAttrStr(int attributeType);
    static const char* GetLangTypeStr();  // as links to shared pages spell it

    static const std::string& GetParam(int id);  // a GlobalParam
    static int GetParamInt(int id, int otherwise = 0);
    static std::vector<int> GetParamInts(int id);
    static int BuildingKey(int id, int level);  // of CfgBuilding
    static int64_t GetEndLv(int chapter);       // the level that all buildings have when it is finished
    static int GetMaxBuildingLv();
    static int GetCreatUnionNeedDiamond();

    static const std::string& GetProductId(const CfgShopItem& cfg);  // in the store of this platform
    static bool IsForSale(int shopId);  // not what only a newer CfgShop has: nobody could read its price
    static int GetConfigVIPId();
    static std::string GetItemIconPath(int itemId);
    static bool IsCard(int itemId);
    static bool IsFragment(int itemId);  // of a technology
    static std::string GetAttrIcon(int attributeType);
    static std::string FormatNumberToString(int itemId, int64_t amount);  // coins read short: 1.5K
    static engine::Color GetColor(int id);
    static engine::Color GetItemOutLineColor(int id);
    static constexpr float SlotBarSize = 164;  // of the pictures on the slot machine's reels

    static int GetUtcOffset();  // in whole hours
    static void SetTimeScale(float scale);
};

}  // namespace VX
