/*
 * Lets the player choose which spare copies go into a box until their stars reach its maxstar.
 * SetData makes a first choice, cheapest cards first, and a cell for each card. The running sum of
 * stars lies in the player's data as CardRecycleNum. A cell's arrows change it through Choose,
 * which broadcasts the card's new count; the popup then updates cardsList and the progress, and
 * the cells update their buttons. OnRecycle sends cardsList to the server.
 */
#include <algorithm>

#include "core/EventManager.h"
#include "core/Tool.h"
#include "data/Global.h"
#include "data/events/CardEvents.h"
#include "data/popups/CardPopups.h"
#include "engine/widgets/Slider.h"
#include "game/cards/CardFace.h"
#include "net/NetProxy.h"
#include "ui/lists/AddCell.h"
#include "ui/rewards/RewardPreview.h"
#include "ui/screens/PopupBase.h"
#include "ui/widgets/ShowProgress.h"

namespace VX {

using engine::Bound, engine::Call;

namespace {

// A new record, so that the chosen count doesn't overwrite how many copies the player holds.
Record<pb::Card> Copies(const pb::Card& card, int count) {
    auto copies = NewRecord<pb::Card>();
    copies->set_id(card.id());
    copies->set_star(card.star());
    copies->set_count(count);
    return copies;
}

// A card of which the player has spare copies, and how many of them go into the box.
class CardRecycleItem : public CardFace {
public:
    using CardFace::CardFace;
    void SetData(const Record<pb::Card>& card, int num, const Record<pb::CardRecycle>& cardRecycle);

private:
    // One copy always stays with the player: of 4 held, 3 can go.
    int Spare() const { return curCard->count() - 1; }
    void DoLeft() { Choose(ChoiceNum - 1); }
    void DoRight() { Choose(ChoiceNum + 1); }
    void Choose(int count);
    void ShowChoice();

    Bound<ExButton> m_BtnLeft{*this, "BtnLeft"}, m_BtnRight{*this, "BtnRight"};
    Bound<engine::Image> m_ItsARibbon{*this, "ItsARibbon"};
    int ChoiceNum = 0;
    Record<pb::Card> curCard;
    Record<pb::CardRecycle> curCardRecycle;
};

COMPONENT(CardRecycleItem);

// For one call per cell, since the handlers and the listener are added each time. CardRecycleNum
// has to hold the stars chosen so far, as ShowChoice reads it.
void CardRecycleItem::SetData(const Record<pb::Card>& card, int num, const Record<pb::CardRecycle>& cardRecycle) {
    curCard = card;
    curCardRecycle = cardRecycle;
    ChoiceNum = num;
    const CfgCardsItem& cfg = CfgData::CfgCards->Row(card->id());
    ShowName(cfg);
    ShowArt(cfg);
    Tool::LoadImage(*m_ItsARibbon.image,
                    fmt::format("card_ribbon_{}", CfgData::CfgCardGroup->Row(cfg.groupId()).color()));
    ShowChoice();
    m_BtnLeft.exButton->onClick += Call<&CardRecycleItem::DoLeft>(*this);
    m_BtnRight.exButton->onClick += Call<&CardRecycleItem::DoRight>(*this);
    // Each cell listens to the changes of the others too, because the sum they share decides
    // whether its right arrow works.
    EventManager::Listen(EventIds::ChangeCardRecycleNum, Call<&CardRecycleItem::ShowChoice>(*this));
}

void CardRecycleItem::Choose(int count) {
    // Adds just the difference: going from 1 to 2 copies of a 3-star card adds 3, going back takes
    // 3 away. Sum and ChoiceNum must both be new before the broadcast, as the listeners read them;
    // this cell, too, is redrawn by it.
    Global::playerData->CardRecycleNum += (count - ChoiceNum) * curCard->star();
    ChoiceNum = count;
    EventManager::Broadcast(EventIds::ChangeCardRecycleNum, Copies(*curCard, count));
}

void CardRecycleItem::ShowChoice() {
    m_CounterText.text->text = fmt::format("{}/{}", ChoiceNum, Spare());
    m_ClickableArea.exButton->SetGray(ChoiceNum == 0);
    // Full means at or above maxstar. The last copy may overshoot: with 9 of 10 stars, a 3-star
    // card can still be added and makes 12.
    const bool isFull = Global::playerData->CardRecycleNum >= curCardRecycle->maxstar();
    // Together the two arrows keep ChoiceNum between 0 and Spare(); Choose itself doesn't check.
    m_BtnLeft.exButton->SetEnable(ChoiceNum > 0);
    m_BtnRight.exButton->SetEnable(!isFull && ChoiceNum < Spare());
}

}  // namespace

// Fills a recycling box with spare cards. It proposes the least valuable ones.
class CardRecyclePopup : public PopupBase {
public:
    using PopupBase::PopupBase;
    // Needed before Start, which looks up the box's picture by this record's id.
    void SetParameter(const engine::Payload& parameter) override {
        curCardRecycle = ParameterOf(PopupConst::CardRecyclePopup, parameter);
    }
    void Start() override;

private:
    void SetData();
    void ShowSum();
    void ChangeCardRecycleNum(const Record<pb::Card>& changed);
    void OnRecycle() { NetProxy::ReqGetCardRecycle(curCardRecycle->id(), cardsList); }
    void ShowTip() { m_RewardPreviewNode.rewardPreview->Show(LIST(curCardRecycle, awards)); }

