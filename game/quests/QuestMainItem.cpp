/*
 * Draws one quest row and answers its two buttons. A quest's id leads to a detail row, that row's
 * taskDetailId leads to the kind, and the kind's id is read as a Deed. The Deed picks the wording,
 * the button to show and the page a tap jumps to. The tap handlers read the record that SetData
 * stored, so SetData has to run before a button can be used.
 */
#include "game/quests/QuestMainItem.h"

#include "core/EventManager.h"
#include "core/GameUtils.h"
#include "core/Tool.h"
#include "data/Global.h"
#include "data/events/MainEvents.h"
#include "data/popups/PetPopups.h"
#include "data/popups/QuestPopups.h"
#include "data/popups/SettingsPopups.h"
#include "net/NetProxy.h"
#include "ui/screens/UIManager.h"
#include "ui/widgets/ShowProgress.h"

namespace VX {

using engine::Call, engine::Color;

COMPONENT(QuestMainItem);

const CfgTaskItem* QuestMainItem::KindOf(const pb::Task& task) {
    const auto* detail = CfgData::CfgTaskDetail->Get(task.id());
    return detail ? CfgData::CfgTask->Get(detail->taskDetailId()) : nullptr;
}

void QuestMainItem::Start() {
    m_BtnCollect.exButton->onClick += Call<&QuestMainItem::OnCollect>(*this);
    m_BtnAd.exButton->onClick += Call<&QuestMainItem::OnAd>(*this);
}

void QuestMainItem::SetData(const Record<pb::Task>& task) {
    constexpr int kStageOfAChain = 2;
    data = task;
    // Neither lookup is checked here, so the tables must know the quest's kind; QuestPopup lists
    // only quests for which KindOf finds one.
    const CfgTaskDetailItem& detail = CfgData::CfgTaskDetail->Row(task->id());
    const CfgTaskItem& kind = CfgData::CfgTask->Row(detail.taskDetailId());
    m_TextStage.text->text =
        detail.type() == kStageOfAChain ? CfgData::GetText("task_jindu", detail.taskIndex()) : std::string();
    // For ReachChapter the goal is a chapter and not an amount, so its name is put into the
    // sentence: a maxvalue of 3 reads the text "civilization_3_text".
    m_TextDesc.text->text =
        CfgData::GetText(kind.taskDesc(), Deed(kind.id()) == Deed::ReachChapter
                                              ? CfgData::GetText(fmt::format("civilization_{}_text", task->maxvalue()))
                                              : GameUtils::GetFormatAmountString(task->maxvalue()));
    ShowCount(kind);
    ShowButtons(Deed(kind.id()));
    ShowRewards();
}

void QuestMainItem::ShowCount(const CfgTaskItem& kind) {
    // A limitType of 1 shortens both numbers of the count; any other writes them out in full.
    const auto number = [isShort = kind.limitType() == 1](int64_t value) {
        return isShort ? GameUtils::GetFormatAmountString(value) : std::to_string(value);
    };
    ShowProgress(*m_Progress.slider, data->value(), data->maxvalue());
    m_TextProgress.text->text = number(data->value()) + "/" + number(data->maxvalue());
}

void QuestMainItem::ShowButtons(Deed deed) {
    // A running quest for videos shows only the ad button, while any other running quest uses the
    // collect button as its way to the right page. Once claimable, both sorts show the collect
    // button: a WatchAd quest swaps BtnAd for BtnCollect when it goes from TASK_CREATE to
    // TASK_COMPLETE.
    const bool isRunning = data->state() == pb::TASK_CREATE, isClaimable = data->state() == pb::TASK_COMPLETE;
    m_BtnAd.node->SetActive(isRunning && IsForVideos(deed));
    m_BtnCollect.node->SetActive(isClaimable || (isRunning && !IsForVideos(deed)));
    m_ImgDone.node->SetActive(data->state() == pb::TASK_COLLECT);
    m_TextCollect.text->text = CfgData::GetText(isClaimable ? "collect_text" : "text_go");
    // Both buttons are hidden by now in this case, so there is nothing to paint.
    if (!isRunning && !isClaimable) return;

    const std::string picture = isClaimable ? "s_btn_green" : "s_btn_yellow";
    for (auto* button : {m_BtnCollect.image, m_BtnAd.image}) Tool::LoadImage(*button, picture);
    const auto paint = [isClaimable](auto& label) {
        label.text->color = Color::Hex(isClaimable ? "#DCF161" : "#F7F9CB");
        label.outline->color = Color::Hex(isClaimable ? "#2D661C" : "#7E4D00");
    };
    paint(m_TextCollect);
    if (isRunning) paint(m_TextAd);
}

void QuestMainItem::ShowRewards() {
    constexpr int kActivityPoints = 18;
    m_Rewards.Fill(LIST(data, items), &QuestItemInfo::SetData);
    if (data->activenum() <= 0) return;
    // Activity points are a number of their own and not one of the quest's items. They are wrapped
    // in an item made here, so that the same kind of cell can draw them, after the real rewards.
    const auto points = NewRecord<pb::Item>();
    points->set_id(kActivityPoints);
    points->set_count(data->activenum());
    m_Rewards.Add().SetData(points);
}

void QuestMainItem::OnCollect() {
    // The popup stays open after a claim and closes only when the tap leads elsewhere.
    if (data->state() == pb::TASK_COMPLETE) return NetProxy::ReqQuestReward(data->id());
    if (const auto* kind = KindOf(*data)) GoTo(Deed(kind->id()));  // newer tables may lack it
    UIManager::ClosePopup(PopupConst::QuestPopup);
}

void QuestMainItem::OnAd() {
    // The list may be made anew while the video runs.
    const auto tell = [id = data->id()](AdTicketUseType) { NetProxy::ReqWatchAds(id); };
    // The callback names playerData and not this row as its owner, and tell holds just a copied
    // id, so nothing in it refers to a row that may be gone.
    Global::playerData->CheckAdCard({.costNum = 1, .sceneId = ModuleId::Quest, .adid = 0}, {*Global::playerData, tell});
}

void QuestMainItem::GoTo(Deed deed) {
    const auto jump = [](const PageJump& to) { EventManager::Broadcast(EventIds::Event_SkipToAnywhere, to); };
    // Deeds without a page here, those for videos among them, reach the default and do nothing.
    switch (deed) {
        case Deed::Spin:
        case Deed::Attack:
        case Deed::Raid:
        case Deed::WinCoins:
        case Deed::MeetLuckyEvent:
        case Deed::WinShield:
        case Deed::Jackpot:
            return jump({MainWindowType::SlotMachine});
        case Deed::OwnTechnologies:
        case Deed::RaiseTechnology:
        case Deed::OpenZones:
        case Deed::Travel:
        case Deed::FinishTravelEvent:
            return jump({MainWindowType::Tech});
        case Deed::CollectCoins:
        case Deed::ClimbTower:
        case Deed::ReachChapter:
            return jump({MainWindowType::Home});
        case Deed::OpenCardBox:
        case Deed::CompleteCardSet:
            return jump({MainWindowType::Shop, pb::SHOP_CARD_BOX});
        case Deed::Build:
        case Deed::RaiseVillage:
            return jump({.page = MainWindowType::Home, .method = "OnLevelUpClicked"});
        case Deed::GiveSpins:
            return jump({.page = MainWindowType::Union, .method = "ShowFriend"});
        case Deed::GiveToUnion:
            return jump({MainWindowType::Union});
        case Deed::FeedPet:
        case Deed::RaisePet:
        case Deed::HatchPet:
            return UIManager::ShowPopup(PopupConst::PetsPopup);
        case Deed::LinkAccount:
            return UIManager::ShowPopup(PopupConst::SettingPopup);
        default:
            return;
    }
}

}  // namespace VX
