/*
 * Shows the chat with one friend, adds messages as they come in and sends what the player types.
 * SetParameter has to supply _friend before Start, which builds a row for each message and scrolls
 * to the end. Send makes a request without adding a row; new rows come through the
 * RefreshFriendMessage event and OnNewMessage. A row shows one of its two sides, depending on the
 * sender, and takes its height from the bubble.
 */
#include "core/EventManager.h"
#include "data/FindFriend.h"
#include "data/events/MessageEvents.h"
#include "data/popups/MessagePopups.h"
#include "game/social/messages/SpeechBubble.h"
#include "net/NetProxy.h"
#include "ui/lists/AddCell.h"
#include "ui/lists/ScrollViewNevigation.h"
#include "ui/players/ShowPlayer.h"
#include "ui/screens/PopupBase.h"
#include "ui/texts/LimitWidth.h"

namespace VX {

using engine::Bound, engine::Call;

namespace {

// What the player wrote, on one side, or the friend, on the other.
class FriendChatItem : public engine::Component {
public:
    using Component::Component;
    void SetData(const pb::FriendMessage& message, const Record<pb::PlayerSimpleInfo>& otherInfo);

private:
    struct Side {
        Bound<> node, bubble;
        Bound<engine::Text> text;
        Bound<engine::Image> head;
    };
    // Both sides are bound in each row, and SetData switches one on and the other off.
    const Side mMine{{*this, "Mine"}, {*this, "Mine/Bubble"}, {*this, "Mine/Text"}, {*this, "Mine/Head"}},
        mOther{{*this, "Other"}, {*this, "Other/Bubble"}, {*this, "Other/Text"}, {*this, "Other/Head"}};
    Bound<engine::Image> m_HeadBox{*this, "Other/HeadBox"};
    Bound<engine::Text> m_NameText{*this, "Other/NameText"};
};

COMPONENT(FriendChatItem);

void FriendChatItem::SetData(const pb::FriendMessage& message, const Record<pb::PlayerSimpleInfo>& otherInfo) {
    constexpr BubbleWidths kWidths{.least = 0, .most = 300, .wrapped = 350};
    constexpr float kRowWidth = 520, kForSender = 50;
    const PlayerData& player = *Global::playerData;
    const bool isMine = message.playerid() == player.PlayerId;
    mMine.node.node->SetActive(isMine);
    mOther.node.node->SetActive(!isMine);
    if (isMine) {
        player.LoadMyHeadImg(mMine.head.image);
    } else {
        // The face and name come from the friend's info, as the message is used here for its
        // sender id and content alone.
        ShowPlayer(otherInfo, mOther.head.image, m_HeadBox.image, m_NameText.text, true);
    }
    const Side& side = isMine ? mMine : mOther;
    const auto bubble = FillBubble(*side.text.text, *side.bubble.node, message.content(), kWidths);
    // The row grows with its bubble, so that long messages do not run into the next row: a bubble
    // 90 high makes a row 140 high.
    node.transform.SetSize({kRowWidth, bubble.y + kForSender});
}

}  // namespace

// The chat with a friend. It counts as read when the player leaves it.
class FriendChatPopup : public PopupBase {
public:
    using PopupBase::PopupBase;
    void Awake() override { ShowOpenEffect(); }
    void SetParameter(const engine::Payload& parameter) override {
        _friend = ParameterOf(PopupConst::FriendChatPopup, parameter);
    }
    void Start() override;

private:
    void Add(const Record<pb::FriendMessage>& message);
    void OnNewMessage(const Record<pb::FriendMessage>& message);
    engine::Routine ScrollToEnd();
    void Send();
    void Leave();

    Bound<engine::Text> m_TextTitle{*this, "TextTitle"};
    // The close button is an ExButton here and not a CloseButton, because closing has to go
    // through Leave, which reports the chat as read.
    Bound<ExButton> m_CloseBtn{*this, "CloseBtn"}, m_BtnSend{*this, "BtnSend"};
    Bound<ScrollViewNevigation> m_ScrollView{*this, "ScrollView"};
    Bound<> m_Content{*this, "Content"}, m_ChatEmpty{*this, "ChatEmpty"}, _mItem{*this, "FriendChatItem"};
    Bound<engine::InputField> m_InputField{*this, "InputField"};
    Record<pb::Friend> _friend;
};

COMPONENT(FriendChatPopup);

void FriendChatPopup::Start() {
    constexpr int limitChatChar = 300;
    m_CloseBtn.exButton->onClick += Call<&FriendChatPopup::Leave>(*this);
    m_BtnSend.exButton->onClick += Call<&FriendChatPopup::Send>(*this);
    LimitWidth(*m_InputField.inputField, limitChatChar, *m_BtnSend.exButton);
    EventManager::Listen(EventIds::RefreshFriendMessage, Call<&FriendChatPopup::OnNewMessage>(*this));
    m_TextTitle.text->text = _friend->info().playername();
    for (const auto& message : LIST(_friend, messages)) Add(message);
    StartRoutine(ScrollToEnd());
}

void FriendChatPopup::Add(const Record<pb::FriendMessage>& message) {
    // A chat without messages does not get here at Start, so the hint then keeps the state in
    // which it was laid out.
    m_ChatEmpty.node->SetActive(false);
    AddCell<FriendChatItem>(*_mItem.node, *m_Content.node).SetData(*message, RECORD(_friend, info));
}

// It is the last one of the chat that it belongs to. The model may hold a newer record of the friend.
void FriendChatPopup::OnNewMessage(const Record<pb::FriendMessage>& message) {
    // The list is looked up by player id, because the one in _friend may lack the new message.
    const auto messages = LIST(FindFriend(_friend->playerid()), messages);
    // The event is not tied to one friend. A message from another chat is not the last one of this
    // list, so it adds no row here.
    if (messages.Empty() || messages[messages.Size() - 1] != message) return;
    Add(message);
    // The row just added has no place yet, so the scrolling has to wait a frame here as well.
    StartRoutine(ScrollToEnd());
}

engine::Routine FriendChatPopup::ScrollToEnd() {
    co_await engine::Frames(1);  // until the rows have their places
    m_ScrollView.scrollViewNevigation->ScrollTo(m_Content.node->ChildCount(), 0);
}

// It shows once the server has answered.
void FriendChatPopup::Send() {
    // The text is read before the field is emptied below. Swapping the two would send an empty
    // message.
    NetProxy::ReqFriendChatData(_friend->playerid(), m_InputField.inputField->GetText());
    m_InputField.inputField->SetText("");
}

void FriendChatPopup::Leave() {
    NetProxy::ReqFriendChatState(_friend->playerid());
    ClosePopup();
}

}  // namespace VX
