#pragma once
#include "engine/Bound.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/Text.h"
#include "protocol/Protocol.h"
#include "protocol/Record.h"

namespace VX {

// A reward in the boxes and packs of activities and the shop.
class ActRewardItem : public engine::Component {
public:
    using Component::Component;
    void SetData(const Record<pb::Item>& item);
    void SetBgAct(bool active) { m_ImgBg.node->SetActive(active); }
    void SetGetAct(bool active) { m_ImgGet.node->SetActive(active); }
    struct Slot {
        ActRewardItem* actRewardItem;
    };

private:
    engine::Bound<> m_ImgBg{*this, "ImgBg"}, m_ImgGet{*this, "ImgGet"};  // the frame and the mark of what was got
    engine::Bound<engine::Image> m_ImgIcon{*this, "ImgIcon"};
    engine::Bound<engine::Text> m_TextNum{*this, "TextNum"};
};

}  // namespace VX
