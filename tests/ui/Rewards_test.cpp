/*
 * Opens the reward and property popups with made-up items and checks what stands on the screen and
 * what happens after the close. TopBar and CardItem take the places of the real counter bar and
 * card, and record the calls that reach them. Pressing the mask closes the reward popup, which
 * tells the listeners of ForceUpdateInfo and sends the rewards flying, so the checks that follow
 * depend on how long the clock has run.
 */
#include "core/EventManager.h"
#include "data/CfgData.h"
#include "data/Global.h"
#include "data/events/PlayerEvents.h"
#include "data/popups/CommonPopups.h"
#include "tests/UiWorld.h"
#include "ui/rewards/ICardItem.h"
#include "ui/rewards/RewardItem.h"
#include "ui/screens/ITopResBar.h"

namespace VX {
namespace {

struct TopBar : engine::Object, ITopResBar {
    // Puts itself forward as the bar in use, so it must be made before the popup sends anything to
    // it.
    TopBar() { Instance = this; }
    engine::Vector3 GetCoinIconPosition() const override { return {1, 2, 0}; }
    engine::Vector3 GetDiamondIconPosition() const override { return {3, 2, 0}; }
    engine::Vector3 GetPlayerIconPosition() const override { return {5, 2, 0}; }
    void PlayCoinCollect() override { ++coins; }
    int coins = 0;
};

// Stands for the game's, which lies in a later folder.
class CardItem : public engine::Component, public ICardItem {
public:
    using Component::Component;
    // Keeps only the group and the index, for the test to compare; the two flags are dropped.
    void SetGroupCardView(int groupId, int index, bool, bool) override { shown = {groupId, index}; }
    engine::Node& AnimatedContainerNode() const override { return *node.Find("AnimatedContainerNode"); }
    std::pair<int, int> shown;
};
COMPONENT(CardItem);

class RewardsTest : public UiWorld {
protected:
    // The body runs after the members are made, so told can already be bound here although it is
    // declared last.
    RewardsTest() { EventManager::Listen(EventIds::ForceUpdateInfo, engine::Call<&RewardsTest::Listener::Note>(told)); }

    static List<pb::Item> Items(std::initializer_list<std::pair<int, int64_t>> items) {
        List<pb::Item> list;
        for (const auto& [id, count] : items) {
            pb::Item item;
            item.set_id(id), item.set_count(count);
            list.Add(item);
        }
        return list;
    }
    static int Cells() { return int(engine::Scene::Root().GetAll<RewardItem>(false).size()); }
    // Counts whatever hangs under PopupRoot, so an open popup would be counted too.
    int Flying() const { return int(Find("PopupRoot").Children().size()); }

    struct Listener : engine::Object {
        void Note() { ++updates; }
        int updates = 0;
    } told;
};

TEST_F(RewardsTest, WhatWasWonIsShownAndFliesToItsCounter) {
    TopBar bar;
    // Both counts of 1500 are written differently: one is shortened to 1.5K, the other keeps its
    // digits as 1,500.
    UIManager::ShowPopup(PopupConst::CommonRewardPopup, Items({{1, 1500}, {42, 1}, {2, 1500}, {3, 5}}));
    Run(0.5);
    EXPECT_EQ(Cells(), 4);
    EXPECT_TRUE(Shown("1.5K") && Shown("1,500") && Shown("+50%"));
    // Four rewards are few enough to do without the scrolling list.
    EXPECT_FALSE(engine::Screen::Find("ScrollView"));
    Press("Mask");
    EXPECT_EQ(told.updates, 1);
    // They set off one after another: one is under way after 0.05 s, three after 0.3 s, and all
    // are gone 4 s later.
    Run(0.05);
    EXPECT_EQ(Flying(), 1);
    Run(0.25);
    EXPECT_EQ(Flying(), 3);
    Run(4);
    EXPECT_EQ(Flying(), 0);
    // The bar is told once for the whole flight, not once for each coin.
    EXPECT_EQ(bar.coins, 1);
}

TEST_F(RewardsTest, CardsAreShownAsCards) {
    UIManager::ShowPopup(PopupConst::CommonRewardPopup, Items({{1, 5}, {201013, 1}}));
    Run(0.1);
    // The card isn't a RewardItem, so only the first item is counted.
    EXPECT_EQ(Cells(), 1);
    const auto* card = engine::Screen::Find("Container2/Node2")->GetAll<CardItem>().at(0);
    // The id 201013 must arrive as group 1, index 3.
    EXPECT_EQ(card->shown, std::pair(1, 3));
    EXPECT_FLOAT_EQ(card->node.transform.localScale.x, 0.15f);
    EXPECT_FLOAT_EQ(card->AnimatedContainerNode().transform.localScale.x, 1.5f);
}

TEST_F(RewardsTest, ManyRewardsLieInAGridAndNoneCloseAtOnce) {
    // An item with a count of 0 leaves nothing to show, so the popup is no longer open a moment
    // later.
    UIManager::ShowPopup(PopupConst::CommonRewardPopup, Items({{1, 0}}));
    Run(0.1);
    EXPECT_FALSE(UIManager::ContainsOpenPopup(PopupConst::CommonRewardPopup));
    // The same id ten times gives ten cells: equal items aren't merged.
    UIManager::ShowPopup(
        PopupConst::CommonRewardPopup,
        Items({{90, 1}, {90, 1}, {90, 1}, {90, 1}, {90, 1}, {90, 1}, {90, 1}, {90, 1}, {90, 1}, {90, 1}}));
    Run(0.1);
    EXPECT_EQ(engine::Screen::Find("ContentGrid10")->ChildCount(), 10);
}

TEST_F(RewardsTest, ThePropertiesAreExplained) {
    UIManager::ShowPopup(PopupConst::PropertyHelpPopup);
    Run(0.1);
    const auto rows = engine::Screen::Find("Content")->Children();
    ASSERT_EQ(rows.size(), 8u);
    // The line parts a row from the next, so the last of the eight rows has none.
    EXPECT_TRUE(rows[6]->Find("Line")->Active() && !rows[7]->Find("Line")->Active());
    EXPECT_EQ(rows[0]->Find("Icon")->Get<engine::Image>()->sprite->name, "icon_cup_Re_Item");
    EXPECT_TRUE(Shown(CfgData::GetText("shuom_xingyun")));
}

}  // namespace
}  // namespace VX
