#pragma once
#include "protocol/Protocol.h"
#include "protocol/Record.h"

namespace VX {

// What places on the Razur board hold.
inline List<pb::Item> RazurPrizes(const List<pb::RazurAward>& places) {
    List<pb::Item> prizes;
    for (const auto& place : places) prizes.Add(place->item());
    return prizes;
}

}  // namespace VX
