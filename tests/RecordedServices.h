/*
 * Writes the requests down as one string in the order they come: ReqActivityInfo(3) and then
 * ShowNetWaiting() give "ReqActivityInfo 3; mask on; ". The two questions, IsGuideShowing and
 * IsSwipeActive, leave no trace and answer from the public flags that a test sets.
 */
#pragma once
#include <fmt/core.h>

#include <string>

#include "data/IPlayerServices.h"

// Stands for the layers above the player's model, and writes down what it asks of them.
class RecordedServices : public VX::IPlayerServices {
public:
    bool swipeActive = true, guideShows = false, videoIsWatched = true;
    engine::Payload parameter;  // of the last popup

    // Empties the record as it hands it over, so the next call gives what came since.
    std::string Take() { return std::exchange(mCalls, {}); }

    void ReqActivityInfo(int sceneId) override { Note("ReqActivityInfo", sceneId); }
    void ReqPlayerMineQuery(int sceneId) override { Note("ReqPlayerMineQuery", sceneId); }
    void ReqGetCardGroupReward(int groupId) override { Note("ReqGetCardGroupReward", groupId); }
    void ReqShader(int64_t inviterId) override { Note("ReqShader", inviterId); }
    void ReqLangSetting(VX::pb::LanguageType language) override { Note("ReqLangSetting", int(language)); }
    // Keeps the payload of the latest popup beside the record, which gets the name alone. The
    // callback is dropped without a call.
    void ShowPopup(const char* name, engine::Payload with, engine::Callback<>) override {
        parameter = std::move(with);
        Note("show", name);
    }
    void ClosePopup(const char* name) override { Note("close", name); }
    bool IsGuideShowing() override { return guideShows; }
    void ShowNetWaiting() override { Note("mask", "on"); }
    void CloseNetWaiting() override { Note("mask", "off"); }
    void ShowToastWithTextKey(const std::string& key) override { Note("toast", key); }
    bool IsSwipeActive() override { return swipeActive; }
    void ShowRewardedVideo(engine::Callback<> onRewarded) override {
        Note("video", videoIsWatched ? "watched" : "none");
        // Comes after the note, so that whatever the reward sets off stands behind "video watched"
        // in the record.
        if (videoIsWatched) onRewarded();
    }
    void StopPlay() override { Note("stop", "play"); }

private:
    template <class T>
    void Note(const char* call, const T& what) {
        mCalls += fmt::format("{} {}; ", call, what);
    }
    std::string mCalls;
};

inline RecordedServices& RecordServices() {
    auto services = std::make_unique<RecordedServices>();
    // Taken before the move, which leaves the pointer empty.
    RecordedServices& recorded = *services;
    VX::SetServices(std::move(services));
    return recorded;
}
