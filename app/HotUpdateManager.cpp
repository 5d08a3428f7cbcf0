/*
 * Downloads what the newest content needs and takes it into use only after a trial load.
 * CheckDownloadAsync starts the routine and returns at once; the caller waits for the outcome and
 * meanwhile reads the progress from the shared sDownload. One check runs at a time, as a new one
 * stops the one before.
 */
#include "app/HotUpdateManager.h"

#include "app/LoadingWindow.h"
#include "core/DataTable.h"
#include "core/FrameHookRunner.h"
#include "core/ResourceManager.h"
#include "data/CfgData.h"
#include "data/GameConfig.h"
#include "data/LoadingLanguageCfgData.h"
#include "engine/assets/Assets.h"
#include "engine/assets/Content.h"
#include "engine/program/Log.h"
#include "ui/boxes/TipPopup.h"

namespace VX {

using engine::Assets, engine::Content, engine::Log;

namespace {

// Throws when the game can't be played with the content in use, as newer content may be made for a newer program.
void TryOut() {
    // A manifest that parses but has no entry for the login window counts as unreadable too.
    const auto manifest = Assets::Named<engine::TextAsset>(ResourcesConfigManager::c_ManifestFileName);
    if (!manifest || !DataTable::Analysis(manifest->text)->Find("LoginWindow"))
        throw std::runtime_error("its manifest can't be read");
    if (!CfgData::TryInit()) throw std::runtime_error("its tables can't be read");
    Assets::TryAll();
}

// What was loaded to get here belongs to the content before.
bool TakeIntoUse() {
    // When the new content is turned down, the caches stay, as they still fit the content in use.
    if (!Content::Update(TryOut)) return false;
    ResourceManager::ClearCaches();
    LoadingLanguageCfgData::InitializeAsync();
    return true;
}

}  // namespace

engine::Pending<bool> HotUpdateManager::CheckDownloadAsync(bool needShowSizeTipPop) {
    engine::Pending<bool> outcome;
    FrameHookRunner& runner = *FrameHookRunner::Instance();
    // A check that is stopped here doesn't settle its outcome, so only the newest one is worth
    // waiting for.
    runner.StopRoutine("StartPreLoadAsync");
    runner.StartRoutine(StartPreLoadAsync(runner, outcome, needShowSizeTipPop), "StartPreLoadAsync");
    return outcome;
}

engine::Routine HotUpdateManager::StartPreLoadAsync(const engine::Object&, engine::Pending<bool> outcome,
                                                    bool needShowSizeTipPop) {
    Log::Info("start hot check");
    const auto check = Content::CheckForUpdate(RemoteLoadPathConfig::RemoteLoadPath);
    co_await check.Wait();

    const auto keys = Content::Newest().Keys();
    const int64_t size = Content::DownloadSize(keys);
    Log::Info(" need down load count:{0}  size：{1}", keys.size(), size);
    bool succeeded = true;
    if (size >= 1) {
        // Quitting leaves the outcome unsettled, so the start that waits for it goes no further.
        // With nothing to download this is skipped, and a restart goes on as usual.
        if (std::exchange(IsAlreadyHot, false)) {
            co_await TipPopup::Ask(TipPopup::PopupType::Ok,
                                   LoadingLanguageCfgData::GetText("anew_downloadAssets_explain"))
                .Wait();
            co_return engine::Application::Quit();
        }
        if (needShowSizeTipPop) {
            // In units of 1048576 bytes: a size of 5767168 is shown as 5.50.
            const std::string megabytes = fmt::format("{:.2f}", float(size) / (1 << 20));
            co_await TipPopup::Ask(TipPopup::PopupType::Ok,
                                   LoadingLanguageCfgData::GetText("downloadAssets_explain", megabytes))
                .Wait();
            LoadingWindow::Reset();
        }
        sDownload = Content::Download(keys, !needShowSizeTipPop);
        co_await sDownload.Wait();
        succeeded = sDownload.Succeeded() && sDownload.Result();
        Log::Info("<color=#00ff00>res hot update down load complete</color>");
    }
    // A check with a false result skips this step without spoiling the outcome: with nothing to
    // download the caller still gets true, and the content in use serves.
    if (succeeded && check.Result()) succeeded = TakeIntoUse();
    outcome.Succeed(succeeded);
    Log::Info("StartPreLoadAsync finish：{0}", succeeded);
}

float HotUpdateManager::GetDownLoadPercent() {
    // The last download stays here after its end, so until another begins a later check sees 1 or
    // 0 from it.
    if (!sDownload.Done()) return sDownload.Progress();
    return sDownload.Succeeded() && sDownload.Result() ? 1 : 0;
}

}  // namespace VX
