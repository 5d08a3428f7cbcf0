#pragma once
#include <functional>
#include <random>

#include "monkey/Phone.h"
#include "monkey/Sight.h"

namespace VX {

// Somebody who wants to spin and nothing else, and gets there from wherever the game is, if there is a way.
class Seeker {
public:
    explicit Seeker(Phone& phone) : mPhone(phone) {}
    std::string WhatStops();  // empty: nothing

private:
    bool GoOnUntil(const std::function<bool()>& done, bool spins);
    std::string Next(const Sight& sight, bool spins);
    std::string Difference() const;  // between the server, the client's model and what it shows

    Phone& mPhone;
    std::mt19937 mChance;
    std::string mTrouble;
};

}  // namespace VX
