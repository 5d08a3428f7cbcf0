// A character's file: JSON, so that whoever plays can look into it and change it.
#include <fmt/chrono.h>
#include <fmt/ranges.h>
#include <google/protobuf/util/json_util.h>

#include <nlohmann/json.hpp>

#include "engine/program/File.h"
#include "sandbox/Rules.h"

namespace VX::sandbox {

// These names are the keys in the file. One that is missing there takes its default, so older
// files can still be read; a field not listed here isn't kept.
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(Character::Memory, time, deeds, robbed, untilVisit, leaguePoints,
                                                leagueAwards, boosts, technologies, owed, left, gaveSpins, delivered)

namespace {

using google::protobuf::Message;
using Json = nlohmann::ordered_json;

constexpr const char* kOld = ".old-";  // and the time at which it was saved

// Goes through text, as the message can only print itself, and parses that so it becomes a part of
// the file's JSON and not one long string. The fields keep their own names, which the paths in
// kLinks are compared with.
void Write(Json& to, const Message& message) {
    std::string text;
    google::protobuf::util::JsonPrintOptions options;
    options.preserve_proto_field_names = true;
    if (!google::protobuf::util::MessageToJsonString(message, &text, options).ok())
        throw std::runtime_error("can't be stored: " + message.GetTypeName());
    to = Json::parse(text);
}

void Read(const Json& from, Message& message) {
    google::protobuf::util::JsonParseOptions options;
    // A field that the message no longer has is passed over; without this the whole file would be
    // refused.
    options.ignore_unknown_fields = true;
    const auto status = google::protobuf::util::JsonStringToMessage(from.dump(), &message, options);
    if (!status.ok()) throw std::runtime_error(status.ToString());
}

// "CfgPet 3" when that row is gone.
template <auto table>
std::string Gone(const Tables& tables, int64_t id) {
    // Gives an empty text while the row is there, which LeaveOut takes for nothing being wrong.
    const auto& rows = tables.*table;
    using Row = std::remove_cvref_t<decltype(*rows.Get(0))>;
    return rows.Get(int(id)) ? "" : fmt::format("{} {}", Row().TableName(), id);
}

std::string GoneRobot(const Tables& tables, int64_t playerId) {
    // Robots are numbered from RobotId(0): a player id 7 above it stands for row 7 of CfgRobot.
    const int64_t robot = playerId - Game::RobotId(0);
    return robot < 1 ? "" : Gone<&Tables::CfgRobot>(tables, robot);  // the others are the player
}

// All in the file that a row of a table stands behind: the rules rely on its being there. Items aren't here, as whoever
// gets one without a row gets nothing.
const struct Link {
    // Compared with the end only, so one entry serves wherever a path ends like this. An element
    // may match several entries, and all of them are tried.
    std::string_view what;                                  // the end of its path
    // An empty one means the value itself, as with selectPetId. One that ends in "/id" can't do
    // without a row; with the others 0 means none.
    const char* id;                                         // where in it the row's id stands
    std::string (*gone)(const Tables& tables, int64_t id);  // names the row, if it is
} kLinks[] = {
    {".info.civilization", "/id", Gone<&Tables::CfgCivilization>},
    {".pets", "/id", Gone<&Tables::CfgPet>},
    {".selectPetId", "", Gone<&Tables::CfgPet>},
    {".layers", "/id", Gone<&Tables::CfgPata>},
    {".tasks", "/id", Gone<&Tables::CfgTaskDetail>},
    {".nodes", "/id", Gone<&Tables::CfgSignRound>},
    {".plans", "/id", Gone<&Tables::CfgGrowthPlan>},
    {".plans.planItems", "/id", Gone<&Tables::CfgGrowthPlanAward>},
    {".carnivalPlan", "/carnivalId", Gone<&Tables::CfgCarnival>},
    {".carnivalPlan.planItems", "/id", Gone<&Tables::CfgCarnivalAward>},
    {".playerGift.gifts", "/id", Gone<&Tables::CfgShopGift>},
    {".shop.items", "/id", Gone<&Tables::CfgShop>},
    {".sale.items", "/shopItem/id", Gone<&Tables::CfgShop>},
    {".boxes", "/id", Gone<&Tables::CfgUndineShop>},
    {".boxes.gifts", "/shopId", Gone<&Tables::CfgShop>},
    {".subscribes", "/id", Gone<&Tables::CfgSubscribe>},
    {".advertisements", "/id", Gone<&Tables::CfgAdvertisement>},
    {".razur.awards", "/id", Gone<&Tables::CfgRazurAward>},
    {".activities", "/id", Gone<&Tables::CfgActivity>},
    {".activities.items", "/id", Gone<&Tables::CfgActivityAward>},
    {".cardPackages", "/id", Gone<&Tables::CfgCardGroup>},
    {".cardPackageAwards", "/id", Gone<&Tables::CfgCardGroup>},
    {".cards", "/id", Gone<&Tables::CfgCards>},
    {".askCard", "/cardId", Gone<&Tables::CfgCards>},
    {".recycles", "/id", Gone<&Tables::CfgCardRecycle>},
    {".areas", "/id", Gone<&Tables::CfgTechnologyArea>},
    {".zones", "/id", Gone<&Tables::CfgTechnologyZone>},
    {".zones.awards", "/id", Gone<&Tables::CfgTechnologyZoneProgress>},
    {".zones.events", "/id", Gone<&Tables::CfgTechnologyEvent>},
    {".technologies", "/id", Gone<&Tables::CfgTechnology>},
    {".fragments", "/id", Gone<&Tables::CfgTechnologyFragments>},
    {".friends", "/playerId", GoneRobot},
    {".requests", "/playerId", GoneRobot},
    {".members", "/info/playerId", GoneRobot},
    {".newses", "/playerId", GoneRobot},
    {".richling", "/playerId", GoneRobot},
};

// 0 isn't written, and long numbers are texts.
int64_t NumberAt(const Json& part, const char* path) {
    // An empty path points to the part itself.
    const Json::json_pointer place(path);
    if (!part.contains(place)) return 0;
    const Json& value = part.at(place);
    return value.is_string() ? std::stoll(value.get<std::string>()) : value.get<int64_t>();
}

// Takes out what the tables no longer have, and names those rows.
void LeaveOut(Json& from, const std::string& path, const Tables& tables, std::set<std::string>& rows) {
    // True as soon as one matching entry names a missing row, which goes into rows on the way.
    const auto isGone = [&](const std::string& inner, const Json& part) {
        for (const auto& [what, id, gone] : kLinks) {
            if (!inner.ends_with(what)) continue;
            const int64_t number = NumberAt(part, id);
            // The free gift of the special shop has no shopId and stays for this reason, while an
            // element whose own "/id" is 0 is looked up like any other.
            if (number == 0 && !std::string_view(id).ends_with("/id")) continue;  // it needs none
            const std::string row = gone(tables, number);
            if (!row.empty()) return rows.insert(row), true;
        }
        return false;
    };
    for (auto part = from.begin(); part != from.end();) {
        // Elements of an array go by the array's path: each offer in the shop is
        // ".information.shop.items". The array itself would match too, hence the check for it
        // below.
        const std::string inner = from.is_array() ? path : path + "." + part.key();
        if (!part->is_array() && isGone(inner, *part)) {
            // Erasing gives back the next element, so the step forward belongs to the other branch
            // alone. The element goes with all that is inside it, unsearched.
            part = from.erase(part);
        } else {
            if (part->is_structured()) LeaveOut(*part, inner, tables, rows);
            ++part;
        }
    }
}

// As it is, under the other name, which each state of the player has but once. Of many copies the last ones stay.
void Copy(const std::filesystem::path& file, const std::filesystem::path& copy) {
    constexpr size_t kMost = 10;
    // A copy with this name holds the same saved state, so it needn't be written again.
    if (!std::filesystem::exists(copy)) engine::File::Write(copy, engine::File::Read(file));
    // The names differ only in their times, written from the year down to the second, so the set
    // sorts them from oldest to newest.
    std::set<std::filesystem::path> copies;  // by their times
    // A bare file name has no parent path; made absolute, it has the folder to look in.
    for (const auto& each : std::filesystem::directory_iterator(absolute(copy).parent_path()))
        if (each.path().filename().string().starts_with(file.filename().string() + kOld)) copies.insert(each.path());
    // With 12 copies the two at the front go, and those are the oldest.
    for (; copies.size() > kMost; copies.erase(copies.begin())) std::filesystem::remove(*copies.begin());
}

// The copy of a character's file is somebody else.
void Rename(Json& part, const Json& id, const Json& newId) {
    // Goes down through objects and arrays alike. Only values equal to the old id change, so
    // rivals and friends keep theirs.
    for (const auto& [key, value] : part.items()) {
        if (value.is_structured()) Rename(value, id, newId);
        if ((key == "playerId" || key == "playerCode") && value == id) value = newId;
    }
}

}  // namespace

// Reads a file in an order that matters: the player is renamed first, then each record loses what
// the tables lack, and only then becomes a message. A newId of 0 keeps the player as they are.
Character Character::Read(const std::filesystem::path& file, const Tables& tables, int64_t newId) {
    Character left;
    auto kept = Json::parse(engine::File::Read(file));
    if (newId) {
        // A text, because that is how the message writes long numbers; as a number it would equal
        // none of the ids in the file.
        const Json before = kept.at("information").at("player").at("id"), id = std::to_string(newId);
        Rename(kept, before, id);
        // Set by hand, since Rename only looks at playerId and playerCode.
        kept["information"]["player"]["id"] = id;
    }
    for (const auto& [name, message] : left.Records()) {
        if (!kept.contains(name)) continue;  // it is older than the topic
        LeaveOut(kept.at(name), std::string(".") + name, tables, left.lost);
        sandbox::Read(kept.at(name), *message);
    }
    if (left.HasPlayer())
        if (const auto row = Gone<&Tables::CfgCivilization>(tables, left.Village().id()); !row.empty())
            left.lost.insert(row);
    // The time of saving also serves as the memory's time, for files without a memory; a stored
    // memory replaces it whole. Files must have savedAt and day, as at throws without them.
    left.savedAt = left.memory.time = kept.at("savedAt");
    left.playedAt = kept.value("playedAt", left.savedAt);
    if (kept.contains("memory")) left.memory = nlohmann::json(kept.at("memory")).get<Memory>();
    left.day = kept.at("day");
    return left;
}

// Named by the time of the last save, in local time, so the same state gets the same name each
// time. savedAt is in milliseconds, and time_t takes seconds.
std::string Character::AsItWas(const std::filesystem::path& file) const {
    return fmt::format("{}{}{:%F-%H%M%S}", file.string(), kOld, fmt::localtime(std::time_t(savedAt / 1000)));
}

void Character::Write(const std::filesystem::path& file, int64_t now) {
    // Saving makes the loss final, so the old file is copied first. This needs the old savedAt for
    // the name, and must come before it is set below.
    if (!lost.empty() && exists(file)) Copy(file, AsItWas(file));
    // One copy for each loss is enough; later saves go without.
    lost.clear();
    Json kept{{"savedAt", now}, {"playedAt", playedAt}, {"day", day}, {"memory", nlohmann::json(memory)}};
    for (const auto& [name, message] : Records()) sandbox::Write(kept[name], *message);
    engine::File::Write(file, kept.dump(2) + "\n");
    // Only after the file is written: if that throws, savedAt still tells of the file that is
    // there.
    savedAt = now;
}

// Read and Write both go by this list, so a record missing here is neither stored nor loaded, and
// a changed name no longer finds its part in older files. The pointers lead into this character
// and mustn't outlive it.
std::vector<std::pair<const char*, Message*>> Character::Records() {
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

}  // namespace VX::sandbox
