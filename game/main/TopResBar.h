#pragma once
#include "engine/scene/Bound.h"
#include "ui/screens/ITopResBar.h"
#include "ui/widgets/ExButton.h"

namespace VX {

// The player's head, coins and diamonds above the pages, with the ways to the shop and the menu.
class TopResBar : public engine::Component, public ITopResBar {
public:
    using Component::Component;
    // Null when it can't be loaded.
    static void AddToNew(engine::Node& parent, engine::Callback<TopResBar*> onCreated);

    engine::Vector3 GetCoinIconPosition() const override { return m_CoinIcon.node->transform.Position(); }
    engine::Vector3 GetDiamondIconPosition() const override { return m_DiamondIcon.node->transform.Position(); }
    engine::Vector3 GetPlayerIconPosition() const override { return m_PlayerIcon.node->transform.Position(); }
    void PlayCoinCollect() override;
    void CountCash(int64_t currentCash, int64_t targetCash);  // won by a spin; all other coins are there at once

    void Awake() override;
    void OnEnable() override;
    void Start() override;

private:
    void UpdateCoin();
    void OnDiamonds();
    void UpdateDiamond();
    void UpdateAll();
    void RefreshHead();
    void ShowMenuRed();
    void RefreshDailySign();
    void OpenMenu();

    engine::Bound<> m_CoinIcon{*this, "StateBar/CashButtonHolder/Icon"};
    engine::Bound<> m_DiamondIcon{*this, "StateBar/DiamondButtonHolder/Icon"};
    engine::Bound<engine::Text> m_CoinText{*this, "StateBar/CashButtonHolder/Text"};
    engine::Bound<engine::Text> m_DiamondText{*this, "StateBar/DiamondButtonHolder/Text"};
    engine::Bound<engine::Image> m_PlayerIcon{*this, "StateBar/PlayerInfo/Mask/Icon"};
    engine::Bound<ExButton> m_BtnPlayerInfo{*this, "StateBar/PlayerInfo"};
    engine::Bound<ExButton> m_BtnMenu{*this, "StateBar/Menu"};
    engine::Bound<ExButton> m_BtnCoin{*this, "StateBar/CashButtonHolder"};
    engine::Bound<ExButton> m_BtnDiamond{*this, "StateBar/DiamondButtonHolder"};
    engine::Bound<> m_ArrowUp{*this, "StateBar/Menu/Up"}, m_ArrowDown{*this, "StateBar/Menu/Down"};
    int64_t mShownDiamonds = -1;  // none yet
};

// Of the village, from which on the menu has a gift each day.
constexpr int kSignLevel = 15;
bool HasDailyGift();  // that still waits

}  // namespace VX
