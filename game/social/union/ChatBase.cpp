/*
 * Fills one message of the feed: the sender through the virtual ShowSender, then the one content
 * part that matches the message's type. The two subclasses differ only in how they show the
 * sender, the player or somebody else. The height of the whole message follows from its content.
 */
#include "game/social/union/ChatBase.h"

#include "data/popups/UnionPopups.h"
#include "engine/program/Log.h"
#include "ui/players/ShowPlayer.h"
#include "ui/screens/UIManager.h"
#include "ui/widgets/ExButton.h"

namespace VX {

void ChatBase::OnUpdateData(const Record<pb::GuildMessage>& msg) {
    constexpr float kForSender = 40;
    // A type without a content part is logged but does not stop the update: the sender is shown,
    // all parts are hidden and the height stays as it was.
    if (msg->type() < 0 || msg->type() >= int(mContents.size()))
        engine::Log::Error("msg type error! Details ->{0}<-", msg->type());
    ShowSender({msg, msg->mutable_info()});  // also for a message without a sender
    for (int kind = 0; kind < int(mContents.size()); ++kind) {
        const Content& content = mContents[size_t(kind)];
        content->node.SetActive(kind == msg->type());
        if (kind != msg->type()) continue;
        // Must come before the height is read, because a part may resize itself here, as
        // NewsMsgitem does. A content 60 high then gives a message of 100, with the width
        // unchanged.
        content->SetDate(msg);
        node.transform.SetSize({node.transform.Size().x, content->node.transform.Size().y + kForSender});
    }
}

namespace {

class SelfMsgItem : public ChatBase {
public:
    using ChatBase::ChatBase;

private:
    // The passed info is ignored; the player's own picture comes from Global::playerData.
    void ShowSender(const Record<pb::PlayerSimpleInfo>&) override { Global::playerData->LoadMyHeadImg(m_Head.image); }

    engine::Bound<engine::Image> m_Head{*this, "Head"};
};

COMPONENT(SelfMsgItem);

// The sender's picture opens their profile.
class OthersMsgItem : public ChatBase {
public:
    using ChatBase::ChatBase;

private:
    void ShowSender(const Record<pb::PlayerSimpleInfo>& info) override {
        ShowPlayer(info, m_Head.image, m_HeadBox.image, m_NameText.text, true);
        // Assigned, not added, so a later OnUpdateData replaces the handler. The lambda keeps its
        // own info record for the click.
        m_Head.exButton->onClick = {*this, [info] { UIManager::ShowPopup(PopupConst::UnionPlayerInfoPopup, {info}); }};
    }

    engine::Bound<engine::Image, ExButton> m_Head{*this, "Head"};
    engine::Bound<engine::Image> m_HeadBox{*this, "HeadBox"};
    engine::Bound<engine::Text> m_NameText{*this, "NameText"};
};

COMPONENT(OthersMsgItem);

}  // namespace
}  // namespace VX
