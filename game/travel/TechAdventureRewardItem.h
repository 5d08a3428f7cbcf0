#pragma once
#include "engine/scene/Bound.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/Text.h"
#include "protocol/Protocol.h"

namespace VX {

// A reward of the tech adventure. Pieces of a technology show their quality too.
class TechAdventureRewardItem : public engine::Component {
public:
    using Component::Component;
    void SetData(const pb::Item& data, bool showEffect);
    void SetSize(float scale, float size);  // of what it shows, and the room it takes
    void ShowEffect();
    void PlayFlyEffect() { m_Fly.node->SetActive(true); }

private:
    engine::Bound<> m_Node{*this, "Node"}, m_Glow{*this, "Glow"}, m_Fly{*this, "Fly"};
    engine::Bound<engine::Image> m_ImgIcon{*this, "ImgIcon"}, m_ImgTechIcon{*this, "ImgTechIcon"},
        m_ImgQuality{*this, "ImgQuality"};
    engine::Bound<engine::Text> m_TextNum{*this, "TextNum"};
};

}  // namespace VX
