#pragma once
#include <memory>

#include "engine/Node.h"

namespace engine {

struct Material;

// What a node draws, and with it takes touches.
class Graphic : public Component {
public:
    explicit Graphic(Node& node);
    ~Graphic() override;

    Color color;
    std::shared_ptr<const Material> material;  // null: the default one
    bool raycastTarget;
    const bool cover;                              // lies over all that is drawn before it, as the layout says
    static const std::vector<Graphic*>& Covers();  // hidden ones too

    void SetAlpha(float alpha) { color.a = alpha; }
    bool Visible() const;  // drawn, and not wholly transparent
    virtual bool TakesTouch(const Node& /*aimed*/) const { return true; }

    void CopyFrom(const Component& original) override;
    struct Slot {
        Graphic* graphic;
    };
};

}  // namespace engine
