// What time does to all records: countdowns run, days begin.
#include <set>

#include "sandbox/Rules.h"

namespace VX::sandbox {
namespace {

using google::protobuf::Message;

// Matched by name in whatever message they occur. A field with such a name has to be a single
// int64, as protobuf's reflection ends the program on another type.
const std::set<std::string> kCountdowns = {
    "leftMs",       "leftSecond",     "leftTime",           "cdTime",
    "hungerCDTime", "freeFoodCDTime", "askGuildSpinCdTime", "askGuildCardCdTime"};
const std::set<std::string> kAges = {"pastTimeMs", "passTimeMs", "createPassTime"};

// In all records: what is left becomes less, and what is past more.
void Age(Message& message, int64_t ms) {
    const auto* fields = message.GetReflection();
    for (int i = 0; i < message.GetDescriptor()->field_count(); ++i) {
        const auto* field = message.GetDescriptor()->field(i);
        if (field->cpp_type() == field->CPPTYPE_MESSAGE && field->is_repeated()) {
            for (int index = 0; index < fields->FieldSize(message, field); ++index)
                Age(*fields->MutableRepeatedMessage(&message, field, index), ms);
        } else if (field->cpp_type() == field->CPPTYPE_MESSAGE) {
            // MutableMessage would create a message that isn't set, and the record would then seem
            // to have it.
            if (fields->HasField(message, field)) Age(*fields->MutableMessage(&message, field), ms);
        } else if (kCountdowns.contains(field->name())) {
            fields->SetInt64(&message, field, std::max<int64_t>(fields->GetInt64(message, field) - ms, 0));
        } else if (kAges.contains(field->name())) {
            fields->SetInt64(&message, field, fields->GetInt64(message, field) + ms);
        }
    }
}

}  // namespace

int64_t Game::Today() const { return day; }

void Game::Pass(int64_t ms) {
    constexpr int64_t kDay = 24 * 3'600'000, kMostDays = 60;  // of a player who has been away
    SendLate(ms);
    memory.time += ms;
    if (!HasPlayer()) return;
    for (const auto& [name, message] : Records()) Age(*message, ms);
    const int64_t today = memory.time / kDay;
    const bool isNew = day == 0, begins = day < today;
    // A new player gets exactly one day, which begins a week too. Who comes back lives through the
    // missed days one by one, but 60 at most: with day 19900 and today 20000, it goes on from
    // 19940.
    day = isNew ? today - 1 : std::max(day, today - kMostDays);
    while (day < today) {
        // Raised before the topics are called, so that Today already gives them the day that
        // begins.
        ++day;
        Rules::All().BeginDay(*this);
        if (isNew || day % 7 == 0) Rules::All().BeginWeek(*this);
    }
    Rules::All().Pass(*this, ms);
    SendLeft();
    // Once, after all days and countdowns are done, so that clients hear the outcome and not each
    // day between.
    if (begins) Rules::All().TellAll(*this);
}

}  // namespace VX::sandbox
