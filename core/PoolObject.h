#pragma once
#include "engine/scene/Component.h"

namespace VX {

// What pooled objects may carry to hear of their comings and goings.
class PoolObject : public engine::Component {
public:
    using Component::Component;
    virtual void OnFetch() {}
    virtual void OnRecycle() {}
    virtual void OnObjectDestroy() {}
};

}  // namespace VX
