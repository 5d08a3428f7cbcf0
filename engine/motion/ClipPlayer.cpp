#include "engine/motion/ClipPlayer.h"

#include <nlohmann/json.hpp>

#include "engine/assets/Assets.h"

namespace engine {

ClipPlayer::ClipPlayer(Node& node) : Component(node) {
    const auto clips = node.Setting<Layout>("clips");
    for (auto& [name, clip] : clips.items())
        Guarded("clip " + name + " of " + node.name, [&] {
            const std::shared_ptr<const Clip> made =
                clip.is_string() ? Assets::Named<AnimationClip>(clip) : std::make_shared<const Clip>(clip);
            if (made) mClips[name] = made;
        });
}

float ClipPlayer::Length(const std::string& clip) const {
    const auto found = mClips.find(clip);
    return found != mClips.end() ? found->second->length : 0;
}

void ClipPlayer::CopyFrom(const Component& original) { mClips = static_cast<const ClipPlayer&>(original).mClips; }

void ClipPlayer::Begin(std::string clip, double played) {
    Leave();
    mClip = std::move(clip);
    mStart = Time::now - played;
    const auto found = mClips.find(mClip);
    mPlaying = found != mClips.end() ? found->second : nullptr;
    mRests = false;
    if (ActiveAndEnabled()) Show();
}

void ClipPlayer::Update() {
    if (!mRests) Show();
}

void ClipPlayer::Show() {
    mRests = !mPlaying || (!Loops() && Played() >= mPlaying->length);
    if (!mPlaying) return;
    if (mMoved.empty()) Take();
    if (mMoved.empty()) mRests = true;
    const float time = mPlaying->TimeAt(Played(), Loops());
    for (Moved& moved : mMoved) moved.pose = moved.part->At(time);
    for (size_t i = 0; i < mMoved.size(); ++i) {  // what becomes active may begin another clip
        auto& [node, part, pose, active] = mMoved[i];
        if (!pose.active || !node || node->Active() == *pose.active) continue;
        if (!active) active = node->Active();
        node->SetActive(*pose.active);
    }
}

void ClipPlayer::Take() {
    mMoved.reserve(mPlaying->parts.size());
    for (const Clip::Part& part : mPlaying->parts) {
        Node* moved = part.path == "." ? &node : node.Find(part.path);
        if (!moved) {
            Log::Error("clip {} of {}: there is no {}", mClip, node.name, part.path);
            continue;
        }
        mMoved.push_back({moved, &part, {}, {}});
        moved->poses.push_back(&mMoved.back().pose);
    }
}

void ClipPlayer::Leave() {
    for (auto& [node, part, pose, active] : std::exchange(mMoved, {})) {
        if (!node) continue;
        std::erase(node->poses, &pose);
        if (active && node->Active() == pose.active) node->SetActive(*active);
    }
}

}  // namespace engine
