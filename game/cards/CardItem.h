#pragma once
#include "game/cards/CardFace.h"
#include "protocol/Protocol.h"
#include "ui/rewards/ICardItem.h"

namespace VX {

// A card, in the album and wherever cards are given and won.
//     "CardItem": {"@use": "CardItem", "@active": false}
class CardItem : public CardFace, public ICardItem {
public:
    using CardFace::CardFace;
    enum Quality { Ordinary = 1, Personal = 2 };  // a personal one can neither be given nor asked for
    engine::Callback<CardItem&> OnClickAction;
    bool isSelected = false;
    int cardId = 0, cardNum = 0, cardQuality = 0;  // cardNum: how many copies the player holds
    int mGroupId = 0, mIndex = 0;                  // 0 for a drawn card

    // A copy of a popup's hidden card, with its effects above the popup.
    static CardItem& Add(const engine::Node& original, engine::Node& place, const engine::Component& popup);

    // All cards of a group, as the album shows them.
    static std::vector<CardItem*> AddGroup(int groupId, const engine::Node& original, engine::Node& place,
                                           const engine::Component& popup, const engine::Callback<CardItem&>& onClick);

    // The card at a position, from 1 on, of a group. With isShowIcon it looks as in the album: a badge counts
    // the spare copies, and a card that the player lacks shows its back.
    void SetGroupCardView(int groupId, int index, bool isShowIcon, bool isShowBgEx) override;
    void SetGachaCard(const pb::Card& card);  // one that was drawn

    // After a change of isSelected. The first leaves cards alone that the player can't spare.
    void SetSelected();
    void SetSeleReq();

    void ShowNewCard();
    void HideNewCard();

    engine::Node& AnimatedContainerNode() const override { return *m_AnimatedContainerNode.node; }
    void Awake() override;
    struct Slot {
        CardItem* cardItem;
    };

private:
    bool IsNew() const;
    void ShowCount(bool isShown, int count);
    void OnClick();

    engine::Bound<> m_AnimatedContainerNode{*this, "AnimatedContainerNode"}, m_Bg0{*this, "Bg0"},
        m_CounterBadge{*this, "CounterBadge"}, m_NewText{*this, "NewText"};
    engine::Bound<engine::Image> m_CardDefault{*this, "CardDefault"}, m_bg_Text{*this, "bg_Text"},
        m_ImgV{*this, "ImgV"};
};

}  // namespace VX
