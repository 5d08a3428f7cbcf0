#pragma once
#include "data/FunctionOpenManager.h"
#include "game/main/MainWindow.h"
#include "tests/ApiTest.h"

// The game once a player has entered it: the main window, with the slot machine in front.
class GameTest : public ApiTest {
protected:
    void Enter(int level, int spins = 50) {
        using namespace VX;
        HaveVillage(level, spins);
        UIManager::ShowWindow(WindowConst::MainWindow);
        ASSERT_TRUE(RunUntil([] { return Shown("Spin"); }));
        Forget();
    }
    void HaveVillage(int level, int spins = 50) {  // with all buildings at this level
        using namespace VX;
        std::string village = fmt::format("id: 1 spin: {} maxSpin: 50 level: {} ", spins, level);
        for (int id = 1; id <= 5; ++id) village += fmt::format("bulidings {{ id: {} level: {} }} ", id, level);
        player.UpdateSelfCivilizationData(Message<pb::Civilization>(village));
        player.UpdateSpins(spins);
        FunctionOpenManager::Init();
    }
    void Forget() {  // what was asked and told until now
        VX::MaskManager::CloseNetWaiting();
        TakeSent();
        TakeTold();
    }
    static bool IsOpen(const char* popup) { return VX::UIManager::ContainsOpenPopup(popup); }
    static std::string TextOf(const char* node) { return engine::Screen::Find(node)->Get<engine::Text>()->text; }

    VX::PlayerData& player = *VX::Global::playerData;
};
