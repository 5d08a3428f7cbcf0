#pragma once
#include "engine/base/Signal.h"

namespace engine {

// One frame after the other. In each: what came in from outside, components, routines, tweens, late
// steps, and at last the storage of what was destroyed. What a frame makes starts by its end, so
// that it is first seen whole, and steps from the next one on.
namespace Frame {

void Run(double seconds);  // of real time that have passed since the frame before

Signal<>& OnIncoming();
Signal<>& OnTweens();
Signal<>& OnEnd();

}  // namespace Frame
}  // namespace engine
