#pragma once
#include <fmt/core.h>

#include <string>
#include <vector>

#include "engine/widgets/Text.h"

namespace VX {

// Shows on its node's text what the game's texts say under "@textId", in the player's language.
class StaticLabel : public engine::Component {
public:
    using Component::Component;
    std::string textId = node.Setting<std::string>("textId");
    std::vector<std::string> objs = node.Setting<std::vector<std::string>>("values");  // for {0}, {1} …; none: it waits

    void SetText();
    using Component::SetParameter;
    template <class... Args>
    void SetParameter(const Args&... arguments) {
        objs = {fmt::format("{}", arguments)...};
        SetText();
    }

    void Start() override;
    void CopyFrom(const Component& original) override;
    struct Slot {
        StaticLabel* staticLabel;
    };
};

}  // namespace VX
