/*
 * Keeps a message feed, and the buttons around it, in step with the union in the player data.
 * Events add, redraw, remove or clear rows, and m_Msgs leads from a message id to its row, so a
 * second notice of the same message updates that row. ShowWhatCanBeDone sets what blocks the ask
 * and chat buttons; it runs every second and after changes to the feed or the typed text. The
 * window calls OnUpdateBasicInfo when union data arrives and SetShow when the tab changes.
 */
#include "game/social/union/UnionPanelItem.h"

#include "core/EventManager.h"
#include "core/GameUtils.h"
#include "core/Tool.h"
#include "data/CfgData.h"
#include "data/FunctionOpenManager.h"
#include "data/Global.h"
#include "data/events/PlayerEvents.h"
#include "data/events/UnionEvents.h"
#include "data/popups/UnionPopups.h"
#include "data/tables/GlobalTables.h"
#include "engine/base/Utf8.h"
#include "net/NetProxy.h"
#include "ui/lists/AddCell.h"
#include "ui/screens/UIManager.h"

namespace VX {

using engine::Call;

COMPONENT(UnionPanelItem);

void UnionPanelItem::Awake() {
    m_UnionInfo.exButton->onClick += Call<&UnionPanelItem::OnClickUnionInfoBtn>(*this);
    m_AskforCard.exButton->onClick += Call<&UnionPanelItem::OnClickAskforCardBtn>(*this);
    m_AskforFrequency.exButton->onClick += {*this, &NetProxy::ReqAskForSpinOfUnion};
    m_Chat.exButton->onClick += Call<&UnionPanelItem::OnClickSendChatBtn>(*this);
    m_MsgIF.inputField->onValueChanged += Call<&UnionPanelItem::ShowWhatCanBeDone>(*this);
    EventManager::Listen(EventIds::UnionMsgUpdate, Call<&UnionPanelItem::NotifyMsg>(*this));
    EventManager::Listen(EventIds::UnionMsgClear, Call<&UnionPanelItem::OnClearPanel>(*this));
    EventManager::Listen(EventIds::UnionMsgRemove, Call<&UnionPanelItem::RemoveMsg>(*this));
    EventManager::Listen(EventIds::RefreshUnionChatMsg, Call<&UnionPanelItem::RefreshChatMsg>(*this));
    EventManager::Listen(EventIds::RefreshUnionMember, Call<&UnionPanelItem::UpdateUnion>(*this));
    // The rows hold texts in the old language, so they are redrawn from their messages.
    EventManager::Listen(EventIds::Event_Language_Change, Call<&UnionPanelItem::RefreshChatMsg>(*this));
}

void UnionPanelItem::SetShow(bool show) {
    // Hidden by transparency and not by switching the node off, so the listeners and routines of
    // the panel go on.
    m_CanvasGroup.alpha = show ? 1 : 0;
    m_CanvasGroup.blocksRaycasts = show;
    PlayerData& player = *Global::playerData;
    if (show) player.CleraUnionRed();
    // Has to be set before the broadcast, because the window's handler reads this flag to decide
    // whether the unread count is cleared.
    player.UnionRed.IsUnionChatPage = show;
    EventManager::Broadcast(EventIds::UnionRedDotUpdaste);
    if (show) UpdateUnion();
}

// Gets the model new members and waiting times. Nothing is drawn anew.
void UnionPanelItem::UpdateUnion() {
    if (Global::playerData->UnionId > 0) NetProxy::ReqJoinUnion(UnionScene::Quietly);
}

void UnionPanelItem::OnUpdateBasicInfo() {
    // Needs a joined union. The window calls this only after HasJoinUnion has said so.
    const pb::Guild& own = *Global::playerData->JoinUnion;
    m_UnionName.text->text = own.guildname();
    m_Numb.text->text = fmt::format("{}/{}", own.members_size(), own.maxcount());
    m_LV.text->text = std::to_string(own.star());
    Tool::LoadImage(*m_Icon.image, own.icon());
    // Safe to repeat for messages already shown: NotifyMsg finds their rows by id and updates
    // them.
    for (const auto& [id, message] : Global::playerData->UnionMessages) NotifyMsg(message);
    ShowWhatCanBeDone();
}

// ---- The feed ----

// Ignores what has left the model meanwhile, as an ask that was answered.
void UnionPanelItem::NotifyMsg(const Record<pb::GuildMessage>& message) {
    const PlayerData& player = *Global::playerData;
    if (!message || !player.UnionMessages.Find(message->msgid())) return;
    // Looking up a new id inserts a null pointer, which is the sign below that a row must be made.
    // Both the new and the known case then go through the same OnUpdateData.
    ChatBase*& row = m_Msgs[message->msgid()];
    if (!row) {
        const bool isOwn = message->info().playerid() == player.PlayerId;
        row = &AddCell<ChatBase>(isOwn ? *m_SelfMsgItem.node : *m_OthersMsgItem.node, *m_Content.node);
        // Done for new rows only, so an update to an older message doesn't pull the reader away
        // from their place.
        ScrollToEnd();
    }
    row->OnUpdateData(message);
    ShowWhatCanBeDone();
}

void UnionPanelItem::RemoveMsg(const int64_t& id) {
    const auto row = m_Msgs.find(id);
    if (row == m_Msgs.end()) return;
    // The node is destroyed while the map entry still leads to it; the entry follows at once, so
    // that no pointer to a dead row stays behind.
    row->second->node.Destroy();
    m_Msgs.erase(row);
    Global::playerData->RemoveUnionMessage(id);
    ShowWhatCanBeDone();
    ScrollToEnd();
}

void UnionPanelItem::RefreshChatMsg() {
    for (const auto& [id, row] : m_Msgs)
        if (const auto* message = Global::playerData->UnionMessages.Find(id)) row->OnUpdateData(*message);
}

void UnionPanelItem::OnClearPanel() {
    m_Content.node->DestroyChildren();
    // The map points into the children just destroyed, so the two have to be emptied together.
    m_Msgs.clear();
}

void UnionPanelItem::ScrollToEnd() {
    // Stopping the pending routine also merges scrolls: if ten messages come in one frame, only
    // the routine of the last one is left to run.
    mScrolling.Stop();  // what comes now is laid out a frame later
    mScrolling = StartRoutine(ScrollOnceLaidOut());
}

engine::Routine UnionPanelItem::ScrollOnceLaidOut() {
    co_await engine::Frames(1);
    m_ScrollView.scrollRect->SetNormalizedPosition({0, 0});
}

// ---- Buttons ----

engine::Routine UnionPanelItem::ShowWaits() {
    // The wait stands in the loop's step, so the first pass comes without a delay and later ones a
    // second apart.
    for (;; co_await engine::Seconds(1)) ShowWhatCanBeDone();
}

void UnionPanelItem::ShowWhatCanBeDone() {
    // Gives the remaining time as text, or an empty text once the wait is at zero or below.
    const auto wait = [](int64_t ms) {
        return ms > 0 ? CfgData::GetText("shenqing_cd", GameUtils::GetTimerString(ms, true)) : "";
    };
    const auto& own = Global::playerData->JoinUnion;
    if (!own) return;  // a quiet refresh found the player expelled
    const int cardLevel = CfgData::CfgFunctionOpen->Row(FunctionType::Card).openLv();
    // While the card function is locked, the level that opens it is shown in place of any waiting
    // time.
    m_AskforCard.exButton->SetObstacle(FunctionOpenManager::IsOpen(FunctionType::Card)
                                           ? wait(own->askguildcardcdtime())
                                           : CfgData::GetText("jiesuo_tips", cardLevel));
    m_AskforFrequency.exButton->SetObstacle(wait(own->askguildspincdtime()));
    m_Chat.exButton->SetObstacle(Typed().empty() ? CfgData::GetText("write_first_text") : "");
    m_FeedEmpty.node->SetActive(m_Msgs.empty());
}

void UnionPanelItem::OnClickUnionInfoBtn() {
    // The refresh runs alongside: the popup opens with what the player data holds now and redraws
    // when an update event comes.
    UpdateUnion();
    UIManager::ShowPopup(PopupConst::UnionInfoPopup);
}

void UnionPanelItem::OnClickAskforCardBtn() {
    // The request travels as a callback through the set popup to the card popup, which calls it
    // with the chosen card id.
    UIManager::ShowPopup(PopupConst::UnionReqCardGroupPopup, {*this, &NetProxy::ReqAskForOfCardUnion});
}

std::string UnionPanelItem::Typed() const { return std::string(engine::TrimEnd(m_MsgIF.inputField->GetText())); }

void UnionPanelItem::OnClickSendChatBtn() {
    // The text has to be read before the field is emptied.
    NetProxy::ReqUnionMessage(Typed());
    m_MsgIF.inputField->SetText("");
}

}  // namespace VX
