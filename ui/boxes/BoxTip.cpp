/*
 * Shows the two things a chest holds. A fixed table turns the chest's item id into two rows of
 * CfgItem, and each line of the box draws one row as an icon and an amount. Ids outside the table
 * are ignored, which Knows lets a caller find out beforehand.
 */
#include "ui/boxes/BoxTip.h"

#include "core/GameUtils.h"
#include "core/Tool.h"
#include "data/CfgData.h"
#include "data/tables/PresentationTables.h"

namespace VX {

COMPONENT(BoxTip);

namespace {

enum Content { kCoins = pb::BELONG_GOLD_COIN, kRareCards = 21, kCommonCards = 22 };  // the others are spins

constexpr struct Chest {
    // Chest 23, for example, shows the rows 19 and 22.
    int id, first, second;
} kChests[] = {{23, 19, kCommonCards}, {24, 20, kRareCards}, {30, 29, kCoins}};

const Chest* Find(int itemId) {
    const auto* chest = std::ranges::find(kChests, itemId, &Chest::id);
    return chest == std::end(kChests) ? nullptr : chest;
}

// What param1 means depends on the row: a number to be formatted for coins, a text key for cards,
// and otherwise the words to show as they are.
std::string AmountOf(const CfgItemItem& content) {
    switch (content.id()) {
        case kCoins:
            return GameUtils::GetFormatAmountString(std::atoll(content.param1().c_str()));
        case kRareCards:
        case kCommonCards:
            return CfgData::GetText(content.param1());
        default:
            return content.param1();
    }
}

}  // namespace

bool BoxTip::Knows(int itemId) { return Find(itemId); }

void BoxTip::Show(const ItemTip& tip) {
    const Chest* chest = Find(tip.itemId);
    if (!chest) return;
    mFirst.Show(chest->first);
    mSecond.Show(chest->second);
    node.SetActive(true);
    // Comes last because PlaceInTip measures the box to keep it within the screen.
    PlaceInTip(*m_BoxTip.node, tip.position);
}

void BoxTip::Line::Show(int itemId) const {
    constexpr float kOfItsOwnSize = 0.5f;
    const CfgItemItem& content = CfgData::CfgItem->Row(itemId);
    Tool::LoadImage(*icon.image, content.icon(), true);
    // An iconScale of 1.2 ends up as 0.6.
    icon.node->transform.localScale = engine::Vector3(1, 1, 1) * content.iconScale() * kOfItsOwnSize;
    text.text->text = AmountOf(content);
}

}  // namespace VX
