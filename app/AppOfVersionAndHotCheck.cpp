/*
 * Chains the steps of a start in one routine, each awaited before the next, and runs the caller's
 * callback after the last. Manifest and tables share one loop, in which a failure puts a question
 * to the player and then brings the content up to date before the next try. A new call stops the
 * routine of the one before, so at most one start is under way.
 */
#include "app/AppOfVersionAndHotCheck.h"

#include <cmath>

#include "app/AskToRetry.h"
#include "app/HotUpdateManager.h"
#include "app/LoadingWindow.h"
#include "app/VersionCheckManager.h"
#include "core/CoroutineRunner.h"
#include "core/FrameHookRunner.h"
#include "core/ResourcesConfigManager.h"
#include "data/CfgData.h"
#include "data/LoadingLanguageCfgData.h"
#include "ui/boxes/TipPopup.h"

namespace VX {
namespace {

using engine::Object, engine::Pending, engine::Routine;

// At least a second, whatever the check beside it takes.
Routine FillBar(const Object&) {
    for (float value = 0; value < 1;) {
        // 66 steps make 0.99 and the 67th 1.005, so the bar fills after 66 waits and none follows
        // the last step.
        value += 15 * 0.001f;
        LoadingWindow::OnUpdate(value, LoadingLanguageCfgData::GetText("downLoad"));
        if (value < 1) co_await engine::Seconds(0.01);
    }
}

void ShowDownload() {
    const float part = HotUpdateManager::GetDownLoadPercent();
    // Zero is also what a failed download reports. While a popup is open the bar keeps its last
    // state.
    if (part <= 0 || TipPopup::IsShowing()) return;
    // Rounded up: a part of 0.421 shows as 43%.
    LoadingWindow::OnUpdate(
        part, fmt::format("{}{}%", LoadingLanguageCfgData::GetText("downloadPercent"), std::ceil(part * 100)));
}

Routine UpdateContent(const Object& self, bool ask) {
    // Only the first pass can ask: the loop step clears the flag, so later passes count as another
    // try.
    for (;; ask = false) {
        const auto update = HotUpdateManager::CheckDownloadAsync(ask);
        // The condition draws the progress each time it is tested.
        co_await engine::Until([update] {
            ShowDownload();
            return update.Done();
        });
        if (update.Result()) co_return;
        co_await AskToRetry(self, "downLoadAssets_fail");
        LoadingWindow::Reset();
    }
}

// A load that tells by a callback whether it succeeded, until it does. It may have found a file damaged, which is
// then downloaded again.
Routine Load(const Object& self, void (*load)(engine::Callback<bool>)) {
    for (;;) {
        Pending<bool> outcome;
        // The callback settles its own copy of the outcome, which shares its state with the one
        // awaited below.
        load({self, [outcome](bool succeeded) mutable { outcome.Succeed(succeeded); }});
        co_await outcome.Wait();
        if (outcome.Result()) co_return;
        co_await AskToRetry(self, "downLoadList_fail");
        co_await UpdateContent(self, false);
    }
}

Routine StartUp(const Object& self, engine::Callback<> onEnd) {
    LoadingLanguageCfgData::InitializeAsync();
    co_await engine::Until([] { return LoadingLanguageCfgData::IsLoadComplete; });
    LoadingWindow::ShowWndAsync();
    // Begun before the bar and awaited after it, so that the two run side by side.
    const auto check = VersionCheckManager::Instance()->StartCheck();
    co_await FillBar(self);
    co_await check.Wait();

    co_await UpdateContent(self, true);
    co_await Load(self, &ResourcesConfigManager::InitializeAsync);
    if (LoadingWindow::FillAmount() < 1) LoadingWindow::OnUpdate(1);
    co_await Load(self, &CfgData::Init);
    onEnd();
}

}  // namespace

void AppOfVersionAndHotCheck::InitializeAsync(engine::Callback<> onEnd) {
    FrameHookRunner& runner = *FrameHookRunner::Instance();
    runner.StopRoutine("StartUp");
    TipPopup::Close();  // of a start that this one overtakes
    runner.StartRoutine(StartUp(runner, std::move(onEnd)), "StartUp");
}

}  // namespace VX
