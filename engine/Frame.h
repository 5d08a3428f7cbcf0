#pragma once
#include "engine/Signal.h"

namespace engine {

// One frame after the other. In each: what came in from outside, components, routines, tweens, late
// steps, and at last the storage of what was destroyed. What starts in a frame first waits until the next.
namespace Frame {

void Run(double seconds);  // of real time that have passed since the frame before

Signal<>& OnIncoming();
Signal<>& OnTweens();
Signal<>& OnEnd();

}  // namespace Frame
}  // namespace engine
