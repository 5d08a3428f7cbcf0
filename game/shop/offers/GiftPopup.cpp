/*
 * Adds the type text, the background and the list of contents to the gift popup. SetData runs the
 * base version first for the count, the discount and the price, and then fills its own parts, so a
 * refresh of the gift redraws them all.
 */
#include <algorithm>

#include "core/Tool.h"
#include "game/shop/offers/GiftPackPopup.h"
#include "ui/lists/RowList.h"
#include "ui/rewards/ActRewardItem.h"

namespace VX {

// A gift pack with all that is in it.
class GiftPopup : public GiftPackPopup {
public:
    using GiftPackPopup::GiftPackPopup;
    void Awake() override { ShowOpenEffect(); }

private:
    void SetData() override;
    const char* TypeText() const;

    CloseButton m_ClickArea{*this, "ClickArea"};
    engine::Bound<engine::Image> m_Background{*this, "Background"};
    engine::Bound<> m_ItemBox{*this, "ItemBox"};
    RowList<ActRewardItem> tipRewardItems{*this, "ActRewardItem", "ItemBox"};
};

COMPONENT(GiftPopup);

void GiftPopup::SetData() {
    GiftPackPopup::SetData();
    m_TxtType.text->text = CfgData::GetText(TypeText());
    // The background node is switched on only in the callback of the load.
    Tool::LoadImage(*m_Background.image, Row().bg(), false, {*this, [this] { m_Background.node->SetActive(true); }});
    tipRewardItems.Fill(LIST(curGift, items), [](ActRewardItem& cell, const Record<pb::Item>& item) {
        cell.SetData(item);
        cell.SetBgAct(true);
        cell.node.transform.localScale = {0.9f, 0.9f, 1};
    });
    // A few are shown larger
    constexpr float kRoom = 580, kCell = 100, kLargest = 1.35f;
    // The room fits 5.8 cells at scale 1: 4 items give 1.45, cut to 1.35; 5 give 1.16; 6 give
    // 0.97, raised to 1. The inner max keeps an empty gift from dividing by zero.
    const float scale = std::clamp(kRoom / kCell / float(std::max(1, curGift->items_size())), 1.0f, kLargest);
    m_ItemBox.node->transform.localScale = engine::Vector3(1, 1, 1) * scale;
}

const char* GiftPopup::TypeText() const {
    enum { kLevel = 1, kFirstPay = 6, kTower = 8 };
    switch (Row().giftType()) {
        case kLevel:
            return "libao_dengji";
        case kFirstPay:
            return "libao_shouchong";
        case kTower:
            return "libao_pata";
        default:
            return "libao_xianshi";
    }
}

}  // namespace VX
