/*
 * Answers questions about the big file from one setting, read anew at each call, and plays a
 * download as timed messages to a named node. Fetch queues its reports up front through Later, and
 * the last one is followed by the completion message. A fetch doesn't change the setting, so
 * MainPath answers afterwards as it did before.
 */
#include "platform/ExpansionFile.h"

#include <fmt/core.h>

#include "engine/program/Settings.h"
#include "engine/scene/Scene.h"
#include "platform/Later.h"

namespace platform {
namespace {

std::string State() { return engine::Settings::Get<std::string>("expansionFile"); }

// The node is looked up on delivery, so an answer is dropped when no node has that name by then.
void Send(const std::string& node, const char* method, const std::string& text) {
    if (engine::Node* receiver = engine::Scene::Find(node)) receiver->Send(method, text);
}

}  // namespace

bool ExpansionFile::Available() { return State() != "none"; }

std::string ExpansionFile::Folder() { return Available() ? "/storage/obb" : ""; }

std::string ExpansionFile::MainPath() { return State() == "present" ? Folder() + "/main.obb" : ""; }

void ExpansionFile::Fetch(const std::string& node) {
    constexpr int kParts = 4, kPartSize = 1 << 20;
    // Part 2 of 4 is due after 0.4 s and reports 2097152 of 4194304, with 400 as the time
    // remaining.
    for (int part = 1; part <= kParts; ++part)
        Later(
            [=] {
                Send(node, "onObbDownloadProgress",
                     fmt::format(R"({{"mOverallTotal": {}, "mOverallProgress": {}, "mTimeRemaining": {}, )"
                                 R"("mCurrentSpeed": 5120}})",
                                 kParts * kPartSize, part * kPartSize, (kParts - part) * 200));
                if (part == kParts) Send(node, "onObbDownloadComplete", "5");
            },
            0.2 * part);
}

void ExpansionFile::StartActivityChange(const std::string& node) {
    Later([node] { Send(node, "onActivityChangeOver", ""); });
}

}  // namespace platform
