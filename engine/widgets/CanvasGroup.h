#pragma once
#include "engine/scene/Node.h"

namespace engine {

// Fades, disables or opens to touches all that is below it.
class CanvasGroup : public Component {
public:
    using Component::Component;
    float alpha = node.Setting("alpha", 1.0f);
    bool interactable = node.Setting("interactable", true);
    bool blocksRaycasts = node.Setting("blocksRaycasts", true);  // false: touches go through to what lies behind

    // Of all groups at and above a node together
    static float AlphaAt(const Node& node);  // and of the clips that fade it
    static bool InteractableAt(const Node& node);
    static bool BlocksAt(const Node& node);

    void Enter(Stage& stage) const override;
    void CopyFrom(const Component& original) override;
    struct Slot {
        CanvasGroup* canvasGroup;
    };
};

}  // namespace engine
