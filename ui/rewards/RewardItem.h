#pragma once
#include "engine/scene/Bound.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/Text.h"
#include "protocol/Protocol.h"
#include "protocol/Record.h"

namespace VX {

// The picture and the amount of something that the player gets.
class RewardItem : public engine::Component {
public:
    using Component::Component;
    static bool Knows(int itemId);          // else its cell hides: a newer server may give more than the tables have
    static std::string IconOf(int itemId);  // the picture of what it is, one for all cards
    static std::string AmountOf(const pb::Item& item);

    void SetData(const Record<pb::Item>& item, bool isShowGlow, bool isShowFrame);
    void SetBountyData(const Record<pb::Item>& item, bool isShowGlow);  // the amount in plain digits
    void SetMailReadData();                                             // framed, without the glow
    void SetScaleSize(float scale);
    void SetBgAct(bool active) { m_Bg0.node->SetActive(active); }
    void SetGlowNodeAct(bool active) { m_GlowNode.node->SetActive(active); }
    void SetNumb(const std::string& text) { m_TextNum.text->text = text; }
    const Record<pb::Item>& ItemData() const { return mItemData; }

    struct Slot {
        RewardItem* rewardItem;
    };

private:
    bool Take(const Record<pb::Item>& item);

    engine::Bound<> m_Node{*this, "Node"}, m_Bg0{*this, "Bg0"}, m_GlowNode{*this, "GlowNode"};
    engine::Bound<engine::Image> m_ImgIcon{*this, "ImgIcon"};
    engine::Bound<engine::Text> m_TextNum{*this, "TextNum"};
    const engine::Vector2 mSize{node.Setting("sizeW", 110.0f), node.Setting("sizeH", 110.0f)};
    Record<pb::Item> mItemData;
};

}  // namespace VX
