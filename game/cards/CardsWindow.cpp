/*
 * Shows all card groups with buttons for drawing cards and recycling spare ones. Start adds the
 * group items, then wires the buttons and listeners. CardGachaInfo renews only the red dot on the
 * recycle button, while the other events renew the dot and the groups. Nothing about the player is
 * stored here: each update reads Global::playerData again. A press on a group opens
 * CardsPreviewPopup with its id.
 */
#include "core/EventManager.h"
#include "data/CfgData.h"
#include "data/FunctionOpenManager.h"
#include "data/Global.h"
#include "data/GlobalParam.h"
#include "data/events/CardEvents.h"
#include "data/events/PlayerEvents.h"
#include "data/events/UnionEvents.h"
#include "data/popups/CardPopups.h"
#include "data/tables/CardTables.h"
#include "data/tables/GlobalTables.h"
#include "game/cards/CardGroupItem.h"
#include "game/main/MainWindow.h"
#include "net/NetProxy.h"
#include "ui/boxes/ToastManager.h"
#include "ui/lists/MainUIScrollRectInsideCtrl.h"
#include "ui/screens/PopupBase.h"
#include "ui/screens/UIManager.h"
#include "ui/texts/StaticLabel.h"
#include "ui/widgets/RedDot.h"

namespace VX {

// The album: the groups of cards, and the ways to more cards and rid of spare ones.
class CardsWindow : public PopupBase {
public:
    using PopupBase::PopupBase;
    void Start() override;

private:
    void UpdatePrice();
    void UpdateCardGroupInfo();
    void OnCardsGroupInfoUpdate();

    void OnCardGacha();
    // Only asks the server for the recycling data; no screen is opened here. OpenScreen goes along
    // as the purpose of the query.
    void OnCardRecycle() { NetProxy::ReqGetCardRecycleInfo(QueryScene::OpenScreen); }

    engine::Bound<MainUIScrollRectInsideCtrl> m_ScrollView{*this, "ScrollView"};
    engine::Bound<> m_Content{*this, "Content"}, mCardGroupItem{*this, "CardGroupItem"};
    engine::Bound<StaticLabel> m_TxtAsk{*this, "TxtAsk"};
    engine::Bound<ExButton> m_BtnCardGacha{*this, "BtnCardGacha"}, m_BtnCardRecycle{*this, "BtnCardRecycle"};
    CloseButton m_CloseBtn{*this, "CloseBtn"};
    // Filled once in Start. Updates reuse these items, each of which keeps its own groupId.
    std::vector<CardGroupItem*> cardGroupList;
};

COMPONENT(CardsWindow);

void CardsWindow::Start() {
    Global::playerData->ClearNewCards();  // what is marked here is what comes while it is open
    cardGroupList = CardGroupItem::AddAll(
        *mCardGroupItem.node, *m_Content.node,
        {*this, [](int groupId) { UIManager::ShowPopup(PopupConst::CardsPreviewPopup, groupId); }});
    // Instance is null while there is no main window, and the list then gets no second scroll
    // rect.
    if (MainWindow::Instance)
        m_ScrollView.mainUIScrollRectInsideCtrl->anotherScrollRect = &MainWindow::Instance->Pager();
    // Sets the dot for the first time, since the listeners below act only on later changes.
    UpdatePrice();
    m_TxtAsk.staticLabel->SetParameter(CfgData::GetParamInt(GlobalParam::CardAskHours));
    // Grey is only a look here: the click handler is attached either way, and OnCardGacha answers
    // a locked press with the level needed.
    m_BtnCardGacha.exButton->SetGray(!FunctionOpenManager::IsOpen(FunctionType::Card));
    m_BtnCardGacha.exButton->onClick += engine::Call<&CardsWindow::OnCardGacha>(*this);
    m_BtnCardRecycle.exButton->onClick += engine::Call<&CardsWindow::OnCardRecycle>(*this);
    EventManager::Listen(EventIds::CardGachaInfo, engine::Call<&CardsWindow::UpdatePrice>(*this));
    for (const auto event : {EventIds::CardsGroupInfoUpdate, EventIds::RefreshUnionChatMsg})
        EventManager::Listen(event, engine::Call<&CardsWindow::OnCardsGroupInfoUpdate>(*this));
    EventManager::Listen(EventIds::PlayerRefreshed, engine::Call<&CardsWindow::OnCardsGroupInfoUpdate>(*this));
}

// Marks the recycling while the spare cards fill one of its boxes.
void CardsWindow::UpdatePrice() {
    const PlayerData& player = *Global::playerData;
    const int boxes = player.GetCardRecycleRedNum();
    // The test for boxes comes first, so CardRecycles[0] is read only when there is something to
    // recycle. With 2 boxes and a row level of 10, a player at level 9 gets no dot and one at
    // level 10 gets a 2.
    const bool isOpen = boxes > 0 && player.Level >= CfgData::CfgCardRecycle->Row(player.CardRecycles[0]->id()).level();
    ShowRedDot(*m_BtnCardRecycle.node, isOpen ? boxes : 0);
}

void CardsWindow::UpdateCardGroupInfo() {
    int index = 0;
    // The position counts from 0 here, unlike the card index in CardsPreviewPopup, which starts at
    // 1.
    for (CardGroupItem* item : cardGroupList) item->SetData(item->groupId, index++);
}

void CardsWindow::OnCardsGroupInfoUpdate() {
    UpdatePrice();
    UpdateCardGroupInfo();
}

void CardsWindow::OnCardGacha() {
    // Asked again at each press instead of relying on the grey set in Start, as the function may
    // have opened since.
    if (!FunctionOpenManager::IsOpen(FunctionType::Card))
        return ToastManager::ShowUnlockLevel(CfgData::CfgFunctionOpen->Row(FunctionType::Card).openLv());
    const bool isReviewed = CfgData::GameConfig.NetType == VX_WWW_BanShuEnv;  // there the shop has no boxes
    // In this environment the draw of a CardGreedBox is requested directly, without the popup for
    // buying.
    if (isReviewed) return NetProxy::ReqCardGacha(pb::CardGreedBox);
    UIManager::ShowPopup(PopupConst::BuyThemeCardsPopup);
}

}  // namespace VX
