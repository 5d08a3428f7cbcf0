#pragma once
#include "engine/scene/Bound.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/Text.h"
#include "protocol/Protocol.h"
#include "protocol/Record.h"

namespace VX {

// What a quest or a video gives: its picture and its shortened amount.
class QuestItemInfo : public engine::Component {
public:
    using Component::Component;
    void SetData(const Record<pb::Item>& item);
    struct Slot {
        QuestItemInfo* questItemInfo;
    };

private:
    engine::Bound<engine::Image> m_ImgIcon{*this, "ImgIcon"};
    engine::Bound<engine::Text> m_TextNum{*this, "TextNum"};
};

}  // namespace VX
