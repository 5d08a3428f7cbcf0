#pragma once
#include <unordered_map>

#include "engine/widgets/CanvasGroup.h"
#include "engine/widgets/InputField.h"
#include "engine/widgets/ScrollRect.h"
#include "game/social/union/ChatBase.h"
#include "ui/widgets/ExButton.h"

namespace VX {

// The player's union on the union page, with the feed where its members talk and ask each other for help.
class UnionPanelItem : public engine::Component {
public:
    using Component::Component;
    void SetShow(bool show);  // it keeps its feed up to date also while it is hidden
    void OnUpdateBasicInfo();

    void Awake() override;
    void OnEnable() override { StartRoutine(ShowWaits()); }

private:
    void UpdateUnion();

    void NotifyMsg(const Record<pb::GuildMessage>& message);
    void RemoveMsg(const int64_t& id);
    void RefreshChatMsg();
    void OnClearPanel();
    void ScrollToEnd();
    engine::Routine ScrollOnceLaidOut();

    engine::Routine ShowWaits();
    void ShowWhatCanBeDone();
    std::string Typed() const;
    void OnClickUnionInfoBtn();
    void OnClickAskforCardBtn();
    void OnClickSendChatBtn();

    engine::CanvasGroup& m_CanvasGroup = *node.Get<engine::CanvasGroup>();
    engine::Bound<engine::Image> m_Icon{*this, "Icon"};
    engine::Bound<engine::Text> m_UnionName{*this, "UnionName"}, m_Numb{*this, "Numb"}, m_LV{*this, "LV"};
    engine::Bound<engine::ScrollRect> m_ScrollView{*this, "ScrollView"};
    engine::Bound<> m_Content{*this, "Content"}, m_FeedEmpty{*this, "FeedEmpty"};
    engine::Bound<> m_SelfMsgItem{*this, "SelfMsgItem"}, m_OthersMsgItem{*this, "OthersMsgItem"};  // to copy
    engine::Bound<ExButton> m_UnionInfo{*this, "UnionInfo"}, m_AskforCard{*this, "AskforCard"},
        m_AskforFrequency{*this, "AskforFrequency"}, m_Chat{*this, "Chat"};
    engine::Bound<engine::InputField> m_MsgIF{*this, "MsgIF"};

    std::unordered_map<int64_t, ChatBase*> m_Msgs;  // by message
    engine::RoutineHandle mScrolling;
};

}  // namespace VX
