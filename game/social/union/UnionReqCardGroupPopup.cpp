/*
 * Shows the card sets and opens the card popup for the one pressed. The callback received as
 * parameter is only passed on, together with the set's id, and isn't called here.
 */
#include "data/popups/UnionPopups.h"
#include "game/cards/CardGroupItem.h"
#include "ui/screens/PopupBase.h"
#include "ui/screens/UIManager.h"

namespace VX {

// The sets of cards, to ask the union for one of a set.
class UnionReqCardGroupPopup : public PopupBase {
public:
    using PopupBase::PopupBase;
    void SetParameter(const engine::Payload& parameter) override {
        mOnChosen = ParameterOf(PopupConst::UnionReqCardGroupPopup, parameter);
    }
    void Start() override {
        CardGroupItem::AddAll(*mCardGroupItem.node, *m_Content.node,
                              {*this, [this](int groupId) {
                                   // This popup stays open underneath, so the player can come back
                                   // to another set; the card popup closes both after sending.
                                   UIManager::ShowPopup(PopupConst::UnionReqCardPopup, {groupId, mOnChosen});
                               }});
    }

private:
    engine::Bound<> m_Content{*this, "Content"}, mCardGroupItem{*this, "CardGroupItem"};
    CloseButton m_CloseBtn{*this, "CloseBtn"};
    engine::Callback<int> mOnChosen;
};

COMPONENT(UnionReqCardGroupPopup);

}  // namespace VX
