#pragma once
#include "engine/touch/Touch.h"

namespace engine {

// What a player can use, unless it or a canvas group above it is switched off.
class Control : public Component, public IPressed {
public:
    using Component::Component;
    bool interactable = node.Setting("interactable", true);
    virtual bool Usable() const;
    void CopyFrom(const Component& original) override;
};

}  // namespace engine
