#pragma once
#include <optional>
#include <utility>

#include "core/tween/Ease.h"
#include "engine/base/Math.h"

namespace VX {

// How a motion gets from its start to its end: by an ease or along a keyframed curve.
class Course {
public:
    Course(Ease::eEaseType ease = Ease::Linear) : mEaseFunc(Ease::GetEaseFunc(ease)) {}
    Course(engine::Curve curve) : mCurve(std::move(curve)) {}

    float At(float t) const { return mCurve ? mCurve->At(t) : mEaseFunc(t); }

private:
    Ease::Function mEaseFunc = nullptr;
    std::optional<engine::Curve> mCurve;
};

}  // namespace VX
