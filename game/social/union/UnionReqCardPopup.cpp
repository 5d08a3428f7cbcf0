/*
 * Shows the cards of one set, lets the player select at most one, and gives its id to the callback
 * that came with the parameter. Presses go through OnItemClickHandler to Select, which updates all
 * cards and the send button together.
 */
#include "data/CfgData.h"
#include "data/popups/UnionPopups.h"
#include "game/cards/CardItem.h"
#include "ui/screens/PopupBase.h"
#include "ui/screens/UIManager.h"

namespace VX {

using engine::Call;

// The cards of a set, to ask the union for one.
class UnionReqCardPopup : public PopupBase {
public:
    using PopupBase::PopupBase;
    void SetParameter(const engine::Payload& parameter) override {
        mAsk = ParameterOf(PopupConst::UnionReqCardPopup, parameter);
    }
    void Start() override;

private:
    // A second press takes the selection back: with card 7 selected, pressing 7 selects kNone and
    // pressing 8 moves on to 8.
    void OnItemClickHandler(CardItem& item) { Select(item.isSelected ? kNone : item.cardId); }
    void Select(int cardId);
    void Send();

    engine::Bound<> m_Content{*this, "Content"}, mCardItem{*this, "CardItem"};
    CloseButton m_CloseBtn{*this, "CloseBtn"};
    engine::Bound<ExButton> m_BtnSend{*this, "BtnSend"};
    AskCardParam mAsk;
    std::vector<CardItem*> m_CardList;
    static constexpr int kNone = -1;
    int m_currSeleCardId = kNone;
};

COMPONENT(UnionReqCardPopup);

void UnionReqCardPopup::Start() {
    m_BtnSend.exButton->onClick += Call<&UnionReqCardPopup::Send>(*this);
    m_CardList = CardItem::AddGroup(mAsk.groupId, *mCardItem.node, *m_Content.node, *this,
                                    Call<&UnionReqCardPopup::OnItemClickHandler>(*this));
    constexpr int kMostStars = 5;
    // Cards of five stars stay in view, but carry a text saying why they can't be asked for.
    for (const CardItem* card : m_CardList)
        if (CfgData::CfgCards->Row(card->cardId).star() == kMostStars)
            card->ClickableArea().SetObstacle(CfgData::GetText("zengka_suoyao_xianzhi"));
    // Puts cards and send button into their starting state, with sending blocked until a card is
    // chosen.
    Select(kNone);
}

void UnionReqCardPopup::Select(int cardId) {
    m_currSeleCardId = cardId;
    for (CardItem* card : m_CardList) {
        card->isSelected = card->cardId == cardId;
        card->SetSeleReq();
    }
    m_BtnSend.exButton->SetObstacle(cardId == kNone ? CfgData::GetText("card_choose_text") : "");
}

void UnionReqCardPopup::Send() {
    // The callback runs before the popups close, while this popup and its mAsk surely still exist.
    mAsk.onChosen(m_currSeleCardId);
    ClosePopup();
    UIManager::ClosePopup(PopupConst::UnionReqCardGroupPopup);
}

}  // namespace VX
