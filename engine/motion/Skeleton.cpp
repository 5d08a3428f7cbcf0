#include "engine/motion/Skeleton.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/assets/Assets.h"
#include "engine/draw/Painter.h"

namespace engine {
namespace {

Placement Put(const Placement& above, const SkeletonData::Part& part, const Pose& pose) {
    Placement place;
    const Vector2 at = part.place + pose.shift;
    const float angle = (part.rotation + pose.turn) * std::numbers::pi_v<float> / 180;
    place.pivot = above.pivot + above.right * at.x + above.up * at.y;
    place.right = (above.right * std::cos(angle) + above.up * std::sin(angle)) * pose.scale.x;
    place.up = (above.up * std::cos(angle) - above.right * std::sin(angle)) * pose.scale.y;
    place.size = pose.size.value_or(part.size);
    place.pivotPart = part.pivot;
    return place;
}

}  // namespace

Skeleton::Skeleton(Node& node)
    : Graphic(node),
      mData(Assets::Named<SkeletonData>(node.Setting<std::string>("figure"))),
      mAnimation(node.Setting<std::string>("animation")),
      mLoop(!mAnimation.empty()) {}

void Skeleton::SetData(std::shared_ptr<const SkeletonData> data) {
    mData = std::move(data);
    mAnimation.clear();
}

void Skeleton::Play(const std::string& animation, bool loop) {
    mAnimation = animation;
    mLoop = loop;
    mStart = Time::now;
}

bool Skeleton::Playing() const {
    if (!mData || !mData->animations.contains(mAnimation)) return false;
    return mLoop || Time::now - mStart < mData->animations.at(mAnimation)->length;
}

void Skeleton::Draw(Painter& painter) const {
    if (!mData || mData->parts.empty()) return;
    const auto animation = mData->animations.find(mAnimation);
    const Clip* clip = animation != mData->animations.end() ? animation->second.get() : nullptr;
    const float time = clip ? clip->TimeAt(Time::now - mStart, mLoop) : 0;

    struct Shown {
        Placement place;
        float alpha;
    };
    const Rect area = painter.Area();
    const float fit = std::min(area.Size().x / mData->size.x, area.Size().y / mData->size.y);
    Placement whole;
    whole.pivot = Vector3(area.Center());
    whole.right = {fit, 0}, whole.up = {0, fit};
    std::vector<Shown> all;
    for (const auto& part : mData->parts) {
        Pose pose;
        if (clip)
            if (const auto moved = std::ranges::find(clip->parts, part.name, &Clip::Part::path);
                moved != clip->parts.end())
                pose = moved->At(time);
        const Shown above = part.in >= 0 ? all[size_t(part.in)] : Shown{whole, 1};
        const float alpha = pose.active.value_or(part.active) ? above.alpha * pose.alpha : 0;
        all.push_back({Put(above.place, part, pose), alpha});
        const Sprite* sprite = pose.sprite ? pose.sprite.get() : part.sprite.get();
        if (!sprite || alpha <= 0) continue;
        painter.Show(*sprite, all.back().place,
                     {color.r * pose.tint.r, color.g * pose.tint.g, color.b * pose.tint.b, color.a * alpha});
    }
}

void Skeleton::CopyFrom(const Component& original) {
    Graphic::CopyFrom(original);
    mData = static_cast<const Skeleton&>(original).mData;
}

WIDGET(Skeleton);

}  // namespace engine
