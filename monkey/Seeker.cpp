/*
 * Checks that the game can still be played from its present state. WhatStops first presses its way
 * to a spin, then to a quiet screen, and there compares the client with the server. GoOnUntil does
 * the pressing, with Next choosing each target, and leaves in mTrouble what it last saw. Every
 * step goes through the Phone, so the time limits are in game time.
 */
#include "monkey/Seeker.h"

#include <fmt/ranges.h>

#include <algorithm>

#include "core/GameUtils.h"
#include "data/Global.h"
#include "engine/base/Time.h"
#include "engine/stage/Screen.h"
#include "engine/widgets/Text.h"
#include "ui/screens/SwipeManager.h"

namespace VX {

std::string Seeker::WhatStops() {
    mPhone.Do("server late 0");  // what it pushed earlier may be older than a reply
    mPhone.Do("wait 5");
    mPhone.Do("server item 3 5000");
    // The server's count decides, so a press on the button is not enough: the spin must have got
    // there.
    const int before = mPhone.server.Values().spincounter();
    if (!GoOnUntil([&] { return mPhone.server.Values().spincounter() > before; }, true)) return mTrouble;
    const auto rests = [] { return Global::playerData->isLogin && SwipeManager::IsActive() && Sight().popups.empty(); };
    std::string difference;
    // Up to three looks, each after 10 more seconds; a difference that goes away by itself is
    // forgotten, and only the last one is reported.
    for (int look = 0; look < 3; ++look) {  // what has been won counts once it has been shown
        if (!GoOnUntil(rests, false)) return "doesn't come to rest: " + mTrouble;
        mPhone.Do("wait 10");
        difference = Difference();
        if (difference.empty()) break;
    }
    return difference;
}

bool Seeker::GoOnUntil(const std::function<bool()>& done, bool spins) {
    constexpr double kPatience = 600, kBlocked = 45;
    double lastSeen = engine::Time::real;
    // done is asked before anything is pressed, so a goal already reached costs no step. Otherwise
    // mTrouble is set at least once before giving up.
    for (const double end = engine::Time::real + kPatience; !done();) {
        const Sight sight;
        mTrouble = fmt::format("{} ({})", sight.seen.empty() ? "nothing can be pressed" : "no way on",
                               fmt::join(sight.popups, ", "));
        if (!sight.seen.empty()) {
            lastSeen = engine::Time::real;
            mPhone.Do("press " + Next(sight, spins));
        }
        // Gives up 45 s after something could last be pressed, or 600 s after the start, whichever
        // is earlier. Begun at 100 with the last button seen at 200, it ends after 245; with
        // buttons all along, after 700.
        if (engine::Time::real > std::min(lastSeen + kBlocked, end)) return false;
        mPhone.Do(mChance() % 2 ? "wait 0.4" : "wait 1.2");
    }
    return true;
}

std::string Seeker::Next(const Sight& sight, bool spins) {
    // Three times in four the first name in this order that is on the screen wins, so what lies
    // over the game is dealt with before the spin button. The fourth pick is by chance and leads
    // out of a circle the fixed order could be caught in.
    if (mChance() % 4) {
        for (const char* name : {"BtnOK", "BtnSure", "BtnAttack", "StealTarget", "BtnChoice", "BtnCollect", "CloseBtn",
                                 "Mask", "BtnSlotMachine", "SlotSpinButton"}) {
            // The string_view makes this compare the letters and not two pointers.
            if (!spins && name == std::string_view("SlotSpinButton")) continue;
            const auto found =
                std::ranges::find_if(sight.seen, [&](auto& path) { return path.find(name) != path.npos; });
            if (found != sight.seen.end()) return *found;
        }
    }
    // Needs at least one entry in seen; GoOnUntil asks only then.
    return sight.seen[mChance() % sight.seen.size()];
}

std::string Seeker::Difference() const {
    auto& server = mPhone.server;
    const PlayerData& client = *Global::playerData;
    const std::tuple<const char*, int64_t, int64_t> values[] = {{"coins", client.Coin, server.Values().gold()},
                                                                {"diamonds", client.Diamond, server.Values().diamond()},
                                                                {"spins", client.Spins(), server.Village().spin()},
                                                                {"stars", client.Star, server.Values().star()},
                                                                {"cups", client.Cup, server.Values().cup()}};
    // First the client's model against the server, then the texts on the screen against the model.
    // The first mismatch is returned, so later ones stay unnamed until it is gone.
    for (const auto& [name, shown, real] : values)
        if (shown != real) return fmt::format("{}: the client has {}, the server {}", name, shown, real);

    const std::pair<const char*, int64_t> numbers[] = {{"CashButtonHolder/Text", client.Coin},
                                                       {"DiamondButtonHolder/Text", client.Diamond}};
    for (const auto& [name, owned] : numbers) {
        const engine::Node* number = engine::Screen::Find(name);  // not on all pages
        // The text is compared as shown, so the amount goes through the number formatting first.
        if (number && number->Get<engine::Text>()->text != GameUtils::ConvertNumberToString(owned))
            return fmt::format("{} shows {} in the place of {}", name, number->Get<engine::Text>()->text, owned);
    }
    return {};
}

}  // namespace VX
