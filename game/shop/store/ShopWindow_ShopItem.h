#pragma once
#include <vector>

#include "engine/scene/Bound.h"
#include "engine/widgets/Text.h"
#include "protocol/Protocol.h"
#include "protocol/Record.h"

namespace VX {

// A section of the shop page: all offers of one kind.
class ShopWindow_ShopItem : public engine::Component {
public:
    using Component::Component;
    void SetData(const std::vector<Record<pb::ShopItem>>& offers);
    void Start() override;

private:
    void ShowTitle();

    engine::Bound<engine::Text> m_TextTitle{*this, "TextTitle"};
    engine::Bound<> m_ContentItem{*this, "ContentItem"}, m_ShopGoodsItem{*this, "ShopGoodsItem"};
    int mFirstOffer = 0;
};

}  // namespace VX
