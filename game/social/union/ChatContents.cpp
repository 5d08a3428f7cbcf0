// What members of a union write to each other, and what they ask each other for.
#include "data/CfgData.h"
#include "data/Global.h"
#include "data/tables/CardTables.h"
#include "engine/base/Utf8.h"
#include "game/social/messages/SpeechBubble.h"
#include "game/social/union/ChatBase.h"
#include "net/NetProxy.h"
#include "ui/boxes/ToastManager.h"
#include "ui/widgets/ExButton.h"
#include "ui/widgets/ProgressBar.h"

namespace VX {

using engine::Bound, engine::Call, engine::Text;

namespace {

// Plain words in a bubble. The part takes the size that FillBubble returns, from which ChatBase
// then works out the height of the message.
class NewsMsgitem : public IChatMsgTypeItem {
public:
    using IChatMsgTypeItem::IChatMsgTypeItem;
    void SetDate(const Record<pb::GuildMessage>& msg) override {
        constexpr BubbleWidths kWidths{.least = 50, .most = 383, .wrapped = 383};
        // Trimmed before measuring, so that blanks or line breaks at the ends do not enlarge the
        // bubble.
        const std::string words(engine::Trim(msg->content()));
        node.transform.SetSize(FillBubble(*m_Text.text, *m_Bubble.node, words, kWidths));
    }

private:
    Bound<> m_Bubble{*this, "Bubble"};
    Bound<Text> m_Text{*this, "Text"};
};

COMPONENT(NewsMsgitem);

// How many of the spins asked for have come. Others can give one.
class SpinMsgitem : public IChatMsgTypeItem {
public:
    using IChatMsgTypeItem::IChatMsgTypeItem;
    // Hooked up here and not in SetDate, which may run again for another message and would then
    // add a second handler.
    void Awake() override { m_BtnGive.exButton->onClick += Call<&SpinMsgitem::OnClickGiveAwayBtn>(*this); }
    void SetDate(const Record<pb::GuildMessage>& msg) override;

private:
    enum AskState { Open, Given };
    void OnClickGiveAwayBtn() {
        // Reads the message last stored by SetDate, so the click always concerns the one on
        // display. Unless its state is Open, nothing is sent.
        if (m_msg->askstate() == Open) NetProxy::ReqDonateSpinUnion(m_msg->msgid());
    }

    Bound<ProgressBar> m_Progress{*this, "Progress"};
    Bound<Text> m_ProgressText{*this, "ProgressText"};
    Bound<ExButton> m_BtnGive{*this, "BtnGive"};  // hidden in the player's own
    // Kept for the click handler, which gets no message of its own.
    Record<pb::GuildMessage> m_msg;
};

COMPONENT(SpinMsgitem);

void SpinMsgitem::SetDate(const Record<pb::GuildMessage>& msg) {
    // For this kind askvalue is the number already given and askmaxvalue the number wanted.
    m_msg = msg;
    const int given = msg->askvalue(), wanted = msg->askmaxvalue();
    m_Progress.progressBar->SetProgressBarValue(given, wanted);
    m_ProgressText.text->text = fmt::format("{}/{}", given, wanted);
    // Both conditions count: 3 of 5 with the state not Given leaves the button free, while 5 of 5
    // blocks it whatever the state.
    const bool canGive = msg->askstate() != Given && given < wanted;
    m_BtnGive.exButton->SetObstacle(canGive ? "" : CfgData::GetText("spin_sent_text"));
}

// The card that somebody lacks. Others can give a spare one.
class CardMsgitem : public IChatMsgTypeItem {
public:
    using IChatMsgTypeItem::IChatMsgTypeItem;
    void Awake() override { m_BtnGive.exButton->onClick += Call<&CardMsgitem::OnClickGiveAwayBtn>(*this); }
    void SetDate(const Record<pb::GuildMessage>& msg) override;

private:
    // Copies of the requested card that the player has, 0 when there is no entry for it. Needs
    // m_msg to be set.
    int Owned() const {
        const auto own = Global::playerData->GetCard(m_msg->askvalue());
        return own ? own->count() : 0;
    }
    void OnClickGiveAwayBtn();

    Bound<Text> m_Description{*this, "Description"}, m_OwnedText{*this, "OwnedText"};
    Bound<ExButton> m_BtnGive{*this, "BtnGive"};
    Record<pb::GuildMessage> m_msg;
};

COMPONENT(CardMsgitem);

void CardMsgitem::SetDate(const Record<pb::GuildMessage>& msg) {
    // Stored first, because Owned reads the card's id from m_msg below.
    m_msg = msg;
    // For this kind askvalue is the id of a card, not an amount as it is for spins.
    const auto& card = CfgData::CfgCards->Row(msg->askvalue());
    // The tables hold text keys, not words, so the names of both the group and the card go through
    // GetText.
    const std::string group = CfgData::GetText(CfgData::CfgCardGroup->Row(card.groupId()).name());
    m_Description.text->text = CfgData::GetText("suoyao_xinxi", "《" + group + "》", CfgData::GetText(card.name()));
    m_OwnedText.text->text = fmt::format("{}:{}", CfgData::GetText("yongyou_card_text"), Owned());
    const bool isOwn = msg->info().playerid() == Global::playerData->PlayerId;
    // The player's own request is checked first, so its text wins even when there are spare
    // copies. For others two copies are needed: with 2 one can go and one remains, with 1 the
    // button is blocked.
    m_BtnGive.exButton->SetObstacle(isOwn         ? CfgData::GetText("zengka_chongfu")
                                    : Owned() < 2 ? CfgData::GetText("no_card_send_text")
                                                  : "");
}

// Counts again: a copy may have gone elsewhere meanwhile.
void CardMsgitem::OnClickGiveAwayBtn() {
    if (Owned() < 2) return ToastManager::ShowToastWithTextKey("no_card_send_text");
    // The card's id tells what to give, the message's id which request it answers.
    NetProxy::ReqDonateCardUnion(m_msg->askvalue(), m_msg->msgid());
}

}  // namespace
}  // namespace VX
