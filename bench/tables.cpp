/*
 * Times the loading of all tables for a small and a large number of texts, and the lookup of one
 * row beside a plain binary search. For loading, a made-up text table is put into the resource
 * cache under the path where LoadTables looks for it. The two lookups visit the rows in the same
 * order, so their times can be compared.
 */
#include <benchmark/benchmark.h>

#include <algorithm>
#include <vector>

#include "data/tables/TechnologyTables.h"
#include "data/tables/TextTables.h"
#include "engine/program/Log.h"
#include "tests/LoadTables.h"
#include "tests/WrittenText.h"

using namespace VX;

namespace {

// Ids are padded to five digits, as in text_00007, so up to 100,000 rows their order as text is
// also their order as numbers.
std::string ManyTexts(int count) {
    std::string rows;
    for (int i = 0; i < count; ++i)
        rows += (i ? "," : "") + WrittenText(fmt::format("text_{:05}", i),
                                             fmt::format("A sentence of usual length for the player, number {}", i));
    return R"({"_Items": [)" + rows + "]}";
}

// All tables of the game, with this many texts. Under 0.3 s for 20,000.
void LoadAllTables(benchmark::State& state) {
    engine::Log::level = engine::Log::kError;
    const auto texts = std::make_shared<engine::DataAsset>("CfgLang", ManyTexts(int(state.range())));
    // A first load outside the timing, so that what is set up only once isn't measured.
    LoadTables();
    const auto path = ResourcesConfigManager::GetLoadPath(ResourceManager::LoadType(), "CfgLang");
    for (auto _ : state) {
        state.PauseTiming();
        // Without this a round would find the tables of the round before. It empties the cache
        // that holds the made-up texts too, so they have to be put in after it.
        ResourceManager::ClearCaches();
        ResourceManager::GetLoadAssetsController()->GetLoadAssets()[path] = std::make_shared<AssetsData>(path, texts);
        state.ResumeTiming();
        if (!LoadTables()) state.SkipWithError("failed");
    }
}
BENCHMARK(LoadAllTables)->Arg(1)->Arg(20000)->Unit(benchmark::kMillisecond);

// A lookup costs what the search below it costs.
void Lookup(benchmark::State& state) {
    LoadTables();
    const auto rows = CfgData::CfgTechnologyUpgrade->items();
    size_t next = 0;
    for (auto _ : state) {
        benchmark::DoNotOptimize(CfgData::CfgTechnologyUpgrade->Get(rows[next].id()));
        // Steps of 7 keep neighbouring rows from following each other: with 10 rows it goes 0, 7,
        // 4, 1, 8. All rows get their turn unless their number is a multiple of 7.
        next = (next + 7) % rows.size();
    }
}
BENCHMARK(Lookup);

void BinarySearch(benchmark::State& state) {
    std::vector<std::pair<int, std::string>> rows;
    // Each id carries its row's text, so the search moves over whole pairs and not over tightly
    // packed numbers. It needs the rows in ascending order of id.
    for (const auto& row : CfgData::CfgTechnologyUpgrade->items()) rows.emplace_back(row.id(), row.ToString());
    size_t next = 0;
    for (auto _ : state) {
        benchmark::DoNotOptimize(
            std::ranges::lower_bound(rows, rows[next].first, {}, &std::pair<int, std::string>::first));
        next = (next + 7) % rows.size();
    }
}
BENCHMARK(BinarySearch);

}  // namespace
