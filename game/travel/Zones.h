#pragma once
#include <string>

namespace VX {

// What the screens of the tech adventure say of its zones.
struct Zones {
    static bool IsOpen(int zoneId);  // to this player
    static std::string NameOf(int zoneId);
    static void AskToExplore(int zoneId);  // before what lies behind it
};

}  // namespace VX
