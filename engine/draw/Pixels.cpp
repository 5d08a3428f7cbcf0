/*
 * Keeps one entry for each file, greyness and halving in a map that never moves them, so that
 * pointers to them stay valid.
 */
#include "engine/draw/Pixels.h"

#include <map>
#include <tuple>

namespace engine {

const Pixels* Pixels::Of(const std::string& file, bool grey, int halved) {
    static std::map<std::tuple<std::string, bool, int>, Pixels> all;
    auto [known, isNew] = all.try_emplace({file, grey, halved});
    if (isNew) known->second.file = file, known->second.grey = grey, known->second.halved = halved;
    return &known->second;
}

}  // namespace engine
