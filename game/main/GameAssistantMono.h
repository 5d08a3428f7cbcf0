#pragma once
#include <vector>

#include "game/main/GameAssistantItem.h"

namespace VX {

// Looks now and then for new hints, and keeps an item for each that still holds:
//     node.Add<GameAssistantMono>().Init(*m_Hints.node, *m_GameAssistantItem.node);
// No screen has it yet.
class GameAssistantMono : public engine::Component {
public:
    explicit GameAssistantMono(engine::Node& node);
    void Init(engine::Node& parent, engine::Node& itemTemplate) { mParent = &parent, mTemplate = &itemTemplate; }

    void OnEnable() override { StartRoutine(Watch()); }

private:
    struct Hint {
        GameAssistantType type;
        int seconds = 0;  // since it was looked for
        engine::Ref<engine::Node> item = nullptr;
    };
    engine::Routine Watch();
    void Check();
    void CloseCheck();

    std::vector<Hint> mHints;
    engine::Ref<engine::Node> mParent, mTemplate;
};

}  // namespace VX
