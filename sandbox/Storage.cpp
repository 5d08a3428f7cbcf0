// The player's file: JSON, so that whoever plays can look into it and change it.
#include <google/protobuf/util/json_util.h>

#include <nlohmann/json.hpp>

#include "engine/program/File.h"
#include "sandbox/Game.h"

namespace VX::sandbox {

NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(Game::Memory, time, deeds, robbed, untilVisit, leaguePoints,
                                                leagueAwards, boosts, owed, left, gaveSpins, delivered)

namespace {

using google::protobuf::Message;

void Write(nlohmann::ordered_json& to, const Message& message) {
    std::string text;
    google::protobuf::util::JsonPrintOptions options;
    options.preserve_proto_field_names = true;
    if (!google::protobuf::util::MessageToJsonString(message, &text, options).ok())
        throw std::runtime_error("can't be stored: " + message.GetTypeName());
    to = nlohmann::ordered_json::parse(text);
}

void Read(const nlohmann::ordered_json& from, Message& message) {
    google::protobuf::util::JsonParseOptions options;
    options.ignore_unknown_fields = true;
    const auto status = google::protobuf::util::JsonStringToMessage(from.dump(), &message, options);
    if (!status.ok()) throw std::runtime_error(status.ToString());
}

// The rules rely on the row that a record was made by.
template <class Table>
void CheckRow(const Table& table, const char* kind, int id) {
    if (!table.Get(id)) throw std::runtime_error(fmt::format("there is no {} {}", kind, id));
}

int64_t Now() {
    using namespace std::chrono;
    return duration_cast<milliseconds>(system_clock::now().time_since_epoch()).count();
}

}  // namespace

Game::Game(std::filesystem::path file) : mFile(std::move(file)) {
    serverList.version = tables.clientVersion;
    memory.time = Now();
    if (mFile.empty() || !std::filesystem::exists(mFile)) return;
    try {
        const auto kept = nlohmann::ordered_json::parse(engine::File::Read(mFile));
        for (const auto& [name, message] : Kept())
            if (kept.contains(name)) Read(kept.at(name), *message);  // else it is older than the topic
        const int64_t savedAt = kept.at("savedAt");
        memory.time = savedAt;
        if (kept.contains("memory")) memory = nlohmann::json(kept.at("memory")).get<Memory>();
        mDay = kept.at("day");
        if (HasPlayer()) CheckRow(tables.CfgCivilization, "chapter", Village().id());
        for (const auto& pet : Values().playerpet().pets()) CheckRow(tables.CfgPet, "pet", pet.id());
        for (const auto& plan : Values().playergift().plans())
            for (const auto& step : plan.planitems()) CheckRow(tables.CfgGrowthPlanAward, "step", step.id());
        Pass(std::max<int64_t>({Now() - savedAt, Now() - memory.time, 0}));  // the game's clock catches up, too
    } catch (const std::exception& failure) {
        throw std::runtime_error(
            fmt::format("can't read the player in {}. Repair the file, or move it away to begin anew: {}",
                        mFile.string(), failure.what()));
    }
}

std::vector<std::pair<const char*, Message*>> Game::Kept() {
    return {{"information", &information},
            {"activities", &activities},
            {"recycling", &recycling},
            {"ads", &ads},
            {"sale", &sale},
            {"guild", &guild},
            {"founded", &founded},
            {"news", &news},
            {"mails", &mails}};
}

void Game::Save() {
    if (mFile.empty() || !mChanged) return;
    nlohmann::ordered_json kept{{"savedAt", Now()}, {"day", mDay}, {"memory", nlohmann::json(memory)}};
    for (const auto& [name, message] : Kept()) Write(kept[name], *message);
    engine::File::Write(mFile, kept.dump(2) + "\n");
    mChanged = false;
}

}  // namespace VX::sandbox
