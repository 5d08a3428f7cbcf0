#pragma once
#include <memory>

#include "engine/Node.h"

namespace engine {

class Painter;
struct Material;

// What is seen of a node.
class Drawn : public Component {
public:
    using Component::Component;
    std::shared_ptr<const Material> material;  // null: the default one

    virtual void Draw(Painter& painter) const = 0;             // in the space of its node
    virtual int Order(int ofItsCanvas) const { return ofItsCanvas; }
    virtual bool TakesTouches() const { return false; }
    virtual bool TakesTouchAt(Vector2 /*local*/) const { return true; }  // within its rectangle

    void Enter(Stage& stage) const override;
};

}  // namespace engine
