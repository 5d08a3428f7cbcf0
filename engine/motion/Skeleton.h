#pragma once
#include "engine/widgets/Graphic.h"

namespace engine {

struct SkeletonData;

// A figure that plays the animations of its data, one at a time, as large as its node allows. "@figure" names the
// data, and "@animation" what it plays again and again, unless code does.
class Skeleton : public Graphic {
public:
    explicit Skeleton(Node& node);

    const std::shared_ptr<const SkeletonData>& Data() const { return mData; }
    void SetData(std::shared_ptr<const SkeletonData> data);  // rests until it is told to play

    void Play(const std::string& animation, bool loop);          // from its start, also when it plays already
    const std::string& Animation() const { return mAnimation; }  // the last one
    bool Playing() const;

    void Draw(Painter& painter) const override;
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
