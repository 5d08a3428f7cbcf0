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

    void SetText();
    using Component::SetParameter;
    template <class... Args>
    void SetParameter(const Args&... arguments) {  // what stands for {0}, {1} …
        mObjs = {fmt::format("{}", arguments)...};
        SetText();
    }

    void Start() override;
    void CopyFrom(const Component& original) override;
    struct Slot {
        StaticLabel* staticLabel;
    };

private:
    std::vector<std::string> mObjs;
};

}  // namespace VX
