#pragma once
#include "engine/scene/Bound.h"
#include "protocol/Protocol.h"
#include "protocol/Record.h"
#include "ui/widgets/ExButton.h"

namespace VX {

// A member in the list of a union. A press opens their profile.
class MemberItem : public engine::Component {
public:
    using Component::Component;
    void SetDate(const Record<pb::GuildMember>& member);

    void Awake() override;

private:
    void OnClick();

    const bool mIsMineUnion = node.Setting("isMineUnion", false);
    const engine::Color mOnlineTextCol = engine::Color::Hex(node.Setting<std::string>("onlineColor", "#71F943")),
                        mOfflineCol = engine::Color::Hex(node.Setting<std::string>("offlineColor", "#FFFFFF"));

    ExButton& mRow = *node.Get<ExButton>();
    engine::Bound<engine::Image> m_Head{*this, "Head"}, m_HeadBox{*this, "HeadBox"};
    engine::Bound<engine::Text> m_LV{*this, "LV"}, m_MemberName{*this, "MemberName"}, m_Post{*this, "Post"},
        m_Line{*this, "Line"}, m_CupLV{*this, "CupLV"};
    engine::Bound<> m_Own{*this, "Own"};  // lights the player among the others
    Record<pb::PlayerSimpleInfo> mInfo;
};

}  // namespace VX
