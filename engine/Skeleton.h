#pragma once
#include "engine/widgets/Graphic.h"

namespace engine {

struct SkeletonData;

// A figure that plays the animations of its data, one at a time. The layout may give it data of its own, with
// the length of each: "@animations": {"Idle2": 2.5}.
class Skeleton : public Graphic {
public:
    explicit Skeleton(Node& node);

    const std::shared_ptr<const SkeletonData>& Data() const { return mData; }
    void SetData(std::shared_ptr<const SkeletonData> data);  // rests until it is told to play

    void Play(const std::string& animation, bool loop);          // from its start, also when it plays already
    const std::string& Animation() const { return mAnimation; }  // the last one
    bool Playing() const;

    void Draw(Painter&) const override {}
    void CopyFrom(const Component& original) override;
    struct Slot {
        Skeleton* skeleton;
    };

private:
    std::shared_ptr<const SkeletonData> mData;
    std::string mAnimation;
    bool mLoop = false;
    double mStart = 0;
};

}  // namespace engine
