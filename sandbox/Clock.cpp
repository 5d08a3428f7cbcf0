// What time does to the records: countdowns run, spins come back.
#include <set>

#include "sandbox/Rules.h"

namespace VX::sandbox {
namespace {

using google::protobuf::Message;

constexpr int64_t kMinute = 60'000, kHour = 60 * kMinute, kRefillMs = kHour, kDay = 24 * kHour;

const std::set<std::string> kCountdowns = {"leftMs",         "leftSecond",         "leftTime",
                                           "cdTime",         "spinCDTimeMs",       "hungerCDTime",
                                           "freeFoodCDTime", "askGuildSpinCdTime", "askGuildCardCdTime"};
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
            if (fields->HasField(message, field)) Age(*fields->MutableMessage(&message, field), ms);
        } else if (kCountdowns.contains(field->name())) {
            fields->SetInt64(&message, field, std::max<int64_t>(fields->GetInt64(message, field) - ms, 0));
        } else if (kAges.contains(field->name())) {
            fields->SetInt64(&message, field, fields->GetInt64(message, field) + ms);
        }
    }
}

}  // namespace

int64_t Game::Today() const { return mDay; }

void Game::Pass(int64_t ms) {
    memory.time += ms;
    if (!HasPlayer()) return;
    constexpr int64_t kMostDays = 60;  // of a player who has been away
    const int64_t today = memory.time / kDay;
    const bool isNew = mDay == 0, begins = mDay < today;
    mDay = isNew ? today - 1 : std::max(mDay, today - kMostDays);
    while (mDay < today) {
        ++mDay;
        Rules::All().BeginDay(*this);
        if (isNew || mDay % 7 == 0) Rules::All().BeginWeek(*this);
    }
    if (begins) TellOffers();
    if (begins) TellFriends();
    auto& village = Village();
    const int64_t untilRefill = village.spincdtimems() ? village.spincdtimems() : kRefillMs;
    MakeCoins(ms);
    mOffered += ms;
    if (mOffered >= kHour) OfferCoins();
    for (const auto& [name, message] : Kept()) Age(*message, ms);
    AnswerLetters();
    BringCardOfFriend();
    TellMembers();
    BringHelpOfMembers();
    EndPacks();
    ChangeBoards();
    ChangeCarnival();
    Recover(ms);
    ReceiveRivals(ms);
    BringPetFood();
    mMining += ms;
    WorkMines(*village.mutable_playermine(), mMining / kMinute);
    mMining %= kMinute;
    BringDiamonds(double(ms) / kMinute);
    if (village.spin() >= village.maxspin()) return village.set_spincdtimems(kRefillMs);
    village.set_spincdtimems(untilRefill - ms);
    if (village.spincdtimems() > 0) return;

    const auto* chapter = tables.CfgCivilization.Get(village.id());
    const int64_t refills = 1 - village.spincdtimems() / kRefillMs;
    const int spins = std::min<int>(village.maxspin(), village.spin() + int(refills) * chapter->speedSpin());
    pb::STC_SPIN_INCREASE_MSG push;
    push.set_increased(spins - village.spin());
    village.set_spin(spins);
    village.set_spincdtimems(village.spincdtimems() + refills * kRefillMs);
    push.set_spin(spins);
    push.set_cdtime(village.spincdtimems());
    Push(push);
}

}  // namespace VX::sandbox
