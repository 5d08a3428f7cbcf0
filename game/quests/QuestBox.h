#pragma once
#include "engine/scene/Bound.h"
#include "engine/widgets/Text.h"
#include "protocol/Protocol.h"
#include "protocol/Record.h"
#include "ui/widgets/ExButton.h"

namespace VX {

// A box above the daily and weekly quests, which so many activity points open. It is claimed with a tap.
class QuestBox : public engine::Component {
public:
    using Component::Component;
    void Start() override;
    void SetData(const Record<pb::TaskBox>& box);

private:
    Record<pb::TaskBox> mBox;
    ExButton& mButton = *node.Get<ExButton>();
    engine::Bound<engine::Text> m_TextPoints{*this, "TextPoints"};
    engine::Bound<> m_ImgDone{*this, "ImgDone"}, m_Ready{*this, "ImgRedDot"};
};

}  // namespace VX
