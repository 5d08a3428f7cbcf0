/*
 * Settles which server the client talks to and whether it may go on at all. Check reads the server
 * list, then stops at closed servers or at a version that isn't valid, and otherwise sets
 * NetConst::ServerUrl and the outcome. A client that is turned away gets no outcome, so the start
 * that waits for it stays where it is. The notices and the list's addresses need a list that
 * PullServerlist has read.
 */
#include "app/VersionCheckManager.h"

#include "app/AskToRetry.h"
#include "app/LoadingWindow.h"
#include "app/PublicAddress.h"
#include "app/VersionCompareUtils.h"
#include "app/WhitelistManager.h"
#include "data/CfgData.h"
#include "data/LanguageData.h"
#include "data/LoadingLanguageCfgData.h"
#include "engine/assets/Content.h"
#include "engine/program/Log.h"
#include "net/NetConst.h"
#include "ui/boxes/TipPopup.h"

namespace VX {

using engine::Log, engine::Routine;

namespace {

void Say(const char* textId) {
    // Hands the bar its present value back, so that only the text changes.
    LoadingWindow::OnUpdate(LoadingWindow::FillAmount(), LoadingLanguageCfgData::GetText(textId));
}

}  // namespace

engine::Pending<bool> VersionCheckManager::StartCheck() {
    // The earlier check no longer settles its outcome, and what it found about the whitelist
    // doesn't hold for the new one.
    mCheck.Stop();
    isInWhitelist = false;
    engine::Pending<bool> outcome;
    mCheck = StartRoutine(Check(outcome));
    return outcome;
}

Routine VersionCheckManager::Check(engine::Pending<bool> outcome) {
    // Without a list there is neither a maintenance nor a version test: the address from the
    // config is final.
    if (!CfgData::ServerConfig.useServerList) {
        NetConst::ServerUrl = CfgData::ServerConfig.serverUrl;
        outcome.Succeed(true);
        co_return;
    }
    co_await PullServerlist();
    const ServerlistObject& list = *CfgData::ServerlistObject;
    // Zero means that the servers are open. Otherwise only a device that the list names gets past
    // this point.
    if (list.serverState != 0) {
        co_await TellMaintenance();
        if (!isInWhitelist) co_return;
    } else if (auto* whitelist = engine::Scene::FindComponent<WhitelistManager>()) {
        // Not awaited: the check goes on while the whitelist is pulled.
        whitelist->StartPull();
    }
    // Comes after the maintenance test, so a device that was let in there still needs a valid
    // version.
    if (!VersionCompareUtils::IsValidClient(list.version)) co_return AskForNewPackage();

    NetConst::isFestivitiesActivity = VersionCompareUtils::IsPreViewClient(list.version);
    const std::string& own = NetConst::isFestivitiesActivity ? list.serverPreUrl : list.serverUrl;
    // The first address that isn't empty wins: a preview client whose list has no serverPreUrl
    // takes serverUrl, and failing that the one from the config.
    for (const std::string& url : {own, list.serverUrl, CfgData::ServerConfig.serverUrl})
        if (NetConst::ServerUrl = url; !url.empty()) break;  // a list may lack some
    outcome.Succeed(true);
}

// The list read last serves when no newer one can be had.
Routine VersionCheckManager::PullServerlist() {
    constexpr int kAttempts = 10;
    for (;;) {
        for (int attempt = 1; attempt <= kAttempts; ++attempt) {
            Log::Info("pull serverlist: {}", ServerlistPath());
            const auto answer = engine::Http::Get(ServerlistPath(), 4);
            co_await answer.Wait();
            Log::Info("-------------------------------------");
            // A request that brings no text counts as a failed attempt, whatever the cause.
            if (const std::string body = answer.Result().Text(); !body.empty()) {
                Log::Info("serverConfig: {}", body);
                try {
                    CfgData::InitServerListConfig(body);
                    co_return Say("downLoad");
                } catch (const std::exception& failure) {
                    // A list that can't be read uses up an attempt like a missing one, and the
                    // loop goes on.
                    Log::Exception("server list", failure);
                }
            }
            Log::Info("try times： {}", attempt);
            Say("waitForConnection");
        }
        // The player is asked only when no list was ever read; Ok then begins another ten
        // attempts.
        if (CfgData::ServerlistObject) co_return;
        co_await AskToRetry(*this, "downLoadList_fail");
    }
}

// The notice closes only for a device that is let in all the same.
Routine VersionCheckManager::TellMaintenance() {
    // The notice is up before the address is asked for, so the player can leave without waiting
    // for that answer.
    TipPopup::ShowWndAsync(TipPopup::PopupType::Ok, serverListContent(), {*this, [](TipPopup::PopupType) {
                                                                              LoadingWindow::Reset();
                                                                              engine::Application::Quit();
                                                                          }});
    const auto answer = PublicAddress::Ask();
    co_await answer.Wait();
    isInWhitelist = PublicAddress::IsLetIn(answer);
    // Closed from here, the notice makes way for the rest of the check.
    if (isInWhitelist) TipPopup::Close();
}

void VersionCheckManager::AskForNewPackage() {
    const auto open = [](TipPopup::PopupType) {
        LoadingWindow::Reset();
        engine::Application::OpenAddress(CfgData::ServerlistObject->newPackagePath);
    };
    const std::string& address = CfgData::ServerlistObject->newPackagePath;  // for where no browser opens
    // The page opens when the player answers, while this method runs on to its end and the check
    // stops after it.
    TipPopup::ShowWndAsync(TipPopup::PopupType::Ok, LoadingLanguageCfgData::GetText("upgrade_apk") + "\n\n" + address,
                           {engine::Process(), open});
    engine::Content::ClearDownloads();
    NetConst::ServerUrl = CfgData::ServerConfig.serverUrl;
}

std::string VersionCheckManager::ServerlistPath() {
    std::string path = CfgData::ServerConfig.serverListUrl;
    // Only the first place is filled in: "list_{0}.json" becomes "list_android.json". A path
    // without one stays as it is.
    if (const size_t place = path.find("{0}"); place != path.npos) path.replace(place, 3, "android");
    return path;
}

std::string VersionCheckManager::serverListContent() {
    const auto& notices = CfgData::ServerlistObject->notice;
    // The player's language comes first, then English, then the text of the loading screens. An
    // empty notice counts as none, so it doesn't hide the next choice.
    for (const char* code : {LanguageData::Instance().Spoken().notice, kLanguages[English].notice})
        if (const auto notice = notices.find(code); notice != notices.end() && !notice->second.empty())
            return notice->second;
    return LoadingLanguageCfgData::GetText("server_maintain_text");
}

}  // namespace VX
