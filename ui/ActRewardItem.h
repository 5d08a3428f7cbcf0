#pragma once
#include "engine/Bound.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/Text.h"
#include "protocol/Protocol.h"
#include "protocol/Record.h"

namespace VX {

// A reward of an activity, with a mark that it was received.
class ActRewardItem : public engine::Component {
public:
    using Component::Component;
    void SetData(const Record<pb::Item>& item);
    void SetGot(bool got) { m_ImgGet.node->SetActive(got); }
    struct Slot {
        ActRewardItem* actRewardItem;
    };

private:
    engine::Bound<> m_ImgBg{*this, "ImgBg"}, m_ImgGet{*this, "ImgGet"};
    engine::Bound<engine::Image> m_ImgIcon{*this, "ImgIcon"};
    engine::Bound<engine::Text> m_TextNum{*this, "TextNum"};
};

}  // namespace VX
