#pragma once
#include "data/events/GuideEvents.h"
#include "data/popups/MainPopups.h"
#include "tests/ApiTest.h"

// A test whose player is led by the new-player guide.
//     using TowerGuideTest = Guided<TowerTest>;
//     EXPECT_EQ(Step(), GuideConst::ChallengeTower2);
//     Pass(GuideConst::ChallengeTower2);
template <class Test>
class Guided : public Test {
protected:
    Guided() {
        Test::Watch({"NewPlayerGuidePopup"});
        this->Make(R"({"@is": "NewPlayerGuide"})");
    }

    int Step() {  // that comes up now
        this->Run(0.5);
        EXPECT_EQ(this->TakeTold(), "NewPlayerGuidePopup");
        return std::any_cast<VX::GuideParam>(WatchedPopup::parameter).guideType;
    }
    void Pass(int step) {  // once it has been read
        VX::UIManager::ClosePopup(VX::PopupConst::NewPlayerGuidePopup);
        this->TakeTold();
        VX::EventManager::Broadcast(VX::EventIds::MysteryGuide, step);
    }
};
