/*
 * Holds the configuration shared by the whole program and answers questions about the data tables.
 * The three Init functions fill the static GameConfig, ServerConfig and ServerlistObject. The
 * other functions mostly look up rows and turn them into texts, numbers, icon paths or colours, so
 * the tables they read must be loaded first. For unknown types and ids many of them fall back to a
 * default instead of failing.
 */
#include "data/CfgData.h"

#include "core/GameUtils.h"
#include "core/ResNameConst.h"
#include "core/ResNameFix.h"
#include "data/GlobalParam.h"
#include "data/LanguageData.h"
#include "data/LocalText.h"
#include "data/SplitInts.h"
#include "data/tables/CardTables.h"
#include "data/tables/GlobalTables.h"
#include "data/tables/PresentationTables.h"
#include "data/tables/ShopTables.h"
#include "data/tables/TextTables.h"
#include "engine/base/Time.h"
#include "engine/program/Application.h"
#include "engine/program/Log.h"
#include "engine/program/Settings.h"

namespace VX {
namespace {

constexpr int kVipSubscription = 1601, kQuestActivity = 18;

using engine::Color;
const Color colorWhite = Color::Hex("#6D7289FF"), colorBlue = Color::Hex("#1782A9FF"),
            colorPurple = Color::Hex("#8519ADFF"), colorGolden = Color::Hex("#887600FF");
const Color mSpinOutLineCol = Color::Hex("#27B3CFFF"), mCoinOutLineCol = Color::Hex("#622A21FF"),
            mDiamondOutLineCol = Color::Hex("#1A456DFF"), mPetExpOutLineCol = Color::Hex("#C32AD9FF"),
            mPetFoodOutLineCol = Color::Hex("#F3B273FF"), mQuestActiveOutLineCol = Color::Hex("#C59B08FF"),
            mDefaultOutLineCol = Color::Hex("#000000FF");

enum ItemType { kCard = 5, kTechnology = 10, kTechnologyFragment = 11 };

// An item that isn't in the table has no type, so the answer is false.
bool Is(ItemType type, int itemId) {
    const CfgItemItem* item = CfgData::CfgItem->Get(itemId);
    return item && item->type() == type;
}

}  // namespace

VX::GameConfig CfgData::GameConfig;
VX::ServerConfig CfgData::ServerConfig;
// Empty until InitServerListConfig has run.
std::optional<VX::ServerlistObject> CfgData::ServerlistObject;
std::string CfgData::FcmToken;

void CfgData::InitGameConfig(const std::string& text) {
    using engine::Log;
    // Comes before the level is set below, so it is logged under the level in force until then.
    Log::Info("GameConfig: {}", VX::GameConfig::WithoutSecrets(text));
    GameConfig = VX::GameConfig::Parse(text);
    Log::level = GameConfig.IsRelease ? Log::kError : Log::kInfo;
    RemoteLoadPathConfig::RemoteLoadPath = GameConfig.RemoteLoadPath;
}

void CfgData::InitServerConfig(ApkNetEnum netType) {
    ServerConfig = ClientNetConfig::GetServerConfig(netType);
    // A "server" setting replaces the configured address and turns the server list off; without
    // one the configuration for netType stands.
    const auto chosen = engine::Settings::Get<std::string>("server");
    if (chosen.empty()) return;
    ServerConfig.serverUrl = chosen;
    ServerConfig.useServerList = false;
}

void CfgData::InitServerListConfig(const std::string& text) { ServerlistObject = VX::ServerlistObject::Parse(text); }

std::string CfgData::GetText(std::string_view id, const std::vector<std::string>& args) {
    // An empty id gives an empty text without a lookup.
    return id.empty() ? "" : LocalText(*CfgLang, id, LanguageData::Instance().LangType, args);
}

std::string CfgData::GetTimesName(int times) { return GetText(fmt::format("civilization_{}_text", times)); }

std::string CfgData::GetAttrStr(int attributeType) {
    switch (attributeType) {
        case AttributeType::Hp:
            return GetText("attr_hp");
        case AttributeType::Attack:
            return GetText("attr_attack");
        case AttributeType::Defense:
            return GetText("attr_defense");
        case AttributeType::CoinProduce:
        // Amount and rate of coin production share one label.
        case AttributeType::CoinProduceRate:
            return GetText("attr_coin_produce");
        case AttributeType::Lucky:
            return GetText("attr_lucky");
        default:
            return "";
    }
}

const char* CfgData::GetLangTypeStr() { return LanguageData::Instance().Spoken().link; }

const std::string& CfgData::GetParam(int id) { return CfgGlobalParam->Row(id).param(); }
// A parameter whose text doesn't parse as a number gives otherwise.
int CfgData::GetParamInt(int id, int otherwise) { return ParseInt(GetParam(id)).value_or(otherwise); }
std::vector<int> CfgData::GetParamInts(int id) { return SplitInts(GetParam(id), '|'); }
// Building 12 at level 3 gives 120003. Keys stay distinct for levels from 0 to 9999. The product
// is computed in 64 bits, but the result must fit an int, which holds for ids up to 214747.
int CfgData::BuildingKey(int id, int level) { return int(id * int64_t(10000) + level); }

// 20 levels a chapter and one more: chapter 3 gives 61.
int64_t CfgData::GetEndLv(int chapter) { return chapter * int64_t(20) + 1; }

int CfgData::GetMaxBuildingLv() { return int(GetEndLv(GetParamInt(GlobalParam::Chapters))); }
// 300 serves when the parameter holds no number.
int CfgData::GetCreatUnionNeedDiamond() { return GetParamInt(GlobalParam::UnionPrice, 300); }

const std::string& CfgData::GetProductId(const CfgShopItem& cfg) {
    // Platforms other than IPhone all use the Google product id.
    const bool apple = engine::Application::platform == engine::Application::Platform::IPhone;
    return apple ? cfg.iosProductId() : cfg.googleProductId();
}

// Shop id 0 stands for no offer, and a row whose own id is 0 counts as missing.
bool CfgData::IsForSale(int shopId) { return shopId != 0 && CfgShop->Row(shopId).id() != 0; }

int CfgData::GetConfigVIPId() { return CfgSubscribe->Row(kVipSubscription).id(); }

std::string CfgData::GetItemIconPath(int itemId) {
    const CfgItemItem& item = CfgItem->Row(itemId);
    // Cards take their icon from CfgCards, under the same id. Technologies and their fragments use
    // the item's icon as it stands, and the other types put NewItemIconPath in front of it.
    switch (item.type()) {
        case kCard:
            return CfgCards->Row(itemId).icon();
        case kTechnology:
        case kTechnologyFragment:
            return item.icon();
        default:
            return PathConst::NewItemIconPath + item.icon();
    }
}

bool CfgData::IsCard(int itemId) { return Is(kCard, itemId); }
bool CfgData::IsFragment(int itemId) { return Is(kTechnologyFragment, itemId); }

std::string CfgData::FormatNumberToString(int itemId, int64_t amount) {
    // Gold coins have a format of their own; amounts of other items share the second one.
    return itemId == pb::BELONG_GOLD_COIN ? GameUtils::GetFormatAmountString(amount)
                                          : GameUtils::ConvertNumberToString(amount);
}

std::string CfgData::GetAttrIcon(int attributeType) {
    static constexpr const char* kIcons[] = {"",        "icon_hp",  "icon_attack", "icon_denfense", "jinbichanchu",
                                             "xingyun", "icon_coin"};
    // The attribute type is the index, so 1 to 6 have an icon of their own. Others use entry 0,
    // which keeps the index within the array.
    const bool known = attributeType > 0 && attributeType < int(std::size(kIcons));
    return ResNameFix::GetItemIcon(kIcons[known ? attributeType : 0]);
}

engine::Color CfgData::GetColor(int id) {
    switch (id) {
        case 2:
            return colorBlue;
        case 3:
            return colorPurple;
        case 4:
            return colorGolden;
        // Covers id 1 as well as unknown ids.
        default:
            return colorWhite;
    }
}

engine::Color CfgData::GetItemOutLineColor(int id) {
    switch (id) {
        case BELONG_GOLD_COIN:
            return mCoinOutLineCol;
        case BELONG_DIAMOND:
            return mDiamondOutLineCol;
        case BELONG_SPINS:
            return mSpinOutLineCol;
        case BELONG_PET_EXP:
            return mPetExpOutLineCol;
        case BELONG_PET_FOOD:
            return mPetFoodOutLineCol;
        case kQuestActivity:
            return mQuestActiveOutLineCol;
        // Items without a colour of their own get the default outline.
        default:
            return mDefaultOutLineCol;
    }
}

// Whole hours, cut towards zero: 330 minutes give 5, and -210 give -3.
int CfgData::GetUtcOffset() { return engine::Time::UtcOffsetMinutes() / 60; }

void CfgData::SetTimeScale(float scale) { engine::Time::scale = scale; }

}  // namespace VX
