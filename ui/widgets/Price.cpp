/*
 * Compares the joined price texts with those of the frame before. A difference or a click restarts
 * the wait that IsRead measures in real time.
 */
#include "ui/widgets/Price.h"

#include "engine/scene/Need.h"

namespace VX {

WIDGET(Price);

// They lie in the button or beside it.
void Price::Start() {
    for (const auto& name : node.Setting<std::vector<std::string>>("price")) {
        const engine::Node* around = &node;
        while (around->Parent() && !around->Find(name)) around = around->Parent();
        mTexts.emplace_back(&engine::Need<engine::Text>(*around, name));
    }
    // The first price is no change: mSince stays -1, so it counts as read from the start.
    mTold = Told();
}

std::string Price::Told() const {
    std::string told;
    for (const auto& text : mTexts)
        if (text) told += text->text + " ";
    return told;
}

void Price::LateUpdate() {
    if (auto told = Told(); told != mTold) mTold = std::move(told), mSince = engine::Time::real;
}

bool Price::IsRead() const {
    constexpr double kReading = 0.5;
    return engine::Time::real >= mSince + kReading;
}

}  // namespace VX