    CloseButton m_CloseBtn{*this, "CloseBtn"};
    Bound<ExButton> m_BtnRecycle{*this, "BtnRecycle"};
    Bound<engine::Image, ExButton> m_ImgBox{*this, "ImgBox"};
    Bound<engine::Slider> m_MainProgress{*this, "MainProgress"};
    Bound<engine::Text> m_TextProgress{*this, "TextProgress"};
    Bound<> m_Content{*this, "Content"}, mCardRecycleItem{*this, "CardRecycleItem"};
    Bound<RewardPreview> m_RewardPreviewNode{*this, "RewardPreviewNode"};
    Record<pb::CardRecycle> curCardRecycle;
    std::vector<Record<pb::Card>> cardsList;  // to hand in
};

COMPONENT(CardRecyclePopup);

void CardRecyclePopup::Start() {
    m_BtnRecycle.exButton->onClick += Call<&CardRecyclePopup::OnRecycle>(*this);
    m_ImgBox.exButton->onClick += Call<&CardRecyclePopup::ShowTip>(*this);
    EventManager::Listen(EventIds::ChangeCardRecycleNum, Call<&CardRecyclePopup::ChangeCardRecycleNum>(*this));
    Tool::LoadImage(*m_ImgBox.image, CfgData::CfgCardRecycle->Row(curCardRecycle->id()).boxIcon());
    SetData();
}

// Runs once, from Start: it appends to cardsList and m_Content without emptying them.
void CardRecyclePopup::SetData() {
    auto spare = Global::playerData->GetAllCardsNumMoreOne();
    // Fewest stars first; the id settles ties, so the order is the same each time.
    std::ranges::sort(spare, {}, [](const Record<pb::Card>& card) { return std::pair(card->star(), card->id()); });
    // A reference to the player's own counter, which may still hold the choice of an earlier popup
    // and so starts again at 0.
    int& sum = Global::playerData->CardRecycleNum;
    sum = 0;
    for (const auto& card : spare) {
        int num = 0;
        // With maxstar 10, a 2-star card held 4 times gives its 3 spare copies, 6 stars. Of a
        // 5-star card held 3 times one copy follows, which makes 11 and ends the choice; later
        // cards get 0.
        for (; num < card->count() - 1 && sum < curCardRecycle->maxstar(); ++num) sum += card->star();
        if (num > 0) cardsList.push_back(Copies(*card, num));
        // Cards with 0 chosen get a cell as well, so the player can swap them in. Cells made
        // before the sum was full need no refresh: all their spare copies are taken, so their
        // right arrow is off already.
        AddCell<CardRecycleItem>(*mCardRecycleItem.node, *m_Content.node).SetData(card, num, curCardRecycle);
    }
    ShowSum();
}

// Too few stars put an obstacle on the button; more than wanted are accepted.
void CardRecyclePopup::ShowSum() {
    const int sum = Global::playerData->CardRecycleNum, wanted = curCardRecycle->maxstar();
    ShowProgress(*m_MainProgress.slider, *m_TextProgress.text, sum, wanted);
    m_BtnRecycle.exButton->SetObstacle(sum < wanted ? CfgData::GetText("ronglian_xingxingbuzu") : "");
}

// Keeps at most one entry per card id, with the count last chosen. A card not yet listed can be
// added unchecked, because a cell at 0 can only go up to 1.
void CardRecyclePopup::ChangeCardRecycleNum(const Record<pb::Card>& changed) {
    const auto place = std::ranges::find(cardsList, changed->id(), [](const auto& card) { return card->id(); });
    if (place == cardsList.end()) {
        cardsList.push_back(changed);
    } else if (changed->count() < 1) {
        // Cards set back to 0 leave the list, so none is handed in with a count of 0.
        cardsList.erase(place);
    } else {
        *place = changed;
    }
    ShowSum();
}

}  // namespace VX
