/*
 * Remembers which animation a figure was told to play and when it started. Nothing is advanced
 * from frame to frame: Playing compares the clock with the start whenever it is asked.
 */
#include "engine/Skeleton.h"

#include <nlohmann/json.hpp>

#include "engine/Asset.h"

namespace engine {

Skeleton::Skeleton(Node& node) : Graphic(node) {
    if (const auto own = node.Setting<Layout>("animations"); !own.is_null())
        mData = std::make_shared<const SkeletonData>(node.name, own.dump());
}

void Skeleton::SetData(std::shared_ptr<const SkeletonData> data) {
    mData = std::move(data);
    // A name from the old data must not go on playing in the new.
    mAnimation.clear();
}

void Skeleton::Play(const std::string& animation, bool loop) {
    mAnimation = animation;
    mLoop = loop;
    mStart = Time::now;
}

bool Skeleton::Playing() const {
    if (!mData || !mData->animations.contains(mAnimation)) return false;
    return mLoop || Time::now - mStart < mData->animations.at(mAnimation);
}

void Skeleton::CopyFrom(const Component& original) {
    Graphic::CopyFrom(original);
    // Only the data is shared with the original; what that one plays isn't taken over.
    mData = static_cast<const Skeleton&>(original).mData;
}

WIDGET(Skeleton);

}  // namespace engine
