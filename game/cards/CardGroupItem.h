#pragma once
#include "engine/scene/Bound.h"
#include "engine/widgets/RawImage.h"
#include "engine/widgets/Slider.h"
#include "ui/texts/StaticLabel.h"
#include "ui/widgets/ExButton.h"

namespace VX {

// A group of cards, a row in the album and in the lists that cards are chosen from.
//     "CardGroupItem": {"@use": "CardGroupItem", "@active": false}
class CardGroupItem : public engine::Component {
public:
    using Component::Component;
    engine::Callback<CardGroupItem&> OnClickAction;
    int groupId = 0;
    bool isUnlock = false;  // the player has reached its chapter

    // A row for each set that is to be seen. A press chooses an open one.
    static std::vector<CardGroupItem*> AddAll(const engine::Node& original, engine::Node& list,
                                              const engine::Callback<int>& onChosen);

    void SetData(int groupId, int index);  // index: of the row, from 0 on
    void UpdateCollectInfo();
    void UpdateLockInfo(bool isUnlock, int times);

    void Awake() override;
    struct Slot {
        CardGroupItem* cardGroupItem;
    };

private:
    void OnClick() { OnClickAction(*this); }

    engine::Bound<> m_ImgLine{*this, "ImgLine"}, m_NewText{*this, "NewText"}, m_CompleteText{*this, "CompleteText"},
        m_DisableNotice{*this, "DisableNotice"};
    engine::Bound<ExButton> m_EnableArea{*this, "EnableArea"};
    engine::Bound<engine::Image> m_CardBagFrame{*this, "CardBagFrame"}, m_CardBagImg{*this, "CardBagImg"},
        m_ImgArrowL{*this, "ImgArrowL"}, m_ImgArrowR{*this, "ImgArrowR"};
    engine::Bound<engine::RawImage> m_CardIconBg{*this, "CardIconBg"}, m_CardIcon{*this, "CardIcon"};
    engine::Bound<engine::Text> m_CardGroupText{*this, "CardGroupText"}, m_CountText{*this, "CountText"};
    engine::Bound<engine::Slider> m_Progress{*this, "Progress"};
    engine::Bound<StaticLabel> m_LockText{*this, "LockText"};
};

}  // namespace VX
