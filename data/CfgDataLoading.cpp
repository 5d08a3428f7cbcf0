// How the tables of CfgData come in: all of them at start, and newer ones in bundles from the server.
#include <functional>

#include "core/GameUtils.h"
#include "core/ResourceManager.h"
#include "data/CfgData.h"
#include "data/CfgDataEx.h"
#include "data/Global.h"
#include "data/GlobalParam.h"
#include "data/LanguageData.h"
#include "data/tables/GlobalTables.h"
#include "data/tables/TableBundle.h"
#include "data/tables/Tables.h"
#include "engine/assets/Content.h"
#include "engine/base/Time.h"
#include "engine/program/Log.h"

namespace VX {

// Each field starts as an empty table, not as null, so it can be dereferenced before anything has
// loaded.
#define TABLE_FIELD(Name) std::shared_ptr<const VX::Name> CfgData::Name = std::make_shared<VX::Name>();
EACH_LOADED_TABLE(TABLE_FIELD)

namespace {

using engine::DataAsset, engine::Guarded, engine::Log;
using Assets = std::vector<std::shared_ptr<const DataAsset>>;

// Exchanges a table that was read with the one in use, which it then holds; a second call takes it back.
using Exchange = std::function<void()>;

// Parsing happens here, at once; only the swap waits in the returned function. A table that can't
// be parsed therefore throws while the one in use is still untouched. The field is captured by
// reference, so it must outlive the function, as the static fields of CfgData do.
template <class Table>
Exchange Read(std::shared_ptr<const Table>& inUse, std::string_view json, bool isNewer) {
    return [&inUse, table = std::make_shared<const Table>(json, isNewer)]() mutable { inUse.swap(table); };
}

struct TableKind {
    const char* name;
    Exchange (*read)(std::string_view json, bool isNewer);
};
// For CfgShop this makes the name "CfgShop" and a reader that targets CfgData::CfgShop. The same
// name finds the asset, the entry in a bundle and its mark in CfgManager.
#define TABLE_KIND(Name) \
    {#Name, [](std::string_view json, bool isNewer) { return Read(CfgData::Name, json, isNewer); }},
constexpr TableKind kTables[] = {EACH_LOADED_TABLE(TABLE_KIND)};

std::vector<Exchange> replaced;  // since the last restart: screens may still show rows of these tables

void Run(const std::vector<Exchange>& exchanges) {
    for (const Exchange& exchange : exchanges) exchange();
}

// A table that didn't arrive is logged and left out, so a result shorter than kTables tells the
// caller that the set is incomplete.
std::vector<Exchange> ReadAll(const Assets& assets) {
    std::vector<Exchange> tables;
    for (const TableKind& kind : kTables) {
        const auto asset = std::ranges::find(assets, kind.name, [](const auto& asset) { return asset->name; });
        if (asset == assets.end()) {
            Log::Error("CfgData: {} didn't load", kind.name);
        } else {
            Guarded("CfgData", [&] { tables.push_back(kind.read((*asset)->text, engine::Content::IsNewer())); });
        }
    }
    return tables;
}

bool Use(const Assets& assets) {
    Log::Info("CfgData.Init load res end --> {}", engine::Time::real);
    const auto tables = ReadAll(assets);
    // Nothing has been exchanged yet, so leaving here keeps the whole former set in use.
    if (tables.size() < std::size(kTables)) return false;
    Run(tables);
    Log::Info("CfgData.Init Serialize end --> {}", engine::Time::real);
    try {
        // These lists are read from the global parameters just exchanged, so they can't be made
        // before Run.
        CfgDataEx::InitBarSymbols();
        CfgDataEx::InitBuildingOrder();
    } catch (const std::exception& failure) {
        Log::Exception("CfgData", failure);
        // The functions now hold the former tables, and running them again puts those back.
        Run(tables);
        return false;
    }
    // Assigned, not appended: what earlier bundles replaced is let go here, and just the tables
    // exchanged above are kept alive.
    replaced = tables;
    return true;
}

}  // namespace

void CfgData::Init(engine::Callback<bool> callback) {
    struct Load : engine::Object {
        size_t awaited = std::size(kTables);
        Assets arrived;
    };
    GameUtils::getText = [](std::string_view key, const std::vector<std::string>& arguments) {
        return GetText(key, arguments);
    };
    // The language is looked up at each call, so numbers follow a later change without setting
    // this again.
    GameUtils::getNumberSigns = [] {
        const Language& spoken = LanguageData::Instance().Spoken();
        return GameUtils::NumberSigns{spoken.thousands, spoken.decimals};
    };
    static std::unique_ptr<Load> load;  // a restart begins anew, whatever is still on its way
    load = std::make_unique<Load>();

    const auto arrive = [callback](const std::shared_ptr<const DataAsset>& asset) {
        // A failed asset counts as arrived too; otherwise the countdown would never reach zero and
        // the callback would never run.
        if (asset) load->arrived.push_back(asset);
        if (--load->awaited > 0) return;
        // Emptied before the callback, which may call Init again: the new load then isn't
        // destroyed by the end of this one.
        const auto ended = std::move(load);
        const bool isDone = Use(ended->arrived);
        // The language is checked against CfgLanguageParam, so it has to wait for the tables.
        if (isDone) LanguageData::Instance().InitLanguage(), IsInit = true;
        callback(isDone);
    };
    std::vector<std::string> names;
    for (const TableKind& table : kTables) names.push_back(table.name);
    ResourceManager::LoadAssetsAsync<DataAsset>(names, {*load, arrive});
}

// Works on assets that can be had by name right away, and leaves IsInit and the language alone.
// One missing asset makes it false.
bool CfgData::TryInit() {
    Assets assets;
    for (const TableKind& kind : kTables)
        if (auto table = engine::Assets::Named<DataAsset>(kind.name)) assets.push_back(std::move(table));
    return Use(assets);
}

void CfgData::InitServerGameConfig(std::string_view bundle) {
    Guarded("CfgData", [bundle] {
        const auto content = ReadTableBundle(bundle);
        const auto manager = content.find("CfgManager");
        // Without a CfgManager in the bundle the marks are empty.
        const CfgManager marks = manager == content.end() ? CfgManager() : CfgManager(manager->second, true);
        std::vector<Exchange> tables;
        for (const TableKind& kind : kTables) {
            const auto* mark = marks.Get(kind.name);
            const auto table = content.find(kind.name);
            // A table is taken only if its mark is 1 and the bundle contains it. All are parsed
            // before the first exchange, so a failure on the way changes none.
            if (mark && mark->value() == 1 && table != content.end()) tables.push_back(kind.read(table->second, true));
        }
        Run(tables);
        // Moved after Run, when these functions hold the old tables, whose rows may still be on
        // screen.
        std::ranges::move(tables, std::back_inserter(replaced));
        // Read after the exchange, so that new global parameters count.
        Global::isPurchaseOpen = GetParam(GlobalParam::PurchasesOpen) == "1";
        Global::isGuestPurchaseOpen = GetParam(GlobalParam::GuestPurchasesOpen) == "1";
        Log::Info("成功序列化配置文件");
    });
    LanguageData::Instance().InitLanguage();
}

}  // namespace VX
