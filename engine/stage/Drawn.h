#pragma once
#include <memory>

#include "engine/scene/Node.h"

namespace engine {

class Painter;
struct Material;

// What is seen of a node.
class Drawn : public Component {
public:
    using Component::Component;
    std::shared_ptr<const Material> material;  // null: the default one

    virtual void Draw(Painter& painter) const = 0;  // in the space of its node
    virtual int Order(int ofItsCanvas) const { return ofItsCanvas; }
    virtual bool TakesTouches() const { return false; }  // within its rectangle
    virtual bool KeepsTouches() const { return false; }  // from what is behind it in its own part of the screen

    void Enter(Stage& stage) const override;
};

}  // namespace engine
