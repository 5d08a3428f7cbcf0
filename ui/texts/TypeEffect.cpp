/*
 * Empties the text of its node and puts it back in steps from a routine, with mContent holding the
 * whole of it until the end. FinishEffect stops that routine and shows the rest at once.
 */
#include "ui/texts/TypeEffect.h"

#include "engine/base/Utf8.h"

namespace VX {

WIDGET(TypeEffect);

void TypeEffect::StartEffect() {
    mTyping.Stop();
    mContent = std::exchange(node.Get<engine::Text>()->text, "");
    mTyping = StartRoutine(Type());
}

bool TypeEffect::FinishEffect() {
    // This comes first, since Type() reads mContent through a view, which must not be used after
    // the exchange.
    mTyping.Stop();
    if (mContent.empty()) return false;
    node.Get<engine::Text>()->text = std::exchange(mContent, "");
    return true;
}

// Tags are passed together with the character behind them, and an open colour is closed at every step.
engine::Routine TypeEffect::Type() {
    constexpr std::string_view kOpen = "<color=#", kClose = "</color>";
    std::string typed;
    bool coloured = false;
    for (std::string_view rest = mContent; !rest.empty();) {
        co_await engine::Seconds(TypeTimeSpace);
        for (bool tag = true; tag && !rest.empty();) {
            tag = rest.starts_with(coloured ? kClose : kOpen);
            // A tag runs up to and including its '>'. Without one, npos is cut to the last index,
            // so the whole rest is taken.
            size_t length = tag ? std::min(rest.find('>'), rest.size() - 1) + 1 : 0;
            if (tag) coloured = !coloured;
            if (!tag) {
                std::string_view after = rest;
                engine::TakeCharacter(after);
                length = rest.size() - after.size();
            }
            typed += rest.substr(0, length);
            rest.remove_prefix(length);
        }
        node.Get<engine::Text>()->text = coloured ? typed + std::string(kClose) : typed;
    }
    mContent.clear();
}

}  // namespace VX
