/*
 * Drives the pets popup through hatching, hunger, feeding, rising in level and the guide that
 * explains it. A test hands the player pet data written as protobuf text, presses nodes by name,
 * compares the requests with TakeSent and plays the server's part with Answer. Time moves in two
 * ways: Run plays frames, while Pass also updates the player around them, so that the countdowns
 * in the pet data go on.
 */
#include "data/CfgData.h"
#include "data/GuideConst.h"
#include "data/events/PetEvents.h"
#include "data/popups/PetPopups.h"
#include "engine/motion/Skeleton.h"
#include "tests/GameTest.h"

namespace VX {
namespace {

class PetsTest : public GameTest {
protected:
    // The data has to be in place before the popup is shown. The 0.4 seconds come off the
    // countdowns in it, so a test that needs one still running must start it above 400 ms.
    void Open(const std::string& pets) {
        UIManager::CloseAllPopup();
        player.UpdatePlayerPetData(Message<pb::PlayerPet>(pets));
        UIManager::ShowPopup(PopupConst::PetsPopup);
        Pass(0.4);
    }
    void Pass(double seconds) {  // with the countdowns
        player.Update();
        Run(seconds);
        // This second update takes in the seconds just run; the short run after it lets the popup
        // show the new values.
        player.Update();
        Run(0.02);
    }
    // The names come back in the order asked for, without the inactive ones, so an empty string
    // means that none of them is active.
    static std::string Shows(std::initializer_list<const char*> nodes) {
        std::string shown;
        for (const char* name : nodes)
            if (engine::Screen::Find("PetsPopup")->Find(name)->Active()) Told::Add(shown, name);
        return shown;
    }
    static std::string Arrows() { return Shows({"BtnLeft", "BtnLeft/ImgRedDot", "BtnRight", "BtnRight/ImgRedDot"}); }
    // A pet is known by how its egg's animation begins: id 2 gives "Attack", which fits
    // "AttackEgg_Active". Without a match the last child is returned. The id indexes kNames, so it
    // must lie between 0 and 3.
    static engine::Node& Pet(int id) {  // the one in front is drawn last
        static constexpr const char* kNames[] = {"", "Raid", "Attack", "Protect"};
        for (engine::Node* pet : engine::Screen::Find("PetsPopup")->Find("Pets")->Children()) {
            const auto* egg = pet->Find("Egg")->Get<engine::Skeleton>();
            if (egg->Animation().starts_with(kNames[id])) return *pet;
        }
        return *engine::Screen::Find("PetsPopup")->Find("Pets")->Children().back();
    }
    static std::string FigureOf(engine::Node& pet) {
        return pet.Find("Figure")->Active() ? pet.Find("Figure")->Get<engine::Skeleton>()->Animation()
                                            : pet.Find("Egg")->Get<engine::Skeleton>()->Animation();
    }
};

TEST_F(PetsTest, AnEggHatchesAndComesAlong) {
    Open("pets { id: 1 } pets { id: 2 lock: 1 } pets { id: 3 lock: 1 }");
    // The red dot is on the right alone: pet 3 waits there with lock 1 and can be hatched, while
    // pet 1 on the left is still locked.
    EXPECT_EQ(Arrows(), "BtnLeft BtnRight BtnRight/ImgRedDot");
    EXPECT_EQ(Shows({"LevelPanel", "HatchTab", "UnlockPanel"}), "HatchTab");
    engine::Node& egg = Pet(2);
    EXPECT_EQ(FigureOf(egg), "AttackEgg_Active");
    EXPECT_TRUE(egg.Find("Fire_Idle")->Active());

    Press("BtnLeft");
    Run(0.7);
    EXPECT_EQ(Shows({"LevelPanel", "HatchTab", "UnlockPanel"}), "UnlockPanel");
    EXPECT_TRUE(Shown(CfgData::GetText("pet_unlock_with_times", 2)));
    Press("BtnRight");
    Run(0.7);
    TakeSent();

    Press("HatchTab/Egg");
    EXPECT_EQ(TakeSent(), "CTS_PET_UNLOCK petId: 2 (masked)");
    // With lock 2 the panels change at once, while the pet itself takes its time: it is out of the
    // egg within 2.8 seconds and the fire is gone by 4.9.
    Answer("STC_PET_UNLOCK pet { id: 2 lock: 2 level: 1 maxExp: 40 hungerCDTime: 90000 } selectPetId: 2");
    EXPECT_EQ(FigureOf(egg), "AttackEgg_Hatch");
    EXPECT_EQ(Shows({"LevelPanel", "HatchTab", "LabelSelected", "LabelSelect"}), "LevelPanel LabelSelected");
    Run(2.8);
    EXPECT_EQ(FigureOf(egg), "Active");
    Run(2.1);
    EXPECT_FALSE(egg.Find("Fire_Idle")->Active());
    egg.Get<engine::Button>()->onClick();
    EXPECT_EQ(TakeSent(), "");  // it comes along already
}

TEST_F(PetsTest, TheWayToThemSaysWhenThereAreNone) {
    Enter(30);
    Press("ImgSprite");
    EXPECT_EQ(TakeTold(), CfgData::GetText("pet_none_text"));
    player.UpdatePlayerPetData(Message<pb::PlayerPet>("pets { id: 1 }"));
    EventManager::Broadcast(EventIds::Event_Pet_Selected_Change, 0);
    Press("ImgSprite");
    EXPECT_TRUE(IsOpen("PetsPopup"));
}

TEST_F(PetsTest, AHungryPetIsFed) {
    // The message is left open on purpose, so that a test can add the hunger time and close it.
    const std::string pet = "pets { id: 1 lock: 2 level: 3 exp: 5 maxExp: 160 hungerCDTime: ";
    Open(pet + "1000 } selectPetId: 1 freeFoodCDTime: 5000 bigFoodCount: 4");
    engine::Node& raider = Pet(1);
    EXPECT_EQ(FigureOf(raider), "Active");
    EXPECT_TRUE(Shown(CfgData::GetText("pet_attr_raid_desc", 15)));
    EXPECT_TRUE(Shown("5/160"));
    EXPECT_EQ(TextOf("TextFreeFood"), "00:00:05");
    Press("BtnFreeFood");
    EXPECT_EQ(TakeSent(), "");
    // Hunger was due after 1000 ms. Open used about 0.4 seconds of that, so the pet was still
    // Active above, and 1.2 more take it past the end.
    Pass(1.2);
    EXPECT_EQ(FigureOf(raider), "Hungry");
    EXPECT_EQ(Shows({"ImgHungry"}), "ImgHungry");
    EXPECT_EQ(TextOf("TextFreeFood"), "00:00:03");
    Pass(4);
    Answer("STC_BELONGINGS_CHANGE type: BELONG_PET_FREE_FOOD currentValue: 1");
    Run(1);
    EXPECT_EQ(TextOf("TextFreeFood"), "1");
    EXPECT_EQ(TakeSent(), "CTS_SYNC_PLAYER_INFOMATION") << "a snack may be there";
    Press("BtnFreeFood");
    EXPECT_EQ(TakeSent(), "CTS_PET_FEED foodType: 1 petId: 1 (masked)");
    // The free meal gets no answer here, so the wait for it is ended by hand before the next
    // button is pressed.
    MaskManager::CloseNetWaiting();

    Press("BtnBigFood");
    EXPECT_EQ(TakeSent(), "CTS_PET_FEED foodType: 2 petId: 1 (masked)");
    // Cutting the text before "level" keeps "pets { id: 1 lock: 2 ", which goes on with level 20.
    // The two braces at the end close the pet and playerPet.
    Answer(
        "STC_PET_FEED foodType: 2 pet { id: 1 lock: 2 level: 20 hungerCDTime: 90000 } playerPet { selectPetId: 1 "
        "freeFoodCount: 2 bigFoodCount: 3 " +
        pet.substr(0, pet.find("level")) + "level: 20 hungerCDTime: 90000 } }");
    EXPECT_EQ(FigureOf(raider), "Eat");
    EXPECT_EQ(Shows({"ImgHungry", "NextPanel"}), "");  // it can't rise any more
    EXPECT_EQ(TextOf("TextBigFood"), "3");
    EXPECT_EQ(TextOf("TextFreeFood"), "2");
    EXPECT_EQ(raider.Find("FoodPlace")->ChildCount(), 2);  // it flies
    Run(1.1);
    EXPECT_EQ(raider.Find("FoodPlace")->ChildCount(), 1);

    // The rise comes 1.1 seconds into the meal. The end of the meal must not put the figure back
    // to Active while LevelUp still plays.
    Answer("STC_PET_UPGRADE pet { id: 1 lock: 2 level: 20 hungerCDTime: 90000 } curPetExp: 0");
    EXPECT_EQ(FigureOf(raider), "LevelUp");
    Run(1.5);  // the meal would be over
    EXPECT_EQ(FigureOf(raider), "LevelUp");
    Run(0.6);
    EXPECT_EQ(FigureOf(raider), "Active");

    Answer("STC_PET_FEED playerPet { pets { id: 2 } }");  // nothing more about the one in front
    EXPECT_EQ(TextOf("TextLevel"), "20");
    // The popup is still open when its data is taken away, and has to show a zero countdown
    // instead of failing.
    player.UpdatePlayerPetData(nullptr);
    Pass(1.1);
    EXPECT_EQ(TextOf("TextFreeFood"), "00:00:00");
}

TEST_F(PetsTest, TheGuideLightsWhatItExplains) {
    HaveVillage(21);
    Make(R"({"@is": "NewPlayerGuide"})");
    Open("pets { id: 1 lock: 1 }");
    const auto guides = [] { return IsOpen("NewPlayerGuidePopup"); };
    ASSERT_TRUE(RunUntil(guides));
    Press("PetItem");
    Run(1);
    // Hatching takes longer than the 4 seconds run here, so the guide must still be waiting. After
    // that its steps come one by one, and BtnOK leads to the next.
    Answer("STC_PET_UNLOCK pet { id: 1 lock: 2 level: 1 maxExp: 40 hungerCDTime: 90000 } selectPetId: 1");
    Run(4);
    EXPECT_FALSE(guides()) << "the birth is seen first";
    for (const char* subject : {"AttrGuide", "BtnExp", "BtnFreeFood"}) {
        ASSERT_TRUE(RunUntil(guides));
        Run(0.1);
        EXPECT_EQ(Find("NewPlayerGuidePopup").Find("ImgRect")->transform.Position(),
                  Find("PetsPopup").Find(subject)->transform.Position())
            << subject;
        Press("BtnOK");
    }
    EXPECT_TRUE(player.CheckGuideOver(GuideConst::Pet1));
}

}  // namespace
}  // namespace VX
