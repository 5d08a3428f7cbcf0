#pragma once
#include <string>

namespace VX {

// What the screens of the tech adventure say of its zones.
struct Zones {
    static bool IsOpen(int zoneId);  // to this player
    static std::string NameOf(int zoneId);
    static float Part(int zoneId, int progress);           // from 0 to 1, of the most that the zone has
    static std::string Percent(int zoneId, int progress);  // the same as 25%
    static void AskToExplore(int zoneId);                  // before what lies behind it
};

}  // namespace VX
